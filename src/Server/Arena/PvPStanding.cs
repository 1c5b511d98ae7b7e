using Vellmarch.Server.Players;
using Vellmarch.Server.Stages;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Arena;

/// <summary>A player's standing in the arena.</summary>
public sealed class PvPStanding
{
    public int totalLevel;
    public int score;

    /// <summary>The score before the last change.</summary>
    public int oldScore;

    public int season;

    // Victories in this season, and in all seasons.
    public int wins, defendWins, totalWins, totalDefendWins;

    /// <summary>The rank among all players, as of this morning or of the player's last battle.</summary>
    public int place;

    /// <summary>Remaining attacks today.</summary>
    public int plays;

    public string day = "";

    /// <summary>Today's opponents.</summary>
    public List<ArenaPvPData> offers = [];

    /// <summary>The current season.</summary>
    public static ArenaData Season(Call call) =>
        call.Tables.Rows<ArenaData>("Arena.txt").Find(row => row.IsInTime(call.Now.Date)) ?? throw new Refusal("error_ArenaClosed");

    /// <summary>The player's own standing, updated for a new season or day.</summary>
    public static PvPStanding Of(Call call, ArenaData season)
    {
        PvPStanding own = call.Own<PvPStanding>();
        own.totalLevel = GetPVPList.TeamLevel(call.Player);
        if (own.season != season.id)
            (own.season, own.score, own.oldScore, own.wins, own.defendWins, own.day) = (season.id, 0, own.score, 0, 0, "");
        string today = call.Player.TodayText;
        if (own.day == today)
            return own;
        (own.day, own.plays) = (today, Math.Max(own.plays, season.dailyAmount));
        own.CountPlace(call);
        int[] stages = [.. call.Tables.Stages(season.arenaAreaID).Select(static stage => stage.id)];
        own.offers = Near(call, own.totalLevel, season.listAmount).ConvertAll(other => new ArenaPvPData
        {
            UID = other.UID, areaID = season.arenaAreaID, questID = Chance.Pick(stages),
        });
        return own;
    }

    /// <summary>Other players with teams of about this strength.</summary>
    public static List<Player> Near(Call call, int totalLevel, int most) => [.. call.Work
        .Owners<PvPStanding>("owner <> @1 ORDER BY abs((json ->> 'totalLevel') - @2) LIMIT @3", call.UID, totalLevel, most)
        .Select(call.FindPlayer).OfType<Player>()];

    /// <summary>Whether the player may fight an opponent on this stage today.</summary>
    public bool Offers(string uid, int area, int stage) =>
        offers.Exists(offer => offer.UID == uid && offer.areaID == area && offer.questID == stage);

    public void AddScore(int points) => (oldScore, score) = (score, score + points);

    /// <summary>Updates the player's rank.</summary>
    public void CountPlace(Call call) => place = 1 + call.Work.Count<PvPStanding>("json ->> 'score' > @1", score);

    /// <summary>The public part of the standing.</summary>
    public ArenaUserData Describe(Player player) => new()
    {
        id = season,
        UID = player.UID,
        name = player.Avatar.name ?? "",
        titleID = player.Account.titleID,
        totalWinCount = totalWins,
        totalDefendWinCount = totalDefendWins,
        dailyPKPoint = plays,
        myRank = place,
        myWinCount = wins,
        myDefendWinCount = defendWins,
        myScore = score,
        myKnightName = player.Account.guildName ?? "",
    };
}

/// <summary>Battles against the defending teams of other players.</summary>
public sealed class ArenaMode : BattleMode
{
    private const int Victory = 12, Defeat = 4, Defence = 6;

    public override StageCache Open(Call call, Requests.CreateStage wish, OpenStage open)
    {
        ArenaData season = PvPStanding.Season(call);
        PvPStanding own = PvPStanding.Of(call, season);
        string opponent = wish.targetUID ?? "";
        Refusal.Unless(own.Offers(opponent, wish.region, wish.questID), StageRules.NotOpen);
        Refusal.Unless(own.plays > 0, "error_ArenaNoPlays");
        CheckParty(call, wish.userUnits.GetValueOrDefault(call.UID));
        QuestObject? stage = call.Tables.Stage(wish.region, wish.questID);
        Refusal.Unless(stage != null);
        open.opponentUID = opponent;
        StageCache cache = Make(call, stage, wish.region, 0, new() { [call.UID] = wish.userUnits[call.UID] });
        (cache.isArena, cache.enemyUID) = (true, opponent);
        return cache;
    }

    public override void Pay(Call call, OpenStage open) => call.Own<PvPStanding>().plays--;

    public override void End(Call call, StageCache stage, OpenStage open, BattleResult result)
    {
        PvPStanding own = call.Own<PvPStanding>();
        own.AddScore(result.IsWon ? Victory : Defeat);
        own.CountPlace(call);
        if (result.IsWon)
        {
            own.wins++;
            own.totalWins++;
        }
        else if (call.Work.Find<PvPStanding>(open.opponentUID) is { } defender)
        {
            defender.AddScore(Defence);
            defender.defendWins++;
            defender.totalDefendWins++;
        }
    }
}
