using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Club;
using Vellmarch.Client.Lobby.News;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Account;

/// <summary>
/// Fetches the player's account, and retries until it arrives, since the lobby cannot go on without it. A player who has to
/// wait is told why, and may return to the title.
/// </summary>
public static class AccountRefresh
{
    private const float RetryAfter = 5, FreshFor = 120;

    private static bool isRunning, looksAtRewards;
    private static double arrivedAt;

    static AccountRefresh() => Loop.AddReset(static () => (isRunning, looksAtRewards, arrivedAt) = (false, false, 0));

    /// <summary>Whether a page already covers the lobby until the account arrives.</summary>
    private static bool IsPlayerWaiting => RequestFeedback.IsInLobby && (BaseLobbyMode.isInEnterNow || Waiting.IsCovered);

    /// <summary>
    /// Refreshes the account while the player waits; until then no key can be pressed. Does nothing outside the lobby.
    /// <see cref="Orders"/> do so by themselves.
    /// </summary>
    /// <param name="withNotices">Also fetches the player's guild, and shows the server's notices.</param>
    public static IEnumerator Now(bool withNotices = true)
    {
        if (!BaseLobbyMode.instance)
            yield break;
        using IDisposable wait = Waiting.Cover();
        yield return Run(force: true, withGuild: withNotices, withNotices);
    }

    /// <summary>Refreshes an account that is some minutes old, so that what friends and guilds have done meanwhile is marked.</summary>
    public static IEnumerator? IfOld() =>
        Clock.RealTime - arrivedAt < FreshFor ? null : Run(force: false, withGuild: true, withNotices: false);

    /// <summary>Refreshes the account before friends are listed, since somebody may have become one.</summary>
    public static IEnumerator ForFriends() => Run(force: false, withGuild: false, withNotices: false);

    /// <param name="force">Waits for a running refresh and starts another; otherwise the running one is good enough.</param>
    /// <param name="withGuild">Also fetches the player's guild and its buildings.</param>
    /// <param name="withNotices">Shows the server's notices.</param>
    /// <param name="brought">The account that has come with the answer to an order, so that it need not be fetched.</param>
    public static IEnumerator Run(bool force, bool withGuild, bool withNotices, Reply<UserDataObject>? brought = null)
    {
        if (isRunning && !force)
            yield break;
        while (isRunning)
            yield return null;
        isRunning = true;
        try
        {
            bool isHere = brought is { IsOvertaken: false } && AccountDocument.Take(brought.Result);
            for (int failures = 0; !isHere;)
            {
                Reply<UserDataObject> reply = new();
                yield return Server.InsistQuietly(
                    new GetUserData { useCache = 1, isFroceUpdateRBList = looksAtRewards, hasUserData = ClientData.instance.hasUserData },
                    reply, static () => IsPlayerWaiting);
                // It would undo what the player has done meanwhile.
                if (reply is { IsGood: true, IsOvertaken: true })
                    continue;
                isHere = reply.IsGood && AccountDocument.Take(reply.Result);
                if (isHere)
                    break;
                Log.Warning($"GetUserData Failed! (Error Code: {reply.Result}) Retry after 5 sec.");
                // One failure is nothing to ask about.
                if (++failures > 1 && reply.IsAnswered && IsPlayerWaiting)
                    PatienceQuestion.Ask(reply.Result);
                // The player was told why the server wants no more of them.
                yield return Wait.RealSeconds(reply.Ending == Ending.Unknown ? FreshFor : RetryAfter);
            }
            (looksAtRewards, arrivedAt) = (false, Clock.RealTime);
            if (withGuild)
                yield return Guild();
        }
        finally
        {
            PatienceQuestion.TakeBack();
            isRunning = false;
        }
        ClubGift.Remind();
        ServerEvents.NoteMarks();
        if (BaseLobbyMode.instance is not { IsRunning: true } lobby)
            yield break;
        if (withNotices)
            lobby.StartRoutine(NoticeBoard.Show());
        if (ClientData.instance.userData!.needChangeLobby && !BaseLobbyMode.isInEnterNow)
            yield return lobby.Place.ShowTheme();
    }

    /// <summary>Fetches the player's guild and its buildings.</summary>
    public static IEnumerator? Guild() => ClientData.instance.userData is { } account
        ? CoroutineHub.AtOnce(account.UpdateGuildBuildSimple(), account.UpdateKnightsGuildSimple()) : null;

    /// <summary>Has the server update the list of rewards, then presses a button, or opens the home page.</summary>
    public static IEnumerator RunWithRewards(ButtonController? next)
    {
        using (Waiting.Cover(withTips: true))
        {
            looksAtRewards = true;
            yield return Run(force: true, withGuild: true, withNotices: true);
        }
        if (next)
            next.OnIconClick();
        else
            BaseLobbyMode.GoHomePage();
    }
}
