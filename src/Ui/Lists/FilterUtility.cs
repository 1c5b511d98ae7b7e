namespace Vellmarch.Ui.Lists;

/// <summary>
/// The filters of unit lists. A filter is two lists of values: those that the player has switched off, and those that
/// are left on. Values that cannot be chosen never leave a unit out.
/// </summary>
public static class FilterUtility
{
    /// <summary>The last cluster that can be offered.</summary>
    private const int LastCluster = 9999;

    public enum TypeUnit
    {
        TypeUnit_Expedition = -100,
        TypeUnit_Bonus = -99,
        TypeUnit_BranchQuest = -98,
        TypeUnit_BranchQuest_SkillDrop = -97,
        Rare = 0,
        Element,
        cluster,
        Level,
        race,
        CanPromote,
        Promoted,
        Gender,
        Devotion,
        Temperament,
    }

    /// <summary>The kinds that every list of units offers.</summary>
    public static IReadOnlyList<TypeUnit> UsualTypes { get; } = [.. Enum.GetValues<TypeUnit>().Where(static type => type >= 0).Order()];

    /// <summary>The values of a kind that the player can choose from.</summary>
    public static List<int> GetValues(TypeUnit type) => type switch
    {
        TypeUnit.Rare => [1, 2, 3, 4, 5],
        TypeUnit.Element => [0, 1, 2, 3, 4, 5, 6],
        TypeUnit.cluster => [.. Clusters().Order()],
        TypeUnit.race => [.. Races()],
        TypeUnit.CanPromote or TypeUnit.Promoted or TypeUnit.TypeUnit_Expedition => [0, 1, 2, 3],
        TypeUnit.Gender or TypeUnit.Devotion or TypeUnit.Temperament => [0, 1, 2],
        TypeUnit.Level or TypeUnit.TypeUnit_Bonus or TypeUnit.TypeUnit_BranchQuest or TypeUnit.TypeUnit_BranchQuest_SkillDrop => [0, 1],
        _ => [],
    };

    [FixedName]
    public static Dictionary<TypeUnit, List<int>> GetAllValues() => Enum.GetValues<TypeUnit>().ToDictionary(static type => type, GetValues);

    public static string GetFilterTypeStr(TypeUnit type) => Caption.Get(type.ToString());

    public static string GetFilterValueStr(TypeUnit type, int value) =>
        Caption.Get($"{type}_{value}");

    public static bool IsButtonFilter(TypeUnit type, int value, List<FilterComponent>? comp) =>
        comp?.Contains(new FilterComponent(type, value)) == true;

    /// <summary>Whether the filter hides a unit, because a value that is switched off applies to it.</summary>
    public static bool NeedFilter(
        List<FilterComponent>? notShowComponent, UnitDataObject udo, UnitObject uo, ExpeditionInfoObject? expeditionInfoObject = null)
    {
        FilteredUnit unit = new(udo, uo, expeditionInfoObject, null);
        return notShowComponent?.Exists(hidden => unit.ValuesOf(hidden.type)?.Contains(hidden.value) == true) == true;
    }

    /// <summary>Whether a list shows a unit: of each filtered kind, one of the values left on must apply to it.</summary>
    public static bool NeedShowFilter(
        List<FilterComponent>? notShowComponent, List<FilterComponent>? showComponent, UnitDataObject udo, UnitObject uo,
        ExpeditionInfoObject? expeditionInfoObject = null, QuestGroupObject? questGroupObject = null)
    {
        if (showComponent is not { Count: > 0 })
            return !NeedFilter(notShowComponent, udo, uo, expeditionInfoObject);
        CheckNewFilter(notShowComponent, showComponent);
        FilteredUnit unit = new(udo, uo, expeditionInfoObject, questGroupObject);
        IEnumerable<TypeUnit> filtered = showComponent.Concat(notShowComponent ?? []).Select(static entry => entry.type).Distinct();
        return filtered.All(type =>
        {
            // An errand asks two questions, so that both answers have to be lit.
            return unit.ValuesOf(type) is { } values && (type == TypeUnit.TypeUnit_Expedition ? values.TrueForAll(IsLit)
                : values.Exists(IsLit) || !values.Exists(GetValues(type).Contains));

            bool IsLit(int value) => showComponent.Contains(new FilterComponent(type, value));
        });
    }

    /// <summary>Switches on clusters and races that came into the world after the player set the filter.</summary>
    public static void CheckNewFilter(List<FilterComponent>? notShowComponent, List<FilterComponent> showComponent)
    {
        IEnumerable<FilterComponent> all = Clusters().Select(static id => new FilterComponent(TypeUnit.cluster, id))
            .Concat(Races().Select(static id => new FilterComponent(TypeUnit.race, id)));
        showComponent.AddRange(all.Except(showComponent).Except(notShowComponent ?? []).ToArray());
    }

    private static IEnumerable<int> Clusters() =>
        (ClientData.instance.GetClassDataList() ?? Enumerable.Empty<ClassObject>()).Select(static row => row.cluster)
            .Where(static id => id <= LastCluster).Distinct();

    private static IEnumerable<int> Races() =>
        (ClientData.GetRaceList() ?? Enumerable.Empty<Race>()).Where(static race => race.isShowFilter).Select(static race => race.id);
}
