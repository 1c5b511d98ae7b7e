using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Widgets;

/// <summary>A place of the lobby, standing on a block cut out of the map.</summary>
public class PlaceButton : Button
{
    public PlaceButton() => (Width, Height) = (150, 86);

    public string Icon { get; set => Change(ref field, value ?? ""); } = "";

    public string Text { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>The name of its block: "meadow", "wheat", "clay" and so on.</summary>
    public string Ground { get; set => Change(ref field, value); } = "meadow";

    /// <summary>Whether the player is there now.</summary>
    public bool IsHere { get; set => Change(ref field, value); }

    /// <summary>Whether it steps back behind the others, since the player has little to do there yet.</summary>
    public bool IsQuiet { get; set => Change(ref field, value); }

    protected override void Paint(Pen pen)
    {
        bool stepsBack = IsQuiet && !IsHere;
        // A closed place is paler than one that only steps back.
        (float size, float cover) = stepsBack ? (0.72f, Enabled ? 0.8f + 0.2f * Hover : 0.5f) : (1, 1);
        Vector2 center = Box.Center + new Vector2(0, 18 + (IsHere ? 10 : 4) + 6 * Hover - 6 * Press);
        if (IsHere)
            pen.Sprite("glow", Box.At(center, 170, 110), Palette.Marigold.Fade(0.5f));
        pen.Sprite("block." + Ground, Box.At(center, 92 * size, 62 * size), Tint.Alpha(cover));
        pen.Icon(Icon, center + new Vector2(0, 12 * size), 42 * size, Palette.Night.Fade(0.55f * cover));
        pen.Icon(Icon, center + new Vector2(0, 15 * size), 42 * size, Palette.Paper.Fade(cover));
        SkiaSharp.SKColor ink = IsHere ? Palette.Gleam : Palette.Mist.Lighter(Hover).Fade(0.4f + 0.6f * cover);
        pen.Text(Text, Box.TakeBottom(30), Lettering.Button.At(stepsBack ? 16 : 18).In(ink), 0.5f);
    }
}
