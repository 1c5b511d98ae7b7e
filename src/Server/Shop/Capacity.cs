using Vellmarch.Server.Players;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Shop;

/// <summary>Additional room for sale, in fixed amounts.</summary>
/// <param name="price">In gems.</param>
public sealed record Capacity(int places, int price)
{
    /// <summary>Takes the price. A lot without places is not for sale.</summary>
    /// <param name="agreed">The price that the player has agreed to; below 0 when it is not known.</param>
    /// <returns>The places to add.</returns>
    public int Sell(Player player, int agreed)
    {
        Refusal.Unless(places > 0, "error_ItemNotFound");
        Price.Agree(Goods.Gem(price), 1, agreed);
        player.Take(Goods.Gem(price));
        return places;
    }
}

public sealed class GetRoomForSale(Requests.GetRoomForSale asked) : Command
{
    public override object Run(Call call)
    {
        ShopTable shop = ShopTable.Of(call);
        Capacity lot = asked.forFriends ? shop.friendPlaces : shop.unitPlaces;
        return new Requests.GetRoomForSale.Lot(lot.places, lot.price);
    }
}

public sealed class BuyUnitCap(Requests.BuyUnitCap asked) : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(call.Player.Account.UseOfBeds(call.Tables.World) > 0, "error_BedsEnough");
        call.Player.Account.unitCap += ShopTable.Of(call).unitPlaces.Sell(call.Player, asked.agreed);
        return "ok";
    }
}

public sealed class UseGemToRecoveryAP(Requests.UseGemToRecoveryAP asked) : Command
{
    public override object Run(Call call)
    {
        call.Player.Take(Goods.Gem(Refill.Gems));
        Price.AgreeOnGain(call.Player.AddActionPoints(call.Player.MostActionPoints), asked.atLeast);
        return "ok";
    }
}

public sealed class BuyFriendCap(Requests.BuyFriendCap asked) : Command
{
    public override object Run(Call call)
    {
        call.Player.Account.friendCap += ShopTable.Of(call).friendPlaces.Sell(call.Player, asked.agreed);
        return "ok";
    }
}
