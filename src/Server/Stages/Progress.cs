using System.Globalization;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>A player's cleared stages, with the rewards for them.</summary>
public static class Progress
{
    /// <summary>
    /// Records a cleared stage with all its waves. The first time on each difficulty has its own reward, that of the first wave.
    /// </summary>
    public static void Note(Call call, QuestObject stage, int area, int difficulty)
    {
        UserDataObject account = call.Player.Account;
        string key = StageRules.Key(area);
        IReadOnlyList<QuestObject> waves = StageAccess.WavesOf(call.Tables.Stages(area), stage);
        bool isFirst = !account.QuestPassed(area, waves[0].id, difficulty);
        List<int> added = [.. waves.Select(static wave => wave.id).Where(wave => !account.QuestPassed(area, wave, difficulty))];
        if (added.Count == 0)
            return;
        Roads.Tell(call);
        bool wasTold = IsStoryTold(call);
        Dictionary<string, int> progress = account.questProgress ??= [];
        progress[key] = Math.Max(progress.GetValueOrDefault(key), waves[^1].id);
        // Entry 0 counts the cleared stages, the others hold a bit for each difficulty.
        Dictionary<string, int[]?> complete = account.questComplete ??= [];
        int[] cleared = complete.GetValueOrDefault(key) ?? [];
        if (cleared.Length <= added.Max())
            Array.Resize(ref cleared, added.Max() + 1);
        foreach (int wave in added)
            cleared[wave] |= 1 << difficulty;
        cleared[0] += added.Count;
        complete[key] = cleared;
        if (isFirst)
            call.Player.Give(call.Tables.Reward(waves[0].firstRewards.At(difficulty)));
        RewardShare(call, area, cleared[0] - added.Count, cleared[0]);
        Roads.Tell(call);
        if (!wasTold && IsStoryTold(call))
            call.Player.Announce("storyTold");
    }

    private static bool IsStoryTold(Call call) => call.Tables.Areas.Where(static area => area.GetCategory() == QuestCategory.main).All(
        area => call.Tables.Stages(area.groupId).All(stage => call.Player.Account.IsQuestPass(area.groupId, stage.id)));

    /// <summary>Gives the reward for clearing a share of an area, such as "50%".</summary>
    private static void RewardShare(Call call, int area, int before, int done)
    {
        int all = call.Tables.Stages(area).Sum(static stage => stage.levels?.Length ?? 0);
        QuestGroupObject? group = call.Tables.Areas.Find(row => row.groupId == area);
        foreach ((string share, CompletionReward[] rewards) in group?.completionRewards ?? [])
        {
            bool isShare = int.TryParse(share.TrimEnd('%'), NumberStyles.None, CultureInfo.InvariantCulture, out int percent);
            if (!isShare || before * 100 >= percent * all || done * 100 < percent * all)
                continue;
            foreach (CompletionReward reward in rewards)
                call.Player.SendGift(reward.Goods, group!.name ?? "", "Gift_Completion");
            call.Player.Announce("questCompletion", StageRules.Key(area));
        }
    }
}
