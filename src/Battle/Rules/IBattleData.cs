using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>The tables that a battle reads, and what the accounts of its players bring into it.</summary>
public interface IBattleData
{
    BattleTables Tables { get; }

    RuleConstants Constants { get; }

    BattleRates Rates { get; }

    /// <summary>The player's own id; null without an account.</summary>
    string? UID { get; }

    UnitDataObject? GetUnitData(int id);

    UnitDataObject? GetPropData(int id);

    ClassObject? GetClassData(int id);

    bool HasRace(int id);

    /// <summary>The page for tuning is open: values show without it.</summary>
    bool HidesTemperament { get; }

    /// <summary>The player's unit of a kind, if there is one.</summary>
    UnitObject? GetUnit(int unitID);

    /// <summary>The weapon that an owner gave to a unit.</summary>
    WeaponObject? GetWeapon(string? ownerUID, int unitID);

    BattleWeapon GetBattleWeapon(WeaponObject weapon);

    /// <summary>An owner's devotion to a kind of unit.</summary>
    Talent? GetTalent(string? ownerUID, string? unitName);

    /// <summary>What devotion adds to a value of a unit.</summary>
    int GetTalentPropertyValue(Talent? talent, Property property, string? table);

    /// <summary>The buffs that devotion gives a unit at the start of a battle.</summary>
    IReadOnlyList<int> GetTalentBuff(Talent? talent, string? table);

    /// <summary>The player's level of a skill; null when the player never learned it.</summary>
    int? GetSkillLv(int skill);

    /// <summary>Uses of a skill in the player's stock.</summary>
    int GetSkillNum(int skill);

    /// <summary>Takes one use from the stock and gives what is left; below 0 when the stock does not count.</summary>
    int ConsumeSkill(int skill);

    int GetItemNum(int item);

    int GetSympathyPropertyValue(Property property, int unitID, string? ownerUID);

    /// <summary>What guild and legion add to a side; a quest may lessen it.</summary>
    SideBonuses GetSideBonuses(GameState.Turn side, QuestObject? quest) => SideBonuses.None;
}
