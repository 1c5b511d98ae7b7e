namespace Vellmarch.Server.Shop;

public sealed class BuyActivityItems(Requests.BuyActivityItems asked) : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(asked.shopID.Count > 0 && asked.shopID.Count == asked.amount.Count);
        ShopTable.Store store = Stores.Find(call, asked.activityID);
        for (int i = 0; i < asked.shopID.Count; i++)
            Stores.Buy(call, store, asked.shopID[i], asked.amount[i]);
        return new Requests.Verdict("");
    }
}

public sealed class BuyMultipleShopItem(Requests.BuyMultipleShopItem asked) : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(asked.shopID.Count > 0 && asked.shopID.Count == asked.amount.Count && asked.shopID.Count == asked.activityID.Count);
        Refusal.Unless(asked.agreed.Count == 0 || asked.agreed.Count == asked.shopID.Count);
        List<ShopTable.Store> open = Stores.Open(call);
        for (int i = 0; i < asked.shopID.Count; i++)
        {
            int agreed = asked.agreed.Count == 0 ? -1 : asked.agreed[i];
            Stores.Buy(call, Stores.Find(open, asked.activityID[i]), asked.shopID[i], asked.amount[i], agreed);
        }
        return new Requests.Verdict("");
    }
}

public sealed class BuyActivityItem(Requests.BuyActivityItem asked) : Command
{
    public override object Run(Call call)
    {
        Stores.Buy(call, Stores.Find(call, asked.activityID), asked.shopID, asked.amount, asked.agreed);
        return "ok";
    }
}
