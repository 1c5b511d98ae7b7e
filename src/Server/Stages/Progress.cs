using System.Globalization;
using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>What a player has cleared, and the rewards for it.</summary>
public static class Progress
{
    /// <summary>Notes a cleared stage. The first time on each difficulty has a reward of its own.</summary>
    public static void Note(Call call, QuestObject stage, int area, int difficulty)
    {
        UserDataObject account = call.Player.Account;
        string key = StageRules.Key(area);
        Dictionary<string, int> progress = account.questProgress ??= [];
        progress[key] = Math.Max(progress.GetValueOrDefault(key), stage.id);
        if (account.QuestPassed(area, stage.id, difficulty))
            return;

        // Entry 0 counts what was cleared, the others hold a bit for each difficulty.
        Dictionary<string, int[]?> complete = account.questComplete ??= [];
        int[] cleared = complete.GetValueOrDefault(key) ?? [];
        if (cleared.Length <= stage.id)
            Array.Resize(ref cleared, stage.id + 1);
        cleared[stage.id] |= 1 << difficulty;
        cleared[0]++;
        complete[key] = cleared;
        call.Player.Give(call.Tables.Reward(stage.firstRewards.At(difficulty)));
        RewardShare(call, area, cleared[0]);
    }

    /// <summary>Some shares of an area have rewards, such as "50%".</summary>
    private static void RewardShare(Call call, int area, int done)
    {
        int all = call.Tables.Stages(area).Sum(static stage => stage.levels?.Length ?? 0);
        QuestGroupObject? group = call.Tables.Areas.Find(row => row.groupId == area);
        foreach ((string share, CompletionReward[] rewards) in group?.completionRewards ?? [])
        {
            bool isShare = int.TryParse(share.TrimEnd('%'), NumberStyles.None, CultureInfo.InvariantCulture, out int percent);
            if (!isShare || (done - 1) * 100 >= percent * all || done * 100 < percent * all)
                continue;
            foreach (CompletionReward reward in rewards)
                call.Player.SendGift(Player.WordOf(reward.type), reward.value, reward.amount, group!.name ?? "", "Gift_Completion");
            call.Player.Announce("questCompletion", StageRules.Key(area));
        }
    }
}
