namespace Vellmarch.Client.Lobby.LoginBonus;

/// <summary>The login rewards: first the calendar, then one page for each campaign, then the pages that have news.</summary>
public static class Campaigns
{
    private const string UsualFolder = "UIPrefab";

    private static readonly Dictionary<string, LoginExtraRewardPage> pages = [];

    static Campaigns() => Loop.AddReset(static () =>
    {
        pages.Clear();
        IsGreeting = false;
    });

    /// <summary>How far the account's campaigns have been shown.</summary>
    private sealed class Progress
    {
        public int Next;
    }

    /// <summary>Whether the calendar opened by itself, not at the player's request.</summary>
    public static bool IsGreeting { get; private set; }

    /// <summary>Shows the next campaign of the account, and after the last one the next page in the queue.</summary>
    public static void OpenNext()
    {
        Progress progress = ClientData.OfAccount<Progress>();
        while (ClientData.instance.userData?.loginExtraRewardList?.ElementAtOrDefault(progress.Next) is { } campaign)
        {
            progress.Next++;
            if (FindPage(campaign) is not { } page)
                continue;
            page.Setup(progress.Next - 1, OpenNext);
            return;
        }
        progress.Next = 0;
        PageQueue.OpenNext();
    }

    /// <summary>Shows the calendar, and waits until the player has seen it and all campaigns.</summary>
    public static IEnumerator ShowCalendar()
    {
        if (UIFrameManager.GetOrAddPage<DailyRewardPage>() is not { } calendar || calendar.IsShown())
            yield break;
        IsGreeting = true;
        try
        {
            UIFrameManager.GoURL(calendar.URL);
            yield return calendar.OpenDailyReward();
        }
        finally
        {
            IsGreeting = false;
        }
        yield return Wait.UntilPlayer(static () => !pages.Values.Any(static page => page.IsShown()));
    }

    /// <summary>Finds the page of a campaign, or makes it at first use; null when there is no such template.</summary>
    private static LoginExtraRewardPage? FindPage(LoginExtraReward campaign)
    {
        string id = campaign.campaignID ?? "", folder = Caption.GetOr("LoginBonusBundleName", UsualFolder);
        if (pages.TryGetValue(id, out LoginExtraRewardPage? known) && known)
            return known;
        if (Templates.Find($"{folder}/{campaign.prefabName}")?.Copy().Get<LoginExtraRewardPage>() is not { } page || !UIFrameManager.ins)
            return null;
        page.CampaignID = id;
        return pages[id] = UIFrameManager.ins.Add(page);
    }
}
