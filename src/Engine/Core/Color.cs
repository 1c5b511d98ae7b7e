using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Vellmarch.Engine;

/// <summary>A colour with its parts from 0 to 1. What is brighter than white stays so until it is drawn.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(1, 1, 1, 0);

    /// <summary>Reads "RRGGBB" or "RRGGBBAA"; null where the text is neither.</summary>
    public static Color? TryHex(ReadOnlySpan<char> text)
    {
        if (text.Length is not (6 or 8) || !uint.TryParse(text, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint value))
            return null;
        if (text.Length == 6)
            value = value << 8 | 0xff;
        return new Color((value >> 24) / 255f, (value >> 16 & 255) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f);
    }

    public static Color Hex(string text) => TryHex(text) ?? throw new FormatException($"'{text}' is not a colour.");

    public static Color Lerp(Color from, Color to, float amount) => new(
        from.R + (to.R - from.R) * amount, from.G + (to.G - from.G) * amount,
        from.B + (to.B - from.B) * amount, from.A + (to.A - from.A) * amount);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>Converts a colour of the painting library, whose parts are bytes.</summary>
    public static implicit operator Color(SKColor color) =>
        new(color.Red / 255f, color.Green / 255f, color.Blue / 255f, color.Alpha / 255f);

    public SKColor ToPixel() => new((byte)Part(R), (byte)Part(G), (byte)Part(B), (byte)Part(A));

    public Vector4 ToVector() => new(R, G, B, A);

    public override string ToString() =>
        $"{Part(R):X2}{Part(G):X2}{Part(B):X2}{Part(A):X2}";

    private static int Part(float value) => (int)MathF.Round(Math.Clamp(value, 0, 1) * 255);
}
