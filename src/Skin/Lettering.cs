using System.Numerics;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;
using Vellmarch.Skin.Carving;

namespace Vellmarch.Skin;

/// <summary>The text styles. Display is carved and short; reading text is plain. Nothing is smaller than 13 units.</summary>
public static class Lettering
{
    /// <summary>The game's own letters, for names, titles and buttons.</summary>
    public static readonly IFace Carved = new CarvedFace();

    private static readonly Tint BrassFill = new(Palette.Gleam, Palette.Brass);

    public static readonly TextStyle PageTitle = new(Carved, 34, BrassFill)
    {
        Tracking = 0.5f,
        Shadow = Palette.Night.Fade(0.8f), ShadowOffset = new Vector2(0, -2), ShadowBlur = 2,
    };

    public static readonly TextStyle Heading = new(Carved, 25, Palette.Ink);
    public static readonly TextStyle Subheading = new(Carved, 19, Palette.Umber);
    public static readonly TextStyle Button = new(Carved, 23, Palette.Ink);

    public static readonly TextStyle Body = new(Fonts.Medium, 17, Palette.Ink) { LineHeight = 1.42f };
    public static readonly TextStyle Strong = new(Fonts.Bold, 17, Palette.Ink);
    public static readonly TextStyle Label = new(Fonts.Bold, 15, Palette.Umber);
    public static readonly TextStyle Small = new(Fonts.Bold, 14, Palette.Umber);
    public static readonly TextStyle Number = new(Fonts.Black, 19, Palette.Ink);

    /// <summary>For text that lies on a picture or a scene.</summary>
    public static TextStyle Outlined(this TextStyle style, float width = 2) => style with
    {
        Outline = Palette.Night.Fade(0.85f), OutlineWidth = width,
        Shadow = Palette.Night.Fade(0.5f), ShadowOffset = new Vector2(0, -1.5f), ShadowBlur = 1.5f,
    };

    /// <summary>Pressed into the surface: a light edge below the letters.</summary>
    public static TextStyle Pressed(this TextStyle style, SkiaSharp.SKColor edge) => style with
    {
        Shadow = edge, ShadowOffset = new Vector2(0, -1.2f), ShadowBlur = 0,
    };
}
