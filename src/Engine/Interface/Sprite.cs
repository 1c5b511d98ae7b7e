using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Interface;

/// <summary>Which part of a sprite is seen when it is filled only partly.</summary>
public enum FillFrom
{
    Left,
    Right,
    Bottom,
    Top,
}

/// <summary>A picture from an atlas, by name. Without a name it shows nothing.</summary>
public class Sprite : Widget
{
    /// <summary>Where the sprite comes from; the game's own look unless another atlas is given.</summary>
    public SpriteAtlas? Atlas { get; set => Change(ref field, value); }

    public string SpriteName { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>Whether the atlas has a sprite of the name.</summary>
    public bool IsValid => Source.Has(SpriteName);

    /// <summary>How much of it is seen, from 0 to 1.</summary>
    public float Fill { get; set => Change(ref field, Math.Clamp(value, 0, 1)); } = 1;

    public FillFrom FillFrom { get; set => Change(ref field, value); }

    /// <summary>Swaps left and right.</summary>
    public bool IsMirrored { get; set => Change(ref field, value); }

    /// <summary>Swaps top and bottom.</summary>
    public bool IsUpsideDown { get; set => Change(ref field, value); }

    /// <summary>Takes over the size that the sprite was drawn at, if it has one.</summary>
    public void TakeSpriteSize()
    {
        if (Source.Find(SpriteName)?.Size is { IsEmpty: false } size)
            (Width, Height) = (size.Width, size.Height);
    }

    protected SpriteAtlas Source => Atlas ?? SpriteAtlas.Skin;

    protected internal override void Paint(Pen pen) => Show(pen, SpriteName, Color);

    /// <summary>Draws one of the atlas's sprites over the whole area.</summary>
    protected void Show(Pen pen, string sprite, Tint tint)
    {
        if (sprite.Length == 0 || Fill <= 0)
            return;
        Box box = Box;
        pen.PushClip(FillFrom switch
        {
            _ when Fill >= 1 => box.Inset(-1000),
            FillFrom.Left => box.TakeLeft(box.Width * Fill),
            FillFrom.Right => box.TakeRight(box.Width * Fill),
            FillFrom.Bottom => box.TakeBottom(box.Height * Fill),
            _ => box.TakeTop(box.Height * Fill),
        });
        int before = pen.Count;
        pen.Sprite(Source, sprite, box, tint);
        pen.PopClip();
        if (IsMirrored || IsUpsideDown)
            pen.Mirror(before, box, IsMirrored, IsUpsideDown);
    }
}
