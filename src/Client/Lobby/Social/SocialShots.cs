using System.Collections;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Profile;
using Vellmarch.Client.Lobby.Titles;
using Vellmarch.Client.Ui;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>Pictures of everything that has to do with other players, with friends who are easy to like.</summary>
public static class SocialShots
{
    private static readonly (string Name, int Unit, int Exp, int Title, string Guild, string Seen, string Wish)[] People =
    [
        ("Rosalind", 2028, 30000, 3, "The Quiet Wicks", "", "I have soup and no company."), ("Old Bartholomew Quillfeather", 2042, 52000, 6, "", "", "You held the gate for me. Once more?"),
        ("Tamsin", 0, 41000, 10, "Turnip Watch", "1 h ago", "Your Latch hits harder than mine."), ("Ferris", 2014, 38000, 0, "Turnip Watch", "3 h ago", "Same road every evening. Hello!"),
        ("Wilhelmina", 0, 26000, 13, "The Quiet Wicks", "5 h ago", "My goat likes you."), ("Pike", 2046, 24000, 0, "", "Yesterday", "Wave back if you see me."),
        ("Isolde", 2033, 21000, 12, "Six Past Dusk", "Yesterday", ""), ("Barnaby", 2010, 18000, 2, "", "2 days ago", ""), ("Moth", 2022, 60000, 4, "Six Past Dusk", "2 days ago", ""), ("Gwen", 2030, 47000, 8, "", "4 days ago", ""),
        ("Hob", 2041, 12000, 14, "", "5 days ago", ""), ("Nell", 2024, 9000, 0, "", "9 days ago", ""),
    ];

    public static void Register()
    {
        foreach (TabLink tab in SnsPage.Tabs)
            Shots.AddPage("friends-" + tab.Word, SnsPage.Address + tab.Word);
        Shots.AddPage("friends-ask", SnsPage.Address + "find", "meet");
        Shots.AddPage("friends-part", SnsPage.Address + "friends", "away");
        Shots.AddPage("friends-alone", SnsPage.Address + "friends", "meet");
        Shots.AddPage("friends-room", SnsPage.Address + SnsPage.Talk, "change room");
        Shots.AddPage("friends-order", SnsPage.Address + "friends", "sort");
        Shots.Add("new-friend", OfferFriendship);
        Shots.AddPage("gifts", "/giftcontentpage/");
        Shots.Add("titles", () => Show<AchievementTitlePage>(static page =>
        {
            List<TitleInfo> titles = Titles;
            page.Show(titles);
            page.Select(titles[5]);
        }));
        Shots.Add("titles-road", () => Show<AchievementTitlePage>(static page =>
        {
            page.Show(Titles);
            page.ShowRoad("43 / 120", "118 / 200", "45 / 47", "31", "5 / 13", "326");
            page.Select(null);
        }));
        Shots.Add("profile", () => Show<UserProfilePage>(static page => page.Show(Self, new UnitObject { id = 2044, exp = 40000 })));
        Shots.Add("profile-other", () => Show<UserProfilePage>(static page => page.Show(Player(0, Relation.Friend), new UnitObject { id = 2042, exp = 40000 })));
        Shots.Add("profile-place", () => Show<SnsThemePage>(static page =>
        {
            page.Show(Self.Profile, Places);
            page.Choose(Places[3]);
        }));
    }

    private static PlayerInfo Self => new(
        new AvatarObject
        {
            name = "Maribel", UID = "U1", publicID = "482 113 907", gender = 0, faceID = 2, hairID = 5, hairColorID = 3, clothesID = 4, eyesColorID = 2, titleID = 2, guildName = "The Quiet Wicks",
            profileIntro = "I only came in to ask the way.\nMostly on the road between seven and nine. Will trade turnips.", profileBackground = 1, displayUnit = 2001, supportFriendUnit = 2044,
            unitsAmount = 43, friendsAmount = 37, titleAmount = 6, weaponsAmount = 118,
        },
        new UnitObject { id = 0, exp = 31000 }, Relation.Self);

    private static List<UserProfileBackgroundObject> Places =>
    [
        .. new[] { "turnips", "lamps", "hills", "teapot_room", "fen_edge", "boardwalk", "summit", "theme_nightmarket", "tide_office", "long_evening", "goat_gate", "cliff_squares" }
            .Select(static (name, i) => new UserProfileBackgroundObject { id = i + 1, bundleAsset = name }),
    ];

    private static List<TitleInfo> Titles =>
    [
        Title(2, "Story", TitleState.DoneAndReceived, true, [new("Walk the Sodden Mile to its end.", 1, 1)], ("gem", 0, 10)),
        Title(1, "Story", TitleState.DoneAndReceived, false, [new("Stand nearest the door.", 1, 1)], ("gem", 0, 5)),
        Title(13, "Pockets", TitleState.DoneButNotReceived, false, [new("Have 20 packed lunches.", 20, 20)], ("item", 9, 5)),
        Title(8, "Company", TitleState.DoneButNotReceived, false, [new("Have 3 companions of water.", 3, 3)], ("gem", 0, 5)),
        Title(6, "Company", TitleState.DoneAndReceived, false, [new("Have 4 companions of level 30.", 4, 4)], ("gem", 0, 10)),
        Title(10, "Company", TitleState.Undone, false, [new("Travel with Latch.", 1, 1), new("Travel with Mostly.", 1, 1), new("Travel with Refrain.", 0, 1)], ("item", 32, 1)),
        Title(7, "Company", TitleState.Undone, false, [new("Have 8 companions of level 50.", 5, 8)], ("gem", 0, 20), ("item", 20, 1)),
        Title(11, "Pockets", TitleState.Undone, false, [new("Have 100,000 gold.", 82450, 100000)], ("gem", 0, 5)), Title(3, "Story", TitleState.Undone, false, [new("Walk to the Rim.", 0, 1)], ("gem", 0, 30), ("item", 34, 1)),
        Title(12, "Pockets", TitleState.Undone, false, [new("Sell 10 weapons of three stars.", 4, 10)], ("item", 36, 3)), Title(4, "Story", TitleState.Undone, false, [new("Kettlefold by night.", 0, 1)], ("gem", 0, 10), ("item", 33, 1)),
        Title(5, "Story", TitleState.Undone, false, [new("Be there when it matters.", 0, 1)], ("gem", 0, 10)), Title(9, "Company", TitleState.Undone, false, [new("Somebody with 500 attack.", 388, 500)], ("gem", 0, 5)),
    ];

    internal static PlayerInfo Player(int place, Relation relation)
    {
        (string name, int unit, int exp, int title, string guild, string seen, string wish) = People[place];
        AvatarObject profile = new()
        {
            name = name, UID = $"U{place + 2}", publicID = $"{(place + 3) * 27182 % 900 + 100} {(place + 2) * 31415 % 900 + 100} {(place + 5) * 16180 % 900 + 100}", gender = unit == 1000 ? 1 : 0, faceID = 1 + place % 3, hairID = place % 6,
            hairColorID = place % 7, clothesID = place % 5, eyesColorID = place % 5, titleID = title, guildName = guild, profileBackground = place % 3 + 1, displayUnit = unit, supportFriendUnit = 2000 + place * 7 % 46,
            profileIntro = "Keeps the kettle on. Likes bridges that stay.", unitsAmount = 30 + place, friendsAmount = 12 + place, titleAmount = place, weaponsAmount = 60 + place,
        };
        return new PlayerInfo(profile, new UnitObject { id = unit, exp = exp }, relation, seen, relation == Relation.Asks ? wish : "");
    }

    private static IEnumerator OfferFriendship()
    {
        MakeWorld();
        Scenes.Active.Add(new Backdrop { SpriteName = "scene.dusk" });
        AddFriendPanel.Open(Player(1, Relation.Stranger), null);
        yield break;
    }

    private static TitleInfo Title(int id, string kind, TitleState state, bool isWorn, TitleGoal[] goals, params (string, int, int)[] rewards) => new(id, kind, state, isWorn, goals, rewards);

    /// <summary>The lobby of somebody who has been on the road for a month.</summary>
    internal static UIFrameManager MakeWorld()
    {
        UIFrameManager router = ListShots.MakeWorld();
        ClientData.instance.AvatarData = Self.Profile;
        UserDataObject account = ClientData.instance.userData!;
        (account.gold, account.gem, account.karma, account.friendCap, account.AP) = (128450, 326, 745, 150, "86");
        account.friends = [.. Enumerable.Range(0, 137).Select(static i => $"U{i}")];
        account.units!.Add(new UnitObject { id = 0, exp = 31000 });
        foreach (ButtonSwitcher place in ClientData.GetMasterData()?.homeButtonSwitch ?? [])
            place.active = true;
        return router;
    }

    private static IEnumerator Show<TPage>(Action<TPage> then, string tab = "") where TPage : UIFramePage, new()
    {
        UIFrameManager router = MakeWorld();
        TPage page = new();
        router.Add(new BottomIconPage());
        router.Add(page);
        DeployShots.FillPoints(router.Add(new TopStatePage()), 86);
        UIFrameManager.GoURL("/topstate/");
        UIFrameManager.GoURL(page.URL + tab);
        yield return null;
        then(page);
    }
}
