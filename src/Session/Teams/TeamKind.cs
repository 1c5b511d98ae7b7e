using System.Collections;
using System.Globalization;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;
using TeamType = Vellmarch.Shared.Account.UserDataObject.TeamType;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Session;

/// <summary>All teams of a kind, as accounts keep them.</summary>
/// <param name="Current">The number of the selected one.</param>
public sealed record TeamBook(TeamMap? Teams, TeamMap? Supporters, int Current);

/// <summary>The server's answer to the teams it was sent, with the teams that it has now.</summary>
/// <param name="Problem">Why the server refused them, in words; "" when it accepted them.</param>
public sealed record TeamAnswer(TeamMap? Teams, TeamMap? Supporters, string Problem = "");

/// <summary>
/// A kind of team. All code about teams works with any kind that is defined here; kinds for other subjects stand beside their pages.
/// </summary>
/// <param name="Word">The key under which unsent changes are stored.</param>
/// <param name="Prefix">The prefix of the keys of its teams.</param>
public sealed record TeamKind(string Word, TeamRules Rules, string Prefix = UserDataObject.TeamKey)
{
    /// <summary>Teams for quests, also shown at home.</summary>
    public static readonly TeamKind Quests = new("quests", new())
    {
        Type = TeamType.Team,
        Read = static account => new(account.team, account.subTeam, account.teamCurrent),
        Write = static (account, book) =>
            (account.team, account.subTeam, account.teamCurrent) = (book.Teams, book.Supporters, book.Current),
        Links = static account => new SupportLinks(account, holdsAreas: false),
        Send = static (book, take) => Ask(
            new CommitTeamData { team = Json.Write(book.Teams), subTeam = Json.Write(book.Supporters), teamCurrent = book.Current },
            static stored => new(stored.team, stored.subTeam, stored.error), take),
    };

    /// <summary>Teams that hold areas.</summary>
    public static readonly TeamKind Suppression = new("suppression", new())
    {
        Type = TeamType.suppress,
        Read = static account => new(account.suppressTeam, account.suppressSubTeam, account.suppressTeamCurrent),
        Write = static (account, book) =>
            (account.suppressTeam, account.suppressSubTeam, account.suppressTeamCurrent) = (book.Teams, book.Supporters, book.Current),
        Links = static account => new SupportLinks(account, holdsAreas: true),
        Send = static (book, take) => Ask(
            new CommitSuppressTeamData
            {
                suppressTeam = Json.Write(book.Teams), suppressSubTeam = Json.Write(book.Supporters), suppressTeamCurrent = book.Current,
            },
            static stored => new(stored.suppressTeam, stored.suppressSubTeam, stored.error), take),
    };

    public static readonly TeamKind Arena = new("arena", new())
    {
        Type = TeamType.AreanaPVP,
        Read = static account => new(account.arenaPVPTeam, account.arenaPVPSubTeam, account.arenaPVPTeamCurrent),
        Write = static (account, book) =>
            (account.arenaPVPTeam, account.arenaPVPSubTeam, account.arenaPVPTeamCurrent) = (book.Teams, book.Supporters, book.Current),
        Send = static (book, take) => Ask(
            new CommitArenaTeamData
            {
                updateType = "arenaPVPTeam", pvpTeam = Json.Write(book.Teams), pvpSubTeam = Json.Write(book.Supporters),
                pvpTeamCurrent = book.Current,
            },
            static stored => new(stored.arenaPVPTeam, stored.arenaPVPSubTeam, stored.error), take),
    };

    public static readonly TeamKind ArenaDefence = new("arenaDefence", new())
    {
        Type = TeamType.AreanaPVPDefend,
        Read = static account => new(account.arenaPVPDefendTeam, account.arenaPVPDefendSubTeam, account.arenaPVPDefendTeamCurrent),
        Write = static (account, book) =>
            (account.arenaPVPDefendTeam, account.arenaPVPDefendSubTeam, account.arenaPVPDefendTeamCurrent) =
                (book.Teams, book.Supporters, book.Current),
        Send = static (book, take) => Ask(
            new CommitArenaTeamData
            {
                updateType = "arenaPVPDefendTeam", pvpDefendTeam = Json.Write(book.Teams), pvpDefendSubTeam = Json.Write(book.Supporters),
                pvpDefendTeamCurrent = book.Current,
            },
            static stored => new(stored.arenaPVPDefendTeam, stored.arenaPVPDefendSubTeam, stored.error), take),
    };

    /// <summary>Teams for the guild's dungeon.</summary>
    public static readonly TeamKind GuildDungeon = new("guildDungeon", new(), UserDataObject.KnightGVEKey)
    {
        Type = TeamType.KnightGVE, Count = 3,
        Read = static account => new(account.knightGVETeam, account.knightGVESubTeam, account.knightGVETeamCurrent),
        Write = static (account, book) =>
            (account.knightGVETeam, account.knightGVESubTeam, account.knightGVETeamCurrent) = (book.Teams, book.Supporters, book.Current),
        Send = static (book, take) => Ask(
            new CommitKnightGVETeamData
            {
                knightGVETeam = Json.Write(book.Teams), knightGVESubTeam = Json.Write(book.Supporters), knightGVETeamCurrent = book.Current,
            },
            static stored => new(stored.knightGVETeam, stored.knightGVESubTeam, stored.error), take),
    };

    /// <summary>Teams for fights between guilds.</summary>
    public static readonly TeamKind GuildWar = new("guildWar", new(), UserDataObject.KnightGVGKey)
    {
        Type = TeamType.KnightGVG, Count = 3,
        Read = static account => new(account.knightGVGTeam, account.knightGVGSubTeam, account.knightGVGTeamCurrent),
        Write = static (account, book) =>
            (account.knightGVGTeam, account.knightGVGSubTeam, account.knightGVGTeamCurrent) = (book.Teams, book.Supporters, book.Current),
        Send = static (book, take) => Ask(
            new CommitKnightGVGTeamData
            {
                knightGVGTeam = Json.Write(book.Teams), knightGVGSubTeam = Json.Write(book.Supporters), knightGVGTeamCurrent = book.Current,
            },
            static stored => new(stored.knightGVGTeam, stored.knightGVGSubTeam, stored.error), take),
    };

    /// <summary>The legions, each with its leader, adviser and members.</summary>
    public static readonly TeamKind Legion = new("legion", TeamRules.Legion)
    {
        Count = UserDataObject.Legions, SharesUnits = false,
        Read = static account => new(account.legionTeam, null, account.legionTeamCurrent),
        Write = static (account, book) => (account.legionTeam, account.legionTeamCurrent) = (book.Teams, book.Current),
        Send = static (book, take) => Ask(
            new CommitLegionTeamData { legionTeam = Json.Write(book.Teams) },
            static stored => new(stored.legionTeam, null, stored.error), take),
    };

    /// <summary>The bit for this kind in sums; <see cref="TeamType.None"/> for kinds that are never part of them.</summary>
    public TeamType Type { get; init; }

    /// <summary>The number of teams; 0 for as many as the account has room for.</summary>
    public int Count { get; init; }

    /// <summary>Whether a unit can be in several of the teams.</summary>
    public bool SharesUnits { get; init; } = true;

    public required Func<UserDataObject, TeamBook> Read { get; init; }

    public required Action<UserDataObject, TeamBook> Write { get; init; }

    /// <summary>Sends the teams to the server; the answer is null when it could not be reached.</summary>
    public required Func<TeamBook, Action<TeamAnswer?>, IEnumerator> Send { get; init; }

    /// <summary>The pairs of units and supporters that all teams share; null for kinds in which each team has its own supporters.</summary>
    public Func<UserDataObject, SupportLinks>? Links { get; init; }

    /// <summary>All kinds. Other subjects add theirs before the player's account is loaded.</summary>
    public static List<TeamKind> All { get; } = [Quests, Suppression, Arena, ArenaDefence, GuildDungeon, GuildWar, Legion];

    /// <summary>Kinds in which a unit cannot be in front while it supports another in this kind.</summary>
    public IReadOnlyList<TeamKind> ClosedToSupporters =>
        this == Suppression ? [Suppression] : [Quests, GuildDungeon, Arena, ArenaDefence];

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

    /// <summary>The kind of teams that plays the stages of an area.</summary>
    public static TeamKind For(QuestGroupObject? area) => area?.isSuppress == true ? Suppression : Quests;

    /// <summary>The numbers of the teams with a unit in front. Only teams that were ever set up are stored.</summary>
    public List<int> TeamsWith(UserDataObject account, int unit) =>
    [
        .. (Read(account).Teams ?? []).Where(team => team.Value?.Contains(unit) == true)
            .Select(team => int.Parse(team.Key.AsSpan(Prefix.Length), CultureInfo.InvariantCulture)),
    ];

    /// <summary>Whether one of the teams would be empty without a unit.</summary>
    public bool Needs(UserDataObject account, int unit) =>
        Rules.Posts == 0 && UserDataObject.IsLastOneInTeam(Read(account).Teams, unit);

    /// <summary>The unit that a unit supports, and its own supporter; below 0 for none.</summary>
    public (int Front, int Behind) PairsOf(UserDataObject account, UnitObject unit)
    {
        if (Links is not null)
            return Links(account).Of(unit);
        TeamArrangement team = this[account, UserDataObject.Selected];
        return team.PlaceOf(unit.id) switch
        {
            TeamArrangement.Nowhere => (TeamArrangement.Nobody, TeamArrangement.Nobody),
            >= TeamArrangement.Behind and int place => (team[place - TeamArrangement.Behind], TeamArrangement.Nobody),
            int place => (TeamArrangement.Nobody, team[place + TeamArrangement.Behind]),
        };
    }

    /// <summary>The stage that a team holds; null for a free team.</summary>
    public HeldStage? HeldBy(UserDataObject? account, int team) =>
        this == Suppression && account?.GetHeldStages().TryGetValue(team, out HeldStage stage) == true ? stage : null;

    public string KeyOf(int team) => string.Create(CultureInfo.InvariantCulture, $"{Prefix}{team}");

    public static string SupportKeyOf(int team) => string.Create(CultureInfo.InvariantCulture, $"{UserDataObject.SubTeamKey}{team}");

    /// <summary>Sends a command whose reply contains the stored teams even when it refuses the new ones.</summary>
    public static IEnumerator Ask<T>(Request<T> request, Func<T, TeamAnswer> read, Action<TeamAnswer?> take) where T : class
    {
        Reply<T> reply = new();
        yield return Server.AskQuietly(request, reply);
        take(!reply.IsFailed && Json.TryRead(reply.Result, out T? stored) ? read(stored) : null);
    }
}
