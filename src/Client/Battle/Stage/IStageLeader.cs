using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Gives orders to units: the player's input, the computer, or the machines of other players.</summary>
public interface IStageLeader
{
    /// <summary>
    /// Adds orders for a ready unit to the list, and may take any time for it. If the list stays empty, the caller asks again.
    /// </summary>
    IEnumerator Decide(List<StageCommand> orders);
}

/// <summary>Lets the computer give the orders.</summary>
/// <param name="battle">The battle.</param>
/// <param name="selected">The unit that the player has selected. The company begins with it.</param>
public sealed class ComputerLeader(StageBattle battle, Func<Unit?> selected) : IStageLeader
{
    private readonly AI ai = new(battle);

    /// <summary>Whether the computer may use the player's skills with limited uses.</summary>
    public bool UsesSkills
    {
        get => ai.autoUseSkill;
        set => ai.autoUseSkill = value;
    }

    public IEnumerator Decide(List<StageCommand> orders)
    {
        orders.AddRange(ai.DecideNext(battle.Ready.First().Side == GameState.Turn.Player ? selected() : null));
        yield break;
    }
}
