using Vellmarch.Client.Lobby.Market;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>Tells which areas and stages the player may enter, and their progress there.</summary>
public static class QuestAccess
{
    private const int DaysOfYear = 365;

    /// <summary>The tab of the quests that lists an area, by the number of its category; -1 for none.</summary>
    public static int TabOf(QuestGroupObject area)
    {
        if (area.groupCategory != QuestCategory.none)
            return (int)area.groupCategory;
        return area.groupId switch
        {
            < QuestGroupObject.FirstSideStory => (int)QuestCategory.main,
            >= QuestGroupObject.FirstEvent => (int)QuestCategory.irregular,
            _ => UnitSorting.GetBranchList().Contains(area.groupId) ? (int)QuestCategory.branch : -1,
        };
    }

    /// <summary>The areas of a tab that the player has reached, the newest first. Side stories also need their hero.</summary>
    public static List<QuestGroupObject> AreasOf(QuestCategory tab, UserDataObject account)
    {
        StageAccess access = Of(account);
        return
        [
            .. QuestGroupObject.GetQuestGroups().Where(area => TabOf(area) == (int)tab
                && area is { groupCondition: not 0, BossTag: false } && !area.IsRaidQuest() && area.IsQuestTimeOK()
                && access.IsReached(area) && access.HasHero(area)).Reverse(),
        ];
    }

    /// <summary>The time until an area closes; "" for one that stays open for more than a year.</summary>
    public static string TimeLeftIn(QuestGroupObject area)
    {
        DateTime now = ClientData.ServerNow;
        if (area.time is not { dateBegin.Length: > 0, dateEnd.Length: > 0 } time
            || time.GetClosingTime(now) - now is not { Days: <= DaysOfYear } rest)
            return "";
        return rest > TimeSpan.Zero ? TimeLeft.Rounded(rest) : Caption.Get("QuestLeftNoTime");
    }

    /// <summary>The areas that the player can enter and whose stages cost fewer action points at the moment.</summary>
    public static List<QuestGroupObject> OnSale(UserDataObject account) => !ClientData.Shops.HasActivity(ShopLists.StageCostActivity) ? []
        : QuestGroupObject.GetQuestGroups().ToList().FindAll(area => area is { groupCondition: 1, BossTag: false }
            && ClientData.Shops.HasActivity(ShopLists.StageCostActivity, area.groupId) && area.IsQuestTimeOK() && IsOpen(area, account));

    private static StageAccess Of(UserDataObject account) =>
        new(account, QuestGroupObject.GetQuestGroups(), static area => QuestObject.GetQuestObjects(area) ?? [], ClientData.GetUnitData);

    /// <summary>The first area that has to be completed before this one; null when it is open.</summary>
    public static QuestGroupObject? WhatIsBefore(QuestGroupObject area, UserDataObject account) =>
        Of(account).WhatIsBefore(area) is { } before ? QuestGroupObject.GetQuestObjByID(before) : null;

    private static bool IsPassed(int area, UserDataObject account) =>
        (QuestObject.GetQuestObjects(area) ?? []).All(stage => account.IsQuestPass(area, stage.id));

    /// <summary>Whether each stage was cleared at some difficulty. An area to hold is passed once its chest has been opened.</summary>
    public static bool IsPassed(QuestGroupObject area, UserDataObject account) =>
        area.isSuppress ? IsFinished(area, account) : IsPassed(area.groupId, account);

    /// <summary>Whether an area was completed at every difficulty.</summary>
    public static bool IsFinished(QuestGroupObject area, UserDataObject account)
    {
        (int done, int all) = ProgressOf(area, account);
        return area.isSuppress ? account.suppressRewards?.Contains(area.groupId) == true : done >= all;
    }

    public static bool IsOpen(QuestGroupObject area, UserDataObject account) => Of(account).IsOpen(area);

    /// <summary>Whether the stages before this one are cleared. Of a battle in waves only the first wave can be entered.</summary>
    public static bool IsOpen(QuestGroupObject area, QuestObject stage, UserDataObject account) => Of(account).IsOpen(area.groupId, stage);

    /// <summary>The stages of an area that the player can enter, the newest first.</summary>
    public static List<QuestObject> StagesOf(QuestGroupObject area, UserDataObject account)
    {
        StageAccess access = Of(account);
        return
        [
            .. (QuestObject.GetQuestObjects(area.groupId) ?? [])
                .Where(stage => !stage.IsHidden && access.IsOpen(area.groupId, stage)).Reverse(),
        ];
    }

    /// <summary>The waves that are fought without a rest from this stage on; only the stage itself if it has no others.</summary>
    public static IReadOnlyList<QuestObject> WavesOf(int area, QuestObject stage) =>
        StageAccess.WavesOf(QuestObject.GetQuestObjects(area) ?? [], stage);

    /// <summary>The number of cleared difficulties in an area, and of all. Areas to hold count held stages instead.</summary>
    public static (int Done, int All) ProgressOf(QuestGroupObject area, UserDataObject account) =>
        area.isSuppress ? HeldOf(area, account) : (
        account.questComplete?.GetValueOrDefault($"{area.groupId}") is [int done, ..] ? done : 0,
        (QuestObject.GetQuestObjects(area.groupId) ?? []).Sum(static stage => stage.levels?.Length ?? 0));

    /// <summary>For each difficulty of a stage, whether it was cleared.</summary>
    public static IReadOnlyList<bool> ProgressOf(int area, QuestObject stage, UserDataObject account) =>
        [.. Enumerable.Range(0, stage.levels?.Length ?? 0).Select(level => account.QuestPassed(area, stage.id, level))];

    private static (int, int) HeldOf(QuestGroupObject area, UserDataObject account)
    {
        int all = QuestObject.GetQuestObjects(area.groupId)?.Length ?? 0;
        return (account.suppressRewards?.Contains(area.groupId) == true
            ? all : account.GetHeldStages().Values.Count(stage => stage.Area == area.groupId), all);
    }
}
