using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>The battle as units and rules see it. The first half is what they read, the second what they report or cause.</summary>
public interface IBattle
{
    GameMode mode { get; }

    bool IsLegion { get; }

    GameState gameState { get; }

    /// <summary>The units on the field, without props.</summary>
    List<Unit> Units { get; }

    /// <summary>The former forms of changed units, the latest last, by battle id.</summary>
    Dictionary<int, List<Unit>> BeforeUnits { get; }

    /// <summary>The fallen units, in the order in which they fell.</summary>
    List<Unit> DeadUnits { get; }

    List<Unit> CurrentTurnDeadUnits { get; }

    /// <summary>How many of the player's own units have fallen.</summary>
    int numNonEnemyDeath { get; set; }

    LiveTactics AliveTactics { get; }

    GroundZones Zones { get; }

    /// <summary>The moment at which the battle was saved; None when it was not resumed.</summary>
    SaveState saveState { get; }

    Unit? GetUnit(Point cell);

    Unit? GetProp(Point cell);

    /// <summary>Whether a unit could stand on a cell.</summary>
    bool IsStandable(Point cell);

    /// <summary>The height of a cell, including the prop on it.</summary>
    float GetGridHeight(Point cell);

    /// <summary>Whether a unit could strike another one from where it stands, if that one stood on a cell.</summary>
    bool IsInReach(Unit unit, Skill skill, Unit target, Point cell);

    /// <summary>Whether a player has left a shared battle before its end.</summary>
    bool HasLeft(string? player);

    int GetMorale(int team);

    void SetMorale(int team, int value);

    /// <summary>The level at which the unit's player knows a skill.</summary>
    int GetSkillLv(Unit unit, int skill);

    /// <summary>Takes a skill from the stock of the unit's player and returns the uses left; below 0 when no stock is kept.</summary>
    int ConsumeSkill(Unit unit, int skill);

    /// <summary>How many of an item the unit's player has.</summary>
    int GetItemNum(Unit unit, int item);

    /// <summary>Takes a unit or a prop off the field.</summary>
    void RemoveUnit(Unit unit);

    /// <summary>Summons a unit to a free cell, at the level of its caster and on its side.</summary>
    void SummonUnit(Unit caster, Skill skill, Point cell);

    /// <summary>Replaces a unit by its other or its former form, which takes its state over, and returns that; null without one.</summary>
    Unit? ChangeUnit(bool revert, Unit unit);

    /// <summary>Called when a unit has finished its turn, or has one more action.</summary>
    void UnitActed(Unit unit);

    /// <summary>Called when a unit is given a buff, or has one renewed.</summary>
    void LogBuff(Unit? caster, Unit subject, int buff);

    /// <summary>Called when a unit falls.</summary>
    void PlayDeath(Unit unit);

    /// <summary>Called when the passive skill of a unit has taken part.</summary>
    void ShowPassiveSkill(Unit owner);

    /// <summary>Called when a partner's buff was taken.</summary>
    void SupportBuffUsed(Unit unit);
}
