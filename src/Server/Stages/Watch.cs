using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>
/// Areas that several teams hold down together. Entry 0 of an area is the number of its stages, each further entry the team
/// that holds a stage, or -1.
/// </summary>
public static class Watch
{
    private const int Nobody = -1;

    public static void Hold(Call call, int area, int stage, int team)
    {
        QuestGroupObject? group = call.Tables.Areas.Find(row => row.groupId == area);
        Refusal.Unless(group is { isSuppress: true } && team >= 0 && team < call.Player.Account.teamCap);
        Dictionary<string, List<int>> areas = call.Player.Account.suppressComplete ??= [];
        Refusal.Unless(!areas.Values.Any(holders => holders.Skip(1).Contains(team)), "error_TeamIsBusy");
        if (!areas.TryGetValue(StageRules.Key(area), out List<int>? held))
            areas[StageRules.Key(area)] = held = [call.Tables.Stages(area).Count];
        while (held.Count <= stage)
            held.Add(Nobody);
        held[stage] = team;
    }

    public static bool IsHeld(UserDataObject account, int area) =>
        account.suppressComplete?.GetValueOrDefault(StageRules.Key(area)) is { Count: > 1 } held
        && held.Skip(1).Count(static team => team != Nobody) == held[0];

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

/// <summary>Calls a team back from the stage that it holds.</summary>
public sealed class RemoveSuppressTeam(Requests.RemoveSuppressTeam asked) : Command
{
    public override object Run(Call call)
    {
        Watch.Release(call.Player.Account, asked.areaID, asked.questID);
        return call.Player.Account;
    }
}

/// <summary>Collects the reward of an area that is held down. What it is stands in the tables, whatever the client sends.</summary>
public sealed class AddGift(Requests.AddGift asked) : Command
{
    public override object Run(Call call)
    {
        UserDataObject account = call.Player.Account;
        QuestGroupObject? area = call.Tables.Areas.Find(row => row.groupId == asked.areaID);
        List<int> collected = account.suppressRewards ??= [];
        Refusal.Unless(area is { isSuppress: true } && Watch.IsHeld(account, asked.areaID), "error_RewardNotReady");
        Refusal.Unless(!collected.Contains(asked.areaID), "error_RewardNotReady");
        foreach (DropItem reward in call.Tables.Reward(area.suppressRewardsID))
            call.Player.SendGift(reward.type!, reward.value, reward.amount, "MercGuild", area.name ?? "");
        collected.Add(asked.areaID);
        Watch.Release(account, asked.areaID);
        return account;
    }
}
