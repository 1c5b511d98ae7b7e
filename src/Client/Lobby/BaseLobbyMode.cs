using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Lobby.Raids;
using Vellmarch.Client.Lobby.Social;
using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Client.Stories;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby;

/// <summary>
/// Runs the lobby. It lives as long as the process, in the lobby's kept root: leaving the lobby hides that root, and
/// every return goes through <see cref="Enter"/> again.
/// </summary>
public sealed partial class BaseLobbyMode : Component
{
    private const string NoAccount = LocalDataCacheObject.None;
    private const float CoverTime = 0.08f;

    /// <summary>Seconds after which a day has surely begun on the server, too, whose clock is only known roughly.</summary>
    private const float DayIsThere = 5;

    /// <summary>The days after a festival in which no other one begins, and nobody is disturbed to learn of it.</summary>
    private const int AfterFestival = 7;

    private LobbyPieces pieces = null!;

    /// <summary>The day that the pages show.</summary>
    private DateTime day;

    /// <summary>The frame in which the player was last about to come in.</summary>
    private int enteredAt;

    static BaseLobbyMode() => Loop.AddReset(static () => (backQuestURL, isInEnterNow) = ("", false));

    public static BaseLobbyMode? instance { get; private set; }

    /// <summary>The page that is open when the player comes back from a stage or the wardrobe; "" for the home page.</summary>
    public static string backQuestURL { get; set; } = "";

    /// <summary>Whether the lobby is being entered at the moment.</summary>
    public static bool isInEnterNow { get; private set; }

    /// <summary>Whether the player has been in the lobby since it was built.</summary>
    public bool WasShown { get; private set; }

    /// <summary>Whether the lobby was last entered at <see cref="backQuestURL"/>.</summary>
    public bool isUseBackQuestURL { get; set; }

    /// <summary>The scene behind the pages.</summary>
    public required LobbyPlace Place { get; init; }

    /// <summary>Tells pages at once what others have written or changed.</summary>
    public required NewsLine News { get; init; }

    /// <summary>The parent of widgets that stay in the lobby.</summary>
    public required Panel CreateUIParent { get; init; }

    /// <summary>Describes a skill or a unit while its card is held down.</summary>
    public required SkillInfoCard skillInfoTrigger { get; init; }

    /// <summary>Blocks all input while the lobby is being prepared.</summary>
    public required Component LoadingBlock { get; init; }

    /// <summary>Enters the lobby after it has been shown.</summary>
    public static void Renew() => instance?.StartEntering();

    public static void GoBackTitle() => MySceneManager.SwitchScene(MySceneManager.Type.LOGO);

    protected override void OnCreated()
    {
        instance = instance ? instance : this;
        day = ClientData.Today;
        GlobalInputHandler.GetInstance();
        pieces = new(CreateUIParent.Object);
        GlobalInputHandler.Ask = static (title, text, yes) => Message.Ask(title, text, yes);
    }

    protected override void OnUpdate()
    {
        bool hasCome = ActionPoints.Pass(Clock.FrameLength);
        if (hasCome || Clock.HasSlept)
            RefreshUserData();
        // The player may be on the way in for hours: it ends when the calendar has been read.
        bool isNewDay = !isInEnterNow && ClientData.Today != day;
        if (Clock.HasSlept || isNewDay)
            Message.DeclineAll();
        if (!isNewDay)
            return;
        day = ClientData.Today;
        StartRoutine(nameof(BeginDay), BeginDay(Clock.HasSlept ? 0 : DayIsThere));
    }

    /// <summary>Shows a new day on the pages that have stayed open, over night or on a server of another time zone.</summary>
    private static IEnumerator BeginDay(float pause)
    {
        yield return Wait.RealSeconds(pause);
        yield return AccountRefresh.Run(force: true, withGuild: true, withNotices: true);
        yield return Activities.Update();
        foreach (UIFramePage page in UIFrameManager.OpenPages)
            Guarded.Call($"The page '{page.URL}' could not show the new day", page.CatchUp);
        // A game that has been open for weeks would miss the next festival. Only the launch fetches its dates.
        if (QuestGroupObject.IsAnyOver(AfterFestival))
            yield return LocalDatabase.AskIfOld(static () =>
                Message.Tell(Caption.Get("Warning"), Caption.Get(Request.NewTables), GoBackTitle));
    }

    /// <summary>Closes covers and windows, since none may still lie over the lobby when the player comes back.</summary>
    protected override void OnDisabled()
    {
        isInEnterNow = false;
        LoadingBlock.Hide();
        UIFrameManager.CloseWhatLiesOver();
        Waiting.EndAll();
        base.OnDisabled();
    }

    private void StartEntering()
    {
        if (!WasShown)
            PushHelper.instance?.StartSync();
        (isInEnterNow, enteredAt) = (false, Clock.Frame);
        StartRoutine("Enter", Enter());
    }

    private IEnumerator Enter()
    {
        isInEnterNow = true;
        try
        {
            yield return ComeIn();
            isInEnterNow = false;
        }
        finally
        {
            // The cover must not stay after an error.
            if (isInEnterNow && IsRunning)
                Leave("UnkownError");
            isInEnterNow = false;
        }
    }

    private IEnumerator ComeIn()
    {
        SavedBattle.Forget();
        GlobalStates.currentMode = GlobalStates.Mode.LobbyMode;
        LoadingBlock.Show();
        IDisposable cover = Waiting.Cover(withTips: true);
        yield return null;

        ClientData.instance.LocalDataCache = LocalDataCacheObject.Load();

        string problem = "";
        if (!ServerUtil.IsLogin())
            yield return LogIn(word => problem = word);
        News.Open();
        AvatarObject? avatar = null;
        if (problem == "")
        {
            yield return CoroutineHub.AtOnce(
                UpdateUserData(force: true, teamUseClient: true, updateGuildBuild: false, getNotice: true),
                FetchAvatar(found => avatar = found));
            LobbyPlace.FetchTeam();
            yield return CoroutineHub.AtOnce(
                AccountRefresh.Guild(), UpdateActivity(),
                ClientData.Shops.shopContent is { Length: > 0 } ? null : UpdateShopContent(needConnectPage: false));
            problem = avatar is null ? "FailedToConnectRetrying" : "";
        }
        LoadingBlock.Hide();
        if (problem != "")
        {
            Leave(problem);
            yield break;
        }
        ClientData.instance.AvatarData = avatar;
        day = ClientData.Today;
        CloseWindowPage();
        yield return Place.ShowTheme();
        // Whoever presses something meanwhile wants to be at home first.
        if (!WasShown && AnyPress.LastFrame <= enteredAt)
            yield return UIFrameManager.Rehearse(companyURL);
        RefreshTeammates();
        GoHomePage();
        ReturnToFormerPage();
        // On the first visit the player has waited long enough, and the window tidies up by itself soon.
        if (WasShown)
            Host.TidyUp();
        WasShown = true;
        Tween.After(this, "cover", CoverTime, () =>
        {
            cover.Dispose();
            // The player may have clicked on through the story that has led here.
            Pointer.RestWhileGoingOn();
        });
        yield return ClosingStories.Tell();
        yield return TellHiddenReward();
        yield return RaidStage.EndUnfinished();
        yield return RunEvent();
        StartRoutine(nameof(RipeSpells), RipeSpells.Fetch());
        StartRoutine(nameof(LoadCards), LoadCards([.. (ClientData.instance.userData?.units ?? []).Select(static unit => unit.id)]));
    }

    /// <summary>Shows a reward that the result of the last battle did not list.</summary>
    private static IEnumerator TellHiddenReward()
    {
        if (ClientData.instance.cqInvisibleRewardText is not { Length: > 0 } reward)
            yield break;
        ClientData.instance.cqInvisibleRewardText = "";
        Message.Tell(Caption.Get("ContinuousQuestInvisibleRewardTitle"), reward);
        yield return Wait.UntilPlayer(static () => !UIFrameManager.GetPageFromURL(msgBoxURL).IsShown());
    }

    /// <summary>Shows an error; its key leads back to the title.</summary>
    private static void Leave(string problem)
    {
        Waiting.EndAll();
        OpenDebugMsg(Caption.GetOr(problem, Caption.Get("UnkownError")));
    }

    private static IEnumerator LogIn(Action<string> failed)
    {
        if (ClientData.instance.LocalDataCache is not { seqID: not NoAccount and { Length: > 0 } account })
        {
            failed(Request.LoginFirst);
            yield break;
        }
        Reply<string> reply = new();
        yield return Server.LogIn(account, reply);
        if (reply.Refusal is { } refusal)
            failed(refusal.Word == "" ? "errorConnectFail" : refusal.Word);
    }

    /// <summary>Fetches the player's figure.</summary>
    private static IEnumerator FetchAvatar(Action<AvatarObject?> found)
    {
        Reply<AvatarObject> reply = new();
        yield return Server.Insist(new GetAvatarData { UID = ClientData.instance.LocalDataCache?.seqID }, reply);
        if (reply.IsFailed)
            Log.Warning("GetAvatarData Failed!");
        found(reply.Value);
    }

    private void ReturnToFormerPage()
    {
        if (backQuestURL == "")
            return;
        isUseBackQuestURL = true;
        // Whoever decides against the battle finds its stage in the list, as from any other.
        if (backQuestURL.StartsWith(DeployPage.Address, StringComparison.Ordinal) && QuestLink.Read(backQuestURL.Split('/')) is { } battle)
        {
            CloseHomePage();
            UIFrameManager.GoURL(battle.InList);
        }
        // Pages that belong to no section lie over the home page.
        if (UIFrameManager.GetPageFromURL(backQuestURL) is not { positionURL: "" })
            CloseHomePage();
        UIFrameManager.GoURL(backQuestURL);
        backQuestURL = "";
    }
}
