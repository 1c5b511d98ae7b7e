using Vellmarch.Server.Arena;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Legion;
using Vellmarch.Server.Players;
using Vellmarch.Server.Raids;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

public enum BattleKind
{
    Quest = 0,
    Raid = 1,
    Legion = 2,
    Arena = 3,
    GuildDungeon = 4,
    GuildWar = 5,
}

/// <summary>A mode of battles: who may take part, what it costs, and what follows from the outcome.</summary>
public abstract class BattleMode
{
    private static readonly Dictionary<BattleKind, BattleMode> All = new()
    {
        [BattleKind.Quest] = new QuestMode(),
        [BattleKind.Raid] = new RaidMode(),
        [BattleKind.Legion] = new LegionMode(),
        [BattleKind.Arena] = new ArenaMode(),
        [BattleKind.GuildDungeon] = new DungeonMode(),
        [BattleKind.GuildWar] = new CastleMode(),
    };

    public static BattleMode Of(OpenStage open) => All[open.kind];

    /// <summary>Whether the server must also check defeats.</summary>
    public virtual bool CountsDefeats(OpenStage open) => false;

    /// <summary>Creates the stage, if the player may fight there now.</summary>
    public abstract StageCache Open(Call call, Requests.CreateStage wish, OpenStage open);

    /// <summary>Takes the costs of the battle other than action points.</summary>
    public virtual void Pay(Call call, OpenStage open)
    {
    }

    /// <summary>Adds to the report of a battle what the server itself knows of it; null when the report cannot be true.</summary>
    public virtual Referee.Claim? Complete(Call call, OpenStage open, Referee.Claim reported) => reported;

    /// <summary>Whether a victory brings the rewards of the stage.</summary>
    public virtual bool IsRewarded(Call call, StageCache stage) => true;

    /// <summary>Handles the outcome, after the rewards were given.</summary>
    public virtual void End(Call call, StageCache stage, OpenStage open, BattleResult result)
    {
    }

    /// <summary>
    /// Creates a stage with its possible rewards. They stay the same until the stage is paid for, however often it is opened.
    /// </summary>
    protected static StageCache Make(Call call, QuestObject stage, int area, int difficulty, Dictionary<string, int[]> units)
    {
        OpenStage open = call.Own<OpenStage>();
        string place = OpenStage.PlaceOf(area, stage.id, difficulty);
        if (!open.rolls.TryGetValue(place, out OpenStage.Roll? roll))
            open.rolls[place] = roll = OpenStage.Roll.Make(call, area, stage.id, difficulty);
        return Make(call, stage, area, difficulty, units, roll);
    }

    /// <summary>Creates a stage that is already paid for.</summary>
    public static StageCache MakePaid(Call call, QuestObject stage, int area, int difficulty, Dictionary<string, int[]> units) =>
        Make(call, stage, area, difficulty, units, OpenStage.Roll.Make(call, area, stage.id, difficulty));

    private static StageCache Make(
        Call call, QuestObject stage, int area, int difficulty, Dictionary<string, int[]> units, OpenStage.Roll roll)
    {
        OpenStage open = call.Own<OpenStage>();
        open.seed = roll.seed;
        AreaDrops drops = AreaDrops.Of(call, area, stage.id);
        return new StageCache
        {
            id = ++open.lastID,
            region = area,
            questID = stage.id,
            difficulty = difficulty,
            gold = stage.rewardGolds.At(difficulty),
            exp = stage.exps.At(difficulty),
            auto = (stage.miscFlag & QuestObject.MiscFlag.NoAutoPlay) == 0,
            warPoint = stage.warPoint,
            reward = roll.reward,
            chest = roll.chest,
            levelBonus = [.. call.Tables.Reward(stage.levelBonusRewardIDs.At(difficulty))],
            turnBonus = [.. call.Tables.Reward(stage.turnBonusRewardIDs.At(difficulty))],
            gainedInvisibleReward = [],
            thisWaveInvisibleReward = roll.hidden ??= drops.Roll(drops.hidden),
            userUnits = units,
        };
    }

    /// <summary>Empties a stage that has given its rewards often enough.</summary>
    protected static void TakeRewards(StageCache cache) =>
        (cache.gold, cache.exp, cache.reward, cache.chest, cache.levelBonus, cache.turnBonus) = (0, 0, [], [], [], []);

    /// <summary>The supporters of units; -1 for none. Whoever goes in front stands behind nobody.</summary>
    /// <param name="front">The team in which the units have their supporters.</param>
    /// <param name="behind">The supporters of this team.</param>
    protected static List<int> PartnersOf(List<int> units, List<int>? front, List<int>? behind) => units.ConvertAll(
        id => front?.IndexOf(id) is >= 0 and var place && place < behind?.Count && !units.Contains(behind[place]) ? behind[place] : -1);

    /// <summary>Checks the player's party: units that are owned, no two alike, and those who fight at home.</summary>
    protected static int[] CheckParty(Call call, QuestObject stage, int[]? party)
    {
        Refusal.Unless(party is { Length: > 0 and <= Player.Places } && party.Distinct().Count() == party.Length, "error_BadTeam");
        foreach (int id in party)
            call.Player.OwnUnit(id);
        call.Player.Heed(call.Player.Account.WhyNotSetOut(party, stage.PlacesForTeam));
        return party;
    }
}
