using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Raids;

/// <summary>Server-controlled players in raids: they take free places, and wait for others in rooms of their own.</summary>
public static class RaidNeighbours
{
    /// <summary>The number of open rooms below which they open some.</summary>
    public const int FewRooms = 2;

    /// <summary>The number of different texts with which they describe their rooms.</summary>
    private const int Texts = 6;

    /// <summary>The number of players from whom the hosts of rooms are chosen.</summary>
    private const int Candidates = 12;

    /// <summary>The level from which they fight in raids, and the points that each further one brings them in a month.</summary>
    private const int FirstLevel = 15, PointsPerLevel = 60;

    /// <summary>The raid points of a month, which grow from day to day.</summary>
    public static int PointsOf(Person person, DateTime today) =>
        Math.Max(0, person.level - FirstLevel) * PointsPerLevel * today.Day / DateTime.DaysInMonth(today.Year, today.Month);

    /// <summary>Players whose level is near a raid's, the nearest first, with the unit that each of them lends.</summary>
    public static IEnumerable<(Player Player, int Unit)> Near(Call call, QuestObject raid) => call
        .FindPlayers(Neighbours.Around(call).OrderBy(person => Math.Abs(person.level - (raid.levels?[0] ?? 1)))
            .Select(static person => person.uid))
        .Select(static player => (player, player.Account.supportFriendUnit));

    /// <summary>Opens rooms until there are a few. Their hosts change with the hour.</summary>
    /// <param name="open">The rooms that are open now.</param>
    public static void OpenRooms(Call call, int area, QuestObject raid, IReadOnlyCollection<RoomObject> open)
    {
        Random dice = Draws.For($"{call.Now.Seconds / 3600}/{area}/{raid.id}");
        (Player Player, int Unit)[] hosts = [.. Near(call, raid).Take(Candidates)];
        dice.Shuffle(hosts);
        int first = dice.Next(Texts);
        IEnumerable<string> descriptions = Enumerable.Range(first, Texts)
            .Select(words => call.Tables.Caption($"Raid_words_{words % Texts}")).Except(open.Select(static room => room.description));
        foreach (((Player host, int unit), string description) in hosts.Where(host => !open.Any(room => room.hostID == host.Player.UID))
            .Take(FewRooms - open.Count).Zip(descriptions))
        {
            call.Server.Rooms.Open(host.UID, area, raid.id, description)
                .Change(about => (about.member[host.UID], about.usedUnits[host.UID]) = (new RoomMember(), unit));
        }
    }
}
