using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Ui.Lists;

/// <summary>
/// The head of a list: a title or kinds to narrow it by, its count, a field to search in, order and filter.
/// </summary>
public sealed class ListHead : Widget
{
    private const float OrderWidth = 158, FilterSize = 44, WidestSearch = 250, NarrowestSearch = 128, CountRoom = 74;

    private readonly Label title, count;

    public ListHead()
    {
        Children.Add(title = new Label
        {
            Name = "title", Style = Lettering.Subheading.At(21).In(Palette.Gleam), Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
        });
        Children.Add(count = new Label { Name = "count", Style = Lettering.Strong.In(Palette.Mist), Pivot = Pivot.Right });
        Children.Add(Search = new InputField
        {
            Name = "search", Icon = "Magnify", Hint = Label.TextOf("List_search") ?? "", Height = 44, CharacterLimit = 30,
        });
        Children.Add(Order = new TealButton { Name = "sort", Icon = "SortDescending", Width = OrderWidth, Height = Measures.Touch });
        Children.Add(Filter = new RoundButton { Name = "filter", Icon = "FilterVariant", Diameter = FilterSize });
        (Name, Width, Height) = ("list head", 688, Measures.Touch);
    }

    /// <summary>The title at the left, for lists without kinds.</summary>
    public string Title
    {
        get => title.Text;
        set => title.Text = value;
    }

    /// <summary>The search field, which finds records by a part of their name during typing.</summary>
    public InputField Search { get; }

    /// <summary>The button that shows and changes the order.</summary>
    public EnamelButton Order { get; }

    /// <summary>The button of the filter, gold while something is left out.</summary>
    public RoundButton Filter { get; }

    /// <summary>The kinds by which the list can be narrowed; null for lists without.</summary>
    public ChoiceRow<SignChip>? Kinds
    {
        get;
        set
        {
            field.Hide();
            field = value;
            if (value is not null && value.Parent != Object)
                value.Parent = Object;
            value.Show();
            Arrange();
        }
    }

    /// <summary>Shows how many records are listed, and how many there are altogether.</summary>
    public void ShowCount(int shown, int all)
    {
        count.Text = shown == all ? Caption.Get("List_all", Written(all)) : Caption.Get("List_count", Written(shown), Written(all));
        Arrange();
    }

    /// <summary>Shows the order on its button.</summary>
    public void ShowOrder(string name, bool isAscending) =>
        (Order.Text, Order.Icon) = (name, isAscending ? "SortAscending" : "SortDescending");

    /// <summary>Shows the buttons for order and filter, where the list has them.</summary>
    public void Offer(bool order, bool filter)
    {
        Order.SetShown(order);
        Filter.SetShown(filter);
        Arrange();
    }

    protected override void Arrange()
    {
        if (Filter is null)
            return;
        float y = Box.Center.Y, right = Box.Right, left = Box.Left;
        if (Filter.Object.Active)
        {
            Filter.Position = new Vector2(right - FilterSize / 2, y);
            right -= FilterSize + Measures.Gap;
        }
        if (Order.Object.Active)
        {
            Order.Position = new Vector2(right - OrderWidth / 2, y);
            right -= OrderWidth + Measures.Gap;
        }
        Kinds?.Position = new Vector2(left - 4, y);
        // The chosen kind is wider than the others, so the field keeps its size whichever that is.
        Search.Width = Kinds is null ? WidestSearch : NarrowestSearch;
        if (Search.Object.Active)
        {
            Search.Position = new Vector2(right - Search.Width / 2, y);
            right -= Search.Width + Measures.Gap + 4;
        }
        count.SetShown(Kinds is null);
        count.Position = new Vector2(right, y);
        title.Position = new Vector2(left, y);
        title.Width = Math.Max(1, right - Math.Max(CountRoom, count.Width + 12) - left);
        title.SetShown(Kinds is null);
    }
}
