using System.Diagnostics;
using Vellmarch.Client.App.Title;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.App.Launch;

/// <summary>
/// Brings the client up to date before anything else runs: where the server is, whether the versions fit, the tables, the
/// language, the packages. Then it waits for the player's touch.
/// </summary>
public sealed partial class InitMode : Panel
{
    /// <summary>The file with the address at which the player was on this server before.</summary>
    private const string FormerAddress = "ServerAddress";

    private const float Pause = 0.3f, WindowTime = 0.22f, RetryAfter = 3, EmergeTime = 0.6f;

    private static readonly TimeSpan LongestRead = TimeSpan.FromMilliseconds(25);

    private float progressRate;
    private string progressMsg = "";
    private bool startDownload, isClientInfoDownloaded, leaving, isFirst, isHasty;
    private string? serverErrorInfo;

    public static bool HasAccount =>
        LocalDataCacheObject.HasOnlySecret || LocalDataCacheObject.IsDamaged
        || LocalDataCacheObject.Load() is { seqID: not LocalDataCacheObject.None };

    protected override void OnEnabled()
    {
        base.OnEnabled();
        isFirst = GlobalStates.currentMode == GlobalStates.Mode.InitMode;
        GlobalStates.currentMode = GlobalStates.Mode.InitMode;
        ClientData.instance.TransferID = "";
        FileManager.ClearAllCache();
    }

    protected override void OnStarted()
    {
        if (isFirst)
            Lobby.Themes.LobbyPlace.Prepare();
        StartRoutine(FindServer());
    }

    /// <summary>Lets everything appear on the land, which the scene before has left on the screen.</summary>
    private void Emerge()
    {
        Backdrop land = new() { SpriteName = "scene.dusk" };
        Children.Add(land);
        land.FadeTo(0, EmergeTime).With(Ease.InOutSine).Then(land.Destroy);
    }

    private IEnumerator FindServer()
    {
        if (isFirst)
            Emerge();
        else
            TransitionObject.FadeIn();
        if (Game.PlayAlone is { } playAlone)
            yield return AgreeOnAddress(playAlone);
        Game.KeepInvitation?.Invoke();
        Status("GetServerConfigUrl");
        UpdateWindowObject.Open();
        Routine search = StartRoutine(SystemConfig.LoadConfigFromURL());
        yield return Haste.OrAfter(WindowTime);
        while (!search.IsDone)
        {
            if (!SystemConfig.isLoadConfigSuccess)
                TellTrouble(LaunchTexts.Get(SystemConfig.IsDistrusted ? "ServerNotTrusted"
                    : ServerFolder.IsHome ? "GetServerConfigUrlFailed" : "JoinedServerNotFound"));
            yield return null;
        }
        alone.Hide();
        Status("GetServerConfigUrlSuccess");
        yield return Haste.OrAfter(0.4f);
        GlobalInputHandler.GetInstance();
        StartRoutine("update", BringUpToDate());
    }

    /// <summary>
    /// Asks before an account goes to a new address of its server. All friends have the keys, so each could write the address of their own
    /// machine into an invitation, and would get the accounts of all who join with it.
    /// </summary>
    private IEnumerator AgreeOnAddress(Action playAlone)
    {
        string address = SystemConfig.FolderAddress, former = LocalFileHandler.instance.Load(FormerAddress);
        if (former == address)
            yield break;
        if (former != "" && (HasAccount || Credential.Move is not null))
        {
            bool agrees = false;
            // Neither Escape, which puts the question away unread, nor whoever presses Enter through the launch must agree.
            msgBox.ShowRisk(
                LaunchTexts.Get("OldInvitationTitle"), LaunchTexts.Get("ServerHasMoved", new Uri(address).Authority),
                safe: new(LaunchTexts.Get("PlayAlone"), playAlone), risky: new(LaunchTexts.Get("GoThere"), () => agrees = true));
            yield return Wait.UntilPlayer(() => agrees);
        }
        LocalFileHandler.instance.Save(address, FormerAddress);
    }

    private IEnumerator BringUpToDate()
    {
        version.Text = "ver. " + SystemConfig.Get("game_server_version");
        ShowPlayer();
        MusicManager.play("op", 0, 0);
        Status("GetClientInfo");
        Reply<string> tables = new();
        StartRoutine("client info", CoroutineHub.AtOnce(
            FetchClientInfo(), Server.AskQuietly(new GetClientDataMD5 { UID = LocalDataCacheObject.None }, tables)));
        while (!isClientInfoDownloaded || tables.Ending == Ending.Open)
        {
            if (serverErrorInfo != null)
                TellTrouble(serverErrorInfo);
            yield return null;
        }
        alone.Hide();
        Status("GetClientInfoSuccess");
        yield return Haste.OrAfter(0.4f);

        ClientData.ClientInfo info = ClientData.instance.clientInfo!;
        if (!VersionRule.Accepts(info.game_server_version ?? "", SystemConfig.Get("game_server_version")))
        {
            UpdateWindowObject.Close();
            yield return Wait.Seconds(WindowTime);
            string fault = Caption.BuiltIn("伺服器版本不正確", "The server speaks another version.");
            Log.Warning($"{fault} server:{info.game_server_version} local:{SystemConfig.Get("game_server_version")}");
            SendToStore(info.androidStoreURL ?? "");
            yield break;
        }
        yield return UpdateMasterData(info, tables);
        if (!SystemConfig.IsOn("isLocalStaticData") && !LocalDatabase.HasLocalCache)
        {
            yield return AskToTryAgain("");
            yield break;
        }
        Status("CheckMasterDataFinished");
        yield return Haste.OrAfter(Pause);

        Status("SetupMasterData");
        yield return Haste.OrAfter(Pause);
        yield return ReadTables();
        if (ClientData.Tables.MasterDataProblem is { } problem)
        {
            yield return AskToTryAgain(problem);
            yield break;
        }
        ClientData.Tables.SetupConfig();
        Status("SetupLanguageFile");
        yield return Haste.OrAfter(Pause);
        LanguageLoader.GetInstance().InitLanguageFile();

        yield return UpdatePackages(info);
        if (AssetPackageManager.Problem != null)
        {
            yield return AskToTryAgain("");
            yield break;
        }
        UpdateWindowObject.Close();
        yield return ShowTitle();
    }

    /// <summary>
    /// Sends the player to the store. An old game can do nothing else on this server, so it asks again when the player returns.
    /// </summary>
    private void SendToStore(string address)
    {
        // The address helps where no browser opens.
        string text = address == "" ? LaunchTexts.Get("AppVersionErrorMsg_noPage") : $"{LaunchTexts.Get("AppVersionErrorMsg")}\n{address}";
        Answer goThere = new(Caption.GetOr("Confirm", Caption.BuiltIn("確定", "All right")), () =>
        {
            if (Host.OpenAddress(address))
                SendToStore(address);
            else
                Loop.Quit();
        });
        msgBox.Show(
            LaunchTexts.Get("AppVersionError"), text, goThere,
            offer: Game.PlayAlone is { } playAlone ? new Answer(LaunchTexts.Get("PlayAlone"), playAlone) : null);
    }

    private IEnumerator FetchClientInfo()
    {
        isClientInfoDownloaded = false;
        serverErrorInfo = null;
        while (true)
        {
            Reply<GetClientInfo.Info> reply = new();
            yield return Server.AskQuietly(new GetClientInfo { UID = LocalDataCacheObject.None }, reply);
            if (!reply.IsFailed && Json.TryRead(reply.Result, out ClientData.ClientInfo? info))
            {
                ClientData.instance.clientInfo = info;
                serverErrorInfo = null;
                isClientInfoDownloaded = true;
                yield break;
            }
            if (reply.Refusal?.Word == Request.OldInvitation)
            {
                // The answer stays the same until the player joins with a new invitation.
                bool triesAgain = false;
                AskAgain(LaunchTexts.Get("OldInvitationTitle"), LaunchTexts.Get("OldInvitation"), () => triesAgain = true, Game.PlayAlone);
                yield return Wait.UntilPlayer(() => triesAgain);
                continue;
            }
            serverErrorInfo = !reply.IsFailed ? LaunchTexts.Get("AppVersionErrorMsg_noPage")
                : reply.Result is "" or "errorConnectFail" ? LaunchTexts.Get("ServerConnectFailed")
                : Caption.GetOr(reply.Result, reply.Result);
            yield return Wait.RealSeconds(RetryAfter);
        }
    }

    /// <summary>
    /// Reads several tables a frame. With one a frame they would take seconds, since a window in which nothing moves is drawn
    /// less often.
    /// </summary>
    private static IEnumerator ReadTables()
    {
        IEnumerator tables = ClientData.Tables.SetupMasterDataCoroutine();
        for (long began = Stopwatch.GetTimestamp(); tables.MoveNext();)
        {
            if (Stopwatch.GetElapsedTime(began) < LongestRead)
                continue;
            yield return null;
            began = Stopwatch.GetTimestamp();
        }
    }

    private IEnumerator UpdateMasterData(ClientData.ClientInfo info, Reply<string> tables)
    {
        Status("StartCheckMasterData");
        if (SystemConfig.IsOn("isLocalStaticData"))
            yield break;
        CoroutineHub.GetInstance().StartRoutine(LocalDatabase._InitialDownload(
            info.fileurl + "table/clientData.zip", tables.IsGood ? tables : null));
        while (!LocalDatabase.IsInitialFinish())
        {
            switch (LocalDatabase.initialState)
            {
                case InitialState.CheckMD5:
                    Status("CheckMasterData_MD5");
                    break;
                case InitialState.DownloadMasterData:
                    Status("CheckMasterData_Download", LocalDatabase.DownloadingProgress);
                    break;
                case InitialState.ExtraMasterData:
                    Status("CheckMasterData_Extra", LocalDatabase.ZipProgress);
                    break;
            }
            yield return null;
        }
    }

    private IEnumerator UpdatePackages(ClientData.ClientInfo info)
    {
        Status("CheckAssetPackage");
        yield return Haste.OrAfter(Pause);
        AssetPackageManager.SetSourceAssetPackageURL(info.fileurl + "update/");
        yield return AssetPackageManager.Initialize();
        if (!AssetPackageManager.isInitDone())
            yield break;
        yield return AssetPackageManager.FileSizeFetch();
        progressMsg = LaunchTexts.Get("AssetPackagePrefix_loaded");
        Window shown = UpdateWindowObject;
        if (AssetPackageManager.needToUpdateFileCount > 0)
        {
            UpdateWindowObject.Close();
            yield return Wait.Seconds(WindowTime);
            string size = AssetPackageManager.SizeText(AssetPackageManager.needToUpdateFileSize);
            msgBox.Show(
                LaunchTexts.Get("CheckDownloadAssetPackage"), LaunchTexts.Get("CheckDownloadAssetPackageSize", size), null,
                isCancel: false);
            yield return Wait.UntilPlayer(() => !msgBox.Object.Active);
            progressMsg = LaunchTexts.Get("AssetPackagePrefix_download");
            shown = bundleWindow;
            LogoObject.Hide();
            shown.Open();
        }
        startDownload = true;
        yield return AssetPackageManager.PrepareAllAssetPackage();
        startDownload = false;
        shown.Message(LaunchTexts.Get("AssetPackageDone", progressMsg));
        yield return Haste.OrAfter(Pause);
        shown.Close();
        LogoObject.Show();
    }

    /// <summary>Shows the share of finished packages, and a part of the next one.</summary>
    protected override void OnUpdate()
    {
        if (!startDownload)
            return;
        int max = AssetPackageManager.DownloadingMax;
        progressRate = max == 0 ? 1 : (AssetPackageManager.DownloadingCurrent + AssetPackageManager.DownloadingCurrentProg) / max;
        (bundleWindow.IsShown() ? bundleWindow : UpdateWindowObject).Message(
            LaunchTexts.Get("AssetPackageMessage", progressMsg), Math.Min(1, progressRate));
    }

    private IEnumerator AskToTryAgain(string detail)
    {
        if (!LocalFileHandler.instance.CanWrite)
            detail = Caption.Get("DiskFull");
        UpdateWindowObject.Close();
        yield return Wait.Seconds(WindowTime);
        string question = LaunchTexts.Get("CheckMasterDataFailedMsg");
        string title = LaunchTexts.Get("CheckMasterDataFailed"), text = detail == "" ? question : $"{question}\n{detail}";
        if (Game.PlayAlone is { } playAlone)
            AskAgain(title, text, Again, playAlone);
        else
            msgBox.Show(title, text, Again, Loop.Quit);

        void Again()
        {
            UpdateWindowObject.Open();
            StartRoutine("update", BringUpToDate());
        }
    }

    /// <summary>Asks a player on the server of friends whether to try again, or to play at home meanwhile.</summary>
    private void AskAgain(string title, string text, Action again, Action? playAlone) => msgBox.ShowLeaving(
        title, text, new Answer(LaunchTexts.Get("PlayAlone"), playAlone), new Answer(LaunchTexts.Get("TryAgain"), again));

    /// <summary>Goes to the title screen, where the player can look after the account before logging in.</summary>
    private void OpenAccount()
    {
        if (leaving)
            return;
        TitleMode.EntersAtOnce = false;
        StartRoutine(Leave(toTutorial: false));
    }

    /// <summary>The address for players' feedback; empty while there is no such page.</summary>
    private static string FeedBackUrl => LaunchTexts.Get("FeedBackUrl");

    private static void ClickFeedBackURL() => Host.OpenAddress(FeedBackUrl);

    /// <summary>Begins the game.</summary>
    private void Go()
    {
        if (leaving)
            return;
        ButtonSFX.Ok();
        // This press alone is no haste.
        if (!isHasty)
            Haste.Forget();
        TitleMode.EntersAtOnce = LocalDataCacheObject.Load() is { seqID: not LocalDataCacheObject.None };
        TouchObject.Hide();
        // Whoever has made this device forget an account knows the prologue, and still finds it at the title.
        if (HasAccount || LocalDataCacheObject.HasHadOne)
            StartRoutine(Leave(toTutorial: false));
        else
            msgBox.Show(
                LaunchTexts.Get("EnterPrologueTitle"), LaunchTexts.Get("EnterPrologueMsg"), () => StartRoutine(Leave(toTutorial: true)),
                () => StartRoutine(Leave(toTutorial: false)));
    }

    private IEnumerator Leave(bool toTutorial)
    {
        leaving = true;
        if (toTutorial)
            TransitionObject.Text = PrologueStage.Title;
        TransitionObject.FadeOut(hideLabel: !toTutorial);
        MusicManager.stop(toTutorial ? 1.9f : 0.8f);
        // Behind the closing curtain there is time for what the player will need next.
        Routine? lobby = toTutorial || !HasAccount ? null : StartRoutine("lobby", InitPrefab.BuildAhead());
        yield return AnyPress.OrAfter(toTutorial ? 2 : 0.5f, least: Transition.Duration);
        yield return lobby;
        if (toTutorial)
        {
            PrologueStage.Begin();
            yield break;
        }
        MySceneManager.SwitchScene(MySceneManager.Type.OP);
    }

    private void ShowPlayer()
    {
        string publicID = LocalDataCacheObject.Load()?.publicID ?? "";
        playerIDLabel.Text = publicID == "" ? "" : "ID:" + publicID;
    }

    /// <summary>
    /// Tells why the game cannot begin yet. It tries on, but the server of friends may have ended for good, and nobody has to wait for it.
    /// </summary>
    private void TellTrouble(string text)
    {
        UpdateWindowObject.Message(text);
        alone.SetShown(Game.PlayAlone is not null);
    }

    private void Status(string key, float progress = -1) => UpdateWindowObject.Message(LaunchTexts.Get(key), progress);
}
