namespace Vellmarch.Skin.Widgets;

/// <summary>A key with a word on it, and an icon before the word if it has one.</summary>
public class EnamelButton : EnamelKey
{
    /// <summary>What stays free at each side of the words. Small buttons need every letter's room.</summary>
    private const float Border = 18, LeastPart = 1 / 8f;

    public EnamelButton()
    {
        Label = new IconLabel { Name = "label", Parent = Object };
        (Width, Height) = (200, Measures.Button);
    }

    public IconLabel Label { get; }

    public string Text
    {
        get => Label.Text;
        set => Label.Text = value;
    }

    /// <summary>The key of the caption that stands on the button.</summary>
    public string? Caption
    {
        get => Label.Caption;
        set => Label.Caption = value;
    }

    public string Icon
    {
        get => Label.Icon;
        set => Label.Icon = value;
    }

    protected override bool LeadsOn => Enamel == Enamel.Gold;

    protected override string Shape => "button";

    protected override void Arrange()
    {
        Label.Position = Cap.Center;
        Label.Width = Math.Max(1, Width - 2 * Math.Min(Border, Width * LeastPart));
        Label.Style = LetteringOf(Height * 0.41f);
    }
}

/// <summary>The button that leads on from a page, at its lower right.</summary>
public sealed class GoldButton : EnamelButton
{
    public GoldButton() => Enamel = Enamel.Gold;
}

public sealed class TealButton : EnamelButton
{
    public TealButton() => Enamel = Enamel.Teal;
}

/// <summary>A button that ends something or gives it away.</summary>
public sealed class CoralButton : EnamelButton
{
    public CoralButton() => Enamel = Enamel.Coral;
}

/// <summary>A button that is less important than the others.</summary>
public sealed class PaperButton : EnamelButton
{
    public PaperButton() => Enamel = Enamel.Paper;
}
