using SkiaSharp;
using Vellmarch.Engine.Platform;
using Vellmarch.Engine.Platform.Graphics;

namespace Vellmarch.Tests.Skin.Gallery;

/// <summary>A test that needs a window; it is skipped on machines without a screen.</summary>
internal sealed class ScreenFactAttribute : FactAttribute
{
    public ScreenFactAttribute()
    {
        if (!VirtualScreen.HasRealScreen && !VirtualScreen.CanStart)
            Skip = "There is neither a screen nor Xvfb.";
    }
}

/// <summary>Opens a small hidden window and saves pictures of the interface at any size.</summary>
internal sealed class Photographer : IDisposable
{
    private readonly VirtualScreen? screen = VirtualScreen.HasRealScreen ? null : VirtualScreen.Start(640, 480);
    private readonly NativeWindow window;
    private readonly InterfaceRenderer renderer;

    public Photographer()
    {
        window = new NativeWindow("Vellmarch", 64, 64, hidden: true);
        renderer = new InterfaceRenderer();
        window.PaintInterface = renderer.Draw;
    }

    public SKBitmap Take(int width, int height)
    {
        Screen.Resize(width, height);
        // Widgets that changed their size are redrawn sharply once they rest, and large scenes are drawn by other threads.
        for (int i = 0; i < 6; i++)
        {
            Loop.Step(0.1f);
            BackgroundWork.AwaitAll(TimeSpan.FromSeconds(10));
        }
        using RenderTarget target = new(width, height, withDepth: false);
        target.Begin();
        RenderTarget.Clear(Color.Black);
        renderer.Draw();
        byte[] pixels = target.Read();
        target.End();
        // Render targets store their lowest row first.
        SKBitmap picture = new(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        for (int row = 0; row < height; row++)
            pixels.AsSpan(row * width * 4, width * 4).CopyTo(picture.GetPixelSpan()[((height - 1 - row) * width * 4)..]);
        return picture;
    }

    public void Dispose()
    {
        renderer.Dispose();
        window.Dispose();
        screen?.Dispose();
    }
}
