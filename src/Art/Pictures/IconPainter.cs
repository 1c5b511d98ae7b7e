using Material.Icons;
using SkiaSharp;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Skin;
using Vellmarch.Skin.Painting;
using SkillType = Vellmarch.Shared.Tables.Battle.Skill.Type;

namespace Vellmarch.Art.Pictures;

/// <summary>Enamel in a metal rim with a sign on it. The shape tells the kind of thing, also to those who see no colours.</summary>
internal static class IconPainter
{
    public const int Size = 128;

    /// <summary>The corner of a rim, which keeps its size on larger cards.</summary>
    public const int Corner = 22;

    private const float Middle = Size / 2f;

    // In the order of the types of skills: blows are warm, craft is green, magic blue and violet.
    private static readonly SKColor[] SkillColors =
    [
        Palette.Tide, Palette.Coral, Palette.Player, Palette.Jade, Palette.OfElement(2), Palette.Guest, Palette.Marigold, Palette.Bronze,
        Palette.Mix(Palette.OfElement(2), Palette.Petrol, 0.5f), Palette.Enemy, Palette.Mix(Palette.Jade, Palette.Marigold, 0.4f),
        Palette.Mix(Palette.Coral, Palette.Marigold, 0.5f), Palette.Sky,
        Palette.Mix(Palette.OfElement(2), Palette.Coral, 0.5f), Palette.Umber,
    ];

    public static SKBitmap Skill(MaterialIconKind sign, SkillType type, int rare, int element = 0) => Draw(canvas =>
    {
        // Weapons have a plaque, magic and songs a disc, tricks and orders a tile.
        (Func<float, SKPath> shape, float share) = type switch
        {
            SkillType.BlackMagic or SkillType.WhiteMagic or SkillType.UltimateMagic or SkillType.Summon or SkillType.Song => (Disc, 0.62f),
            SkillType.Tactical or SkillType.Sneak or SkillType.Alchemy or SkillType.BuffZone => (Tile, 0.56f),
            _ => ((Func<float, SKPath>)Plaque, 0.62f),
        };
        SKColor color = element > 0 ? Palette.OfElement(element) : SkillColors[(int)type];
        Enamel(canvas, shape, color, Palette.OfRarity(rare));
        Sign(canvas, sign, share, color);
    });

    /// <summary>The icon of an effect: a disc for helpful ones, a tile that stands on its point for harmful ones.</summary>
    public static SKBitmap Buff(MaterialIconKind sign, bool helps) => Draw(canvas =>
    {
        SKColor color = helps ? Palette.Jade : Palette.Enemy;
        Enamel(canvas, helps ? Disc : Diamond, color, helps ? Palette.Brass : Palette.Wheat);
        Sign(canvas, sign, helps ? 0.64f : 0.5f, color);
    });

    /// <summary>A broad rim for the card of a unit. The metal is plain between the corners, since it is as long as the card.</summary>
    public static SKBitmap Border(int rare) => Draw(canvas =>
    {
        const float Width = 9, Radius = Measures.CardRadius, Stud = 15;
        SKColor metal = Palette.OfRarity(rare);
        SKRect all = SKRect.Create(Size, Size);
        using SKPath outer = Shapes.Round(all, Radius), inner = Shapes.Plaque(all.Inset(Width), Radius);
        using SKPath band = outer.Op(inner, SKPathOp.Difference), groove = Shapes.Plaque(all.Inset(Width / 2), Radius);
        canvas.Fill(band, metal);
        canvas.Stroke(groove, metal.Darker(0.6f), 3);
        canvas.Stroke(groove, metal.Lighter(0.7f), 1.2f);
        canvas.Stroke(inner, metal.Darker(0.65f), 1.5f);
        for (int i = 0; i < 4; i++)
        {
            using SKPath stud = Shapes.Diamond(i % 2 == 0 ? Width : Size - Width, i < 2 ? Width : Size - Width, Stud, Stud);
            canvas.Fill(stud, Palette.Gleam, metal);
            canvas.Stroke(stud, metal.Darker(0.65f), 1.5f);
        }
    });

    /// <summary>A sprite of the interface as a picture.</summary>
    public static SKBitmap Emblem(PaintedSprite sprite) => Draw(canvas =>
    {
        const float Margin = 5;
        canvas.Translate(Margin, Margin);
        sprite.Paint(canvas, new SKSize(Size - 2 * Margin, Size - 2 * Margin));
    });

    private static SKBitmap Draw(Action<SKCanvas> paint)
    {
        SKBitmap picture = new(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul));
        using SKCanvas canvas = new(picture);
        paint(canvas);
        return picture;
    }

    private static void Enamel(SKCanvas canvas, Func<float, SKPath> shape, SKColor color, SKColor metal)
    {
        using SKPath rim = shape(4), groove = shape(11), face = shape(13);
        canvas.DropShadow(rim, Palette.Night.Fade(0.6f), 2, 2);
        canvas.Fill(rim, metal.Lighter(0.6f), metal, metal.Darker(0.5f));
        canvas.Fill(groove, Palette.Night);
        canvas.Fill(face, color.Lighter(0.12f), color.Darker(0.18f), color.Darker(0.55f));
        canvas.Save();
        canvas.ClipPath(face, antialias: true);
        canvas.Glow(Middle, Middle * 0.8f, Middle, color.Lighter(0.5f).Fade(0.55f));
        canvas.Restore();
        canvas.InnerShadow(face, Palette.Night.Fade(0.5f), 3, 3);
    }

    private static void Sign(SKCanvas canvas, MaterialIconKind sign, float share, SKColor ground)
    {
        float size = Size * share;
        using SKPath outline = Icons.Outline(sign.ToString(), new SKSize(size, size));
        canvas.Save();
        canvas.Translate((Size - size) / 2, (Size - size) / 2);
        canvas.DropShadow(outline, Palette.Night.Fade(0.8f), 3, 2);
        canvas.Stroke(outline, ground.Darker(0.75f), 5);
        canvas.Fill(outline, SKColors.White, Palette.Paper, Palette.Mix(Palette.Gleam, Palette.Brass, 0.45f));
        canvas.Restore();
    }

    private static SKPath Disc(float inset) => Shapes.Circle(Middle, Middle, Middle - inset);

    private static SKPath Plaque(float inset) => Shapes.Plaque(SKRect.Create(Size, Size).Inset(inset), 14);

    private static SKPath Tile(float inset) => Shapes.Polygon(
        new(inset, 34), new(34, inset), new(Size - 34, inset), new(Size - inset, 34),
        new(Size - inset, Size - 34), new(Size - 34, Size - inset), new(34, Size - inset), new(inset, Size - 34));

    private static SKPath Diamond(float inset) => Shapes.Diamond(Middle, Middle, Size - 2.4f * inset + 4, Size - 2.4f * inset + 4);
}
