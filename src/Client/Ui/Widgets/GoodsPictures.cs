using Vellmarch.Client.Data;
using Vellmarch.Client.Models;
using Vellmarch.Client.Storage;
using Vellmarch.Engine.Interface;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Ui.Widgets;

/// <summary>Shows goods, which are named by a word and an id, on the widgets that can carry their picture.</summary>
public static class GoodsPictures
{
    /// <summary>The icon of an item, a skill, a weapon or a currency.</summary>
    public static void ShowGoods(this Sprite? sprite, string type, int id)
    {
        if (sprite is null)
            return;
        type = type.ToLowerInvariant();
        IconType kind = MiscUtilities.GetIconTypeByString(type);
        if (kind == IconType.Invalid)
        {
            (sprite.Atlas, sprite.SpriteName) = (null, $"coin.{type}");
            return;
        }
        ExtIconsMap.Entry? icon = ExtIconsMap.GetEntry(kind, id);
        (sprite.Atlas, sprite.SpriteName) = (icon?.atlasPath is { Length: > 0 } path ? FileManager.LoadIcon(path) : null, icon?.sprite ?? "");
        if (kind == IconType.Skill)
            Icons.CheckAndUpdateSprite(sprite, kind, "0");
    }

    /// <summary>The same on the metal of its rarity; a unit shows its face.</summary>
    /// <param name="count">Stands in the corner; "" for nothing.</param>
    public static void ShowGoods(this ItemCard? card, string type, int id, string count = "")
    {
        if (card is null)
            return;
        bool isUnit = type.Equals("unit", StringComparison.OrdinalIgnoreCase);
        card.Rarity = ClientData.GetAnyRare(type, id);
        card.Count = count;
        card.Picture = isUnit ? UnitPhoto.Of(id) : null;
        if (!isUnit)
            ((Sprite)card).ShowGoods(type, id);
    }
}
