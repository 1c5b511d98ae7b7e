using Vellmarch.Server.Lobby;
using Vellmarch.Server.Players;
using Vellmarch.Server.Shop;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Units;

public sealed class DismissUnits(Requests.DismissUnits asked) : Command
{
    public override object Run(Call call)
    {
        Price.AgreeOnGain(asked.unitIDArr.Sum(id => Farewell.Say(call, id)), asked.atLeast);
        return "";
    }
}

public sealed class Dismiss(Requests.Dismiss asked) : Command
{
    public override object? Run(Call call)
    {
        Farewell.Say(call, asked.unitId);
        return null;
    }
}

public static class Farewell
{
    /// <returns>The karma that the player gets for it.</returns>
    public static int Say(Call call, int id)
    {
        Player player = call.Player;
        UnitObject unit = player.OwnUnit(id);
        Refusal.Unless(!unit.locked && !UnitDataObject.IsMyMainUnit(id) && call.Tables.Unit(id)?.dismiss == true, "error_UnitStays");
        player.NeedFree(unit, Duty.Away | Duty.AtWar | Duty.Holds | Duty.Alone);
        int karma = WorthOf(call, unit);
        player.Part(unit);
        player.Give(Goods.Karma(karma));
        return karma;
    }

    /// <summary>The karma for dismissing a unit, which is higher on some days.</summary>
    public static int WorthOf(Call call, UnitObject unit) =>
        GetActivityNow.Scale(call, LevelInfoObject.KarmaActivity, call.Player.KarmaFor(unit));
}
