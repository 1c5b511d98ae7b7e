namespace Vellmarch.Ui.Lists;

/// <summary>The order of a list of goods or units, and the other keys to choose from.</summary>
public sealed class SortComponent
{
    public const int Ascending = 1, Descending = -1;

    public SortComponent()
    {
    }

    public SortComponent(string type, int sortIndex, int order, int[] sortData) =>
        (this.type, this.sortIndex, this.order, this.sortData) = (type, sortIndex, order, sortData);

    /// <summary>The type of the list: "item", "skill", "weapon", "unit" or "jewelry".</summary>
    public string type { get; set; } = "";

    /// <summary>The chosen key. Its numbers depend on what is listed.</summary>
    public int sortIndex { get; set; }

    public int order { get; set; } = Ascending;

    /// <summary>The keys that are offered, in their order.</summary>
    public int[] sortData
    {
        get;
        set
        {
            field = value;
            show = [.. value.Select(static _ => true)];
        }
    } = [];

    /// <summary>Whether a key has a button, by its place among the keys.</summary>
    public List<bool> show { get; set; } = [];

    public string GetSortName() => SortUtility.GetSortName(type, sortIndex);
}
