using Vellmarch.Server.Players;
using Vellmarch.Shared;

namespace Vellmarch.Server.Chat;

/// <summary>Says something in a room of the chat, or with -1 to one other player. Who says it is known without being told.</summary>
public sealed class PostComment : Command
{
    private const int Longest = 200;
    private const long Pause = 5;

    public required string msg;
    public required int room;
    public string target = "";

    /// <summary>When a player last said something.</summary>
    public sealed class LastPost
    {
        public long time;
    }

    public override object? Run(Call call)
    {
        Refusal.Unless(!string.IsNullOrWhiteSpace(msg));
        Refusal.Unless(msg.Length <= Longest, "error_TextTooLong");
        LastPost last = call.Own<LastPost>();
        Refusal.Unless(call.Now.Seconds - last.time >= Pause, "error_TalkingTooFast");
        last.time = call.Now.Seconds;
        if (room >= 0)
        {
            Refusal.Unless(room == call.Player.Account.room);
            call.Work.Get<ChatRoom>(ChatRoom.Name(room)).Add(Write(call));
            return null;
        }
        Player other = call.FindPlayer(target) ?? throw new Refusal(Refusal.BadRequest);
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
            msg = msg,
            room = Math.Max(-1, room),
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
public sealed class CommitRoom : Command
{
    private const int LastRoom = 999;

    public required int room;

    public override object? Run(Call call)
    {
        Refusal.Unless(room is > 0 and <= LastRoom);
        call.Player.Account.room = room;
        return null;
    }
}
