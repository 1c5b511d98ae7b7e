/*
 * Plays a whole battle without a player, from a seed to a log. The constructor builds the map and
 * tables, Add places the units, and Run then lets team 0 and team 3 act in turn. For each unit Act
 * asks FindBest for a cell, skill and target, and Use carries the skill out hit by hit: Resolve
 * works out and logs a result, and Apply changes the unit. BeginTurn closes each round. Add has to
 * be called for both teams before Run, as a battle with one side missing is over at once.
 */
using System.Text;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>
/// Two teams on a map written as text, each unit taking the action with the best preview, until one team is dead. The log has
/// every hit with its rolls, so two runs can be compared line by line.
/// </summary>
internal sealed class Duel
{
    private readonly TestBattle battle;
    private readonly string[] map;
    private readonly StringBuilder log = new();
    /// <summary>
    /// One object serves all previews. Each probe overwrites it, so it has to be read before the
    /// next probe.
    /// </summary>
    private readonly BattleInfo preview = new();

    /// <param name="map">Rows of cells: a digit is a height in half steps, a letter is the place of the unit named by it.</param>
    public Duel(string map, BattleTables tables, IEnumerable<UnitDataObject> kinds, IEnumerable<ClassObject> classes, int seed)
    {
        this.map = map.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        battle = new TestBattle(tables: tables);
        // Resolve reads the rolls from Record and needs it to be a list, not null.
        battle.Rules.Dice = new Dice(seed) { Record = [] };
        battle.Data.Rates = new BattleRates(new Dictionary<string, int> { ["heightBonus"] = 120, ["heightPenalty"] = 90 });
        foreach (UnitDataObject kind in kinds)
            battle.Data.Units[kind.id] = kind;
        foreach (ClassObject row in classes)
            battle.Data.Classes[row.id] = row;
        for (int y = 0; y < this.map.Length; y++)
        {
            // The digit 3 gives a height of 1.5. Any other character, such as a unit's letter,
            // gives 0, so units start on cells of height 0.
            for (int x = 0; x < this.map[y].Length; x++)
                battle.SetHeight(x, y, char.IsDigit(this.map[y][x]) ? (this.map[y][x] - '0') * 0.5f : 0);
        }
    }

    public void Add(char place, int kind, int team, int level)
    {
        // The letter must be on the map: without it the index is -1 and the next line throws. Run
        // only moves teams 0 and 3.
        int y = Array.FindIndex(map, row => row.Contains(place));
        Point cell = new(map[y].IndexOf(place), y);
        Unit unit = new(battle.Rules) { UnitID = kind, Team = team, Lv = level, UniqueBattleFieldID = place };
        unit.gridPos = unit.lastGridPos = cell;
        battle.Units.Add(unit);
        unit.InitUnit(false);
    }

    /// <summary>Fights until one side is dead and returns the log.</summary>
    public string Run(int turns)
    {
        // The number of turns is a limit, so the fight can end with both teams standing, and
        // Winner is then null.
        for (; battle.gameState.TurnCount <= turns && IsOpen; battle.gameState.TurnCount++)
        {
            foreach (int team in new[] { 0, 3 })
            {
                // The copy keeps the loop valid if the list changes while a unit acts. A unit that
                // was killed since the copy was made is skipped by its HP.
                foreach (Unit unit in battle.Units.Where(unit => unit.Team == team).ToArray())
                {
                    if (IsOpen && unit is { HP: > 0, IsActived: false })
                        Act(unit);
                }
            }
            BeginTurn();
        }
        log.Append("left: ").AppendJoin(' ', battle.Units.Select(unit => $"{Name(unit)} {unit.HP}"));
        return log.ToString();
    }

    /// <summary>The team that is left; null while both are.</summary>
    public int? Winner => IsOpen ? null : battle.Units[0].Team;

    /// <summary>
    /// A side counts as present while it has a unit in the list; HP is not looked at here.
    /// </summary>
    private bool IsOpen => battle.Units.Exists(unit => unit.Side == GameState.Turn.Player)
        && battle.Units.Exists(unit => unit.Side == GameState.Turn.Enemy);

    private static string Name(Unit unit) => unit.Row!.name!;

    private void Act(Unit unit)
    {
        battle.gameState.CurrentUnit = unit;
        battle.gameState.ResetTotalDamage();
        // The var pattern matches any tuple, so only the skill decides the branch, and cell is
        // also set for the unit that merely walks.
        if (FindBest(unit) is var (cell, equipped, target) && equipped is not null)
        {
            // The unit moves first, because the skill's effect on the target and the blow itself
            // are worked out from the new cell.
            unit.gridPos = cell;
            unit.CountSkillUse(equipped.skill);
            Use(unit, target!, equipped.GetAffectSkill(unit, target!.gridPos));
            battle.Rules.HandleEffectAtEnd();
        }
        else
        {
            unit.gridPos = cell;
        }
        unit.SpendAction();
    }

    /// <summary>The cell, skill and target with the best preview; without any target, the way towards the nearest enemy.</summary>
    private (Point Cell, EquipSkill? Skill, Unit? Target) FindBest(Unit unit)
    {
        (Point Cell, EquipSkill? Skill, Unit? Target) best = (unit.gridPos, null, null);
        // Only a promise above 0 counts. A tie keeps the earlier find, and since Reachable lists
        // near cells first, that is the one with the shorter walk.
        int value = 0;
        List<Point> cells = Reachable(unit);
        foreach (EquipSkill equipped in unit.Skills.Where(one => unit.CanSkillCast(one.skill, true) && !unit.SkillIsBanned(one.skill)))
        {
            Point range = equipped.skill.GetRange();
            // The two sides must differ: a skill for enemies takes units that are not friendly,
            // and any other skill takes friendly ones.
            foreach (Unit target in battle.Units.Where(other => equipped.skill.Has(Skill.Usage.Enemy) != unit.IsFriendly(other)))
            {
                foreach (Point cell in cells)
                {
                    // A unit that targets itself takes its target along, so the distance is 0 from
                    // every cell.
                    Point at = target == unit ? cell : target.gridPos;
                    if (cell.ManhattanDistance(at) < range.Min || cell.ManhattanDistance(at) > range.Max)
                        continue;

                    int promise = battle.Rules.ProbeResultValue(unit, cell, target, at, 1, equipped.skill, true, preview);
                    // Healing is worth no more than the missing HP: a promise of 40 for a unit at
                    // 90 of 100 counts as 10, and for an unhurt one as 0.
                    if (preview.Result == BattleResult.Heal)
                        promise = Math.Min(promise, target.MaxHP - target.HP);
                    if (promise > value)
                        (value, best) = (promise, (cell, equipped, target));
                }
            }
        }
        IEnumerable<Unit> foes = battle.Units.Where(other => !unit.IsFriendly(other));
        // Min throws without any foe, but Act is only called while both sides have units.
        if (best.Skill is null)
            best.Cell = cells.MinBy(cell => foes.Min(foe => cell.ManhattanDistance(foe.gridPos)));
        return best;
    }

    private List<Point> Reachable(Unit unit)
    {
        List<Point> cells = [unit.gridPos];
        // Searches in rings, one for each point of MOV. The index from runs on between steps, so
        // each step only expands the cells that the last one added.
        for (int step = 0, from = 0; step < unit.MOV; step++)
        {
            int to = cells.Count;
            for (; from < to; from++)
            {
                foreach (Point way in new Point[] { new(1, 0), new(0, 1), new(-1, 0), new(0, -1) })
                {
                    Point next = cells[from] + way;
                    bool isOnMap = next.Y >= 0 && next.Y < map.Length && next.X >= 0 && next.X < map[next.Y].Length;
                    // Units block the way, friends included. A step may climb or drop one half
                    // step; the extra 0.01 leaves room for float error, so 0 to 1 on the map is
                    // passable and 0 to 2 is not.
                    if (isOnMap && !cells.Contains(next) && battle.GetUnit(next) is null
                        && Math.Abs(battle.GetGridHeight(next) - battle.GetGridHeight(cells[from])) <= 0.51f)
                        cells.Add(next);
                }
            }
        }
        return cells;
    }

    private void Use(Unit a, Unit b, Skill skill)
    {
        int taken = 0;
        // A multiHit of 0 still strikes once. Each hit is applied before the next is resolved, so
        // taken stays 0 and b.HP is up to date.
        for (int hit = 0; hit < Math.Max(1, skill.multiHit) && b.HP > taken; hit++)
        {
            BattleInfo info = Resolve(a, b, skill, hit == 0 ? HitFlags.None : HitFlags.CannotCounter, taken);
            // A special counter lands before the blow that caused it, and if it kills the
            // attacker, that blow is never applied. CannotCounter keeps a counter from being
            // countered in turn.
            if (info.Result == BattleResult.SpecialCounter)
                Apply(Resolve(b, a, battle.Rules.GetCounterSkill(b, battle.Rules.Dice)!, HitFlags.Counter | HitFlags.CannotCounter), a);
            if (a.HP <= 0)
                return;

            Apply(info, b);
            if (info.skillCounterValue > 0)
                Apply(battle.Rules.GetSkillCounterResult(b, a, skill, info.skillCounterValue), a);
            // An ordinary counter comes after the blow, so only a target that survived it can
            // strike back.
            if (info.Result == BattleResult.Counter && b.HP > 0)
                Apply(Resolve(b, a, battle.Rules.GetCounterSkill(b, battle.Rules.Dice)!, HitFlags.Counter | HitFlags.CannotCounter), a);
            if (a.HP <= 0 || b.HP <= 0)
                return;
        }
    }

    private BattleInfo Resolve(Unit a, Unit b, Skill skill, HitFlags flags, int taken = 0)
    {
        List<Roll> rolls = battle.Rules.Dice.Record!;
        // Drops the rolls recorded before this result, so that they do not appear in its log line.
        rolls.Clear();
        BattleInfo info = battle.Rules.GetResult(a, b, 1, skill, flags, taken);
        log.Append($"{battle.gameState.TurnCount} {Name(a)} {skill.IDName} > {Name(b)}: {info.Result} {info.Damage}");
        log.Append(info.IsCriticalHit ? "!" : "").AppendJoin("", rolls.Select(roll => $", {roll.Caller} {roll.Value}")).Append('\n');
        return info;
    }

    private void Apply(BattleInfo info, Unit unit)
    {
        // HP stays between 0 and MaxHP: 12 damage to a unit with 5 HP leaves 0, which the check
        // for death below relies on. Any other result leaves HP as it is.
        if (info.isDealingDamage)
            unit.HP = Math.Max(0, unit.HP - info.Damage);
        else if (info.Result == BattleResult.Heal)
            unit.HP = Math.Min(unit.MaxHP, unit.HP + info.Damage);
        unit.AddChasePointAndCheckBeChased(info.TargetChasePoint);
        if (unit.HP == 0)
            unit.Death();
    }

    private void BeginTurn()
    {
        foreach (Unit unit in battle.Units.ToArray())
        {
            foreach (EquippedBuff buff in unit.buffs.ToArray())
            {
                // TurnCount is raised only after this method, hence the + 1 for the coming turn. A
                // buff from turn 2 with a duration of 1 ends here at the close of turn 2, since 2
                // + 1 - 2 = 1. A buff that ends has no further effect on HP.
                if (battle.gameState.TurnCount + 1 - buff.activationTurn >= battle.Rules.GetDuration(unit, buff, battle.Rules.Dice))
                    unit.RemoveBuff(buff);
                else if (buff.type == Buff.Type.AffectHPOverTime)
                    unit.HP = Math.Clamp(unit.HP + buff.hpEffectValue, 1, unit.MaxHP);
            }
            if (unit.chasePoint < 1)
                unit.ResetChasePoint();
            unit.ClearCastRestrictionsTimeAll();
            unit.ExcuteCD();
            unit.GetReady();
        }
    }
}
