using System.Globalization;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>The areas and stages open to a player, depending on those already cleared.</summary>
/// <param name="areas">All areas.</param>
/// <param name="stagesOf">Returns the stages of an area; none for an unknown number.</param>
/// <param name="kindOf">Returns the row of a unit; null for an unknown one.</param>
public sealed class StageAccess(
    UserDataObject account, IReadOnlyCollection<QuestGroupObject> areas, Func<int, IReadOnlyList<QuestObject>> stagesOf,
    Func<int, UnitDataObject?> kindOf)
{
    // Special values of the first required stage: none is required, or the one before.
    private const int None = -1, Former = 0;

    /// <summary>The number of the first area that has to be completed before this one; null when it is open.</summary>
    public int? WhatIsBefore(QuestGroupObject area)
    {
        int unfinished = Array.FindIndex(area.prevQuests, needed => !IsDone(needed));
        if (unfinished >= 0 && !WasOpen(area))
            return area.prevQuests[unfinished];
        // Areas to hold are opened one after the other, each once the reward of the one before is collected.
        int[] held = area.isSuppress ? Array.FindAll(area.prevQuests, id => areas.Any(one => one.groupId == id && one.isSuppress)) : [];
        return held.Length == 0 || held.Any(id => account.suppressRewards?.Contains(id) == true) ? null : held[^1];
    }

    public bool IsOpen(QuestGroupObject area) => WhatIsBefore(area) is null && HasHero(area);

    /// <summary>Whether the one is in the company whose side story an area tells. Other areas need nobody.</summary>
    public bool HasHero(QuestGroupObject area) => area.GetCategory() != QuestCategory.branch
        || account.units?.Exists(unit => kindOf(unit.id)?.GetBranchID() == area.groupId) == true;

    /// <summary>Whether the player could go to an area before. An update that adds a stage before it takes nothing away.</summary>
    public bool WasOpen(QuestGroupObject area) => account.openAreas?.Contains(area.groupId) == true
        || account.questProgress?.GetValueOrDefault(area.groupId.ToString(CultureInfo.InvariantCulture)) > 0;

    /// <summary>Whether all areas before this one are completed. An area to hold then still waits for the reward of the former.</summary>
    public bool IsReached(QuestGroupObject area) => WasOpen(area) || Array.TrueForAll(area.prevQuests, IsDone);

    /// <summary>Whether the stages before this one are cleared. Of several waves only the first can be entered.</summary>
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

    /// <summary>All waves that belong to a stage, in order; only the stage itself when it has none.</summary>
    /// <param name="stages">The stages of its area.</param>
    public static IReadOnlyList<QuestObject> WavesOf(IEnumerable<QuestObject> stages, QuestObject stage) => stage.continuous <= 0 ? [stage]
        : [.. stages.Where(one => one.continuous > 0 && one.continuousLevelNumber == stage.continuousLevelNumber)];

    private bool IsDone(int area) => stagesOf(area).Count is > 0 and int all
        && account.questProgress?.GetValueOrDefault(area.ToString(CultureInfo.InvariantCulture)) >= all;
}
