using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>Pictures of the pages before a raid, with sample rooms and players.</summary>
public static class RaidShots
{
    private const int Area = 7001, Vernier = 2002;

    private static readonly PlayerInfo Thistle = Player("Thistle", 2010, 52000), Bartholomew = Player("Old Bartholomew", 2026, 38000),
        Pip = Player("Pip", 2033, 61000), Marrow = Player("Captain Marrow", 2006, 80000), Quill = Player("Quill", 2018, 20000),
        Me = Player("Wilhelmina Ashdown", Vernier, 26000, Relation.Self);

    private static readonly RaidMember[] Members =
    [
        new(Thistle, IsHost: false, ["score_boost", "ability_boost"]), new(Me, IsHost: true, ["score_boost"]),
        new(Bartholomew, IsHost: false, []),
    ];

    private static RaidHill[] Hills =>
        [.. new[] { 110, 220, 385 }.Select(
            static (points, i) => new RaidHill(QuestObject.GetQuestObject(i + 1, Area)!, Area, points, points))];

    [AddsShots]
    public static void Register()
    {
        Shots.Add("raid-rooms", () => Show("rooms", static () => UIFrameManager.GetPage<RaidSearchPage>()!.Show(Hills, 1, Rooms())));
        Shots.Add("raid-open", () => Show("open", static () => UIFrameManager.GetPage<RaidCreatePage>()!.Show(Hills)));
        Shots.Add("raid-helpers", () => Show("helpers", static () =>
        {
            ClientData.Raids.raidBuffs = [new RaidBuff { id = 1, endTime = ClientData.ServerNow.AddMinutes(42) }];
            UIFrameManager.GetPage<RaidInfoPage>()!.Show(RaidHelpers.OnSale, new RaidPoint { point = 4180, rank = 37 });
        }));
        Shots.Add("raid-waiting", () => Wait(0, Members));
        Shots.Add("raid-waiting-full", () => Wait(1, [.. Members, new(Pip, IsHost: false, ["treasure_drop"])]));
    }

    internal static IReadOnlyList<PlayerInfo> Players => [Thistle, Me, Bartholomew, Pip];

    private static PlayerInfo Player(string name, int unit, int exp, Relation relation = Relation.Stranger) =>
        new(new AvatarObject { name = name, UID = name }, new UnitObject { id = unit, exp = exp }, relation);

    private static List<OpenRoom> Rooms()
    {
        (string Number, string Words, int Members, PlayerInfo Host)[] rooms =
        [
            ("1204", "Slow and steady, tea afterwards", 3, Thistle), ("1198", "Need somebody who heals", 2, Bartholomew),
            ("1197", "First time, please be kind", 1, Pip),
            ("1190", "Everybody above level 35, no stopping for flowers", 4, Marrow), ("1188", "", 2, Quill),
        ];
        return [.. rooms.Select(static (room, i) => new OpenRoom(
            new RoomObject
            {
                roomUID = "RoomUID" + room.Number, description = room.Words,
                member = Enumerable.Range(0, room.Members).ToDictionary(static place => $"{place}", static _ => new RoomMember()),
            },
            room.Host, $"{2 * i + 2} min"))];
    }

    private static IEnumerator Show(string tab, Action then)
    {
        UIFrameManager router = UnitShots.Open();
        router.Add(new BottomIconPage());
        RaidPage.AddTo(router);
        AreaStory.KnowAll();
        UIFrameManager.GoURL(RaidPage.Address + tab);
        yield return null;
        then();
        // The land on the table is drawn in the next frames.
        for (int frame = 0; frame < 5; frame++)
            yield return null;
    }

    private static IEnumerator Wait(int view, IReadOnlyList<RaidMember> members)
    {
        RaidWaitingPage page = UnitShots.Open().Add(new RaidWaitingPage());
        UIFrameManager.GoURL(page.URL);
        yield return null;
        ClientData.Raids.raidBuffInfoCaches = [.. members.Select(static member => new RaidBuffCache
        {
            UID = member.Player.UID, raidBuffs = [.. RaidHelpers.OnSale.Where(row => member.Helpers.Contains(row.name!))
                .Select(static row => new RaidBuff { id = row.id, endTime = ClientData.ServerNow.AddHours(2) })],
        })];
        page.Show(Hills[1], "1204", members);
        page.ShowTalk(
        [
            new(Pip, "hello!!", "now"), new(Me, "Four flights and a yawn.", "1 min"),
            new(Bartholomew, "Is it far? My knees would like to know first.", "1 min"),
            new(Thistle, "I bring the big spoon.", "2 min"),
        ]);
        ClientData.Raids.raidBuffs = [new RaidBuff { id = 1, endTime = ClientData.ServerNow.AddMinutes(42) }];
        page.ShowHelpers([.. ClientData.GetRaidBuffObject()!]);
        page.OpenView(view);
    }
}
