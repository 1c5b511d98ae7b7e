using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Skin.Widgets;

/// <summary>
/// A glass tube that shows a share. It can also show what is about to come or go: health that a blow would take, action points that a
/// cake would give.
/// </summary>
public class GlassBar : Widget
{
    private static readonly TextStyle Writing = Lettering.Small.In(Palette.Paper).Outlined(1.5f);

    public GlassBar() => (Width, Height) = (200, 12);

    /// <summary>The present value, from 0 to 1.</summary>
    public float Value { get; set => Change(ref field, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); }

    /// <summary>The value after a change, from 0 to 1; null while there is none.</summary>
    public float? After { get; set => Change(ref field, value is { } share ? Math.Clamp(share, 0, 1) : null); }

    public Liquid Liquid { get; set => Change(ref field, value); }

    /// <summary>Fills the part between both values.</summary>
    public Liquid ChangeLiquid { get; set => Change(ref field, value); } = Liquid.Gold;

    /// <summary>The text over the middle; the bar should be 18 high for it.</summary>
    public string Text { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>Draws a tube that is filled by a share, for widgets that paint one among other things.</summary>
    public static void Draw(
        Pen pen, Box tube, float share, Liquid liquid, float? after = null, Liquid change = Liquid.Gold, bool fromRight = false)
    {
        pen.Sprite("progress.groove", tube);
        if (after is { } next)
            Pour(pen, tube, Math.Max(share, next), change, fromRight);
        Pour(pen, tube, Math.Min(share, after ?? share), liquid, fromRight);
    }

    /// <summary>Fills a share of a tube.</summary>
    internal static void Pour(Pen pen, Box tube, float share, Liquid liquid, bool fromRight = false)
    {
        if (share <= 0)
            return;
        pen.PushClip(fromRight ? tube.TakeRight(tube.Width * share) : tube.TakeLeft(tube.Width * share));
        pen.Sprite(Painting.Bars.NameOf(liquid), tube);
        pen.PopClip();
    }

    protected override void Paint(Pen pen)
    {
        Draw(pen, Box, Value, Liquid, After, ChangeLiquid);
        if (Text.Length > 0)
            pen.Text(Text, Box.Inset(8, 0), Writing, 0.5f);
    }
}
