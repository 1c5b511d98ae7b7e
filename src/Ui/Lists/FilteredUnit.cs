using static Vellmarch.Shared.Tables.ConstDesignTable;

namespace Vellmarch.Ui.Lists;

/// <summary>A unit with its values for the filters of lists.</summary>
/// <param name="Journey">The journey for which units are chosen.</param>
/// <param name="SideStory">The area with the unit's own stages.</param>
internal readonly record struct FilteredUnit(
    UnitDataObject Kind, UnitObject Unit, ExpeditionInfoObject? Journey, QuestGroupObject? SideStory)
{
    /// <summary>The unit's values of a kind; null when they are unknown.</summary>
    public List<int>? ValuesOf(FilterUtility.TypeUnit type) => type switch
    {
        FilterUtility.TypeUnit.Rare => [Kind.rare],
        FilterUtility.TypeUnit.Element => [Kind.element],
        FilterUtility.TypeUnit.Gender => [Kind.gender],
        FilterUtility.TypeUnit.cluster => [Kind.GetCluster()],
        FilterUtility.TypeUnit.race => Kind.race is { Length: > 0 } races ? [.. races] : [0],
        FilterUtility.TypeUnit.Level => [Unit.GetLv() == Kind.GetMaxLv(Unit.limit) ? 0 : 1],
        FilterUtility.TypeUnit.CanPromote => [WayOf(ClientData.GetPromotionObject(Kind.id))],
        FilterUtility.TypeUnit.Promoted => [WayOf(ClientData.GetPromotionObjByAfterUnit(Kind.id))],
        FilterUtility.TypeUnit.Devotion => [ShareOf(Devotion, ConstID.Devotion_PointMax)],
        FilterUtility.TypeUnit.Temperament => [ShareOf(Unit.GetTemperamentTotal(), ConstID.Temperament_TotalMax)],
        FilterUtility.TypeUnit.TypeUnit_Bonus => [Unit.isBonusUnit ? 0 : 1],
        FilterUtility.TypeUnit.TypeUnit_Expedition when Journey is not null =>
            [Journey.UnitIsMatchCondition(Unit) ? 0 : 1, Journey.UnitIsMatchBonus(Unit) ? 2 : 3],
        FilterUtility.TypeUnit.TypeUnit_BranchQuest when SideStory is { } own && QuestObject.GetQuestObjects(own.groupId) is { } stages =>
            HasSkillDrop ? [IsPlayed(stages) ? 1 : 0] : [IsPlayed(stages) ? 1 : 0, 2],
        FilterUtility.TypeUnit.TypeUnit_BranchQuest_SkillDrop when SideStory is not null => [HasSkillDrop ? 1 : 0],
        _ => null,
    };

    private bool HasSkillDrop => (SideStory!.showBtn & 1) != 0;

    private int Devotion => ClientData.instance.userData?.DevotionTo(Kind)?.devotionPoint ?? 0;

    private bool IsPlayed(QuestObject[] stages) =>
        ClientData.instance.userData?.questProgress?
            .GetValueOrDefault($"{SideStory!.groupId}") >= stages.Length;

    /// <summary>The kind of a promotion: 0 for a plain one, 1 and 2 for the two kinds of awakening, 3 for none.</summary>
    private static int WayOf(UnitPromotionObject? promotion) => promotion switch
    {
        null => 3,
        { isAwaken: false } => 0,
        _ => promotion.awakenType + 1,
    };

    /// <summary>The reached part of the maximum: 0 for some of it, 1 for all, 2 for nothing.</summary>
    private static int ShareOf(int points, ConstID most) => points < 1 ? 2 : points < ClientData.GetConstValue(most) ? 0 : 1;
}
