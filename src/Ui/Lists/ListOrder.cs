namespace Vellmarch.Ui.Lists;

/// <summary>The order of a page's list. A button shows it, and lets the player choose another; the page's settings keep it.</summary>
public sealed class ListOrder
{
    private readonly UIFramePage page;
    private readonly EnamelButton button;
    private readonly string kind, usual;

    /// <param name="kind">What is listed, as <see cref="UISortingPage"/> knows it: "units", "friends" and so on.</param>
    /// <param name="usual">The key until the player chooses one.</param>
    /// <param name="list">Lists everything anew after a choice.</param>
    public ListOrder(UIFramePage page, EnamelButton button, string kind, string usual, Action list)
    {
        (this.page, this.button, this.kind, this.usual) = (page, button, kind, usual);
        button.Clicked = () =>
        {
            (string, bool) before = (Key, IsAscending);
            UISortingPage.Open(page, kind, () =>
            {
                // Whoever has only looked goes on where they were in the list.
                if ((Key, IsAscending) != before)
                    list();
            });
        };
    }

    /// <summary>Whether lists rise until the player turns them around.</summary>
    public bool Rises { get; init; }

    public string Key => page.sortingKey;

    public bool IsAscending => page.listOrderIsAscending;

    /// <summary>The name of the key.</summary>
    public string Name => PageSettings.CaptionOfSortKey(kind, Key);

    /// <summary>Shows the order on its button. Lists are sorted by it afterwards.</summary>
    public void Show()
    {
        if (Key == "")
            (page.sortingKey, page.listOrderIsAscending) = (usual, Rises);
        (button.Text, button.Icon) = (Name, IsAscending ? "SortAscending" : "SortDescending");
    }

    /// <summary>Turns a sorted list around if the player wants it.</summary>
    /// <param name="sorted">Sorted downward by values, but upward by age, number and element.</param>
    public List<T> Turn<T>(List<T> sorted)
    {
        bool risesByNature = Key is "Seniority" or "ID" or "UnitElem" or "GuildCreateTime";
        if (IsAscending != risesByNature)
            sorted.Reverse();
        return sorted;
    }
}
