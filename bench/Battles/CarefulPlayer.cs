using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

/// <summary>
/// Plays like a thoughtful human: chooses who goes first, where to stand, and whether the company goes to its foes or lets them come, by
/// playing the next rounds in mind. It sees what a player sees: it knows neither the dice nor who will arrive. Far too slow for a game, but
/// stages can be judged by it.
/// </summary>
internal sealed class CarefulPlayer(IBattleData data, StageBattle battle)
{
    /// <summary>The rounds that it imagines, and how often, each time with other dice, before it takes one of the best actions.</summary>
    private const int Foresight = 2, Thoughts = 7, Finalists = 6;

    private const int MostBlows = 6, MostHeals = 3;

    /// <summary>Friends who have more than this share of their health are not healed.</summary>
    private const float Scratched = 0.85f;

    /// <summary>Weights of a foe, above that of a friend, since waiting wins nothing, of goals, and of those who must live.</summary>
    private const float WorthOfFoe = 1.3f, WorthOfGoal = 6, WorthOfWard = 3;

    private const float Victory = 1000;

    private readonly AI computer = new(battle);
    private readonly GreedyPlayer simple = new(battle);
    private readonly LitCells field = new(battle.Board);
    private readonly BattleInfo preview = new();
    private readonly int[] goals = Named(battle, QuestConditionType.Assassinate), wards = Named(battle, QuestConditionType.DefendVIP);

    /// <summary>How the others of the company go on while a unit thinks about its own action.</summary>
    private enum Manner
    {
        Attack,

        /// <summary>Whoever has nobody in reach stays.</summary>
        Wait,

        /// <summary>Whoever has nobody in reach goes back.</summary>
        FallBack,
    }

    /// <summary>The orders of the unit that goes best now.</summary>
    public List<StageCommand> Decide(Unit unit)
    {
        StageSaveData save = Json.Read<StageSaveData>(Json.Write(battle.Save()))!;
        save.unitDep.RemoveAll(place => save.settings.units[place].team == (int)GameState.Turn.Enemy);
        Manner manner = Enum.GetValues<Manner>().MaxBy(one => Enumerable.Range(1, Thoughts).Sum(dice => Judge(save, [], one, dice)));
        IEnumerable<(List<StageCommand> Orders, float Worth)> options = battle.Ready.SelectMany(GetOptions).Select(
            option => (option, Judge(save, option, manner, 1)));
        return options.OrderByDescending(static option => option.Worth).Take(Finalists).MaxBy(
            option => option.Worth + Enumerable.Range(2, Thoughts).Sum(dice => Judge(save, option.Orders, manner, dice))).Orders;
    }

    private static int[] Named(StageBattle battle, QuestConditionType type) =>
        [.. battle.questConditions.Conditions.Where(one => one.Type == type).SelectMany(static one => one.Values)];

    private List<List<StageCommand>> GetOptions(Unit unit)
    {
        List<List<StageCommand>> options = [computer.Decide(unit), simple.Decide(unit)];
        List<Unit> foes = battle.Units.FindAll(other => other.HP > 0 && !unit.IsFriendly(other));
        if (foes.Count == 0)
            return options;

        List<Point> cells = [];
        field.Place(battle.Units, battle.props);
        Dictionary<Point, int> danger = [];
        foreach (Unit foe in foes)
            Sight.AddReach(field, foe, danger);
        field.LightUpWay(unit, cells);
        cells =
        [
            .. cells.OrderBy(cell => danger.GetValueOrDefault(cell)).ThenByDescending(
                cell => foes.Sum(foe => Math.Min(6, foe.gridPos.ManhattanDistance(cell)))),
        ];
        StageCommand stay = StageCommand.BakeActivatedCommand(unit.initIdx, battle.gameState.TurnCount);
        options.Add([stay]);
        options.Add(Go(unit, cells.MaxBy(cell => foes.Min(foe => foe.gridPos.ManhattanDistance(cell))), stay));
        // As near as can be where no foe, or only one, can strike next.
        options.AddRange(cells.GroupBy(cell => danger.GetValueOrDefault(cell)).Where(static group => group.Key < 2).Select(
            group => Go(unit, group.MinBy(cell => foes.Min(foe => foe.gridPos.ManhattanDistance(cell))), stay)));

        ILookup<bool, EquipSkill> skills = unit.Skills.Where(equipped => unit.WhyNot(equipped) is Obstacle.None).ToLookup(
            static equipped => BattleLogic.isHealing(equipped.skill));
        options.AddRange(Best(skills[false].SelectMany(blow => Aim(unit, blow, cells, foes.Contains)), MostBlows));
        options.AddRange(Best(skills[true].SelectMany(heal => Aim(
            unit, heal, cells, other => unit.IsFriendly(other) && other.HP < Scratched * other.MaxHP)), MostHeals));
        return options;
    }

    private static IEnumerable<List<StageCommand>> Best(IEnumerable<(int Worth, List<StageCommand> Orders)> actions, int most) =>
        actions.OrderByDescending(static action => action.Worth).Take(most).Select(static action => action.Orders);

    /// <summary>A skill on each target in reach, from the first cell that will do.</summary>
    private IEnumerable<(int Worth, List<StageCommand> Orders)> Aim(
        Unit unit, EquipSkill equipped, List<Point> cells, Func<Unit, bool> isTarget)
    {
        Dictionary<Point, Point> stands = [];
        List<Point> aims = [];
        foreach (Point cell in cells)
        {
            field.LightUpSkillCells(unit, cell, equipped.skill, aims);
            foreach (Point aim in aims.Where(aim => field.GetUnit(aim) is { } other && other != unit && isTarget(other)))
                stands.TryAdd(aim, cell);
        }
        foreach ((Point aim, Point stand) in stands)
        {
            Unit target = field.GetUnit(aim)!;
            int change = battle.Rules.ProbeResultValue(unit, stand, target, target.gridPos, equipped.Lv, equipped.skill, false, preview);
            int worth = unit.IsFriendly(target) ? Math.Min(change, target.MaxHP - target.HP)
                : change < target.HP ? change : change + target.MaxHP;
            yield return (worth, Go(
                unit, stand, StageCommand.BakeSkillCommand(unit.initIdx, aim, equipped.skill.id, battle.gameState.TurnCount)));
        }
    }

    private List<StageCommand> Go(Unit unit, Point cell, StageCommand then) =>
        cell == unit.gridPos ? [then] : [StageCommand.BakeMoveCommand(unit.initIdx, cell, battle.gameState.TurnCount), then];

    /// <summary>Rates the battle some rounds later.</summary>
    private float Judge(StageSaveData save, List<StageCommand> option, Manner manner, int dice)
    {
        StageBattle trial = StageBattle.Resume(data, battle.quest, save);
        trial.Rules.Dice = new Dice(battle.gameState.TurnCount + dice);
        if (!Do(trial, option))
            return -2 * Victory;

        AI others = new(trial);
        Runner runner = new(trial);
        for (int end = trial.gameState.TurnCount + Foresight; !trial.IsOver && trial.gameState.TurnCount < end;)
        {
            Unit next = trial.Ready.First();
            List<StageCommand> orders = others.Decide(next);
            if (manner != Manner.Attack && next.Side == GameState.Turn.Player && orders[^1].type == StageCommand.CommandType.Activated)
                orders = manner == Manner.Wait ? [orders[^1]] : runner.Decide(next);
            Do(trial, orders);
        }
        if (trial.IsOver)
            return trial.HasWon ? Victory : -Victory;
        return trial.Units.Sum(unit => (0.5f + (float)unit.HP / unit.MaxHP) * WorthOf(unit));
    }

    private float WorthOf(Unit unit) => unit.GetFaction() == Faction.Player
        ? wards.Contains(unit.UnitID) ? WorthOfWard : 1
        : goals.Contains(unit.UnitID) ? -WorthOfGoal : -WorthOfFoe;

    private static bool Do(StageBattle trial, List<StageCommand> orders)
    {
        foreach (StageCommand order in orders)
        {
            if (trial.IsOver)
                return true;
            if (trial.WhyNot(order) is not null)
                return false;
            trial.Do(order);
        }
        return true;
    }
}
