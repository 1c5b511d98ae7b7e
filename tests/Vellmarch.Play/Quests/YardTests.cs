using System.Numerics;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Client.Lobby.Yard;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

/// <summary>The yard and the hall, from the home page on.</summary>
public class YardTests : QuestRoad
{
    private static LobbyMode Yard => UIFrameManager.GetPage<LobbyMode>()!;

    [Fact]
    public void Icons_make_room_for_the_window_that_they_open()
    {
        EnterLobby();
        GoToYard();
        foreach (string name in (string[])["quest", "team", "shop", "gift", "gacha", "sns", "pvp", "sys"])
        {
            string icon = "icon_" + name;
            Player.Press(icon);
            Player.WaitUntilGone(icon);
            Player.Tap(Keys.Back);
            Player.WaitUntil(icon, () => Yard[icon].IsShown());
        }
        // What lies over the yard is left before it, also after a window has come and gone.
        Player.Press("profile");
        Player.Press("action points");
        Player.Find("beside");
        Player.Tap(Keys.Back);
        Player.WaitUntilGone("beside");
        Player.Tap(Keys.Back);
        Player.WaitUntil("the yard alone", static () => !UIFrameManager.HasCloseUp);
        Assert.True(Yard.IsShown());
        Player.Wait(1);
        Player.Tap(Keys.Back);
        Player.WaitUntil("the home page", static () => HomePage.instance.IsShown() && !Yard.IsShown());
    }

    [Fact]
    public void The_ground_can_be_dragged_and_companions_greet_the_player()
    {
        EnterLobby();
        GoToYard();
        LobbySceneRoot place = Yard.Object.GetBelow<LobbySceneRoot>()!;
        PopupSpeaker somebody = Yard.Object.GetBelow<PopupSpeaker>()!;
        HashSet<string> greetings = [.. Enumerable.Range(0, 50).Select(_ => GreetingSpeaker.GetGreetingMsg(somebody.UnitID))];
        Player.Press(somebody.Object);
        Player.WaitUntil("a greeting", () => Yard.Object.GetAllBelow<SpeechBubble>().Any(bubble => greetings.Contains(bubble.Text)));
        Vector3 before = place.View;
        Pointer.MoveTo(100, -250);
        Pointer.Press();
        Player.Step(2);
        Pointer.MoveTo(200, -150);
        Player.Step(2);
        Pointer.Release();
        Player.WaitUntil("another view", () => Vector3.Distance(place.View, before) > 1);
    }

    [Fact]
    public void A_battle_leads_back_to_the_yard_and_oil_is_offered_when_it_is_needed()
    {
        const int drop = 0, ink = 17;
        EnterWith(static account =>
        {
            account.AP = "0";
            account.items = [new ObjectContainer { id = drop, num = 3 }, new ObjectContainer { id = ink, num = 1 }];
        });
        GoToYard();
        Player.Press("icon_quest");
        Player.Press("chapter 1");
        Player.Press("quest 1");
        Player.Press("close");
        Player.Find("That takes more oil than is in your lamp. It fills up by itself, or from a can.");
        Player.Press("ok");
        Player.Press("quest 1");
        Player.Press($"item {drop}");
        Assert.False(Player.Sees($"item {ink}"));
        Player.Press("yes");
        Player.WaitUntil("more oil", static () => ClientData.instance.userData!.GetAP() >= 20);
        Player.Press("close");
        Player.Press("go");
        WinBattle();
        GoHome();
        Player.Find("icon_quest");
        Assert.True(Yard.IsShown());
    }

    [Fact]
    public void What_is_used_on_a_companion_leads_to_them_and_then_back_to_its_window()
    {
        const int latch = 2000, smallBook = 14, doorKey = 19, tieYourLaces = 27;
        EnterLobby(static account =>
        {
            account.items = [new ObjectContainer { id = smallBook, num = 1 }, new ObjectContainer { id = doorKey, num = 2 }];
            account.skills = [new ObjectContainer { id = tieYourLaces, num = 1 }];
        });
        GoToYard();
        Player.Press("icon_shop");
        Player.Press($"item {smallBook}");
        Choose();
        Player.Press("most");
        Player.Press("commit");
        Player.WaitUntil("the book to be read", static () => ClientData.instance.GetItemNum(smallBook) == 0);
        Player.Tap(Keys.Back);

        // The list stays open as long as there are keys.
        Player.Press($"item {doorKey}");
        for (int i = 0; i < 2; i++)
        {
            Choose();
            Player.Press("yes");
            Player.Press("results");
            Player.Press("welcome");
        }
        Player.Press("close");

        Player.Press("icon_team");
        Player.Press("skills");
        Player.Press($"skill {tieYourLaces}");
        Choose();
        Player.Press("learn");
        Player.WaitUntil("the skill", static () => ClientData.instance.GetUnit(latch)!.skill3 == tieYourLaces);
        Player.Tap(Keys.Back);
        Player.Find("close");

        void Choose()
        {
            Player.Press($"unit {latch}");
            Player.Press("act");
        }
    }

    [Fact]
    public void In_the_hall_stand_those_who_wrote_in_the_room()
    {
        EnterLobby();
        GoToYard();
        Player.Press("other view");
        Player.Find("icon_chat");
        Player.Wait(0.5f);
        Player.Press("icon_chat");
        Enter("change room", "42");
        Enter("write", "Whose goat is this?");
        Player.Find("Whose goat is this?");
        Player.Press("close");
        Player.WaitUntil("the author", static () => Yard.Object.GetBelow<GuildUnit>() is not null);
        Player.Find("The hall, room 42");
        Player.Press(Yard.Object.GetBelow<GuildUnit>()!.Object);
        Player.Find("Whose goat is this?");
        LobbySceneRoot hall = Yard.Object.GetBelow<LobbySceneRoot>()!;
        Player.Press("icon_raid");
        Player.Press("close");
        Player.Find("icon_raid");
        Player.Wait(1);
        Assert.Same(hall, Yard.Object.GetBelow<LobbySceneRoot>());
        Assert.Single(Yard.Object.GetAllBelow<GuildUnit>());
        Player.Press("icon_chat");
        Enter("change room", "43");
        Player.Press("close");
        Player.WaitUntil("an empty room", static () => Yard.Object.GetBelow<GuildUnit>() is null);
        Player.Press("other view");
        Player.Find("icon_quest");
    }

    private void GoToYard()
    {
        Player.Press("elsewhere");
        Player.Wait(0.3f);
        Player.Press("YardButton");
        Player.Find("icon_quest");
    }
}
