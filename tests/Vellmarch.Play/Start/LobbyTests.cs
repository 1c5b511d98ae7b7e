using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Testing;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Tests.Play;

public class LobbyTests : PlayTest
{
    [Fact]
    public void A_section_closes_with_what_covers_it_when_another_one_opens()
    {
        EnterLobby();
        Player.Press("friends");
        Player.WaitUntil("the friends", static () => IsOpen("/friendpage/"));
        Player.Press("letters");
        Player.WaitUntil("the letters alone", static () => IsOpen("/giftcontentpage/") && !IsOpen("/friendpage/"));
        UIFrameManager.GoURL("/questpage/");
        Player.Find("set out");
        Assert.False(IsOpen("/giftcontentpage/"));
        Player.Press("back");
        Player.Press("way on");
        Player.Press("set out");
        Player.Find("to battle");
        Player.Press("letters");
        Player.WaitUntil("the letters alone", static () => IsOpen("/giftcontentpage/") && !IsOpen("/deploypage/"));

        static bool IsOpen(string url) => UIFrameManager.GetPageFromURL(url).IsShown();
    }

    [Fact]
    public void A_look_elsewhere_leads_back_to_everything_as_it_stood()
    {
        EnterLobby();
        PrepareNext();
        Player.Press("Tab_1");
        foreach (string place in (string[])["letters", "friends", "settings", "profile"])
        {
            Player.Wait(1);
            string before = Sight.Describe();
            Player.Press(place);
            Player.Wait(1);
            Assert.NotEqual(before, Sight.Describe());
            Player.Press("back");
            Player.Wait(1);
            Assert.Equal(before, Sight.Describe());
        }
    }

    [Fact]
    public void A_page_that_is_needed_twice_leads_back_to_its_former_self()
    {
        EnterLobby();
        Player.Press("profile");
        Player.Press("companion");
        Player.Find(Caption.Get("Profile_choose"));
        Player.Press("profile");
        Player.WaitUntil("the profile alone", static () => !UIFrameManager.IsOpen<SelectListPage>());
        Player.Press("back");
        Player.WaitUntil("the choice for it", static () => UIFrameManager.IsOpen<SelectListPage>());
        Player.Press("back");
        Player.Press("back");

        PrepareNext();
        string stage = Player.TextOf("stage name");
        UIFrameManager.GoAside(QuestPage.Address);
        DeployPage.Open(area: 1, stage: 2, difficulty: 0);
        Player.WaitUntil("another stage", () => Player.TextOf("stage name") != stage);
        Player.Press("back");
        Player.Press("back");
        Player.Find("to battle");
        Assert.Equal(stage, Player.TextOf("stage name"));
    }

    [Fact]
    public void A_second_press_on_the_way_to_a_place_needs_no_second_way_back()
    {
        EnterLobby();
        Player.Find("way on");
        foreach (string place in (string[])["letters", "/shoppage/karma"])
        {
            for (int i = 0; i < 2; i++)
            {
                if (place.StartsWith('/'))
                    UIFrameManager.GoAside(place);
                else
                    Player.Press(place);
                Player.Wait(1);
            }
            Player.Press("back");
            Player.Find("way on");
        }
    }

    [Fact]
    public void A_place_that_has_come_meanwhile_is_open_when_the_player_comes_back_to_it()
    {
        EnterLobby();
        UIFrameManager.GoURL("/themespage/");
        int place = ClientData.GetThemesDataList()!.First(static one => ClientData.instance.userData!.GetThemes(one.id) is null).id;
        Player.Press($"theme {place}");
        Player.Find(Caption.Get("NotObtained"));
        Player.Press("letters");
        Give(account => account.themesState!.Add(new MyThemes { id = place, endTime = "" }));
        Player.Press("back");
        Player.Press("move in");
        Player.WaitUntil("the new home", () => Stored.lobbyID == place);
    }

    [Theory]
    [InlineData("/karmapurchasepage/", "buy")]
    [InlineData("/knightsinviteview/", "join")]
    [InlineData("/giftcontentpage/", "take")]
    public void A_quick_hand_finds_nothing_to_press_before_the_list_has_come(string page, string key)
    {
        EnterLobby();
        UIFrameManager.GoURL(page);
        UIFramePage shown = UIFrameManager.GetPageFromURL(page)!;
        Assert.True(shown.IsShown());
        Assert.DoesNotContain(shown.Object.GetAllBelow<Button>(), button => button.Name == key && button.IsRunning);
    }

    [Fact]
    public void No_page_opens_behind_the_wardrobe()
    {
        EnterLobby();
        Player.Press("friends");
        InitPrefab.GoAvatarEditScene();
        Player.Find("wardrobe");
        Player.Wait(1);
        Assert.DoesNotContain(UIFrameManager.OpenPages, static page => page.URL == "/friendpage/");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Closed_places_say_so_and_the_way_back_from_the_settings_leads_home()
    {
        EnterLobby();
        ClientData.GetMasterData()!.GetButtonSwitcher("arena")!.active = false;
        Player.Press("arena");
        Assert.Contains("painted", Player.TextOf("text"));
        Player.Press("ok");
        Player.Press("settings");
        Player.Find("sounds");
        Assert.False(Player.Sees("way on"));
        Player.Press("back");
        Player.Find("way on");
    }

    [Theory]
    [InlineData("Seventh", "6 letters")]
    [InlineData("   ", "Everybody here has a name")]
    public void A_name_that_does_not_fit_is_refused_before_the_server_is_asked(string name, string reason)
    {
        EnterLobby();
        string before = ClientData.instance.AvatarData!.name!;
        Rename(name);
        Player.Find("ok");
        Assert.Contains(reason, Player.TextOf("text"));
        Assert.Equal(before, ClientData.instance.AvatarData!.name);
    }

    [Fact]
    public void A_new_name_and_switches_are_kept()
    {
        EnterLobby();
        (ClientData.instance.systemSetting.Volumn_Background, ClientData.instance.systemSetting.Volumn_System) = (53, 59);
        Rename("Ødlá 9");
        Player.WaitUntil("the new name", static () => ClientData.instance.AvatarData!.name == "Ødlá 9");
        Player.Press("ok");
        Player.Press("random ally");
        Player.Press("reminders");
        Player.Press("back");

        StartGameAgain();
        Player.Press("begin");
        Player.Find("way on");
        Assert.Equal("Ødlá 9", ClientData.instance.AvatarData!.name);
        Assert.Equal(1, ClientFlag.Get("noRandomAlly"));
        Assert.Equal((53, 59), (ClientData.instance.systemSetting.Volumn_Background, ClientData.instance.systemSetting.Volumn_System));
        Assert.False(ClientData.instance.systemSetting.isEnablePush);
    }

    [Fact]
    public void The_wardrobe_changes_the_figure_and_leads_back_to_the_kept_lobby()
    {
        EnterLobby();
        Player.Press("settings");
        Player.Press("look");
        int before = ClientData.instance.AvatarData!.hairID;
        Player.Find("AvatarHairStyle");
        TurnTheFigure();
        Player.Press("AvatarHairStyle");
        Player.Press("Braid");
        Player.Press("leave style");
        Assert.DoesNotContain("Braid", Player.TextOf("AvatarHairStyle"));
        Player.Press("AvatarHairStyle");
        Player.Press("Curls");
        Player.Press("take style");
        Player.Press("save");
        Player.Press("ok");
        Player.Press("Avatar_SkinColor");
        Player.Press("back");
        Player.Press("no");
        Assert.Equal(before, ClientData.instance.AvatarData!.hairID);
        Player.Press("save look");
        Player.Press("ok");
        Player.WaitUntil(
            "the lobby", static () => InitPrefab.memoryObject is { ActiveInScene: true } && ClientData.instance.AvatarData!.hairID == 8);
        // The settings page is open again as before.
        Player.Find("look");
        Player.Tap(Keys.Back);
        Player.Find("way on");
    }

    [Fact]
    public void Whoever_stays_at_the_inn_does_not_come_along()
    {
        EnterLobby();
        Player.Press("units");
        Player.Press("unit 2036");
        Player.Press("join");
        Player.Press("back");
        Player.WaitUntil(
            "the team of three", static () => ClientData.instance.userData!.GetTeamList(-1) is { Count: 3 } team && !team.Contains(2036));
        Player.Press("quest");
        Player.Press("set out");
        Player.Press("to battle");
        Player.Press("skip");
        Player.Find("end turn");
        Assert.Equal(3, SceneController.ins!.Battle.Units.Count(static unit => unit.Side == GameState.Turn.Player));
        Player.Press("menu");
        Player.Press("retreat");
        Player.Press("yes");
        Player.Find("to battle");
    }

    [Fact]
    public void Pages_are_explained_once_and_escape_leads_back_step_by_step()
    {
        EnterLobby(knowsPages: false);
        Player.Press("quest");
        Player.Press("skip");
        Player.Press("units");
        Player.Press("skip");
        Player.Press("quest");
        Player.Press("tab questtabpage_2");
        Player.Press("units");
        Player.Press("filter");
        Player.Find("hide all");
        Player.Tap(Keys.Back);
        Assert.False(Player.Sees("hide all"));
        Player.Press("teams");
        Player.Press("skip");
        Player.Press("Tab_1");
        Player.WaitUntil("a company with nobody in it", static () => ClientData.instance.userData!.GetTeamList(-1) is { Count: 0 });
        Player.Tap(Keys.Back);
        Player.Find("dismiss");
        Player.Tap(Keys.Back);
        Player.Find("way on");
    }

    [Fact]
    public void More_beds_cost_gems()
    {
        EnterLobby();
        int before = ClientData.instance.userData!.gem;
        Player.Press("units");
        Player.Press("more room");
        Player.Press("yes");
        Player.Find("4 / 40");
        Assert.Equal(before - 10, ClientData.instance.userData!.gem);
    }

    [Fact]
    public void The_guild_opens_at_its_level_and_links_to_it_tell_newcomers_so()
    {
        EnterLobby();
        string opensAt = Caption.Get("OpenTips_level", "15");
        Player.Find(opensAt);
        ClientData.instance.userData!.fullVerURL = "/knightspage/";
        HomePage.instance!.RefreshButton();
        Player.Press("server link");
        Assert.Equal(opensAt, Player.TextOf("text"));
        Player.Press("ok");
        Player.Find("way on");
        Give(static account => account.units!.ForEach(static unit => unit.exp = 500_000));
        Player.Press("guild");
        Player.Find("tab GuildTab_find");
    }

    [Fact]
    public void A_place_that_the_world_closes_has_no_other_door()
    {
        EnterLobby();
        MasterDataSwitcher world = ClientData.GetMasterData()!;
        world.GetButtonSwitcher("raid")!.active = world.GetButtonSwitcher("summon")!.active = false;
        world.btnState = [new() { key = "arena", level = 10 }];
        foreach ((string address, string reason) in
            new[] { ("/raidpage/", Caption.Get("NotYetOpen")), ("/arenalobby/", Caption.Get("OpenTips_level", "10")) })
        {
            ClientData.instance.userData!.fullVerURL = address;
            HomePage.instance!.RefreshButton();
            Player.Press("server link");
            Player.Find(reason);
            Player.Press("ok");
        }
        Player.Press("elsewhere");
        Player.Wait(0.3f);
        Player.Press("YardButton");
        Player.Press("icon_gacha");
        Player.Find(Caption.Get("NotYetOpen"));
    }

    [Fact]
    public void Cheaper_stages_are_told_where_the_player_can_go_and_lead_there()
    {
        EnterLobby();
        Offer(area: 2);
        Assert.False(Player.Sees("cheaper stages"));
        Offer(area: 1);
        Player.Press("cheaper stages");
        Player.Find("stage 1");

        void Offer(int area)
        {
            List<ActivityDataObject> sales = Server.Parts.Tables.OwnRows<ActivityDataObject>();
            sales.Clear();
            sales.Add(new()
            {
                type = ShopLists.StageCostActivity, value = 500, startTime = "2020-01-01", duration = int.MaxValue,
                stage = [new() { region = area }],
            });
            Finish(Activities.Update());
        }
    }

    private void TurnTheFigure()
    {
        SceneObject figure = SceneObject.Find("AvatarUnit_Male.glb")!;
        Vector3 before = figure.Forward, pixel = Camera.All[0].ToScreen(figure.Position + Vector3.UnitY / 2);
        Vector2 hand = Screen.ToUnits(new Vector2(pixel.X, pixel.Y));
        Pointer.MoveTo(hand);
        Pointer.Press();
        Player.Step(2);
        Pointer.MoveTo(hand + new Vector2(90, 0));
        Player.Step(2);
        Pointer.Release();
        Player.Step(2);
        Assert.True(Vector3.Distance(before, figure.Forward) > 0.5f);
    }

    private void Rename(string name)
    {
        Player.Press("settings");
        Player.Press("rename");
        ((TextInput)Player.Find("text input")).Value = "";
        Player.Write("text input", name);
        Player.Press("yes");
    }
}
