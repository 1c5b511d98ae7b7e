using System.Numerics;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>The part of the drawing that writes: every text is written up to three times, as shadow, outline and letters.</summary>
public sealed partial class Pen
{
    private readonly record struct Ink(Color? Color, Vector2 Offset = default, float Stroke = 0, float Blur = 0);

    /// <summary>Called for every text that is written, with the box around its letters and the height of its capitals.</summary>
    internal static Action<Widget, Box, float>? Written { get; set; }

    public static Vector2 Measure(string text, TextStyle style)
    {
        TextLayout layout = TextSetter.Set(text, style.Shown());
        return new Vector2(layout.Width, layout.Height);
    }

    /// <summary>Writes one line, in smaller or narrower letters when the box is too narrow. Align is 0 for left, 1 for right.</summary>
    /// <param name="like">A longer text in a box of the same width: this one is written in the letters that the other needs.</param>
    public void Text(string text, Box box, TextStyle style, float align = 0, string like = "")
    {
        style = style.Shown();
        TextLayout layout = TextSetter.Set(text, style);
        float width = Math.Max(layout.Width, like == "" ? 0 : TextSetter.Set(like, style).Width);
        if (width > box.Width)
        {
            style = style.Squeeze(box.Width / width);
            layout = TextSetter.Set(text, style);
        }
        Write(layout, box, style, new Vector2(align, 0.5f));
    }

    /// <summary>Writes lines that are set already. Align gives the place in the box: 0, 0 for the lower left.</summary>
    public void Write(TextLayout layout, Box box, TextStyle style, Vector2 align)
    {
        float middle = box.Bottom + layout.Height / 2 + (box.Height - layout.Height) * align.Y;
        if (Written != null)
            Tell(layout, style, box.Left + (box.Width - layout.Width) * align.X, middle);
        if (style.Shadow.A > 0)
            WriteLines(
                layout, box, style, align.X, middle, new Ink(style.Shadow, style.ShadowOffset, style.OutlineWidth, style.ShadowBlur));
        if (style.OutlineWidth > 0)
            WriteLines(layout, box, style, align.X, middle, new Ink(style.Outline, Stroke: style.OutlineWidth));
        WriteLines(layout, box, style, align.X, middle, default);
    }

    private void Tell(TextLayout layout, TextStyle style, float left, float middle)
    {
        float capitals = style.Face.CapHeight * style.Size, high = layout.Height - layout.LineHeight + capitals;
        Written!(painted, new Box(left, middle - high / 2, layout.Width, high), capitals);
    }

    private void WriteLines(TextLayout layout, Box box, TextStyle style, float align, float middle, Ink ink)
    {
        float baseline = middle + (layout.Lines.Length - 1) * layout.LineHeight / 2 - style.Face.CapHeight * style.Size / 2;
        foreach (TextLine line in layout.Lines)
        {
            Vector2 start = new Vector2(box.Left + (box.Width - line.Width) * align, baseline) + ink.Offset;
            WriteLine(layout.On(line), line.Width, new Vector2((start.X - corner.X) * scale, (corner.Y - start.Y) * scale), style, ink);
            baseline -= layout.LineHeight;
        }
    }

    private void WriteLine(ReadOnlySpan<PlacedGlyph> glyphs, float width, Vector2 start, TextStyle style, Ink ink)
    {
        float size = style.Size * scale, y = MathF.Round(start.Y);
        for (int i = 0; i < glyphs.Length; i++)
        {
            PlacedGlyph placed = glyphs[i];
            Tint tint = ink.Color ?? placed.Color ?? style.Fill;
            if ((placed.Marks & LetterMarks.Struck) != 0)
                Strike(
                    start.X + placed.X * scale, start.X + (i + 1 < glyphs.Length ? glyphs[i + 1].X : width) * scale, y, style, ink, tint);
            (float x, int substep) = GlyphPictures.Split(start.X + placed.X * scale, size);
            bool isSlanted = (placed.Marks & LetterMarks.Italic) != 0;
            if (GlyphPictures.Get(placed.Glyph, size, substep, ink.Stroke * scale, ink.Blur * scale, isSlanted) is not { } image)
                continue;
            Region region = image.Region;
            PixelRect target = new(x + image.Left, y + image.Top, x + image.Left + region.Width, y + image.Top + region.Height);
            Add(region, target, new PixelRect(0, 0, region.Width, region.Height), tint);
        }
    }

    /// <summary>The line through a letter; letters side by side share one.</summary>
    private void Strike(float from, float to, float baseline, TextStyle style, Ink ink, Tint tint)
    {
        float thickness = MathF.Max(1, MathF.Round(style.Size * scale * 0.08f)), stroke = MathF.Round(ink.Stroke * scale);
        float top = MathF.Round(baseline - style.Face.CapHeight * style.Size * scale * 0.45f - thickness / 2);
        if (SpritePictures.Get(SpriteAtlas.Skin, SpriteAtlas.Plain, 4, 4, scale, painted) is not { Region: var plain })
            return;
        Add(plain, new PixelRect(MathF.Round(from), top - stroke, MathF.Round(to), top + thickness + stroke),
            new PixelRect(1, 1, 2, 2), tint);
    }
}
