using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Tables;

/// <summary>Kinds of items with an effect in the rules; others are only kept in the backpack.</summary>
public enum ItemType
{
    LimitBreakKey = 1,
    Theme = 2,
    ArenaPlays = 5,

    /// <summary>Spent by transformations and natural skills on the map.</summary>
    Battle = 6,

    Talent = 8,
    TalentReset = 9,
    TalentClear = 10,
    LegionPoints = 19,
    Legion = 20,
    Quest = 22,
    ProfileTheme = 25,
}

/// <summary>The effect of using an item.</summary>
public enum ItemEffect
{
    /// <summary>No effect by itself: it is spent on a stage, or as a price.</summary>
    None,

    Opens,
    BreaksLimit,
    BringsTheme,
    BringsTalentPoints,
    GivesTalentsBack,
    ClearsTalents,
    BringsArenaRounds,
    BringsLegionPoints,
    EncouragesLegion,
    BringsActionPoints,
    TeachesUnit,
    ImprovesSkill,
    TunesUnit,
}

/// <summary>A row of StaticData/Item.txt.</summary>
public sealed class ItemDataObject
{
    /// <summary>The packed lunch, for which the company plays a battle by itself.</summary>
    public const int AutoPlay = 9;

    /// <summary>The ink that can be bought. The coloured ones are only found.</summary>
    public const int PlainInk = 17;

    private const int LastDrop = 2, FirstBook = 14, LastBook = 16, FirstInk = 3, LastInk = 8, HighestRarity = 5, LastElement = 6;

    public int id { get; set; }
    public string? name { get; set; }

    /// <summary>An <see cref="ItemType"/>, or the type that marks jewels.</summary>
    public int type { get; set; }

    public int rare { get; set; }

    /// <summary>The experience that the item gives; for talent items the branch.</summary>
    public int basicValue { get; set; }

    /// <summary>Percent of the experience, by the element of the skill.</summary>
    public int[]? effectType { get; set; }

    /// <summary>Whether the player picks one of several rewards.</summary>
    public bool selectable { get; set; }

    public int alchemyPoint { get; set; }
    public bool canUseMultiple { get; set; }

    /// <summary>The most that can be used at once; -1 for no limit.</summary>
    public int useMultipleMax { get; set; }

    /// <summary>Whether it is hidden in the backpack.</summary>
    public bool invisible { get; set; }

    /// <summary>How many can be used at once.</summary>
    public int MostAtOnce => !canUseMultiple ? 1 : useMultipleMax < 0 ? int.MaxValue : useMultipleMax;

    /// <summary>The effect in the window after it has been used, such as "FX/War/Bugle"; "" for none.</summary>
    public string fxName { get; set; } = "";

    public ExtraGiftBox? extraGiftBox { get; set; }

    public sealed class ExtraGiftBox
    {
        public GiftBoxItem[]? myGriftBox { get; set; }
    }

    public ItemEffect Effect => this switch
    {
        { selectable: true } or { extraGiftBox: not null } => ItemEffect.Opens,
        { type: (int)ItemType.LimitBreakKey } => ItemEffect.BreaksLimit,
        { type: (int)ItemType.Theme } => ItemEffect.BringsTheme,
        { type: (int)ItemType.Talent } => ItemEffect.BringsTalentPoints,
        { type: (int)ItemType.TalentReset } => ItemEffect.GivesTalentsBack,
        { type: (int)ItemType.TalentClear } => ItemEffect.ClearsTalents,
        { type: (int)ItemType.ArenaPlays } => ItemEffect.BringsArenaRounds,
        { type: (int)ItemType.LegionPoints } => ItemEffect.BringsLegionPoints,
        { type: (int)ItemType.Legion, basicValue: > 0 } => ItemEffect.EncouragesLegion,
        { type: 0, id: <= LastDrop } => ItemEffect.BringsActionPoints,
        { type: 0, id: >= FirstBook and <= LastBook } => ItemEffect.TeachesUnit,
        { type: 0, id: >= FirstInk and <= LastInk or PlainInk } => ItemEffect.ImprovesSkill,
        { type: 0, id: >= (int)TemperamentType.HP and <= (int)TemperamentType.Crit } => ItemEffect.TunesUnit,
        _ => ItemEffect.None,
    };

    /// <summary>Whether a key fits a unit's limit break: it lists its units, or gives rarity and element as two digits.</summary>
    public bool FitsLimitOf(UnitDataObject kind)
    {
        (int rarity, int element) = Math.DivRem(basicValue, 10);
        return effectType.Holds(kind.id) || basicValue >= 0 && !UnitDataObject.IsMyMainUnit(kind.id)
            && (rarity is 0 or > HighestRarity || kind.rare == rarity) && (element > LastElement || kind.element == element);
    }

    /// <summary>The experience that a unit gets from this many items.</summary>
    public int GetUnitExp(int count) => basicValue * count;

    /// <summary>The experience that a skill gets; some items suit one element better.</summary>
    public int GetSkillExp(int element, int count)
    {
        float factor = effectType is not null && element >= 0 && element < effectType.Length ? effectType[element] / 100f : 1;
        return (int)MathF.Floor(factor * basicValue * count);
    }
}

/// <summary>A row of StaticData/GiftBox_C.json.</summary>
public sealed class GiftBoxContent
{
    public int id { get; set; }
    public string? name { get; set; }
    public GiftBoxItem[]? value { get; set; }
}

public sealed class GiftBoxItem
{
    public string? type { get; set; }
    public int id { get; set; }
    public int amount { get; set; }
}
