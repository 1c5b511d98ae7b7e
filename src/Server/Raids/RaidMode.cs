using Vellmarch.Server.Players;
using Vellmarch.Server.Rooms;
using Vellmarch.Server.Stages;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Raids;

/// <summary>A battle that the members of a room fight together. Each of them opens the stage, with the unit chosen in the room.</summary>
public sealed class RaidMode : BattleMode
{
    public override StageCache Open(Call call, Requests.CreateStage wish, OpenStage open)
    {
        Room? room = call.Server.Rooms.Find(wish.roomUID!);
        RoomObject? about = room?.Describe(call.UID, call.Host);
        Refusal.Unless(about != null && about.member.ContainsKey(call.UID), RoomCommand.NoRoom);
        Refusal.Unless(about.start && about.areaID == wish.region && about.questID == wish.questID);
        Refusal.Unless(about.usedUnits.TryGetValue(call.UID, out int unit), "error_BadTeam");
        CheckParty(call, [unit]);
        QuestObject stage = StageRules.Enter(call, wish.region, wish.questID, wish.difficulty);
        int cost = StageRules.Cost(call, stage, wish.region);
        Refusal.Unless(call.Player.HasActionPoints(cost), Player.NotEnoughPoints);
        Dictionary<string, int[]> party = about.usedUnits.ToDictionary(static entry => entry.Key, static entry => (int[])[entry.Value]);
        StageCache cache = Make(call, stage, wish.region, wish.difficulty, party);
        cache.cost = cost;
        open.isHost = about.hostID == call.UID;
        return cache;
    }

    public override void End(Call call, StageCache stage, OpenStage open, BattleResult result)
    {
        if (!result.IsWon)
            return;
        Progress.Note(call, BattleResult.Row(call, stage), stage.region, stage.difficulty);
        List<RaidDataObject> worth = call.Tables.OwnRows<RaidArea>("Raids.json").Find(row => row.area == stage.region)?.raids ?? [];
        call.Own<RaidScore>().points += worth.Find(raid => raid.id == stage.questID)?.GetPoint(open.isHost) ?? 0;
    }
}

/// <summary>The points that a player has won in raids.</summary>
public sealed class RaidScore
{
    public int points;
}
