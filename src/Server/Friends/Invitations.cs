using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Friends;

/// <summary>Who asks to become a player's friend.</summary>
public sealed class Invitations
{
    public List<InvitationObject> waiting = [];
}

/// <summary>Asks somebody to become a friend. Those whom the server plays say yes at once.</summary>
public sealed class Invite(Requests.Invite asked) : Command
{
    private const string Asked = "0", Waiting = "1", Oneself = "2";
    private const int LongestMessage = 100;

    public override object Run(Call call)
    {
        if (asked.target == call.UID)
            return Oneself;
        Refusal.Unless(asked.message.Length <= LongestMessage, "error_TextTooLong");
        Player other = call.FindPlayer(asked.target) ?? throw new Refusal("error_NoSuchPlayer");
        Refusal.Unless(!Friendship.Exists(call.Player, other), "error_FriendAlready");
        if (call.Tables.OwnRows<Person>("People.json").Exists(person => person.uid == asked.target))
        {
            Refusal.Unless(Friendship.HasRoom(call.Player), "error_FriendListFull");
            Friendship.Begin(call.Player, other);
            return Asked;
        }
        List<InvitationObject> waiting = call.Work.Get<Invitations>(asked.target).waiting;
        if (waiting.Exists(invitation => invitation.owner == call.UID))
            return Waiting;
        string now = call.Now.Date.ToString("s");
        waiting.Add(new InvitationObject
        {
            message = asked.message, owner = call.UID, target = asked.target, objectId = Guid.NewGuid().ToString("N"), createdAt = now,
            updatedAt = now,
        });
        return Asked;
    }
}

/// <summary>Who asks to become the player's friend.</summary>
public sealed class CheckInvitation : Query
{
    public override object Run(Call call) => call.Own<Invitations>().waiting;
}

/// <summary>Says yes or no to somebody who has asked.</summary>
public sealed class ReplyNewFriend(Requests.ReplyNewFriend asked) : Command
{
    private const string Accept = "accept", OwnListFull = "-3", OtherListFull = "-4";

    public override object? Run(Call call)
    {
        List<InvitationObject> waiting = call.Own<Invitations>().waiting;
        Refusal.Unless(waiting.RemoveAll(invitation => invitation.owner == asked.target) > 0, "error_NoSuchPlayer");
        if (asked.reply != Accept)
            return null;
        Player other = call.FindPlayer(asked.target) ?? throw new Refusal("error_NoSuchPlayer");
        if (Friendship.Exists(call.Player, other))
            return null;
        Refusal.Unless(Friendship.HasRoom(call.Player), OwnListFull);
        Refusal.Unless(Friendship.HasRoom(other), OtherListFull);
        Friendship.Begin(call.Player, other);
        return null;
    }
}

public sealed class RejectAllFriend : Command
{
    public override object? Run(Call call)
    {
        call.Own<Invitations>().waiting.Clear();
        return null;
    }
}

public sealed class DeleteFriend(Requests.DeleteFriend asked) : Command
{
    public override object? Run(Call call)
    {
        call.Player.Account.friends?.Remove(asked.target);
        call.FindPlayer(asked.target)?.Account.friends?.Remove(call.UID);
        return null;
    }
}

/// <summary>Friends are always friends on both sides.</summary>
public static class Friendship
{
    public static bool Exists(Player one, Player other) => one.Account.friends?.Contains(other.UID) == true;

    public static bool HasRoom(Player player) => (player.Account.friends?.Count ?? 0) < player.Account.friendCap;

    public static void Begin(Player one, Player other)
    {
        (one.Account.friends ??= []).Add(other.UID);
        (other.Account.friends ??= []).Add(one.UID);
    }
}
