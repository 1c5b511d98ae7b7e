using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Skin.Widgets;

/// <summary>One of several things to choose from: on is the chosen one.</summary>
public abstract class Choice : Toggle
{
    private string? caption;

    protected Choice() => Group = 1;

    /// <summary>The value that the choice stands for.</summary>
    public int Value { get; init; }

    public string Text { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>The key of the caption that stands on it.</summary>
    public string? Caption
    {
        get => caption;
        set
        {
            caption = value;
            Text = Label.Fill(caption, Text);
        }
    }

    /// <summary>The longest text in the row. All are written in the letters that this one needs, so that they look alike.</summary>
    internal string Longest { get; set => Change(ref field, value); } = "";

    /// <summary>For choices whose width depends on whether they are on; a row calls it before it lays them out.</summary>
    internal virtual void Fit()
    {
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Caption = caption;
    }
}

/// <summary>An index card standing on a panel: put its lower edge 2 units below the panel's upper one, and the panel after it.</summary>
public class Tab : Choice
{
    private const float Lift = 4;

    public Tab() => (Width, Height) = (134, 44);

    protected override void Paint(Pen pen)
    {
        Box card = IsOn ? Box : Box.SkipTop(Lift * (1 - Hover));
        pen.Sprite(IsOn ? "tab.on" : "tab.off", card, Tint.Alpha(Enabled ? 1 : 0.6f));
        TextStyle style = Lettering.Button.At(Height * 0.42f);
        pen.Text(Text, card.Inset(9, 0).Move(0, -1), IsOn ? style : style.In(Palette.Mist.Lighter(Hover).Fade(Enabled ? 1 : 0.5f)), 0.5f,
            Longest);
    }
}

/// <summary>A small choice inside a panel, such as a filter.</summary>
public class Chip : Choice
{
    public Chip() => (Width, Height) = (110, 32);

    protected override void Paint(Pen pen)
    {
        pen.Sprite(IsOn ? "chip.on" : "chip.off", Box, Tint.Alpha(Enabled ? 1 : 0.6f));
        pen.Text(
            Text, Box.Inset(8, 0),
            Lettering.Label.In((IsOn ? Palette.Rust.Darker(0.2f) : Palette.Mist.Lighter(Hover)).Fade(Enabled ? 1 : 0.4f)), 0.5f, Longest);
    }
}
