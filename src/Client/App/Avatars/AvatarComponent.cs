namespace Vellmarch.Client.App.Avatars;

/// <summary>A style in the list, shown on the player's own face.</summary>
public sealed class AvatarComponent : Slip
{
    private const float Side = 100;

    private static readonly Color OutOfReach = new(0.76f, 0.76f, 0.8f);

    private readonly MyUnitSprite itemContent;
    private readonly Label styleName;
    private readonly Ribbon usingHint;
    private readonly Sprite notOwnHint;

    public AvatarComponent()
    {
        (Width, Height) = (128, 146);
        Children.Add(new Well { Width = Side + 10, Height = Side + 4, Position = new Vector2(0, 14) });
        Children.Add(itemContent = new MyUnitSprite
        {
            IsSmallCard = true, Width = Side, Height = Side, Fit = PictureFit.Cover, Position = new Vector2(0, 14),
        });
        Children.Add(notOwnHint = new Sprite
        {
            Name = "locked", SpriteName = "icon.Lock", Color = Palette.Umber, Width = 26, Height = 26, Position = new Vector2(40, 48),
        });
        Children.Add(usingHint = new Ribbon { Name = "worn", Caption = "Avatar_InUse", Height = 22, Position = new Vector2(0, -26) });
        Children.Add(styleName = new Label { Style = Lettering.Label.In(Palette.Ink), Width = 118, Position = new Vector2(0, -55) });
    }

    /// <param name="look">The figure with this style.</param>
    public void Setup(AvatarStyleObject style, CharactorGen look, bool ownStyle, bool isUsed)
    {
        itemContent.Setup(look);
        if (!ownStyle)
            itemContent.SetColor(OutOfReach);
        styleName.Text = style.styleName ?? "";
        notOwnHint.SetShown(!ownStyle);
        usingHint.SetShown(isUsed);
    }
}
