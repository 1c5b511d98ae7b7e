using Vellmarch.Server.Files;
using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Titles;

/// <summary>Calculates a player's progress with the conditions of titles.</summary>
/// <param name="book">The player's titles. Those whose conditions are met are noted there.</param>
/// <param name="sold">Weapons that the player has sold.</param>
/// <param name="victories">Victories that titles count.</param>
public sealed class TitleJudge(Player player, TitleBook book, SoldWeapons sold, Victories victories, Tables tables)
{
    public AchievementTitleStatus Judge(AchievementTitle title)
    {
        AchievementTitleStatus status = new() { titleID = title.titleID };
        for (int i = 0; i < title.conditionList.Length; i++)
        {
            AchievementTitleCondition condition = title.conditionList[i];
            int reached = book.done.Contains(title.titleID) ? Math.Max(condition.Needed, Measure(condition)) : Measure(condition);
            status.amount.Add(reached);
            if (reached >= condition.Needed)
                status.conditionCompleteIndex.Add(i);
        }
        bool done = status.conditionCompleteIndex.Count == title.conditionList.Length;
        if (done)
            book.done.Add(title.titleID);
        status.status = book.received.Contains(title.titleID) ? AchievementTitleStatusType.DoneAndReceived
            : done ? AchievementTitleStatusType.DoneButNotReceived : AchievementTitleStatusType.Undone;
        return status;
    }

    private int Measure(AchievementTitleCondition condition) => condition switch
    {
        _ when Goods.KindOf(condition.questType) == GoodsKind.Unit =>
            tables.Areas.Count(area => area.GetCategory() == QuestCategory.branch && IsFinished(area.groupId)),
        _ when Victories.Counts(condition) => victories.Of(condition),
        { areaID: >= 0 } => player.Account.QuestPassed(condition.areaID, condition.questID, condition.difficulty) ? 1 : 0,
        _ => Goods.KindOf(condition.type) switch
        {
            null => 0,
            GoodsKind.Unit => player.Units.Count(unit => Fits(unit, condition)),
            GoodsKind.Weapon =>
                sold.ByRarity.Where(count => condition.rare < 0 || count.Key == condition.rare).Sum(static count => count.Value),
            (GoodsKind.Item or GoodsKind.Skill) and { } kind => condition.id?.Sum(id => player.Count(kind, id)) ?? 0,
            { } kind => player.Count(kind),
        },
    };

    private bool IsFinished(int area) =>
        tables.Stages(area) is { Count: > 0 } stages && stages.All(stage => player.Account.IsQuestPass(area, stage.id));

    private bool Fits(UnitObject unit, AchievementTitleCondition condition)
    {
        if (tables.Unit(unit.id) is not { } kind)
            return false;
        int level = player.LevelOf(unit);
        return (IsNamed(condition, unit.id) || IsNamed(condition, kind.origID)) && level >= condition.lv && unit.limit >= condition.maxLimit
            && (condition.rare < 0 || kind.rare == condition.rare)
            && (condition.element == Element.Empty || kind.element == (int)condition.element)
            && (condition.property == Property.None || player.ValueOf(unit, condition.property) >= condition.value);
    }

    private static bool IsNamed(AchievementTitleCondition condition, int id) =>
        condition.id is not { Length: > 0 } || condition.id.Holds(id);
}
