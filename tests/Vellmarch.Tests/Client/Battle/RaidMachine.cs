using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Client.Battle.Raids;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Client.Battle;

/// <summary>A machine in a shared battle, without graphics. Its player thinks for a while, then does what the computer would do.</summary>
internal sealed class RaidMachine(RoomWithoutWires.Line line, RoomObject room, Func<double> clock, Random random)
{
    private static readonly int[] Companions = [2002, 2026, 2030, 2010];

    private IEnumerator? keeping;

    public string Player => line.Player;

    public MultiplayController Shared { get; } = new(line, room, line.Player, clock);

    /// <summary>The time until which the machine still shows earlier actions.</summary>
    public double ShowsUntil { get; set; }

    /// <summary>The time until which the player thinks.</summary>
    public double ThinksUntil { get; set; }

    public bool IsAsleep { get; set; }

    /// <summary>Whether the machine has stopped completely.</summary>
    public bool IsFrozen { get; set; }

    /// <summary>The number of defeats after which the player wants another try.</summary>
    public int Tries { get; set; }

    /// <summary>Whether the player's orders have been sent.</summary>
    public bool HasDecided { get; private set; }

    public bool IsAtEnd => Shared.Battle.HasWon || Shared.IsGivenUp || Shared.IsCutOff;

    /// <summary>Makes an account with one unit. Levels and skills differ from player to player.</summary>
    public static StageParty.Other MakeAccount(string player, int number)
    {
        UnitObject unit = new()
        {
            id = Companions[number], exp = 4000 * (number + 1) * (number + 1), skill1 = 14 + number, skill2 = 63 + number, skill3 = -1,
        };
        return new StageParty.Other(new UserDataObject
        {
            UID = player, units = [unit], skills = [new() { id = 14 + number, num = 3 + number }],
            skillObjs = [new() { id = 14 + number, exp = 500 * number }, new() { id = 63 + number, exp = 2000 * number }],
        }, null, [unit.id], []);
    }

    /// <summary>Stops the machine for some seconds, with all that it would hear.</summary>
    public void Freeze(float seconds) => line.HeldUntil = clock() + seconds;

    /// <param name="carriedOut">Receives the battle after each order.</param>
    public void Step(Action<StageBattle>? carriedOut = null)
    {
        if (clock() < line.HeldUntil)
            return;
        Shared.Update();
        keeping ??= Shared.KeepLine();
        if (keeping.MoveNext() && keeping.Current is IEnumerator search)
            while (search.MoveNext()) { }
        if (clock() < ShowsUntil)
            return;
        StageBattle battle = Shared.Battle;
        IReadOnlyList<StageCommand> orders = Shared.Next();
        HasDecided &= orders.Count == 0;
        foreach (StageCommand order in orders)
        {
            if (battle.WhyNot(order) is not null)
                break;
            battle.Do(order);
            ShowsUntil = clock() + random.NextSingle() * 3;
            carriedOut?.Invoke(battle);
        }
        if (orders.Count > 0 || !Shared.IsMyTurn || IsAsleep)
            ThinksUntil = clock() + random.NextSingle() * 4;
        else if (clock() >= ThinksUntil)
            Decide(battle);
    }

    private void Decide(StageBattle battle)
    {
        HasDecided = true;
        if (battle.IsOver)
            Shared.Retry(Tries-- > 0 ? 1 : -1);
        else
            Shared.SendCmds(new AI(battle).Decide(battle.Ready.First(Shared.IsMine)));
    }
}
