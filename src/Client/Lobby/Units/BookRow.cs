using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>A kind of book or ink, and how many of them are selected.</summary>
internal sealed class BookRow : Widget
{
    private const float TextWidth = 122, PickerWidth = 160, Gap = 9;

    private readonly GoodsIcon icon;
    private readonly Label name, about;

    public BookRow(float width, float height)
    {
        (Width, Height) = (width, height);
        float side = height - 10, left = side + Gap - width / 2;
        Children.Add(icon = new GoodsIcon { Name = "book", Width = side, Height = side, Position = new Vector2((side - width) / 2, 0) });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Strong.At(15), Width = TextWidth, Height = 42, Wraps = true, Pivot = Pivot.Left,
            Align = new Vector2(0, 0.5f), Position = new Vector2(left, height * 0.16f),
        });
        Children.Add(about = new Label
        {
            Name = "worth", Style = Lettering.Small, Width = TextWidth, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(left, height * -0.3f),
        });
        Picker.Position = new Vector2((width - PickerWidth) / 2, 0);
        Children.Add(Picker);
    }

    public AmountPicker Picker { get; } = new() { Name = "how many", Width = PickerWidth };

    public int Item { get; private set; }

    public int Held { get; private set; }

    /// <summary>The experience that each one gives.</summary>
    public int Each { get; private set; }

    /// <summary>The experience of all that the player has.</summary>
    public int Worth => Held * Each;

    /// <summary>The experience of the selected ones.</summary>
    public int Gain => Picker.Value * Each;

    /// <param name="each">The experience that each one gives.</param>
    public void Show(int item, int each)
    {
        (Item, Held, Each) = (item, ClientData.instance.GetItemNum(item), each);
        icon.Setup(Goods.Item(item, Held));
        name.Text = Goods.Item(item).Name;
        about.Text = Caption.Get("Growth_worth", Written(each));
        Clear();
    }

    /// <summary>Selects none.</summary>
    public void Clear() => (Picker.Most, Picker.Value) = (Held, 0);

    /// <summary>Limits the selection, so that no book is wasted entirely. The last one may give more than needed.</summary>
    /// <param name="missing">The experience that is missing to the highest level.</param>
    public static void LeaveOutWaste(IReadOnlyList<BookRow> books, int missing)
    {
        foreach (BookRow book in books)
        {
            int rest = Math.Max(0, missing - books.Sum(static one => one.Gain) + book.Gain), each = Math.Max(1, book.Each);
            book.Picker.Most = Math.Min(book.Held, (rest + each - 1) / each);
        }
    }

    /// <summary>Tells what selected books bring: how much of it is wasted, or how much more would reach the next level.</summary>
    /// <param name="missing">The experience that is missing to the highest level.</param>
    /// <param name="step">The experience that is missing to the level after the one that the books reach.</param>
    public static string Describe(int gain, int missing, int step) =>
        gain > missing ? Caption.Get("Growth_over", Written(gain), Written(gain - missing))
        : gain == missing ? Caption.Get("Growth_full", Written(gain))
        : Caption.Get("Growth_gain", Written(gain), Written(step));
}
