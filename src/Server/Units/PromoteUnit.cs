using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Units;

public sealed class PromoteUnit(Requests.PromoteUnit asked) : Command
{
    public override object Run(Call call)
    {
        Player player = call.Player;
        UnitObject unit = player.OwnUnit(asked.unitId);
        UnitPromotionObject? way = call.Tables.Rows<UnitPromotionObject>()
            .Find(row => row.id == asked.unitId && !row.invisable);
        Refusal.Unless(way != null && call.Tables.Unit(way.promote) != null, "error_CannotPromote");
        player.NeedFree(unit, Duty.Away | Duty.AtWar);
        Refusal.Unless(way.isAwaken ? player.Unit(way.promote) is null : unit.limit >= Player.MostLimitBreaks, "error_CannotPromote");
        foreach (UnitPromotionItem item in way.GetItems())
            player.Take(Goods.Item(item.id, item.amount));
        player.Take(Goods.Gold(way.gold));
        player.Take(Goods.Gem(way.gem));
        player.Take(Goods.Karma(way.kp));

        TeamStore.Quests.Links!(player.Account).CallAway(unit);
        if (player.Unit(way.promote) != null)
        {
            player.Part(unit, successor: way.promote);
            player.Give(Goods.Unit(way.promote));
            return "ok";
        }
        if (!way.isAwaken)
            (unit.exp, unit.limit) = (0, 0);
        player.Become(unit, call.Tables.Unit(way.promote)!);
        return "ok";
    }
}
