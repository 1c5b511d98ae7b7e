namespace Vellmarch.Shared.Tables;

/// <summary>Kinds of icons that the table knows.</summary>
public enum IconType
{
    Item = 0,
    Skill = 1,
    Buff = 2,
    Weapon = 3,
    Misc = 4,
    Achievement = 5,
    Building = 6,
    ArenaButton = 7,
    UnitChange = 8,
    UnitChangeStatus = 9,
    Sympathy = 10,
    Corps = 11,
    LegionFormation = 12,
    Biller = 13,
    Border = 14,
    UnitExtraTag = 15,
    LegionTrap = 16,
    WeaponEmbedSlot = 17,
    WeaponEmbedSlotBig = 18,
    JewelryColor = 19,
    JewelryColorBig = 20,
    Invalid = 21,
}

/// <summary>StaticData/ExtIcons.txt: the atlas and sprite of an icon by its kind and id.</summary>
public sealed class ExtIconsMap
{
    public Entry[]? skillIcons { get; set; }
    public Entry[]? itemIcons { get; set; }
    public Entry[]? arenaButtonIcons { get; set; }
    public Entry[]? buffIcons { get; set; }

    /// <summary>Not used.</summary>
    public Entry[]? weaponIcons { get; set; }

    public Entry[]? miscIcons { get; set; }
    public Entry[]? achievementIcons { get; set; }
    public Entry[]? buildingIcons { get; set; }
    public Entry[]? legionFormationIcons { get; set; }
    public Entry[]? corpsIcons { get; set; }
    public Entry[]? unitChangeStatusIcons { get; set; }
    public Entry[]? unitChangeIcons { get; set; }
    public Entry[]? sympathyIcons { get; set; }
    public Entry[]? billerIcons { get; set; }
    public Entry[]? borderIcons { get; set; }
    public Entry[]? unitExtraTagIcons { get; set; }
    public Entry[]? trapIcons { get; set; }
    public Entry[]? weaponEmbedSlotIcons { get; set; }
    public Entry[]? weaponEmbedBigSlotIcons { get; set; }
    public Entry[]? jewelryColorIcons { get; set; }
    public Entry[]? jewelryColorBigIcons { get; set; }

    public sealed class Entry
    {
        public int id { get; set; }
        public string? atlasPath { get; set; }
        public string? sprite { get; set; }
    }

    /// <summary>The icons of a kind. Those of weapons are in their designs.</summary>
    public Entry[]? GetEntries(IconType type) => type switch
    {
        IconType.Item => itemIcons,
        IconType.Skill => skillIcons,
        IconType.Buff => buffIcons,
        IconType.Misc => miscIcons,
        IconType.Achievement => achievementIcons,
        IconType.Building => buildingIcons,
        IconType.ArenaButton => arenaButtonIcons,
        IconType.UnitChange => unitChangeIcons,
        IconType.UnitChangeStatus => unitChangeStatusIcons,
        IconType.Sympathy => sympathyIcons,
        IconType.Corps => corpsIcons,
        IconType.LegionFormation => legionFormationIcons,
        IconType.Biller => billerIcons,
        IconType.Border => borderIcons,
        IconType.UnitExtraTag => unitExtraTagIcons,
        IconType.LegionTrap => trapIcons,
        IconType.WeaponEmbedSlot => weaponEmbedSlotIcons,
        IconType.WeaponEmbedSlotBig => weaponEmbedBigSlotIcons,
        IconType.JewelryColor => jewelryColorIcons,
        IconType.JewelryColorBig => jewelryColorBigIcons,
        _ => null,
    };
}
