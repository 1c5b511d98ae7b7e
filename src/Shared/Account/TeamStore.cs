using System.Globalization;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;
using TeamType = Vellmarch.Shared.Account.UserDataObject.TeamType;

namespace Vellmarch.Shared.Account;

/// <summary>All teams of a kind, as accounts keep them.</summary>
/// <param name="Current">The number of the selected one.</param>
public sealed record TeamBook(TeamMap? Teams, TeamMap? Supporters, int Current)
{
    /// <summary>The numbers of the teams that the player has changed; null where they are not known, so that all count.</summary>
    public int[]? Changed { get; init; }
}

/// <summary>Where accounts keep one kind of teams. Client and server find all teams here, so a new kind is one more entry.</summary>
/// <param name="Prefix">The prefix of the keys of its teams.</param>
public record TeamStore(TeamRules Rules, string Prefix = UserDataObject.TeamKey)
{
    /// <summary>Teams for quests, also shown at home.</summary>
    public static readonly TeamStore Quests = new(new TeamRules())
    {
        Type = TeamType.Team,
        Read = static account => new(account.team, account.subTeam, account.teamCurrent),
        Write = static (account, book) =>
            (account.team, account.subTeam, account.teamCurrent) = (book.Teams, book.Supporters, book.Current),
        Links = static account => new SupportLinks(account, holdsAreas: false),
    };

    /// <summary>Teams that hold areas.</summary>
    public static readonly TeamStore Suppression = new(new TeamRules())
    {
        Type = TeamType.suppress,
        Read = static account => new(account.suppressTeam, account.suppressSubTeam, account.suppressTeamCurrent),
        Write = static (account, book) =>
            (account.suppressTeam, account.suppressSubTeam, account.suppressTeamCurrent) = (book.Teams, book.Supporters, book.Current),
        Links = static account => new SupportLinks(account, holdsAreas: true), AreOutTogether = true,
    };

    public static readonly TeamStore Arena = new(TeamRules.Contest)
    {
        Type = TeamType.AreanaPVP,
        Read = static account => new(account.arenaPVPTeam, account.arenaPVPSubTeam, account.arenaPVPTeamCurrent),
        Write = static (account, book) =>
            (account.arenaPVPTeam, account.arenaPVPSubTeam, account.arenaPVPTeamCurrent) = (book.Teams, book.Supporters, book.Current),
    };

    public static readonly TeamStore ArenaDefence = new(TeamRules.Contest)
    {
        Type = TeamType.AreanaPVPDefend,
        Read = static account => new(account.arenaPVPDefendTeam, account.arenaPVPDefendSubTeam, account.arenaPVPDefendTeamCurrent),
        Write = static (account, book) =>
            (account.arenaPVPDefendTeam, account.arenaPVPDefendSubTeam, account.arenaPVPDefendTeamCurrent) =
                (book.Teams, book.Supporters, book.Current),
    };

    /// <summary>Teams for the dungeon of the guild.</summary>
    public static readonly TeamStore GuildDungeon = new(TeamRules.Contest, UserDataObject.KnightGVEKey)
    {
        Type = TeamType.KnightGVE, Count = 3,
        Read = static account => new(account.knightGVETeam, account.knightGVESubTeam, account.knightGVETeamCurrent),
        Write = static (account, book) =>
            (account.knightGVETeam, account.knightGVESubTeam, account.knightGVETeamCurrent) = (book.Teams, book.Supporters, book.Current),
    };

    /// <summary>Teams for fights between guilds.</summary>
    public static readonly TeamStore GuildWar = new(TeamRules.Contest, UserDataObject.KnightGVGKey)
    {
        Type = TeamType.KnightGVG, Count = 3, AreOutTogether = true,
        Read = static account => new(account.knightGVGTeam, account.knightGVGSubTeam, account.knightGVGTeamCurrent),
        Write = static (account, book) =>
            (account.knightGVGTeam, account.knightGVGSubTeam, account.knightGVGTeamCurrent) = (book.Teams, book.Supporters, book.Current),
    };

    /// <summary>The legions, each with its leader, adviser and members.</summary>
    public static readonly TeamStore Legion = new(TeamRules.Legion)
    {
        Count = UserDataObject.Legions, SharesUnits = false, AreOutTogether = true,
        Read = static account => new(account.legionTeam, null, account.legionTeamCurrent),
        Write = static (account, book) => (account.legionTeam, account.legionTeamCurrent) = (book.Teams, book.Current),
    };

    public static readonly IReadOnlyList<TeamStore> Stores = [Quests, Suppression, Arena, ArenaDefence, GuildDungeon, GuildWar, Legion];

    /// <summary>The kinds whose members cannot be away.</summary>
    public static readonly IReadOnlyList<TeamStore> AtHome = [Quests, Arena, ArenaDefence, GuildDungeon, GuildWar];

    /// <summary>The bit for this kind in sums; <see cref="TeamType.None"/> for kinds that are never part of them.</summary>
    public TeamType Type { get; init; }

    /// <summary>The number of teams; 0 for as many as the account has room for.</summary>
    public int Count { get; init; }

    /// <summary>Whether a unit can be in several of the teams.</summary>
    public bool SharesUnits { get; init; } = true;

    /// <summary>Whether several of the teams go out at the same time. A unit in two of them is missing in one.</summary>
    public bool AreOutTogether { get; init; }

    /// <summary>The kinds in which a unit leaves its places in front when it comes to support another one in this kind.</summary>
    public IReadOnlyList<TeamStore> LeftBySupporters =>
        Type == TeamType.suppress ? [Suppression] : [Quests, GuildDungeon, Arena, ArenaDefence];

    /// <summary>Whether somebody who supports another one on quests leaves them for a place in front in such a team.</summary>
    public bool EndsPairs => Links is null && Rules.Posts == 0;

    public required Func<UserDataObject, TeamBook> Read { get; init; }

    public required Action<UserDataObject, TeamBook> Write { get; init; }

    /// <summary>The pairs of units and supporters that all teams share; null for kinds in which each team has its own supporters.</summary>
    public Func<UserDataObject, SupportLinks>? Links { get; init; }

    /// <summary>A team by its number; <see cref="UserDataObject.Selected"/> for the selected one.</summary>
    public TeamArrangement this[UserDataObject? account, int team]
    {
        get
        {
            TeamBook? book = account is null ? null : Read(account);
            int number = team == UserDataObject.Selected ? book?.Current ?? 0 : team;
            return new(book?.Teams?.GetValueOrDefault(KeyOf(number)), book?.Supporters?.GetValueOrDefault(SupportKeyOf(number)), Rules);
        }
    }

    public string KeyOf(int team) => string.Create(CultureInfo.InvariantCulture, $"{Prefix}{team}");

    public static string SupportKeyOf(int team) => string.Create(CultureInfo.InvariantCulture, $"{UserDataObject.SubTeamKey}{team}");

    /// <summary>The key of a team's list of supporters.</summary>
    public string SupportKeyOf(string team) => UserDataObject.SubTeamKey + team[Prefix.Length..];

    /// <summary>The numbers of the teams with a unit in front. Only teams that were ever set up are stored.</summary>
    public List<int> TeamsWith(UserDataObject account, int unit) => NumbersOf(Read(account).Teams, Prefix, unit);

    /// <summary>The numbers of the teams in which a unit supports another one.</summary>
    public List<int> TeamsBehind(UserDataObject account, int unit) =>
        NumbersOf(Read(account).Supporters, UserDataObject.SubTeamKey, unit);

    /// <summary>Whether the player can see the teams. Those of a guild that they have left wait for the next one.</summary>
    public bool IsSeen(UserDataObject account) =>
        Type is not (TeamType.KnightGVE or TeamType.KnightGVG) || !string.IsNullOrEmpty(account.guildID);

    /// <summary>Whether one of the teams would be empty without some units. Teams that the player can't see may be.</summary>
    public bool Needs(UserDataObject account, params IReadOnlyCollection<int> units) =>
        Rules.Posts == 0 && IsSeen(account)
        && (Read(account).Teams ?? []).Values.Any(team => team is [_, ..] && team.TrueForAll(units.Contains));

    /// <summary>
    /// The teams of an account with those that its player has changed. Another device may have changed the others meanwhile, so they stay
    /// as the account has them.
    /// </summary>
    public TeamBook Merge(TeamBook own, TeamBook sent)
    {
        return sent.Changed is not { } changed ? sent : sent with
        {
            Teams = Put(own.Teams, sent.Teams, changed.Select(KeyOf)),
            Supporters = sent.Supporters is null ? null : Put(own.Supporters, sent.Supporters, changed.Select(SupportKeyOf)),
        };

        static TeamMap Put(TeamMap? own, TeamMap? sent, IEnumerable<string> keys)
        {
            TeamMap all = new(own ?? []);
            foreach (string key in keys)
                all[key] = sent?.GetValueOrDefault(key);
            return all;
        }
    }

    /// <summary>
    /// Empties all places of a unit that stays with the player, and keeps its supporter. None of the teams may need it in front.
    /// </summary>
    public void Leave(UserDataObject account, int unit, bool isBehindToo = false)
    {
        TeamBook book = Read(account);
        foreach (int number in TeamsWith(account, unit).Union(isBehindToo ? TeamsBehind(account, unit) : []))
        {
            TeamArrangement present = this[account, number];
            (TeamArrangement team, string refusal) = present.TakeOut(present.PlaceOf(unit));
            if (refusal != "")
            {
                // It was the last one of a team that nobody sees now.
                book.Teams!.Remove(KeyOf(number));
                book.Supporters?.Remove(SupportKeyOf(number));
                continue;
            }
            book.Teams![KeyOf(number)] = [.. team.Front];
            if (Links is null && book.Supporters is not null)
                book.Supporters[SupportKeyOf(number)] = [.. team.Supporters];
        }
        if (isBehindToo && account.GetUnitObjByID(unit) is { } own)
            Links?.Invoke(account).CallAway(own);
        Links?.Invoke(account).Refresh();
    }

    /// <summary>Removes a unit from all teams. The next member leads then; units that move up keep their supporters.</summary>
    /// <param name="standIn">The unit for a team that would be empty.</param>
    public void TakeOut(UserDataObject account, int unit, int standIn)
    {
        TeamBook book = Read(account);
        foreach ((string key, List<int>? team) in book.Teams ?? [])
        {
            if (team is null || Rules.Posts > 0)
            {
                team?.Replace(unit, TeamArrangement.Nobody);
                continue;
            }
            List<int>? behind = Links is null ? book.Supporters?.GetValueOrDefault(SupportKeyOf(key)) : null;
            behind?.Replace(unit, TeamArrangement.Nobody);
            if (team.IndexOf(unit) is >= 0 and int place)
                Close(place);
            if (!team.Exists(static member => member >= 0))
                team.Add(standIn);
            while (team[0] < 0)
                Close(0);

            void Close(int place)
            {
                team.RemoveAt(place);
                if (place >= behind?.Count)
                    return;
                behind?.RemoveAt(place);
                behind?.Add(TeamArrangement.Nobody);
            }
        }
        Links?.Invoke(account).Replace(unit, TeamArrangement.Nobody);
    }

    /// <summary>Puts a unit into all places of another one.</summary>
    public void Replace(UserDataObject account, int former, int now)
    {
        TeamBook book = Read(account);
        foreach (List<int>? places in (book.Teams ?? []).Values.Concat((book.Supporters ?? []).Values))
            places?.Replace(former, now);
        Links?.Invoke(account).Replace(former, now);
    }

    private static List<int> NumbersOf(TeamMap? lists, string prefix, int unit) =>
    [
        .. (lists ?? []).Where(list => list.Value?.Contains(unit) == true)
            .Select(list => int.Parse(list.Key.AsSpan(prefix.Length), CultureInfo.InvariantCulture)),
    ];
}
