namespace Vellmarch.Ui.Pages;

/// <summary>
/// The player's choices for the page's list. Pages of one kind share them, so <see cref="PageSettings"/> keeps them for all pages.
/// </summary>
public abstract partial class UIFramePage
{
    public string sortingKey
    {
        get => PageSettings.ReadSortKey(URL);
        set => PageSettings.KeepSortKey(URL, value);
    }

    public bool listOrderIsAscending
    {
        get => PageSettings.IsAscending(URL);
        set => PageSettings.SetAscending(URL, value);
    }

    /// <summary>The values that are switched off.</summary>
    public List<FilterComponent> filterComponent
    {
        get => PageSettings.ReadFilter(URL);
        set => PageSettings.KeepFilter(URL, value);
    }

    /// <summary>The values that are left on.</summary>
    public List<FilterComponent> reverseFilterComponent
    {
        get => PageSettings.ReadFilter(URL, PageSettings.LeftOn);
        set => PageSettings.KeepFilter(URL, value, PageSettings.LeftOn);
    }
}
