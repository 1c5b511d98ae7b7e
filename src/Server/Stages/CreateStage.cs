using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>Opens a stage for a battle. What can be won there is settled now, so that trying again changes nothing.</summary>
public sealed class CreateStage : Command
{
    private const int MostUnits = 5;

    public required int region;
    public required int questID;
    public required int difficulty;

    /// <summary>Who goes out, by player: the own units, and the one that a friend lends.</summary>
    public Dictionary<string, int[]> userUnits = [];

    /// <summary>Clients read the word, and stay on their page.</summary>
    public override object Refused(string word, string text) => word;

    public override object Run(Call call)
    {
        Player player = call.Player;
        QuestObject stage = StageRules.Enter(call, region, questID, difficulty);
        // Older pages do not say who goes out.
        userUnits.TryAdd(call.UID, [.. player.CurrentTeam()]);
        CheckUnits(call);
        int cost = StageRules.Cost(call, stage, region);
        Refusal.Unless(player.HasActionPoints(cost), Player.NotEnoughPoints);

        StageCache cache = Open(call, stage, region, difficulty, userUnits);
        cache.cost = cost;
        if (stage.continuous > 0)
            Waves.Begin(call, stage, region, cache);
        OpenStage open = call.Own<OpenStage>();
        (open.isPaid, open.allyUID) = (false, userUnits.Keys.FirstOrDefault(uid => uid != call.UID, ""));
        player.Account.stageCache = cache;
        return cache;
    }

    /// <summary>A new stage with everything that can be won in it.</summary>
    public static StageCache Open(Call call, QuestObject stage, int area, int difficulty, Dictionary<string, int[]> units)
    {
        AreaDrops drops = AreaDrops.Of(call, area, stage.id);
        return new StageCache
        {
            id = ++call.Own<OpenStage>().lastID,
            region = area,
            questID = stage.id,
            difficulty = difficulty,
            gold = stage.rewardGolds.At(difficulty),
            exp = stage.exps.At(difficulty),
            auto = (stage.miscFlag & QuestObject.MiscFlag.NoAutoPlay) == 0,
            warPoint = stage.warPoint,
            reward = drops.Rewards(difficulty),
            chest = drops.Roll(drops.chests),
            levelBonus = [.. call.Tables.Reward(stage.levelBonusRewardIDs.At(difficulty))],
            turnBonus = [.. call.Tables.Reward(stage.turnBonusRewardIDs.At(difficulty))],
            gainedInvisibleReward = [],
            thisWaveInvisibleReward = [],
            userUnits = units,
        };
    }

    private void CheckUnits(Call call)
    {
        int[] own = userUnits[call.UID];
        Refusal.Unless(own.Length <= MostUnits && own.Distinct().Count() == own.Length, "error_BadTeam");
        foreach (int id in own)
            Refusal.Unless(!call.Player.OwnUnit(id).expedition, "error_UnitIsAway");
        foreach ((string uid, int[] lent) in userUnits.Where(entry => entry.Key != call.UID))
        {
            Refusal.Unless(lent.Length == 1 && call.Player.CanBorrowFrom(uid), "error_AllyNotReady");
            Refusal.Unless(call.FindPlayer(uid)?.Unit(lent[0]) != null, "error_AllyNotReady");
        }
    }
}
