namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>Pixels that still have to reach the graphics memory, four bytes each, row by row from the top.</summary>
internal readonly record struct PixelPatch(int X, int Y, int Width, int Height, byte[] Pixels);

/// <summary>One texture that many pictures share.</summary>
internal sealed class PicturePage(int width, int height)
{
    /// <summary>When anything on it was last part of a picture.</summary>
    public double ShownAt { get; set; } = Clock.RealTime;

    public Texture Texture { get; } = new("interface page", width, height);

    public PageRoom Room { get; } = new(width, height);

    /// <summary>What has been painted since the page was last drawn from.</summary>
    public Queue<PixelPatch> Pending { get; } = new();
}
