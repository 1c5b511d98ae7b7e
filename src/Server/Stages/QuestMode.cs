using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>The stages of the quest pages, where one player and perhaps a borrowed unit go out.</summary>
public sealed class QuestMode : BattleMode
{
    public override StageCache Open(Call call, Requests.CreateStage wish, OpenStage open)
    {
        Player player = call.Player;
        QuestObject stage = StageRules.Enter(call, wish.region, wish.questID, wish.difficulty);
        // Older pages do not say who goes out.
        wish.userUnits.TryAdd(call.UID, [.. player.CurrentTeam()]);
        CheckParty(call, wish.userUnits[call.UID]);
        foreach ((string uid, int[] lent) in wish.userUnits.Where(entry => entry.Key != call.UID))
        {
            Refusal.Unless(lent.Length == 1 && player.CanBorrowFrom(uid), "error_AllyNotReady");
            Refusal.Unless(call.FindPlayer(uid)?.Unit(lent[0]) != null, "error_AllyNotReady");
            open.allyUID = uid;
        }
        int cost = StageRules.Cost(call, stage, wish.region);
        Refusal.Unless(player.HasActionPoints(cost), Player.NotEnoughPoints);

        StageCache cache = Make(call, stage, wish.region, wish.difficulty, wish.userUnits);
        cache.cost = cost;
        if (stage.continuous > 0)
            Waves.Begin(call, stage, wish.region, cache);
        return cache;
    }

    public override void Pay(Call call, OpenStage open)
    {
        if (open.allyUID != "")
            call.Player.NoteBorrowing(open.allyUID);
    }

    public override void End(Call call, StageCache stage, OpenStage open, BattleResult result)
    {
        if (result.IsWon)
            Progress.Note(call, BattleResult.Row(call, stage), stage.region, stage.difficulty);
    }
}
