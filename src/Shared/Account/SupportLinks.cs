using System.Globalization;
using static Vellmarch.Shared.Account.TeamArrangement;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Shared.Account;

/// <summary>
/// The supporters of units, on quests or in the teams that hold areas. A pair stays together in all of these teams, and the lists of
/// supporters follow from the pairs. A supporter is in the front row of none of them.
/// </summary>
public sealed class SupportLinks(UserDataObject account, bool holdsAreas)
{
    private TeamMap Teams => (holdsAreas ? account.suppressTeam : account.team) ?? [];

    /// <summary>All pairs; setting them removes all former ones.</summary>
    public IReadOnlyList<(int Front, int Behind)> Pairs
    {
        get => [.. (account.units ?? []).Where(unit => Of(unit).Behind >= 0).Select(unit => (unit.id, Of(unit).Behind))];
        set
        {
            foreach (UnitObject unit in account.units ?? [])
                Link(unit, Nobody, Nobody);
            foreach ((int front, int behind) in value)
            {
                if (account.GetUnitObjByID(front) is { } served && account.GetUnitObjByID(behind) is { } supporter)
                    Join(served, supporter);
            }
            Refresh();
        }
    }

    /// <summary>The unit that this one stands behind, and the one behind it; -1 for none.</summary>
    public (int Front, int Behind) Of(UnitObject unit) =>
        holdsAreas ? (unit.suppressVanguard, unit.suppressDefender) : (unit.vanguard, unit.defender);

    /// <summary>Makes a unit the supporter of another one, and of no other; null removes the supporter.</summary>
    public void Set(UnitObject front, UnitObject? behind)
    {
        Free(front);
        if (behind is not null)
        {
            UserDataObject.TakeOutOf(Teams, behind.id, standIn: front.id);
            Free(behind);
            Join(front, behind);
        }
        Refresh();
    }

    /// <summary>Takes a unit from behind the one that it supports.</summary>
    public void CallAway(UnitObject behind)
    {
        if (account.GetUnitObjByID(Of(behind).Front) is { } front)
            Set(front, null);
    }

    /// <summary>
    /// Updates the pairs from the lists of teams. The newest list of a team counts, so lists without changes are ignored.
    /// </summary>
    /// <param name="supporters">The lists of supporters, by key; a team without one keeps its pairs.</param>
    public void Follow(TeamMap teams, TeamMap? supporters)
    {
        List<(UnitObject Front, int Behind)> changed = [];
        foreach ((string key, List<int>? team) in teams)
        {
            if (supporters?.GetValueOrDefault(ListOf(key)) is not { } behind)
                continue;
            for (int i = 0; i < team?.Count; i++)
            {
                int wanted = i < behind.Count && behind[i] >= 0 ? behind[i] : Nobody;
                if (account.GetUnitObjByID(team[i]) is { } front && Of(front).Behind != wanted)
                    changed.Add((front, wanted));
            }
        }
        foreach (int id in teams.Values.SelectMany(static team => team ?? []))
        {
            if (account.GetUnitObjByID(id) is { } front && account.GetUnitObjByID(Of(front).Front) is { } served)
                Part(served, front);
        }
        foreach ((UnitObject front, int behind) in changed)
            Set(front, account.GetUnitObjByID(behind));
        Refresh();
    }

    /// <summary>Puts a unit into the pairs of another one.</summary>
    public void Replace(int former, int now)
    {
        foreach (UnitObject unit in account.units ?? [])
            Link(unit, Now(Of(unit).Front), Now(Of(unit).Behind));
        Refresh();

        int Now(int id) => id == former ? now : id;
    }

    /// <summary>Rebuilds the lists of supporters after changes to pairs or teams.</summary>
    public void Refresh()
    {
        TeamMap lists = [];
        foreach ((string key, List<int>? team) in Teams)
        {
            lists[ListOf(key)] = [.. Enumerable.Range(0, UserDataObject.TeamPlaces)
                .Select(place => place < team?.Count && account.GetUnitObjByID(team[place]) is { } front ? Of(front).Behind : Nobody)];
        }
        if (holdsAreas)
            account.suppressSubTeam = lists;
        else
            account.subTeam = lists;
    }

    private static string ListOf(string team) =>
        string.Create(CultureInfo.InvariantCulture, $"{UserDataObject.SubTeamKey}{team.AsSpan(UserDataObject.TeamKey.Length)}");

    /// <summary>Removes a unit's links to its supporter and to the unit it supports.</summary>
    private void Free(UnitObject unit)
    {
        (int front, int behind) = Of(unit);
        if (account.GetUnitObjByID(front) is { } served)
            Part(served, unit);
        if (account.GetUnitObjByID(behind) is { } supporter)
            Part(unit, supporter);
        Link(unit, Nobody, Nobody);
    }

    private void Join(UnitObject front, UnitObject behind)
    {
        Link(front, null, behind.id);
        Link(behind, front.id, null);
    }

    private void Part(UnitObject front, UnitObject behind)
    {
        Link(front, null, Nobody);
        Link(behind, Nobody, null);
    }

    /// <summary>Changes one or both of a unit's links.</summary>
    private void Link(UnitObject unit, int? front, int? behind)
    {
        if (holdsAreas)
            (unit.suppressVanguard, unit.suppressDefender) = (front ?? unit.suppressVanguard, behind ?? unit.suppressDefender);
        else
            (unit.vanguard, unit.defender) = (front ?? unit.vanguard, behind ?? unit.defender);
    }
}
