using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>
/// A battle without a stage: a flat field, units made by the test, and dice that always show the same number. It runs the
/// real rules and records what they ask the stage to do.
/// </summary>
internal sealed class TestBattle : IBattle
{
    private readonly Dictionary<Point, float> heights = [];
    private readonly Dictionary<int, int> morale = [];

    /// <param name="roll">The result of every roll, from 0 to 999.</param>
    /// <param name="tables">The tables to use; the world's own by default.</param>
    public TestBattle(int roll = 500, BattleTables? tables = null)
    {
        Data = new TestData(tables ?? Content.Tables);
        Rules = new BattleLogic(Data, this, new Dice(1));
        SetRoll(roll);
    }

    public TestData Data { get; }

    public BattleLogic Rules { get; }

    /// <summary>What the rules reported to the stage, in order.</summary>
    public List<string> Told { get; } = [];

    public GameMode mode { get; set; } = GameMode.MainQuest;

    public bool IsLegion { get; set; }

    public GameState gameState { get; } = new() { TurnLimit = 20 };

    public List<Unit> Units { get; } = [];

    public Dictionary<int, List<Unit>> BeforeUnits { get; } = [];

    public List<Unit> DeadUnits { get; } = [];

    public List<Unit> CurrentTurnDeadUnits { get; } = [];

    public int numNonEnemyDeath { get; set; }

    public LiveTactics AliveTactics { get; } = new();

    public GroundZones Zones { get; } = new();

    public SaveState saveState { get; set; }

    public bool HasLeft(string? player) => false;

    /// <summary>Makes every further roll give this number.</summary>
    public void SetRoll(int roll)
    {
        float[] numbers = new float[1000];
        Array.Fill(numbers, (roll + 0.5f) / 1000);
        Rules.Dice = new Dice(new RandomTable(numbers)) { Record = [] };
    }

    /// <summary>The odds of all rolls since the dice were set.</summary>
    public IEnumerable<int> Rolls => Rules.Dice.Record!.Select(static roll => roll.Odds);

    /// <summary>Adds a plain unit of Light with 1000 health.</summary>
    public Unit Add(int team = 0, int x = 0, int y = 0, int unitClass = 1, params PassiveSkill.Effect[] passive)
    {
        UnitDataObject kind = new() { id = 5000 + Units.Count, _class = unitClass, name = "test" };
        Data.Units[kind.id] = kind;
        Unit unit = new(Rules)
        {
            UnitID = kind.id,
            UniqueBattleFieldID = 100 + Units.Count,
            Team = team,
            HP = 1000,
            MaxHP = 1000,
            unitElement = Element.Light,
            gridPos = new Point(x, y),
            lastGridPos = new Point(x, y),
            passiveSkills = new PassiveSkill { id = 900 + Units.Count, property = passive },
        };
        Units.Add(unit);
        return unit;
    }

    public void SetHeight(int x, int y, float height) => heights[new Point(x, y)] = height;

    public Unit? GetUnit(Point cell) => Units.Find(unit => !unit.isProp && unit.gridPos == cell);

    public Unit? GetProp(Point cell) => Units.Find(unit => unit.isProp && unit.gridPos == cell);

    public float GetGridHeight(Point cell) => heights.GetValueOrDefault(cell);

    public bool IsStandable(Point cell) => true;

    public bool IsInReach(Unit unit, Skill skill, Unit target, Point cell) =>
        unit.gridPos.ManhattanDistance(cell) is var distance && distance >= skill.GetRange().Min && distance <= skill.GetRange().Max;

    public int GetMorale(int team) => morale.GetValueOrDefault(team);

    public void SetMorale(int team, int value) => morale[team] = Math.Clamp(value, 0, 100);

    public int GetSkillLv(Unit unit, int skill) => unit.Side == GameState.Turn.Player
        ? Data.SkillLevels.GetValueOrDefault(skill, EquipSkill.Unlearned) : EquipSkill.Unlearned;

    public int ConsumeSkill(Unit unit, int skill) => Data.SkillStock.ContainsKey(skill) ? --Data.SkillStock[skill] : -1;

    public int GetItemNum(Unit unit, int item) => Data.Items.GetValueOrDefault(item);

    public void RemoveUnit(Unit unit)
    {
        Units.Remove(unit);
        DeadUnits.Add(unit);
    }

    public Unit? ChangeUnit(bool revert, Unit unit) => null;

    public void SummonUnit(Unit caster, Skill skill, Point cell) => Add(caster.Team, cell.X, cell.Y).UnitID = skill.Power;

    public void UnitActed(Unit unit) => Told.Add("acted");

    public void LogBuff(Unit? caster, Unit subject, int buff)
    {
    }

    public void PlayDeath(Unit unit) => Told.Add("play death");

    public void ShowPassiveSkill(Unit owner) => Told.Add($"passive {owner.passiveSkills.id}");

    public void SupportBuffUsed(Unit unit) => Told.Add("support buff");
}
