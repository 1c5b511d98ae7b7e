using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Legion;

/// <summary>The troops of a player, and what hiring and training them costs.</summary>
public static class Troops
{
    public static List<CorpsData> Owned(Call call) => call.Player.Account.corpsData ??= [];

    public static CorpsData Find(Call call, int id) =>
        Owned(call).Find(corps => corps.id == id) ?? throw new Refusal("error_CorpsNotOwned");

    public static CorpsDataObject Row(Call call, int id, int level) =>
        call.Tables.Rows<CorpsDataObject>("Corps.txt").Find(row => row.id == id && row.level == level)
            ?? throw new Refusal("error_CorpsLevelMax");
}

/// <summary>Hires one more of a kind.</summary>
public sealed class RecruitCorps(Requests.RecruitCorps asked) : Command
{
    public override object Refused(string word, string text) => new Requests.Verdict(text);

    public override object Run(Call call)
    {
        CorpsData corps = Troops.Find(call, asked.corpsID);
        LegionState state = LegionState.Of(call);
        int most = call.Tables.Constant(ConstID.CorpHireDailyLimit);
        Refusal.Unless(most == 0 || state.hires < most, "error_CorpsHireLimit");
        if (Troops.Row(call, asked.corpsID, corps.level).GetHireCost(corps.hireTimes) is { } price)
            call.Player.Take(price.type!, price.id, price.amount);
        corps.amount++;
        corps.hireTimes++;
        state.hires++;
        return new Requests.Verdict("");
    }
}

/// <summary>Trains all troops of a kind.</summary>
public sealed class UpgradeCorps(Requests.UpgradeCorps asked) : Command
{
    public override object Refused(string word, string text) => new Requests.Verdict(text);

    public override object Run(Call call)
    {
        Refusal.Unless(asked.count > 0);
        CorpsData corps = Troops.Find(call, asked.corpsID);
        for (int i = 0; i < asked.count; i++)
        {
            CorpsUpgradeCost? price = Troops.Row(call, asked.corpsID, corps.level).upgrade;
            corps.level = Troops.Row(call, asked.corpsID, corps.level + 1).level;
            if (price != null)
                call.Player.Take(price.type!, price.id, price.amount);
        }
        return new Requests.Verdict("");
    }
}

/// <summary>Gets a new kind of troops: for those that it builds upon, or for its price.</summary>
public sealed class UnlockCorps(Requests.UnlockCorps asked) : Command
{
    public override object Refused(string word, string text) => new Requests.Verdict(text);

    public override object Run(Call call)
    {
        List<CorpsData> owned = Troops.Owned(call);
        Refusal.Unless(!owned.Exists(corps => corps.id == asked.corpsID), "error_CorpsOwned");
        CorpsDataObject row = Troops.Row(call, asked.corpsID, 1);
        int[] needed = row.unlockID ?? [];
        for (int i = 0; i < needed.Length; i++)
        {
            int level = owned.Find(corps => corps.id == needed[i])?.level ?? 0;
            Refusal.Unless(level >= Math.Max(1, row.unlockLevel.At(i)), "error_CorpsNotReady");
        }
        if (row.unlockItem is { amount: > 0 } price)
            call.Player.Take(price.type!, price.id, price.amount);
        owned.Add(new CorpsData { id = asked.corpsID, level = 1 });
        return new Requests.Verdict("");
    }
}
