using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Account;

/// <summary>
/// Queries about teams. A team is a list of units with the leader first; its sub-team lists the supporter behind each of them, with a
/// number below 0 for none.
/// </summary>
public sealed partial class UserDataObject
{
    public const string TeamKey = "t";
    public const string SubTeamKey = "s";
    public const string KnightGVEKey = "kt";
    public const string KnightGVGKey = "gt";

    /// <summary>The number of places in the front row of a team.</summary>
    public const int TeamPlaces = 5;

    /// <summary>The number of legions that a player has.</summary>
    public const int Legions = 4;

    /// <summary>The team number that stands for the selected one.</summary>
    public const int Selected = -1;

    /// <summary>The modes that have teams, as bits; <see cref="suppress"/> is separate.</summary>
    public enum TeamType
    {
        None = 0,
        Team = 1,
        KnightGVE = 2,
        KnightGVG = 4,
        AreanaPVP = 8,
        AreanaPVPDefend = 16,
        suppress = 99,
    }

    /// <summary>The player's own figure; -1 for an account without one.</summary>
    public static int GetMainUnitID(UserDataObject userData) =>
        userData.units?.Find(unit => UnitDataObject.IsMyMainUnit(unit.id))?.id ?? -1;

    /// <summary>Puts the player's own figure into empty main teams.</summary>
    [FixedName]
    public static void CorrectTeamData(UserDataObject userData)
    {
        foreach (List<int>? members in userData.team?.Values ?? Enumerable.Empty<List<int>?>())
        {
            if (members is { Count: 0 })
                members.Add(GetMainUnitID(userData));
        }
    }

    public static bool IsTeammate(Dictionary<string, List<int>?>? map, int unitID) => Any(map, team => team.Contains(unitID));

    public static bool IsLeader(Dictionary<string, List<int>?>? map, int unitID) => Any(map, team => team.Count > 0 && team[0] == unitID);

    [FixedName]
    public static bool IsLastOneInTeam(Dictionary<string, List<int>?>? map, int unitID) =>
        Any(map, team => team.Count == 1 && team[0] == unitID);

    /// <summary>Whether two types have a mode in common.</summary>
    [FixedName]
    public static bool IsTeamType(int type, int checkType) => (type & checkType) != 0 || type == checkType;

    /// <summary>Removes a unit from all teams. The next member becomes the leader; a team left empty gets the stand-in.</summary>
    public static void TakeOutOf(Dictionary<string, List<int>?>? map, int unitID, int standIn)
    {
        foreach (List<int> members in (map?.Values ?? Enumerable.Empty<List<int>?>()).OfType<List<int>>())
        {
            if (members.RemoveAll(member => member == unitID) == 0)
                continue;
            if (!members.Exists(static member => member >= 0))
                members.Add(standIn);
            members.RemoveRange(0, members.FindIndex(static member => member >= 0));
        }
    }

    public bool IsInLegionTeam(int unitID) => IsTeammate(legionTeam, unitID);

    public bool IsInAnyTeamLeader(int unitID) =>
        IsLeader(team, unitID) || IsLeader(knightGVETeam, unitID) || IsLeader(arenaPVPTeam, unitID) || IsLeader(arenaPVPDefendTeam, unitID);

    /// <summary>The legion that a unit commands; -1 for none.</summary>
    public int GetLegionIndexWithUnit(int unitID)
    {
        foreach ((string key, List<int>? members) in legionTeam ?? [])
        {
            if (members?.Contains(unitID) == true)
                return int.TryParse(key.AsSpan(1), out int number) ? number : -1;
        }
        return -1;
    }

    /// <summary>The team of legion commanders that a unit belongs to; null for none.</summary>
    [FixedName]
    public List<int>? GetLegionTeamListWithUnit(int unitID) =>
        legionTeam?.Values.FirstOrDefault(members => members?.Contains(unitID) == true);

    public List<int>? GetLegionTeamList(int index) => Find(legionTeam, TeamKey, index);

    public int GetLegionTeamLeaderID(int index) => GetLegionTeamList(index) is [var leader, ..] ? leader : -1;

    [FixedName]
    public int GetLegionTeamAdviserID(int index) => GetLegionTeamList(index) is [_, var adviser, ..] ? adviser : -1;

    public List<int>? GetArenaTeamList(int index) => Find(arenaPVPTeam, TeamKey, index, arenaPVPTeamCurrent);

    public List<int>? GetArenaSubTeamList(int index) => Find(arenaPVPSubTeam, SubTeamKey, index, arenaPVPTeamCurrent);

    public List<int>? GetArenaDefendTeamList(int index) => Find(arenaPVPDefendTeam, TeamKey, index, arenaPVPDefendTeamCurrent);

    public List<int>? GetArenaDefendSubTeamList(int index) => Find(arenaPVPDefendSubTeam, SubTeamKey, index, arenaPVPDefendTeamCurrent);

    // Without any teams of these modes the result is an empty list, not null.

    public List<int>? GetKnightGVETeamList(int index) =>
        knightGVETeam is null ? [] : Find(knightGVETeam, KnightGVEKey, index, knightGVETeamCurrent);

    [FixedName]
    public List<int>? GetKnightGVESubTeamList(int index) =>
        knightGVESubTeam is null ? [] : Find(knightGVESubTeam, SubTeamKey, index, knightGVETeamCurrent);

    public List<int>? GetKnightGVGTeamList(int index) =>
        knightGVGTeam is null ? [] : Find(knightGVGTeam, KnightGVGKey, index, knightGVGTeamCurrent);

    [FixedName]
    public List<int>? GetKnightGVGSubTeamList(int index) =>
        knightGVGSubTeam is null ? [] : Find(knightGVGSubTeam, SubTeamKey, index, knightGVGTeamCurrent);

    /// <summary>All members of the three teams for the guild dungeon.</summary>
    [FixedName]
    public List<int> GetKnightGVETeamAllList() => [.. Enumerable.Range(0, 3).SelectMany(index => GetKnightGVETeamList(index) ?? [])];

    [FixedName]
    public List<int> GetKnightGVGTeamAllList() => [.. Enumerable.Range(0, 3).SelectMany(index => GetKnightGVGTeamList(index) ?? [])];

    [FixedName]
    public UnitObject? GetGvELeader() => LeaderOf(GetKnightGVETeamList(Selected));

    [FixedName]
    public UnitObject? GetGVGLeader() => LeaderOf(GetKnightGVGTeamList(Selected));

    /// <summary>A main team, or one of those that hold areas.</summary>
    public List<int>? GetMainTeam(int index, bool suppress) => suppress
        ? Find(suppressTeam, TeamKey, index, suppressTeamCurrent)
        : Find(team, TeamKey, index, teamCurrent);

    public List<int>? GetMainSubTeam(int index, bool suppress) => suppress
        ? Find(suppressSubTeam, SubTeamKey, index, suppressTeamCurrent)
        : Find(subTeam, SubTeamKey, index, teamCurrent);

    private UnitObject? LeaderOf(List<int>? members) => members is [var leader, ..] ? GetUnitObjByID(leader) : null;

    /// <summary>The list itself, so that it can be changed; an unknown number gets an empty one.</summary>
    private static List<int>? Find(Dictionary<string, List<int>?>? map, string prefix, int index, int current = Selected)
    {
        if (map is not { Count: > 0 })
            return null;
        string key = prefix + Key(index == Selected ? current : index);
        if (map.GetValueOrDefault(key) is not { } members)
            map[key] = members = [];
        return members;
    }

    private static bool Any(Dictionary<string, List<int>?>? map, Predicate<List<int>> match) =>
        map?.Values.Any(members => members is not null && match(members)) == true;
}
