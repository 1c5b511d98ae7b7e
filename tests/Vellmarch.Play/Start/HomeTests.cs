using System.Numerics;
using Vellmarch.Client.Lobby;
using Vellmarch.Client.Lobby.Club;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Tests.Play;

public class HomeTests : PlayTest
{
    [Fact]
    public void The_calendar_can_be_looked_at_again_and_tells_about_its_presents()
    {
        EnterLobby();
        Player.Press("open calendar");
        Player.Find("day 28");
        Player.Press("present");
        Player.Find("details");
        Player.Tap(Keys.Back);
        Player.WaitUntilGone("details");
        TakePresents();
        Player.Press("settings");
        Player.WaitUntilGone("open calendar");
        Player.Press("back");
        Player.Find("open calendar");
    }

    [Fact]
    public void A_calendar_that_is_closed_before_the_answer_comes_leaves_no_cover()
    {
        EnterLobby();
        StartGameAgain();
        Player.Press("begin");
        Player.Find("open calendar");
        using SpoiltLine line = new(Trouble.Late)
        {
            Spoils = static path => path.EndsWith(nameof(GetDailyRewardList), StringComparison.Ordinal),
        };
        Transfer.Route(line);
        Player.Patience = TimeSpan.FromMilliseconds(20);
        Player.Press("open calendar");
        Player.Tap(Keys.Back);
        Assert.Single(line.Spoilt);
        // The campaigns follow as after every calendar.
        Player.Press("ok");
        Player.Press("settings");
    }

    [Fact]
    public void Presents_that_open_by_themselves_take_no_press_that_was_meant_for_the_home_page()
    {
        EnterLobby();
        Player.Press("settings");
        Player.Find("back");
        ClientData.instance.userData!.loginRewardCounter = 2;
        QueuedEvents.All.Add(new EventQueueObject { type = "dailyRewardCheck" });
        // An account that is some minutes old is fetched again, which may take long.
        for (int seconds = 0; seconds < 130; seconds++)
            Loop.Step(1);
        Transfer.Route(new SpoiltLine(Trouble.NotSent) { Spoils = static path => path == $"/{nameof(GetUserData)}", IsLasting = true });
        Player.Press("back");
        Player.WaitUntil("the home page", static () => HomePage.instance.IsShown());
        Player.Step(2);
        Assert.True(Player.Sees("calendar"));
        Pointer.MoveTo(Player.Find("ok").TouchPoint);
        Player.Wait(0.4f);
        Pointer.Press();
        Player.Step();
        Pointer.Release();
        Player.Step(2);
        Assert.True(Player.Sees("calendar"));
        Player.Wait(0.1f);
        Pointer.Press();
        Player.Step();
        Pointer.Release();
        Player.WaitUntilGone("calendar");
    }

    [Fact]
    public void The_calendar_shows_its_days_even_if_the_first_question_is_lost()
    {
        EnterLobby();
        StartGameAgain();
        Player.Press("begin");
        Player.Find("open calendar");
        Transfer.Route(new SpoiltLine(Trouble.NotSent) { Spoils = static path => path == $"/{nameof(GetDailyRewardList)}" });
        Player.Press("open calendar");
        Player.Find("day 28");
    }

    [Fact]
    public void Campaigns_follow_each_other_and_one_without_a_page_is_left_out()
    {
        EnterLobby();
        LoginExtraReward first = ClientData.instance.userData!.loginExtraRewardList![0];
        ClientData.instance.userData.loginExtraRewardList =
        [
            first, new LoginExtraReward { campaignID = "lost", prefabName = "Lost" },
            new LoginExtraReward
            {
                campaignID = "second", prefabName = "FirstWeek", message = "Once more", content = first.content, today = 3,
            },
        ];
        BaseLobbyMode.instance!.AddURLIntoAutoOpenPageList("/nowhere/");
        BaseLobbyMode.instance.AddURLIntoAutoOpenPageList("/teampage/");
        BaseLobbyMode.instance.AddURLIntoAutoOpenPageList("/teampage/");
        Player.Press("open calendar");
        Player.Find("calendar");
        Player.Press("ok");
        Player.WaitUntilGone("calendar");
        Player.Press("ok");
        Player.Find("Once more");
        Player.Press("ok");
        Player.Find("title");
        Player.WaitUntil("the queued page", static () => UIFrameManager.GetPageFromURL("/teampage/").IsShown());
        UIFrameManager.CloseURL("/teampage/");
        Player.Wait(1);
        Assert.False(UIFrameManager.GetPageFromURL("/teampage/").IsShown());
    }

    [Fact]
    public void The_keys_lead_from_the_home_page_into_a_battle()
    {
        EnterLobby();
        // A player who uses the keys has a focus, which must not slip through to the page below.
        Player.Tap(Key.Up);
        Player.WaitUntil("the way on", () =>
        {
            if (KeyFocus.Current?.Name == "march on")
                return true;
            Player.Tap(Key.Tab);
            return false;
        });
        Player.Tap(Key.Enter);
        foreach (string next in (string[])["set out", "to battle"])
        {
            Player.Find(next);
            Player.Wait(1);
            Player.Tap(Key.Enter);
        }
        // The battle costs oil, so an arrow has to lead to it first, and the page says so.
        Player.Find("notice");
        Assert.True(Player.Sees("to battle"));
        Player.Tap(Key.Right);
        Player.Tap(Key.Enter);
        Player.Find("read on");
    }

    [Fact]
    public void The_bonds_are_told_over_the_home_page()
    {
        EnterLobby();
        Player.Press("elsewhere");
        Player.Wait(0.3f);
        Player.Press("bonds");
        Player.WaitUntil("the bonds", static () => UIFrameManager.GetPage<SympathyPage>().IsShown());
        Player.Press("back");
        Player.WaitUntil("the home page", static () => !UIFrameManager.GetPage<UnitDetailPage>().IsShown());
        Player.Find("elsewhere");
    }

    /// <summary>Devotion grows on pages over the home page, and on other devices.</summary>
    [Fact]
    public void A_letter_is_shown_as_soon_as_it_has_come_and_until_it_is_read()
    {
        EnterLobby();
        Give(static account => (account.devotionMsg, account.devotionCount) = (new() { unitID = 2000, eventName = "l2000_1" }, 1));
        Player.Find("devotion");
        Give(static account => (account.devotionMsg, account.devotionCount) = (null, 0));
        Player.WaitUntilGone("devotion");
    }

    [Fact]
    public void The_library_is_marked_until_it_was_visited()
    {
        EnterLobby();
        ClientFlag.Set("newLib", 0);
        Player.Press("elsewhere");
        Player.Wait(0.3f);
        Player.Press("LibraryButton");
        Player.WaitUntil("the library", static () => UIFrameManager.GetPage<UnitLibraryPage>().IsShown());
        Player.WaitUntil("the mark to go", static () => ClientFlag.Get("newLib") == 1);
        Player.Press("back");
        Player.Find("elsewhere");
    }

    [Fact]
    public void The_club_is_marked_while_its_basket_waits_and_leads_back_to_the_home_page()
    {
        EnterLobby();
        Assert.False(ClientFlag.IsNew(ClubGift.News));
        Give(static account => account.clubEndDate = "2100-01-01");
        Assert.True(ClientFlag.IsNew(ClubGift.News));
        Player.Press("elsewhere");
        Player.Wait(0.3f);
        Player.Press("ClubButton");
        Player.WaitUntil("the club", static () => UIFrameManager.GetPage<ClubPage>().IsShown());
        Player.Wait(1);
        Player.Tap(Key.Escape);
        Player.WaitUntil("the club to close", static () => !UIFrameManager.GetPage<ClubPage>().IsShown());
        Player.Press("quest");
    }

    [Fact]
    public void Seldom_visited_places_slide_out_and_closed_ones_say_so()
    {
        EnterLobby();
        ClientData.GetMasterData()!.GetButtonSwitcher("SpellButton")!.active = false;
        Player.Press("elsewhere");
        Player.Wait(0.3f);
        Player.Press("SpellButton");
        Assert.Contains("painted", Player.TextOf("text"));
        Player.Press("ok");
        Player.WaitUntilGone("ok");
        Pointer.MoveTo(Vector2.Zero);
        Player.Wait(0.5f);
        Pointer.Press();
        Player.Step();
        Pointer.Release();
        Player.WaitUntilGone("LibraryButton");
    }

    [Fact]
    public void Banners_follow_the_hand_and_lead_on()
    {
        EnterLobby();
        Widget banner = Player.Find("Open Bell");
        Vector2 place = banner.WorldBox.Center;
        Pointer.MoveTo(place);
        Player.Wait(0.5f);
        Pointer.Press();
        for (int i = 1; i <= 10; i++)
        {
            Pointer.MoveTo(place - new Vector2(30 * i, 0));
            Player.Step();
        }
        Pointer.Release();
        Player.Wait(1);
        Assert.True(Player.Sees("Goats at the gate"));
        Assert.False(Player.Sees("Open Bell"));
        Player.Press("Goats at the gate");
        Player.WaitUntil("the quests", static () => UIFrameManager.GetPageFromURL("/questpage/").IsShown() && !HomePage.instance.IsShown());
    }

    [Fact]
    public void What_stays_in_the_lobby_comes_back_as_it_was()
    {
        EnterLobby();
        BaseLobbyMode lobby = BaseLobbyMode.instance!;
        SceneObject piece = lobby.OpenUIAsset(LobbyExtraUI.Path)!;
        Assert.Same(piece, lobby.OpenUIAsset(LobbyExtraUI.Path));
        Assert.Null(lobby.OpenUIAsset("UIPrefab/Lost"));
        piece.Hide();
        lobby.SwithUIAssetState(false);
        lobby.SwithUIAssetState(true);
        Assert.False(piece.ActiveInScene);

        lobby.SwitchSkillInfoTrigger(true, -1, -1);
        Assert.False(lobby.skillInfoTrigger.IsShown());
        lobby.SwitchSkillInfoTrigger(true, 1, -1);
        Player.Wait(0.4f);
        Assert.True(lobby.skillInfoTrigger.IsShown());
        lobby.SwitchSkillInfoTrigger(false, -1, -1);
        Player.Wait(0.2f);
        Assert.False(lobby.skillInfoTrigger.IsShown());
    }

    [Fact]
    public void A_unit_shows_itself_with_the_story_that_belongs_to_it()
    {
        EnterLobby();
        Func<string, string?> texts = FileManager.BuiltInText;
        FileManager.BuiltInText = path => path.Contains("Gacha/2000_g1") ? "[]" : texts(path);
        Assert.Equal("Gacha/2000_g1", BaseLobbyMode.CheckGachaEventFile(2000, 0));
        Assert.Null(BaseLobbyMode.CheckGachaEventFile(2000, 1));
    }
}
