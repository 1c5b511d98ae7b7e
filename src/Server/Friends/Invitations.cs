using Vellmarch.Server.Accounts;
using Vellmarch.Server.Chat;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Friends;

/// <summary>The friend requests to a player.</summary>
public sealed class Invitations
{
    private const string NewRequest = "newRequest";
    private const int MostWaiting = 100;

    public List<InvitationObject> waiting = [];

    /// <summary>Adds a request to a player's list, and has the lobby announce it.</summary>
    public void Add(Player target, InvitationObject invitation)
    {
        waiting.Add(invitation);
        target.Announce(NewRequest);
    }

    /// <summary>
    /// Asks somebody to be the player's friend, and tells them at once. In a full list, a crowd from one household makes room for
    /// everybody, and a newcomer for those who have won a battle.
    /// </summary>
    /// <returns>Whether there was room.</returns>
    public static bool Ask(Call call, Player target, string message)
    {
        Invitations theirs = call.Work.Get<Invitations>(target.UID);
        if (theirs.waiting.Count >= MostWaiting)
        {
            List<string> askers = theirs.waiting.ConvertAll(static invitation => invitation.owner ?? "");
            int leaving = Household.FindCrowd(call, askers)
                ?? (call.Work.Has<Newcomer>(call.UID) ? -1 : askers.FindIndex(call.Work.Has<Newcomer>));
            if (leaving < 0)
                return false;
            theirs.waiting.RemoveAt(leaving);
        }
        theirs.Add(target, Write(call, call.UID, target.UID, message));
        call.Server.Listeners.Tell(target.UID, Requests.Listen.Account);
        return true;
    }

    /// <summary>Removes requests. After the last one the lobby has nothing to announce any more.</summary>
    /// <returns>Whether there were any.</returns>
    public bool Remove(Player owner, Predicate<InvitationObject> which)
    {
        bool hasAny = waiting.RemoveAll(which) > 0;
        if (waiting.Count == 0)
            owner.Account.eventQueue?.RemoveAll(static news => news.type == NewRequest);
        return hasAny;
    }

    public static InvitationObject Write(Call call, string owner, string target, string message)
    {
        string now = call.Now.Date.ToString("s");
        return new InvitationObject
        {
            message = message, owner = owner, target = target, objectId = Guid.NewGuid().ToString("N"), createdAt = now, updatedAt = now,
        };
    }
}

public sealed class Invite(Requests.Invite asked) : Command
{
    public override object Run(Call call)
    {
        if (asked.target == call.UID)
            return Requests.Invite.Oneself;
        string message = PlayerText.Line(asked.message, SocialLimits.FriendRequest);
        Player other = call.FindPlayer(asked.target) ?? throw new Refusal("error_NoSuchPlayer");
        Refusal.Unless(!Friendship.Exists(call.Player, other), "error_FriendAlready");
        bool hasAsked = call.Own<Invitations>().Remove(call.Player, invitation => invitation.owner == asked.target);
        if (hasAsked || call.IsNeighbour(asked.target))
        {
            Refusal.Unless(Friendship.MakeRoom(call, call.Player, other), "FailFriendMyListFull");
            Refusal.Unless(Friendship.MakeRoom(call, other, call.Player), "FailFriendTargetListFull");
            Friendship.Agree(call, other);
            return Requests.Invite.AtOnce;
        }
        if (call.Work.Get<Invitations>(asked.target).waiting.Exists(invitation => invitation.owner == call.UID))
            return Requests.Invite.Waiting;
        Refusal.Unless(Invitations.Ask(call, other, message), "error_TooManyAsk");
        return Requests.Invite.Asked;
    }
}

public sealed class CheckInvitation : Command
{
    public override object Run(Call call)
    {
        List<InvitationObject> waiting = call.Own<Invitations>().waiting;
        // Nobody can accept those of players who are gone. Reading all their accounts would hold everybody up.
        waiting.RemoveAll(invitation => !call.Work.Has<UserDataObject>(invitation.owner ?? ""));
        return waiting;
    }
}

public sealed class ReplyNewFriend(Requests.ReplyNewFriend asked) : Command
{
    public override object? Run(Call call)
    {
        bool isWaiting = call.Own<Invitations>().Remove(call.Player, invitation => invitation.owner == asked.target);
        Player other = call.FindPlayer(asked.target) ?? throw new Refusal("error_NoSuchPlayer");
        // Both may have asked each other, or the answer comes twice.
        if (asked.reply != Requests.ReplyNewFriend.Accept || Friendship.Exists(call.Player, other))
            return null;
        Refusal.Unless(isWaiting, "error_NoSuchPlayer");
        Refusal.Unless(Friendship.MakeRoom(call, call.Player, other), Requests.ReplyNewFriend.OwnListFull);
        Refusal.Unless(Friendship.MakeRoom(call, other, call.Player), Requests.ReplyNewFriend.OtherListFull);
        Friendship.Agree(call, other);
        return null;
    }
}

public sealed class RejectAllFriend(Requests.RejectAllFriend asked) : Command
{
    public override object? Run(Call call)
    {
        call.Own<Invitations>().Remove(call.Player, invitation => asked.targets?.Contains(invitation.owner ?? "") != false);
        return null;
    }
}

public sealed class DeleteFriend(Requests.DeleteFriend asked) : Command
{
    public override object? Run(Call call)
    {
        if (Friendship.End(call, call.Player, asked.target))
            call.Server.Listeners.Tell(asked.target, Requests.Listen.Account);
        return null;
    }
}

/// <summary>Friendships, which are always mutual.</summary>
public static class Friendship
{
    /// <summary>Events for the lobby: somebody has become a friend, or has left a full list to make room. They carry the name.</summary>
    public const string NewFriend = "newFriend", FriendLeft = "friendLeft";

    public static bool Exists(Player one, Player other) => one.Account.friends?.Contains(other.UID) == true;

    public static bool HasRoom(Player player) => (player.Account.friends?.Count ?? 0) < player.Account.friendCap;

    /// <summary>
    /// Whether the player's list has room for a friend. For a real player, a friend whom the server controls is removed if necessary.
    /// </summary>
    public static bool MakeRoom(Call call, Player player, Player other)
    {
        if (HasRoom(player))
            return true;
        // The strongest of them are the most help.
        string? leaving = player.Account.friends!.Where(uid => call.IsNeighbour(uid))
            .MinBy(uid => Neighbours.Find(call.Tables, uid)?.level);
        if (leaving is null || call.IsNeighbour(other.UID))
            return false;
        End(call, player, leaving);
        player.Announce(FriendLeft, call.FindPlayer(leaving)?.Avatar.name ?? "");
        return true;
    }

    /// <summary>Ends a friendship, and forgets what was said in private, unless somebody has not read it yet.</summary>
    /// <returns>Whether they were friends.</returns>
    public static bool End(Call call, Player one, string other)
    {
        call.FindPlayer(other)?.Account.friends?.Remove(one.UID);
        string talk = ChatRoom.Name(one.UID, other);
        if (call.Work.Find<ChatRoom>(talk) is { unread.Count: 0 })
            call.Work.Remove<ChatRoom>(talk);
        return one.Account.friends?.Remove(other) == true;
    }

    /// <summary>Makes friends of the player and somebody who is told of it at once.</summary>
    public static void Agree(Call call, Player other)
    {
        Begin(call.Player, other);
        other.Announce(NewFriend, call.Player.Avatar.name ?? "");
        call.Server.Listeners.Tell(other.UID, Requests.Listen.Account);
    }

    public static void Begin(Player one, Player other)
    {
        (one.Account.friends ??= []).Add(other.UID);
        (other.Account.friends ??= []).Add(one.UID);
    }
}
