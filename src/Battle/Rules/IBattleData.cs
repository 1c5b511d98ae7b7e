using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>The tables that a battle reads. Data from accounts is part of the battle's settings instead.</summary>
public interface IBattleData
{
    BattleTables Tables { get; }

    RuleConstants Constants { get; }

    BattleRates Rates { get; }

    IReadOnlyCollection<GuildBuilding> GuildBuildings { get; }

    IReadOnlyCollection<LegionBuildingDataObject> LegionBuildings { get; }

    /// <summary>A constant of the game's design; -1 when there is none.</summary>
    int GetConstValue(ConstDesignTable.ConstID id);

    UnitDataObject? GetUnitData(int id);

    UnitDataObject? GetPropData(int id);

    ClassObject? GetClassData(int id);

    bool HasRace(int id);

    /// <summary>A handicap for a stage.</summary>
    InhibitEffectDataObject? GetInhibitEffectData(int id);

    LegionFormationDataObject? GetLegionFormationData(int id);

    LegionTrapDataObject? GetLegionTrapData(int id);

    /// <summary>The effects of a weapon in battle.</summary>
    BattleWeapon GetBattleWeapon(WeaponObject weapon);

    /// <summary>The bonus of devotion to a value of a unit.</summary>
    /// <param name="table">The name of the kind's table of nodes.</param>
    int GetTalentPropertyValue(Talent? talent, Property property, string? table);

    /// <summary>The buffs that devotion gives a unit at the start of a battle.</summary>
    IReadOnlyList<int> GetTalentBuff(Talent? talent, string? table);

    /// <summary>The level that follows from the experience.</summary>
    int GetLevel(UnitObject unit);

    int GetLevel(SkillObject skill);
}
