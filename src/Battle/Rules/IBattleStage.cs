using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// What units and rules ask of whoever runs the battle, be it the stage, the stage editor's test play or a test.
/// The first half is what they must know, the second what follows from what they decide.
/// </summary>
public interface IBattleStage
{
    GameMode mode { get; }

    bool IsLegion { get; }

    bool IsCoOp { get; }

    GameState gameState { get; }

    /// <summary>Everybody on the field, things included.</summary>
    List<Unit> Units { get; }

    /// <summary>The forms that changed units have left, the latest last, by battle id.</summary>
    Dictionary<int, List<Unit>> BeforeUnits { get; }

    List<Unit> CurrentTurnDeadUnits { get; }

    /// <summary>How many of the player's own units have fallen.</summary>
    int numNonEnemyDeath { get; set; }

    /// <summary>Somebody was knocked out in the action in progress.</summary>
    bool isKnockEnemy { get; set; }

    LiveTactics AliveTactics { get; }

    GroundZones Zones { get; }

    /// <summary>The moment at which the battle was resumed; None when it runs on.</summary>
    SaveState saveState { get; }

    /// <summary>The quest wants a save whenever something happens.</summary>
    bool SavesAnyTime { get; }

    Unit? GetUnit(Point cell);

    Unit? GetProp(Point cell);

    /// <summary>A cell of the map on which somebody could stand.</summary>
    bool IsStandable(Point cell);

    /// <summary>The height of a cell with what stands on it.</summary>
    float GetGridHeight(Point cell);

    /// <summary>A unit could aim a skill at a cell from where it stands.</summary>
    bool IsInReach(Unit unit, Skill skill, Point cell);

    int GetMorale(int team);

    void SetMorale(int team, int value);

    /// <summary>In a shared battle: takes a skill from the unit's player and gives what is left.</summary>
    int ComsumeSkillCoOp(Unit unit, int skill);

    /// <summary>Runs something when no hit is being shown any more; wars of the legions play many at once.</summary>
    void AfterWounds(Action step);

    /// <summary>Takes a unit or a thing off the field.</summary>
    void RemoveUnit(Unit unit);

    /// <summary>Calls a unit to a free cell, at the level of its caller and on its side.</summary>
    void SummonUnit(Unit caster, Skill skill, Point cell);

    /// <summary>Puts the other form of a unit in its place and gives it; null when there is none.</summary>
    Unit? ChangeUnit(bool revert, Unit unit);

    /// <summary>Records that a unit has acted.</summary>
    void UnitActed(Unit unit);

    /// <summary>After each action: buffs, victory, the end of the turn; then the player may go on.</summary>
    void CheckEveryThing();

    /// <summary>Takes the chest from a cell, if there is one.</summary>
    bool CheckChest(Point cell);

    void ChestFound(Unit finder);

    /// <summary>Tells the player that a foe has a chest now, and then goes on.</summary>
    void ChestLost(Unit finder, Action then);

    void SaveBattleStatus(SaveState state);

    /// <summary>Writes into the battle's log that a unit got a buff.</summary>
    void LogBuff(Unit? caster, Unit subject, int buff);

    /// <summary>Lights the cells that a skill would hit; for a song, everybody it is meant for.</summary>
    void LightUpEffectCells(Unit caster, Point target, Skill skill);

    /// <summary>Adds the lit cells to a list.</summary>
    void GetEffectCells(List<Point> cells);

    void DisableInput();

    void ResetInput();

    /// <summary>Turns the camera to the middle between a unit and a cell.</summary>
    void LookAtAction(Unit unit, Point cell);

    /// <summary>Plays the current skill of a unit from its costs to its end.</summary>
    void PlayAction(Unit unit);

    void PlayUnitChange(Unit unit);

    /// <summary>Lets somebody on the field say a word.</summary>
    void RandomUnitSpeak(SpeakEvent what);

    /// <summary>Somebody who may say a word now, if anybody.</summary>
    Unit? RandomSpeakingUnit();

    void UnitSpeak(Unit unit, SpeakEvent what);

    /// <summary>Shows how a unit falls, unless the battle is over for good.</summary>
    void PlayDeath(Unit unit);

    /// <summary>Shows that a passive skill took part.</summary>
    void ShowPassiveSkill(int passive);

    /// <summary>Shows that a partner's buff was taken.</summary>
    void SupportBuffUsed(Unit unit);
}
