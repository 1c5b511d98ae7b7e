using Vellmarch.Server.Arena;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Teams;

/// <summary>
/// Stores the teams of one mode. Clients replace their own teams by those of the reply, so a refusal also carries the stored ones.
/// </summary>
public abstract class TeamCommand : Command
{
    private UserDataObject? account;

    public sealed override object? Refused(string text) => account is null ? null : Describe(account, text);

    public sealed override object Run(Call call)
    {
        // A copy of the stored state, in case the change is refused half way.
        account = Shared.Json.Copy(call.Player.Account);
        Change(call.Player, call.Player.Account);
        PvPStanding.Measure(call, call.Player);
        return Describe(call.Player.Account, "");
    }

    protected abstract void Change(Player player, UserDataObject account);

    protected abstract object Describe(UserDataObject account, string error);
}
