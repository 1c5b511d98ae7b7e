using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Rules;

/// <summary>A weapon as a battle sees it.</summary>
public sealed class BattleWeapon
{
    /// <summary>The weapon's design, which says how it looks.</summary>
    public int id { get; init; }

    /// <summary>The skill that it gives; -1 for none.</summary>
    public int skill { get; init; } = -1;

    /// <summary>The level of the blow with which its bearer joins in.</summary>
    public int ComboLv { get; init; } = 1;

    /// <summary>The jewels set in it: their buffs come with every skill.</summary>
    public JewelryDataObject[] Jewels { get; init; } = [];

    public IReadOnlyDictionary<int, int> Attributes { get; init; } = new Dictionary<int, int>();

    public int GetAttribute(Property property) => Attributes.GetValueOrDefault((int)property);
}

/// <summary>What devotion to a kind of unit has earned it.</summary>
/// <param name="devotionPoint">From 100 on the unit's natural skill can be used.</param>
/// <param name="Bonuses">Additions to its values.</param>
public sealed record BattleTalent(int devotionPoint, IReadOnlyDictionary<Property, int> Bonuses)
{
    public int GetBonus(Property property) => Bonuses.GetValueOrDefault(property);
}
