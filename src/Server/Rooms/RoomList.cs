using System.Collections.Concurrent;
using System.Security.Cryptography;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Rooms;

/// <summary>All rooms. They are only kept in memory: a raid does not outlast the server.</summary>
public sealed class RoomList(TimeProvider clock)
{
    private readonly ConcurrentDictionary<string, Room> rooms = new();

    internal TimeProvider Clock => clock;

    internal DateTimeOffset Now => clock.GetUtcNow();

    private DateTime Date => new ServerTime(clock.GetUtcNow()).Date;

    public IEnumerable<Room> All => rooms.Values.Where(room => !room.IsForgotten(Date));

    public Room? Find(string id) => rooms.GetValueOrDefault(id);

    /// <summary>Opens a room. Its host still has to join, like all other members.</summary>
    /// <param name="unit">The unit that the host brings, until they choose another.</param>
    public Room Open(string host, int area, int quest, string description, int unit = -1)
    {
        foreach (Room forgotten in rooms.Values.Where(room => room.IsForgotten(Date)))
            Close(forgotten);
        while (true)
        {
            RoomObject about = new()
            {
                roomUID = $"RoomUID{RandomNumberGenerator.GetInt32(100_000, 1_000_000)}",
                hostID = host,
                areaID = area,
                questID = quest,
                description = description,
                createdAt = Date,
            };
            Room room = new(this, about);
            if (rooms.TryAdd(about.roomUID, room))
            {
                room.Invite(host, unit);
                return room;
            }
        }
    }

    /// <summary>Takes a player out of all rooms but one, since nobody fights in two.</summary>
    internal void LeaveAll(string account, Room? but = null)
    {
        foreach (Room room in rooms.Values.Where(room => room != but))
            room.Leave(account);
    }

    /// <summary>
    /// Notes that a player has paid for the battle in a room, and will report its end. They can't report any other one from then on.
    /// </summary>
    internal void Await(string account, string id)
    {
        foreach (Room room in rooms.Values)
            room.Await(account, isHere: room.Id == id);
    }

    /// <summary>Closes a room that nobody is in any more, unless members have still to report how their battle has ended.</summary>
    internal void Close(Room room)
    {
        if (!room.Rest())
            rooms.TryRemove(room.Id, out _);
    }
}
