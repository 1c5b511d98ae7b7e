using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Hires, trains and unlocks troops. Asks the player first, and tells what is missing.</summary>
public static class TroopWork
{
    /// <summary>Hires soldiers of a kind. The player chooses how many.</summary>
    /// <param name="done">Called after a success.</param>
    public static void Hire(CorpsData troops, Action done)
    {
        int left = Math.Max(1, ClientData.GetConstValue(ConstID.CorpHireDailyLimit) - troops.hireTimes);
        Goods[] prices = [.. Enumerable.Range(troops.hireTimes, left).Select(hired => troops.Row?.GetHireCost(hired))
            .TakeWhile(static price => price is { type: not null }).Select(static price => price!.Goods)];
        // The question names one kind of goods. Those that cost another are asked about next time.
        prices = [.. prices.TakeWhile(price => (price.Kind, price.Id) == (prices[0].Kind, prices[0].Id))];
        if (prices.Length == 0)
            Send(1);
        else if (MostOf(prices) is > 0 and int most)
            Message.AskAmount(Caption.Get("Legion_CorpsHire"), HelpFor(1), most, Send, HelpFor, isPaid: true);
        else
            CanPay(prices[0]);

        void Send(int count) => LegionWar.Order(new RecruitCorps { corpsID = troops.id, count = count }, done);

        string HelpFor(int count) => Caption.Get(
            "Legion_CorpsHireHelp", prices[0].Name, Written(prices.Take(count).Sum(static price => price.Amount)), $"{count}");
    }

    /// <summary>Trains all soldiers of a kind. The player chooses the number of levels.</summary>
    /// <param name="done">Called after a success.</param>
    public static void Train(CorpsData troops, Action done)
    {
        Goods[] prices = [.. LegionOrders.PricesOfTraining(troops.level, level => ClientData.GetCorpsData(troops.id, level))
            .Select(static price => price is { type: not null } ? price.Goods : default)];
        int most = MostOf(prices);
        if (most == 0)
        {
            foreach (Goods cost in SumOf(prices.Take(1)))
                CanPay(cost);
            return;
        }
        Message.AskAmount(
            Caption.Get("Legion_CorpsUpgrade"), CorpsUpgradeHelpString(1), most,
            count => LegionWar.Order(new UpgradeCorps { corpsID = troops.id, count = count }, done), CorpsUpgradeHelpString,
            isPaid: true);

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
            Message.AskPrice(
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

    /// <summary>For how many of some prices, one after the other, the player has enough.</summary>
    private static int MostOf(Goods[] prices) =>
        Enumerable.Range(1, prices.Length).TakeWhile(count => SumOf(prices.Take(count)).All(static cost => cost.IsHeld)).Count();

    /// <summary>The total of some prices, one entry for each kind of goods.</summary>
    private static IEnumerable<Goods> SumOf(IEnumerable<Goods> prices) => prices.Where(static price => price.Amount > 0)
        .GroupBy(static price => price with { Amount = 0 })
        .Select(static goods => goods.Key with { Amount = goods.Sum(static price => price.Amount) });

    private static string Tell(string caption, Goods cost) => Caption.Get(caption, cost.Name, Written(cost.Amount));
}
