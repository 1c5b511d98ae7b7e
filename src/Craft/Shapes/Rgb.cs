using System.Globalization;

namespace Vellmarch.Craft.Shapes;

/// <summary>A colour with parts from 0 to 1.</summary>
public readonly record struct Rgb(float R, float G, float B)
{
    public static Rgb Hex(string code)
    {
        uint value = uint.Parse(code.TrimStart('#'), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return new Rgb((value >> 16 & 255) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f);
    }

    public Rgb Mix(Rgb other, float amount) => new(
        R + (other.R - R) * amount,
        G + (other.G - G) * amount,
        B + (other.B - B) * amount);

    /// <summary>Lighter the way sunlight does it: towards warm cream, not towards grey.</summary>
    public Rgb Lighter(float amount) => Mix(Palette.Sunlight, amount);

    /// <summary>Darker the way shade does it: towards plum, not towards black.</summary>
    public Rgb Darker(float amount) => Mix(new Rgb(R * 0.42f, G * 0.30f, B * 0.50f), amount);

    public static Rgb operator *(Rgb colour, float factor) => new(colour.R * factor, colour.G * factor, colour.B * factor);
}
