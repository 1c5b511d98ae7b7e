using Vellmarch.Server.People;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Raids;

/// <summary>The rewards of an area's raids; a row of the table Server/Raids.json.</summary>
public sealed class RaidArea
{
    public int area;
    public List<RaidDataObject> raids = [];

    public static List<RaidDataObject> RaidsOf(Call call, int area) =>
        call.Tables.OwnRows<RaidArea>().Find(row => row.area == area)?.raids ?? [];

    /// <summary>The rewards of a raid; null for any other stage.</summary>
    public static RaidDataObject? Find(Call call, int area, int stage) => RaidsOf(call, area).Find(raid => raid.id == stage);
}

public sealed class GetRaidData(Requests.GetRaidData asked) : Command
{
    public override object Run(Call call) => RaidArea.RaidsOf(call, asked.areaID);
}

public sealed class GetRaidBuff : Command
{
    public override object Run(Call call) => RaidBuffs.Of(call, call.UID);
}

public sealed class GetRaidBuffArr(Requests.GetRaidBuffArr asked) : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(asked.UIDArr.Count <= RaidRules.MostMembers);
        return asked.UIDArr.ConvertAll(player => new RaidBuffCache { UID = player, raidBuffs = RaidBuffs.Of(call, player) });
    }
}

public sealed class BuyRaidBuff(Requests.BuyRaidBuff asked) : Command
{
    public override object Run(Call call)
    {
        RaidBuffObject? helper = RaidBuffs.Rows(call).Find(row => row.id == asked.buffID);
        Refusal.Unless(helper is { Active: true } && asked.buffNum is > 0 and <= RaidRules.MostHours);
        call.Player.Take(Goods.Gem(RaidRules.PriceOf(helper, asked.buffNum)));
        List<RaidBuff> active = call.Own<RaidBuffs>().active = RaidBuffs.Of(call, call.UID);
        if (active.Find(buff => buff.id == helper.id) is not { } hired)
            active.Add(hired = new RaidBuff { id = helper.id, endTime = RaidBuffs.Present(call) });
        hired.endTime = hired.endTime.AddMinutes(helper.effectTime * asked.buffNum);
        Refusal.Unless(hired.endTime - RaidBuffs.Present(call) <= RaidBuffs.Longest, "error_HelperPromised");
        return new RaidBuffsBought { raidBuffs = active, gem = call.Player.Account.gem };
    }
}

public sealed class GetRaidRank : Command
{
    public override object Run(Call call)
    {
        string month = call.Player.Month;
        int points = call.Work.Find<RaidScore>(call.UID)?.PointsIn(month) ?? 0;
        int ahead = call.Work.Count<RaidScore>($"{RaidScore.MonthKey} = @0 AND {RaidScore.PointsKey} > @1", month, points)
            + Neighbours.All(call.Tables).Count(person => RaidNeighbours.PointsOf(person, call.Player.Today) > points);
        return new RaidPoint { point = points, rank = ahead + 1 };
    }
}
