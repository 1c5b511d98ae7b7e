using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Skin.Widgets;

/// <summary>Light that swells and a ring that runs out: the beginning of every moment of success.</summary>
public class Flare : Widget
{
    private const float RingTime = 0.7f, FlashTime = 1.1f;

    private readonly Sprite light, ring;

    public Flare()
    {
        light = new Sprite { SpriteName = "glow", Parent = Object };
        ring = new Sprite { SpriteName = "ripple", Parent = Object };
        (Width, Height) = (620, 620);
    }

    public void Play(SkiaSharp.SKColor color)
    {
        (light.Color, ring.Color) = (color, color.Lighter(0.5f));
        (light.Alpha, light.Scale, ring.Alpha, ring.Scale) = (0, 0.5f, 1, 0.25f);
        light.FadeTo(0.8f, 2 * Motion.Value);
        light.ScaleTo(1, RingTime).With(Ease.OutExpo);
        ring.ScaleTo(1.4f, RingTime).With(Ease.OutCubic);
        ring.FadeTo(0, RingTime);
    }

    /// <summary>Plays it and lets it go out, on pages where nothing else follows.</summary>
    public void Flash(SkiaSharp.SKColor color)
    {
        this.Show();
        Alpha = 1;
        Play(color);
        this.FadeTo(0, FlashTime).With(Ease.InCubic).Then(this.Hide);
    }

    protected override void Arrange()
    {
        if (ring is null)
            return;
        (light.Size, ring.Size) = (Size, Size * 0.65f);
        (light.Position, ring.Position) = (Box.Center, Box.Center);
    }
}
