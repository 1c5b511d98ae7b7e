namespace Vellmarch.Client.App.Avatars;

/// <summary>A part of a figure, such as its hair, with the name or the colour of its style. A press opens the list of styles.</summary>
public sealed class StyleRow : Slip
{
    private const float Border = 20;

    private readonly Label caption, value;
    private readonly Sprite swatch, rim, more;

    public StyleRow()
    {
        Children.Add(caption = new Label { Style = Lettering.Label, Pivot = Pivot.Left });
        Children.Add(value = new Label { Style = Lettering.Strong.In(Palette.Ink), Width = 170 });
        Children.Add(swatch = new Sprite { Width = 36, Height = 36 });
        Children.Add(rim = new Sprite { Width = 36, Height = 36, Color = Palette.Umber });
        Children.Add(more = new Sprite { Name = "more", SpriteName = "icon.ChevronRight", Width = 26, Height = 26, Color = Palette.Umber });
        (Width, Height) = (410, 58);
    }

    public string Caption
    {
        init => (Name, caption.Caption) = (value, value);
    }

    public AvatarPart Part { get; init; }

    /// <summary>The name of the style.</summary>
    public string Value
    {
        get => value.Text;
        set => this.value.Text = value;
    }

    /// <summary>The colour, for parts that have no names. Its rim shows the palest ones.</summary>
    public Color Swatch
    {
        set => (swatch.SpriteName, swatch.Color, rim.SpriteName) = ("icon.Rhombus", value, "icon.RhombusOutline");
    }

    /// <summary>The button for the next style, without the list.</summary>
    public PaperButton? Next
    {
        get;
        init
        {
            field = value;
            Children.Add(value);
            more.SetShown(value is null);
            Arrange();
        }
    }

    /// <summary>Shows what a look has for the part: the name of a shape, or the colour itself.</summary>
    public void Show(CharactorGen look, AvatarStyles styles)
    {
        int style = look.GetCurrectStyleInAvatarStyleIndexByParts(Part);
        if (AvatarStyles.IsColor(Part))
            Swatch = CharactorGen.ColorAt(Part, style);
        else
            Value = styles.NameOf(Part, style);
    }

    protected override void Arrange()
    {
        if (more is null)
            return;
        caption.Position = new Vector2(Box.Left + Border, 0);
        value.Position = swatch.Position = rim.Position = new Vector2(Width * 0.17f, 0);
        more.Position = new Vector2(Box.Right - 24, 0);
        Next?.Position = new Vector2(Box.Right - 36, 0);
    }
}
