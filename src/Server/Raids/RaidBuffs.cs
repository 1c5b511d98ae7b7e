using Vellmarch.Server.Accounts;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Raids;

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
        DateTime last = Present(call) + Longest;
        foreach (RaidBuff buff in active.Where(buff => buff.endTime > last))
            buff.endTime = last;
        return active;
    }

    /// <summary>
    /// The present, from which helpers are paid. If it was later on one of the last days, the clock is behind now, which must not shorten
    /// what is paid for.
    /// </summary>
    public static DateTime Present(Call call) =>
        DateOnly.FromDayNumber(DaysOfPlay.LastDay(call)).ToDateTime(TimeOnly.FromDateTime(call.Now.Date));

    /// <summary>The value of a helper that a player has hired; 0 without one.</summary>
    /// <param name="name">The helper's name in the table.</param>
    public static int ValueOf(Call call, string player, string name) =>
        Rows(call).Find(row => row.name == name) is { } helper && Of(call, player).Exists(buff => buff.id == helper.id) ? helper.value : 0;
}
