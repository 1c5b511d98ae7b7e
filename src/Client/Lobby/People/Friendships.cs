using Vellmarch.Client.Lobby.Account;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.People;

/// <summary>
/// Sends and answers requests for friendship, and ends friendships, for any page that shows players. Each request is finished even when the
/// player leaves that page.
/// </summary>
public static class Friendships
{
    /// <summary>Asks the player for a message, and sends it with a request for friendship.</summary>
    /// <param name="then">Called when the server has answered.</param>
    public static void Ask(PlayerInfo player, Action? then = null)
    {
        if (OtherPlayers.RelationTo(player.UID) == Relation.Self)
            return;
        ButtonSFX.Ok();
        if (OtherPlayers.RelationTo(player.UID) == Relation.Friend)
        {
            Message.Tell(Caption.Get("Error"), Caption.Get("WithFriendship", player.Name));
            return;
        }
        Message.AskText(
            Caption.Get("AddFriendTip", player.Name, $"{player.Level}"), Caption.Get("AddFriendTitle"),
            Caption.Get("AddFriendPosting"), SocialLimits.FriendRequest, words => Invite(player.UID, words, (title, outcome) =>
            {
                Message.Tell(title, outcome);
                then?.Invoke();
            }), showsCount: true);
    }

    /// <summary>Sends a request for friendship without further questions.</summary>
    /// <param name="tell">Shows a title and the outcome; not called when the player was told already.</param>
    public static void Invite(string player, string words, Action<string, string> tell) =>
        Orders.Send(new Invite { target = player, message = words }, answer =>
        {
            (string title, string outcome) = answer switch
            {
                Shared.Requests.Invite.Oneself => ("Error", "CanNotBefriendSelf"),
                Shared.Requests.Invite.Waiting => ("Error", "BefriendWaitForReply"),
                Shared.Requests.Invite.AtOnce => ("Social_newFriend", "Social_saidYes"),
                _ => ("Success", "FriendRequestSent"),
            };
            tell(Caption.Get(title), Caption.Get(outcome));
        });

    /// <summary>Accepts or declines a request for friendship.</summary>
    public static void Answer(PlayerInfo player, bool accepts, Action? then = null)
    {
        ButtonSFX.Ok();
        Orders.Send(
            new ReplyNewFriend { reply = accepts ? ReplyNewFriend.Accept : ReplyNewFriend.Reject, target = player.UID },
            _ => then?.Invoke(), then, why: accepts ? WhyNot : null);
    }

    /// <summary>Ends a friendship after the player has confirmed it.</summary>
    public static void End(PlayerInfo player, Action? then = null)
    {
        ButtonSFX.Cancel();
        Message.AskLoss(
            Caption.Get("DelFriendshipCaption"), Caption.Get("DelFriendship", player.Name),
            () => Orders.Send(new DeleteFriend { target = player.UID }, _ => then?.Invoke(), then));
    }

    private static string WhyNot(Refusal refusal) => refusal.Word switch
    {
        ReplyNewFriend.OwnListFull => Caption.Get("FailFriendMyListFull"),
        ReplyNewFriend.OtherListFull => Caption.Get("FailFriendTargetListFull"),
        _ => refusal.Caption,
    };
}
