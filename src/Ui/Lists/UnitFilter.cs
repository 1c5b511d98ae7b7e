namespace Vellmarch.Ui.Lists;

/// <summary>
/// The filter of a page's list of units. A button lets the player choose, and is gold while something is left out; the page's settings
/// keep the choice.
/// </summary>
public sealed class UnitFilter
{
    private readonly UIFramePage page;
    private readonly EnamelKey button;
    private List<FilterComponent> hidden = [], shown = [];

    /// <param name="list">Lists everything anew after a choice.</param>
    /// <param name="kinds">The kinds to choose from; by default those of every list of units.</param>
    public UnitFilter(UIFramePage page, EnamelKey button, Action list, IReadOnlyList<FilterUtility.TypeUnit>? kinds = null)
    {
        (this.page, this.button) = (page, button);
        button.Clicked = () => FilterPanel.Open(page, list, kinds);
    }

    /// <summary>Reads the choice anew, before the list is made.</summary>
    public void Show()
    {
        (hidden, shown) = (page.filterComponent, page.reverseFilterComponent);
        button.Enamel = hidden.Count > 0 ? Enamel.Gold : Enamel.Teal;
    }

    /// <param name="errand">The errand for which units are chosen.</param>
    /// <param name="story">The unit's side story.</param>
    public bool Lists(UnitObject unit, ExpeditionInfoObject? errand = null, QuestGroupObject? story = null) =>
        unit.Kind is { } kind && FilterUtility.NeedShowFilter(hidden, shown, kind, unit, errand, story);
}
