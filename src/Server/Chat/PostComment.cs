using Vellmarch.Shared.Account;

using Vellmarch.Server.Players;
using Vellmarch.Shared;

namespace Vellmarch.Server.Chat;

/// <summary>Says something in a room of the chat, or with -1 to one other player. Who says it is known without being told.</summary>
public sealed class PostComment(Requests.PostComment asked) : Command
{
    private const int Longest = 200;
    private const long Pause = 5;

    /// <summary>When a player last said something.</summary>
    public sealed class LastPost
    {
        public long time;
    }

    public override object? Run(Call call)
    {
        Refusal.Unless(!string.IsNullOrWhiteSpace(asked.msg));
        Refusal.Unless(asked.msg.Length <= Longest, "error_TextTooLong");
        LastPost last = call.Own<LastPost>();
        Refusal.Unless(call.Now.Seconds - last.time >= Pause, "error_TalkingTooFast");
        last.time = call.Now.Seconds;
        if (asked.room >= 0)
        {
            Refusal.Unless(asked.room == call.Player.Account.room);
            call.Work.Get<ChatRoom>(ChatRoom.Name(asked.room)).Add(Write(call));
            return null;
        }
        Player other = call.FindPlayer(asked.target) ?? throw new Refusal(Refusal.BadRequest);
        Refusal.Unless(other.UID != call.UID);
        call.Work.Get<ChatRoom>(ChatRoom.Name(call.UID, other.UID)).Add(Write(call));
        other.Announce("newPost");
        return null;
    }

    private ChatPostObject Write(Call call)
    {
        Player player = call.Player;
        string now = call.Now.Date.ToString("s");
        return new ChatPostObject
        {
            userID = player.UID,
            titleID = player.Account.titleID,
            msg = asked.msg,
            room = Math.Max(-1, asked.room),
            name = player.Avatar.name ?? "",
            lv = player.Level,
            avatarInfo = Json.Copy(player.DescribeAvatar()),
            team = player.CurrentTeam(),
            objectId = Guid.NewGuid().ToString("N"),
            createdAt = now,
            updatedAt = now,
        };
    }
}

/// <summary>Goes over to another room of the chat.</summary>
public sealed class CommitRoom(Requests.CommitRoom asked) : Command
{
    private const int LastRoom = 999;

    public override object? Run(Call call)
    {
        Refusal.Unless(asked.room is > 0 and <= LastRoom);
        call.Player.Account.room = asked.room;
        return null;
    }
}
