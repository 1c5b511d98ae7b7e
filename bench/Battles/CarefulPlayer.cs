using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

/// <summary>
/// Plays like a careful human: tries out a unit's possible actions, simulates a round with other dice, and takes the action that came out
/// best. Far too slow for a game, but stages can be judged by it.
/// </summary>
internal sealed class CarefulPlayer(IBattleData data, StageBattle battle)
{
    private const int MostAttacks = 14;

    /// <summary>Weight of a unit whose defeat is the goal of the stage.</summary>
    private const float WorthOfGoal = 5;

    private readonly AI computer = new(battle);
    private readonly GreedyPlayer simple = new(battle);
    private readonly LitCells field = new(battle.Board);
    private readonly BattleInfo preview = new();

    public List<StageCommand> Decide(Unit unit)
    {
        string save = Json.Write(battle.Save());
        return GetOptions(unit).MaxBy(option => Judge(save, option))!;
    }

    private IEnumerable<List<StageCommand>> GetOptions(Unit unit)
    {
        List<List<StageCommand>> options = [computer.Decide(unit), simple.Decide(unit)];
        List<Unit> foes = battle.Units.FindAll(other => other.HP > 0 && !unit.IsFriendly(other));
        if (foes.Count == 0)
            return options;

        List<Point> cells = [];
        field.Place(battle.Units, battle.props);
        field.LightUpWay(unit, cells);
        StageCommand stay = StageCommand.BakeActivatedCommand(unit.initIdx, battle.gameState.TurnCount);
        options.Add([stay]);
        options.Add(Go(unit, cells.MaxBy(cell => foes.Min(foe => foe.gridPos.ManhattanDistance(cell))), stay));
        IEnumerable<(int Worth, List<StageCommand> Orders)> attacks = unit.Skills.Where(
            equipped => unit.WhyNot(equipped) is Obstacle.None)
            .SelectMany(equipped => GetAttacks(unit, equipped, cells, foes));
        return options.Concat(
            attacks.OrderByDescending(static attack => attack.Worth).Take(MostAttacks).Select(static attack => attack.Orders));
    }

    /// <summary>One attack on each target in reach, from the cell that is farthest from all enemies.</summary>
    private IEnumerable<(int Worth, List<StageCommand> Orders)> GetAttacks(
        Unit unit, EquipSkill equipped, List<Point> cells, List<Unit> foes)
    {
        Dictionary<Point, Point> stands = [];
        List<Point> aims = [];
        foreach (Point cell in cells.OrderByDescending(cell => foes.Sum(foe => Math.Min(6, foe.gridPos.ManhattanDistance(cell)))))
        {
            field.LightUpSkillCells(unit, cell, equipped.skill, aims);
            foreach (Point aim in aims.Where(aim => foes.Contains(field.GetUnit(aim)!)))
                stands.TryAdd(aim, cell);
        }
        foreach ((Point aim, Point stand) in stands)
        {
            Unit target = field.GetUnit(aim)!;
            int damage = battle.Rules.ProbeResultValue(unit, stand, target, target.gridPos, equipped.Lv, equipped.skill, false, preview);
            StageCommand strike = StageCommand.BakeSkillCommand(unit.initIdx, aim, equipped.skill.id, battle.gameState.TurnCount);
            yield return (damage < target.HP ? damage : damage + target.MaxHP, Go(unit, stand, strike));
        }
    }

    private List<StageCommand> Go(Unit unit, Point cell, StageCommand then) =>
        cell == unit.gridPos ? [then] : [StageCommand.BakeMoveCommand(unit.initIdx, cell, battle.gameState.TurnCount), then];

    /// <summary>Rates the battle after every unit has acted once more.</summary>
    private float Judge(string save, List<StageCommand> option)
    {
        StageBattle trial = StageBattle.Resume(data, battle.quest, Json.Read<StageSaveData>(save)!);
        trial.Rules.Dice = new Dice(battle.gameState.TurnCount + 1);
        if (!Do(trial, option))
            return float.MinValue;

        AI others = new(trial);
        for (int end = trial.gameState.TurnCount + 2; !trial.IsOver && trial.gameState.TurnCount < end;)
            Do(trial, others.Decide(trial.Ready.First()));
        if (trial.IsOver)
            return trial.HasWon ? float.MaxValue : -1000;

        int[] goals =
        [
            .. trial.questConditions.Conditions.Where(static one => one.Type == QuestConditionType.Assassinate)
                .SelectMany(static one => one.Values),
        ];
        return trial.Units.Sum(unit =>
        {
            float worth = 0.5f + (float)unit.HP / unit.MaxHP;
            return unit.GetFaction() == Faction.Player ? worth : goals.Contains(unit.UnitID) ? -WorthOfGoal * worth : -worth;
        });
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
