using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Interface;

/// <summary>How a texture fills a picture of another shape.</summary>
public enum PictureFit
{
    Stretch,

    /// <summary>Covers the whole area; what stands out is cut off.</summary>
    Cover,

    /// <summary>Is seen whole, held by the widget's pivot, with room left on one side or two.</summary>
    Inside,
}

/// <summary>Shows a texture: one that was loaded, a download that comes later, or what a camera sees.</summary>
public class Picture : Widget
{
    /// <summary>Null while there is nothing to show.</summary>
    public Texture? Texture { get; set => Change(ref field, value); }

    public PictureFit Fit { get; set => Change(ref field, value); }

    /// <summary>The part of the texture that is seen, in shares counted from its lower left. Beyond its edges it begins anew.</summary>
    public Box Part { get; set => Change(ref field, value); } = new(0, 0, 1, 1);

    /// <summary>How wide the part at the left and at the right is in which the picture fades out.</summary>
    public float Fading { get; set => Change(ref field, value); }

    protected internal override void Paint(Pen pen)
    {
        if (Texture is null || !Texture)
            return;
        Box box = Box, seen = Part;
        float shape = Texture.Width * seen.Width / (Texture.Height * seen.Height), ownShape = box.Width / box.Height;
        if (Fit == PictureFit.Cover)
            seen = shape > ownShape
                ? Box.At(seen.Center, seen.Width * ownShape / shape, seen.Height)
                : Box.At(seen.Center, seen.Width, seen.Height * shape / ownShape);
        else if (Fit == PictureFit.Inside)
            box = shape > ownShape ? Pivot.BoxOf(box.Width, box.Width / shape) : Pivot.BoxOf(box.Height * shape, box.Height);
        PixelRect part = new(seen.Left, 1 - seen.Top, seen.Right, 1 - seen.Bottom);
        if (Fading > 0)
            pen.Texture(Texture, box, part, Color, Fading);
        else
            pen.Texture(Texture, box, part, Color);
    }
}
