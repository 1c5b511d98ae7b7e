using System.Globalization;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>Which areas and stages a player may go to, by what was cleared before.</summary>
/// <param name="areas">All areas.</param>
/// <param name="stagesOf">The stages of an area; none for a number without any.</param>
public sealed class StageAccess(
    UserDataObject account, IReadOnlyCollection<QuestGroupObject> areas, Func<int, IReadOnlyList<QuestObject>> stagesOf)
{
    // The first stage that is needed can also say that none is, or that it is the one before.
    private const int None = -1, Former = 0;

    /// <summary>The number of the first area that has to be completed before this one; null when it is open.</summary>
    public int? WhatIsBefore(QuestGroupObject area)
    {
        int unfinished = Array.FindIndex(area.prevQuests, needed => !IsDone(needed));
        if (unfinished >= 0)
            return area.prevQuests[unfinished];
        // Areas that are held down open one after another, each with the reward of the one before.
        int[] held = area.isSuppress ? Array.FindAll(area.prevQuests, id => areas.Any(one => one.groupId == id && one.isSuppress)) : [];
        return held.Length == 0 || held.Any(id => account.suppressRewards?.Contains(id) == true) ? null : held[^1];
    }

    public bool IsOpen(QuestGroupObject area) => WhatIsBefore(area) is null;

    /// <summary>Whether the stages before this one are cleared. Of a fight in waves only the first can be gone to.</summary>
    public bool IsOpen(int area, QuestObject stage)
    {
        IReadOnlyList<QuestObject> stages = stagesOf(area);
        if (WavesOf(stages, stage)[0].id != stage.id)
            return false;
        int[] needed = stage.prevQuests ?? [];
        if (stage.forceSwitch > 0 || needed is [] or [None, ..])
            return true;
        QuestObject? former = needed[0] == Former ? stages.TakeWhile(one => one.id != stage.id).LastOrDefault() : null;
        return needed.All(id => id == Former || account.IsQuestPass(area, id)) && (former is null || account.IsQuestPass(area, former.id));
    }

    /// <summary>The stages that are fought without a rest once this one has begun; only itself where it stands alone.</summary>
    /// <param name="stages">The stages of its area.</param>
    public static IReadOnlyList<QuestObject> WavesOf(IEnumerable<QuestObject> stages, QuestObject stage) => stage.continuous <= 0 ? [stage]
        : [.. stages.Where(one => one.continuous > 0 && one.continuousLevelNumber == stage.continuousLevelNumber)];

    private bool IsDone(int area) => stagesOf(area).Count is > 0 and int all
        && account.questProgress?.GetValueOrDefault(area.ToString(CultureInfo.InvariantCulture)) >= all;
}
