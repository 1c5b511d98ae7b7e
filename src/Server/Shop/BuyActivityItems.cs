namespace Vellmarch.Server.Shop;

/// <summary>Buys several things in one shop, all or none.</summary>
public sealed class BuyActivityItems : Command
{
    public required int activityID;
    public required List<int> shopID;
    public required List<int> amount;

    public override object Refused(string word, string text) => new Verdict(text);

    public override object Run(Call call)
    {
        Refusal.Unless(shopID.Count > 0 && shopID.Count == amount.Count);
        for (int i = 0; i < shopID.Count; i++)
            Stores.Buy(call, activityID, shopID[i], amount[i]);
        return new Verdict("");
    }
}

/// <summary>The same over several shops.</summary>
public sealed class BuyMultipleShopItem : Command
{
    public required List<int> activityID;
    public required List<int> shopID;
    public required List<int> amount;

    public override object Refused(string word, string text) => new Verdict(text);

    public override object Run(Call call)
    {
        Refusal.Unless(shopID.Count > 0 && shopID.Count == amount.Count && shopID.Count == activityID.Count);
        for (int i = 0; i < shopID.Count; i++)
            Stores.Buy(call, activityID[i], shopID[i], amount[i]);
        return new Verdict("");
    }
}

/// <summary>Buys one thing.</summary>
public sealed class BuyActivityItem : Command
{
    public required int activityID;
    public required int shopID;
    public required int amount;

    public override object Refused(string word, string text) => word;

    public override object Run(Call call)
    {
        Stores.Buy(call, activityID, shopID, amount);
        return "ok";
    }
}
