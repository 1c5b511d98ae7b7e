using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Widgets;

/// <summary>A field to write in.</summary>
public class InputField : TextInput
{
    private const float Border = 14;

    public InputField()
    {
        (Width, Height) = (300, 44);
        (Style, HintColor, CaretColor, SelectionColor) = (Lettering.Body, Palette.Umber, Palette.Coral, Palette.Sky.Fade(0.35f));
    }

    /// <summary>A sign at its right end, such as "Magnify".</summary>
    public string Icon { get; set => Resize(ref field, value ?? ""); } = "";

    /// <summary>How much of its right end belongs to something else, such as a count of letters.</summary>
    public float Taken { get; set => Resize(ref field, value); }

    /// <summary>
    /// Puts words back that were sent and not accepted, before what has been written since. Nothing is cut off, even if both together are
    /// too long: the player decides what goes.
    /// </summary>
    public void GiveBack(string words)
    {
        int limit = CharacterLimit;
        CharacterLimit = 0;
        Value = words == "" || Value == "" ? words + Value : $"{words} {Value}";
        CharacterLimit = limit;
    }

    protected override Box TextBox => Box.Inset(Border, HasLines ? 10 : 0).SkipRight(Icon.Length > 0 ? 26 : Taken);

    protected override void Paint(Pen pen)
    {
        pen.Sprite(HasFocus ? "field.active" : "field", Box, Tint.Alpha(Enabled ? 1 : 0.6f));
        if (Icon.Length > 0)
            pen.Icon(Icon, new Vector2(Box.Right - Border - 8, Box.Center.Y), 24, Palette.Wheat);
        base.Paint(pen);
    }
}

/// <summary>A switch whose knob glides from off to on.</summary>
public class Switch : Toggle
{
    private float position = -1;

    public Switch()
    {
        (Width, Height) = (60, 30);
        HitArea = Box.Inset(-6, -9);
    }

    /// <summary>Nothing moves the knob while the switch is closed, so it lies at once where it belongs.</summary>
    protected override void OnDisabled()
    {
        base.OnDisabled();
        position = -1;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        float goal = IsOn ? 1 : 0;
        if (position != goal)
            Change(ref position, position < 0 ? goal : Easing.Approach(position, goal, Clock.RealDelta / Motion.Value));
    }

    protected override void Paint(Pen pen)
    {
        float on = position < 0 ? IsOn ? 1 : 0 : position;
        pen.Sprite("toggle.off", Box);
        pen.Sprite("toggle.on", Box, Tint.Alpha(on));
        pen.Sprite(
            "knob", Box.At(Box.Center.X + (on - 0.5f) * 30, Box.Center.Y, 34, 34), Enabled ? Color.White : new Color(0.6f, 0.6f, 0.6f));
    }
}

/// <summary>A box that is ticked. Words beside it are a child like any other.</summary>
public class CheckBox : Toggle
{
    public CheckBox()
    {
        (Width, Height) = (28, 28);
        HitArea = Box.Inset(-10, -10);
    }

    protected override void Paint(Pen pen)
    {
        pen.Sprite("check", Box, Enabled ? Color.White : new Color(0.7f, 0.7f, 0.7f));
        if (Hover > 0)
            pen.Sprite("check.light", Box, Tint.Alpha(Hover));
        if (IsOn)
            pen.Icon("CheckBold", Box.Center + new Vector2(1, 2), 26, Palette.Jade.Darker(0.15f));
    }
}

/// <summary>A brass slider.</summary>
public class BrassSlider : Slider
{
    public BrassSlider() => (Width, Height) = (240, 32);

    protected override void Arrange() => HitArea = Box.Inset(-16, -8);

    protected override void Paint(Pen pen)
    {
        Box track = Box.At(Box.Center, Width, 12);
        pen.Sprite("slider.track", track);
        GlassBar.Pour(pen, track, Value, Liquid.Gold);
        pen.Sprite("knob", Box.At(Box.Left + Width * Value, Box.Center.Y, 32, 32), Enabled ? Color.White : new Color(0.6f, 0.6f, 0.6f));
    }
}

/// <summary>Shows beside a list which part of it is seen.</summary>
public class BrassScrollBar : ScrollBar
{
    public BrassScrollBar() => (Width, Height) = (10, 300);

    protected override void Arrange() => HitArea = Box.Inset(-8, 0);

    protected override void Paint(Pen pen)
    {
        pen.Sprite("scroll.track", Box);
        pen.Sprite("scroll.thumb", ThumbBox);
    }
}
