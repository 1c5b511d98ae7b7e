using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.News;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Web;
using Vellmarch.Session.Storage;
using Vellmarch.Session.Storage.Pictures;

namespace Vellmarch.Client.Lobby.Home;

/// <summary>The first page of the lobby: news, current events, and the buttons to everything else.</summary>
public sealed partial class HomePage : UIFramePage
{
    private const string Bottom = "/bottomicon/";

    private string communityURL = "", guildURL = "";

    /// <summary>The areas whose stages cost less today.</summary>
    private List<QuestGroupObject> onSale = [];

    public static HomePage? instance { get; private set; }

    public override string URL => "/homepage/";

    public override string positionURL => URL;

    protected override bool CanWait => false;

    public override void OnOpen(string[] param)
    {
        if (ClientData.instance.userData is null)
            return;
        communityURL = OpenWebButton.AddressOf("CommunityURL");
        guildURL = OpenWebButton.AddressOf("GuildProfileURL");
        communityButton.SetShown(communityURL != "");
        guildButton.SetShown(guildURL != "");
        ShowEvents();
        UIFrameManager.GoURL(Bottom);
        UIFrameManager.GoURL("/bgpage/homepage");
        if (BaseLobbyMode.instance is { } lobby)
        {
            lobby.OpenUIAsset(LobbyExtraUI.Path);
            lobby.isUseBackQuestURL = false;
        }
        // Events begin and end during play.
        StartRoutine(nameof(Activities), Activities.Update());
        StartRoutine(nameof(AccountRefresh), LookForNews());
        // The files of other pages are no longer needed.
        FileManager.PurgeLobbyBundles();
        base.OnOpen(param);
    }

    public override void CatchUp()
    {
        ShowEvents();
        TellNews();
    }

    /// <summary>Shows what comes and goes with the days.</summary>
    private void ShowEvents()
    {
        ButtonSwitch(raidButton, QuestGroupObject.GetCurrentRaidQuest().Count > 0);
        foreach (RoundButton button in (RoundButton[])[raidButton, arenaButton, legionButton])
            (button.Scale, button.Alpha) = LaterPlaces.IsQuiet(button.Name) ? (QuietSize, QuietCover) : (1, 1);
        nextStageButton.Setup();
        ShowSale();
        Equipment.RipeSpells.Mark();
        ShowSeason();
        SetupMarqueeStrs();
        StartRoutine(nameof(MarqueeCoroutine), MarqueeCoroutine());
        SetupActivityData();
    }

    /// <summary>Tells where stages cost less today, if the player can go there. A press leads to them.</summary>
    private void ShowSale()
    {
        onSale = ClientData.instance.userData is { } account ? QuestAccess.OnSale(account) : [];
        saleKey.SetShown(onSale.Count > 0);
        stageApMulHintLabel.Text = onSale is [var only] ? Caption.Get("ActivityHint_stageApMul_area", Caption.Get(only.name))
            : Caption.Get("ActivityHint_stageApMul_stageEntrance");
    }

    private void GoToSale() => FollowLink(onSale is [var only] ? new QuestLink(only.groupId).InList : QuestPage.Address);

    private IEnumerator LookForNews()
    {
        // What is known comes with the page. A moment later, it would take a press that was meant for the page.
        TellNews();
        if (AccountRefresh.IfOld() is not { } refresh)
            yield break;
        yield return refresh;
        TellNews();
    }

    /// <summary>
    /// Tells what has happened meanwhile, such as the end of a raid that others fought on. Any refresh of the account may have brought it.
    /// </summary>
    private void TellNews()
    {
        // The lobby tells it by itself when the player comes in.
        if (this.IsShown() && !BaseLobbyMode.isInEnterNow)
            BaseLobbyMode.instance?.StartRoutine(ServerEvents.Show());
    }

    public override void OnClose()
    {
        UIFrameManager.CloseURL(Bottom);
        StopRoutine(nameof(MarqueeCoroutine));
        BaseLobbyMode.SwitchPopup(false);
        BaseLobbyMode.instance?.SwithUIAssetState(false);
        base.OnClose();
    }

    /// <summary>Shows the server's own button when it has one.</summary>
    public void RefreshButton()
    {
        InvisibleButton.SetShown(ClientData.instance.userData?.fullVerURL is { Length: > 0 });
        InvisibleLabel.Text = ClientData.instance.userData?.fullVerMsg ?? "";
        string picture = ClientData.instance.userData?.fullVerImgURL ?? "";
        InvisibleTexture.SetShown(picture != "");
        linkGround.Address = picture == "" && InvisibleLabel.Text != "" ? "UI/BG/hills" : "";
        DownloadImgManager.DownloadImg(picture, InvisibleTexture);
    }

    /// <summary>Enables or disables a button.</summary>
    public static void ButtonSwitch(Button target, bool turnOn) => target.Enabled = turnOn;

    protected override void OnCreated()
    {
        base.OnCreated();
        instance = this;
        UIFrameManager.ins?.Shortcuts.AddRange(Object.GetAllBelow<ButtonController>(hiddenToo: true));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        CloseFlexibleBtn();
        BaseLobbyMode.instance?.SwithUIAssetState(true);
        BaseLobbyMode.instance?.Place.ShowNewTeam();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        MoveBanners();
        // Otherwise the sheet behind a page would take the back key, and keep the page's lesson waiting.
        if (flexibleUIStatus && UIFrameManager.HasCloseUp)
            CloseFlexibleBtn();
    }

    private void OpenCommunity() => WebViewPage.OpenActivityDetail(OpenWebButton.ForPlayer(communityURL));

    private void OpenGuild() => WebViewPage.OpenActivityDetail(OpenWebButton.ForPlayer(guildURL));

    private void ClickVisibleBtn()
    {
        if (ClientData.instance.userData?.fullVerURL is not { Length: > 0 } url)
            return;
        if (!url.StartsWith('/'))
        {
            WebViewPage.OpenActivityDetail(OpenWebButton.ForPlayer(url));
            return;
        }
        FollowLink(url);
    }

    /// <summary>Follows a link to a page of the lobby, as if the player had pressed its button.</summary>
    internal static void FollowLink(string url)
    {
        if (!BaseLobbyMode.IsPlaceOpen(url) || UIFrameManager.PressButtonTo(url))
            return;
        // Pages without a section open over the home page, which shows again afterwards.
        if (UIFrameManager.GetPageFromURL(url) is { positionURL: not "" })
            BaseLobbyMode.CloseHomePage();
        UIFrameManager.GoURL(url);
    }
}
