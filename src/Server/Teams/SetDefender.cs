using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Teams;

/// <summary>
/// Puts a unit behind another one as its supporter, or with -1 takes the supporter away. This is about quests: the teams of the
/// arena and of guilds have supporters of their own.
/// </summary>
public sealed class SetDefender(Requests.SetDefender asked) : SupportCommand
{
    protected override (int, int) Pair => (asked.vanguard, asked.defender);

    protected override bool IsInsisting => asked.forceChange;

    protected override IEnumerable<List<int>> Teams(UserDataObject account) => All(account.team);

    protected override (int Front, int Behind) Links(UnitObject unit) => (unit.vanguard, unit.defender);

    protected override void Link(UnitObject unit, int? front, int? behind) =>
        (unit.vanguard, unit.defender) = (front ?? unit.vanguard, behind ?? unit.defender);
}

/// <summary>The same for the teams that hold areas down.</summary>
public sealed class SetSuppressDefender(Requests.SetSuppressDefender asked) : SupportCommand
{
    protected override (int, int) Pair => (asked.suppressVanguard, asked.suppressDefender);

    protected override bool IsInsisting => asked.forceChange;

    protected override IEnumerable<List<int>> Teams(UserDataObject account) => All(account.suppressTeam);

    protected override (int Front, int Behind) Links(UnitObject unit) => (unit.suppressVanguard, unit.suppressDefender);

    protected override void Link(UnitObject unit, int? front, int? behind) =>
        (unit.suppressVanguard, unit.suppressDefender) = (front ?? unit.suppressVanguard, behind ?? unit.suppressDefender);
}

public abstract class SupportCommand : Command
{
    private const int Nobody = -1;

    private bool canRetry;

    public override object Refused(string word, string text) => new Requests.SupportAnswer(text, canRetry);

    public override object Run(Call call)
    {
        Player player = call.Player;
        (int frontID, int behindID) = Pair;
        UnitObject front = player.OwnUnit(frontID);
        if (behindID >= 0)
        {
            Refusal.Unless(frontID != behindID);
            UnitObject behind = player.OwnUnit(behindID);
            canRetry = !IsInsisting;
            int served = Links(behind).Front;
            Refusal.Unless(IsInsisting || served == Nobody || served == frontID, "error_DefenderServesOther");
            Refusal.Unless(IsInsisting || !Teams(player.Account).Any(team => team.Contains(behindID)), "error_DefenderInTeam");
            player.TakeOutOf(Teams(player.Account), behindID);
            Free(player, front);
            Free(player, behind);
            Link(front, null, behindID);
            Link(behind, frontID, null);
        }
        else
            Free(player, front);
        player.RefreshSupporters();
        return new Requests.SupportAnswer("", false);
    }

    protected abstract (int Front, int Behind) Pair { get; }

    protected abstract bool IsInsisting { get; }

    /// <summary>The teams that go by these links.</summary>
    protected abstract IEnumerable<List<int>> Teams(UserDataObject account);

    protected abstract (int Front, int Behind) Links(UnitObject unit);

    /// <summary>Changes one or both of a unit's links.</summary>
    protected abstract void Link(UnitObject unit, int? front, int? behind);

    protected static IEnumerable<List<int>> All(Dictionary<string, List<int>?>? teams) => teams?.Values.OfType<List<int>>() ?? [];

    /// <summary>Undoes both links of a unit, on either side.</summary>
    private void Free(Player player, UnitObject unit)
    {
        (int front, int behind) = Links(unit);
        if (player.Unit(front) is { } served)
            Link(served, null, Nobody);
        if (player.Unit(behind) is { } supporter)
            Link(supporter, Nobody, null);
        Link(unit, Nobody, Nobody);
    }
}
