using System.Diagnostics;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Battle;

/// <summary>
/// Plays a battle again to see whether it can have gone as somebody says. The player's units take any order that the rules allow; all
/// others do what the computer decides for them, so that nobody wins against foes who stand still.
/// </summary>
public static class BattleReplay
{
    /// <param name="data">The tables.</param>
    /// <param name="quest">The stage.</param>
    /// <param name="settings">How the battle began.</param>
    /// <param name="orders">Everything that was ordered on all sides.</param>
    /// <param name="limit">A battle that takes longer than this is not believed.</param>
    /// <returns>The battle after the last order; null when it cannot have gone that way.</returns>
    public static StageBattle? Play(
        IBattleData data, QuestObject quest, StageSettingData settings, IEnumerable<StageCommand> orders, TimeSpan limit)
    {
        var begun = Stopwatch.GetTimestamp();
        var battle = StageBattle.Begin(data, quest, settings, out _);
        var computer = new AI(battle);
        Queue<StageCommand> plan = [];
        foreach (var order in orders)
        {
            if (Stopwatch.GetElapsedTime(begun) > limit || battle.WhyNot(order) is not null)
                return null;
            if (battle.GetUnitWithInitIdx(order.subUnitIdx) is { Team: not (int)GameState.Turn.Player } && !IsPlanned(order))
                return null;
            battle.Do(order);
        }

        return battle;

        // Whoever closes the game between two orders of a plan comes back to a computer that has made a new one.
        bool IsPlanned(StageCommand order)
        {
            if (plan.TryDequeue(out var next) && next == order)
                return true;
            plan = new(computer.DecideNext());
            return plan.Dequeue() == order;
        }
    }
}
