using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Legions;
using Vellmarch.Client.Lobby.LoginBonus;
using Vellmarch.Client.Lobby.Market;
using Vellmarch.Client.Lobby.News;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Session.Net;

namespace Vellmarch.Client.Lobby;

/// <summary>
/// Functions of the subjects under their fixed names. Each leads to a service beside the pages of its subject; pages call that one.
/// </summary>
public sealed partial class BaseLobbyMode
{
    /// <summary>Receives the server's reply to a request.</summary>
    public delegate void callback_sro(ServerResponseObject reply);

    /// <summary>Receives the state of the war; null when the request failed.</summary>
    public delegate void StartWarCallback(StartWarResult? status);

    // ---- The account

    public void RefreshUserData() =>
        StartRoutine(UpdateUserData(force: false, teamUseClient: true, updateGuildBuild: true, getNotice: true));

    /// <summary>Fetches the account's document, and waits until it has arrived.</summary>
    /// <param name="force">Waits for a refresh that is under way, instead of returning at once.</param>
    /// <param name="teamUseClient">Has no effect: changes of teams that the server does not know yet are always kept.</param>
    public IEnumerator UpdateUserData(bool force, bool teamUseClient, bool updateGuildBuild, bool getNotice) =>
        AccountRefresh.Run(force, updateGuildBuild, getNotice);

    [FixedName]
    public static bool CheckAndUpdateUserData(string json, bool teamUseClient) => AccountDocument.Take(json);

    /// <summary>
    /// Refreshes the account after the server has updated its list of rewards; then presses a button, or opens the home page.
    /// </summary>
    [FixedName]
    public IEnumerator ForceUpdateRBList(ButtonController? btn) => AccountRefresh.RunWithRewards(btn);

    /// <summary>Adds action points; a negative number takes them away.</summary>
    [FixedName]
    public void UpdateAlarm(float delta) => ActionPoints.Add(delta);

    public void BuyUnitCap() => MoreRoom.OfferForUnits();

    public void BuyFriendCap() => MoreRoom.OfferForFriends();

    [FixedName]
    public static IEnumerator updatingFriendList(int querySize, int tabIdx, bool doPreDownload, bool includeSkill) =>
        OtherPlayers.FetchFriends(querySize, tabIdx, includeSkill);

    // ---- What the server has for the player

    public IEnumerator GetNotice() => NoticeBoard.Show();

    public IEnumerator RunEvent() => ServerEvents.Show();

    public static IEnumerator CommitEvent(string eventName) => ServerEvents.Commit(eventName);

    public static IEnumerator UpdateActivity() => Activities.Update();

    public static IEnumerator AddGift(bool openConnect, int areaID, Action successCallback) =>
        HeldAreaReward.Fetch(areaID, openConnect, successCallback);

    [FixedName]
    public void OpenLoginExtraRewardPage() => Campaigns.OpenNext();

    [FixedName]
    public void AddURLIntoAutoOpenPageList(string url) => PageQueue.Add(url);

    [FixedName]
    public void TurnOnAutoOpenPage() => PageQueue.OpenNext();

    [FixedName]
    public void CheckOpenSpellHint() => RipeSpells.Mark();

    // ---- Shops and legions

    /// <param name="needConnectPage">Whether the player waits for the reply.</param>
    public static IEnumerator UpdateShopContent(bool needConnectPage) => ShopGoods.OfShop(needConnectPage);

    [FixedName]
    public static IEnumerator UpdateKPShopContent(bool needConnectPage) => ShopGoods.ForKarma(needConnectPage);

    public static IEnumerator GetActivityShopList(bool needConnectPage, callback_sro? cb) =>
        ShopGoods.Stores(needConnectPage, reply => cb?.Invoke(reply));

    [FixedName]
    public static IEnumerator GetActivityShopContent(int ActivityId, bool needConnectPage, callback_sro? cb) =>
        ShopGoods.OfStore(ActivityId, needConnectPage, reply => cb?.Invoke(reply));

    public IEnumerator StartWar(List<CorpsOfLegionData>? selectLegion, StartWarCallback? callback, bool openConnect) =>
        LegionWar.Start(selectLegion, status => callback?.Invoke(status), openConnect);

    [FixedName]
    public static void SetDontAskSupplySkill() => SupplyReminder.NoteRefusal();

    [FixedName]
    public static bool CanAskSupplySkill() => SupplyReminder.MayAsk;

    // ---- The place behind the pages

    public string GetNowBGMPath => Place.Music;

    public IEnumerator changeLobbyThemes() => Place.ShowTheme();

    public void RefreshTeammates() => Place.PlaceTeam();

    /// <summary>Shows or hides the speech bubbles of units.</summary>
    public static void SwitchPopup(bool active) => instance?.Place.PopupLayer.SetShown(active);

    // ---- Pieces of the interface that are no pages

    [FixedName]
    public static void OpenSortPanel(SortComponent comp, SortPanel.SortCallback cb) => SortPanel.Open(comp, cb);

    [FixedName]
    public static void OpenFilterPanel(
        List<FilterComponent> comp, FilterPanel.FilterCallback cb, IReadOnlyList<FilterUtility.TypeUnit>? openTypeList = null) =>
        FilterPanel.Open(comp, cb, openTypeList);

    /// <summary>Plays an effect over the pages. It ends by itself.</summary>
    [FixedName]
    public SceneObject? OpenFXPrefab(string name) => ScreenEffect.Play(name)?.Object;

    /// <summary>Shows the goods that the player has received; a second list waits until the first one is closed.</summary>
    [FixedName]
    public void OpenAcquirePanel(IReadOnlyList<string> msgList, IReadOnlyList<CommonlyObject> gainList) =>
        StartRoutine(AcquirePanel.OpenNext(msgList, gainList));

    public SceneObject? OpenUIAsset(string assetID) => pieces.Open(assetID);

    public void SwithUIAssetState(bool open)
    {
        if (open)
            pieces.Restore();
        else
            pieces.HideAll();
    }

    /// <param name="skillID">Below 0 for a unit.</param>
    [FixedName]
    public void SwitchSkillInfoTrigger(bool isOpen, int skillID, int unitID)
    {
        if (isOpen)
            skillInfoTrigger.Tell(skillID, unitID);
        else
            skillInfoTrigger.Close();
    }

    public IEnumerator LoadCards(IReadOnlyList<int> IDs) => UnitFaces.Load(IDs, SetWindowProgress);

    // ---- Stories

    [FixedName]
    public static bool HasTutorial(string specifyKey) => Teacher.HasLesson(specifyKey);

    [FixedName]
    public void TriggerTutorialByMasterData(string specifyKey) => Teacher.Explain(specifyKey);

    [FixedName]
    public void TriggerTutorial(string fileName)
    {
        if (fileName != "")
            Teacher.Tell(fileName[(fileName.LastIndexOf('/') + 1)..], fileName);
    }

    [FixedName]
    public void TriggerTutorialEvent(string key, string fileName) => Teacher.Tell(key, fileName);

    [FixedName]
    public static string? CheckGachaEventFile(int unitID, int limitStage) => ArrivalStory.Find(unitID, limitStage);

    /// <summary>Plays the lobby's music again.</summary>
    public void TriggerEventEnd() => MusicManager.play(GetNowBGMPath, 1, 1);
}
