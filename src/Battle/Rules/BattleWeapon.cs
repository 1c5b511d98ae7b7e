using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>The effects of a weapon in battle, worked out once from the weapon, its design and its jewels.</summary>
public sealed class BattleWeapon
{
    /// <summary>The skill that it gives; -1 for none.</summary>
    public int skill { get; init; } = -1;

    /// <summary>The level of its bearer's joint attacks.</summary>
    public int ComboLv { get; init; } = 1;

    /// <summary>The jewels set in it: their buffs are added to every skill.</summary>
    public JewelryDataObject[] Jewels { get; init; } = [];

    /// <summary>Additions to the values of its bearer, by property number.</summary>
    public IReadOnlyDictionary<int, int> Attributes { get; init; } = new Dictionary<int, int>();

    public static BattleWeapon Of(
        WeaponObject weapon, WeaponDesignData? design, WeaponLvUpDesignTable? levels, Func<int, JewelryDataObject?> findJewel) => new()
    {
        skill = weapon.SkillWith(findJewel),
        ComboLv = levels?.GetComboLevel(weapon.lv) ?? 1,
        Jewels = [.. (weapon.jewelry ?? []).Select(findJewel).OfType<JewelryDataObject>()],
        Attributes = WeaponAttributes.GetTotal(weapon, design, findJewel),
    };

    public int GetAttribute(Property property) => Attributes.GetValueOrDefault((int)property);
}
