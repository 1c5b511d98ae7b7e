namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>The colour a picture is multiplied with, running from its top edge to its bottom edge.</summary>
public readonly record struct Tint(Color Top, Color Bottom)
{
    public static readonly Tint None = Color.White;

    public static implicit operator Tint(Color color) => new(color, color);

    public static implicit operator Tint(SkiaSharp.SKColor color) => (Color)color;

    public static Tint Alpha(float alpha) => Color.White.WithAlpha(alpha);

    public static Tint operator *(Tint tint, Color color) => new(tint.Top * color, tint.Bottom * color);
}
