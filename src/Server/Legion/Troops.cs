using Vellmarch.Server.Files;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Legion;

/// <summary>A player's troops, with the costs of hiring and training them.</summary>
public static class Troops
{
    public static List<CorpsData> Owned(Call call) => call.Player.Account.corpsData ??= [];

    public static CorpsData Find(Call call, int id) =>
        Owned(call).Find(corps => corps.id == id) ?? throw new Refusal("error_CorpsNotOwned");

    public static CorpsDataObject Row(Call call, int id, int level) =>
        RowOrNone(call.Tables, id, level) ?? throw new Refusal("error_CorpsLevelMax");

    /// <summary>The cluster of a kind of troops; null where the tables lack them.</summary>
    public static int? Cluster(Call call, int id, int level) =>
        RowOrNone(call.Tables, id, level) is { } row ? call.Tables.ClusterOf(call.Tables.Unit(row.unitID)) : null;

    public static CorpsDataObject? RowOrNone(Tables tables, int id, int level) => LegionOrders.RowOf(tables.World, id, level);

    public static LegionFormationDataObject? Formation(Call call, int id) => call.Tables.Find<LegionFormationDataObject>(id);

    /// <summary>The health of one fresh soldier of a kind.</summary>
    public static int FullHealth(Call call, int id) => FullHealth(call, id, Find(call, id).level);

    public static int FullHealth(Call call, int id, int level)
    {
        CorpsDataObject row = Row(call, id, level);
        return call.Tables.Unit(row.unitID)?.ValueAt(row.level, Property.MaxHP) ?? 0;
    }
}

public sealed class RecruitCorps(Requests.RecruitCorps asked) : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(asked.count > 0);
        LegionState.Today(call);
        CorpsData corps = Troops.Find(call, asked.corpsID);
        int most = call.Tables.Constant(ConstID.CorpHireDailyLimit);
        // Where a world sets no limit, soldiers are hired one at a time.
        Refusal.Unless(asked.count <= Math.Max(1, most), "error_CorpsHireLimit");
        for (int i = 0; i < asked.count; i++)
        {
            Refusal.Unless(most == 0 || corps.hireTimes < most, "error_CorpsHireLimit");
            if (Troops.Row(call, asked.corpsID, corps.level).GetHireCost(corps.hireTimes) is { } price)
                call.Player.Take(price.Goods);
            corps.amount++;
            corps.hireTimes++;
        }
        return new Requests.Verdict("");
    }
}

public sealed class UpgradeCorps(Requests.UpgradeCorps asked) : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(asked.count > 0);
        CorpsData corps = Troops.Find(call, asked.corpsID);
        for (int i = 0; i < asked.count; i++)
        {
            CorpsUpgradeCost? price = Troops.Row(call, asked.corpsID, corps.level).upgrade;
            int next = Troops.Row(call, asked.corpsID, corps.level + 1).level;
            Refusal.Unless(next > corps.level, "error_CorpsLevelMax");
            corps.level = next;
            if (price != null)
                call.Player.Take(price.Goods);
        }
        return new Requests.Verdict("");
    }
}

public sealed class UnlockCorps(Requests.UnlockCorps asked) : Command
{
    public override object Run(Call call)
    {
        List<CorpsData> owned = Troops.Owned(call);
        Refusal.Unless(!owned.Exists(corps => corps.id == asked.corpsID), "error_CorpsOwned");
        CorpsDataObject row = Troops.Row(call, asked.corpsID, 1);
        Refusal.Unless(LegionOrders.IsReady(row, owned), "error_CorpsNotReady");
        if (row.unlockItem is { amount: > 0 } price)
            call.Player.Take(price.Goods);
        owned.Add(new CorpsData { id = asked.corpsID, level = 1 });
        return new Requests.Verdict("");
    }
}
