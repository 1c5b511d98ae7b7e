using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Hires, trains and unlocks troops. Asks the player first, and tells what is missing.</summary>
public static class TroopWork
{
    /// <summary>Hires one more soldier of a kind.</summary>
    /// <param name="done">Called after a success.</param>
    public static void Hire(CorpsData troops, Action done)
    {
        RecruitCorps order = new() { corpsID = troops.id };
        if (troops.Row?.GetHireCost(troops.hireTimes) is not { type: { } type } price)
            LegionWar.Order(order, done);
        else if (CanPay(new Cost(type, price.id, price.amount)))
            Message.Ask(
                Caption.Get("Legion_CorpsHire"), Caption.Get("Legion_CorpsHireHelp", NameOf(type, price.id), Written(price.amount)),
                () => LegionWar.Order(order, done));
    }

    /// <summary>Trains all soldiers of a kind. The player chooses the number of levels.</summary>
    /// <param name="done">Called after a success.</param>
    public static void Train(CorpsData troops, Action done)
    {
        CorpsUpgradeCost?[] prices = [.. LegionOrders.PricesOfTraining(troops.level, level => ClientData.GetCorpsData(troops.id, level))];
        int most = 0;
        while (most < prices.Length && SumOf(prices.Take(most + 1)).All(static cost => cost.IsHeld))
            most++;
        if (most == 0)
        {
            foreach (Cost cost in SumOf(prices.Take(1)))
                CanPay(cost);
            return;
        }
        Message.AskAmount(
            Caption.Get("Legion_CorpsUpgrade"), CorpsUpgradeHelpString(1), most,
            count => LegionWar.Order(new UpgradeCorps { corpsID = troops.id, count = count }, done), CorpsUpgradeHelpString);

        string CorpsUpgradeHelpString(int levels) => Caption.Get(
            "Legion_CorpsUpgradeHelp", $"{troops.level + levels}",
            string.Join(", ", SumOf(prices.Take(levels)).Select(static cost => Tell("Legion_CorpsUpgradeHelpSub", cost))),
            string.Concat(SumOf(prices.Skip(levels).Take(1)).Select(static cost => Tell("Legion_CorpsUpgradeHelpSub2", cost))));
    }

    /// <summary>Unlocks a kind of troops whose conditions are met.</summary>
    /// <param name="done">Called after a success.</param>
    public static void Unlock(CorpsDataObject row, Action done)
    {
        if (row.unlockItem is not { amount: > 0, type: { } type } price)
            Send();
        else if (CanPay(new Cost(type, price.id, price.amount)))
            Message.Ask(
                Caption.Get("Legion_CorpsUnlock"), Caption.Get("Legion_CorpsUnlockHelp", NameOf(type, price.id), Written(price.amount)),
                () => Send());

        void Send() => LegionWar.Order(new UnlockCorps { corpsID = row.id }, () =>
        {
            done();
            Notice.Show(Caption.Get("Legion_CorpsUnlocked", Caption.GetCorpsName(row.id)));
        });
    }

    /// <summary>Whether the player has a price. If not, tells what is missing, and offers the way to the stall that sells it.</summary>
    public static bool CanPay(Cost cost)
    {
        if (cost.IsHeld)
            return true;
        ButtonSFX.Cancel();
        string words = Caption.Get("Legion_short", NameOf(cost.Type, cost.Id), Written(cost.Amount), Written(cost.Held));
        if (cost.Type == "item" && cost.Id == LegionPanel.CostItem)
            Message.Ask(
                Caption.Get("Legion_shortTitle"), words, Caption.Get("Legion_toStall"), Caption.Get("Cancel"), static () => GoShop(), null);
        else
            Message.Tell(Caption.Get("Legion_shortTitle"), words);
        return false;
    }

    private static void GoShop()
    {
        UIFrameManager.CloseURL(UIFrameManager.activePage?.positionURL);
        UIFrameManager.GoURL(Caption.Get("recover_legion_point_shop_shortcut"));
    }

    /// <summary>The total of some prices, one entry for each kind of goods.</summary>
    private static IEnumerable<Cost> SumOf(IEnumerable<CorpsUpgradeCost?> prices) => prices.OfType<CorpsUpgradeCost>()
        .Where(static price => price is { type: not null, amount: > 0 }).GroupBy(static price => (price.type, price.id))
        .Select(static goods => new Cost(goods.Key.type!, goods.Key.id, goods.Sum(static price => price.amount)));

    private static string Tell(string caption, Cost cost) => Caption.Get(caption, NameOf(cost.Type, cost.Id), Written(cost.Amount));

    private static string NameOf(string type, int id) => ClientData.instance.GetAnyName(type, id);
}
