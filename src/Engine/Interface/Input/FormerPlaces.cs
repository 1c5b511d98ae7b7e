using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// Where the focus of the keys was when something covered or replaced it, and on which page. It returns there step by step, as from a
/// message to the button that has opened it.
/// </summary>
internal sealed class FormerPlaces
{
    /// <summary>Pages and windows lie over each other, or are left for others, no deeper than this.</summary>
    private const int Most = 20;

    /// <summary>The latest last.</summary>
    private readonly List<(Widget Place, string Page, Vector2 Point)> all = [];

    /// <summary>Whether the latest one still stands there, but can't be pressed.</summary>
    public bool IsLatestClosed => all.Count > 0 && IsClosed(all[^1].Place);

    /// <param name="point">Where it was touched. Afterwards something else may lie there instead.</param>
    public void Add(Widget place, string page, Vector2 point)
    {
        all.Add((place, page, point));
        if (all.Count > Most)
            all.RemoveAt(0);
    }

    /// <summary>Forgets the places within an object.</summary>
    public void Forget(SceneObject owner) => all.RemoveAll(one => one.Place.Object.IsWithin(owner));

    public void Clear() => all.Clear();

    /// <summary>Finds where the focus was on a page, and forgets that with all that came later.</summary>
    /// <param name="page">The page in front.</param>
    /// <param name="news">What has appeared there.</param>
    /// <param name="places">All that can be pressed.</param>
    public Widget? GoBack(string page, List<Widget> news, List<Widget> places)
    {
        // The keys in the head and the foot lie on many pages. One of them has led here.
        all.RemoveAll(one => one.Page != page && places.Contains(one.Place));
        for (int i = all.Count - 1; i >= 0; i--)
        {
            (Widget place, string on, Vector2 point) = all[i];
            if (on != page || place is Button { LeadsBack: true })
                continue;
            Widget? found = news.Contains(place) ? place
                : IsClosed(place) ? FindBeside(point, places)
                : news.Find(other => !place && other.Name == place.Name && Vector2.Distance(other.TouchPoint, point) < 1);
            if (found is null)
                continue;
            all.RemoveRange(i, all.Count - i);
            return found;
        }
        return null;
    }

    /// <summary>
    /// What lies beside a key that has closed. The way on may just have opened, and would be pressed by the second of two quick presses.
    /// </summary>
    private static Widget? FindBeside(Vector2 point, List<Widget> places) =>
        places.Where(static place => place is not Button { LeadsOn: true } and not Button { LeadsBack: true }
                && place.Panel?.Shows(place.TouchPoint) != false)
            .MinBy(place => (
                place.TouchPoint.Y < Screen.Visible.Bottom + KeyFocus.Foot, Vector2.DistanceSquared(place.TouchPoint, point)));

    private static bool IsClosed(Widget place) =>
        place && place.Object.ActiveInScene && !place.Enabled && !KeyFocus.IsBehindCover(place);
}
