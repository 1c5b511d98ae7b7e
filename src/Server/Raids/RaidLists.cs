using Vellmarch.Server.Accounts;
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

/// <summary>The helpers that a player has bought for raids.</summary>
public sealed class RaidBuffs
{
    public const string ScoreBoost = "score_boost", TreasureDrop = "treasure_drop", AbilityBoost = "ability_boost";

    /// <summary>For how long helpers can be hired beforehand.</summary>
    public static readonly TimeSpan Longest = TimeSpan.FromDays(7);

    public List<RaidBuff> active = [];

    public static List<RaidBuffObject> Rows(Call call) => call.Tables.Rows<RaidBuffObject>();

    /// <summary>
    /// A player's helpers whose time is not over. One that was hired for longer, by an earlier version or while the server's clock was
    /// wrong, stays for the longest time.
    /// </summary>
    public static List<RaidBuff> Of(Call call, string player)
    {
        List<RaidBuff> active = call.Work.Find<RaidBuffs>(player)?.active.FindAll(buff => buff.endTime > call.Now.Date) ?? [];
        // If it was later on one of the last days, the clock is behind now, which must not shorten what is paid for.
        DateOnly today = DateOnly.FromDayNumber(DaysOfPlay.LastDay(call));
        DateTime last = today.ToDateTime(TimeOnly.FromDateTime(call.Now.Date)) + Longest;
        foreach (RaidBuff buff in active.Where(buff => buff.endTime > last))
            buff.endTime = last;
        return active;
    }

    /// <summary>The value of a helper that a player has hired; 0 without one.</summary>
    /// <param name="name">The helper's name in the table.</param>
    public static int ValueOf(Call call, string player, string name) =>
        Rows(call).Find(row => row.name == name) is { } helper && Of(call, player).Exists(buff => buff.id == helper.id) ? helper.value : 0;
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
            active.Add(hired = new RaidBuff { id = helper.id, endTime = call.Now.Date });
        hired.endTime = hired.endTime.AddMinutes(helper.effectTime * asked.buffNum);
        Refusal.Unless(hired.endTime - call.Now.Date <= RaidBuffs.Longest, "error_BuyingTooMuch");
        return new RaidBuffsBought { raidBuffs = active, gem = call.Player.Account.gem };
    }
}

/// <summary>
/// The points that a player has won in raids. The ranking begins anew every month, or whoever came first would lead for good.
/// </summary>
public sealed class RaidScore
{
    /// <summary>The members by which all scores are searched.</summary>
    internal const string MonthKey = $"json ->> '{nameof(month)}'", PointsKey = $"json ->> '{nameof(pointsOfMonth)}'";

    /// <summary>All points that the player has ever won.</summary>
    public int points;

    /// <summary>The month of the latest victory, and its points.</summary>
    public string month = "";
    public int pointsOfMonth;

    /// <summary>The month before. It comes back if that one has not ended: the server's clock may be wrong.</summary>
    public Month? former;

    public sealed record Month(string name, int points);

    /// <param name="today">The present month.</param>
    public void Add(string today, int won)
    {
        if (month != today)
            (former, month, pointsOfMonth) = (new Month(month, pointsOfMonth), today, PointsIn(today));
        points += won;
        pointsOfMonth += won;
    }

    public int PointsIn(string name) => name == month ? pointsOfMonth : name == former?.name ? former.points : 0;
}

public sealed class GetRaidRank : Command
{
    public override object Run(Call call)
    {
        string month = call.Player.Month;
        int points = call.Work.Find<RaidScore>(call.UID)?.PointsIn(month) ?? 0;
        int ahead = call.Work.Count<RaidScore>($"{RaidScore.MonthKey} = @1 AND {RaidScore.PointsKey} > @2", month, points)
            + Neighbours.All(call.Tables).Count(person => RaidNeighbours.PointsOf(person, call.Player.Today) > points);
        return new RaidPoint { point = points, rank = ahead + 1 };
    }
}
