namespace Vellmarch.Client.Lobby;

/// <summary>
/// The home page, and the windows over all pages: waiting, progress, and messages, which pages open with <see cref="Message"/>.
/// </summary>
public sealed partial class BaseLobbyMode
{
    public const string msgBoxURL = Message.URL, fixedMsgBoxURL = Message.FixedURL, numMsgBoxURL = Message.AmountURL,
        fixNumMsgBoxURL = Message.FixedAmountURL, inputMsgBoxURL = Message.InputURL;
    public const string gachaMsgBoxURL = "/gachamessage/", noticeMsgURL = "/lobbynoticemsg/", windowURL = "/window/",
        bossMsgURL = "/bossmsgpage/";
    private const string homeURL = "/homepage/", topURL = "/topstate/", companyURL = "/teampage/";

    [FixedName]
    public static void OpenConnectingPage() => Waiting.Cover();

    [FixedName]
    public static void CloseConnectingPage() => Waiting.End(withTips: false);

    [FixedName]
    public static void OpenLoadingPage() => Waiting.Cover(withTips: true);

    [FixedName]
    public static void CloseLoadingPage() => Waiting.End(withTips: true);

    public static void GoHomePage()
    {
        if (UIFrameManager.activePage is { positionURL.Length: > 0 } page && page)
            UIFrameManager.CloseURL(page.positionURL);
        UIFrameManager.GoURL(homeURL);
        UIFrameManager.GoURL(topURL);
    }

    /// <summary>Leads out of a section that has nothing to show: back to where the player has come from, or else home.</summary>
    public static void LeaveSection()
    {
        if (!UIFrameManager.EndVisit())
            GoHomePage();
    }

    public static void CloseHomePage() => UIFrameManager.CloseURL(homeURL);

    /// <summary>Whether the player can go to an address now. Tells them why not: it may be closed, or have no page.</summary>
    public static bool IsPlaceOpen(string url)
    {
        string why = UIFrameManager.GetPageFromURL(url) is null ? Caption.Get("NotYetOpen") : UIFrameManager.WhyClosed(url);
        if (why != "")
            Message.Tell(Caption.Get("NotYetOpen_title"), why);
        return why == "";
    }

    // ---- Messages

    public static void OpenMsg(string title, string msg, MessagePage.Callback? ok) =>
        Message.Page(msgBoxURL)?.Setup(title, msg, ok);

    public static void OpenMsg(string title, string msg, MessagePage.Callback? yes, MessagePage.Callback? no) =>
        Message.Page(msgBoxURL)?.Setup(title, msg, yes, no);

    [FixedName]
    public static void OpenMsgSetYesNo(
        string title, string msg, string yesLabel, string noLabel, MessagePage.Callback? yes, MessagePage.Callback? no) =>
        Message.Page(msgBoxURL)?.SetupYesNo(title, msg, yesLabel, noLabel, yes, no);

    public static void OpenFixedMsg(string title, string msg, MessagePage.Callback? ok) =>
        Message.Page(fixedMsgBoxURL)?.Setup(title, msg, ok);

    public static void OpenFixedMsg(string title, string msg, MessagePage.Callback? yes, MessagePage.Callback? no) =>
        Message.Page(fixedMsgBoxURL)?.Setup(title, msg, yes, no);

    [FixedName]
    public static void OpenNumMsg(
        string title, string msg, MessagePage.Callback? yes, MessagePage.Callback? no, int maxCount, MessagePage.NumberCallback? varyCB) =>
        Message.Page(numMsgBoxURL)?.Setup(title, msg, yes, no, maxCount, varyCB);

    /// <param name="first">The amount at first.</param>
    [FixedName]
    public static void OpenFixedNumMsg(
        string title, string msg, MessagePage.Callback? yes, MessagePage.Callback? no, int maxCount, MessagePage.NumberCallback? varyCB,
        int first = 1) => Message.Page(fixNumMsgBoxURL)?.Setup(title, msg, yes, no, maxCount, varyCB, first);

    [FixedName]
    public static void OpenInputMsg(
        string title, string content, MessagePage.Callback? yes, MessagePage.Callback? no, string defaultText, int charaLimit,
        bool showTips) =>
        Message.Page(inputMsgBoxURL)?.Setup(title, content, yes, no, defaultText, showTips, charaLimit);

    /// <summary>Shows an error after which the lobby cannot go on: its only key leads back to the title.</summary>
    public static void OpenDebugMsg(string msg) => Message.Tell(Caption.Get("Error"), msg, GoBackTitle);

    // ---- The progress window

    [FixedName]
    public static bool isWindowOpen => WindowPage.IsOpen;

    [FixedName]
    public void OpenWindowPage(string title, string msg)
    {
        UIFrameManager.GoURL($"{windowURL}{title}/{msg}");
        SetWindowProgress(0);
    }

    public static void SetWindowProgress(float progress) => UIFrameManager.GetPage<WindowPage>()?.RefreshProgress(progress);

    [FixedName]
    public static void SetWindowMsg(string msg) => UIFrameManager.GetPage<WindowPage>()?.RefreshMsg(msg);

    /// <summary>Closes the progress window once the player has had time to read it.</summary>
    public void CloseWindowPage() => UIFrameManager.GetPage<WindowPage>()?.CloseWhenRead();

    [FixedName]
    public static void CloseWindowNoWait() => UIFrameManager.CloseURL(windowURL);
}
