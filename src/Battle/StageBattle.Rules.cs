using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>What the rules want to know of the field, and what they ask to be done there.</summary>
public partial class StageBattle : IBattleStage
{
    private const int MostMorale = 100;

    private readonly int[] morale = new int[4];
    private readonly List<Unit> fallen = [];

    public GameMode mode => Settings.Mode;

    public bool IsLegion => mode == GameMode.Legion;

    public bool IsCoOp => mode == GameMode.CoOp;

    public GameState gameState { get; } = new();

    public List<Unit> Units { get; } = [];

    public Dictionary<int, List<Unit>> BeforeUnits { get; } = [];

    public List<Unit> CurrentTurnDeadUnits { get; } = [];

    public int numNonEnemyDeath { get; set; }

    public bool isKnockEnemy { get; set; }

    public LiveTactics AliveTactics { get; }

    public GroundZones Zones { get; } = new();

    public SaveState saveState { get; private set; }

    public bool SavesAnyTime => false;

    public Unit? GetUnit(Point cell)
    {
        foreach (var unit in Units)
        {
            if (!unit.isProp && unit.HP > 0 && unit.Covers(cell))
                return unit;
        }

        return null;
    }

    public Unit? GetProp(Point cell) => Units.Find(unit => unit.isProp && unit.gridPos == cell);

    public float GetGridHeight(Point cell) => Board.HeightOf(cell);

    public bool IsStandable(Point cell) => Board.IsOpen(cell);

    public bool IsInReach(Unit unit, Skill skill, Point cell)
    {
        field.Place(Units);
        field.LightUpSkillCells(unit, unit.gridPos, skill, cells);
        return cells.Contains(cell);
    }

    public int GetMorale(int team) => morale[team];

    public void SetMorale(int team, int value) => morale[team] = Math.Clamp(value, 0, MostMorale);

    public int ComsumeSkillCoOp(Unit unit, int skill) => -1;

    public void AfterWounds(Action step) => step();

    public void RemoveUnit(Unit unit)
    {
        if (Units.Remove(unit))
            fallen.Add(unit);
    }

    public void SummonUnit(Unit caster, Skill skill, Point cell)
    {
        var side = caster.Team == (int)GameState.Turn.Player && !skill.IsReverseDamage ? GameState.Turn.Guest : (GameState.Turn)caster.Team;
        Enter(skill.Power, new UnitSlot { x = cell.X, y = cell.Y }, side, caster.Lv, Unit.ComputerOwner, Happening.Arrival.Called).isSummoned = true;
    }

    public Unit? ChangeUnit(bool revert, Unit unit)
    {
        if (unit.GetChangeData(revert) is not { } data || (revert && unit.BeforeUnit is null))
            return null;
        if (!BeforeUnits.TryGetValue(unit.UniqueBattleFieldID, out var forms))
            BeforeUnits[unit.UniqueBattleFieldID] = forms = [];
        var form = revert ? unit.BeforeUnit! : unit.ChangedUnit ?? new Unit(Rules)
        {
            UnitID = data.unitID, Team = unit.Team, Lv = unit.Lv, initIdx = unitHeadCount++, UniqueBattleFieldID = unit.UniqueBattleFieldID,
            ownerUID = unit.ownerUID, talent = unit.talent, supporterUnit = unit.supporterUnit, gridPos = unit.gridPos, lastGridPos = unit.lastGridPos,
        };
        if (revert)
            forms.Remove(form);
        else
            forms.Add(unit);
        Units.Add(form);
        Units.Remove(unit);
        if (IsSinging(unit))
            AliveTactics.StartSinging(AliveTactics.SongSKill!, form, AliveTactics.UseUnitPoint, AliveTactics.ActiveTurn);
        unit.HandleExitPassiveSkill();
        Rules.HandleDebutPassive();
        Tell(new Happening.Changed(unit.UniqueBattleFieldID, form.UnitID, unit.HP, unit.MaxHP, revert));
        return form;
    }

    private void RevertUnitChange(int team)
    {
        foreach (var unit in Units.FindAll(unit => unit.Team == team))
        {
            if (unit.AddChangeCount(1))
                unit.UnitChange(revert: true);
        }
    }

    public void UnitActed(Unit unit) => Tell(new Happening.Finished(unit.UniqueBattleFieldID, unit.IsActived));

    public void CheckEveryThing()
    {
    }

    public bool CheckChest(Point cell) => false;

    public void ChestFound(Unit finder)
    {
    }

    public void ChestLost(Unit finder, Action then) => then();

    public void SaveBattleStatus(SaveState state)
    {
    }

    public void LogBuff(Unit? caster, Unit subject, int buff)
    {
        if (Settings.Tells)
            Tell(new Happening.GotBuff(caster?.UniqueBattleFieldID ?? 0, subject.UniqueBattleFieldID, buff, subject.GetBuffStack(buff) == 0));
    }

    public void LightUpEffectCells(Unit caster, Point target, Skill skill)
    {
        field.Place(Units);
        field.LightUpEffectCells(caster, target, skill, null, gameState.CurrentEffectedGrids);
    }

    public void GetEffectCells(List<Point> cells)
    {
    }

    public void DisableInput()
    {
    }

    public void ResetInput()
    {
    }

    public void LookAtAction(Unit unit, Point cell)
    {
    }

    public void PlayAction(Unit unit)
    {
    }

    public void PlayUnitChange(Unit unit)
    {
    }

    public void RandomUnitSpeak(SpeakEvent what)
    {
    }

    public Unit? RandomSpeakingUnit() => null;

    public void UnitSpeak(Unit unit, SpeakEvent what)
    {
    }

    public void PlayDeath(Unit unit) => Tell(new Happening.Fell(unit.UniqueBattleFieldID));

    public void ShowPassiveSkill(int passive) => Tell(new Happening.PassiveWorked(0, passive));

    public void SupportBuffUsed(Unit unit)
    {
    }
}
