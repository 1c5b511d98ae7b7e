using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// What units and rules ask of the battle that they belong to. The first half is what they must know, the second what follows
/// from what they decide.
/// </summary>
public interface IBattleStage
{
    GameMode mode { get; }

    bool IsLegion { get; }

    GameState gameState { get; }

    /// <summary>The units on the field. Things are not among them.</summary>
    List<Unit> Units { get; }

    /// <summary>The forms that changed units have left, the latest last, by battle id.</summary>
    Dictionary<int, List<Unit>> BeforeUnits { get; }

    /// <summary>In the order in which they fell.</summary>
    List<Unit> DeadUnits { get; }

    List<Unit> CurrentTurnDeadUnits { get; }

    /// <summary>How many of the player's own units have fallen.</summary>
    int numNonEnemyDeath { get; set; }

    LiveTactics AliveTactics { get; }

    GroundZones Zones { get; }

    /// <summary>The moment at which the battle was resumed; None when it runs on.</summary>
    SaveState saveState { get; }

    Unit? GetUnit(Point cell);

    Unit? GetProp(Point cell);

    /// <summary>A cell of the map on which a unit could stand.</summary>
    bool IsStandable(Point cell);

    /// <summary>The height of a cell with what stands on it.</summary>
    float GetGridHeight(Point cell);

    /// <summary>A unit could aim a skill at a cell from where it stands.</summary>
    bool IsInReach(Unit unit, Skill skill, Point cell);

    /// <summary>A player has left a shared battle before its end.</summary>
    bool HasLeft(string? player);

    int GetMorale(int team);

    void SetMorale(int team, int value);

    /// <summary>The level at which the unit's player knows a skill.</summary>
    int GetSkillLv(Unit unit, int skill);

    /// <summary>Takes a skill from the stock of the unit's player and gives what is left; below 0 when no stock is kept.</summary>
    int ConsumeSkill(Unit unit, int skill);

    /// <summary>How many of an item the unit's player has.</summary>
    int GetItemNum(Unit unit, int item);

    /// <summary>Takes a unit or a thing off the field.</summary>
    void RemoveUnit(Unit unit);

    /// <summary>Calls a unit to a free cell, at the level of its caller and on its side.</summary>
    void SummonUnit(Unit caster, Skill skill, Point cell);

    /// <summary>Puts the other form of a unit in its place and gives it; null when there is none.</summary>
    Unit? ChangeUnit(bool revert, Unit unit);

    /// <summary>A unit is done for this turn, or has one more action.</summary>
    void UnitActed(Unit unit);

    /// <summary>A unit is given a buff, or has one renewed.</summary>
    void LogBuff(Unit? caster, Unit subject, int buff);

    /// <summary>A unit falls.</summary>
    void PlayDeath(Unit unit);

    /// <summary>The passive skill of a unit has taken part.</summary>
    void ShowPassiveSkill(Unit owner);

    /// <summary>A partner's buff was taken.</summary>
    void SupportBuffUsed(Unit unit);
}
