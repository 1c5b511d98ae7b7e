using Microsoft.Extensions.Logging.Abstractions;
using Vellmarch.Server;
using Vellmarch.Server.Expeditions;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Legion;
using Vellmarch.Server.Lobby;
using Vellmarch.Server.Players;
using Vellmarch.Server.Stages;
using Vellmarch.Server.Storage;
using Vellmarch.Server.Titles;

namespace Vellmarch.Tests.Server;

/// <summary>Players go on when the world, or one of their records, has changed since they played last.</summary>
public sealed class ChangedWorldTests : RealWorld
{
    private const int Gone = 99_999, Sword = 214;

    /// <summary>The folder of the world that the next start reads in place of the usual one.</summary>
    private string? otherWorld;

    protected override string ContentFolder => otherWorld ?? base.ContentFolder;

    [Fact]
    public async Task What_has_left_the_world_keeps_nobody_from_playing()
    {
        using TestClient player = await Player(static account =>
        {
            account.units!.Insert(0, new UnitObject { id = Gone });
            account.units[1].expedition = true;
            (account.AP, account.stageCache) = ("5", new StageCache { region = 1, questID = Gone, cost = 100 });
            account.weapons!.Add(new WeaponObject { uuid = "old", id = Sword, OwnSkill = Gone });
            account.corpsData = [new CorpsData { id = 1, level = 1, amount = 2 }, new CorpsData { id = Gone, level = 1, amount = 3 }];
            account.corpsOfLegion = [new CorpsOfLegionData { corps = [Gone, 1, Gone, 1], corpsHP = [7, 8] }];
            (account.team!["t0"], account.team["t1"]) = ([Gone, account.units[1].id], [Gone]);
            account.suppressComplete = new() { [$"{Gone}"] = [3, 0, 1], ["5101"] = [3, 2] };
        });
        await player.Call("StartWar", new { selectLegion = (object?)null });
        await Restart(player, work =>
        {
            LegionMissionDataObject mission = Server.Parts.Tables.OwnRows<LegionMissionDataObject>()
                .Find(static mission => mission.type == LegionMissionType.War)!;
            int traveller = work.Get<UserDataObject>(player.UID).units![1].id;
            work.Get<OpenStage>(player.UID).isPaid = true;
            work.Get<Journeys>(player.UID).away.Add(new Journeys.Journey { id = Gone, units = [traveller] });
            work.Get<War>(War.KeyOf(mission)).strongholds.ForEach(static place => place.questID += Gone);
            foreach (string type in (string[])["weapon", "unit"])
            {
                work.Get<GiftBox>(player.UID).gifts.Add(new GiftsListsObject
                {
                    giftID = type, gift = new GiftContent { type = type, value = Gone, amount = 1 },
                });
            }
        });
        Time.Moment += TimeSpan.FromHours(5);
        Assert.Null((await player.Call("StartWar", new { selectLegion = new[] { new { legion = 0 } } })).Error);
        UserDataObject before = await Account(player);
        Assert.Equal((null, false), (before.stageCache, before.units![1].expedition));
        Assert.True(before.GetAP() >= 105);
        Assert.Equal([1, 1], before.GetCorpsOfLegion(0)!.corps!);
        Assert.Equal(3, before.GetCorpsData(Gone)!.amount);
        int first = before.units[1].id;
        Assert.Equal([[first], [first]], new[] { before.team!["t0"]!, before.team["t1"]! });
        Assert.Equal(["5101"], before.suppressComplete!.Keys);
        Assert.NotNull(before.GetUnitObjByID(Gone));
        WeaponObject sword = before.weapons!.Find(static weapon => weapon.id == Sword)!;
        Assert.Equal(Server.Parts.Tables.Weapons.GetWeaponDesignData(Sword)!.skill_1, sword.OwnSkill);
        Assert.Null((await player.Call("GetAllGifts")).Error);
        Assert.Equal("[]", (await player.Call("ListGifts")).Text);
        Assert.True((await Account(player)).gold > before.gold);
    }

    /// <summary>A taught page stands where the kind has had another skill of its own since the last update.</summary>
    [Fact]
    public async Task Taught_skills_make_room_for_those_that_a_kind_has_learned()
    {
        const int Jar = 47;
        int[] own = [];
        using TestClient player = await Player(account =>
        {
            UnitObject unit = account.units![1];
            own = unit.SkillIds[..2];
            unit.SkillIds = [own[0], Jar];
            account.skillObjs!.RemoveAll(skill => skill.id == own[1]);
        });
        await Restart(player, static _ => { });
        UserDataObject after = await Account(player);
        Assert.Equal([.. own, Jar], after.units![1].SkillIds);
        // Ink improves it, too.
        Assert.Equal(1, after.FindSkill(own[1])?.lv);
    }

    /// <summary>The owner of a server tries a leaner world, and goes back to the former one when the players complain.</summary>
    [Fact]
    public async Task Rows_that_come_back_find_a_guild_the_troops_and_the_war_as_they_were()
    {
        const int Level = 3, Points = 900_000;
        using TestClient player = await Player(static account =>
        {
            Grow(account);
            account.corpsData = [new CorpsData { id = 1, level = Level, amount = 1 }];
        });
        await player.Call("CreateGuild", new { name = "Second Soup", iconID = 2000 });
        string guild = (await Account(player)).guildID!;
        Task<StartWarResult> Look() => player.Ask(new Vellmarch.Shared.Requests.StartWar());
        await Look();
        int strong = await HealthOfTroops();
        await Restart(player, work =>
        {
            work.Get<KnightsGuildObject>(guild).activityPoint = Points;
            work.All<War>("1 = 1").Single().buildings.ForEach(static building => building.lv = Level);
        });
        otherWorld = WorldCopy.Make(Path.Combine(DataFolder, "world"));
        List<LegionBuildingDataObject> first = Server.Parts.Tables.Rows<LegionBuildingDataObject>().FindAll(static row => row.lv < Level);
        File.WriteAllText(Path.Combine(otherWorld, "StaticData", "LegionBuilding.txt"), Json.Write(first));
        List<CorpsDataObject> troops = Server.Parts.Tables.Rows<CorpsDataObject>().FindAll(static row => row.level < Level);
        File.WriteAllText(Path.Combine(otherWorld, "StaticData", "Corps.txt"), Json.Write(troops));
        File.WriteAllText(Path.Combine(otherWorld, "StaticData", "GuildLevelUp.json.txt"), "[]");
        for (int day = 0; day < 2; day++)
        {
            Time.Moment += TimeSpan.FromDays(1);
            await Restart(player, static _ => { });
            Assert.Equal(guild, (await Account(player)).guildID);
            Assert.Empty((await Look()).buildingStatusList!);
            Assert.InRange(await HealthOfTroops(), 1, strong - 1);
            Assert.Equal("error_CorpsLevelMax", (await player.Call("UpgradeCorps", new { corpsID = 1, count = 1 })).Error);
        }
        otherWorld = null;
        await Restart(player, static _ => { });
        Assert.Equal([Level, Level], (await Look()).buildingStatusList!.Select(static building => building.lv));
        Assert.Equal(Points, Server.Parts.Database.Do(work => work.Get<KnightsGuildObject>(guild).activityPoint));
        Assert.Equal(strong, await HealthOfTroops());

        async Task<int> HealthOfTroops()
        {
            Assert.Null((await player.Call("CommitCorpsOfLegion", new { corpsOfLegion = new { legion = 0, corps = new[] { 1 } } })).Error);
            return (await Account(player)).corpsOfLegion![0].corpsHP!.Single();
        }
    }

    [Fact]
    public async Task A_bell_whose_companions_have_left_the_world_takes_no_gems()
    {
        const int Price = 30;
        using TestClient player = await Player(static account => account.gem = Price);
        otherWorld = WorldCopy.Make(Path.Combine(DataFolder, "world"));
        File.WriteAllText(Path.Combine(otherWorld, "Server", "Lotteries.json"), $$"""
            [{
              "lottery": { "lotteryID": 1, "coinNum": {{Price}} },
              "pools": [{ "share": 1, "rare": 5, "type": "unit", "ids": [{{Gone}}] }]
            }]
            """);
        await Restart(player, static _ => { });
        Assert.Empty((await player.Ask(new Vellmarch.Shared.Requests.GetLotteryOdds()))[0].chances[0].prizes);
        Assert.Equal("error_ItemNotFound", (await player.Call("Lottery", new { lotteryID = 1 })).Error);
        Assert.Equal(Price, (await Account(player)).gem);
    }

    [Fact]
    public async Task A_slip_in_a_caption_closes_no_bells()
    {
        using TestClient player = await Player();
        otherWorld = WorldCopy.Make(Path.Combine(DataFolder, "world"));
        string own = Path.Combine(otherWorld, "StaticData", "captions", "zz-own.json");
        File.WriteAllText(own, """{ "Lottery_extra": "After {2}rings {" }""");
        await Restart(player, static _ => { });
        Assert.Contains(await player.Ask(new Vellmarch.Shared.Requests.ListLotterys()), static bell => bell.extraBtnStr == "After rings {");
    }

    [Fact]
    public async Task The_war_goes_on_when_a_building_that_had_materials_can_grow_no_more()
    {
        using TestClient player = await Player();
        Task<TestClient.Reply> Look() => player.Call("StartWar", new { selectLegion = (object?)null });
        await Look();
        await Restart(player, work =>
        {
            LegionMissionDataObject mission = Server.Parts.Tables.OwnRows<LegionMissionDataObject>()
                .Find(static mission => mission.type == LegionMissionType.War)!;
            foreach (LegionBuildingStatus building in work.Get<War>(War.KeyOf(mission)).buildings)
            {
                LegionBuildingDataObject highest = Server.Parts.Tables.Rows<LegionBuildingDataObject>()
                    .Where(row => row.building_id == building.building_id).MaxBy(static row => row.lv)!;
                (building.id, building.lv, building.resourceAmount) = (highest.id, highest.lv, 1);
            }
        });
        Time.Moment += TimeSpan.FromDays(1);
        Assert.Null((await Look()).Error);
    }

    /// <summary>Otherwise the owner would hear nothing, while all others wait at the title.</summary>
    [Theory]
    [InlineData("StaticData/Unit.txt", """[{ "id": 1 "order": 1 }]""")]
    [InlineData("StaticData/Item.txt", """[{ "id": "twelve" }]""")]
    [InlineData("StaticData/QuestData/1.txt", """[{ "id": 1, }, {]""")]
    [InlineData("StaticData/captions/more.json", """{ "Yes": "Aye", "No" }""")]
    [InlineData("Server/Shop.json", """{ "stores": 7 }""")]
    public void No_server_starts_with_a_slip_in_a_table(string table, string text)
    {
        string world = Path.Combine(DataFolder, "world");
        foreach ((string path, string rows) in new[] { ("StaticData/QuestData/QuestInfo.txt", """[{ "groupId": 1 }]"""), (table, text) })
        {
            string file = Path.Combine(world, path);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, rows);
        }
        IOException end = Assert.Throws<IOException>(() => new Vellmarch.Server.Files.Tables(world, Time, NullLogger.Instance));
        Assert.Contains($"{table} cannot be read", end.Message, StringComparison.Ordinal);
        Assert.Contains("| Line: 1 |", end.Message, StringComparison.Ordinal);
    }

    /// <summary>
    /// Slips that a table may hold, in what everybody gets or has worked out with the first visit of a day; and notes among the tables.
    /// </summary>
    [Theory]
    [InlineData("Server/DailyRewards.json", """[{ "type": 3, "amount": -5000 }]""")]
    [InlineData("Server/DailyRewards.json", """[{ "type": 7, "amount": 1 }]""")]
    [InlineData("Server/LoginCampaigns.json", """
        [{ "campaignID": "a", "message": "", "time": { "dateBegin": "", "dateEnd": "", "hourEnd": 24 }, "content": [] }]
        """)]
    [InlineData("Server/LoginCampaigns.json", """
        [{ "campaignID": "a", "message": "", "time": { "dateBegin": "", "dateEnd": "", "hourEnd": 24 }, "content": [{ "day": 1 }] }]
        """)]
    [InlineData("Server/DailyRewards.json", """[{ "type": 2, "id": 2000, "amount": 2000000000 }]""")]
    [InlineData("StaticData/Constant_C.json", """[{ "id": 59, "value": 2000000000 }]""")]
    [InlineData("StaticData/Constant_C.json", """[{ "id": 50, "value": 2000000000 }]""")]
    [InlineData("StaticData/QuestData/6201.txt", "[]")]
    [InlineData("StaticData/notes.txt", "Ask Sam about the bells.")]
    public async Task A_new_day_with_a_slip_locks_nobody_out_and_takes_nothing(string table, string rows)
    {
        const int Savings = 1000;
        using TestClient player = await Player(static account =>
            (account.gold, account.questComplete) = (Savings, new() { ["1"] = [2, 1, 1, 1, 1] }));
        otherWorld = WorldCopy.Make(Path.Combine(DataFolder, "world"));
        File.WriteAllText(Path.Combine(otherWorld, table), rows);
        Time.Moment += TimeSpan.FromDays(1);
        await Restart(player, static _ => { });
        Assert.True((await Account(player)).gold >= Savings);
        Assert.Null((await player.Call("RetreatWar")).Error);
    }

    /// <summary>Whoever changes the world may lose a file.</summary>
    [Fact]
    public void Tables_that_are_missing_cost_nobody_anything()
    {
        LegionMissionDataObject mission = Server.Parts.Tables.OwnRows<LegionMissionDataObject>()
            .Find(static mission => mission.type == LegionMissionType.War)!;
        string world = Path.Combine(DataFolder, "world");
        string own = Directory.CreateDirectory(Path.Combine(world, "Server")).FullName;
        File.Copy(Path.Combine(ContentFolder, "Server", "LegionMissions.json"), Path.Combine(own, "LegionMissions.json"));
        Upkeep upkeep = new(new Vellmarch.Server.Files.Tables(world, Time, NullLogger.Instance));
        UserDataObject account = new()
        {
            units = [new UnitObject { id = 1000 }, new UnitObject { id = 2000 }], team = new() { ["t0"] = [1000, 2000] },
            corpsData = [new CorpsData { id = 1, level = 1 }], corpsOfLegion = [new CorpsOfLegionData { corps = [1], corpsHP = [7] }],
        };
        Journeys journeys = new() { away = { new Journeys.Journey { id = 1 } } };
        War war = new()
        {
            strongholds = [new QuestStatus { questID = 1 }], buildings = [new LegionBuildingStatus { building_id = 1, lv = 1 }],
        };
        Server.Parts.Database.Do(work =>
        {
            upkeep.Mend(work, "one", account);
            upkeep.Mend(work, "one", journeys);
            upkeep.Mend(work, War.KeyOf(mission), war);
            return true;
        });
        Assert.Equal([1000, 2000], account.team["t0"]!);
        Assert.Single(account.corpsOfLegion[0].corps!);
        Assert.Single(journeys.away);
        Assert.Equal((1, 1), (war.strongholds.Count, war.buildings.Count));
    }

    /// <summary>Without its row, what belongs to it would be open all year.</summary>
    [Theory, InlineData("""[{ "name": "a", "months": [], """), InlineData("""[{ "name": "a", """)]
    public void A_festival_whose_months_are_taken_away_never_comes(string begin)
    {
        Vellmarch.Server.Files.Tables tables = HoldFestivals(begin + """
            "firstDay": 1, "days": 31, "area": 1, "activities": [{ "firstDay": 1, "days": 31, "what": {} }] }]
            """);
        DateTime now = Time.Moment.DateTime;
        Assert.False(Festival.Of(tables, static festival => festival.area == 1, now)?.Holds(now));
        Assert.Empty(Festival.Activities(tables, now));
    }

    /// <summary>Whoever wants a festival once more, on other days, copies its row.</summary>
    [Fact]
    public void A_festival_with_two_rows_comes_at_both_times()
    {
        Vellmarch.Server.Files.Tables tables = HoldFestivals("""
            [{ "name": "a", "months": [1], "firstDay": 8, "days": 3, "area": 1 },
             { "name": "a", "months": [12], "firstDay": 20, "days": 3, "area": 1 }]
            """);
        bool IsOpen(int month, int day) =>
            Festival.Of(tables, static festival => festival.area == 1, new DateTime(2026, month, day))!.Value.Holds(new(2026, month, day));
        Assert.Equal((true, false, true), (IsOpen(1, 9), IsOpen(6, 9), IsOpen(12, 21)));
    }

    private Vellmarch.Server.Files.Tables HoldFestivals(string rows)
    {
        string world = Path.Combine(DataFolder, "world");
        string file = Path.Combine(Directory.CreateDirectory(Path.Combine(world, "Server")).FullName, "Festivals.json");
        File.WriteAllText(file, rows);
        return new(world, Time, NullLogger.Instance);
    }

    [Fact]
    public async Task A_guild_has_every_building_of_the_world()
    {
        const string Guild = "G1";
        using TestClient player = await Player(static account => account.guildID = Guild);
        await Restart(player, static work => work.Put(Guild, new GuildHall()));
        List<KnightsGuildBuilding> yard = (await player.Call("ListGuildBuild", new { guildID = Guild })).Read<List<KnightsGuildBuilding>>();
        Assert.Equal(
            Server.Parts.Tables.Rows<GuildBuilding>().Select(static row => row.building_id).Distinct().Order(),
            yard.Select(static building => building.building_id).Order());
    }

    [Fact]
    public async Task A_raid_that_a_player_left_before_an_update_gives_back_its_oil()
    {
        using TestClient player = await Player();
        int oil = (await Account(player)).GetAP();
        // Earlier versions knew of one only.
        await Restart(player, work => work.Get<OpenStage>(player.UID).awaited = new OpenStage.AwaitedRaid
        {
            begun = Time.Moment.ToUnixTimeSeconds(), oil = 20,
        });
        Assert.Equal((oil + 20, oil + 20), ((await Account(player)).GetAP(), (await Account(player)).GetAP()));
    }

    [Fact]
    public async Task Companies_that_were_only_looked_at_are_emptied_once()
    {
        using TestClient player = await Player();
        int[] units = [.. (await Account(player)).units!.Select(static unit => unit.id)];
        await Restart(player, work =>
        {
            UserDataObject account = work.Get<UserDataObject>(player.UID);
            (account.team, account.teamCurrent) = (new() { ["t0"] = [units[0]], ["t1"] = [units[0]], ["t2"] = [units[1]] }, 2);
            (account.team["t3"], account.team["t4"]) = ([units[0], units[1]], [units[2]]);
            account.suppressTeam = new() { ["t1"] = [units[0]], ["t2"] = [units[1]] };
            account.suppressComplete = new() { ["5101"] = [3, 1] };
            account.knightGVGTeam = new() { ["gt0"] = [units[0]], ["gt1"] = [units[0]], ["gt2"] = [units[0]] };
            account.knightGVGSubTeam = new() { ["s2"] = [units[1], -1, -1, -1, -1] };
            work.Get<LastVisit>(player.UID).hasOwnCompanies = false;
        });
        UserDataObject account = await Account(player);
        // The last one is in no other company, so the player has sent them alone.
        Assert.Equal(["t0", "t2", "t3", "t4"], account.team!.Keys);
        Assert.Equal(["t1"], account.suppressTeam!.Keys);
        Assert.Equal(["gt0", "gt2"], account.knightGVGTeam!.Keys);

        // Whoever is put there from now on stays, also alone.
        await Restart(player, work => work.Get<UserDataObject>(player.UID).team!["t1"] = [units[1]]);
        Assert.Contains("t1", (await Account(player)).team!.Keys);
    }

    [Fact]
    public async Task Whoever_has_lost_the_figure_makes_a_new_one_and_keeps_the_account()
    {
        const int Savings = 77_777;
        using TestClient player = await Player(static account => account.gold = Savings);
        Task<TestClient.Reply> Look() => player.Call("FetchAvatarData", new { f0 = player.UID });
        await Restart(player, work => work.Remove<AvatarObject>(player.UID));
        await Account(player);
        Assert.Equal("[]", (await Look()).Text);
        Assert.Equal("ok", (await player.Call("CreateAvatar", SmallWorld.Figure("Robin"))).Text);
        Assert.Equal((Savings, "Robin"), ((await Account(player)).gold, (await Look()).Read<List<AvatarObject>>().Single().name));
        Assert.Equal("error_AvatarExists", (await player.Call("CreateAvatar", SmallWorld.Figure())).Error);

        await Restart(player, work => work.Remove<UserDataObject>(player.UID));
        Assert.Equal("[]", (await Look()).Text);
        Assert.Equal("ok", (await player.Call("CreateAvatar", SmallWorld.Figure())).Text);
        Assert.NotEqual(Savings, (await Account(player)).gold);
    }

    [Fact]
    public async Task Counted_victories_outlast_a_new_kind_of_condition()
    {
        using TestClient player = await Player();
        AchievementTitle title = Server.Parts.Tables.Rows<AchievementTitle>().Find(
            static title => title.conditionList is [{ userUnits.Length: > 0 }])!;
        // Earlier versions counted under the whole condition, here without a member that is new today.
        string former = Json.Write(title.conditionList[0]).Replace("\"action\":\"\",", "");
        await Restart(player, work => work.Put(player.UID, new Victories { counts = { [former] = 4 } }));
        List<AchievementTitleStatus> titles = await player.Ask(new Vellmarch.Shared.Requests.GetTitleList());
        Assert.Equal([4], titles.Find(status => status.titleID == title.titleID)!.amount);
    }

    /// <summary>Changes what is stored, and starts the server again, which then reads it.</summary>
    private async Task Restart(TestClient player, Action<Work> change)
    {
        Server.Parts.Database.Do(work =>
        {
            change(work);
            return true;
        });
        await Restart();
        await player.Follow(Server.Address);
    }
}
