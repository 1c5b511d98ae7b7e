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
        if (troops.Row?.GetHireCost(troops.hireTimes) is not { type: not null } price)
            LegionWar.Order(order, done);
        else if (CanPay(price.Goods))
            Message.Ask(
                Caption.Get("Legion_CorpsHire"), Tell("Legion_CorpsHireHelp", price.Goods),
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
            foreach (Goods cost in SumOf(prices.Take(1)))
                CanPay(cost);
            return;
        }
        Message.AskAmount(
            Caption.Get("Legion_CorpsUpgrade"), CorpsUpgradeHelpString(1), most,
            count => LegionWar.Order(new UpgradeCorps { corpsID = troops.id, count = count }, done), CorpsUpgradeHelpString);

        string CorpsUpgradeHelpString(int levels) => Caption.Get(
            "Legion_CorpsUpgradeHelp", $"{troops.level + levels}",
            string.Join(", ", SumOf(prices.Take(levels)).Select(static cost => Tell("Legion_CorpsUpgradeHelpSub", cost))),
            AboutMarches(levels)
            + string.Concat(SumOf(prices.Skip(levels).Take(1)).Select(static cost => Tell("Legion_CorpsUpgradeHelpSub2", cost))));

        // Stronger troops also take more on every march of the war.
        string AboutMarches(int levels) =>
            ClientData.GetCorpsData(troops.id, troops.level + levels)?.cost is { } then && troops.Row?.cost is { } now && then > now
                ? "\n" + Caption.Get(
                    "Legion_CorpsUpgradeCost", Tell("Legion_CorpsUpgradeHelpSub", Goods.Item(LegionPanel.CostItem, then)), $"{now}")
                : "";
    }

    /// <summary>Unlocks a kind of troops whose conditions are met.</summary>
    /// <param name="done">Called after a success.</param>
    public static void Unlock(CorpsDataObject row, Action done)
    {
        if (row.unlockItem is not { amount: > 0, type: not null } price)
            Send();
        else if (CanPay(price.Goods))
            Message.Ask(
                Caption.Get("Legion_CorpsUnlock"), Tell("Legion_CorpsUnlockHelp", price.Goods),
                Send);

        void Send() => LegionWar.Order(new UnlockCorps { corpsID = row.id }, () =>
        {
            done();
            Notice.Show(Caption.Get("Legion_CorpsUnlocked", Caption.GetCorpsName(row.id)));
        });
    }

    /// <summary>Whether the player has a price. If not, tells what is missing, and offers the way to the stall that sells it.</summary>
    public static bool CanPay(Goods cost)
    {
        if (cost.IsHeld)
            return true;
        ButtonSFX.Cancel();
        string words = Caption.Get("Legion_short", cost.Name, Written(cost.Amount), Written(cost.Held));
        if (cost == Goods.Item(LegionPanel.CostItem, cost.Amount))
            Message.Ask(
                Caption.Get("Legion_shortTitle"), words, Caption.Get("Legion_toStall"), Caption.Get("Cancel"), GoShop);
        else
            Message.Tell(Caption.Get("Legion_shortTitle"), words);
        return false;
    }

    private static void GoShop() => UIFrameManager.GoAside(Caption.Get("recover_legion_point_shop_shortcut"));

    /// <summary>The total of some prices, one entry for each kind of goods.</summary>
    private static IEnumerable<Goods> SumOf(IEnumerable<CorpsUpgradeCost?> prices) => prices.OfType<CorpsUpgradeCost>()
        .Where(static price => price is { type: not null, amount: > 0 }).Select(static price => price.Goods)
        .GroupBy(static price => price with { Amount = 0 })
        .Select(static goods => goods.Key with { Amount = goods.Sum(static price => price.Amount) });

    private static string Tell(string caption, Goods cost) => Caption.Get(caption, cost.Name, Written(cost.Amount));
}
