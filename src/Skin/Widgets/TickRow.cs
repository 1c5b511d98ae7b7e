using System.Numerics;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Skin.Widgets;

/// <summary>A box to tick, with words that can be pressed as well.</summary>
public class TickRow : Button
{
    private const float Border = 14;

    private readonly Label words;

    public TickRow()
    {
        Tick = new CheckBox { Name = "tick", Touchable = false, Parent = Object };
        words = new Label
        {
            Name = "words", Style = Lettering.Strong.At(16), Wraps = true, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Parent = Object,
        };
        (Width, Height, TakesBack, Clicked) = (372, Measures.Touch, true, () => Tick.IsOn = !Tick.IsOn);
    }

    public CheckBox Tick { get; }

    public bool IsOn
    {
        get => Tick.IsOn;
        set => Tick.IsOn = value;
    }

    public string Text
    {
        get => words.Text;
        set => words.Text = value;
    }

    /// <summary>The key of the caption that stands beside the box.</summary>
    public string? Caption
    {
        get => words.Caption;
        set => words.Caption = value;
    }

    /// <summary>Set it for rows on lacquer or glass.</summary>
    public bool IsOnLacquer
    {
        set => words.Color = value ? Palette.Paper : Palette.Ink;
    }

    public Action<bool>? Changed
    {
        get => Tick.Changed;
        set => Tick.Changed = value;
    }

    protected override void Arrange()
    {
        if (words is null)
            return;
        Tick.Position = new Vector2(Box.Left + Border, Box.Center.Y);
        words.Position = new Vector2(Box.Left + 2 * Border + 12, Box.Center.Y);
        (words.Width, words.Height) = (Math.Max(1, Width - 2 * Border - 12), Height);
    }
}
