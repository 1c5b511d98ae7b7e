using System.Collections;
using Vellmarch.Client.Lobby.LoginBonus;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Client.Lobby;

/// <summary>What shows itself one after the other: the calendar, the presents of campaigns, and pages that have news.</summary>
public sealed partial class BaseLobbyMode
{
    public const string loginRewardURL = "/dailyrewardpage/";
    private const string UsualFolder = "UIPrefab";

    private readonly Dictionary<string, LoginExtraRewardPage> loginExtraRewardPageList = [];
    private readonly List<string> autoOpenPageURLs = [];
    private int loginExtraIdx;

    /// <summary>The calendar is shown by the queue of news, not because the player wanted to see it.</summary>
    public bool loginRewardIsEventMode { get; private set; }

    /// <summary>Shows the next campaign of the account, and after the last one whatever page waits to be seen.</summary>
    public void OpenLoginExtraRewardPage()
    {
        while (ClientData.instance.userData?.loginExtraRewardList?.ElementAtOrDefault(loginExtraIdx) is { } campaign)
        {
            loginExtraIdx++;
            if (FindCampaignPage(campaign) is not { } page)
                continue;
            page.Setup(loginExtraIdx - 1, OpenLoginExtraRewardPage);
            return;
        }
        loginExtraIdx = 0;
        TurnOnAutoOpenPage();
    }

    /// <summary>Has a page open by itself when its turn comes.</summary>
    public void AddURLIntoAutoOpenPageList(string url)
    {
        if (!autoOpenPageURLs.Contains(url))
            autoOpenPageURLs.Add(url);
    }

    public void TurnOnAutoOpenPage()
    {
        if (autoOpenPageURLs is not [var url, ..])
            return;
        autoOpenPageURLs.RemoveAt(0);
        UIFrameManager.GoURL(url);
        StartRoutine(_WaitAutoOpenPageClose(url));
    }

    private IEnumerator _WaitAutoOpenPageClose(string waitURL)
    {
        while (UIFrameManager.GetPageFromURL(waitURL).IsShown())
            yield return null;
        TurnOnAutoOpenPage();
    }

    /// <summary>Shows the calendar, and waits until the player has seen it and all campaigns.</summary>
    private IEnumerator ShowDailyReward()
    {
        proxyList.Find(static proxy => proxy.ProxyName == DailyRewardPage.Proxy)?.Init();
        if (UIFrameManager.GetPage<DailyRewardPage>() is not { } calendar || calendar.IsShown())
            yield break;
        loginRewardIsEventMode = true;
        UIFrameManager.GoURL(loginRewardURL);
        yield return calendar.OpenDailyReward();
        loginRewardIsEventMode = false;
        while (loginExtraRewardPageList.Values.Any(static page => page.IsShown()))
            yield return null;
    }

    /// <summary>The page of a campaign, made when it is first needed; null when there is no such template.</summary>
    private LoginExtraRewardPage? FindCampaignPage(LoginExtraReward campaign)
    {
        string id = campaign.campaignID ?? "", folder = Caption.GetOr("LoginBonusBundleName", UsualFolder);
        if (loginExtraRewardPageList.TryGetValue(id, out LoginExtraRewardPage? known))
            return known;
        if (Templates.Find($"{folder}/{campaign.prefabName}")?.Copy().Get<LoginExtraRewardPage>() is not { } page || !UIFrameManager.ins)
            return null;
        page.CampaignID = id;
        return loginExtraRewardPageList[id] = UIFrameManager.ins.Add(page);
    }
}
