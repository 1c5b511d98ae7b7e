namespace Vellmarch.Ui.Pages;

/// <summary>
/// Visits: from any page the player can look at another section, such as the letters or a shop. What was open is only hidden meanwhile, and
/// the way back shows it again as it stood.
/// </summary>
public sealed partial class UIFrameManager
{
    /// <param name="To">The address of the section that is visited.</param>
    /// <param name="Below">The address that opens the former section again, if that can't wait.</param>
    /// <param name="Active">The page that was active.</param>
    /// <param name="Pages">The hidden pages, the one opened first at the front.</param>
    /// <param name="Day">The day that they show.</param>
    private sealed record Visit(string To, string? Below, UIFramePage? Active, List<UIFramePage> Pages, DateTime Day);

    private static readonly List<Visit> visits = [];

    /// <summary>Whether sections change because a visit begins or ends.</summary>
    private static bool isOnVisit;

    /// <summary>Opens the section of an address for a look: its way back leads to what is open now.</summary>
    public static void GoAside(string url)
    {
        if (GetPageFromURL(GetPageFromURL(url)?.positionURL) is not { } section || section == Section)
        {
            CloseCloseUps();
            GoURL(url);
            return;
        }
        if (visits.Exists(visit => visit.Pages.Contains(section)))
        {
            // The player came from there.
            while (!section.IsShown() && Section is { } here && ComeBackFrom(here))
            {
            }
            if (url != section.URL)
                GoURL(url);
            return;
        }
        (string? below, UIFramePage? active) = (Section is { CanWait: false } former ? former.Here : null, activePage);
        foreach (UIFramePage page in OpenPages.Where(static page => !page.CanWait))
            page.Close();
        List<UIFramePage> left = [.. OpenPages.Where(static page => !page.IsFrame)];
        foreach (UIFramePage page in left)
        {
            LeaveImage(page);
            page.Hide();
            open.Remove(page);
        }
        visits.Add(new(section.URL, below, active, left, ClientData.Today));
        Go(url);
    }

    /// <summary>Opens a section in place of another one, with the same way back.</summary>
    public static void Replace(UIFramePage section, string url)
    {
        if (visits.LastOrDefault() is { } last && last.To == section.URL)
            visits[^1] = last with { To = url };
        section.Close();
        Go(url);
    }

    /// <summary>Ends a visit.</summary>
    /// <returns>Whether the section was only visited.</returns>
    internal static bool ComeBackFrom(UIFramePage section)
    {
        if (visits.LastOrDefault() is not { } last || last.To != section.URL)
            return false;
        visits.Remove(last);
        CloseCloseUps();
        CloseURL(section.URL);
        activePage = last.Active;
        if (last.Below is { } below)
            Go(below);
        foreach (UIFramePage page in last.Pages)
        {
            page.Show();
            open.Add(page);
            Guarded.Call($"The page '{page.URL}' could not be shown again", page.OnReturn);
            if (last.Day != ClientData.Today)
                Guarded.Call($"The page '{page.URL}' could not show the new day", page.OnNewDay);
        }
        return true;
    }

    private static void Go(string url)
    {
        isOnVisit = true;
        GoURL(url);
        isOnVisit = false;
    }

    /// <summary>Closes what is hidden, since the player has gone elsewhere.</summary>
    private static void ForgetVisits()
    {
        while (visits.LastOrDefault() is { } last)
        {
            visits.Remove(last);
            CloseHidden(last.Pages);
        }
    }

    /// <summary>A hidden page that is needed for something else closes with all that lay over it.</summary>
    private static void TakeFromVisits(UIFramePage page)
    {
        if (visits.Find(visit => visit.Pages.Contains(page)) is not { Pages: var pages })
            return;
        int first = pages.IndexOf(page);
        List<UIFramePage> lost = pages[first..];
        pages.RemoveRange(first, lost.Count);
        CloseHidden(lost);
    }

    private static void CloseHidden(List<UIFramePage> pages)
    {
        foreach (UIFramePage page in Enumerable.Reverse(pages).Where(static page => page))
            Guarded.Call($"The page '{page.URL}' could not be closed", page.OnClose);
    }
}
