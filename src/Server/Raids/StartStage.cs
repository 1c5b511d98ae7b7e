using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Server.Lobby;
using Vellmarch.Server.Players;
using Vellmarch.Server.Rooms;
using Vellmarch.Server.Stages;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Raids;

public sealed class StartStage(Requests.StartStage asked) : RoomCommand
{
    public override object Run(Call call)
    {
        RaidStart reply = new();
        Find(call, asked.roomUID).Prepare(room =>
        {
            Refusal.Unless(room.hostID == call.UID, NoRoom);
            QuestObject raid = StageRules.Enter(call, room.areaID, room.questID, 0);
            // A companion may have been promoted since they were chosen, or have left: then the first one who is at home goes.
            foreach ((string uid, int unit) in room.usedUnits.ToArray())
            {
                if (call.FindPlayer(uid) is { } player && player.Unit(unit) is null)
                    room.usedUnits[uid] = player.Account.FindCompanion(unit, call.Tables.World)?.id ?? LeaderOf(player);
            }
            Dictionary<string, int> neighbours = asked.withNeighbours ? FindNeighbours(call, raid, room) : [];
            List<(Player Player, int Unit)> party =
            [
                .. room.sequence.Union(room.member.Keys).Select(uid => (call.FindPlayer(uid)!, room.usedUnits[uid])),
                .. neighbours.Select(entry => (call.FindPlayer(entry.Key)!, entry.Value)),
            ];
            Refusal.Unless(party.Count == RaidRules.MostMembers, "RaidMemberNotEnough");
            foreach ((Player player, int unit) in party.Take(room.sequence.Count))
            {
                if (WhyNot(call, player, unit, room.areaID, raid) is not { } reason)
                    continue;
                (reply.UID, reply.msg) = (player.UID, reason);
                return null;
            }
            int chests = AreaDrops.Of(call, room.areaID, raid.id).chests
                + party.Max(member => RaidBuffs.ValueOf(call, member.Player.UID, RaidBuffs.TreasureDrop));
            return new RoomBattle(LayOut(call, room.areaID, raid, party, chests), chests, neighbours);
        });
        return reply;
    }

    private static Dictionary<string, int> FindNeighbours(Call call, QuestObject raid, RoomObject room) => RaidNeighbours.Near(call, raid)
        .Where(near => !room.member.ContainsKey(near.Player.UID)).Take(RaidRules.MostMembers - room.member.Count)
        .ToDictionary(static near => near.Player.UID, static near => near.Unit);

    /// <summary>The reason why a member cannot go; null if they can.</summary>
    private static string? WhyNot(Call call, Player player, int unit, int area, QuestObject raid)
    {
        int cost = StageCost.Of(area, raid, player.Account, call.Tables.Areas, GetActivityNow.Running(call));
        return player.Unit(unit) is null ? "error_AllyNotReady"
            : player.Account.WhyNotFree(unit, Duty.Away) is { } away ? player.InWords(away)
            : !player.HasActionPoints(cost) ? Player.NotEnoughPoints
            : StageRules.WhyNot(call, player, area, raid);
    }

    private static StageSettingData LayOut(Call call, int area, QuestObject raid, List<(Player Player, int Unit)> party, int chests)
    {
        List<StageParty.Other> players =
            party.ConvertAll(
                static member => new StageParty.Other(member.Player.Account, member.Player.DescribeAvatar(), [member.Unit], []));
        List<SideBonuses> sides = StageLayout.SidesOf(call, raid, BattleKind.Raid);
        int power = party.Sum(member => RaidBuffs.ValueOf(call, member.Player.UID, RaidBuffs.AbilityBoost));
        Dictionary<int, int> bonuses = sides[(int)GameState.Turn.Player].skillPower;
        foreach (int type in Enum.GetValues<Skill.Type>().Where(static type => type >= Skill.Type.Common).Select(static type => (int)type))
            bonuses[type] = bonuses.GetValueOrDefault(type) + power;
        return StageLayout.Make(call, raid, new StageParty
        {
            areaID = area, mode = GameMode.CoOp, account = players[0].account, avatar = players[0].avatar, team = players[0].team,
            fellows = [.. players.Skip(1)], chests = chests, sides = sides,
        });
    }
}

public sealed class ContinueRaid(Requests.ContinueRaid asked) : RoomCommand
{
    public override object Run(Call call)
    {
        Room room = Find(call, asked.roomUID);
        RoomObject about = room.Describe(call.UID, call.Host);
        Refusal.Unless(about.start && about.hostID == call.UID, NoRoom);
        // A former host may have paid for this try and left before it began.
        if (about.continueNum < asked.continueNum)
        {
            Refusal.Unless(asked.continueNum == about.continueNum + 1);
            call.Player.Take(Goods.Gem(RaidRules.PriceOfRetry(about.member.Count)));
            foreach (string member in about.sequence)
            {
                // Members may fight elsewhere by now; those who still load get their tries with the stage.
                if (call.Work.Find<OpenStage>(member) is { kind: BattleKind.Raid } open && open.roomUID == about.roomUID
                    && call.Work.Find<UserDataObject>(member)?.stageCache is { } stage)
                    stage.paid.tries++;
            }
            room.Change(static now => now.continueNum++);
            about.continueNum++;
        }
        return new ContinueRaidResult { gem = call.Player.Account.gem, roomData = about };
    }
}
