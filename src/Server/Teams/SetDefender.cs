using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Teams;

public sealed class SetDefender(Requests.SetDefender asked) : SupportCommand
{
    public override object Run(Call call) => Run(call.Player, asked.vanguard, asked.defender, asked.forceChange, holdAreas: false);
}

public sealed class SetSuppressDefender(Requests.SetSuppressDefender asked) : SupportCommand
{
    public override object Run(Call call) =>
        Run(call.Player, asked.suppressVanguard, asked.suppressDefender, asked.forceChange, holdAreas: true);
}

public abstract class SupportCommand : Command
{
    private const int Nobody = -1;

    private bool canRetry;

    public override object Refused(string text) => new Requests.SupportAnswer(text, canRetry);

    protected object Run(Player player, int frontID, int behindID, bool isInsisting, bool holdAreas)
    {
        UnitObject front = player.OwnUnit(frontID);
        UnitObject? behind = null;
        SupportLinks links = player.Supporters(holdAreas);
        if (behindID >= 0)
        {
            Refusal.Unless(frontID != behindID);
            behind = player.OwnUnit(behindID);
            canRetry = !isInsisting;
            int served = links.Of(behind).Front;
            Refusal.Unless(isInsisting || served == Nobody || served == frontID, "error_DefenderServesOther");
            Refusal.Unless(isInsisting || !links.IsInFront(behindID), "error_DefenderInTeam");
        }
        links.Set(front, behind);
        return new Requests.SupportAnswer("", false);
    }
}
