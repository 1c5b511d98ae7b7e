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
    private SpriteAtlas? atlas;
    private string name = "";
    private float fill = 1;
    private FillFrom fillFrom;
    private bool mirrored, flipped;

    /// <summary>Where the sprite comes from; the game's own look unless another atlas is given.</summary>
    public SpriteAtlas? Atlas
    {
        get => atlas;
        set => Change(ref atlas, value);
    }

    public string SpriteName
    {
        get => name;
        set => Change(ref name, value ?? "");
    }

    /// <summary>Whether the atlas has a sprite of the name.</summary>
    public bool IsValid => Source.Has(name);

    /// <summary>How much of it is seen, from 0 to 1.</summary>
    public float Fill
    {
        get => fill;
        set => Change(ref fill, Math.Clamp(value, 0, 1));
    }

    public FillFrom FillFrom
    {
        get => fillFrom;
        set => Change(ref fillFrom, value);
    }

    /// <summary>Swaps left and right.</summary>
    public bool IsMirrored
    {
        get => mirrored;
        set => Change(ref mirrored, value);
    }

    /// <summary>Swaps top and bottom.</summary>
    public bool IsUpsideDown
    {
        get => flipped;
        set => Change(ref flipped, value);
    }

    /// <summary>Takes over the size that the sprite was drawn at, if it has one.</summary>
    public void TakeSpriteSize()
    {
        if (Source.Find(name)?.Size is { IsEmpty: false } size)
            (Width, Height) = (size.Width, size.Height);
    }

    protected SpriteAtlas Source => atlas ?? SpriteAtlas.Skin;

    protected internal override void Paint(Ui ui) => Show(ui, name, Color);

    /// <summary>Draws one of the atlas's sprites over the whole area.</summary>
    protected void Show(Ui ui, string sprite, Tint tint)
    {
        if (sprite.Length == 0 || fill <= 0)
            return;
        Box box = Box;
        ui.PushClip(fillFrom switch
        {
            _ when fill >= 1 => box.Inset(-1000),
            FillFrom.Left => box.TakeLeft(box.Width * fill),
            FillFrom.Right => box.TakeRight(box.Width * fill),
            FillFrom.Bottom => box.TakeBottom(box.Height * fill),
            _ => box.TakeTop(box.Height * fill),
        });
        int before = ui.Count;
        ui.Sprite(Source, sprite, box, tint);
        ui.PopClip();
        if (mirrored || flipped)
            ui.Mirror(before, box, mirrored, flipped);
    }
}
