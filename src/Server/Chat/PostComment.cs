using System.Threading.RateLimiting;
using Vellmarch.Server.Friends;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Chat;

public sealed class PostComment(Requests.PostComment asked) : Command
{
    /// <summary>Seconds between posts. Clients wait half a minute; this is a little less, since delays on the line vary.</summary>
    private const long Pause = 25;

    internal const string TooFast = "error_TalkingTooFast";

    /// <summary>The times of a player's last posts. One in the future was written while the server's clock was wrong.</summary>
    public sealed class LastPost
    {
        public long time, onGuildBoard;
    }

    /// <summary>Refuses a player who has just posted something at the same place.</summary>
    internal static void CheckPause(Call call, ref long last)
    {
        Refusal.Unless(call.Now.Seconds - last is < 0 or >= Pause, TooFast);
        last = call.Now.Seconds;
    }

    public override object? Run(Call call)
    {
        string words = PlayerText.Line(asked.msg, SocialLimits.Post);
        Refusal.Unless(words != "");
        CheckPause(call, ref call.Own<LastPost>().time);
        if (asked.room >= 0)
        {
            Refusal.Unless(asked.room == call.Player.Account.room, "error_OtherRoom");
            using RateLimitLease turn = call.Server.Limits.Posts.AttemptAcquire(call.Session.Source);
            Refusal.Unless(turn.IsAcquired, TooFast);
            ChatRoom all = call.Work.Get<ChatRoom>(ChatRoom.Name(asked.room));
            all.MakeRoom(call);
            all.Add(ChatRoom.Write(call.Player, words, asked.room, call.Now.Date));
            call.Server.Listeners.Tell(asked.room, Requests.Listen.Post);
            return null;
        }
        Player other = call.FindPlayer(asked.target) ?? throw new Refusal(Refusal.BadRequest);
        Refusal.Unless(Friendship.Exists(call.Player, other), "error_NoFriend");
        using RateLimitLease place = call.Server.Limits.Letters.AttemptAcquire(call.Session.Source);
        Refusal.Unless(place.IsAcquired, TooFast);
        ChatRoom both = call.Work.Get<ChatRoom>(ChatRoom.Name(call.UID, other.UID));
        both.Add(ChatRoom.Write(call.Player, words, room: -1, call.Now.Date));
        if (!call.IsNeighbour(other.UID))
            both.unread = [.. both.unread.Union([other.UID])];
        other.Announce(ChatRoom.NewPost, call.UID);
        call.Server.Listeners.Tell(other.UID, Requests.Listen.Account);
        return null;
    }
}

public sealed class CommitRoom(Requests.CommitRoom asked) : Command
{
    public override object? Run(Call call)
    {
        Refusal.Unless(asked.room is > 0 and <= SocialLimits.LastRoom);
        call.Player.Account.room = asked.room;
        call.Server.Listeners.Move(call.UID, asked.room);
        return null;
    }
}
