using Vellmarch.Engine;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>The teams whose members come first in a list.</summary>
public enum UnitSortType
{
    None = 0,
    PVE = 1,
    KnightGVE = 2,
    KnightGVG = 3,

    /// <summary>The legions, in order.</summary>
    Legion = 4,

    /// <summary>No team comes first; units are sorted like the one whose side stories they share.</summary>
    BranchQuest = 5,
}

/// <summary>Sorts and filters all lists of units.</summary>
public static class UnitSorting
{
    private const string BySeniority = "Seniority";
    private const string ByID = "ID";
    private const string ByElement = "UnitElem";

    private const int LastBranchUnit = 4999;

    /// <summary>The player's units, sorted: team members first, then by the key, then by id.</summary>
    /// <param name="sortingKey">"Seniority", "ID", or the key of a unit's value: the highest first, but elements ascending.</param>
    /// <param name="filter">Decides whether a unit is kept; null keeps all.</param>
    public static List<int> SortUnit(string sortingKey, Predicate<int>? filter, UnitSortType unitSortType)
    {
        List<UnitObject> units = ClientData.instance.userData?.units ?? [];
        HashSet<int> members = [.. GetFirstMembers(unitSortType) ?? []];
        bool byBranch = unitSortType == UnitSortType.BranchQuest;
        return
        [
            .. units
                .Select((unit, place) => (unit.id, Listed: ListedAs(unit), Entry: MakeEntry(unit, place)))
                .OrderBy(unit => unit.Entry)
                .Where(unit => filter is null || filter(unit.id))
                .Select(static unit => unit.Listed),
        ];

        int ListedAs(UnitObject unit) => byBranch ? unit.Kind?.GetBranchID() ?? unit.id : unit.id;

        SortEntry MakeEntry(UnitObject unit, int place)
        {
            int id = ListedAs(unit);
            int group = unitSortType == UnitSortType.Legion ? LegionOrder(unit.id) : members.Contains(unit.id) ? 0 : 1;
            long key = sortingKey switch
            {
                BySeniority => place,
                ByID => ClientData.GetUnitData(id)?.order ?? 0,
                // The kind itself has neither a level nor limit breaks.
                _ => Rank(sortingKey, byBranch && sortingKey is not ("Level" or "LimitBreak")
                    ? ClientData.GetUnitData(id)?.GetPropertyByStr(sortingKey) ?? -1 : unit.GetPropertyByStr(sortingKey)),
            };
            return new SortEntry(group, key, sortingKey == ByID ? 0 : id);
        }
    }

    /// <summary>All units that the library shows, in order.</summary>
    public static List<int> SortUnitLibrary(string sortingKey)
    {
        int mainUnit = UnitDataObject.FigureOf(ClientData.instance.AvatarData?.gender ?? AvatarObject.Female);
        return
        [
            .. (ClientData.Tables.StaticUnitData ?? Enumerable.Empty<UnitDataObject>())
                .Where(row => !UnitDataObject.IsMonster(row.order) && (row.id == mainUnit || !UnitDataObject.IsMyMainUnit(row.id)))
                .OrderBy(MakeEntry)
                .Select(row => row.id),
        ];

        SortEntry MakeEntry(UnitDataObject row)
        {
            long key = sortingKey switch
            {
                // Places variants next to their original unit.
                BySeniority => (row.id == row.origID ? row : ClientData.Tables.StaticUnitData?.Find(row.origID) ?? row).order,
                ByID => row.order,
                _ => Rank(sortingKey, row.GetPropertyByStr(sortingKey)),
            };
            return new SortEntry(0, key, sortingKey == ByID ? 0 : row.id);
        }
    }

    /// <summary>The place of a unit among others by the number of its legion. Those without one come last.</summary>
    public static int LegionOrder(int unitID) =>
        ClientData.instance.userData?.GetLegionIndexWithUnit(unitID) is >= 0 and int legion ? legion : int.MaxValue;

    /// <summary>Whether a list hides a unit.</summary>
    /// <param name="notShowFullLv">Hides owned units that have reached their highest level.</param>
    public static bool IsBeFilteredUnit(int id, List<int> rares, List<int> elements, bool notShowFullLv)
    {
        if (ClientData.GetUnitData(id) is not { } kind)
        {
            Log.Error($"{id} data missing");
            return true;
        }
        if (notShowFullLv && ClientData.instance.GetUnit(id) is { } owned && owned.GetLv() >= owned.GetMaxLv())
            return true;
        return !rares.Contains(kind.rare) || !elements.Contains(kind.element);
    }

    [FixedName]
    public static List<int> FilterUnits(List<int> units, List<int> rares, List<int> elements, bool notShowFullLv) =>
        units.FindAll(id => !IsBeFilteredUnit(id, rares, elements, notShowFullLv));

    /// <summary>Owned units that can have side stories.</summary>
    public static List<int> GetBranchUnitList() =>
        [.. (ClientData.instance.userData?.units ?? []).Select(unit => unit.id).Where(id => id <= LastBranchUnit)];

    /// <summary>The original units to which these side stories belong.</summary>
    public static List<int> GetBranchList() =>
        [.. GetBranchUnitList().Select(ClientData.GetUnitData).OfType<UnitDataObject>().Select(kind => kind.GetBranchID()).Distinct()];

    /// <summary>The sort keys of a list: the group first, then the key, then the id, each ascending.</summary>
    private readonly record struct SortEntry(int Group, long Key, int Id) : IComparable<SortEntry>
    {
        public int CompareTo(SortEntry other) => (Group, Key, Id).CompareTo((other.Group, other.Key, other.Id));
    }

    /// <summary>Sorts elements ascending, everything else descending.</summary>
    private static long Rank(string sortingKey, int value) => sortingKey == ByElement ? value : -(long)value;

    private static List<int>? GetFirstMembers(UnitSortType type) => type switch
    {
        UnitSortType.KnightGVE => ClientData.instance.userData?.GetKnightGVETeamList(UserDataObject.Selected),
        UnitSortType.KnightGVG => ClientData.instance.userData?.GetKnightGVGTeamList(UserDataObject.Selected),
        UnitSortType.PVE => ClientData.instance.userData?.GetTeamList(UserDataObject.Selected),
        _ => null,
    };
}
