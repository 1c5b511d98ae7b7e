using System.Collections;
using System.Globalization;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Session.Data;

/// <summary>All teams of a kind, as accounts keep them.</summary>
/// <param name="Current">The number of the selected one.</param>
public sealed record TeamBook(TeamMap? Teams, TeamMap? Supporters, int Current);

/// <summary>What the server said to the teams that it was sent, with those that it has now.</summary>
/// <param name="Problem">Why it did not take them, in words; "" when it did.</param>
public sealed record TeamAnswer(TeamMap? Teams, TeamMap? Supporters, string Problem = "");

/// <summary>
/// A kind of team: one row here, and everything else about teams can deal with it. Rows for other subjects stand beside their pages.
/// </summary>
/// <param name="Word">Under which its changes are kept until the server has them.</param>
/// <param name="Prefix">What the keys of its teams begin with.</param>
public sealed record TeamKind(string Word, TeamRules Rules, string Prefix = UserDataObject.TeamKey)
{
    /// <summary>For quests, and at home.</summary>
    public static readonly TeamKind Quests = new("quests", new())
    {
        Read = static account => new(account.team, account.subTeam, account.teamCurrent),
        Write = static (account, book) =>
            (account.team, account.subTeam, account.teamCurrent) = (book.Teams, book.Supporters, book.Current),
        Links = static account => new SupportLinks(account, holdsAreas: false),
        Send = static (book, take) => Ask(
            new CommitTeamData { team = Json.Write(book.Teams), subTeam = Json.Write(book.Supporters), teamCurrent = book.Current },
            static stored => new(stored.team, stored.subTeam, stored.error), take),
    };

    /// <summary>Those that hold areas down.</summary>
    public static readonly TeamKind Suppression = new("suppression", new())
    {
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

    /// <summary>For the guild's dungeon.</summary>
    public static readonly TeamKind GuildDungeon = new("guildDungeon", new(), UserDataObject.KnightGVEKey)
    {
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

    /// <summary>For fights between guilds.</summary>
    public static readonly TeamKind GuildWar = new("guildWar", new(), UserDataObject.KnightGVGKey)
    {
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

    public required Func<UserDataObject, TeamBook> Read { get; init; }

    public required Action<UserDataObject, TeamBook> Write { get; init; }

    /// <summary>Tells the server, which answers with null when it could not be asked.</summary>
    public required Func<TeamBook, Action<TeamAnswer?>, IEnumerator> Send { get; init; }

    /// <summary>Who supports whom where that is the same in all teams; null for kinds in which each team has supporters of its own.</summary>
    public Func<UserDataObject, SupportLinks>? Links { get; init; }

    /// <summary>All kinds. Those of other subjects are added before the player's account comes.</summary>
    public static List<TeamKind> All { get; } = [Quests, Suppression, Arena, ArenaDefence, GuildDungeon, GuildWar];

    /// <summary>What the pages of the player's own teams are about at the moment.</summary>
    public static TeamKind Main => AccountTeams.IsSuppress ? Suppression : Quests;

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

    /// <summary>Sends a command whose reply also tells the stored teams when it refuses the new ones.</summary>
    public static IEnumerator Ask<T>(Request<T> request, Func<T, TeamAnswer> read, Action<TeamAnswer?> take) where T : class
    {
        Reply<T> reply = new();
        yield return Server.AskQuietly(request, reply);
        take(!reply.IsFailed && Json.TryRead(reply.Result, out T? stored) ? read(stored) : null);
    }
}
