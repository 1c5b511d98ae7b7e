using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>Finds icons by what they stand for.</summary>
public static class Icons
{
    private const string SkillSigns = "extatlas0/SkillIcon0";
    private const string DefaultSkills = "extatlas0/DefaultIcon0";
    private const string DefaultBuffs = "extatlas0/buff0";
    private const string PlainBuff = "26";

    extension(ExtIconsMap)
    {
        /// <summary>
        /// The atlas and the sprite of an icon; null where there is none. Weapons have theirs in their designs, and skills one with their
        /// number if their table names a sign.
        /// </summary>
        public static ExtIconsMap.Entry? GetEntry(IconType type, int id)
        {
            if (type != IconType.Weapon)
            {
                return ClientData.Tables.extIconsMap?.GetEntries(type)?.FirstOrDefault(icon => icon.id == id)
                    ?? (type == IconType.Skill && ClientData.Tables.World.Find<SkillDataObject>(id)?.sign is not null
                        ? new ExtIconsMap.Entry { id = id, atlasPath = SkillSigns, sprite = $"{id}" }
                        : null);
            }
            WeaponDesignData? weapon = ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(id);
            return new ExtIconsMap.Entry { id = id, atlasPath = weapon?.icon_atlas ?? "", sprite = weapon?.icon ?? "" };
        }

        public static bool GetPathAndName(IconType type, int id, out string? path, out string? sprite)
        {
            ExtIconsMap.Entry? icon = ExtIconsMap.GetEntry(type, id);
            (path, sprite) = (icon?.atlasPath, icon?.sprite);
            return icon is not null;
        }

        /// <summary>An icon that can be shown: its atlas and its name there. Null if the table or the atlas lacks it.</summary>
        public static (SpriteAtlas Atlas, string Name)? GetSprite(IconType type, int id) =>
            ExtIconsMap.GetPathAndName(type, id, out string? path, out string? name)
            && FileManager.LoadIcon(path ?? "") is { } atlas && atlas.Has(name) ? (atlas, name!) : null;
    }

    /// <summary>Shows an icon of the table on a sprite, and nothing if there is none.</summary>
    public static void ShowIcon(this Sprite sprite, IconType type, int id) =>
        (sprite.Atlas, sprite.SpriteName) = ExtIconsMap.GetSprite(type, id) ?? default;

    /// <summary>The icons that stand in for missing ones; null for kinds that have none.</summary>
    public static SpriteAtlas? GetDefaultAtlas(IconType type) => type switch
    {
        IconType.Skill => FileManager.LoadIcon(DefaultSkills),
        IconType.Buff => FileManager.LoadIcon(DefaultBuffs),
        _ => null,
    };

    /// <summary>Sets the default icon of the kind on a sprite that shows none.</summary>
    public static Sprite CheckAndUpdateSprite(Sprite sprite, IconType type, string defaultName)
    {
        if (sprite.IsValid)
            return sprite;
        sprite.Atlas = GetDefaultAtlas(type);
        sprite.SpriteName = defaultName;
        if (type == IconType.Buff && !sprite.IsValid)
            sprite.SpriteName = PlainBuff;
        return sprite;
    }
}
