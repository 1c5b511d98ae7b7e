using SkiaSharp;

namespace Vellmarch.Skin;

/// <summary>All colours of the interface: lacquer and brass by lamplight, with paper to read on.</summary>
public static class Palette
{
    // Lacquer: bars, trays and everything that frames.
    public static readonly SKColor Night = Rgb(0x0D1D26);
    public static readonly SKColor Petrol = Rgb(0x16323E);
    public static readonly SKColor Teal = Rgb(0x25525F);
    public static readonly SKColor Tide = Rgb(0x3F818A);
    public static readonly SKColor Mist = Rgb(0xA9C9C6);

    // Paper: everything that is read.
    public static readonly SKColor Paper = Rgb(0xFFF9EA);
    public static readonly SKColor Cream = Rgb(0xF9EDD2);
    public static readonly SKColor Sand = Rgb(0xEBD8B0);
    public static readonly SKColor Wheat = Rgb(0xCBAC79);
    public static readonly SKColor Umber = Rgb(0x6E5034);
    public static readonly SKColor Ink = Rgb(0x3A2922);

    // Brass: rims, hairlines and titles.
    public static readonly SKColor Gleam = Rgb(0xFFF0C2);
    public static readonly SKColor Brass = Rgb(0xEDB854);
    public static readonly SKColor Bronze = Rgb(0xA86C2B);
    public static readonly SKColor Rust = Rgb(0x5E3A1C);

    // Enamel: what can be pressed, and what calls for attention.
    public static readonly SKColor Marigold = Rgb(0xF9AE38);
    public static readonly SKColor Coral = Rgb(0xEA5A4A);
    public static readonly SKColor Jade = Rgb(0x3FAE86);
    public static readonly SKColor Sky = Rgb(0x4C9DE6);

    // Inks: what is better and what is missing, written on paper. The enamel of the same colour is too pale for that.
    public static readonly SKColor Pine = Rgb(0x266556);
    public static readonly SKColor Brick = Rgb(0x91413B);

    // The sides of a battle.
    public static readonly SKColor Player = Rgb(0x3D93E8);
    public static readonly SKColor Guest = Rgb(0x43B77B);
    public static readonly SKColor Neutral = Rgb(0xD9B24C);
    public static readonly SKColor Enemy = Rgb(0xE24F3E);

    /// <summary>The names of the elements by their numbers.</summary>
    public static readonly IReadOnlyList<string> ElementNames = ["None", "Light", "Darkness", "Earth", "Water", "Fire", "Wind"];

    private static readonly SKColor[] Elements =
        [Rgb(0x9C958A), Rgb(0xF5C03C), Rgb(0x8D63C8), Rgb(0xB98346), Rgb(0x3E95E6), Rgb(0xEE5C3C), Rgb(0x4FC08F)];

    public static SKColor OfElement(int element) => Elements[element >= 0 && element < Elements.Length ? element : 0];

    /// <summary>The metal of a card's frame, for one to six stars.</summary>
    public static SKColor OfRarity(int stars) => stars switch
    {
        <= 1 => Rgb(0x93A0A4),
        2 => Rgb(0xCF8F62),
        3 => Rgb(0xBFD7E2),
        4 => Rgb(0xF1BE4B),
        5 => Rgb(0xF0718A),
        _ => Rgb(0x9D8BF5),
    };

    public static SKColor Lighter(this SKColor color, float amount) => Mix(color, SKColors.White.WithAlpha(color.Alpha), amount);

    public static SKColor Darker(this SKColor color, float amount) => Mix(color, Night.WithAlpha(color.Alpha), amount);

    public static SKColor Mix(SKColor a, SKColor b, float amount) => new(
        Mix(a.Red, b.Red, amount), Mix(a.Green, b.Green, amount), Mix(a.Blue, b.Blue, amount), Mix(a.Alpha, b.Alpha, amount));

    public static SKColor Fade(this SKColor color, float alpha) => color.WithAlpha((byte)(255 * Math.Clamp(alpha, 0, 1)));

    private static byte Mix(byte a, byte b, float amount) => (byte)(a + (b - a) * amount);

    private static SKColor Rgb(uint rgb) => new(0xFF000000 | rgb);
}
