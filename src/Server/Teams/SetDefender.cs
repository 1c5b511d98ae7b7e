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
            Refusal.Unless(!kind.Needs(player.Account, behindID), "error_LastInTeam");
            canRetry = !isAgreed;
            int served = links.Of(behind).Front;
            Refusal.Unless(isAgreed || served == TeamArrangement.Nobody || served == frontID, "error_DefenderServesOther");
            Refusal.Unless(isAgreed || kind.TeamsWith(player.Account, behindID).Count == 0, "error_DefenderInTeam");
            canRetry = false;
            kind.Leave(player.Account, behindID);
        }
        links.Set(front, behind);
        return new Requests.SetDefenderResult("", false);

        bool IsHolding(int unit) => player.Account.DutiesOf(unit).HasFlag(Duty.Holds);
    }
}
