using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Skin.Widgets;

/// <summary>Heavy paper in a lacquer frame: everything that is read.</summary>
public class PaperPanel : Panel
{
    protected override void Paint(Pen pen)
    {
        pen.Sprite("panel.paper", Box);
        pen.Pattern("grain.paper", Box.Inset(8), Grain.Size, Tint.Alpha(0.35f));
    }
}

/// <summary>
/// Dark lacquer with a brass rim: collections and settings. On a page it takes on some of the light of the place; windows that lie over
/// pages let none of their words through.
/// </summary>
public class LacquerPanel : Panel
{
    /// <summary>Whether it lies over something that has words of its own.</summary>
    protected virtual bool IsWindow
    {
        get
        {
            Panel? panel = this;
            while (panel is { OnTop: false })
                panel = panel.Panel;
            return panel is not null;
        }
    }

    protected override void Paint(Pen pen)
    {
        pen.Sprite(IsWindow ? "panel.night" : "panel.dusk", Box);
        pen.Pattern("grain.tiles", Box.Inset(9), Grain.Size, Palette.Mist.Fade(0.10f));
    }
}

/// <summary>Clear dark glass: what lies over a scene.</summary>
public class GlassPanel : Panel
{
    protected override void Paint(Pen pen) => pen.Sprite("panel.glass", Box);
}

/// <summary>A loose slip of paper, as the entries of a list are written on. It moves a little when the pointer is over it.</summary>
public class Slip : Button
{
    public Slip() => (SpriteName, HoverColor, PressedColor) = ("panel.slip", Color.White, new Color(0.94f, 0.92f, 0.88f));

    /// <summary>Whether it glows as the entry that was chosen.</summary>
    public bool IsChosen { get; set => Change(ref field, value); }

    protected override void Paint(Pen pen)
    {
        if (IsChosen || Hover > 0)
            pen.Sprite("slip.glow", Box, Tint.Alpha(IsChosen ? 1 : Hover * 0.55f));
        base.Paint(pen);
        // The slip under the pointer glows too, so the chosen one also has a stroke at its left end.
        if (IsChosen)
            pen.Fill(Box.Inset(0, 9).SkipLeft(5.5f).TakeLeft(5), Palette.Marigold);
    }
}

/// <summary>A hollow in paper or lacquer into which things are put.</summary>
public class Well : Sprite
{
    public Well() => SpriteName = "well.paper";

    public bool IsDark
    {
        get => SpriteName == "well.night";
        set => SpriteName = value ? "well.night" : "well.paper";
    }
}

/// <summary>
/// A picture that fills the window behind a page: "scene.dusk", "scene.morning", or a place in its own light, such as "place.market". It
/// keeps touches from pages that it hides.
/// </summary>
public class Backdrop : Sprite
{
    public Backdrop()
    {
        (SpriteName, Touchable) = ("place.home", true);
        Parts.Add(Anchor.Fill());
    }

    protected override bool IsSolid => Color.A == 1;

    protected override void Paint(Pen pen)
    {
        int before = pen.Count;
        base.Paint(pen);
        // The country takes a moment to be painted; until then it is night.
        if (pen.Count == before)
            pen.Fill(Box, Palette.Petrol);
        else
            PaintInFront(pen);
    }

    /// <summary>Paints what stands in front of the country, once there is one.</summary>
    protected virtual void PaintInFront(Pen pen)
    {
    }
}

/// <summary>Darkens all that lies behind it and keeps touches from it.</summary>
public class Shade : Blocker
{
    public float Darkness { get; set => Change(ref field, value); } = 0.62f;

    /// <summary>An area of the window that stays bright; null for none.</summary>
    public Box? Spared { get; set => Change(ref field, value); }

    protected override void Paint(Pen pen)
    {
        Color dark = Palette.Night.Fade(Darkness);
        if (Spared?.Move(Box.Center - WorldBox.Center) is { } bright)
            pen.FillAround(bright, Box, dark);
        else
            pen.Fill(Box, dark);
    }
}

/// <summary>A thin line with a tile in its middle, between the parts of a page.</summary>
public class Rule : Sprite
{
    public Rule() => (SpriteName, Width, Height) = ("rule.paper", 300, 10);

    /// <summary>For lines on lacquer.</summary>
    public bool IsBright
    {
        get => SpriteName == "rule.night";
        set => SpriteName = value ? "rule.night" : "rule.paper";
    }
}
