using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

/// <summary>
/// Plays like a thoughtful human: plays the next two rounds for each of a unit's best blows, heals and retreats, twice and with other dice
/// than the battle has, and takes the one that came out best. Far too slow for a game, but stages can be judged by it.
/// </summary>
internal sealed class CarefulPlayer(IBattleData data, StageBattle battle)
{
    private const int MostBlows = 8, MostHeals = 3;

    /// <summary>Friends who have more than this share of their health are not healed.</summary>
    private const float Scratched = 0.85f;

    /// <summary>Weights of a foe, above that of a friend, since waiting wins nothing, and of one whose defeat is the goal of the stage.</summary>
    private const float WorthOfFoe = 1.3f, WorthOfGoal = 6;

    private const float Victory = 1000;

    private readonly AI computer = new(battle);
    private readonly GreedyPlayer simple = new(battle);
    private readonly LitCells field = new(battle.Board);
    private readonly BattleInfo preview = new();

    private readonly int[] goals =
    [
        .. battle.questConditions.Conditions.Where(static one => one.Type == QuestConditionType.Assassinate)
            .SelectMany(static one => one.Values),
    ];

    public List<StageCommand> Decide(Unit unit)
    {
        string save = Json.Write(battle.Save());
        return GetOptions(unit).MaxBy(option => Judge(save, option, dice: 1) + Judge(save, option, dice: 2))!;
    }

    private List<List<StageCommand>> GetOptions(Unit unit)
    {
        List<List<StageCommand>> options = [computer.Decide(unit), simple.Decide(unit)];
        List<Unit> foes = battle.Units.FindAll(other => other.HP > 0 && !unit.IsFriendly(other));
        if (foes.Count == 0)
            return options;

        List<Point> cells = [];
        field.Place(battle.Units, battle.props);
        field.LightUpWay(unit, cells);
        cells = [.. cells.OrderByDescending(cell => foes.Sum(foe => Math.Min(6, foe.gridPos.ManhattanDistance(cell))))];
        StageCommand stay = StageCommand.BakeActivatedCommand(unit.initIdx, battle.gameState.TurnCount);
        options.Add([stay]);
        options.Add(Go(unit, cells.MaxBy(cell => foes.Min(foe => foe.gridPos.ManhattanDistance(cell))), stay));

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

    /// <summary>Rates the battle two rounds later.</summary>
    private float Judge(string save, List<StageCommand> option, int dice)
    {
        StageBattle trial = StageBattle.Resume(data, battle.quest, Json.Read<StageSaveData>(save)!);
        trial.Rules.Dice = new Dice(battle.gameState.TurnCount + dice);
        if (!Do(trial, option))
            return -2 * Victory;

        AI others = new(trial);
        for (int end = trial.gameState.TurnCount + 2; !trial.IsOver && trial.gameState.TurnCount < end;)
            Do(trial, others.Decide(trial.Ready.First()));
        if (trial.IsOver)
            return trial.HasWon ? Victory : -Victory;
        return trial.Units.Sum(unit => (0.5f + (float)unit.HP / unit.MaxHP)
            * (unit.GetFaction() == Faction.Player ? 1 : goals.Contains(unit.UnitID) ? -WorthOfGoal : -WorthOfFoe));
    }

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
