using System.Diagnostics;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Battle;

/// <summary>
/// Replays a battle to check a reported result. The player's units follow any legal orders; all others act as the computer decides, so that
/// no battle is won against enemies who stand still.
/// </summary>
public static class BattleReplay
{
    private const string TooLong = "The battle takes too long to be played again.";

    /// <param name="data">The tables.</param>
    /// <param name="quest">The stage.</param>
    /// <param name="settings">How the battle began.</param>
    /// <param name="orders">Everything that was ordered on all sides.</param>
    /// <param name="limit">The longest time that it may take.</param>
    /// <param name="isGiven">
    /// Whether a player has given an order; all others must be the computer's. Without it, players give all orders of their side.
    /// </param>
    /// <returns>The battle after the last order; null when the orders are not possible.</returns>
    /// <exception cref="TimeoutException">The machine was too busy to finish it.</exception>
    public static StageBattle? Play(
        IBattleData data, QuestObject quest, StageSettingData settings, IEnumerable<StageCommand> orders, TimeSpan limit,
        Func<StageBattle, StageCommand, bool>? isGiven = null)
    {
        isGiven ??= IsOfPlayers;
        long begun = Stopwatch.GetTimestamp();
        StageBattle battle = StageBattle.Begin(data, quest, settings, out _);
        AI computer = new(battle);
        Queue<StageCommand> plan = [];
        foreach (StageCommand order in orders)
        {
            if (Stopwatch.GetElapsedTime(begun) > limit)
                throw new TimeoutException(TooLong);
            if (battle.WhyNot(order) is not null)
                return null;
            if (!isGiven(battle, order) && !IsPlanned(order))
                return null;
            battle.Do(order);
        }
        return battle;

        // Reopening the game between two orders of a plan discards it, so the computer may have made a new one.
        bool IsPlanned(StageCommand order)
        {
            if (plan.TryDequeue(out StageCommand? next) && next == order)
                return true;
            plan = battle.Ready.Any() ? new(computer.DecideNext()) : [];
            return plan.TryDequeue(out next) && next == order;
        }
    }

    /// <summary>Plays a battle that several players have fought together, as far as their room has told it.</summary>
    /// <param name="data">The tables.</param>
    /// <param name="quest">The stage.</param>
    /// <param name="settings">How the battle began.</param>
    /// <param name="told">What the players have ordered. It is used up.</param>
    /// <param name="limit">The longest time that it may take.</param>
    /// <exception cref="TimeoutException">The machine was too busy to finish it.</exception>
    public static StageBattle Play(IBattleData data, QuestObject quest, StageSettingData settings, SharedOrders told, TimeSpan limit)
    {
        long begun = Stopwatch.GetTimestamp();
        StageBattle battle = StageBattle.Begin(data, quest, settings, out _);
        AI computer = new(battle);
        while (!battle.HasWon && Next() is { Count: > 0 } orders)
        {
            if (Stopwatch.GetElapsedTime(begun) > limit)
                throw new TimeoutException(TooLong);
            foreach (StageCommand order in orders.TakeWhile(order => battle.WhyNot(order) is null))
                battle.Do(order);
        }
        return battle;

        List<StageCommand> Next()
        {
            if (told.DeciderOf(battle) is null)
                return computer.DecideNext();
            while (told.Take(battle, out bool counts) is { } batch)
            {
                if (counts)
                    return batch.cmds;
            }
            return [];
        }
    }

    /// <summary>Whether an order is about no unit, or about one on the players' side.</summary>
    public static bool IsOfPlayers(StageBattle battle, StageCommand order) =>
        battle.GetUnitWithInitIdx(order.subUnitIdx) is null or { Side: GameState.Turn.Player };
}
