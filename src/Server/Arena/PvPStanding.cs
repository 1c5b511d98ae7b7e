using Vellmarch.Server.Accounts;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Arena;

/// <summary>A player's standing in the arena. Victories of all seasons are counted in the account.</summary>
public sealed class PvPStanding
{
    /// <summary>The points that server-controlled players win in a season, for each level of their defending team.</summary>
    private const int PointsPerLevel = 5;

    /// <summary>
    /// The defences of a day that bring something, and the key under which they are counted. Otherwise own second accounts could come to
    /// lose without end.
    /// </summary>
    private const int MostPaid = 5;
    private const string Paid = "arenaDefences";

    /// <summary>The most friends among the opponents, and how many are looked at for them: everybody waits meanwhile.</summary>
    private const int MostFriends = 5, MostAsked = 10;

    /// <summary>The members by which all standings are searched.</summary>
    internal const string LevelKey = $"json ->> '{nameof(totalLevel)}'";
    internal const string SeasonKey = $"json ->> '{nameof(season)}'", ScoreKey = $"json ->> '{nameof(score)}'";

    /// <summary>The strength of the defending team.</summary>
    public int totalLevel;

    public int score;

    /// <summary>The score before the last change.</summary>
    public int oldScore;

    public int season;

    /// <summary>The standing in the season before. It comes back if that one has not ended: the server's clock may be wrong.</summary>
    public Season? former;

    /// <summary>What a player has reached in a season.</summary>
    public sealed record Season(int id, int score, int oldScore, int wins, int defendWins);

    // Victories in this season.
    public int wins, defendWins;

    /// <summary>The rank among all players, as of the player's last look or battle.</summary>
    public int place;

    /// <summary>Remaining attacks today.</summary>
    public int plays;

    /// <summary>The day of the latest look at the arena.</summary>
    public string day = "";

    /// <summary>The latest day whose attacks the player has got.</summary>
    public string daySupplied = "";

    /// <summary>Today's opponents.</summary>
    public List<ArenaPvPData> offers = [];

    /// <summary>The players whom this one has fought today.</summary>
    public List<string> met = [];

    /// <summary>The player's own standing in the current season.</summary>
    public static PvPStanding Of(Call call, ArenaData season)
    {
        PvPStanding own = call.Own<PvPStanding>();
        own.totalLevel = DefenceLevel(call.Player);
        own.Enter(season);
        return own;
    }

    /// <summary>Begins the player's day in the arena, with new attacks and opponents; then it changes nothing until tomorrow.</summary>
    /// <param name="night">For each attack of the last night, whether the defending team held out.</param>
    public static PvPStanding BeginDay(Call call, ArenaData season, List<bool> night)
    {
        PvPStanding own = Of(call, season);
        string today = call.Player.TodayText;
        if (own.day == today)
            return own;
        own.Supply(today, season);
        own.day = today;
        (own.offers, own.met) = ([], []);
        own.Invite(call, season, season.listAmount);
        foreach (bool isHeld in night)
            own.Receive(call.Player, isHeld);
        return own;
    }

    /// <summary>Adds attacks to those of the day, even before the first look at the arena.</summary>
    public void AddPlays(Player player, ArenaData season, int count)
    {
        Supply(player.TodayText, season);
        plays += count;
    }

    private void Supply(string today, ArenaData season)
    {
        if (day != today && daySupplied != today)
            (daySupplied, plays) = (today, Math.Max(plays, season.dailyAmount));
    }

    /// <summary>
    /// Adds friends to today's opponents, so that those who have just met or been attacked can challenge each other. Much weaker ones, such
    /// as own second accounts, would be no challenge.
    /// </summary>
    public void Welcome(Call call)
    {
        int least = Math.Max(1, StrengthOf(call.Player) / 2);
        ArenaData current = Seasons.Current(call);
        int room = MostFriends - offers.Count(offer => call.Player.Account.friends?.Contains(offer.UID) == true);
        IEnumerable<string> friends = (call.Player.Account.friends ?? []).AsEnumerable().Reverse()
            .Where(friend => !call.IsNeighbour(friend) && !Knows(friend) && call.Work.Find<PvPStanding>(friend)?.totalLevel >= least);
        offers.InsertRange(0, call.FindPlayers(friends.Take(MostAsked)).Where(friend => DefenceLevel(friend) >= least)
            .Take(Math.Max(0, room)).Select(friend => Offer(call, current, friend)).ToArray());
    }

    /// <summary>
    /// Replaces an opponent after the round. Each comes once a day, so that nobody gains much from an own second account that always loses.
    /// </summary>
    public void Part(Call call, ArenaData current, string opponent)
    {
        met.Add(opponent);
        Invite(call, current, offers.RemoveAll(offer => offer.UID == opponent));
    }

    private void Invite(Call call, ArenaData current, int count) =>
        offers.AddRange(Near(call, current, count).ConvertAll(other => Offer(call, current, other)));

    private bool Knows(string uid) => met.Contains(uid) || offers.Exists(offer => offer.UID == uid);

    private static ArenaPvPData Offer(Call call, ArenaData season, Player other)
    {
        // The next ones do not meet somebody who has grown and never come back since.
        Measure(call, other);
        return new ArenaPvPData
        {
            UID = other.UID, areaID = season.arenaAreaID,
            questID = Chance.Pick(call.Tables.Stages(season.arenaAreaID).ConvertAll(static stage => stage.id)),
        };
    }

    /// <summary>
    /// Lets a server-controlled player take part in the current season. They win the points of an average one in the course of it.
    /// </summary>
    public static void EnterNeighbour(Call call, string uid)
    {
        PvPStanding standing = call.Work.Get<PvPStanding>(uid);
        if (Seasons.At(call.Tables, call.Now.Date) is not { } season)
            return;
        standing.Enter(season);
        standing.score = (int)(standing.totalLevel * PointsPerLevel * Seasons.Passed(season, call.Now.Date));
        standing.wins = standing.score / ArenaPay.Victory;
    }

    /// <summary>
    /// Measures a player's defending team anew, since opponents find it by its levels. Otherwise whoever has grown since the last look at
    /// the arena would be sent to beginners.
    /// </summary>
    public static void Measure(Call call, Player player)
    {
        // Others have never been in the arena.
        if (call.Work.Find<PvPStanding>(player.UID) is { totalLevel: > 0 } standing)
            standing.totalLevel = DefenceLevel(player);
    }

    /// <summary>The strength of the team that defends a player.</summary>
    public static int DefenceLevel(Player player) => TeamStrength.Of(
        (player.Account.GetArenaDefendTeamList(UserDataObject.Selected) ?? []).Select(player.Unit).OfType<UnitObject>()
            .Select(player.LevelOf));

    /// <summary>New opponents whose defence is about as strong as the player's best units.</summary>
    private List<Player> Near(Call call, ArenaData season, int count)
    {
        int best = StrengthOf(call.Player);
        // Equals come in another order every day, and so do the players who are drawn from the nearest.
        string today = $"arena {call.Player.TodayText} {call.UID}";
        string first = $"U{string.Concat(Draws.For(today).GetItems<char>(AccountBook.IdLetters, 2))}";
        int most = 3 * season.listAmount + met.Count;
        string[] stronger = Find($"{LevelKey} > @1", ""), others = Find($"{LevelKey} BETWEEN 1 AND @1", "DESC");
        // Only a few are stronger while there are others, or whoever is behind a crowd of old hands would lose nearly every round.
        IEnumerable<string> nearest = stronger.Take(count).Concat(others)
            .OrderBy(uid => Math.Abs(call.Work.Get<PvPStanding>(uid).totalLevel - best)).Concat(stronger.Skip(count));
        return [.. call.FindPlayers(Draws.Some(nearest, count, today))];

        string[] Find(string which, string order) =>
        [
            .. call.Work.Owners<PvPStanding>(
                $"{which} AND owner <> @0 ORDER BY {LevelKey} {order}, owner < @2, owner LIMIT @3", call.UID, best, first, most)
                .Where(uid => !Knows(uid) && !Neighbours.IsNamesake(call, Neighbours.Find(call.Tables, uid))),
        ];
    }

    /// <summary>
    /// The strength of the player's best units. The teams would not do, since players could form weak ones while the opponents are found.
    /// </summary>
    private static int StrengthOf(Player player) =>
        TeamStrength.Of(player.Units.Select(player.LevelOf).OrderDescending().Take(Player.Places));

    /// <summary>Whether the player may fight an opponent on this stage today.</summary>
    public bool Offers(string uid, int area, int stage) =>
        offers.Exists(offer => offer.UID == uid && offer.areaID == area && offer.questID == stage);

    /// <summary>Whether somebody is one of the player's opponents of today.</summary>
    public bool Offers(string uid) => offers.Exists(offer => offer.UID == uid);

    public void AddScore(int points) => (oldScore, score) = (score, score + points);

    /// <summary>Rewards a good defence.</summary>
    /// <param name="defender">The owner of this standing.</param>
    public void Receive(Player defender, bool isHeld)
    {
        if (!isHeld)
            return;
        defendWins++;
        defender.Account.totalDefendWinCount++;
        if (defender.CountPlays(Paid) >= MostPaid)
            return;
        defender.NotePlay(Paid, EndTimeType.NextDay);
        AddScore(ArenaPay.Defence);
        defender.Give(Goods.Standing(ArenaPay.Defence));
    }

    /// <summary>Updates the player's rank in the season.</summary>
    public void CountPlace(Call call) =>
        place = 1 + call.Work.Count<PvPStanding>($"{SeasonKey} = @0 AND {ScoreKey} > @1", season, score);

    /// <summary>What the player has reached in a season: nothing in one that they have not looked at yet.</summary>
    public Season In(ArenaData current) => season == current.id ? new Season(season, score, oldScore, wins, defendWins)
        : former?.id == current.id ? former : new Season(current.id, 0, score, 0, 0);

    /// <summary>The public part of the standing.</summary>
    public ArenaUserData Describe(Player player, ArenaData current)
    {
        Season reached = In(current);
        return new ArenaUserData
        {
            id = reached.id,
            UID = player.UID,
            name = player.Avatar.name ?? "",
            titleID = player.Account.titleID,
            totalWinCount = player.Account.totalWinCount,
            totalDefendWinCount = player.Account.totalDefendWinCount,
            dailyPKPoint = plays,
            myRank = place,
            myWinCount = reached.wins,
            myDefendWinCount = reached.defendWins,
            myScore = reached.score,
            myKnightName = player.Account.guildName ?? "",
        };
    }

    /// <summary>Begins a season; false when the player already takes part in it.</summary>
    internal bool Enter(ArenaData current)
    {
        if (season == current.id)
            return false;
        Season left = new(season, score, oldScore, wins, defendWins);
        (season, score, oldScore, wins, defendWins) = In(current);
        (former, day, daySupplied) = (left, "", "");
        return true;
    }
}
