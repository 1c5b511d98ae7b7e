using Vellmarch.Server.Arena;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Teams;

public sealed class SetDefender(Requests.SetDefender asked) : SupportCommand
{
    public override object Run(Call call) => Run(call, asked.vanguard, asked.defender, asked.forceChange, TeamStore.Quests);
}

public sealed class SetSuppressDefender(Requests.SetSuppressDefender asked) : SupportCommand
{
    public override object Run(Call call) =>
        Run(call, asked.suppressVanguard, asked.suppressDefender, asked.forceChange, TeamStore.Suppression);
}

public abstract class SupportCommand : Command
{
    private bool canRetry;

    public override object Refused(string text) => new Requests.SetDefenderResult(text, canRetry);

    protected object Run(Call call, int frontID, int behindID, bool isAgreed, TeamStore kind)
    {
        Player player = call.Player;
        UnitObject front = player.OwnUnit(frontID);
        UnitObject? behind = null;
        SupportLinks links = kind.Links!(player.Account);
        // A team that holds an area stays as it set out.
        Refusal.Unless(kind != TeamStore.Suppression || !IsHolding(frontID) && !IsHolding(behindID), "error_TeamIsBusy");
        if (behindID >= 0)
        {
            Refusal.Unless(frontID != behindID);
            behind = player.OwnUnit(behindID);
            player.NeedFree(behind, Duty.Away);
            TeamStore[] left = [.. kind.LeftBySupporters.Where(one => one.TeamsWith(player.Account, behindID).Count > 0)];
            Refusal.Unless(!Array.Exists(left, one => one.Needs(player.Account, behindID)), "error_LastInTeam");
            canRetry = !isAgreed;
            int served = links.Of(behind).Front;
            Refusal.Unless(isAgreed || served == TeamArrangement.Nobody || served == frontID, "error_DefenderServesOther");
            Refusal.Unless(isAgreed || left.Length == 0, "error_DefenderInTeam");
            canRetry = false;
            foreach (TeamStore one in left)
                one.Leave(player.Account, behindID);
        }
        links.Set(front, behind);
        // The team that defends the player in the arena may have lost somebody.
        PvPStanding.Measure(call, player);
        return new Requests.SetDefenderResult("", false);

        bool IsHolding(int unit) => player.Account.DutiesOf(unit).HasFlag(Duty.Holds);
    }
}
