using System.Globalization;

namespace Vellmarch.Ui.Lists;

/// <summary>
/// Shows records in items that are each as high as they need to be. Items are made once and used again by their place, and each
/// is known by its name. For more than a few dozen records of one size there is <see cref="RecordList{TRecord, TCell}"/>.
/// </summary>
/// <param name="objectPrefab">Makes an item; null for tables whose items are all added by <see cref="AddObject"/>.</param>
public class BaseUITable<TItem>(Func<TItem>? objectPrefab = null) : Table where TItem : Widget
{
    private readonly List<TItem> objects = [];
    private int made;

    /// <summary>All items in the order in which they were added, also hidden ones that are kept for later.</summary>
    public IReadOnlyList<TItem> Objects => objects;

    public IEnumerable<TItem> Shown => objects.Where(static item => item.Object.Active);

    /// <summary>The widget that is shown while there are no items.</summary>
    public Widget? HintEmptyObject { get; set; }

    /// <summary>Shows other records.</summary>
    /// <param name="setupFuc">
    /// Makes an item show a record. It may have shown another before, so everything has to be set. It can hide the item, and give
    /// it a name other than its number.
    /// </param>
    public void ShowList<T>(IReadOnlyList<T> list, Action<int, T, TItem> setupFuc)
    {
        for (int i = 0; i < Math.Max(objects.Count, list.Count); i++)
        {
            if (i == objects.Count)
                AddObject(CreateObject());
            objects[i].SetShown(i < list.Count);
            if (i < list.Count)
                setupFuc(i, list[i], objects[i]);
        }
        Refresh();
    }

    /// <summary>Adds an item, unless there is one of that name.</summary>
    public bool AddObject(TItem item)
    {
        if (GetObject(item.Name) != null)
            return false;
        objects.Add(item);
        Children.Add(item);
        return true;
    }

    public TItem? GetObject(string uid) => objects.Find(item => item.Name == uid);

    /// <summary>Destroys items.</summary>
    public void Remove(Predicate<TItem> which)
    {
        foreach (TItem item in objects.FindAll(which))
        {
            objects.Remove(item);
            item.Object.Destroy();
        }
    }

    /// <summary>Puts the items in their places, after some have come, gone or changed their names.</summary>
    public void Refresh()
    {
        Reposition();
        HintEmptyObject.SetShown(!Shown.Any());
    }

    private TItem CreateObject()
    {
        TItem item = objectPrefab!();
        do
            item.Name = made++.ToString("000000", CultureInfo.InvariantCulture);
        while (GetObject(item.Name) != null);
        return item;
    }
}
