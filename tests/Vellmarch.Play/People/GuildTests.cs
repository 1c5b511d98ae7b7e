using Microsoft.Data.Sqlite;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;
using Vellmarch.Skin.Widgets;
using Vellmarch.Tests.Server;

namespace Vellmarch.Tests.Play;

/// <summary>Guilds as players see them, who are old enough to found one.</summary>
public class GuildTests : PlayTest
{
    private const int Napkin = 2036, RoofTile = 71;

    protected override bool AreSeasoned => true;

    /// <summary>Whether the button to the guild has a mark.</summary>
    private static bool HasNews => UIFrameManager.GetPage<BottomIconPage>()?.Object.FindBelow("guild")?.FindBelow("news")?.Active == true;

    private static KnightsGuildObject Guild => ClientData.instance.userData!.KnightsGuild!;

    /// <summary>Another player with a figure, who is grown up.</summary>
    private async Task<TestClient> Other()
    {
        TestClient other = await new TestClient(Server.Address, Server.Keys).Join();
        Assert.Equal("ok", (await other.Call("CreateAvatar", new
        {
            name = "Wren", classID = 0, gender = 0, faceID = 1, hairID = 2, hairColorID = 0, skinColorID = 1, eyesColorID = 2,
        })).Text);
        return other;
    }

    private void Found(string name)
    {
        Player.Press("guild");
        Player.Press("tab GuildTab_found");
        Player.Write("guild name", name);
        Player.Press("choose a sign");
        Player.Press($"unit {Napkin}");
        Player.Press("confirm");
        Player.WaitUntil("the new guild", () => ClientData.instance.userData!.KnightsGuild?.name == name);
    }

    [Fact]
    public void A_guild_whose_records_cannot_be_read_says_so_and_lets_its_members_go()
    {
        EnterLobby();
        Found("Warm Kettles");
        string guild = Guild.guildID!;
        RestartServer(folder =>
        {
            using SqliteConnection accounts = new($"Data Source={Path.Combine(folder, "accounts.db")};Pooling=false");
            accounts.Open();
            using SqliteCommand spoil = accounts.CreateCommand();
            spoil.CommandText = $"UPDATE records SET json = '[5]' WHERE kind = 'GuildHall' AND owner = '{guild}'";
            spoil.ExecuteNonQuery();
        });
        StartGameAgain();
        Player.Press("begin");
        Player.Press("guild");
        Player.Find("yes");
        Assert.Contains(Caption.Get("error_DamagedGuild"), Player.TextOf("text"));
        Player.Press("yes");
        Found("Cold Kettles");
        Assert.NotEqual(guild, Stored.guildID);
    }

    [Fact]
    public void Two_players_found_a_guild_join_it_and_hand_it_over()
    {
        PlayAs("first");
        EnterLobby();
        Found("Warm Kettles");

        PlayAs("second");
        EnterLobby();
        string second = ClientData.instance.AvatarData!.name!, uid = ClientData.instance.userData!.UID!;
        Player.Press("guild");
        Player.Press("tab GuildTab_find");
        Player.Write("search", "kettl");
        Player.Tap(Key.Enter);
        Player.Press("guild Warm Kettles");
        // Enter doesn't knock: the key can still be pressed.
        Player.Tap(Key.Enter);
        Player.Press("join");
        Player.WaitUntil("the request", () => Player.Sees("You have knocked. Somebody will look through the window soon."));
        Player.WaitUntil("the end of the offer", static () =>
            SceneObject.Find("join")?.Get<EnamelButton>() is { Enabled: false, Caption: "GuildList_asked" });

        PlayAs("first");
        Player.Press("begin");
        Player.WaitUntil("the mark of the request", static () => HasNews);
        Player.Press("guild");
        // Somebody knocks until the requests have been looked at, wherever else the player goes.
        Player.Press("tab GuildTab_cellar");
        Player.Wait(3);
        Assert.True(ClientFlag.IsNew(EventQueueObject.GuildNews));
        Player.Press("tab GuildTab_people");
        Player.Press("Group_requests");
        Player.WaitUntil("the only one to be ticked", () => Player.Sees("Let in (1)"));
        Player.WaitUntil("the mark to go", static () => !ClientFlag.IsNew(EventQueueObject.GuildNews));
        Player.Press("accept");
        Player.WaitUntil("two chairs", static () => Guild.memberAmount == 2);
        Player.Press("Group_members");
        Player.Press($"player {uid}");
        Player.Press("hand over");
        Player.Press("yes");
        Player.WaitUntil("the new office", static () => ClientData.instance.userData!.guildJob == "vice-president");
        Player.WaitUntilGone("hand over");
        Player.Press("tab GuildTab_hall");
        Player.Find(second);
        Player.Press("settings of the guild");
        Player.Press("leave");
        Player.Press("yes");
        Player.Find("tab GuildTab_found");

        PlayAs("second");
        Player.Press("begin");
        Player.WaitUntil("the mark of the new guild", static () => HasNews);
        Player.Press("guild");
        Player.WaitUntil("the welcome", () => Player.Sees("You sit at the table of Warm Kettles now."));
        Assert.Equal(("president", 1), (ClientData.instance.userData!.guildJob, Guild.memberAmount));
        Player.Press("settings of the guild");
        Player.Find("close for good");

        Switch looksForPeople = SceneObject.Find("looks for people")!.Get<OptionRow>()!.Switch;
        looksForPeople.IsOn = false;
        Player.Press("save");
        Player.Press("no");
        Player.WaitUntil("the former choice", () => looksForPeople.IsOn);
        Assert.True(Guild.isHiring);
    }

    [Fact]
    public async Task Whoever_is_sent_away_while_looking_is_told_and_finds_other_guilds()
    {
        EnterLobby();
        using TestClient head = await Other();
        KnightsGuildObject guild = (await head.Call("CreateGuild", new { name = "Low Door", iconID = Napkin }))
            .Read<CreateGuildResult>().guild!;
        await head.Call("InviteJoinGuild", new { targetUID = ClientData.instance.userData!.UID });
        Player.Press("guild");
        Player.Press("tab GuildTab_invitations");
        Player.Press("guild Low Door");
        Player.Press("join");
        Player.Press("tab GuildTab_people");
        Player.Find($"player {head.UID}");

        // Another member takes part while the page is open.
        await head.Call("SetGuildSelfIntro", new { msg = "Wipe your boots." });
        Player.Press($"player {head.UID}");
        Player.WaitUntil("the new words", () => Player.Sees("Wipe your boots."));
        // The board does not wait for what is said elsewhere.
        Assert.Null((await head.Call("PostComment", new { msg = "Is there soup?", room = 1 })).Refusal);
        await head.Call("PostGuildBoard", new { msg = "Mind your head." });
        Player.Press("Group_board");
        Player.Wait(31);
        Player.Find("Mind your head.");
        Player.Write("something", "Too late.");
        Player.Press("say");
        Player.Find("Too late.");

        // The page waits while the player reads letters.
        Player.Press("letters");
        Player.Find("Parcels");
        await head.Call("KickFromGuild", new { targetUID = ClientData.instance.userData!.UID });
        Player.Press("back");
        Player.Wait(31);
        Player.Find("tab GuildTab_find");
        Assert.False(Player.Sees("tab GuildTab_hall"));
        Assert.Equal(1, (await head.Call("GetGuildList", new { guild.guildID })).Read<List<KnightsGuildObject>>()[0].memberAmount);
    }

    [Fact]
    public async Task Whoever_is_let_in_while_looking_sees_the_guild_at_once()
    {
        EnterLobby();
        using TestClient head = await Other();
        await head.Call("CreateGuild", new { name = "Low Door", iconID = Napkin });
        Player.Press("guild");
        Player.Press("tab GuildTab_find");
        Player.Press("guild Low Door");
        Player.Press("join");
        Player.WaitUntil("the request", () => Player.Sees("You have knocked. Somebody will look through the window soon."));
        Player.Press("look inside");
        Player.Find("tab GuildTab_visit");
        await head.Ask(new ReplyRequestJoinGuild { targetUIDArr = [ClientData.instance.userData!.UID!], reply = true });
        Player.Find("tab GuildTab_hall");
        // The page itself asks for the guild every half a minute.
        Player.Wait(3);
        Assert.True(Player.Sees("Low Door"));
        Assert.False(Player.Sees("new sign"));
        Player.Press("back");
        Player.Find("march on");
    }

    [Fact]
    public void A_building_grows_by_what_the_player_lays_out_and_the_box_has_something()
    {
        EnterLobby();
        Found("Warm Kettles");
        string id = Guild.guildID!;
        Server.Parts.Database.Do(work => work.Get<KnightsGuildObject>(id).level = 2);
        ChangeAccount(static account => account.items!.Add(new ObjectContainer { id = RoofTile, num = 41 }));
        Player.Press("tab GuildTab_yard");
        Player.Wait(31);
        Player.Press("building 1");
        Player.Press(SceneObject.Find("material 1")!.GetAllBelow<EnamelButton>().First(static key => key.Name == "most"));
        Player.Press("give");
        Player.WaitUntil("the tiles", static () => ClientData.instance.GetItemNum(RoofTile) == 1);
        Player.WaitUntil("the pile", static () => ClientData.instance.userData!.GuildBuildings[0].resource is [{ num: 40 }]);
        ChangeAccount(static account => account.gold = 30_000);
        Player.Press(SceneObject.Find("material 2")!.GetAllBelow<EnamelButton>().First(static key => key.Name == "most"));
        Player.Press("give");
        Player.WaitUntil("a better table", static () => ClientData.instance.userData!.GuildBuildings[0].lv == 2);

        Assert.True(HasNews);
        StartGameAgain();
        Player.Press("begin");
        Player.Find("way on");
        Player.Wait(2);
        Assert.True(HasNews);
        Player.Press("guild");
        Player.Press("tab GuildTab_yard");
        Player.Press("building 5");
        Player.Press("give");
        Player.Press("ok");
        Player.WaitUntil("the next gift to be announced", () => Player.TextOf("when").StartsWith("The next one", StringComparison.Ordinal));
        Assert.False(HasNews);
    }
}
