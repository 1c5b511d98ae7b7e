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
    private const string Waiting = "1", Oneself = "2", AtOnce = "3", OwnListFull = "-3", OtherListFull = "-4";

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
        string usual = Caption.Get("AddFriendPosting");
        Message.AskText(
            Caption.Get("AddFriendTip", player.Name, $"{player.Leader.GetLv()}"), Caption.Get("AddFriendTitle"),
            usual, SocialLimits.FriendRequest, words => Run(Send(words)), showsCount: true);

        IEnumerator Send(string words)
        {
            string title = "", outcome = "";
            yield return Invite(player.UID, words, (what, how) => (title, outcome) = (what, how));
            if (outcome == "")
                yield break;
            yield return Refresh();
            Message.Tell(title, outcome);
            then?.Invoke();
        }
    }

    /// <summary>Sends a request for friendship without further questions.</summary>
    /// <param name="tell">Shows a title and the outcome; not called when the player was told already.</param>
    public static IEnumerator Invite(string player, string words, Action<string, string> tell)
    {
        Reply<string> reply = new();
        yield return Server.Do(new Invite { target = player, message = words }, reply);
        if (!reply.IsGood)
            yield break;
        (string title, string outcome) = reply.Result switch
        {
            Oneself => ("Error", "CanNotBefriendSelf"),
            Waiting => ("Error", "BefriendWaitForReply"),
            AtOnce => ("Social_newFriend", "Social_saidYes"),
            _ => ("Success", "FriendRequestSent"),
        };
        tell(Caption.Get(title), Caption.Get(outcome));
    }

    /// <summary>Accepts or declines a request for friendship.</summary>
    public static void Answer(PlayerInfo player, bool accepts, Action? then = null)
    {
        ButtonSFX.Ok();
        Run(Send());

        IEnumerator Send()
        {
            Reply<string> reply = new();
            yield return Server.Ask(new ReplyNewFriend { reply = accepts ? "accept" : "reject", target = player.UID }, reply);
            if (!reply.IsAnswered)
                yield break;
            if (accepts && reply.IsGood)
                yield return Refresh();
            then?.Invoke();
            if (reply.Refusal is { } refusal)
                Message.Tell(Caption.Get("Error"), accepts ? WhyNot(refusal.Word) : refusal.Caption);
        }
    }

    /// <summary>Ends a friendship after the player has confirmed it.</summary>
    public static void End(PlayerInfo player, Action? then = null)
    {
        ButtonSFX.Cancel();
        Message.AskLoss(Caption.Get("DelFriendshipCaption"), Caption.Get("DelFriendship", player.Name), () => Run(Send()));

        IEnumerator Send()
        {
            Reply<string> reply = new();
            yield return Server.Do(new DeleteFriend { target = player.UID }, reply);
            if (!reply.IsAnswered)
                yield break;
            yield return Refresh();
            then?.Invoke();
        }
    }

    private static string WhyNot(string word) => Caption.Get(word switch
    {
        OwnListFull => "FailFriendMyListFull",
        OtherListFull => "FailFriendTargetListFull",
        _ => "FailFriendUnknownTarget",
    });

    private static void Run(IEnumerator steps) => CoroutineHub.GetInstance().StartRoutine(steps);

    /// <summary>Refreshes the account, since the server keeps the list of friends there.</summary>
    private static IEnumerator? Refresh() => AccountRefresh.AfterOrder(withNotices: false);
}
