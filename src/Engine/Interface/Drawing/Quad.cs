using SkiaSharp;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>A part of a texture as a widget shows it: in pixels from the widget's upper left corner, y pointing down.</summary>
/// <param name="Source">In shares of the texture.</param>
/// <param name="IsExact">Whether each of its pixels is one of the texture's, so that nothing has to be mixed.</param>
internal readonly record struct Quad(Texture Texture, PixelRect Target, PixelRect Source, SKColor Top, SKColor Bottom, bool IsExact)
{
    /// <summary>The part inside a rectangle that lies upright to it.</summary>
    public Quad Cut(PixelRect clip)
    {
        PixelRect visible = Target.Intersect(clip);
        float scaleX = Source.Width / Target.Width, scaleY = Source.Height / Target.Height;
        return this with
        {
            Target = visible,
            Source = new PixelRect(
                Source.Left + (visible.Left - Target.Left) * scaleX, Source.Top + (visible.Top - Target.Top) * scaleY,
                Source.Right - (Target.Right - visible.Right) * scaleX, Source.Bottom - (Target.Bottom - visible.Bottom) * scaleY),
        };
    }
}
