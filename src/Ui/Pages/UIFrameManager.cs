using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Ui.Pages;

/// <summary>
/// Opens and closes the lobby's pages by their address: "/questpage/3/12" opens the page "questpage" and hands it the
/// rest. Which pages stay open beside each other is up to them.
/// </summary>
public sealed partial class UIFrameManager : Component
{
    /// <summary>The most windows that are closed when the player leaves, with all that follow them.</summary>
    private const int MostInTurn = 40;

    /// <summary>The addresses that were opened. One that says more than the page's own stays here when the page closes itself.</summary>
    private static readonly List<string> openFrameList = [];

    private static readonly List<UIFramePage> open = [];

    static UIFrameManager() => Loop.AddReset(() =>
    {
        openFrameList.Clear();
        open.Clear();
        fading.Clear();
        visits.Clear();
        (ins, activePage, currentURL) = (null, null, "");
    });

    public static UIFrameManager? ins { get; private set; }

    /// <summary>The section that was opened last.</summary>
    public static UIFramePage? activePage { get; private set; }

    private static string currentURL = "";

    /// <summary>The frame in which the last page of each depth began to fade away.</summary>
    private static readonly Dictionary<int, int> fading = [];

    public List<UIFramePage> Pages { get; } = [];

    /// <summary>Buttons that other pages can press for the player.</summary>
    public List<ButtonController> proxyList { get; } = [];

    /// <summary>Further buttons that lead to places.</summary>
    public List<ButtonController> Shortcuts { get; } = [];

    [FixedName]
    public static string GetCurrentURL => currentURL;

    [FixedName]
    public static List<string> GetAllOpeningURL => [.. openFrameList];

    /// <summary>The pages that are open, the one opened first at the front.</summary>
    public static IReadOnlyList<UIFramePage> OpenPages => [.. open.Where(static page => page)];

    /// <summary>Adds a page: it lies hidden below the router, ready to be set up, until its address is opened.</summary>
    public T Add<T>(T page) where T : UIFramePage
    {
        page.Object.Active = false;
        page.Parent = Object;
        page.Object.Wake();
        RegisterPage(page);
        return page;
    }

    /// <summary>Registers a page; the first one of a name gets all requests.</summary>
    public void RegisterPage(UIFramePage page)
    {
        if (GetPageFromURL(page.URL) is null)
            Pages.Add(page);
    }

    /// <summary>Opens the page of an address. A page that is open already is given the new address.</summary>
    public static void GoURL(string? url)
    {
        if (string.IsNullOrEmpty(url))
            return;
        if (GetPageFromURL(url) is not { } page)
        {
            Log.Warning($"There is no page at '{url}'. Pages that are opened by their address are added in LobbyRoot.");
            return;
        }
        if (page.positionURL != "")
        {
            if (!isOnTheWay && activePage?.positionURL != page.positionURL)
                ForgetVisits();
            LeaveSection(page.positionURL);
            activePage = page;
        }
        Free(page);
        page.OpenedAs = url;
        page.Show();
        // The caller has to go on, even if this page fails.
        Guarded.Call($"The page '{url}' could not be opened", () => page.OnOpen(url.Split('/')));
        // Some pages have nothing to show, and close themselves again.
        if (!page.Object.Active)
            return;
        currentURL = url;
        if (!openFrameList.Contains(url))
            openFrameList.Add(url);
        if (!open.Contains(page))
            open.Add(page);
    }

    /// <summary>
    /// Opens a page for a moment while something covers the lobby. The first opening takes a while, since everything has to be made and
    /// painted, and the player then need not wait for it.
    /// </summary>
    public static IEnumerator Rehearse(string url)
    {
        GoURL(url);
        yield return Wait.EndOfFrame;
        yield return null;
        yield return Wait.EndOfFrame;
        CloseURL(url);
    }

    public static void CloseURL(string? url)
    {
        if (string.IsNullOrEmpty(url))
            return;
        Forget(url);
        if (GetPageFromURL(url) is not { } page)
            return;
        // An answer that comes late may close a page that waits.
        visits.ForEach(visit => visit.Left.RemoveAll(left => left.Hides(page)));
        // The second press of a double click would hit what a close-up has covered.
        if (page.CoversSections && page.IsShown())
            Pointer.RestHere();
        Shut(page);
        // A close-up may have taken the place of others.
        if (page is { CoversSections: true, positionURL: "" })
            ComeBackFrom(page);
    }

    private static void Shut(UIFramePage page)
    {
        Forget(page.URL);
        open.Remove(page);
        LeaveImage(page);
        page.Hide();
        Guarded.Call($"The page '{page.URL}' could not be closed", page.OnClose);
    }

    /// <summary>Leaves the picture of a page that goes, which fades.</summary>
    private static void LeaveImage(UIFramePage page)
    {
        if (page.FadeOut <= 0 || !page.IsShown())
            return;
        Afterimage.Leave(page, page.FadeOut);
        fading[page.Depth] = Clock.Frame;
    }

    private static void Forget(string url)
    {
        if (currentURL == url)
            currentURL = "";
        openFrameList.Remove(url);
    }

    /// <summary>The section that was opened last. The active page may be one of its tabs.</summary>
    public static UIFramePage? Section => activePage ? GetPageFromURL(activePage.positionURL) : null;

    /// <summary>The address of the uppermost window or close-up, or else that of the open section.</summary>
    public static string URLInFront =>
        open.FindLast(static page => page && IsLeftFirst(page))?.URL ?? (activePage ? activePage.positionURL : "");

    /// <summary>Whether a close-up lies over the open section.</summary>
    public static bool HasCloseUp => OpenPages.Any(static page => page.CoversSections);

    /// <summary>Closes all close-ups over the open section, the uppermost first.</summary>
    public static void CloseCloseUps()
    {
        // One that closes may bring back others.
        for (int i = 0; i < MostInTurn && OpenPages.LastOrDefault(static page => page.CoversSections) is { } page; i++)
            page.Close();
    }

    /// <summary>Leaves the uppermost window or close-up, or else the open section, as if the player had pressed its way back.</summary>
    public static void StepBack()
    {
        if (OpenPages.LastOrDefault(IsLeftFirst) is { } top)
            top.GoBack();
        else if (Section is SectionPage section && section.IsShown())
            section.BackButton.OnIconClick();
    }

    /// <summary>Whether the way back leads out of this page before it leads out of the section below.</summary>
    private static bool IsLeftFirst(UIFramePage page) => page.CoversSections || page is LobbyPanel;

    /// <summary>Closes all windows, messages and close-ups, and all pages that wait, as when the player leaves the lobby.</summary>
    public static void CloseWhatLiesOver()
    {
        // A window that closes may open what was to follow it.
        for (int i = 0; i < MostInTurn && OpenPages.LastOrDefault(LiesOver) is { } page; i++)
            page.Close();
        ForgetVisits();
    }

    private static bool LiesOver(UIFramePage page) => page.positionURL == "" && (page.CoversSections || page.OnTop);

    /// <summary>Whether a page replaces one that is fading away, and so has to appear at once.</summary>
    internal static bool TakesOver(UIFramePage page) => fading.GetValueOrDefault(page.Depth, -1) == Clock.Frame;

    /// <summary>The page of an address, open or not.</summary>
    public static UIFramePage? GetPageFromURL(string? url)
    {
        if (!ins || NameIn(url) is not { } name)
            return null;
        return ins.Pages.Find(page => page && NameIn(page.URL) == name);
    }

    /// <summary>The registered page of a type.</summary>
    public static T? GetPage<T>() where T : UIFramePage => ins ? ins.Pages.OfType<T>().FirstOrDefault(page => page) : null;

    /// <summary>The page of a type, which is made when it is first needed; null while there is no router.</summary>
    public static T? GetOrAddPage<T>() where T : UIFramePage, new() => GetPage<T>() ?? (ins ? ins.Add(new T()) : null);

    /// <summary>Opens a page that is made when it is first needed, and so need not be registered.</summary>
    public static void Open<T>() where T : UIFramePage, new() => GoURL(GetOrAddPage<T>()?.URL);

    /// <summary>Sets up a page and opens it.</summary>
    public static void Open<T>(Action<T> setUp) where T : UIFramePage, new()
    {
        if (GetOrAddPage<T>() is not { } page)
            return;
        setUp(page);
        GoURL(page.URL);
    }

    public static bool IsOpen<T>() where T : UIFramePage => GetPage<T>().IsShown();

    /// <summary>Goes to an address as if the player had pressed the button that leads there.</summary>
    /// <returns>Whether there is such a button.</returns>
    public static bool PressButtonTo(string url)
    {
        if (ins?.proxyList.Find(button => button && url.Contains(button.goURL, StringComparison.Ordinal)) is not { } found)
            return false;
        found.overwriteURL = url;
        found.OnIconClick();
        return true;
    }

    /// <summary>
    /// Why the place at an address is closed for now, in words; "" if it is open. It is as closed as the buttons that lead there.
    /// </summary>
    public static string WhyClosed(string url) => ins is null ? ""
        : ins.proxyList.Concat(ins.Shortcuts).Where(button => button && url.Contains(button.goURL, StringComparison.Ordinal))
            .Select(static button => button.WhyClosed).FirstOrDefault(static why => why != "", "");

    /// <summary>Handles a refused request, where its cause needs another page.</summary>
    public static void HandleError(string errMsg)
    {
        if (ins?.Pages.OfType<SectionPage>().FirstOrDefault(page => page.OutdatedBy == errMsg) is not { } section)
            return;
        ButtonController back = section.BackButton;
        if (GetPageFromURL(back.goURL) is not null)
            CloseURL(back.location?.URL);
        GoURL(back.goURL);
        GoURL(section.URL);
    }

    public static void OpenApRecoverPage(string needCloseURL, int needAP) => GoURL($"/aprecoverpage{needCloseURL}/{needAP}");

    [FixedName]
    public static void OpenPKPointRecoverPage(string needCloseURL, int needAP) =>
        GoURL($"/arenapvpcountrecoverpage{needCloseURL}/{needAP}");

    protected override void OnEnabled()
    {
        if (!ins)
            ins = this;
        else if (ins != this)
            Log.Error("UIFrameManager must be unique.");
    }

    /// <summary>Closes the open section when another one opens, whichever way leads there.</summary>
    private static void LeaveSection(string next)
    {
        if (activePage && activePage.positionURL != next && GetPageFromURL(activePage.positionURL) is { } section && section.IsShown())
            CloseURL(activePage.positionURL);
    }

    /// <summary>The first part of an address; null when it does not begin with "/".</summary>
    private static string? NameIn(string? url)
    {
        if (url is null || !url.StartsWith('/'))
            return null;
        int end = url.IndexOf('/', 1);
        return end < 0 ? url[1..] : url[1..end];
    }
}
