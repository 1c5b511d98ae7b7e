using System.Numerics;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Interface;

/// <summary>How a texture fills a picture of another shape.</summary>
public enum PictureFit
{
    Stretch,

    /// <summary>Covers the whole area; what stands out is cut off.</summary>
    Cover,

    /// <summary>Is seen whole, with room left on two sides.</summary>
    Inside,
}

/// <summary>Shows a texture: one that was loaded, a download that comes later, or what a camera sees.</summary>
public class Picture : Widget
{
    private Texture? texture;
    private PictureFit fit;
    private Vector2 scroll;
    private Box part = new(0, 0, 1, 1);

    /// <summary>Null while there is nothing to show.</summary>
    public Texture? Texture
    {
        get => texture;
        set => Change(ref texture, value);
    }

    public PictureFit Fit
    {
        get => fit;
        set => Change(ref fit, value);
    }

    /// <summary>The part of the texture that is seen, in shares counted from its lower left. Beyond its edges it begins anew.</summary>
    public Box Part
    {
        get => part;
        set => Change(ref part, value);
    }

    /// <summary>How far the seen part runs on in each second, in shares of the texture.</summary>
    public Vector2 Scrolling
    {
        get => scroll;
        set => Change(ref scroll, value);
    }

    /// <summary>Takes over the size that the texture has in pixels.</summary>
    public void TakeTextureSize()
    {
        if (texture != null)
            Size = new Vector2(texture.Width, texture.Height);
    }

    protected override void OnUpdate()
    {
        if (scroll != Vector2.Zero)
            Part = part with { Left = (part.Left + scroll.X * Clock.Delta) % 1, Bottom = (part.Bottom + scroll.Y * Clock.Delta) % 1 };
    }

    protected internal override void Paint(Ui ui)
    {
        if (texture is null || !texture)
            return;
        Box box = Box, seen = part;
        float shape = texture.Width * seen.Width / (texture.Height * seen.Height), ownShape = box.Width / box.Height;
        if (fit == PictureFit.Cover)
            seen = shape > ownShape
                ? Box.At(seen.Center, seen.Width * ownShape / shape, seen.Height)
                : Box.At(seen.Center, seen.Width, seen.Height * shape / ownShape);
        else if (fit == PictureFit.Inside)
            box = shape > ownShape ? Box.At(box.Center, box.Width, box.Width / shape) : Box.At(box.Center, box.Height * shape, box.Height);
        ui.Texture(texture, box, new PixelRect(seen.Left, 1 - seen.Top, seen.Right, 1 - seen.Bottom), Color);
    }
}
