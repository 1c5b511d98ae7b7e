using System.Globalization;
using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>A player's cleared stages, with the rewards for them.</summary>
public static class Progress
{
    /// <summary>Records a cleared stage. The first time on each difficulty has its own reward.</summary>
    public static void Note(Call call, QuestObject stage, int area, int difficulty)
    {
        UserDataObject account = call.Player.Account;
        string key = StageRules.Key(area);
        Dictionary<string, int> progress = account.questProgress ??= [];
        progress[key] = Math.Max(progress.GetValueOrDefault(key), stage.id);
        if (account.QuestPassed(area, stage.id, difficulty))
            return;

        // Entry 0 counts the cleared stages, the others hold a bit for each difficulty.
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

    /// <summary>Gives the reward for clearing a share of an area, such as "50%".</summary>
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
