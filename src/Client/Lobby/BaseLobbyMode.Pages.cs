using System.Globalization;
using Vellmarch.Client.Ui.Messages;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby;

/// <summary>What lies over the pages: messages, waiting, progress. All pages open it from here.</summary>
public sealed partial class BaseLobbyMode
{
    public const string msgBoxURL = "/message/", fixedMsgBoxURL = "/fixedmessage/", numMsgBoxURL = "/nummessage/", fixNumMsgBoxURL = "/fixednummessage/";
    public const string inputMsgBoxURL = "/inputmessage/", gachaMsgBoxURL = "/gachamessage/", noticeMsgURL = "/lobbynoticemsg/", windowURL = "/window/", bossMsgURL = "/bossmsgpage/";
    private const string connectingURL = "/connecting/", loadingURL = "/loading/", homeURL = "/homepage/", topURL = "/topstate/", companyURL = "/teampage/";

    /// <summary>How long the progress window stays at least, in seconds.</summary>
    private const float switchBufferSec = 3;

    /// <summary>Hours before the player is asked again whether to use supplies.</summary>
    private const int askTimeGap = 23;
    private const string SupplyFlag = "SupplySkillTime";

    private static readonly TimeSpan LongAgo = TimeSpan.FromDays(2);

    /// <summary>When the progress window was first opened; null while it is closed.</summary>
    private float? openedTime;
    private bool waitingToClose;

    public static bool isWindowOpen => windowPage.IsShown();

    private static WindowPage? windowPage => UIFrameManager.GetPage<WindowPage>();

    public static void OpenConnectingPage() => UIFrameManager.GoURL(connectingURL);

    public static void CloseConnectingPage() => UIFrameManager.CloseURL(connectingURL);

    public static void OpenLoadingPage() => UIFrameManager.GoURL(loadingURL);

    public static void CloseLoadingPage() => UIFrameManager.CloseURL(loadingURL);

    public static void GoHomePage()
    {
        if (UIFrameManager.activePage is { positionURL.Length: > 0 } page && page)
            UIFrameManager.CloseURL(page.positionURL);
        UIFrameManager.GoURL(homeURL);
        UIFrameManager.GoURL(topURL);
    }

    public static void CloseHomePage() => UIFrameManager.CloseURL(homeURL);

    /// <summary>Whether there is a page at an address. The player is told when there is none.</summary>
    public static bool IsPlaceOpen(string url)
    {
        if (UIFrameManager.GetPageFromURL(url) is not null)
            return true;
        OpenMsg(Caption.Get("NotYetOpen_title"), Caption.Get("NotYetOpen"), null);
        return false;
    }

    // ---- Messages

    public static void OpenMsg(string title, string msg, MessagePage.Callback? ok)
    {
        Log.Info($"OpenMsg {title}:{msg}");
        Message(msgBoxURL)?.Setup(title, msg, ok);
    }

    public static void OpenMsg(string title, string msg, MessagePage.Callback? yes, MessagePage.Callback? no) =>
        Message(msgBoxURL)?.Setup(title, msg, yes, no);

    public static void OpenMsgSetYesNo(string title, string msg, string yesLabel, string noLabel, MessagePage.Callback? yes, MessagePage.Callback? no) =>
        Message(msgBoxURL)?.SetupYesNo(title, msg, yesLabel, noLabel, yes, no);

    public static void OpenFixedMsg(string title, string msg, MessagePage.Callback? ok) => Message(fixedMsgBoxURL)?.Setup(title, msg, ok);

    public static void OpenFixedMsg(string title, string msg, MessagePage.Callback? yes, MessagePage.Callback? no) =>
        Message(fixedMsgBoxURL)?.Setup(title, msg, yes, no);

    public static void OpenNumMsg(
        string title, string msg, MessagePage.Callback? yes, MessagePage.Callback? no, int maxCount, MessagePage.NumberCallback? varyCB) =>
        Message(numMsgBoxURL)?.Setup(title, msg, yes, no, maxCount, varyCB);

    public static void OpenFixedNumMsg(
        string title, string msg, MessagePage.Callback? yes, MessagePage.Callback? no, int maxCount, MessagePage.NumberCallback? varyCB) =>
        Message(fixNumMsgBoxURL)?.Setup(title, msg, yes, no, maxCount, varyCB);

    public static void OpenInputMsg(
        string title, string content, MessagePage.Callback? yes, MessagePage.Callback? no, string defaultText, int charaLimit, bool showTips) =>
        Message(inputMsgBoxURL)?.Setup(title, content, yes, no, defaultText, showTips, charaLimit);

    /// <summary>For faults after which the lobby cannot go on: the only way leads back to the beginning.</summary>
    public static void OpenDebugMsg(string msg) => OpenMsg(Caption.Get("Error"), msg, static _ => GoBackTitle());

    // ---- The progress window

    public void OpenWindowPage(string title, string msg)
    {
        UIFrameManager.GoURL($"{windowURL}{title}/{msg}");
        SetWindowProgress(0);
        openedTime ??= Clock.RealTime;
    }

    public static void SetWindowProgress(float progress) => windowPage?.RefreshProgress(progress);

    public static void SetWindowMsg(string msg) => windowPage?.RefreshMsg(msg);

    /// <summary>Closes the window when the player has had time to read it.</summary>
    public void CloseWindowPage()
    {
        if (waitingToClose)
            return;
        float remaining = openedTime is { } opened ? switchBufferSec - (Clock.RealTime - opened) : 0;
        if (remaining > 0)
        {
            waitingToClose = true;
            Tween.After(this, "close window", remaining, () =>
            {
                waitingToClose = false;
                CloseWindowPage();
            });
            return;
        }
        openedTime = null;
        CloseWindowNoWait();
    }

    /// <summary>The window shows how many players have been fetched: now these are all.</summary>
    private void FinishWindow()
    {
        if (!isWindowOpen)
            return;
        SetWindowProgress(1);
        CloseWindowPage();
    }

    public static void CloseWindowNoWait() => UIFrameManager.CloseURL(windowURL);

    // ---- Supplies

    /// <summary>When the player last refused to use supplies.</summary>
    public static DateTime dontAskSupplySkillSec
    {
        get
        {
            if (DateTime.TryParse(ClientFlag.GetStr(SupplyFlag), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out DateTime refused))
                return refused;
            dontAskSupplySkillSec = Clock.Now.LocalDateTime - LongAgo;
            return Clock.Now.LocalDateTime - LongAgo;
        }
        private set => ClientFlag.SetStr(SupplyFlag, value.ToString("o", CultureInfo.InvariantCulture));
    }

    public static void SetDontAskSupplySkill() => dontAskSupplySkillSec = Clock.Now.LocalDateTime;

    public static bool CanAskSupplySkill() => (Clock.Now.LocalDateTime - dontAskSupplySkillSec).TotalHours > askTimeGap;

    private static MessagePage? Message(string url) => UIFrameManager.GetPageFromURL(url) as MessagePage;
}
