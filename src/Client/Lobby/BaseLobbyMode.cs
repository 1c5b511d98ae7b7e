using System.Collections;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Loading;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby;

/// <summary>
/// Runs the lobby. It lives as long as the process, in the lobby's kept root: whoever leaves the lobby hides that root, and
/// every return goes through <see cref="Enter"/> again.
/// </summary>
public sealed partial class BaseLobbyMode : Component
{
    private const string NoAccount = "none", BattleSave = "ZQ_TacticsSave";
    private const float ReadingTime = 2, CoverTime = 0.08f;

    /// <summary>Hints of these kinds stay away until the server's queue reports something new.</summary>
    private static readonly string[] NewsFlags = ["newGift", "newPost", "newAltar", "newExpedition"];

    /// <summary>Pages to which stages and the wardrobe return.</summary>
    private static readonly string[] ReturnPages = ["/questpage/", "/arenalobby/", "/legionpage/", "/systempage/"];

    static BaseLobbyMode() => Loop.AddReset(static () => (backQuestURL, isInEnterNow) = ("", false));

    public static BaseLobbyMode? instance { get; private set; }

    /// <summary>The page to return to after a stage; its own page sets it before it leaves the lobby.</summary>
    public static string backQuestURL { get; set; } = "";

    /// <summary>From the first step of the way in to its last.</summary>
    public static bool isInEnterNow { get; private set; }

    private bool wasShown;

    /// <summary>The last way in led back to <see cref="backQuestURL"/>.</summary>
    public bool isUseBackQuestURL { get; set; }

    /// <summary>Parent of the lobby's place.</summary>
    public required SceneObject SceneRoot { get; init; }

    /// <summary>Keeps touches from everything while the lobby is being prepared.</summary>
    public required Component LoadingBlock { get; init; }

    /// <summary>Begins again after the lobby has been shown.</summary>
    public static void Renew() => instance?.StartEntering();

    public static void GoBackTitle()
    {
        InitPrefab.Close();
        MySceneManager.SwitchScene(MySceneManager.Type.LOGO);
    }

    protected override void OnCreated()
    {
        instance = instance ? instance : this;
        GlobalInputHandler.GetInstance();
        TeamCommits.Changed += kind => hasNewTeam |= kind == TeamKind.Quests;
        TeamCommits.Refused += static (_, problem) => OpenMsg(Caption.Get("Error"), problem, null);
        TeamCommits.Delayed += static () => Notice.Show(Caption.Get("Team_kept"));
        GlobalInputHandler.Ask = static (title, text, yes) => OpenMsg(title, text, _ => yes(), null);
    }

    protected override void OnStarted()
    {
        PushHelper.instance?.StartSync();
        if (ClientData.instance.cqInvisibleRewardText is { Length: > 0 } reward)
            OpenMsg(Caption.Get("ContinuousQuestInvisibleRewardTitle"), reward, null);
        ClientData.instance.cqInvisibleRewardText = "";
        StartEntering();
    }

    protected override void OnUpdate()
    {
        if (ActionPoints.Pass(Clock.Delta))
            RefreshUserData();
        ShowNewTeam();
        LetSomebodySpeak();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ClientData.UserDataFetched += FinishWindow;
    }

    /// <summary>Whoever leaves in the middle of something finds no cover of it on the way back.</summary>
    protected override void OnDisabled()
    {
        ClientData.UserDataFetched -= FinishWindow;
        isInEnterNow = false;
        LoadingBlock.Hide();
        CloseConnectingPage();
        UIFrameManager.GetPage<LoadingPage>()?.Forget();
        base.OnDisabled();
    }

    private void StartEntering()
    {
        userDataUpdatingWasFailed = isInEnterNow = false;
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
            // Whatever went wrong, nobody is left behind the cover.
            if (isInEnterNow && IsRunning)
                Leave("UnkownError");
            isInEnterNow = false;
        }
    }

    private IEnumerator ComeIn()
    {
        LocalFileHandler.instance.SaveEnciphered("", BattleSave);
        GlobalStates.currentMode = GlobalStates.Mode.LobbyMode;
        GlobalStates.tutorial = false;
        LoadingBlock.Show();
        OpenLoadingPage();
        yield return null;

        ClientData.instance.LocalDataCache = LocalDataCacheObject.Load();
        foreach (string flag in NewsFlags)
            ClientFlag.Set(flag, 1);

        string problem = "";
        if (!ServerUtil.IsLogin())
            yield return LogIn(word => problem = word);
        AvatarObject? avatar = null;
        if (problem == "")
        {
            yield return UpdateUserData(force: true, teamUseClient: true, updateGuildBuild: true, getNotice: true);
            yield return FetchAvatar(found => avatar = found);
            problem = avatar is null ? "FailedToConnectRetrying" : "";
        }
        LoadingBlock.Hide();
        if (problem != "")
        {
            Leave(problem);
            yield break;
        }
        ClientData.instance.AvatarData = avatar;
        CloseWindowPage();
        yield return changeLobbyThemes();
        if (ClientData.instance.shopContent is not { Length: > 0 })
            yield return UpdateShopContent(needConnectPage: false);
        yield return UpdateActivity();
        if (!wasShown)
            yield return UIFrameManager.Rehearse(companyURL);
        wasShown = true;
        GoHomePage();
        ReturnToFormerPage();
        RefreshTeammates();
        Host.TidyUp();
        Tween.After(this, "cover", CoverTime, CloseLoadingPage);
        if (hasEvent)
            yield return RunEvent();
        StartRoutine(nameof(PreGetSpell), PreGetSpell());
        StartRoutine(nameof(LoadCards), LoadCards([.. (ClientData.instance.userData?.units ?? []).Select(static unit => unit.id)]));
    }

    /// <summary>Tells what went wrong; from there the way leads back to the beginning.</summary>
    private static void Leave(string problem) => Message(patienceURL)?.Setup(
        Caption.Get("Error"), Caption.GetOr(problem, Caption.Get("UnkownError")), static _ => GoBackTitle());

    private static IEnumerator LogIn(Action<string> failed)
    {
        if (ClientData.instance.LocalDataCache is not { seqID: not NoAccount and { Length: > 0 } account })
        {
            failed("error_LoginFirst");
            yield break;
        }
        Reply<string> reply = new();
        yield return Server.LogIn(account, reply);
        if (reply.Refusal is { } refusal)
            failed(refusal.Word == "" ? "errorConnectFail" : refusal.Word);
    }

    private static IEnumerator FetchAvatar(Action<AvatarObject?> found)
    {
        Reply<AvatarObject> reply = new();
        yield return Server.AskQuietly(new GetAvatarData { UID = ClientData.instance.LocalDataCache?.seqID }, reply);
        if (reply.IsFailed)
            Log.Error("GetAvatarData Failed!");
        found(reply.Value);
    }

    private void ReturnToFormerPage()
    {
        if (!ReturnPages.Any(backQuestURL.Contains))
            return;
        isUseBackQuestURL = true;
        CloseHomePage();
        UIFrameManager.GoURL(backQuestURL);
        backQuestURL = "";
    }
}
