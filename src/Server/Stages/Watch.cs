using Vellmarch.Server.Files;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>
/// Areas whose stages are held by several teams. Entry 0 of an area is the number of its stages, each further entry the team that
/// holds a stage, or -1.
/// </summary>
public static class Watch
{
    private const int Nobody = -1;

    /// <summary>The team that will hold a stage; -1 in other areas. Refused if one of its units already holds another stage.</summary>
    public static int Muster(Call call, int area, int stage, int[] party)
    {
        if (!IsForHolding(call, area))
            return Nobody;
        UserDataObject account = call.Player.Account;
        Refusal.Unless(MembersOf(account, account.suppressTeamCurrent).IsSupersetOf(party), "error_BadTeam");
        call.Player.Heed(account.WhyNotHold(area, stage));
        return account.suppressTeamCurrent;
    }

    /// <summary>
    /// Makes a team hold the stage that it has won. It returns home if the area's reward was already taken, or if others have taken the
    /// places of those who fought: they could win the next stage too, and so hold the whole area alone.
    /// </summary>
    public static void Hold(Call call, int area, int stage, int team)
    {
        UserDataObject account = call.Player.Account;
        if (team == Nobody || account.suppressRewards?.Contains(area) == true
            || !MembersOf(account, team).IsSupersetOf(call.Own<OpenStage>().team))
            return;
        Dictionary<string, List<int>> areas = account.suppressComplete ??= [];
        if (!areas.TryGetValue(StageRules.Key(area), out List<int>? held))
            areas[StageRules.Key(area)] = held = [call.Tables.Stages(area).Count];
        while (held.Count <= stage)
            held.Add(Nobody);
        held[stage] = team;
    }

    /// <summary>
    /// Whether a stage has given its rewards this month. Holding it again costs almost nothing, so it brings nothing either.
    /// </summary>
    public static bool WasRewarded(Call call, OpenStage open, int area, int stage) =>
        IsForHolding(call, area) && open.spoils.GetValueOrDefault(Place(area, stage)) == call.Player.Month;

    /// <summary>Notes that a stage has given its rewards, for the month in which the battle began.</summary>
    public static void NoteReward(Call call, OpenStage open, int area, int stage)
    {
        if (IsForHolding(call, area))
            open.spoils[Place(area, stage)] = Player.MonthOf(open.DayOfBeginning(call.Player));
    }

    private static string Place(int area, int stage) => $"{area}/{stage}";

    public static bool IsHeld(UserDataObject account, int area) =>
        account.suppressComplete?.GetValueOrDefault(StageRules.Key(area)) is { Count: > 1 } held
        && held.Skip(1).Count(static team => team != Nobody) == held[0];

    /// <summary>Whether the stages of an area are held, by teams of their own kind.</summary>
    public static bool IsForHolding(Call call, int area) => call.Tables.Areas.Find(row => row.groupId == area)?.isSuppress == true;

    /// <summary>The units of a team, including supporters.</summary>
    private static HashSet<int> MembersOf(UserDataObject account, int team) => [.. TeamStore.Suppression[account, team].Members];

    /// <summary>Sends the contents of an area's chest as gifts.</summary>
    public static void SendChest(Player player, Tables tables, QuestGroupObject area)
    {
        foreach (DropItem reward in tables.Reward(area.suppressRewardsID))
            player.SendGift(reward.Goods, "MercGuild", area.name ?? "");
    }

    public static void Release(UserDataObject account, int area, int? stage = null)
    {
        if (account.suppressComplete?.GetValueOrDefault(StageRules.Key(area)) is not { } held)
            return;
        for (int i = 1; i < held.Count; i++)
        {
            if (stage is null || stage == i)
                held[i] = Nobody;
        }
    }
}

public sealed class RemoveSuppressTeam(Requests.RemoveSuppressTeam asked) : Command
{
    public override object Run(Call call)
    {
        Watch.Release(call.Player.Account, asked.areaID, asked.questID);
        return call.Player.Document;
    }
}

public sealed class AddGift(Requests.AddGift asked) : Command
{
    public override object Run(Call call)
    {
        UserDataObject account = call.Player.Account;
        QuestGroupObject? area = call.Tables.Areas.Find(row => row.groupId == asked.areaID);
        List<int> collected = account.suppressRewards ??= [];
        Refusal.Unless(area is { isSuppress: true } && Watch.IsHeld(account, asked.areaID), "error_RewardNotReady");
        Refusal.Unless(!collected.Contains(asked.areaID), "error_RewardNotReady");
        Watch.SendChest(call.Player, call.Tables, area);
        collected.Add(asked.areaID);
        Watch.Release(account, asked.areaID);
        return account;
    }
}
