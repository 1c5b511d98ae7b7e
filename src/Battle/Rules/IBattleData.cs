using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>The tables that a battle reads. Whatever comes from an account is part of the battle's settings.</summary>
public interface IBattleData
{
    BattleTables Tables { get; }

    RuleConstants Constants { get; }

    BattleRates Rates { get; }

    IReadOnlyCollection<GuildBuilding> GuildBuildings { get; }

    IReadOnlyCollection<LegionBuildingDataObject> LegionBuildings { get; }

    /// <summary>A number of the game's design; -1 when there is none.</summary>
    int GetConstValue(ConstDesignTable.ConstID id);

    UnitDataObject? GetUnitData(int id);

    UnitDataObject? GetPropData(int id);

    ClassObject? GetClassData(int id);

    bool HasRace(int id);

    /// <summary>What weighs on a stage.</summary>
    InhibitEffectDataObject? GetInhibitEffectData(int id);

    LegionFormationDataObject? GetLegionFormationData(int id);

    LegionTrapDataObject? GetLegionTrapData(int id);

    /// <summary>What a weapon does.</summary>
    BattleWeapon GetBattleWeapon(WeaponObject weapon);

    /// <summary>What devotion adds to a value of a unit.</summary>
    /// <param name="table">The name of the kind's table of nodes.</param>
    int GetTalentPropertyValue(Talent? talent, Property property, string? table);

    /// <summary>The buffs that devotion gives a unit at the start of a battle.</summary>
    IReadOnlyList<int> GetTalentBuff(Talent? talent, string? table);

    /// <summary>The level that follows from the experience.</summary>
    int GetLevel(UnitObject unit);

    int GetLevel(SkillObject skill);
}
