using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Engine;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Decides what units do: the player's clicks, the computer, a list that was written down, another player's machine.</summary>
public interface IStageLeader
{
    /// <summary>Takes as long as it needs to put orders for one of those who are ready into a list. An empty list means: ask again.</summary>
    IEnumerator Decide(List<StageCommand> orders);
}

/// <summary>Lets the computer think.</summary>
public sealed class ComputerLeader(StageBattle battle) : IStageLeader
{
    private readonly AI ai = new(battle);

    public IEnumerator Decide(List<StageCommand> orders)
    {
        var unit = battle.Ready.First();
        orders.AddRange(ai.Decide(unit));
        if (battle.WhyNot(orders[0]) is not { } problem)
            yield break;

        // Whatever is wrong with the plan, the battle goes on.
        Log.Error($"The computer's order for {unit.Row?.name} was refused: {problem}");
        orders.Clear();
        orders.Add(StageCommand.BakeActivatedCommand(unit.initIdx, battle.gameState.TurnCount));
    }
}
