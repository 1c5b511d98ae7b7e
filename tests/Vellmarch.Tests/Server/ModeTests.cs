using System.Text.Json;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Tests.Server;

/// <summary>Ways to fight other than the quests.</summary>
public class ModeTests : RealWorld
{
    private const int DrumSkin = 67, Latch = 2000;

    private static void Supply(UserDataObject account)
    {
        Grow(account);
        account.items!.Add(new ObjectContainer { id = DrumSkin, num = 1000 });
    }

    private static string Error(TestClient.Reply reply) => reply.Error ?? "";

    [Fact]
    public async Task Strongholds_of_the_war_fall_one_after_the_other()
    {
        using TestClient player = await Player(Supply);
        Task<TestClient.Reply> Attack(int questID, int trapID = -1) => player.Call("CreateStage", new
        {
            region = 6201, questID, difficulty = 0, legionType = 2, currentLegion = 0, legionID = 101, trapID,
        });
        Assert.Equal("error_LegionEmpty", (await Attack(1)).Text);
        Assert.Equal("", Error(await player.Call("UnlockCorps", new { corpsID = 1 })));
        Assert.Equal("", Error(await player.Call("RecruitCorps", new { corpsID = 1 })));
        Assert.Equal("", Error(await player.Call("RecruitCorps", new { corpsID = 1 })));
        object corpsOfLegion = new { legion = 0, corps = new[] { 1, 1 }, formation = 0 };
        Assert.Equal("", Error(await player.Call("CommitCorpsOfLegion", new { corpsOfLegion })));
        Assert.Equal("error_LegionAtHome", (await Attack(1)).Text);
        Assert.Equal("", Error(await player.Call("StartWar", new { selectLegion = new[] { new { legion = 0 } } })));
        Assert.Equal("error_StageNotOpen", (await Attack(2)).Text);

        async Task<int> Skins() => (await Account(player)).GetItemCount(DrumSkin);
        List<int> prices = [];
        for (int i = 0; i < 3; i++)
        {
            int skins = await Skins();
            Assert.Equal(10, (await Attack(1, trapID: i == 0 ? 1 : -1)).Read<StageCache>().warPoint);
            await player.Ask(new ConfirmCreateStage());
            prices.Add(skins - await Skins());
            Assert.Equal("{}", (await Finish(player, 6201, 1, won: true)).Text);
        }
        // The price of two soldiers and a trap, then of two soldiers each.
        Assert.Equal([12, 2, 2], prices);
        StartWarResult war = (await player.Call("StartWar", new { selectLegion = (object?)null })).Read<StartWarResult>();
        Assert.Equal([(1, 0), (2, 3), (3, 3)], war.questStatusList!.Select(place => (place.questID, place.breakCount)));
        Assert.Equal((30, WarReportType.PointBreak), (war.warPoint, war.warReportList![0].type));

        Time.Moment += TimeSpan.FromDays(7);
        Assert.False((await player.Call("GetLegionStatus")).Read<GetLegionStatusResult>().isWar);
        war = (await player.Call("StartWar", new { selectLegion = (object?)null })).Read<StartWarResult>();
        Assert.Equal([(1, 3)], war.questStatusList!.Select(place => (place.questID, place.breakCount)));
    }

    [Fact]
    public async Task A_guild_is_founded_once()
    {
        using TestClient player = await Player();
        Task<TestClient.Reply> Found(string name) => player.Call("CreateGuild", new { name, iconID = Latch });
        Assert.Equal("error_GuildLevel", (await player.Call("CanCreateGuild")).Text);
        Change(player, Supply);
        Assert.Equal("ok", (await player.Call("CanCreateGuild")).Text);
        Assert.Equal("error_KnightsName_empty", (await Found(" ")).Text);
        KnightsGuildObject guild = (await Found("Second Soup")).Read<CreateGuildResult>().guild!;
        Assert.Equal("error_HasGuild", (await Found("Third Soup")).Text);
        UserDataObject account = await Account(player);
        Assert.Equal((180_000, guild.guildID, "president"), (account.gold, account.guildID, account.guildJob));
        Assert.Equal(5, (await player.Call("ListGuildBuild", new { guild.guildID })).Read<List<KnightsGuildBuilding>>().Count);
        Assert.Equal("ok", (await player.Call("SetGuildInfo", new { key = "noticeBoard", val = "Wipe your feet." })).Text);
        Assert.Equal("error_NoPermission", (await player.Call("SetGuildInfo", new { key = "level", val = 9 })).Text);
        Assert.Equal("error_BadRequest", (await player.Call("SetGuildInfo", new { key = "iconID", val = "Wick" })).Text);

        string[] often = [.. Enumerable.Repeat(guild.guildID!, 3)];
        Assert.Single((await player.Call("GetGuildList", new { guildIDs = often })).Read<List<KnightsGuildObject>>());
        Assert.Equal("error_NoPermission", (await player.Call("LeaveGuild")).Text);
        Assert.Equal("ok", (await player.Call("DestroyGuild")).Text);
        Assert.Equal("13", (await player.Call("GetGuildDungeonData")).Error);
        Assert.Equal("[]", (await player.Call("GetGuildList", new { guild.guildID })).Text);
    }

    [Fact]
    public async Task Holding_a_stage_again_costs_little_and_teaches_nothing()
    {
        const int Held = 5101;
        using TestClient player = await Player(static account =>
        {
            account.questProgress = new() { ["3"] = 6 };
            (account.suppressTeam, account.AP) = (new() { ["t0"] = [Latch] }, "50");
        });
        List<(int Cost, int Company, int Weapon)> seen = [];
        for (int i = 0; i < 3; i++)
        {
            StageCache stage = await player.Ask(new CreateStage { region = Held, questID = 1, userUnits = { [player.UID] = [Latch] } });
            Assert.Equal("{}", (await Finish(player, Held, 1, won: true)).Text);
            await player.Ask(new RemoveSuppressTeam { areaID = Held, questID = 1 });
            UserDataObject account = await Account(player);
            seen.Add((stage.cost, account.GetUnitObjByID(Latch)!.exp, account.GetEquipments(Latch)![0].exp));
        }
        Assert.True(seen[0] is { Cost: 10, Company: > 0, Weapon: > 0 });
        Assert.All(seen[1..], again => Assert.Equal(seen[0] with { Cost = 1 }, again));
    }

    [Fact]
    public async Task The_weather_comes_only_where_the_server_has_a_say()
    {
        using TestClient player = await Player(Supply);
        Task<TestClient.Reply> Ask(int areaID, int turn = 1) => player.Call("CommitMidBattle", new { areaID, questID = 1, turn });
        Assert.NotEqual("", Error(await Ask(6000)));
        await player.Ask(new CreateStage { region = 6000, questID = 1, difficulty = 0 });
        List<CommitMidBattleEffect> seen = [];
        for (int turn = 0; turn < 60; turn++)
            seen.AddRange((await Ask(6000, turn))["startOfTurnEffect"].Deserialize<List<CommitMidBattleEffect>>(Json.Options)!);
        Assert.Equal((await Ask(6000, 7)).Text, (await Ask(6000, 7)).Text);
        Assert.Equal("error_BadRequest", Error(await Ask(6000, -1)));
        Assert.Equal(["Rain on the Roof", "Umbrellas for Everybody"], seen.Select(static effect => effect.title).Distinct().Order());

        // A stage that is cleared without a battle meanwhile brings no other weather.
        Change(player, static account =>
        {
            account.questComplete = new() { ["1"] = [1, 1] };
            account.items!.Add(new ObjectContainer { id = 13, num = 1 });
        });
        await player.Ask(new MopUpBattle { area = 1, quest = 1, difficulty = 0, units = [Latch], count = 1 });
        List<CommitMidBattleEffect> again = [];
        for (int turn = 0; turn < 60; turn++)
            again.AddRange((await Ask(6000, turn))["startOfTurnEffect"].Deserialize<List<CommitMidBattleEffect>>(Json.Options)!);
        Assert.Equal(Json.Write(seen), Json.Write(again));

        await player.Ask(new CreateStage { region = 1, questID = 1, difficulty = 0 });
        Assert.Equal(0, (await Ask(1))["startOfTurnEffect"].GetArrayLength());
    }
}
