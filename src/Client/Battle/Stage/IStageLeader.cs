using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Battle.Computer;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Decides what units do: the player's clicks, the computer, a list that was written down, another player's machine.</summary>
public interface IStageLeader
{
    /// <summary>
    /// Takes as long as it needs to put orders for one of those who are ready into a list. An empty list means: ask again.
    /// </summary>
    IEnumerator Decide(List<StageCommand> orders);
}

/// <summary>Lets two legions strike again and again: in wars nobody chooses.</summary>
public sealed class LegionLeader : IStageLeader
{
    public IEnumerator Decide(List<StageCommand> orders)
    {
        orders.Add(new StageCommand { type = StageCommand.CommandType.Exchange });
        yield break;
    }
}

/// <summary>Lets the computer think.</summary>
public sealed class ComputerLeader(StageBattle battle) : IStageLeader
{
    private readonly AI ai = new(battle);

    /// <summary>Whether the player's own side may use skills that run out.</summary>
    public bool UsesSkills
    {
        set => ai.autoUseSkill = value;
    }

    public IEnumerator Decide(List<StageCommand> orders)
    {
        orders.AddRange(ai.DecideNext());
        yield break;
    }
}
