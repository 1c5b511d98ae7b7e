using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>Signs of the game world: elements, classes, stars and currencies.</summary>
public static class Emblems
{
    // In the order of the elements' numbers.
    private static readonly string[] ElementSigns =
    [
        "CircleMedium", "WhiteBalanceSunny", "MoonWaningCrescent", "Terrain",
        "Water", "Fire", "WeatherWindy",
    ];

    // The families of classes, which beat each other in a ring, by their numbers from 1 on.
    private static readonly (string Name, string Sign)[] Families =
    [
        ("Blades", "Sword"), ("Spears", "Spear"), ("Riders", "ChessKnight"),
        ("Shots", "BowArrow"),
        ("Wings", "Bird"), ("Softfeet", "Incognito"), ("Spells", "MagicStaff"),
        ("Stones", "ChessRook"),
    ];

    public static void Register(SpriteAtlas atlas)
    {
        for (int i = 0; i < ElementSigns.Length; i++)
        {
            (SKColor color, string sign) = (Palette.OfElement(i), ElementSigns[i]);
            atlas.AddNumbered("element", i, Palette.ElementNames[i], new PaintedSprite((c, s) => Orb(c, s, color, sign), Bleed: 3));
        }
        for (int i = 0; i < Families.Length; i++)
        {
            string sign = Families[i].Sign;
            atlas.AddNumbered("class", i + 1, Families[i].Name, new PaintedSprite((c, s) => Crest(c, s, sign), Bleed: 3));
        }

        atlas.Add("star.on", new PaintedSprite((c, s) => Star(c, s, Palette.Gleam, Palette.Marigold, Palette.Rust), Bleed: 2));
        atlas.Add(
            "star.off",
            new PaintedSprite(
                (c, s) => Star(c, s, Palette.Umber.Fade(0.35f), Palette.Umber.Fade(0.35f), Palette.Umber.Fade(0.5f)), Bleed: 2));

        atlas.Add("coin.gold", new PaintedSprite(Gold, Bleed: 2));
        atlas.Add("coin.gem", new PaintedSprite(Gem, Bleed: 2));
        atlas.Add(
            "coin.karma",
            new PaintedSprite(
                (c, s) => Orb(c, s, Palette.Mix(Palette.Coral, SKColors.HotPink, 0.35f), "FlowerLotus"), Bleed: 3));
        atlas.Add("coin.respectpoint", new PaintedSprite((c, s) => Orb(c, s, Palette.Sky, "ShieldStar"), Bleed: 3));
        atlas.Add("coin.action", new PaintedSprite((c, s) => Orb(c, s, Palette.Jade, "LightningBolt"), Bleed: 3));
        atlas.Add("coin.march", new PaintedSprite((c, s) => Orb(c, s, Palette.Tide, "ShoePrint"), Bleed: 3));
        atlas.Add("coin.war", new PaintedSprite((c, s) => Orb(c, s, Palette.Coral, "Medal"), Bleed: 3));
        atlas.Add("coin.round", new PaintedSprite((c, s) => Orb(c, s, Palette.Coral, "SwordCross"), Bleed: 3));
        atlas.Add("coin.spirit", new PaintedSprite((c, s) => Orb(c, s, Palette.Sky, "Fire"), Bleed: 3));
    }

    /// <summary>A domed enamel drop in a brass ring.</summary>
    private static void Orb(SKCanvas canvas, SKSize size, SKColor color, string sign)
    {
        float radius = size.Width / 2;
        using SKPath ring = Shapes.Circle(radius, radius, radius);
        using SKPath dome = Shapes.Circle(radius, radius, radius * 0.85f);
        canvas.DropShadow(ring, Palette.Night.Fade(0.5f), 1, 1.2f);
        canvas.Fill(ring, Palette.Gleam, Palette.Brass, Palette.Rust);
        canvas.Fill(dome, color.Lighter(0.22f), color, color.Darker(0.35f));
        Sign(canvas, size, sign, 0.62f, SKColors.White, color.Darker(0.6f));
        canvas.Save();
        canvas.ClipPath(dome, antialias: true);
        using SKPath shine = Shapes.Build(path => path.AddOval(new SKRect(radius * 0.35f, radius * 0.14f, radius * 1.65f, radius * 0.85f)));
        canvas.Fill(shine, SKColors.White.WithAlpha(95), SKColors.White.WithAlpha(5));
        canvas.Restore();
    }

    /// <summary>A lacquer tile with the weapon of a class.</summary>
    private static void Crest(SKCanvas canvas, SKSize size, string sign)
    {
        float half = size.Width / 2;
        using SKPath body = Shapes.Diamond(half, half, size.Width, size.Height);
        using SKPath face = Shapes.Diamond(half, half, size.Width * 0.86f, size.Height * 0.86f);
        canvas.DropShadow(body, Palette.Night.Fade(0.5f), 1, 1.2f);
        canvas.Fill(body, Palette.Gleam, Palette.Brass, Palette.Bronze);
        canvas.Fill(face, Palette.Teal, Palette.Night);
        Sign(canvas, size, sign, 0.5f, Palette.Gleam, Palette.Night);
    }

    private static void Sign(SKCanvas canvas, SKSize size, string sign, float share, SKColor color, SKColor shade)
    {
        using SKPath outline = Icons.Outline(sign, new SKSize(size.Width * share, size.Height * share));
        canvas.Save();
        canvas.Translate(size.Width * (1 - share) / 2, size.Height * (1 - share) / 2);
        canvas.DropShadow(outline, shade.Fade(0.8f), size.Height * 0.03f, size.Height * 0.02f);
        canvas.Fill(outline, color);
        canvas.Restore();
    }

    private static void Star(SKCanvas canvas, SKSize size, SKColor top, SKColor bottom, SKColor edge)
    {
        float half = size.Width / 2;
        using SKPath star = Shapes.Star(half, half * 1.06f, half * 0.94f, inner: 0.5f);
        canvas.Stroke(star, edge, size.Width * 0.16f);
        canvas.Fill(star, top, bottom);
    }

    private static void Gold(SKCanvas canvas, SKSize size)
    {
        float radius = size.Width / 2;
        using SKPath rim = Shapes.Circle(radius, radius, radius);
        using SKPath dish = Shapes.Circle(radius, radius, radius * 0.74f);
        using SKPath tile = Shapes.Diamond(radius, radius, radius * 0.85f, radius * 0.85f);
        canvas.DropShadow(rim, Palette.Night.Fade(0.5f), 1, 1.2f);
        canvas.Fill(rim, Palette.Gleam, Palette.Marigold, Palette.Bronze);
        canvas.Fill(dish, Palette.Bronze, Palette.Marigold);
        canvas.Fill(tile, Palette.Gleam, Palette.Brass);
    }

    private static void Gem(SKCanvas canvas, SKSize size)
    {
        float w = size.Width, h = size.Height;
        SKColor deep = Palette.Sky.Darker(0.35f), light = Palette.Sky.Lighter(0.55f);
        using SKPath body = Shapes.Polygon(
            new(w * 0.25f, h * 0.12f), new(w * 0.75f, h * 0.12f), new(w, h * 0.4f), new(w * 0.5f, h * 0.98f), new(0, h * 0.4f));
        using SKPath left = Shapes.Polygon(new(w * 0.25f, h * 0.12f), new(w * 0.33f, h * 0.4f), new(0, h * 0.4f));
        using SKPath table = Shapes.Polygon(
            new(w * 0.25f, h * 0.12f), new(w * 0.75f, h * 0.12f), new(w * 0.67f, h * 0.4f), new(w * 0.33f, h * 0.4f));
        using SKPath front = Shapes.Polygon(new(w * 0.33f, h * 0.4f), new(w * 0.67f, h * 0.4f), new(w * 0.5f, h * 0.98f));
        canvas.DropShadow(body, Palette.Night.Fade(0.5f), 1, 1.2f);
        canvas.Fill(body, Palette.Sky, deep);
        canvas.Fill(left, light);
        canvas.Fill(table, light.Lighter(0.5f), light);
        canvas.Fill(front, Palette.Sky.Lighter(0.25f), Palette.Sky);
        canvas.Stroke(body, deep, 1);
    }
}
