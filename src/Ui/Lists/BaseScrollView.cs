using System.Globalization;

namespace Vellmarch.Ui.Lists;

/// <summary>The scroll position of a list after it has been filled.</summary>
public enum ListPlace
{
    Kept,
    Start,
    Share,
    End,
}

/// <summary>
/// A list whose items come and go one by one, each known by its name. The greatest number, or the last name, stands first unless
/// the table is sorted otherwise.
/// </summary>
public class BaseScrollView<TItem> : ScrollList where TItem : Widget
{
    private const float FadeIn = 0.3f;

    /// <param name="grid">The table that lays out the items.</param>
    public BaseScrollView(BaseUITable<TItem> grid)
    {
        (Grid, grid.HintEmptyObject) = (grid, Empty);
        grid.Comparison ??= ItemNames.SortByNumericNameDesc;
        Items.Add(grid);
    }

    public BaseUITable<TItem> Grid { get; }

    /// <summary>Whether the list fades in whenever it has been filled.</summary>
    public bool isTweenAlpha { get; set; }

    /// <param name="toValue">The share of the list above the visible part, for <see cref="ListPlace.Share"/>.</param>
    public void ShowList<T>(IReadOnlyList<T> list, Action<int, T, TItem> setupFuc, ListPlace toTop = ListPlace.Kept, float toValue = 0)
    {
        Grid.ShowList(list, setupFuc);
        Refresh(toTop, toValue);
    }

    public void Refresh(ListPlace toTop = ListPlace.Kept, float toValue = 0)
    {
        Grid.Refresh();
        if (toTop == ListPlace.Start)
            View.ResetPosition();
        else if (toTop != ListPlace.Kept)
            View.SetDragAmount(toTop == ListPlace.End ? 1 : toValue, toTop == ListPlace.End ? 1 : toValue, updateScrollBars: true);
        if (!isTweenAlpha)
            return;
        View.Alpha = 0;
        View.FadeTo(1, FadeIn);
    }

    /// <summary>Replaces items by those with the same names, and adds the others.</summary>
    [FixedName]
    public void MergeUpdate(IReadOnlyList<TItem> objs, ListPlace toTop = ListPlace.Kept)
    {
        Grid.Remove(old => objs.Any(item => item.Name == old.Name));
        foreach (TItem item in objs)
            Grid.AddObject(item);
        Refresh(toTop);
    }

    /// <summary>Keeps only the items with these names.</summary>
    public void RemoveOld(IReadOnlyCollection<string> uidList, ListPlace toTop = ListPlace.Kept)
    {
        Grid.Remove(item => !uidList.Contains(item.Name));
        Refresh(toTop);
    }

    /// <summary>Removes items, all of them or none.</summary>
    /// <returns>Whether all of them were in the list.</returns>
    [FixedName]
    public bool RemoveList(params IReadOnlyCollection<string> uidList)
    {
        if (!uidList.All(uid => Grid.GetObject(uid) != null))
            return false;
        Grid.Remove(item => uidList.Contains(item.Name));
        Refresh();
        return true;
    }

    /// <summary>Removes the oldest item, for lists that only keep the latest ones.</summary>
    public void RemoveOldest()
    {
        TItem? oldest = Grid.Objects.FirstOrDefault();
        Grid.Remove(item => item == oldest);
    }

    public void Clear() => RemoveOld([]);
}

/// <summary>Compares items by their names, as numbers where possible.</summary>
public static class ItemNames
{
    public static int SortByNumericNameAscending(SceneObject a, SceneObject b) =>
        int.TryParse(a.Name, CultureInfo.InvariantCulture, out int first)
            && int.TryParse(b.Name, CultureInfo.InvariantCulture, out int second)
            ? first.CompareTo(second)
            : string.CompareOrdinal(a.Name, b.Name);

    public static int SortByNumericNameDesc(SceneObject a, SceneObject b) => SortByNumericNameAscending(b, a);
}
