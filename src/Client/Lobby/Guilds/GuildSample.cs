using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Social;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>Sample data of a guild, for pictures of its pages.</summary>
internal static class GuildSample
{
    private const int Woman = UnitDataObject.FemaleFigure, Man = UnitDataObject.MaleFigure;

    public static readonly IReadOnlyList<PlayerInfo> Members =
    [
        Somebody("Maribel", Woman, 35, "", Relation.Self, 8, 5, 3) with { Member = new("president", "I carry the map. Mostly.", 63, 4380) },
        Somebody("Odile", 2042, 48, "", Relation.Friend, 9)
            with { Member = new("vice-president", "Soup at eight. Bring a spoon.", 61, 14120) },
        Somebody("Tamsin", Woman, 41, Hours(2), Relation.Friend, 6, 2, 1)
            with { Member = new("member", "Up before the rooster", 40, 2015) },
        Somebody("Hob", 2036, 39, "", Relation.Stranger, 4) with { Member = new("member", "Will trade cheese for oil", 38, 1870) },
        Somebody("Wren", Woman, 33, Hours(5), Relation.Stranger, 2, 7, 6) with { Member = new("member", "Quiet, but here", 35, 1502) },
        Somebody("Wilhelmina", 2016, 31, Hours(9), Relation.Stranger, 3)
            with { Member = new("member", "The bow is not for sale", 30, 1240) },
        Somebody("Jory", Man, 30, Hours(20), Relation.Stranger, 5, 3, 2)
            with { Member = new("member", "Looking for my left boot", 22, 905) },
        Somebody("Bess", 2044, 28, Days(2), Relation.Stranger, 1) with { Member = new("member", "", 15, 610) },
        Somebody("Corvin", 2003, 26, Days(3), Relation.Stranger, 7) with { Member = new("member", "", 12, 380) },
        Somebody("Maud", Woman, 24, Days(8), Relation.Stranger, 1, 9, 4) with { Member = new("member", "Back after the harvest", 9, 120) },
    ];

    public static readonly IReadOnlyList<PlayerInfo> Requests =
    [
        Somebody("Alder", 2001, 29, "", Relation.Stranger, 2) with { Member = new("", "I can cook two things, and both are soup.") },
        Somebody("Fenny", Woman, 34, Hours(3), Relation.Stranger, 6, 4, 5)
            with { Member = new("", "Tamsin says there is a chair by the oven.") },
        Somebody("Pim", 2020, 21, Hours(7), Relation.Stranger, 3) with { Member = new("", "Hello! Every evening from seven.") },
        Somebody("Sorrel", 2012, 37, Days(1), Relation.Stranger, 5) with { Member = new("", "My old guild fell asleep.") },
        Somebody("Grimoald", 2032, 45, Days(2), Relation.Stranger, 9) with { Member = new("", "I bring Good Timber.") },
    ];

    public static readonly IReadOnlyList<ChatPost> Posts =
    [
        new(Members[1], "Three. You would be fourth.", "Dec 23, 09:06"),
        new(Members[4], "I am next then. Is anybody waiting for the Gold Door Key?", "Dec 23, 09:05"),
        new(Members[0], "Went down with the water team. It took 41,250 and said something about its mother.", "Dec 23, 08:40"),
        new(Members[1], "The thing in the cellar has 118,000 left. Please hit it politely, and not all at once.", "Dec 23, 08:02"),
        new(Members[2], "Twelve from me, tomorrow more.", "Dec 22, 21:20"),
        new(Members[3], "The Oven wants 34 more Roof Tiles. I have nine.", "Dec 22, 21:14"),
    ];

    public static readonly KnightsGuildObject Own = new()
    {
        guildID = "sample", name = "Warm Kettles", level = 3, contribution = 5230, rank = 23, memberAmount = 10, maxMemberAmount = 14,
        direction = "Daily",
        joinMethod = "ASK", isHiring = true, iconID = 2036, noticeBoard = "The cellar is open until Sunday.\nWind teams first!",
        hireBoard = "A warm seat, a full pot.", activityPoint = 640,
        achievements =
        [
            new() { id = 1, active = true, num = 10, max = 10 }, new() { id = 2, active = true, num = 3, max = 3 },
            new() { id = 3, active = true, num = 1, max = 1 }, new() { id = 4, num = 0, max = 1 },
        ],
    };

    public static readonly IReadOnlyList<KnightsGuildBuilding> Buildings =
    [
        new() { building_id = 1, lv = 3 }, new() { building_id = 2, lv = 2 }, new() { building_id = 3, lv = 1 },
        new()
        {
            building_id = 4, lv = 2,
            resource = [new() { type = "item", id = 71, num = 26 }, new() { type = "gold", num = 18500 }, new()
            {
                type = "item", id = 72, num = 15,
            }],
        },
        new() { building_id = 5, lv = 1 },
    ];

    /// <summary>Makes another player.</summary>
    /// <param name="unit">The unit that represents the player; a main unit for the player's own figure.</param>
    private static PlayerInfo Somebody(
        string name, int unit, int level, string seen, Relation relation, int place, int hair = 0, int hue = 0)
    {
        UnitObject leader = new() { id = unit };
        leader.exp = leader.GetLevelExp(level);
        AvatarObject figure = new()
        {
            name = name, UID = "guild " + name, titleID = place, profileBackground = place % 6, displayUnit = unit,
            supportFriendUnit = 2002 + place,
            gender = unit == Man ? AvatarObject.Male : AvatarObject.Female,
            hairID = hair, hairColorID = hue, clothesID = hue, eyesColorID = hue, faceID = hair % 3,
        };
        return new PlayerInfo(figure, leader, relation, seen) { Level = level };
    }

    private static string Hours(int number) => number + Caption.Get("ui_knight_memList_hours");

    private static string Days(int number) => number + Caption.Get("ui_knight_memList_days");
}
