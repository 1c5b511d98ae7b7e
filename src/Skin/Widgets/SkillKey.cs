using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Skin.Widgets;

/// <summary>A tall key of the battle page: a skill with its uses left, or a plain order such as waiting.</summary>
public class SkillKey : Button
{
    private const int LongestLine = 12;
    private const float Raised = 12, Corner = 32, FromEdge = 7;

    public SkillKey() => (Width, Height) = (108, 112);

    public string Icon { get; set => Change(ref field, value ?? ""); } = "";

    public string Text { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>How often it can still be used; empty for always.</summary>
    public string Uses { get; set => Change(ref field, value ?? ""); } = "";

    public int Element { get; set => Change(ref field, value); }

    /// <summary>Turns until it can be used again.</summary>
    public int Rest { get; set => Change(ref field, value); }

    /// <summary>Whether it waits for its target. A press then takes it back, as the arrow at its corner says.</summary>
    public bool IsChosen { get; set => Change(ref field, value); }

    /// <summary>How far the sign of a chosen key stands out above it.</summary>
    public float Overhang => IsChosen ? Raised + Corner / 2 - FromEdge : 0;

    /// <summary>The Spirit that it takes; 0 for none.</summary>
    public int Cost { get; set => Change(ref field, value); }

    protected override void Paint(Pen pen)
    {
        bool ready = Rest == 0 && Enabled;
        Box key = Box.Move(0, (IsChosen ? Raised : 0) + 4 * Hover - 4 * Press);
        if (IsChosen)
            pen.Sprite("key.glow", key);
        pen.Sprite(ready ? "key" : "key.off", key);

        Vector2 middle = key.Center + new Vector2(0, 14);
        if (SpriteName.Length > 0)
            pen.Sprite(Source, SpriteName, Box.At(middle, 56, 56), Tint.Alpha(ready ? 1 : 0.45f));
        else if (Icon.Length > 0)
        {
            pen.Icon(Icon, middle - new Vector2(0, 2.5f), 48, Palette.Night.Fade(0.55f));
            pen.Icon(Icon, middle, 48, ready ? new Tint(Palette.Gleam, Palette.Brass) : Palette.Mist.Fade(0.45f));
        }
        PaintName(pen, key.Inset(9, 9), ready ? Palette.Paper : Palette.Mist.Fade(0.7f));
        if (Element > 0)
            pen.Sprite($"element.{Element}", Box.At(key.Left + 15, key.Top - 13, 28, 28), Tint.Alpha(ready ? 1 : 0.5f));
        if (IsChosen)
        {
            Box corner = Box.At(key.Right - FromEdge, key.Top - FromEdge, Corner, Corner);
            pen.Sprite("token.gold.cap", corner);
            pen.Icon("Undo", corner.Center, 19, Palette.Rust);
        }
        if (Cost > 0)
        {
            pen.Icon("Fire", new Vector2(key.Right - 36, middle.Y - 20), 17, Palette.Marigold);
            pen.Text(
                Cost.ToString(CultureInfo.InvariantCulture), Box.At(key.Right - 18, middle.Y - 21, 22, 16),
                Lettering.Strong.At(14).In(Palette.Paper).Outlined(1.5f), 0.5f);
        }
        if (Rest > 0)
            pen.Text(
                Rest.ToString(CultureInfo.InvariantCulture), Box.At(middle, 60, 40), Lettering.PageTitle.In(Palette.Paper).Outlined(),
                0.5f);
        else if (Uses.Length > 0)
            pen.Text("x" + Uses, key.Inset(9, 8).TakeTop(18), Lettering.Strong.At(15).In(Palette.Paper).Outlined(1.5f), 1);
    }

    /// <summary>A long name takes two lines, parted where they become most alike.</summary>
    private void PaintName(Pen pen, Box room, SKColor color)
    {
        int gap = Text.Length <= LongestLine ? -1
            : Enumerable.Range(0, Text.Length).Where(i => Text[i] == ' ').DefaultIfEmpty(-1).MinBy(i => Math.Abs(2 * i - Text.Length));
        if (gap < 0)
        {
            pen.Text(Text, room.TakeBottom(24), Lettering.Button.At(17).In(color), 0.5f);
            return;
        }
        TextStyle small = Lettering.Button.At(14.5f).In(color);
        pen.Text(Text[..gap], room.TakeBottom(31).TakeTop(15), small, 0.5f);
        pen.Text(Text[(gap + 1)..], room.TakeBottom(16), small, 0.5f);
    }
}
