using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Shop;

public sealed class GetShopContent : Command
{
    public override object Run(Call call) => ShopTable.Of(call).goods;
}

public sealed class GetKPShopContent : Command
{
    public override object Run(Call call) => ShopTable.Of(call).karmaGoods;
}

public sealed class GetActivityShopList : Command
{
    public override object Run(Call call) => Stores.Open(call).Select(static store => store.zone);
}

public sealed class GetActivityShopItems(Requests.GetActivityShopItems asked) : Command
{
    public override object Run(Call call) => Stores.Find(call, asked.activityID).slots.Select(slot =>
    {
        ActivityStoreContent shown = Json.Copy(slot.content);
        (shown.limit, shown.period) = (Stores.Left(call, asked.activityID, slot), slot.period);
        return shown;
    });
}
