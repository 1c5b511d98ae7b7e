using SkiaSharp;

namespace Vellmarch.Engine.Interface.Text;

/// <summary>
/// A character's shape, 1000 units to the em with y pointing down from the baseline. Its outline is made when it is first
/// drawn; setting a text only needs its width.
/// </summary>
public sealed class Glyph(float advance, Func<SKPath?> draw)
{
    public const float UnitsPerEm = 1000;

    private SKPath? outline;

    /// <summary>How far the next character stands to the right.</summary>
    public float Advance => advance;

    public SKPath Outline => outline ??= draw() ?? new SKPath();
}

/// <summary>A set of character shapes.</summary>
public interface IFace
{
    /// <summary>Height of the capitals in em, by which lines are centred.</summary>
    float CapHeight { get; }

    /// <summary>The character's shape, or null where the face lacks it.</summary>
    Glyph? Find(int codePoint);

    /// <summary>Correction of the gap between two characters, in em.</summary>
    float Kerning(int left, int right);
}
