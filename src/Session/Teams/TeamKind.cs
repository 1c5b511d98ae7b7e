using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Session;

/// <summary>The server's answer to the teams it was sent, with the teams that it has now.</summary>
/// <param name="Problem">Why the server refused them, in words; "" when it accepted them.</param>
public sealed record TeamAnswer(TeamMap? Teams, TeamMap? Supporters, string Problem = "")
{
    /// <summary>
    /// Tells the player why the server can't store any teams at the moment, such as for want of room on its disk; null if it can.
    /// </summary>
    public Action? Fault { get; init; }

    /// <summary>The troops of all legions, since other commanders may not know their formation; null for other teams.</summary>
    public List<CorpsOfLegionData>? Troops { get; init; }
}

/// <summary>
/// A kind of team, with the command that sends it. All code about teams works with any kind; those for other subjects stand beside their
/// pages.
/// </summary>
public sealed record TeamKind : TeamStore
{
    public static new readonly TeamKind Quests = new("quests", TeamStore.Quests, static (book, take) => Ask(
        new CommitTeamData
        {
            team = Json.Write(book.Teams), subTeam = Json.Write(book.Supporters), teamCurrent = book.Current, changed = book.Changed,
        },
        static stored => new(stored.team, stored.subTeam, stored.error), take));

    public static new readonly TeamKind Suppression = new("suppression", TeamStore.Suppression, static (book, take) => Ask(
        new CommitSuppressTeamData
        {
            suppressTeam = Json.Write(book.Teams), suppressSubTeam = Json.Write(book.Supporters), suppressTeamCurrent = book.Current,
            changed = book.Changed,
        },
        static stored => new(stored.suppressTeam, stored.suppressSubTeam, stored.error), take));

    public static new readonly TeamKind Arena = new("arena", TeamStore.Arena, static (book, take) => Ask(
        new CommitArenaTeamData
        {
            updateType = "arenaPVPTeam", pvpTeam = Json.Write(book.Teams), pvpSubTeam = Json.Write(book.Supporters),
            pvpTeamCurrent = book.Current, changed = book.Changed,
        },
        static stored => new(stored.arenaPVPTeam, stored.arenaPVPSubTeam, stored.error), take));

    public static new readonly TeamKind ArenaDefence = new("arenaDefence", TeamStore.ArenaDefence, static (book, take) => Ask(
        new CommitArenaTeamData
        {
            updateType = "arenaPVPDefendTeam", pvpDefendTeam = Json.Write(book.Teams), pvpDefendSubTeam = Json.Write(book.Supporters),
            pvpDefendTeamCurrent = book.Current, changed = book.Changed,
        },
        static stored => new(stored.arenaPVPDefendTeam, stored.arenaPVPDefendSubTeam, stored.error), take));

    public static new readonly TeamKind GuildDungeon = new("guildDungeon", TeamStore.GuildDungeon, static (book, take) => Ask(
        new CommitKnightGVETeamData
        {
            knightGVETeam = Json.Write(book.Teams), knightGVESubTeam = Json.Write(book.Supporters), knightGVETeamCurrent = book.Current,
            changed = book.Changed,
        },
        static stored => new(stored.knightGVETeam, stored.knightGVESubTeam, stored.error), take));

    public static new readonly TeamKind GuildWar = new("guildWar", TeamStore.GuildWar, static (book, take) => Ask(
        new CommitKnightGVGTeamData
        {
            knightGVGTeam = Json.Write(book.Teams), knightGVGSubTeam = Json.Write(book.Supporters), knightGVGTeamCurrent = book.Current,
            changed = book.Changed,
        },
        static stored => new(stored.knightGVGTeam, stored.knightGVGSubTeam, stored.error), take));

    public static new readonly TeamKind Legion = new("legion", TeamStore.Legion, static (book, take) => Ask(
        new CommitLegionTeamData { legionTeam = Json.Write(book.Teams), changed = book.Changed },
        static stored => new(stored.legionTeam, null, stored.error) { Troops = stored.corpsOfLegion }, take));

    /// <param name="word">The key under which unsent changes are stored.</param>
    /// <param name="send">Sends the teams to the server; the answer is null when it could not be reached.</param>
    [SetsRequiredMembers]
    public TeamKind(string word, TeamStore store, Func<TeamBook, Action<TeamAnswer?>, IEnumerator> send)
        : base(store) => (Word, Send) = (word, send);

    public string Word { get; }

    public Func<TeamBook, Action<TeamAnswer?>, IEnumerator> Send { get; }

    /// <summary>All kinds. Other subjects add theirs before the player's account is loaded.</summary>
    public static List<TeamKind> All { get; } = [Quests, Suppression, Arena, ArenaDefence, GuildDungeon, GuildWar, Legion];

    /// <summary>The kind of teams that plays the stages of an area.</summary>
    public static TeamKind For(QuestGroupObject? area) => area?.isSuppress == true ? Suppression : Quests;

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

    /// <summary>Sends a command whose reply contains the stored teams even when it refuses the new ones.</summary>
    public static IEnumerator Ask<T>(Request<T> request, Func<T, TeamAnswer> read, Action<TeamAnswer?> take) where T : class
    {
        Reply<T> reply = new();
        ServerUtil.Outdate(request);
        yield return Server.AskQuietly(request, reply);
        Refusal why = reply.Refusal ?? Refusal.Of("Net_Error");
        take(!reply.IsFailed && Json.TryRead(reply.Result, out T? stored) ? read(stored)
            : reply.Ending == Ending.Lost ? null
            : new(null, null)
            {
                Fault = reply.Ending == Ending.Unknown ? () => Server.LineLost?.Invoke(why.Caption) : () => Server.Refusing?.Invoke(why),
            });
    }
}
