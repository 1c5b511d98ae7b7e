using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Ui.Widgets;

/// <summary>
/// Shows units and goods, which are named by a word and an id, on the widgets that can carry their picture. Pictures that are not
/// in memory come a moment later.
/// </summary>
public static class GoodsPictures
{
    /// <summary>The icon of an item, a skill, a weapon or a currency.</summary>
    public static void ShowGoods(this Sprite? sprite, string type, int id)
    {
        if (sprite is null)
            return;
        type = type.ToLowerInvariant();
        IconType kind = MiscUtilities.GetIconTypeByString(type);
        LateAsset.Forget(sprite);
        (sprite.Atlas, sprite.SpriteName) = (null, kind == IconType.Invalid ? $"coin.{type}" : "");
        if (kind == IconType.Invalid || ExtIconsMap.GetEntry(kind, id) is not { atlasPath: { Length: > 0 } path, sprite: { } name })
            return;
        LateAsset.Show<SpriteAtlas>(sprite, path, atlas =>
        {
            (sprite.Atlas, sprite.SpriteName) = (atlas, atlas is null ? "" : name);
            if (atlas is not null && kind == IconType.Skill)
                Icons.CheckAndUpdateSprite(sprite, kind, "0");
        });
    }

    public static void ShowGoods(this Sprite? sprite, Goods goods) => sprite.ShowGoods(goods.Word, goods.Id);

    /// <summary>Shows the icon of goods on the metal of their rarity, or the face of a unit.</summary>
    /// <param name="count">The text in the corner; "" for none.</param>
    public static void ShowGoods(this GoodsFrame? card, Goods goods, string count = "") => card.ShowGoods(goods.Word, goods.Id, count);

    /// <summary>The same for goods, buffs and others that are named by a word.</summary>
    public static void ShowGoods(this GoodsFrame? card, string type, int id, string count = "")
    {
        if (card is null)
            return;
        bool isUnit = type.Equals("unit", StringComparison.OrdinalIgnoreCase);
        (card.Rarity, card.Count, card.Picture) = (ClientData.GetAnyRare(type, id), count, null);
        if (isUnit)
        {
            // Cells of lists may have shown an item before.
            card.SpriteName = "";
            ShowPhoto(card, id, owner: null, photo => card.Picture = photo);
        }
        else
        {
            ((Sprite)card).ShowGoods(type, id);
        }
    }

    /// <summary>Shows the face of a unit that can be another player's own figure.</summary>
    /// <param name="owner">The look of that player; null for the player's own units.</param>
    public static void ShowUnit(this GoodsFrame card, int unitID, AvatarObject? owner)
    {
        card.ShowGoods(Goods.Unit(unitID));
        if (owner is not null && UnitDataObject.IsMyMainUnit(unitID))
            ShowFigure(card, owner, photo => card.Picture = photo);
    }

    /// <summary>The face of a unit, in the border of its kind.</summary>
    /// <param name="owner">The look of the unit's player, which their own figure has; null for the player's own units.</param>
    public static void ShowFace(this PortraitCard? card, int unitID, AvatarObject? owner)
    {
        if (card is null)
            return;
        ShowPhoto(card, unitID, owner, card.TakePortrait);
        card.ShowIcon(IconType.Border, ClientData.GetUnitData(unitID)?.border ?? -1);
    }

    /// <summary>The face of a player's own figure, which is drawn when it is first seen.</summary>
    public static void ShowFigure(this PortraitCard card, AvatarObject player)
    {
        card.SpriteName = "";
        ShowFigure(card, player, card.TakePortrait);
    }

    /// <param name="owner">The look of the unit's player, which their own figure has; null for the player's own units.</param>
    public static void ShowPhoto(Component card, int unitID, AvatarObject? owner, Action<Texture?> show)
    {
        if (UnitDataObject.IsMyMainUnit(unitID))
        {
            ShowFigure(card, owner ?? UnitPhoto.OwnFigure(unitID), show);
        }
        else if (UnitPhoto.FileOf(unitID) is { } file)
        {
            LateAsset.Show(card, file, show);
        }
        else
        {
            LateAsset.Forget(card);
            show(null);
        }
    }

    private static void ShowFigure(Component card, AvatarObject player, Action<Texture?> show)
    {
        if (UnitPhoto.IsDrawn(player))
        {
            LateAsset.Forget(card);
            show(UnitPhoto.Of(player));
        }
        else
        {
            LateAsset.Show(card, new AssetLoad<Texture>(() => UnitPhoto.Of(player)), show);
        }
    }
}
