namespace Vellmarch.Ui.Lists;

/// <summary>A name with a few choices beside it, in as many rows as they need. Its position is its upper left corner.</summary>
public class ChipGroup : Widget
{
    private const float NameWidth = 128, ChipHeight = 34, Gap = 8;

    private readonly Label name;

    public ChipGroup()
    {
        Pivot = Pivot.TopLeft;
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Strong.In(Palette.Mist), Pivot = Pivot.Left, Width = NameWidth - Gap,
            Position = new Vector2(0, -ChipHeight / 2),
        });
    }

    public string Text
    {
        get => name.Text;
        set => name.Text = value;
    }

    /// <summary>Puts the choices side by side; hidden ones take no room.</summary>
    public void LayOut(IEnumerable<Chip> chips, float chipWidth, float width)
    {
        int perRow = Math.Max(1, (int)((width - NameWidth + Gap) / (chipWidth + Gap))), place = 0;
        foreach (Chip chip in chips)
        {
            if (chip.Parent != Object)
                chip.Parent = Object;
            if (!chip.Object.Active)
                continue;
            (chip.Width, chip.Height) = (chipWidth, ChipHeight);
            chip.Position = new Vector2(
                NameWidth + chipWidth / 2 + place % perRow * (chipWidth + Gap), -ChipHeight / 2 - place / perRow * (ChipHeight + Gap));
            place++;
        }
        int rows = Math.Max(1, (place + perRow - 1) / perRow);
        (Width, Height) = (width, rows * (ChipHeight + Gap) - Gap);
    }
}

/// <summary>Switches all choices of a group, and is on only while every choice is on.</summary>
public sealed class AllChip : Chip
{
    private readonly List<Chip> chips;

    /// <param name="chips">The choices, as they are then; hidden ones are not offered.</param>
    /// <param name="changed">Called after a press.</param>
    public AllChip(List<Chip> chips, Action? changed = null)
    {
        this.chips = chips;
        (Name, Caption, Group) = ("all", "All", 0);
        Clicked = () =>
        {
            Switch(IsOn);
            changed?.Invoke();
        };
    }

    public void Switch(bool on)
    {
        foreach (Chip chip in chips)
            chip.IsOn = on;
        Check();
    }

    /// <summary>Follows the choices after one of them has changed.</summary>
    public void Check() => IsOn = chips.TrueForAll(static chip => !chip.Object.Active || chip.IsOn);
}
