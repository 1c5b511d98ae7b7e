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

    protected override void Paint(Pen pen)
    {
        Vector2 center = Box.Center + new Vector2(0, 18 + (IsHere ? 10 : 4) + 6 * Hover - 6 * Press);
        if (IsHere)
            pen.Sprite("glow", Box.At(center, 170, 110), Palette.Marigold.Fade(0.5f));
        pen.Sprite("block." + Ground, Box.At(center, 92, 62));
        pen.Icon(Icon, center + new Vector2(0, 12), 42, Palette.Night.Fade(0.55f));
        pen.Icon(Icon, center + new Vector2(0, 15), 42, Palette.Paper);
        pen.Text(Text, Box.TakeBottom(30), Lettering.Button.At(18).In(IsHere ? Palette.Gleam : Palette.Mist.Lighter(Hover)), 0.5f);
    }
}
