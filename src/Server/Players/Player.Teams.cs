using System.Globalization;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Server.Players;

/// <summary>
/// Teams, identified by a prefix and a number. The first unit leads; the supporter of a unit is at the same place in the list of
/// supporters.
/// </summary>
public sealed partial class Player
{
    public const string SupportPrefix = "s";
    private const int Empty = -1;
    public const int Places = UserDataObject.TeamPlaces;

    /// <summary>Reads teams as clients send them: a map inside a text. Empty teams and invalid keys are skipped.</summary>
    public TeamMap ReadTeams(string json, string prefix, int count, TeamMap? stored)
    {
        Refusal.Unless(Json.TryRead(json, out TeamMap? sent));
        TeamMap teams = [];
        for (int i = 0; i < count; i++)
        {
            string key = prefix + i.ToString(CultureInfo.InvariantCulture);
            List<int>? team = sent.GetValueOrDefault(key);
            if (team is null || !team.Exists(static id => id >= 0))
                team = i == 0 ? stored?.GetValueOrDefault(key) : null;
            if (team is null)
                continue;
            CheckTeam(team);
            teams[key] = team;
        }
        return teams;
    }

    /// <summary>Checks a team: a leader and up to five units, all owned by the player and no two alike.</summary>
    private void CheckTeam(List<int> team)
    {
        Refusal.Unless(team.Count is > 0 and <= Places && team[0] >= 0, "error_BadTeam");
        CheckMembers(team.FindAll(static id => id != Empty));
    }

    private void CheckMembers(List<int> units)
    {
        Refusal.Unless(units.Distinct().Count() == units.Count, "error_UnitTwiceInTeam");
        foreach (int id in units)
            OwnUnit(id);
        List<string?> names = units.ConvertAll(id => tables.Unit(id)?.name).FindAll(static name => !string.IsNullOrEmpty(name));
        Refusal.Unless(names.Distinct().Count() == names.Count, "error_UnitTwiceInTeam");
    }

    /// <summary>The supporters of all teams, from the links between the units.</summary>
    /// <param name="behind">Returns the supporter of a unit.</param>
    private TeamMap SupportersOf(TeamMap teams, string prefix, Func<UnitObject, int> behind)
    {
        TeamMap supporters = [];
        foreach ((string key, List<int>? team) in teams)
        {
            List<int> places = [.. Enumerable.Repeat(Empty, Places)];
            for (int i = 0; i < team?.Count; i++)
            {
                if (Unit(team[i]) is { } front)
                    places[i] = behind(front);
            }
            supporters[SupportPrefix + key[prefix.Length..]] = places;
        }
        return supporters;
    }

    /// <summary>
    /// The supporters of a mode that has its own, as clients send them: one for each place of a team. Clients that send none get the units'
    /// supporters from other modes.
    /// </summary>
    public TeamMap ReadSupporters(string json, TeamMap teams, string prefix)
    {
        TeamMap? sent = null;
        Refusal.Unless(json == "" || Json.TryRead(json, out sent));
        TeamMap supporters = SupportersOf(teams, prefix, static unit => unit.defender);
        foreach ((string key, List<int>? team) in teams)
        {
            List<int> places = supporters[SupportPrefix + key[prefix.Length..]]!;
            List<int>? wanted = sent is null ? places : sent.GetValueOrDefault(SupportPrefix + key[prefix.Length..]);
            for (int i = 0; i < Places; i++)
            {
                int unit = i < team!.Count && team[i] >= 0 ? i < wanted?.Count ? wanted[i] : Empty : Empty;
                places[i] = unit < 0 || (sent is null && team.Contains(unit)) ? Empty : unit;
            }
            CheckMembers([.. team!.Concat(places).Where(static id => id >= 0)]);
        }
        return supporters;
    }

    /// <summary>The pairs of units and supporters for quests, or for holding areas.</summary>
    public SupportLinks Supporters(bool holdAreas) => new(Account, holdAreas);

    /// <summary>Stores the supporters in the teams for quests, or in those that hold areas.</summary>
    /// <param name="json">The lists of supporters as clients send them; without any, the pairs stay.</param>
    public void TakeSupporters(string json, bool holdAreas)
    {
        TeamMap? sent = null;
        Refusal.Unless(json == "" || Json.TryRead(json, out sent));
        TeamMap teams = (holdAreas ? Account.suppressTeam : Account.team) ?? [];
        foreach ((string key, List<int>? team) in teams)
        {
            List<int> behind = sent?.GetValueOrDefault(SupportPrefix + key["t".Length..])?.FindAll(static id => id >= 0) ?? [];
            behind.ForEach(id => OwnUnit(id));
            Refusal.Unless(behind.Distinct().Count() == behind.Count && !behind.Exists(team!.Contains), "error_UnitTwiceInTeam");
        }
        Supporters(holdAreas).Follow(teams, sent);
    }

    /// <summary>The leader of a legion, its adviser, and then its members.</summary>
    public List<int> CommandersOf(int legion) => Account.legionTeam?.GetValueOrDefault($"t{legion}") ?? [];

    public bool IsAtWar(int legion) => Account.GetCorpsOfLegion(legion)?.isWar == true;

    /// <summary>Whether the unit belongs to a legion at war, which cannot be changed until it returns.</summary>
    public bool IsAtWar(UnitObject unit) => IsAtWar(Account.GetLegionIndexWithUnit(unit.id));

    /// <summary>The units of the selected team.</summary>
    public List<int> CurrentTeam() =>
        Account.team?.GetValueOrDefault($"t{Account.teamCurrent}")?.FindAll(static id => id >= 0) ?? [];
}
