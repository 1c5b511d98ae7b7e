using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>What the rules want to know of the field, and what they ask to be done there.</summary>
public sealed partial class SceneController : IBattleStage
{
    private const int MostMorale = 100;

    private readonly List<Point> litCells = [];

    private readonly Dictionary<int, int> morale = [];

    public GameMode mode => GameMode.MainQuest;

    public bool IsLegion => false;

    public GameState gameState { get; } = new();

    public List<Unit> Units { get; } = [];

    public Dictionary<int, List<Unit>> BeforeUnits { get; } = [];

    public List<Unit> DeadUnits { get; } = [];

    public List<Unit> CurrentTurnDeadUnits { get; } = [];

    public int numNonEnemyDeath { get; set; }

    public LiveTactics AliveTactics { get; }

    public GroundZones Zones { get; } = new();

    public SaveState saveState => SaveState.None;

    public Unit? GetUnit(Point cell) => Units.Find(unit => !unit.isProp && unit.Covers(cell));

    public Unit? GetProp(Point cell) => Units.Find(unit => unit.isProp && unit.gridPos == cell);

    public float GetGridHeight(Point cell) => Field.IsOpen(cell) ? Field.PlaceOf(cell).Y : 0;

    public bool IsStandable(Point cell) => Field.IsOpen(cell);

    public bool IsInReach(Unit unit, Skill skill, Point cell) => Battlefield.CanAim(skill, unit.gridPos, cell);

    public int GetMorale(int team) => morale.GetValueOrDefault(team);

    public void SetMorale(int team, int value) => morale[team] = Math.Clamp(value, 0, MostMorale);

    public int GetSkillLv(Unit unit, int skill) =>
        unit.Team == (int)GameState.Turn.Player && ClientData.instance.userData?.skillObjs?.Find(owned => owned.id == skill) is { } owned
            ? owned.GetLv()
            : EquipSkill.Unlearned;

    public int ConsumeSkill(Unit unit, int skill) => unit.Team == (int)GameState.Turn.Player ? ClientData.instance.ConsumeSkill(skill) : -1;

    public int GetItemNum(Unit unit, int item) => ClientData.instance.GetItemNum(item);

    public void RemoveUnit(Unit unit)
    {
        if (Units.Remove(unit))
            DeadUnits.Add(unit);
    }

    public void SummonUnit(Unit caster, Skill skill, Point cell)
    {
        GameState.Turn side = caster.Team == (int)GameState.Turn.Player && !skill.IsReverseDamage ? GameState.Turn.Guest : (GameState.Turn)caster.Team;
        Unit called = Enter(skill.Power, new UnitSlot { x = cell.X, y = cell.Y }, side, caster.Lv, Unit.ComputerOwner);
        called.isSummoned = true;
        figures.GetValueOrDefault(called)?.Arrive();
    }

    public Unit? ChangeUnit(bool revert, Unit unit) => null;

    public void UnitActed(Unit unit) => figures.GetValueOrDefault(unit)?.Refresh();

    public void LogBuff(Unit? caster, Unit subject, int buff)
    {
        // Many are only refreshed, some of them every turn.
        if (!isOpening && subject.GetBuffStack(buff) == 0)
            figures.GetValueOrDefault(subject)?.Say(Caption.Get($"Buff_Name_{buff}"), Skin.Palette.Gleam);
    }

    private void LightUpEffectCells(Unit caster, Point target, Skill skill)
    {
        litCells.Clear();
        litCells.AddRange(CellsHit(skill, caster.gridPos, target));
    }

    public void PlayDeath(Unit unit)
    {
        if (!figures.Remove(unit, out UnitFigure? figure))
            return;
        Spark("FX/Dead", figure.Object.Position + new Vector3(0, 0.1f, 0));
        StartRoutine(figure.Fall());
    }

    public void ShowPassiveSkill(Unit owner)
    {
    }

    public void SupportBuffUsed(Unit unit) => Log.Info($"{unit.Row?.name} was given a partner's strength.");
}
