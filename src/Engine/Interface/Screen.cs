using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// Fits the 1280 x 720 units of the layout into the window. The origin is the middle of the window and y points up; wider
/// or taller windows show more around the same layout.
/// </summary>
public static class Screen
{
    public const float LayoutWidth = 1280;
    public const float LayoutHeight = 720;

    static Screen() => Loop.AddReset(static () =>
    {
        Resized = null;
        Resize((int)LayoutWidth, (int)LayoutHeight);
    });

    public static int PixelWidth { get; private set; } = (int)LayoutWidth;

    public static int PixelHeight { get; private set; } = (int)LayoutHeight;

    /// <summary>Pixels per unit.</summary>
    public static float Scale { get; private set; } = 1;

    /// <summary>Everything the window shows.</summary>
    public static Box Visible => Box.At(0, 0, PixelWidth / Scale, PixelHeight / Scale);

    /// <summary>Where pages lay out their parts: as wide as the layout and as high as the window allows.</summary>
    public static Box Page => Box.At(0, 0, LayoutWidth, PixelHeight / Scale);

    /// <summary>Called after the window has changed its size.</summary>
    public static event Action? Resized;

    /// <summary>Takes the window's size in pixels; called by the window.</summary>
    public static void Resize(int width, int height)
    {
        (width, height) = (Math.Max(width, 1), Math.Max(height, 1));
        if ((width, height) == (PixelWidth, PixelHeight))
            return;
        (PixelWidth, PixelHeight) = (width, height);
        Scale = Math.Min(width / LayoutWidth, height / LayoutHeight);
        Text.Reading.Fit(Scale);
        Guarded.Tell("The new size of the window could not be handled", Resized, static listener => listener());
    }

    /// <summary>Pixels count from the upper left corner of the window.</summary>
    public static Vector2 ToPixels(Vector2 point) => new(PixelWidth / 2f + point.X * Scale, PixelHeight / 2f - point.Y * Scale);

    public static Vector2 ToUnits(Vector2 pixel) => new((pixel.X - PixelWidth / 2f) / Scale, (PixelHeight / 2f - pixel.Y) / Scale);
}
