using Vellmarch.Server.Players;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Shop;

/// <summary>Additional room for sale, in fixed amounts.</summary>
/// <param name="price">In gems.</param>
public sealed record Capacity(int places, int price)
{
    /// <summary>Takes the price. A lot without places is not for sale.</summary>
    /// <returns>The places to add.</returns>
    public int Sell(Player player)
    {
        Refusal.Unless(places > 0, "error_ItemNotFound");
        player.Take(Goods.Gem(price));
        return places;
    }
}

public sealed class BuyUnitCap : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(call.Player.Account.UseOfBeds(call.Tables.World) > 0, "error_BedsEnough");
        call.Player.Account.unitCap += ShopTable.Of(call).unitPlaces.Sell(call.Player);
        return "ok";
    }
}

public sealed class UseGemToRecoveryAP : Command
{
    public override object Run(Call call)
    {
        call.Player.Take(Goods.Gem(Refill.Gems));
        call.Player.AddActionPoints(call.Player.MostActionPoints);
        return "ok";
    }
}

public sealed class BuyFriendCap : Command
{
    public override object Run(Call call)
    {
        call.Player.Account.friendCap += ShopTable.Of(call).friendPlaces.Sell(call.Player);
        return "ok";
    }
}
