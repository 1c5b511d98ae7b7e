using System.Numerics;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Skin.Widgets;

/// <summary>A choice with a switch: its name, what it means, and the switch at the right.</summary>
public class OptionRow : Widget
{
    private readonly Label title, note;
    private readonly Sprite tick;

    public OptionRow()
    {
        title = new Label { Name = "title", Style = Lettering.Strong.In(Palette.Paper), Pivot = Pivot.Left, Parent = Object };
        note = new Label { Name = "note", Style = Lettering.Small.In(Palette.Mist), Pivot = Pivot.Left, Parent = Object };
        Switch = new Switch { Name = "switch", Parent = Object, Row = this };
        tick = new Sprite
        {
            Name = "given", SpriteName = "icon.CheckCircle", Width = 30, Height = 30, Color = Palette.Jade.Lighter(0.25f), Parent = Object,
        };
        tick.Object.Active = false;
        (Width, Height) = (330, 52);
    }

    public Switch Switch { get; }

    public string Text
    {
        get => title.Text;
        set => title.Text = value;
    }

    public string? Caption
    {
        get => title.Caption;
        set => title.Caption = value;
    }

    /// <summary>What it means, in one line or two.</summary>
    public string Note
    {
        get => note.Text;
        set
        {
            note.Text = value;
            Arrange();
        }
    }

    /// <summary>Whether the option can be chosen now. If not, it is pale, and the note says why.</summary>
    public bool IsOpen
    {
        get => Switch.Enabled;
        set
        {
            Switch.Enabled = value;
            title.Color = value ? Palette.Paper : Palette.Mist.Fade(0.8f);
        }
    }

    /// <summary>Whether it holds by itself, so that a tick stands in place of the switch.</summary>
    public bool IsGiven
    {
        set
        {
            (Switch.Object.Active, tick.Object.Active) = (!value, value);
            if (value)
                title.Color = Palette.Paper;
        }
    }

    protected override void Arrange()
    {
        title.Width = note.Width = Math.Max(1, Width - 76);
        title.Position = new Vector2(Box.Left, Box.Center.Y + note.TextSize.Y / 2);
        note.Position = new Vector2(Box.Left, Box.Center.Y - 11);
        Switch.Position = tick.Position = new Vector2(Box.Right - 34, Box.Center.Y);
    }
}
