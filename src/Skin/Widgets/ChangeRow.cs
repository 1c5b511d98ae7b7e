using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Skin.Widgets;

/// <summary>
/// A value as it is and as it would be, with the difference behind it. Its sign is an icon, or a sprite like that of any other
/// picture.
/// </summary>
public class ChangeRow : Sprite
{
    private const float SignRoom = 40, NumberRoom = 56, ArrowRoom = 28, DifferenceRoom = 58, Border = 8;

    private static readonly TextStyle Former = Lettering.Strong.In(Palette.Umber), Latter = Lettering.Number.At(18),
        Added = Lettering.Strong.At(15);

    public ChangeRow() => (Width, Height) = (350, 34);

    public string Icon { get; set => Change(ref field, value ?? ""); } = "";

    public string Text { get; set => Change(ref field, value ?? ""); } = "";

    public long Now { get; set => Change(ref field, value); }

    /// <summary>The value after the change; null while nothing is chosen.</summary>
    public long? Then { get; set => Change(ref field, value); }

    /// <summary>Stands in place of the new value when that cannot be, such as "300 missing".</summary>
    public string Missing { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>Whether to leave out the difference, where it is shown elsewhere, as with a price.</summary>
    public bool HidesDifference { get; set => Change(ref field, value); }

    /// <summary>Set it for every other row of a list.</summary>
    public bool IsStriped { get; set => Change(ref field, value); }

    protected override void Paint(Pen pen)
    {
        if (IsStriped)
            pen.Fill(Box, Palette.Sand.Fade(0.55f));
        Vector2 sign = new(Box.Left + SignRoom / 2, Box.Center.Y);
        if (SpriteName.Length > 0)
            pen.Sprite(Source, SpriteName, Box.At(sign, 28, 28), Color);
        else if (Icon.Length > 0)
            pen.Icon(Icon, sign, 21, Palette.Bronze);

        long then = Then ?? Now;
        bool changes = then != Now, lacks = Missing.Length > 0;
        Box room = Box.SkipLeft(SignRoom).SkipRight(Border);
        if (!HidesDifference)
        {
            string difference = changes ? (then > Now ? "+" : "-") + Written(Math.Abs(then - Now)) : "";
            pen.Text(difference, room, Added.In(ToneOf(then)), 1);
            room = room.SkipRight(Math.Max(DifferenceRoom, RoomFor(difference, Added)));
        }
        string last = lacks ? Missing : Written(then);
        pen.Text(last, room, lacks ? Added.In(Palette.Brick) : HidesDifference && then > Now ? Latter.In(ToneOf(then)) : Latter, 1);
        room = room.SkipRight(RoomFor(last, lacks ? Added : Latter));
        if (changes || lacks)
        {
            Vector2 arrow = new(room.Right - ArrowRoom / 2, Box.Center.Y);
            pen.Icon(lacks ? "AlertCircle" : "ArrowRightThin", arrow, lacks ? 18 : 22, lacks ? Palette.Coral : Palette.Bronze);
            room = room.SkipRight(ArrowRoom);
            pen.Text(Written(Now), room, Former, 1);
            room = room.SkipRight(RoomFor(Written(Now), Former));
        }
        pen.Text(Text, room.SkipRight(4), Lettering.Strong.At(16));
    }

    private SkiaSharp.SKColor ToneOf(long then) => then > Now ? Palette.Pine : Palette.Brick;

    /// <summary>Numbers of usual length stand in columns; longer ones take what they need.</summary>
    private static float RoomFor(string text, TextStyle style) => Math.Max(NumberRoom, Pen.Measure(text, style).X + 6);
}
