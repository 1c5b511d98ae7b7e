using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Shop;

/// <summary>Additional room for sale, in fixed amounts.</summary>
/// <param name="price">In gems.</param>
public sealed record Capacity(int places, int price);

public sealed class BuyUnitCap : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(call.Player.Account.UseOfBeds(call.Tables.World) > 0, "error_BedsEnough");
        Capacity lot = ShopTable.Of(call).unitPlaces;
        call.Player.Take(Goods.Gem(lot.price));
        call.Player.Account.unitCap += lot.places;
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
        Capacity lot = ShopTable.Of(call).friendPlaces;
        call.Player.Take(Goods.Gem(lot.price));
        call.Player.Account.friendCap += lot.places;
        return "ok";
    }
}
