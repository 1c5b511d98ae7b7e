using SkiaSharp;

namespace Vellmarch.Skin.Painting;

/// <summary>The few ways in which all sprites are shaded. Light always falls from above.</summary>
public static class Brushes
{
    public static void Fill(this SKCanvas canvas, SKPath shape, SKColor color)
    {
        using SKPaint paint = new() { Color = color, IsAntialias = true };
        canvas.DrawPath(shape, paint);
    }

    /// <summary>Fills with colours running evenly from the top of the shape to its bottom.</summary>
    public static void Fill(this SKCanvas canvas, SKPath shape, params SKColor[] colors)
    {
        using SKPaint paint = new() { Shader = Downwards(shape.Bounds, colors), IsAntialias = true };
        canvas.DrawPath(shape, paint);
    }

    /// <summary>A round light or shade, strongest in its middle.</summary>
    public static void Glow(this SKCanvas canvas, float x, float y, float radius, SKColor color)
    {
        using SKPaint paint = new()
        {
            Shader = SKShader.CreateRadialGradient(
                new SKPoint(x, y), radius, [color, color.WithAlpha((byte)(color.Alpha * 0.35f)), color.WithAlpha(0)], [0, 0.45f, 1],
                SKShaderTileMode.Clamp),
        };
        canvas.DrawRect(x - radius, y - radius, 2 * radius, 2 * radius, paint);
    }

    public static void Stroke(this SKCanvas canvas, SKPath shape, SKColor color, float width)
    {
        using SKPaint paint = Pen(width);
        paint.Color = color;
        canvas.DrawPath(shape, paint);
    }

    public static void Stroke(this SKCanvas canvas, SKPath shape, float width, params SKColor[] colors)
    {
        using SKPaint paint = Pen(width);
        paint.Shader = Downwards(shape.Bounds, colors);
        canvas.DrawPath(shape, paint);
    }

    /// <summary>The shadow that a shape throws on what lies below it.</summary>
    public static void DropShadow(this SKCanvas canvas, SKPath shape, SKColor color, float down, float blur)
    {
        using SKPaint paint = new() { Color = color, IsAntialias = true, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) };
        canvas.Save();
        canvas.Translate(0, down);
        canvas.DrawPath(shape, paint);
        canvas.Restore();
    }

    /// <summary>Shades the inside along the edge; positive <paramref name="down"/> shades the top, negative the bottom.</summary>
    public static void InnerShadow(this SKCanvas canvas, SKPath shape, SKColor color, float down, float blur)
    {
        using SKPathBuilder hole = new(shape) { FillType = SKPathFillType.EvenOdd };
        SKRect around = shape.Bounds;
        around.Inflate(60, 60);
        hole.AddRect(around, SKPathDirection.Clockwise);
        using SKPath outside = hole.Detach();

        canvas.Save();
        canvas.ClipPath(shape, antialias: true);
        canvas.DropShadow(outside, color, down, blur);
        canvas.Restore();
    }

    private static SKPaint Pen(float width) => new()
    {
        Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round,
        IsAntialias = true,
    };

    private static SKShader Downwards(SKRect area, SKColor[] colors) =>
        SKShader.CreateLinearGradient(new SKPoint(0, area.Top), new SKPoint(0, area.Bottom), colors, null, SKShaderTileMode.Clamp);
}
