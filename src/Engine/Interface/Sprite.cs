using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Interface;

/// <summary>A picture from an atlas, by name. Without a name it shows nothing.</summary>
public class Sprite : Widget
{
    /// <summary>Where the sprite comes from; the game's own look unless another atlas is given.</summary>
    public SpriteAtlas? Atlas { get; set => Change(ref field, value); }

    public string SpriteName { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>Whether the atlas has a sprite of the name.</summary>
    public bool IsValid => Source.Has(SpriteName);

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
        if (sprite.Length == 0)
            return;
        Box box = Box;
        int before = pen.Count;
        pen.Sprite(Source, sprite, box, tint);
        if (IsMirrored || IsUpsideDown)
            pen.Mirror(before, box, IsMirrored, IsUpsideDown);
    }
}
