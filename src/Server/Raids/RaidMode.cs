using Vellmarch.Server.Players;
using Vellmarch.Server.Rooms;
using Vellmarch.Server.Stages;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Raids;

/// <summary>
/// A battle that the members of a room fight together. Each of them opens the stage; the battle is prepared once for all.
/// </summary>
public sealed class RaidMode : BattleMode
{
    private const int HillCrumb = 75;

    /// <summary>The difficulty for which rooms prepare their battles.</summary>
    private const int Difficulty = 0;

    public override StageCache Open(Call call, Requests.CreateStage wish, OpenStage open)
    {
        Room? room = call.Server.Rooms.Find(wish.roomUID!);
        RoomObject? about = room?.Describe(call.UID, call.Host);
        Refusal.Unless(
            room?.Battle is not null && about?.sequence.Contains(call.UID) == true && !room.HasFinished(call.UID), RoomCommand.NoRoom);
        Refusal.Unless(about.start && about.areaID == wish.region && about.questID == wish.questID);
        QuestObject stage = StageRules.Enter(call, wish.region, wish.questID, Difficulty);
        int cost = StageRules.Cost(call, stage, wish.region);
        Refusal.Unless(call.Player.HasActionPoints(cost), Player.NotEnoughPoints);
        StageCache cache = Make(call, stage, wish.region, Difficulty, new() { [call.UID] = [about.usedUnits[call.UID]] });
        cache.cost = cost;
        cache.paid.tries = about.continueNum;

        // The stage and its roll share this list, so that opening the stage again finds the same goods.
        if (cache.chest is { } chest && room.Battle.Chests > chest.Count)
            chest.AddRange(AreaDrops.Of(call, wish.region, stage.id).Roll(room.Battle.Chests - chest.Count));
        int bonus = RaidBuffs.ValueOf(call, call.UID, RaidBuffs.ScoreBoost);
        cache.reward = cache.reward?.ConvertAll(drop => drop.Goods is { Kind: GoodsKind.Item, Id: HillCrumb }
            ? new DropItem { type = drop.type, value = drop.value, amount = RaidRules.WithBonus(drop.amount, bonus) }
            : drop);
        RaidDataObject? worth = RaidArea.Find(call, wish.region, stage.id);
        open.raidPoints = cache.raidPoint = RaidRules.WithBonus(worth?.GetPoint(about.hostID == call.UID) ?? 0, bonus);
        open.roomUID = room.Id;
        StageLayout.Keep(call, cache, room.Battle.Settings);
        return cache;
    }

    public override void Pay(Call call, OpenStage open) => call.Server.Rooms.Await(call.UID, open.roomUID);

    /// <summary>
    /// The room knows what was ordered. When it is gone, after a new start of the server or after days, the player's word for it must do:
    /// whoever has won and could not tell must not lose the victory.
    /// </summary>
    public override Referee.Claim? Complete(Call call, OpenStage open, Referee.Claim reported) =>
        call.Server.Rooms.Find(open.roomUID)?.OrdersFor(call.UID) is { } told ? reported with { Told = told }
        : open.isPaid && (EndRaid.IsCutOff(call, open.begun) || call.Now.Seconds - open.begun > Room.TimeToReport.TotalSeconds)
            ? reported : null;

    public override void End(Call call, StageCache stage, OpenStage open, BattleResult result)
    {
        if (call.Server.Rooms.Find(open.roomUID) is { } room && (room.Finish(call.UID) || result.IsWon))
            EndRaid.Tell(call, room, result.IsWon ? RaidEnd.Won : RaidEnd.Lost);
        if (!result.IsWon)
            return;
        Progress.Note(call, BattleResult.Row(call, stage), stage.region, stage.difficulty);
        call.Own<RaidScore>().Add(call.Player.Month, open.raidPoints);
    }
}
