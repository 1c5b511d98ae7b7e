using Vellmarch.Server.Rooms;
using Vellmarch.Server.Stages;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Raids;

/// <summary>How a raid has ended, for members who had to leave before: their line was lost, or their game was closed.</summary>
public sealed class EndRaid : Command
{
    public override object Run(Call call)
    {
        OpenStage open = call.Own<OpenStage>();
        if (call.Player.Account.stageCache is not { } stage || open.kind != BattleKind.Raid)
            return new RaidEnd();
        call.Player.Account.stageCache = null;
        if (!open.isPaid)
            return new RaidEnd();
        Room? room = call.Server.Rooms.Find(open.roomUID);
        bool wasThere = room?.IsFighting(call.UID) ?? false, isGoingOn = room?.GiveUp(call.UID) ?? false;
        if (open.raidEnd != "")
            return new RaidEnd { outcome = open.raidEnd };
        if (IsCutOff(call, open.begun))
        {
            call.Player.ReturnActionPoints(stage.cost);
            return new RaidEnd { outcome = RaidEnd.CutOff, oil = stage.cost };
        }
        if (isGoingOn)
        {
            open.leftRaids.Add(new OpenStage.AwaitedRaid
            {
                room = open.roomUID, begun = open.begun, area = stage.region, stage = stage.questID, oil = stage.cost,
            });
            return new RaidEnd { outcome = RaidEnd.GoesOn };
        }
        // Others may have won, and not yet said so, in a room that everybody had left before.
        if (wasThere)
            Tell(call, room!, RaidEnd.Lost);
        return new RaidEnd { outcome = RaidEnd.Lost };
    }

    /// <summary>
    /// Whether the server has been gone since a raid began. Rooms don't outlast its end, and only games on the same machine its sleep.
    /// </summary>
    internal static bool IsCutOff(Call call, long begun) => begun <= call.Server.NoteUptime().Seconds;

    /// <summary>
    /// Tells a player who waits at home what nobody else can tell: that the server has ended the raid, for which the oil comes back; or
    /// that all others have given it up as well.
    /// </summary>
    public static void TellUnfinished(Call call)
    {
        call.Work.Find<OpenStage>(call.UID)?.leftRaids.RemoveAll(raid =>
        {
            bool isCutOff = IsCutOff(call, raid.begun);
            long end = isCutOff ? call.Server.NoteUptime().Seconds : call.Now.Seconds;
            bool isLost = end - raid.begun > Room.TimeToReport.TotalSeconds;
            if (!isCutOff && !isLost)
                return false;
            RaidEnd news = new()
            {
                outcome = isLost ? RaidEnd.Lost : RaidEnd.CutOff, oil = isLost ? 0 : raid.oil, areaID = raid.area, questID = raid.stage,
            };
            call.Player.ReturnActionPoints(news.oil);
            call.Player.Announce(RaidEnd.News, Json.Write(news));
            return true;
        });
    }

    /// <summary>Notes the outcome for all members who have not seen it. Those at home are told there.</summary>
    internal static void Tell(Call call, Room room, string outcome)
    {
        if (room.Battle?.Settings is not { } battle)
            return;
        string news = Json.Write(new RaidEnd { outcome = outcome, areaID = battle.areaID, questID = battle.stageID });
        foreach (string player in battle.playerData.Select(static one => one.UID).OfType<string>())
        {
            if (call.Work.Find<OpenStage>(player) is not { } open)
                continue;
            if (open.leftRaids.RemoveAll(raid => raid.room == room.Id) > 0)
            {
                call.FindPlayer(player)?.Announce(RaidEnd.News, news);
                call.Server.Listeners.Tell(player, Requests.Listen.Account);
            }
            else if (!room.HasFinished(player) && open.roomUID == room.Id)
                open.raidEnd = open.raidEnd == "" ? outcome : open.raidEnd;
        }
    }
}
