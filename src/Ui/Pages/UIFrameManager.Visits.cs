namespace Vellmarch.Ui.Pages;

/// <summary>
/// Visits: a key can lead from anywhere to another section, or use an open page for something else. What was open waits until the player
/// comes back from there, and is then as it was.
/// </summary>
public sealed partial class UIFrameManager
{
    /// <summary>A page that waits for the player.</summary>
    /// <param name="Reopen">Opens it again as it was; null if it is only hidden.</param>
    private sealed record LeftPage(UIFramePage Page, Action? Reopen)
    {
        /// <summary>Whether it is a certain page, and hidden as it stood.</summary>
        public bool Hides(UIFramePage page) => Page == page && Reopen is null;
    }

    /// <param name="At">The page that the player visits.</param>
    /// <param name="Below">What has stayed open.</param>
    /// <param name="Active">The section or tab that was opened last before.</param>
    /// <param name="Left">What waits, the page opened first at the front.</param>
    private sealed record Visit(UIFramePage At, IReadOnlyList<UIFramePage> Below, UIFramePage? Active, List<LeftPage> Left);

    private static readonly List<Visit> visits = [];

    /// <summary>Whether sections change because a visit begins or ends.</summary>
    private static bool isOnTheWay;

    /// <summary>Opens an address for a look: its way back leads to what is open now.</summary>
    /// <param name="arrived">Called then. The player may also decide to stay.</param>
    public static void GoAside(string url, Action? arrived = null)
    {
        if (WhyClosed(url) is { Length: > 0 } why)
            Message.Tell(Caption.Get("NotYetOpen_title"), why);
        else if (arrived is not null || !IsAt(url))
            Departure.To(() =>
            {
                BeginVisit(url);
                arrived?.Invoke();
            });
    }

    /// <summary>Whether the player stands there already, with nothing over it. A visit would only make the way back longer.</summary>
    private static bool IsAt(string url) => Section is { } open && open.Shows(url) && open.IsShown() && !OpenPages.Any(IsLeftFirst);

    private static void BeginVisit(string url)
    {
        if (GetPageFromURL(GetPageFromURL(url)?.positionURL) is not { } section)
        {
            GoURL(url);
            return;
        }
        // A section that waits is not visited anew: the player goes back to it.
        bool isBack = false;
        while (visits.Exists(visit => visit.Left.Exists(left => left.Page == section)))
            isBack = ComeBackFrom(visits[^1].At);
        if (isBack && IsAt(url))
            return;
        Leave(section, [.. OpenPages.Where(page => !page.IsFrame && page != section)]);
        Travel(() => GoURL(url));
    }

    /// <summary>Opens a section in place of another one, with the same way back.</summary>
    public static void Replace(UIFramePage section, string url)
    {
        int place = visits.FindIndex(visit => visit.At == section);
        if (place >= 0 && GetPageFromURL(url) is { } next)
            visits[place] = visits[place] with { At = next };
        section.Close();
        Travel(() => GoURL(url));
    }

    /// <summary>Lets open pages wait until the player comes back from another one, which opens next.</summary>
    public static void Leave(UIFramePage next, params IReadOnlyList<UIFramePage> left)
    {
        Visit visit = new(next, [.. OpenPages.Except(left)], activePage, []);
        visits.Add(visit);
        // A page may close others that belong to it.
        Dictionary<UIFramePage, Action> closing =
            left.Where(page => page == next || !page.CanWait).ToDictionary(static page => page, static page => page.Bookmark());
        foreach (UIFramePage page in closing.Keys)
            Shut(page);
        foreach (UIFramePage page in left)
        {
            if (closing.TryGetValue(page, out Action? again))
            {
                visit.Left.Add(new(page, again));
            }
            else if (open.Remove(page))
            {
                visit.Left.Add(new(page, null));
                LeaveImage(page);
                page.StepAside();
            }
        }
    }

    /// <summary>Frees a page that is needed for something else. What it shows comes back when the player leaves it again.</summary>
    public static void Free(UIFramePage page)
    {
        foreach (Visit visit in visits)
        {
            int place = visit.Left.FindIndex(left => left.Hides(page));
            if (place < 0)
                continue;
            visit.Left[place] = new(page, page.Bookmark());
            Shut(page);
            return;
        }
        UIFramePage[] above = [.. OpenPages.SkipWhile(one => one != page).Where(static one => !one.IsFrame)];
        if (page.CoversSections && above.Skip(1).Any(static one => one.CoversSections))
            Leave(page, above);
    }

    /// <summary>Ends the visit at the open section, as when it has nothing to show.</summary>
    /// <returns>Whether the player was there for a visit.</returns>
    public static bool EndVisit() => Section is { } section && ComeBackFrom(section);

    /// <summary>Ends the visit at a page.</summary>
    /// <returns>Whether the player was there for a visit.</returns>
    internal static bool ComeBackFrom(UIFramePage page)
    {
        int place = visits.FindLastIndex(visit => visit.At == page);
        // Where it waits itself, it has been opened once more for something else.
        if (place < 0 || visits.Skip(place + 1).Any(visit => visit.Left.Exists(left => left.Page == page)))
            return false;
        Visit visit = visits[place];
        visits.RemoveAt(place);
        ForgetVisits(place);
        foreach (UIFramePage one in OpenPages.Reverse().Where(one => !one.OnTop && !one.IsFrame && !visit.Below.Contains(one)))
            Shut(one);
        activePage = visit.Active;
        Travel(() => ShowAgain(visit.Left));
        // Now that all are there, they can follow what has happened meanwhile. Those that were opened again have just done so.
        bool hasStayed = visit.Below.Contains(page);
        foreach (UIFramePage one in OpenPages.Where(one => one == page ? hasStayed : visit.Left.Exists(left => left.Hides(one))))
            Guarded.Call($"The page '{one.URL}' could not catch up", one.Return);
        return true;
    }

    /// <summary>
    /// The player has chosen a tab, or got others, so the way back leads out of the section again, however often they have looked around
    /// in it.
    /// </summary>
    public static void SettleIn(UIFramePage section)
    {
        if (visits.FindIndex(visit => visit.At == section && visit.Below.Contains(section)) is >= 0 and int place)
            ForgetVisits(place);
    }

    private static void ShowAgain(IEnumerable<LeftPage> left)
    {
        bool isCovered = false;
        foreach ((UIFramePage page, Action? reopen) in left)
        {
            if (reopen is not null)
            {
                Guarded.Call($"The page '{page.URL}' could not be opened again", reopen);
                isCovered |= page.CoversSections;
                continue;
            }
            page.Show();
            // A page that was opened again may have opened its tab as well.
            if (!open.Contains(page))
                open.Add(page);
            // It lay over the one that has just opened on top.
            if (isCovered)
                page.Object.Order = int.MaxValue;
        }
    }

    private static void Travel(Action go)
    {
        bool before = isOnTheWay;
        isOnTheWay = true;
        go();
        isOnTheWay = before;
    }

    /// <summary>Closes what waits, since the player has gone elsewhere.</summary>
    /// <param name="first">The first visit to forget.</param>
    private static void ForgetVisits(int first = 0)
    {
        LeftPage[] all = [.. visits.Skip(first).SelectMany(static visit => visit.Left)];
        visits.RemoveRange(first, visits.Count - first);
        foreach (LeftPage left in all.Where(static left => left.Reopen is null && left.Page).Reverse())
            Shut(left.Page);
    }
}
