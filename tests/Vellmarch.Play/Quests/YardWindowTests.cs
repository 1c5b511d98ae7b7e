using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Arena;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Server.Arena;
using Vellmarch.Server.Chat;
using Vellmarch.Client.Lobby.Social;
using Vellmarch.Client.Lobby.YardWindows;
using Vellmarch.Server.Players;

namespace Vellmarch.Tests.Play;

/// <summary>Windows of the yard, which the yard opens.</summary>
public class YardWindowTests : PlayTest
{
    [Fact]
    public void Rooms_and_friends_share_a_window()
    {
        EnterLobby();
        // More than the window has room for. The newest stands last.
        Server.Parts.Database.Do(static work => work.Get<ChatRoom>(ChatRoom.Name(42)).posts =
            [.. Enumerable.Range(0, 10).Select(static number => new ChatPostObject { userID = "them", msg = $"{number}" })]);
        Open<SNSPanel>();
        Player.Press("change room");
        Player.Find("entry");
        Keys.Type("0");
        Player.Press("enter");
        Player.Press("ok");
        // The field waits for another number in place of the refused one.
        Keys.Type("42");
        Player.Press("enter");
        Player.Find("Room 42");
        Enter("write", "Anybody here?");
        Player.Find("Anybody here?");
        Assert.InRange(TalkPause.Left(), 1, 30);

        Assert.True(SceneObject.Find("friend list")!.FindBelow("news")!.Active);
        List<string> before = ClientData.instance.userData!.friends!;
        Player.Press("friend list");
        Player.Press("accept");
        Player.WaitUntil("a new friend", () => ClientData.instance.userData!.friends!.Count == before.Count + 1);
        string friend = ClientData.instance.userData!.friends!.Except(before).Single();
        Player.WaitUntilGone("accept");
        Assert.False(SceneObject.Find("friend list")!.FindBelow("news")!.Active);
        PressIn($"friend {friend}", "talk");
        Player.Press("write");
        Player.Write("entry", "Only for you.");
        UIFrameManager.CloseURL(UIFrameManager.GetPage<PostInputPanel>()!.URL);
        Player.WaitUntilGone("entry");
        Assert.False(Player.Sees("Room 42"));
        Player.Press("friend list");
        PressIn($"friend {friend}", "part");
        Player.Press("yes");
        Player.WaitUntilGone($"friend {friend}");
        Assert.DoesNotContain(friend, ClientData.instance.userData!.friends!);
        Player.Press("friend list");
        Player.Find("Room 42");
        // The whole room would read what was begun for a friend.
        Player.Press("write");
        Assert.Equal("", Player.TextOf("entry"));
    }

    [Fact]
    public void Gifts_are_taken_alone_or_all_together()
    {
        EnterLobby();
        string player = ClientData.instance.userData!.UID!;
        Server.Parts.Database.Do(work => work.Get<GiftBox>(player).gifts = [Gold("a", 20), Gold("b", 300), Gold("c", 1000)]);
        int before = ClientData.instance.userData.gold;
        Open<GiftPanel>();
        PressIn("parcel b", "receive");
        Player.Press("ok");
        Player.WaitUntilGone("parcel b");
        Assert.Equal(before + 300, ClientData.instance.userData!.gold);
        Player.Press("take all gifts");
        Player.Press("ok");
        Player.Find("Nothing on the step today.");
        Assert.Equal(before + 1320, ClientData.instance.userData!.gold);
    }

    [Fact]
    public void Ink_improves_a_skill_that_somebody_learns_and_a_bell_rings()
    {
        const int ink = 17, skill = 1;
        EnterLobby(
            static account => (account.gold, account.gem, account.skills) =
                (1000, 40, [.. Enumerable.Range(skill, 40).Select(static id => new ObjectContainer
        {
            id = id, num = 3,
        })]));
        Player.Find("market");
        int before = ClientData.instance.GetItemNum(ink);
        ItemPanel.Open();
        Player.Find("Latch");
        Player.Press("Karma");
        Player.Find("Napkin");
        Player.Press("Place_market");
        Player.Find("Pell");
        Player.Press($"item {ink}");
        Player.Write("number", "2");
        Player.Press("buy");
        Player.WaitUntil("two bottles", () => ClientData.instance.GetItemNum(ink) == before + 2);
        Assert.Equal(500, ClientData.instance.userData!.gold);

        Player.Press("Bag_items");
        Player.Press($"item {ink}");
        Player.Press($"skill {skill}");
        Player.Press("yes");
        Player.WaitUntil("one bottle less", () => ClientData.instance.GetItemNum(ink) == before + 1);
        Assert.True(ClientData.instance.GetSkill(skill).exp > 0);
        Player.Press("close");

        (UnitObject pupil, int lesson) = ClientData.instance.userData.units!.Where(static unit => unit.GetDefaultSkill(2) < 0)
            .SelectMany(static unit => Enumerable.Range(skill, 40).Select(id => (unit, id)))
            .First(static pair => pair.unit.Kind!.CanEquipSkill(pair.id) && pair.unit.skill1 != pair.id && pair.unit.skill2 != pair.id
                && pair.unit.skill3 != pair.id);
        SkillSelector.Open(pupil, slot: 2);
        Player.Press($"skill {lesson}");
        Player.WaitUntil("a new skill", () => ClientData.instance.GetUnit(pupil.id)!.skill3 == lesson);
        Player.WaitUntilGone($"skill {lesson}");
        SkillSelector.Open(ClientData.instance.GetUnit(pupil.id)!, slot: 2);
        Player.Press("forget");
        Player.WaitUntil("a free place", () => ClientData.instance.GetUnit(pupil.id)!.skill3 < 0);
        Player.WaitUntilGone("forget");

        Open<LotteryPanel>();
        Player.Find("Smithy Bell");
        Player.Press("odds");
        Player.WaitUntil("the chances", static () => UIFrameManager.GetPage<OddsPanel>().IsShown());
        Player.Tap(Key.Escape);
        Player.WaitUntil("the bells", static () => !UIFrameManager.GetPage<OddsPanel>().IsShown());
        Player.Press("Smithy Bell");
        Player.Press("yes");
        Player.WaitUntil("a ring", static () => ClientData.instance.userData!.gem == 20);
    }

    [Fact]
    public void Cards_tell_one_property_after_the_other()
    {
        EnterLobby();
        UISelectorChar.Open();
        string health = $"Health {Skin.Numbers.Written(ClientData.instance.userData!.units![0].GetHp(null))}";
        Player.Find(health);
        PropertyKey key = Player.Find("property").Object.GetAbove<YardPanel>()!.Object.GetBelow<PropertyKey>()!;
        List<string> told = [];
        do
        {
            told.Add(key.Text);
            Player.Press(key);
            Assert.False(told.Count == 1 && Player.Sees(health));
        }
        while (told[^1] != "Next: Health" && told.Count < 50);
        Assert.Equal("Next: Health", told[^1]);
        Assert.DoesNotContain("Next: Last to join", told);
        Player.Find(health);
        // A number tells nothing about anybody.
        key.Follow("ID");
        Assert.Equal(health, key.TextFor(ShownUnit.Of(ClientData.instance.userData.units[0])!));
    }

    [Fact]
    public void A_press_on_an_opponent_leads_into_a_bout_that_costs_no_round()
    {
        EnterLobby();
        Open<PVPSelectorPanel>();
        Player.WaitUntil("opponents", static () => Opponent is not null);
        int rounds = ClientData.Arena.myArenaData!.dailyPKPoint;
        Player.Press(Opponent!);
        Player.Press("yes");
        Player.WaitUntil("the battle", static () => SceneController.ins is { Input.CanOrder: true });
        Assert.Equal(9999, SceneController.ins!.Visit.Area);
        Player.Press("menu");
        Player.Press("unlock");
        Player.WaitUntilGone("quest menu");
        WinBattle();
        GoHome();
        Assert.Equal(rounds, Own<PvPStanding>().plays);
    }

    private static ArenaPvPObject? Opponent => UIFrameManager.GetPage<PVPSelectorPanel>()!.Object.GetBelow<ArenaPvPObject>();

    private static void Open<TPage>() where TPage : UIFramePage, new() => UIFrameManager.GoURL(UIFrameManager.GetOrAddPage<TPage>()!.URL);

    private void PressIn(string card, string key) => Player.Press(Player.Find(card).Object.FindBelow(key)!.Get<Button>()!);

    private static GiftsListsObject Gold(string id, int amount) =>
        new() { giftID = id, from = "Trivet", message = "For the road.", gift = new GiftContent { type = "gold", amount = amount } };
}
