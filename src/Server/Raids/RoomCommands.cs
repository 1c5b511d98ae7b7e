using Vellmarch.Server.Players;
using Vellmarch.Server.Rooms;
using Vellmarch.Server.Stages;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Raids;

/// <summary>Commands about a room in which players meet for a raid.</summary>
public abstract class RoomCommand : Command
{
    public const string NoRoom = "error_RoomGone";

    protected static Room Find(Call call, string id) => call.Server.Rooms.Find(id) ?? throw new Refusal(NoRoom);

    /// <summary>
    /// The unit that a player brings into a room, until they choose another: the first of the company who is at home, or else of all.
    /// </summary>
    protected static int LeaderOf(Player player) => player.CurrentTeam().Select(player.Unit).Concat(player.Units)
        .FirstOrDefault(static unit => unit is { expedition: false })?.id ?? throw new Refusal("error_NobodyAtHome");

    /// <summary>The hill of a room, if the player may go there now and has the points for it.</summary>
    protected static void CheckWay(Call call, int area, int quest, int difficulty = 0)
    {
        QuestObject stage = StageRules.Enter(call, area, quest, difficulty);
        Refusal.Unless(call.Player.HasActionPoints(StageRules.Cost(call, stage, area)), Player.NotEnoughPoints);
    }
}

public sealed class CreateRoom(Requests.CreateRoom asked) : RoomCommand
{
    private const int LongestDescription = 60;

    public override object Run(Call call)
    {
        string description = PlayerText.Line(asked.description, LongestDescription);
        Refusal.Unless(RaidArea.Find(call, asked.areaID, asked.questID) is not null);
        CheckWay(call, asked.areaID, asked.questID, asked.difficulty);
        call.Server.Rooms.LeaveAll(call.UID);
        return call.Server.Rooms.Open(call.UID, asked.areaID, asked.questID, description, LeaderOf(call.Player))
            .Describe(call.UID, call.Host);
    }
}

public sealed class GetRoom(Requests.GetRoom asked) : RoomCommand
{
    public override object? Run(Call call) => call.Server.Rooms.Find(asked.roomUID)?.Describe(call.UID, call.Host);
}

public sealed class ListRooms(Requests.ListRooms asked) : RoomCommand
{
    public override object Run(Call call)
    {
        List<RoomObject> open = Find(call).FindAll(static room => room.member.Count < RaidRules.MostMembers);
        if (open.Count >= RaidNeighbours.FewRooms || RaidArea.Find(call, asked.areaID, asked.questID) is null
            || call.Tables.Stage(asked.areaID, asked.questID) is not { } raid)
            return Find(call);
        RaidNeighbours.OpenRooms(call, asked.areaID, raid, open);
        return Find(call);
    }

    /// <summary>The newest room comes last, and those of players after all others: whoever doesn't choose enters the last one.</summary>
    private List<RoomObject> Find(Call call) => [.. call.Server.Rooms.All.Where(room => room.IsListed(asked.areaID, asked.questID))
        .Select(room => room.Describe(call.UID, call.Host))
        .OrderBy(room => !call.IsNeighbour(room.hostID)).ThenBy(static room => room.createdAt)];
}

public sealed class JoinRoom(Requests.JoinRoom asked) : RoomCommand
{
    public override object Run(Call call)
    {
        Room room = Find(call, asked.roomUID);
        RoomObject about = room.Describe(call.UID, call.Host);
        // A member who has lost the connection comes back whatever has changed since.
        if (!room.IsFighting(call.UID))
            CheckWay(call, about.areaID, about.questID);
        if (room.Invite(call.UID, LeaderOf(call.Player)) is { } reason)
            throw new Refusal(reason);
        return room.Describe(call.UID, call.Host);
    }
}

public sealed class UseRoomUnit(Requests.UseRoomUnit asked) : RoomCommand
{
    public override object Run(Call call)
    {
        call.Player.NeedFree(call.Player.OwnUnit(asked.unitID), Duty.Away);
        Refusal.Unless(Find(call, asked.roomUID).Use(call.UID, asked.unitID), NoRoom);
        return "";
    }
}
