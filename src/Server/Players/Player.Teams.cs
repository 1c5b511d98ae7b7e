using Vellmarch.Server.Legion;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using static Vellmarch.Shared.Account.TeamArrangement;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Server.Players;

/// <summary>Teams. The first unit leads; the supporter of a unit is at the same place in the list of supporters.</summary>
public sealed partial class Player
{
    public const int Places = UserDataObject.TeamPlaces;

    /// <summary>Stores all teams of a kind as clients send them: maps inside texts. Empty teams and invalid keys are skipped.</summary>
    /// <param name="changed">The numbers of those that the player has changed; null for all. The others stay.</param>
    public void Store(TeamStore kind, string teams, string supporters, int current, int[]? changed)
    {
        int count = kind.Count > 0 ? kind.Count : Account.teamCap;
        Refusal.Unless(current >= 0 && current < count);
        Refusal.Unless(Json.TryRead(teams, out TeamMap? sent));
        TeamBook stored = kind.Read(Account);
        TeamBook wanted = kind.Merge(stored, new(sent, ReadSupporters(supporters), current) { Changed = changed });
        TeamMap taken = [];
        for (int i = 0; i < count; i++)
        {
            string key = kind.KeyOf(i);
            List<int>? team = wanted.Teams?.GetValueOrDefault(key);
            if (team is null || !team.Exists(static id => id >= 0))
                team = i == 0 ? stored.Teams?.GetValueOrDefault(key) : null;
            if (team is null)
                continue;
            CheckTeam(team);
            taken[key] = team;
        }
        // Nobody could set out or defend with an empty team, so the former one counts until somebody is in the new one.
        if (!taken.ContainsKey(kind.KeyOf(current)))
            current = taken.ContainsKey(kind.KeyOf(stored.Current)) ? stored.Current : 0;
        kind.Write(Account, new(taken, kind.Links is null ? PlaceSupporters(kind, taken, wanted.Supporters) : stored.Supporters, current));
        if (kind.Links is not null)
            TakeSupporters(kind, taken, wanted.Supporters);
    }

    /// <summary>Checks a team: a leader and up to five units, all owned by the player and no two alike.</summary>
    private void CheckTeam(List<int> team)
    {
        Refusal.Unless(team.Count is > 0 and <= Places && team[0] >= 0, "error_BadTeam");
        CheckMembers(team.FindAll(static id => id != Nobody));
    }

    private void CheckMembers(List<int> units)
    {
        Refusal.Unless(units.Distinct().Count() == units.Count, "error_UnitTwiceInTeam");
        foreach (int id in units)
            OwnUnit(id);
        List<string?> names = units.ConvertAll(id => tables.Unit(id)?.name).FindAll(static name => !string.IsNullOrEmpty(name));
        Refusal.Unless(names.Distinct().Count() == names.Count, "error_UnitTwiceInTeam");
    }

    /// <summary>
    /// The supporters of a kind that has its own, as clients send them: one for each place of a team. Clients that send none get the units'
    /// supporters from quests.
    /// </summary>
    private TeamMap PlaceSupporters(TeamStore kind, TeamMap teams, TeamMap? sent)
    {
        TeamMap supporters = [];
        foreach ((string key, List<int>? team) in teams)
        {
            List<int>? wanted = sent?.GetValueOrDefault(kind.SupportKeyOf(key));
            List<int> places = [.. Enumerable.Repeat(Nobody, Places)];
            for (int i = 0; i < team!.Count; i++)
            {
                int unit = team[i] < 0 ? Nobody : sent is null ? Unit(team[i])?.defender ?? Nobody : i < wanted?.Count ? wanted[i] : Nobody;
                places[i] = unit < 0 || (sent is null && team.Contains(unit)) ? Nobody : unit;
            }
            CheckMembers([.. team.Concat(places).Where(static id => id >= 0)]);
            supporters[kind.SupportKeyOf(key)] = places;
        }
        return supporters;
    }

    /// <summary>Stores the supporters of a kind whose teams share their pairs.</summary>
    /// <param name="sent">The lists of supporters; without any, the pairs stay.</param>
    private void TakeSupporters(TeamStore kind, TeamMap teams, TeamMap? sent)
    {
        foreach ((string key, List<int>? team) in teams)
        {
            List<int> behind = sent?.GetValueOrDefault(kind.SupportKeyOf(key))?.FindAll(static id => id >= 0) ?? [];
            behind.ForEach(id => OwnUnit(id));
            Refusal.Unless(behind.Distinct().Count() == behind.Count && !behind.Exists(team!.Contains), "error_UnitTwiceInTeam");
        }
        kind.Links!(Account).Follow(teams, sent);
    }

    /// <summary>Lists of supporters as clients send them; null without any. Whoever is on an errand supports nobody.</summary>
    private TeamMap? ReadSupporters(string json)
    {
        TeamMap? sent = null;
        Refusal.Unless(json == "" || Json.TryRead(json, out sent));
        foreach (int away in Units.Where(static unit => unit.expedition).Select(static unit => unit.id))
        {
            foreach (List<int>? places in sent?.Values ?? Enumerable.Empty<List<int>?>())
                places?.Replace(away, Nobody);
        }
        return sent;
    }

    /// <summary>The leader of a legion, its adviser, and then its members.</summary>
    public List<int> CommandersOf(int legion) => Account.legionTeam?.GetValueOrDefault($"t{legion}") ?? [];

    /// <summary>Whether the leader or the adviser of a legion can lead the formation in which it stands.</summary>
    public bool KnowsFormation(CorpsOfLegionData legion)
    {
        if (tables.Find<LegionFormationDataObject>(legion.formation) is not { } row)
            return legion.formation <= 0;
        List<int> commanders = CommandersOf(legion.legion);
        int leader = commanders.Count > 0 ? commanders[0] : Nobody, adviser = commanders.Count > 1 ? commanders[1] : Nobody;
        return row.CanUseFormation(leader, LevelOfOwn(leader), adviser, LevelOfOwn(adviser));

        int LevelOfOwn(int unit) => Unit(unit) is { } owned ? LevelOf(owned) : 0;
    }

    /// <summary>Puts legions into the formation that everybody knows, where those who could lead another one have gone.</summary>
    public void ForgetFormations()
    {
        foreach (CorpsOfLegionData legion in (Account.corpsOfLegion ?? []).Where(legion => !KnowsFormation(legion)))
            legion.formation = LegionState.FirstFormation;
    }

    /// <summary>Whether any legion is at war.</summary>
    public bool IsAtWar() => Account.corpsOfLegion?.Exists(static legion => legion.isWar) == true;

    public bool IsAtWar(int legion) => Account.GetCorpsOfLegion(legion)?.isWar == true;

    /// <summary>Refuses if the unit has any of some duties, with the reason.</summary>
    public void NeedFree(UnitObject unit, Duty from) => Heed(Account.WhyNotFree(unit.id, from));

    /// <summary>Refuses if something keeps companions from what they are to do, and names them.</summary>
    public void Heed(Hindrance? reason)
    {
        if (reason is not null)
            throw new Refusal(InWords(reason));
    }

    /// <summary>The reason with the names of the player's companions. Their own figure has the player's.</summary>
    public string InWords(Hindrance reason) => reason.InWords(tables.Caption, id =>
        UnitDataObject.IsMyMainUnit(id) && Avatar.name is { Length: > 0 } own ? own : tables.Caption($"unit_{id}"));

    /// <summary>The units of the selected team.</summary>
    public List<int> CurrentTeam() =>
        Account.team?.GetValueOrDefault($"t{Account.teamCurrent}")?.FindAll(static id => id >= 0) ?? [];
}
