using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Teams;

public sealed class SetDefender(Requests.SetDefender asked) : SupportCommand
{
    public override object Run(Call call) => Run(call.Player, asked.vanguard, asked.defender, asked.forceChange, TeamStore.Quests);
}

public sealed class SetSuppressDefender(Requests.SetSuppressDefender asked) : SupportCommand
{
    public override object Run(Call call) =>
        Run(call.Player, asked.suppressVanguard, asked.suppressDefender, asked.forceChange, TeamStore.Suppression);
}

public abstract class SupportCommand : Command
{
    private bool canRetry;

    public override object Refused(string text) => new Requests.SetDefenderResult(text, canRetry);

    protected object Run(Player player, int frontID, int behindID, bool isInsisting, TeamStore kind)
    {
        UnitObject front = player.OwnUnit(frontID);
        UnitObject? behind = null;
        SupportLinks links = kind.Links!(player.Account);
        if (behindID >= 0)
        {
            Refusal.Unless(frontID != behindID);
            behind = player.OwnUnit(behindID);
            player.NeedFree(behind, Duty.Away);
            canRetry = !isInsisting;
            int served = links.Of(behind).Front;
            Refusal.Unless(isInsisting || served == TeamArrangement.Nobody || served == frontID, "error_DefenderServesOther");
            Refusal.Unless(isInsisting || !links.IsInFront(behindID), "error_DefenderInTeam");
        }
        // A team that holds an area stays as it set out.
        Refusal.Unless(kind != TeamStore.Suppression || !IsHolding(front) && !IsHolding(behind), "error_TeamIsBusy");
        links.Set(front, behind);
        return new Requests.SetDefenderResult("", false);

        bool IsHolding(UnitObject? unit) => unit is not null && player.Account.DutiesOf(unit.id).HasFlag(Duty.Holds);
    }
}
