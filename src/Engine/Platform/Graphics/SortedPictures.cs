using Raylib_cs;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>
/// What drivers without a graphics card have sorted for the last pictures, which they draw piece by piece: up to 40 MB after a rich scene.
/// They keep it until they sort another picture in the same place, and take the next place only while the former ones are busy.
/// </summary>
internal static class SortedPictures
{
    /// <summary>Places that a frame of the game takes at most. More would be made anew.</summary>
    private const int Places = 24;

    /// <summary>The size and the number of layers that keep the driver busy for some hundredths of a second.</summary>
    private const int Size = 1024, Layers = 40;

    /// <summary>Keeps the driver busy for a moment, and lets it sort an empty picture in every place.</summary>
    public static void Forget()
    {
        using RenderTarget busy = new(Size, Size, withDepth: false), one = new(8, 8, withDepth: false), other = new(8, 8, withDepth: false);
        busy.Begin();
        // Layers that cover all below them would be drawn alone.
        Gpu.SetBlend(Blend.Premultiplied);
        for (int i = 0; i < Layers; i++)
            Raylib.DrawRectangle(0, 0, 4 * Size, 4 * Size, new Raylib_cs.Color(0, 0, 0, 1));
        Rlgl.DrawRenderBatchActive();
        busy.End();
        for (int i = 0; i < Places; i++)
        {
            RenderTarget next = i % 2 == 0 ? one : other;
            next.Begin();
            RenderTarget.Clear(Color.Black);
            next.End();
        }
    }
}
