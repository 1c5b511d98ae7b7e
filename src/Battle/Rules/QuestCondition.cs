using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// How a stage is won and lost, besides the fixed rules: a side without units loses, and so does the player when the turns run out.
/// </summary>
public sealed class QuestCondition
{
    private readonly List<(QuestConditionType Type, int[] Values)> conditions = [];

    /// <summary>The outcomes, best first: of several ordinary conditions the best outcome counts.</summary>
    public enum Outcome
    {
        Won = 0,
        GoingOn = 1,
        Lost = 2,
    }

    public IReadOnlyList<(QuestConditionType Type, int[] Values)> Conditions => conditions;

    /// <summary>The conditions of a quest; one without any requires the defeat of every enemy within its turns.</summary>
    public static QuestCondition Of(QuestObject quest)
    {
        QuestCondition all = new();
        foreach ((QuestConditionType type, QuestConditionContent content) in (quest.conditionTypes ?? []).Zip(quest.conditions ?? []))
            all.AddCondition(type, content.list);
        if (all.conditions.Count == 0)
            all.AddCondition(QuestConditionType.WipeEnemyInTurns, quest.MaxTurn);
        return all;
    }

    public void AddCondition(QuestConditionType type, params int[] values) => conditions.Add((type, [.. values]));

    /// <summary>Checks the current outcome.</summary>
    /// <param name="remark">What the units say about it.</param>
    public Outcome CheckConditions(IBattle battle, out SpeakEvent remark)
    {
        remark = SpeakEvent.none;
        Outcome outcome = battle.Units.Exists(IsFoe) ? Outcome.Lost : Outcome.Won;
        foreach ((QuestConditionType type, int[] values) in conditions)
        {
            Outcome result = CheckCondition(type, values, battle);
            if (type == QuestConditionType.OccupySpot && result == Outcome.Won)
                remark = SpeakEvent.reachGoalPoint;
            if (type is not (QuestConditionType.DefendVIP or QuestConditionType.DefendSpot))
            {
                outcome = (Outcome)Math.Min((int)outcome, (int)result);
            }
            else if (result == Outcome.Lost)
            {
                // The unit or cell to be defended is lost, which no other condition can make up for.
                outcome = Outcome.Lost;
                if (type == QuestConditionType.DefendVIP)
                    remark = SpeakEvent.mainCharacterRetreat;
                break;
            }
        }
        if (!HasTeam(battle, GameState.Turn.Player))
            outcome = Outcome.Lost;
        if (outcome == Outcome.Won || battle.gameState.TurnCount <= battle.gameState.TurnLimit)
            return outcome;
        remark = SpeakEvent.overLimitTurn;
        return Outcome.Lost;
    }

    public static Outcome CheckCondition(QuestConditionType type, int[] values, IBattle battle)
    {
        int turn = battle.gameState.TurnCount;
        switch (type)
        {
            case QuestConditionType.WipeEnemyInTurns:
                if (!HasTeam(battle, GameState.Turn.Enemy))
                    return Outcome.Won;
                return turn > values.FirstOrDefault() ? Outcome.Lost : Outcome.GoingOn;

            case QuestConditionType.Assassinate:
                // A unit of the same kind may meanwhile have joined the player.
                bool isLeft = battle.Units.Exists(unit => IsFoe(unit) && IsAlive(unit) && values.Contains(unit.UnitID));
                return isLeft ? Outcome.GoingOn : Outcome.Won;

            case QuestConditionType.OccupySpot:
                return Cells(values).Any(cell => battle.GetUnit(cell) is not { } unit || IsFoe(unit)) ? Outcome.GoingOn : Outcome.Won;

            case QuestConditionType.DefendVIP:
                return Array.TrueForAll(values, id => IsSafe(battle, id)) ? Outcome.Won : Outcome.Lost;

            case QuestConditionType.DefendSpot:
                return Cells(values).Any(cell => battle.GetUnit(cell) is { } unit && IsFoe(unit)) ? Outcome.Lost : Outcome.Won;

            case QuestConditionType.SurviveTurns:
                return turn > values.FirstOrDefault() ? Outcome.Won : Outcome.GoingOn;

            default:
                return Outcome.GoingOn;
        }
    }

    /// <summary>
    /// The units on the field that a condition means by a kind. The player may have brought one like a guest, who then does not count.
    /// </summary>
    public static List<Unit> UnitsMeant(IBattle battle, QuestConditionType type, int id)
    {
        List<Unit> all = battle.Units.FindAll(unit => unit.UnitID == id && IsFoe(unit) == (type == QuestConditionType.Assassinate));
        return all.Exists(IsGuest) ? all.FindAll(IsGuest) : all;
    }

    private static bool IsFoe(Unit unit) => unit.GetFaction() != Faction.Player;

    private static bool HasTeam(IBattle battle, GameState.Turn team) => battle.Units.Exists(unit => unit.Team == (int)team);

    private static bool IsAlive(Unit unit) => unit.HP > 0;

    /// <summary>
    /// Whether the unit to be protected is alive. The player's own team may have one of the same kind, which only counts when there is no
    /// other.
    /// </summary>
    private static bool IsSafe(IBattle battle, int id) =>
        battle.Units.Exists(unit => unit.UnitID == id && IsAlive(unit))
        && !battle.DeadUnits.Exists(unit => unit.UnitID == id && IsGuest(unit));

    private static bool IsGuest(Unit unit) => unit is { ownerUID: null or "" or Unit.ComputerOwner } && !IsFoe(unit);

    /// <summary>The cells that a condition names.</summary>
    public static IEnumerable<Point> Cells(int[] values) =>
        values.Chunk(2).Where(pair => pair.Length == 2).Select(pair => new Point(pair[0], pair[1]));
}
