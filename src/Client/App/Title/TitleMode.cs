using Vellmarch.Client.Web;
using Vellmarch.Engine.Net;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Client.App.Title;

/// <summary>
/// The title screen: the player logs in with the account of this device, with a new one, or with one from another device.
/// </summary>
public sealed partial class TitleMode : Engine.Interface.Panel
{
    private const float ReadingTime = 2, CurtainTime = 1.2f;
    private const string NoAccount = LocalDataCacheObject.None, KnownNews = "knownNews";

    /// <summary>Seconds that a login may take behind the curtain; then the player sees what the game waits for.</summary>
    private const float QuickLogin = 0.7f;

    private static bool isGoTut;

    /// <summary>Whether the curtain has stayed closed since the launch screen, and leads straight on if the login is quick.</summary>
    private bool isCurtainClosed;

    static TitleMode() => Engine.Loop.AddReset(static () => (isGoTut, EntersAtOnce) = (false, false));

    public static TitleMode? instance { get; private set; }

    /// <summary>Logs in without another press, since a player with an account has already chosen to begin.</summary>
    public static bool EntersAtOnce { get; set; }

    private static LocalDataCacheObject Account => ClientData.instance.LocalDataCache ??= new LocalDataCacheObject();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        instance = instance ? instance : this;
        GlobalStates.currentMode = GlobalStates.Mode.TitleMode;
    }

    protected override void OnStarted()
    {
        isGoTut = false;
        ClientData.instance.LocalDataCache = LocalDataCacheObject.LoadOrNew();
        LoadNames();
        playerIDLabel.Text = Account.publicID == "" ? "" : "ID:" + Account.publicID;
        bool hasAccount = Account.seqID is not ("" or NoAccount);
        forgetAccount.SetShown(hasAccount);
        isCurtainClosed = EntersAtOnce && Launch.Haste.IsThere;
        if (isCurtainClosed)
        {
            Transition.Cover(hideLabel: true);
            Tween.After(this, "curtain", QuickLogin, Appear);
        }
        else
        {
            Appear();
        }
        if (EntersAtOnce)
            OnClickLogin();
        else if (hasAccount)
            StartRoutine(ShowUnreadNews());
        EntersAtOnce = false;
    }

    /// <summary>Opens the curtain.</summary>
    private void Appear()
    {
        Tween.Stop(this, "curtain");
        isCurtainClosed = false;
        Transition.FadeIn();
        MusicManager.play("title", 1, 1);
    }

    /// <summary>Shows the title to a player who has to read or to answer something before the game goes on.</summary>
    private void MakeWay()
    {
        serverRes.Close();
        if (isCurtainClosed)
            Appear();
    }

    private void OnClickLogin()
    {
        ClientData.instance.ForgetAccount();
        ButtonSFX.Ok();
        menu.Hide();
        CloseNews();
        Status("LoadingData");
        StartRoutine(DoLogin());
    }

    /// <summary>Opens the board with the server's news, or closes it.</summary>
    private void OnClickNews()
    {
        ButtonSFX.Tip();
        if (newsBoard.IsShown())
            CloseNews();
        else
            OpenNews();
    }

    /// <summary>Opens the board by itself when there is something on it that this device has not shown yet.</summary>
    private IEnumerator ShowUnreadNews()
    {
        if (WebAddress.Of(OpenWebButton.AddressOf("TitleBoardURL")) is not { } address || !WebAddress.IsOwn(address))
            yield break;
        Transfer page = Transfer.Get(address.AbsoluteUri, limit: ReadingTime);
        yield return page;
        string news = DeEncode.GetMd5Hash(page.Bytes);
        if (page.Error is not null || ClientFlag.GetStr(KnownNews) == news)
            yield break;
        ClientFlag.SetStr(KnownNews, news);
        if (menu.IsShown())
            OpenNews(page);
    }

    /// <param name="fetched">The first page, if it is here already.</param>
    private void OpenNews(Transfer? fetched = null)
    {
        string address = OpenWebButton.AddressOf("TitleBoardURL");
        if (!WebViewFrame.Shows(address))
            return;
        newsBoard.Show();
        WebviewObject.ShowURL(address, fetched);
    }

    private void CloseNews()
    {
        WebviewObject.SetVisibility(false, NeedBlank: true);
        newsBoard.Hide();
    }

    /// <summary>Enters the lobby at a stage that the news lead to.</summary>
    private void GoToStage(int area, int stage)
    {
        Lobby.BaseLobbyMode.backQuestURL = new Lobby.Quests.QuestLink(area, stage).InList;
        OnClickLogin();
    }

    /// <summary>Starts the prologue, which is played before there is an account.</summary>
    private void GoToTutorial()
    {
        if (isGoTut)
            return;
        isGoTut = true;
        ButtonSFX.Tip();
        MusicManager.stop(0);
        StartRoutine(BeginPrologue());
    }

    private IEnumerator BeginPrologue()
    {
        Transition.Text = Launch.PrologueStage.Title;
        Transition.FadeOut();
        yield return AnyPress.OrAfter(1, least: Transition.Duration);
        Launch.PrologueStage.Begin();
    }

    /// <summary>Restarts from the launch screen, which checks for updates.</summary>
    private static void ReturnToTitle() => MySceneManager.SwitchScene(MySceneManager.Type.TITLE);

    /// <summary>Restarts the game from its first scene.</summary>
    private static void GoBackToTitle() => MySceneManager.SwitchScene(MySceneManager.Type.LOGO);

    /// <summary>Shows an error long enough to read it, and begins again.</summary>
    private IEnumerator GiveUp(string caption)
    {
        MakeWay();
        Status(caption);
        yield return Wait.Seconds(ReadingTime);
        GoBackToTitle();
    }

    /// <summary>Shows the current step.</summary>
    private void Status(string caption)
    {
        serverRes.Open();
        serverRes.Message(Caption.GetOr(caption, Caption.Get("UnkownError")));
    }

    /// <summary>Shows a message; answering it begins again.</summary>
    private void StopWith(string text)
    {
        MakeWay();
        MessageBox.Show(Caption.Get("Warning"), text, GoBackToTitle, isCancel: false);
    }
}
