using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Titles;

/// <summary>Describes the conditions of titles in words. The first property that a condition sets decides its wording.</summary>
public static class TitleConditions
{
    private const int AllLimits = UnitObject.MostLimitBreaks;

    public static string GetTitleConditionString(AchievementTitleCondition condition)
    {
        string amount = Written(condition.Needed);
        return condition switch
        {
            { type: "unit" } => OfUnits(condition, amount),
            { type: "gold" } => Caption.Get("HaveGoldOverAmount", amount),
            { questType: "unit" } => Caption.Get("CompleteSubQuest", amount),
            { questType.Length: > 0 } or { type: "worldBoss" } => "",
            { areaID: >= 0 } => OfQuest(condition),
            { type: "weapon" } => Caption.Get("SellRareWeaponOverAmount", Written(condition.rare), amount),
            { type: "item" } => Caption.Get("HaveItemOverAmount", ItemNames(condition.id ?? []), amount),
            _ => "",
        };
    }

    /// <summary>The units that may replace a required one, in words; "" for none.</summary>
    public static string GetConditionUnitsIncludeTC(AchievementTitleCondition condition, int unitID)
    {
        int[] others = condition.unitsInclude?.FirstOrDefault(include => include.id == unitID)?.or ?? [];
        return others.Length == 0 ? ""
            : Caption.Get("UseUnitToBattle_or", Chain(others, "UseUnitToBattle_or_begin", "UseUnitToBattle_or_continue"));
    }

    private static string OfUnits(AchievementTitleCondition condition, string amount)
    {
        int[] named = condition.id ?? [];
        return condition switch
        {
            { element: not Element.Empty } => Caption.Get("HaveElementUnit", Caption.Get($"Element_{(int)condition.element}"), amount),
            { property: not Property.None } =>
                Caption.Get("HavePropertyUnit", amount, Caption.GetUnitProp((int)condition.property), Written(condition.value)),
            { lv: >= 0 } => Caption.Get("HaveLevelUnit", Written(condition.lv), amount),
            _ when named.Length == 0 => OfBattles(condition, amount),
            { maxLimit: < 0 } => Chain(named, "HaveUnit", "HaveUnit_continue"),
            { maxLimit: AllLimits } => Chain(named[..1], "UnitHaveMaxLimit", ""),
            _ => "",
        };
    }

    private static string OfBattles(AchievementTitleCondition condition, string amount)
    {
        if (condition.userUnits is not { Length: > 0 } units)
            return "";
        return string.Concat(units.Select((unit, i) => Caption.Get(
            i == 0 ? "UseUnitToBattle_begin" : "UseUnitToBattle_continue", Caption.GetUnitTitle(unit), Caption.GetUnitName(unit),
            GetConditionUnitsIncludeTC(condition, unit))))
            + Caption.Get("UseUnitToBattle_end", amount);
    }

    private static string OfQuest(AchievementTitleCondition condition)
    {
        string text = Chain(condition.userUnits ?? [], "UseUnitInTeam", "UseUnitInTeam_continue")
            + (condition.userUnits is { Length: > 0 } ? Caption.Get("UseUnitInTeam_end") : "")
            + Caption.Get("CompleteAreaID", Caption.GetQuestCategoryName(condition.areaID), Caption.GetAreaName(condition.areaID));
        if (condition.questID >= 0)
            text += Caption.Get("CompleteQuestID", Caption.GetQuestName(condition.questID, condition.areaID));
        if (condition.difficulty >= 0)
            text += Caption.Get("CompleteDifficulty", Caption.Get($"Difficulty_{condition.difficulty}"));
        return condition.amount >= 2 ? text + Caption.Get("OverAmount", Written(condition.amount)) : text;
    }

    private static string ItemNames(int[] items) =>
        Caption.GetList([.. items.Select(static item => Caption.GetItemCaption(ShopItemType.Item, item, CaptionType.Name))]);

    private static string Chain(int[] units, string first, string further) =>
        string.Concat(units.Select((unit, i) => Caption.Get(
            i == 0 ? first : further, Caption.GetUnitTitle(unit), Caption.GetUnitName(unit))));
}
