using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Skin.Widgets;

/// <summary>An item or a reward: its picture on the metal of its rarity, and how many there are.</summary>
public class GoodsFrame : Button
{
    /// <summary>The part of a portrait that shows the face.</summary>
    private static readonly PixelRect Face = new(0.1f, 0.02f, 0.9f, 0.66f);

    private static readonly TextStyle CountStyle = Lettering.Strong.At(15).In(Palette.Paper).Outlined(1.8f);

    public GoodsFrame() => (Width, Height) = (72, 72);

    /// <summary>From 1 to 6; 0 for an empty place.</summary>
    public int Rarity { get; set => Change(ref field, Math.Clamp(value, 0, 6)); } = 1;

    /// <summary>The text in the lower right corner.</summary>
    public string Count { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>A name of the icon set, when there is neither a sprite nor a picture.</summary>
    public string Icon { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>A portrait, of which only the face has room here; else the card's sprite is shown.</summary>
    public Texture? Picture { get; set => Change(ref field, value); }

    public bool IsChosen { get; set => Change(ref field, value); }

    protected override void Paint(Pen pen)
    {
        Tint light = Enabled ? Color.White : new Color(0.55f, 0.55f, 0.55f);
        if (IsChosen || Hover > 0)
            pen.Sprite("card.chosen", Box, Tint.Alpha(IsChosen ? 1 : Hover * 0.6f));
        if (Rarity == 0)
        {
            pen.Sprite("card.empty", Box);
            return;
        }
        pen.Sprite($"item.{Rarity}", Box, light);
        Box inside = Box.At(Box.Center, Width * 0.72f, Height * 0.72f);
        if (Picture != null)
            pen.Texture(Picture, inside, Face, light);
        else if (SpriteName.Length > 0)
            pen.Sprite(Source, SpriteName, inside, light);
        else if (Icon.Length > 0)
        {
            pen.Icon(Icon, Box.Center + new Vector2(0, -2), Width * 0.62f, Palette.Night.Fade(0.5f));
            pen.Icon(Icon, Box.Center, Width * 0.62f, new Tint(Palette.Paper, Palette.Sand) * light.Top);
        }
        if (Count.Length > 0)
            pen.Text(Count, new Box(Box.Left + 2, Box.Bottom + 3, Width - 8, 18), CountStyle, 1);
    }
}
