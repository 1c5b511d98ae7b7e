using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>The parts of a unit card: the ground in the colour of its element and the metal frame of its rarity.</summary>
public static class Cards
{
    public const float FrameWidth = 5;

    public static void Register(SpriteAtlas atlas)
    {
        for (int element = 0; element < Palette.ElementNames.Count; element++)
        {
            SKColor color = Palette.OfElement(element);
            atlas.AddNumbered("card.ground", element, Palette.ElementNames[element], new PaintedSprite((c, s) => Ground(c, s, color)));
        }
        for (int stars = 1; stars <= 6; stars++)
        {
            SKColor metal = Palette.OfRarity(stars);
            bool precious = stars >= 3;
            atlas.Add($"card.frame.{stars}", new PaintedSprite((c, s) => Frame(c, s, metal, precious), Bleed: 6));
            atlas.Add($"disc.frame.{stars}", new PaintedSprite((c, s) => Ring(c, s, metal), Bleed: 4));
            atlas.Add($"item.{stars}", new PaintedSprite((c, s) => Item(c, s, metal), Bleed: 4));
        }
        atlas.Add("card.empty", new PaintedSprite(Empty, Bleed: 2));
        atlas.Add("card.chosen", new PaintedSprite(Chosen, Bleed: 14));
        atlas.Add("card.plate", new PaintedSprite(Plate));
    }

    private static void Ground(SKCanvas canvas, SKSize size, SKColor color)
    {
        SKRect all = SKRect.Create(size);
        using SKPath body = Shapes.Round(all, Measures.CardRadius);
        canvas.ClipPath(body, antialias: true);
        canvas.Fill(body, color.Lighter(0.18f), color.Darker(0.12f), color.Darker(0.55f));
        canvas.Glow(size.Width / 2, size.Height * 0.38f, size.Width * 0.75f, color.Lighter(0.65f).Fade(0.75f));
        // Tiles rise behind the head like a rank of shields.
        for (int row = 0; row < 4; row++)
        {
            for (int i = -2; i <= 2; i++)
            {
                float width = size.Width / 3, x = size.Width / 2 + (i + (row % 2) * 0.5f) * width,
                    y = size.Height * 0.12f + row * width * 0.32f;
                using SKPath tile = Shapes.Diamond(x, y, width - 3, width * 0.64f - 2);
                canvas.Stroke(tile, SKColors.White.WithAlpha((byte)(60 - row * 13)), 1.2f);
            }
        }
    }

    private static void Frame(SKCanvas canvas, SKSize size, SKColor metal, bool precious)
    {
        SKRect all = SKRect.Create(size);
        using SKPath outer = Shapes.Round(all, Measures.CardRadius);
        using SKPath inner = Shapes.Plaque(all.Inset(FrameWidth), precious ? 8 : 4);
        using SKPath band = outer.Op(inner, SKPathOp.Difference);
        using SKPath edge = Shapes.Round(all.Inset(0.6f), Measures.CardRadius - 0.6f);

        canvas.Save();
        canvas.ClipPath(outer, SKClipOperation.Difference, antialias: true);
        canvas.DropShadow(outer, Palette.Night.Fade(0.6f), 2, 2.5f);
        canvas.Restore();
        canvas.Fill(band, metal.Lighter(0.55f), metal, metal.Darker(0.3f), metal.Lighter(0.1f), metal.Darker(0.4f));
        canvas.Stroke(edge, metal.Lighter(0.75f).Fade(0.8f), 1);
        canvas.Stroke(inner, metal.Darker(0.65f), 1.2f);
        if (!precious)
            return;
        foreach (float x in (ReadOnlySpan<float>)[FrameWidth + 1.5f, size.Width - FrameWidth - 1.5f])
        {
            foreach (float y in (ReadOnlySpan<float>)[FrameWidth + 1.5f, size.Height - FrameWidth - 1.5f])
            {
                using SKPath stud = Shapes.Diamond(x, y, 9, 9);
                canvas.Fill(stud, metal.Lighter(0.85f), metal);
                canvas.Stroke(stud, metal.Darker(0.6f), 0.9f);
            }
        }
    }

    private static void Ring(SKCanvas canvas, SKSize size, SKColor metal)
    {
        float half = size.Width / 2;
        using SKPath outer = Shapes.Circle(half, half, half);
        using SKPath inner = Shapes.Circle(half, half, half - 4);
        using SKPath band = outer.Op(inner, SKPathOp.Difference);
        canvas.Fill(band, metal.Lighter(0.6f), metal, metal.Darker(0.45f));
        canvas.Stroke(inner, metal.Darker(0.65f), 1.2f);
    }

    private static void Item(SKCanvas canvas, SKSize size, SKColor metal)
    {
        SKRect all = SKRect.Create(size);
        using SKPath body = Shapes.Plaque(all, 7);
        using SKPath rim = Shapes.Plaque(all.Inset(1.2f), 7);
        canvas.DropShadow(body, Palette.Night.Fade(0.5f), 1.5f, 2);
        canvas.Fill(body, metal.Darker(0.3f), metal.Darker(0.62f));
        canvas.Save();
        canvas.ClipPath(body, antialias: true);
        canvas.Glow(size.Width / 2, size.Height * 0.4f, size.Width * 0.6f, metal.Lighter(0.3f).Fade(0.7f));
        canvas.Restore();
        canvas.Stroke(rim, 2.4f, metal.Lighter(0.6f), metal, metal.Darker(0.3f));
    }

    /// <summary>An empty place for a card.</summary>
    private static void Empty(SKCanvas canvas, SKSize size)
    {
        SKRect all = SKRect.Create(size);
        using SKPath body = Shapes.Round(all, Measures.CardRadius);
        using SKPath line = Shapes.Plaque(all.Inset(6), 8);
        canvas.Fill(body, Palette.Wheat.Fade(0.75f), Palette.Sand);
        canvas.InnerShadow(body, Palette.Umber.Fade(0.8f), 3, 3);
        canvas.Stroke(line, Palette.Umber.Fade(0.45f), 1.4f);
    }

    private static void Chosen(SKCanvas canvas, SKSize size)
    {
        using SKPath ring = Shapes.Round(SKRect.Create(size).Inset(-2), Measures.CardRadius + 2);
        using SKPath inside = Shapes.Round(SKRect.Create(size).Inset(1), Measures.CardRadius - 1);
        canvas.ClipPath(inside, SKClipOperation.Difference, antialias: true);
        canvas.DropShadow(ring, Palette.Marigold, 0, 5);
        canvas.Stroke(ring, 3.5f, Palette.Gleam, Palette.Marigold);
    }

    /// <summary>The dark foot of a card, on which its name and stars stand.</summary>
    private static void Plate(SKCanvas canvas, SKSize size)
    {
        using SKPath body = Shapes.Round(SKRect.Create(size), 0);
        canvas.Fill(body, Palette.Night.Fade(0), Palette.Night.Fade(0.75f), Palette.Night.Fade(0.92f));
    }
}
