using Raylib_cs;
using SkiaSharp;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Platform.Graphics;

namespace Vellmarch.Tests.Engine.Interface.Gallery;

/// <summary>Opens a small window nobody sees and saves pictures of the interface at any size.</summary>
internal sealed class Photographer : IDisposable
{
    private readonly InterfaceRenderer renderer;

    public Photographer()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.SetConfigFlags(ConfigFlags.HiddenWindow);
        Raylib.InitWindow(64, 64, "Vellmarch");
        renderer = new InterfaceRenderer();
    }

    public void Save(string file, int width, int height)
    {
        Screen.Resize(width, height);
        for (int i = 0; i < 3; i++)
            Loop.Step(0.1f);
        using RenderTarget target = new(width, height, withDepth: false);
        target.Begin();
        RenderTarget.Clear(Vellmarch.Engine.Color.Black);
        renderer.Draw();
        byte[] pixels = target.Read();
        target.End();
        // Pictures that were drawn into have their lowest row first.
        using SKBitmap picture = new(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        for (int row = 0; row < height; row++)
            pixels.AsSpan(row * width * 4, width * 4).CopyTo(picture.GetPixelSpan()[((height - 1 - row) * width * 4)..]);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        using FileStream stream = File.Create(file);
        picture.Encode(stream, SKEncodedImageFormat.Png, 100);
    }

    public void Dispose()
    {
        renderer.Dispose();
        Raylib.CloseWindow();
    }
}
