using SkiaSharp;

namespace Vellmarch.Skin.Scenery;

/// <summary>
/// The light of a time of day: the sky from top to horizon, the haze that far land fades into, and the colours
/// of the light in the sun and in the shade.
/// </summary>
public sealed record Hour(SKColor[] Sky, SKColor Haze, SKColor Sun, SKColor Shade, float SunX, float SunHeight, bool HasLamps)
{
    private const float Exposure = 1.18f;

    public static readonly Hour Dusk = new(
        [new(0xFF102B42), new(0xFF23596F), new(0xFF6F9C9C), new(0xFFF3AE83), new(0xFFFFD596)],
        new(0xFFEBA584), new(0xFFFFDDA6), new(0xFF55608F), 0.66f, 0.10f, true);

    public static readonly Hour Morning = new(
        [new(0xFF3F95B5), new(0xFF7CC3CB), new(0xFFC4E4CF), new(0xFFFBEBC4), new(0xFFFFF3D6)],
        new(0xFFDDE8C8), new(0xFFFFF3CC), new(0xFF86B4C0), 0.615f, 0.215f, false);

    /// <summary>The colour of a surface that the sun strikes with the given strength, seen through the haze.</summary>
    public SKColor Light(SKColor color, float strength, float haze)
    {
        SKColor light = Palette.Mix(Shade, Sun, Math.Clamp(strength, 0, 1));
        SKColor lit = new(
            Multiply(color.Red, light.Red), Multiply(color.Green, light.Green), Multiply(color.Blue, light.Blue), color.Alpha);
        return Palette.Mix(lit, Haze, haze);
    }

    private static byte Multiply(byte color, byte light) => (byte)Math.Min(255, color * light / 255f * Exposure);
}
