namespace Vellmarch.Ui.Widgets;

/// <summary>A card for goods of any type, with their picture, name and number. A press shows their details.</summary>
public class CommonlyCard : Widget
{
    private const float IconSize = 80;

    private readonly GoodsIcon icon;
    private readonly Label name;

    public CommonlyCard()
    {
        (Width, Height) = (112, 132);
        Children.Add(icon = new GoodsIcon
        {
            Name = "goods", Width = IconSize, Height = IconSize, Position = new Vector2(0, 22), Clicked = OnClick,
        });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Small, Width = 106, Height = 34, Wraps = true, MaxLines = 2, Align = new Vector2(0.5f, 1),
            Position = new Vector2(0, -40),
        });
    }

    /// <summary>The goods that the card shows.</summary>
    public CommonlyObject? Data { get; private set; }

    /// <summary>Whether the card lies on lacquer instead of paper.</summary>
    public bool IsOnLacquer
    {
        set => name.Color = value ? Palette.Paper : Palette.Umber;
    }

    /// <param name="pendant">The text before the number; see <see cref="GoodsIcon.Setup"/>.</param>
    public virtual void Setup(CommonlyObject input, string pendant = "x")
    {
        Data = input;
        Goods goods = Goods.Of(input.type, input.id, input.amount);
        icon.Setup(goods, pendant);
        name.Text = goods.Name;
        Name = $"{input.type} {input.id}";
    }

    public void Setup(Goods goods) => Setup(new CommonlyObject(goods));

    /// <summary>Opens the details; a second press closes them.</summary>
    protected virtual void OnClick() => icon.ToggleDetails();
}
