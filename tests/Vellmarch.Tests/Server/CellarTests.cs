using System.Text.Json;
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Players;
using Vellmarch.Server.Stages;
using Vellmarch.Shared.Tables.Battle;
using Requests = Vellmarch.Shared.Requests;

namespace Vellmarch.Tests.Server;

/// <summary>The boss that all members of a guild fight, one after the other.</summary>
public sealed class CellarTests : FoughtWorld
{
    private const int Latch = 2000, Boss = 3005, Full = 220_000, Door = 21;

    private static void Supply(UserDataObject account)
    {
        Grow(account);
        account.knightGVETeam = new() { ["kt0"] = [0, Latch, 2016, 2036], ["kt1"] = [-1] };
    }

    private async Task<TestClient> Founder()
    {
        TestClient player = await Player(Supply);
        await player.Ask(new Requests.CreateGuild { name = "Second Soup", iconID = Latch });
        return player;
    }

    /// <summary>Makes another player and adds them to a founder's guild.</summary>
    private async Task<TestClient> Member(TestClient founder)
    {
        TestClient player = await Player(Supply);
        Server.Parts.Database.Do(work =>
        {
            (UserDataObject own, UserDataObject other) = (work.Get<UserDataObject>(founder.UID), work.Get<UserDataObject>(player.UID));
            (other.guildID, other.guildJob) = (own.guildID, "member");
            work.Get<GuildHall>(own.guildID!).members.Add(player.UID);
            return true;
        });
        return player;
    }

    private void ChangeZone(TestClient player, Action<GuildDungeon.Zone> change) => Server.Parts.Database.Do(work =>
    {
        change(work.Get<GuildDungeon>(work.Get<UserDataObject>(player.UID).guildID!).zones.Find(static zone => zone.id == 1)!);
        return true;
    });

    private static Task<TestClient.Reply> Enter(TestClient player, string team = "kt0") =>
        player.Call("EnterGuildDungeon", new { id = 1, team });

    private static async Task<StageCache> GoDown(TestClient player)
    {
        Assert.Equal(6001, (await Enter(player))["questID"].GetInt32());
        StageCache stage = (await player.Call("CreateStage", new { region = 6001, questID = 1, difficulty = 0 })).Read<StageCache>();
        Assert.Equal("ok", (await player.Call("ConfirmCreateStage")).Text);
        return stage;
    }

    /// <summary>Reports a battle with a list in which the boss is missing, as if it had been defeated.</summary>
    private static async Task<TestClient.Reply> End(TestClient player, IEnumerable<StageCommand> orders) =>
        await player.Call("BattleEnd", new
        {
            hpList = new[] { new { UnitID = 0, HP = 1, Team = 0 } }, btLog = Packed.Write(orders.ToList()),
        });

    private static async Task<GuildDungeonData> Look(TestClient player) =>
        (await player.Call("GetGuildDungeonData")).Read<Requests.GetGuildDungeonData.Answer>()
            .data.Find(static zone => zone.dungeonID == 1)!;

    [Fact]
    public async Task The_boss_loses_what_the_server_has_seen()
    {
        using TestClient player = await Founder(), other = await Member(player);
        Assert.Equal("11", (await Enter(player, "kt1")).Error);
        Assert.Equal(2, (await Account(player)).DP);

        StageCache stage = await GoDown(player);
        StageBattle battle = Fight(stage);
        Unit boss = battle.Units.Find(static unit => unit.UnitID == Boss)!;
        Assert.Equal(Full, boss.MaxHP);
        Assert.Equal("2", (await Enter(other)).Error);
        Assert.Single((await Look(other)).curPlayersEndTime);
        Requests.BattleEnd.Answer told = (await End(player, battle.stageCommands)).Read<Requests.BattleEnd.Answer>();
        Assert.Equal((Full - boss.HP, boss.HP), (told.dealt, told.hp));
        Assert.InRange(told.dealt, 1000, Full / 2);
        Assert.Equal(told, (await End(player, battle.stageCommands)).Read<Requests.BattleEnd.Answer>());
        Assert.Equal("{}", await Report(player, stage, battle.stageCommands, won: false));
        GuildDungeonData seen = await Look(other);
        Assert.Equal((boss.HP, true, 0), (seen.hp, seen.available, seen.curPlayersEndTime.Length));

        // A forged victory.
        stage = await GoDown(player);
        Assert.Equal(new Requests.BattleEnd.Answer(0, boss.HP), (await End(player, [])).Read<Requests.BattleEnd.Answer>());
        Assert.Equal(NotWon, await Report(player, stage, []));
        Assert.Equal((0, "4"), ((await Account(player)).DP, (await Enter(player)).Error));

        // The other member finds the boss as wounded.
        Assert.Equal(boss.HP, Packed.Read<StageSettingData>((await GoDown(other)).setup!).units.Find(static unit => unit.ID == Boss)!.HP);
        DungeonDamageRankData hit = Assert.Single(
            (await player.Call("GetGuildDungeonDamageRank")).Read<Requests.GetGuildDungeonDamageRank.Answer>().data);
        Assert.Equal((player.UID, told.dealt), (hit.avatar!.UID, hit.damage));
    }

    [Fact]
    public async Task Nobody_keeps_the_others_out_without_fighting()
    {
        using TestClient player = await Founder(), other = await Member(player);
        Assert.Null((await Enter(other)).Error);
        Assert.Equal("2", (await Enter(player)).Error);
        Time.Moment += TimeSpan.FromMinutes(3);
        Assert.Null((await Enter(other)).Error);
        Assert.Null((await Enter(player)).Error);
    }

    [Fact]
    public async Task What_units_did_for_items_is_paid_though_the_boss_still_stands()
    {
        const int Thread = 18, Perhaps = 2026;
        using TestClient player = await Founder();
        Change(player, static account =>
        {
            // Strong enough to see the second turn, in which she can change for the first time.
            account.units!.Add(new UnitObject { id = Perhaps, exp = 500_000, skill1 = -1, skill2 = -1, skill3 = -1 });
            account.items = [new() { id = Thread, num = 20 }];
            account.knightGVETeam = new() { ["kt0"] = [Perhaps, 0] };
        });
        StageCache stage = await GoDown(player);
        StageBattle battle = Fight(stage);
        int used = battle.stageCommands.Count(static order => order.type == StageCommand.CommandType.UnitChange);
        Assert.NotEqual(0, used);
        await End(player, battle.stageCommands);
        Assert.Equal("{}", await Report(player, stage, battle.stageCommands, won: battle.HasWon));
        Assert.Equal(20 - used, (await Account(player)).GetItemCount(Thread));
    }

    [Fact]
    public async Task What_was_dealt_counts_though_the_server_was_updated_during_the_battle()
    {
        const int Left = 1234;
        using TestClient player = await Founder();
        await GoDown(player);
        Server.Parts.Database.Do(work => work.Get<OpenStage>(player.UID).rules = "former ones");
        Requests.BattleEnd.Answer told = (await player.Call("BattleEnd", new
        {
            hpList = new[] { new RemainedHP { UnitID = Boss, HP = Left, Team = Faction.Enemy } }, btLog = "",
        })).Read<Requests.BattleEnd.Answer>();
        Assert.Equal(new Requests.BattleEnd.Answer(Full - Left, Left), told);
    }

    [Fact]
    public async Task Whoever_closed_the_game_in_a_battle_has_still_hit_the_boss_when_they_are_back()
    {
        using TestClient player = await Founder();
        StageBattle battle = Fight(await GoDown(player));
        int left = battle.Units.Find(static unit => unit.UnitID == Boss)!.HP;
        // From Friday evening to Sunday afternoon.
        await Pass(TimeSpan.FromHours(45), player);
        Requests.BattleEnd.Answer told = (await End(player, battle.stageCommands)).Read<Requests.BattleEnd.Answer>();
        Assert.Equal(new Requests.BattleEnd.Answer(Full - left, left), told);
    }

    [Fact]
    public async Task A_late_report_and_one_after_leaving_the_guild_change_nothing()
    {
        using TestClient player = await Founder(), other = await Member(player);
        List<StageCommand> orders = Fight(await GoDown(player)).stageCommands;
        await Pass(TimeSpan.FromDays(4), player, other);
        Assert.Equal(new Requests.BattleEnd.Answer(0, Full), (await End(player, orders)).Read<Requests.BattleEnd.Answer>());

        orders = Fight(await GoDown(other)).stageCommands;
        Assert.Equal("ok", (await other.Call("LeaveGuild")).Text);
        Assert.Equal("13", (await End(other, orders)).Error);
        Assert.Equal((Full, 0), ((await Look(player)).hp, (await Look(player)).curPlayersEndTime.Length));

        orders = Fight(await GoDown(player)).stageCommands;
        Assert.Equal("ok", (await player.Call("DestroyGuild")).Text);
        Assert.Equal("13", (await End(player, orders)).Error);
        Assert.Equal("13", (await player.Call("GetGuildDungeonData")).Error);
        Change(player, Supply);
        await Pass(TimeSpan.FromDays(1), player);
        int week = (int)(Time.Moment.ToUnixTimeSeconds() / 86400 + 719_162) / 7;
        Server.Parts.Database.Do(work => work.Get<DungeonVisit>(player.UID).lastWeek = week);
        await player.Ask(new Requests.CreateGuild { name = "Third Soup", iconID = Latch });
        Assert.Equal("17", (await Enter(player)).Error);
    }

    [Fact]
    public async Task A_boss_that_two_members_have_felled_falls_once()
    {
        using TestClient player = await Founder(), other = await Member(player);
        await player.Ask(new Requests.RegisterBootyReward { id = 1, idx = 1, cancel = false });
        await Look(player);
        ChangeZone(player, static zone => zone.hp = 500);
        List<StageCommand> first = Fight(await GoDown(player)).stageCommands;
        // The time of the first is over, but the report may still come.
        Time.Moment += TimeSpan.FromMinutes(21);
        List<StageCommand> second = Fight(await GoDown(other)).stageCommands;
        Assert.Equal(new Requests.BattleEnd.Answer(500, 0), (await End(other, second)).Read<Requests.BattleEnd.Answer>());
        Assert.Equal(new Requests.BattleEnd.Answer(0, 0), (await End(player, first)).Read<Requests.BattleEnd.Answer>());
        Assert.Single((await player.Call("GetGuildDungeonBootyLog")).Read<List<BootyLog>>());
    }

    [Fact]
    public async Task The_cellar_opens_again_when_no_officer_has_come_for_a_week()
    {
        using TestClient founder = await Founder(), member = await Member(founder);
        await Pass(TimeSpan.FromMinutes(2), founder);
        string guildID = (await Account(founder)).guildID!;
        for (int day = 0; day < 5; day++)
        {
            await Pass(TimeSpan.FromDays(1), member);
            await Account(member);
        }
        await Look(member);
        ChangeZone(member, static zone => zone.hp = 0);
        Server.Parts.Database.Do(work => work.Get<KnightsGuildObject>(guildID).activityPoint = 1000);
        foreach (int health in new[] { 0, Full })
        {
            await Pass(TimeSpan.FromDays(1), member);
            await Account(member);
            Assert.Equal(health, (await Look(member)).hp);
        }
    }

    [Fact]
    public async Task Nobody_fights_a_boss_whom_others_have_felled_meanwhile()
    {
        using TestClient player = await Founder();
        Task<TestClient.Reply> Prepare() => player.Call("CreateStage", new { region = 6001, questID = 1, difficulty = 0 });
        await Enter(player);
        Assert.Null((await Prepare()).Error);
        ChangeZone(player, static zone => zone.hp = 0);
        Assert.Equal("DungeonNotOpen", await player.Refused(new Requests.ConfirmCreateStage()));
        Assert.Equal("DungeonNotOpen", (await Prepare()).Error);
        Assert.Equal(2, (await Account(player)).DP);
    }

    [Fact]
    public async Task Whoever_cannot_go_down_keeps_nobody_out()
    {
        using TestClient player = await Founder(), other = await Member(player);
        Change(player, static account => account.GetUnitObjByID(account.knightGVETeam!["kt0"]![0])!.expedition = true);
        Assert.Contains("is on an errand", (await Enter(player)).Error);
        await GoDown(other);
    }

    [Fact]
    public async Task Nobody_steals_into_the_battle_of_another()
    {
        using TestClient player = await Founder(), other = await Member(player);
        await Enter(other);
        Assert.Null((await other.Call("CreateStage", new { region = 6001, questID = 1, difficulty = 0 })).Error);
        Time.Moment += TimeSpan.FromMinutes(3);
        await GoDown(player);
        Assert.Equal("OtherPlayerInDungeo", await other.Refused(new Requests.ConfirmCreateStage()));
        Assert.Equal(2, (await Account(other)).DP);
    }

    [Fact]
    public async Task A_battle_that_outlasts_the_week_is_fought_against_the_boss_of_that_week()
    {
        using TestClient player = await Founder();
        await Look(player);
        ChangeZone(player, static zone => zone.hp = 500);
        List<StageCommand> orders = Fight(await GoDown(player)).stageCommands;
        Server.Parts.Database.Do(work => work.Get<DungeonVisit>(player.UID).week--);
        ChangeZone(player, static zone => zone.week--);
        Assert.Equal(Full, (await Look(player)).hp);
        Assert.Equal(new Requests.BattleEnd.Answer(500, 0), (await End(player, orders)).Read<Requests.BattleEnd.Answer>());
        Assert.Equal(Full, (await Look(player)).hp);
    }

    [Fact]
    public async Task Booties_go_to_the_first_in_each_row_when_the_boss_falls()
    {
        using TestClient player = await Founder(), other = await Member(player);
        Task<TestClient.Reply> Wait(TestClient who, int idx, bool cancel = false) =>
            who.Call("RegisterBootyReward", new { id = 1, idx, cancel });
        Assert.Equal(Door, (await Wait(other, 1)).Read<Requests.RegisterBootyReward.Answer>().register.item);
        Assert.Equal("1", (await Wait(other, 1)).Error);
        Assert.Equal(2, (await Wait(player, 1)).Read<Requests.RegisterBootyReward.Answer>().data["item"][$"{Door}"].Length);
        Assert.Equal("", (await Wait(player, 1, cancel: true)).Read<Requests.RegisterBootyReward.Answer>().register.type);
        await Wait(player, 0);
        Requests.RegisterBootyReward.Answer moved = (await Wait(player, 1)).Read<Requests.RegisterBootyReward.Answer>();
        Assert.Equal((0, 2), (moved.data["item"]["16"].Length, moved.data["item"][$"{Door}"].Length));
        // Whoever opens it after another officer sees it open, and nobody pays again.
        Assert.Equal(Full, (await player.Ask(new Requests.ReopenGuildDungeon { id = 1 })).data.hp);

        await Look(player);
        ChangeZone(player, static zone => zone.hp = 500);
        StageCache stage = await GoDown(player);
        StageBattle battle = Fight(stage);
        Assert.True(battle.HasWon);
        Assert.Equal(new Requests.BattleEnd.Answer(500, 0), (await End(player, battle.stageCommands)).Read<Requests.BattleEnd.Answer>());
        Assert.Equal("{}", await Report(player, stage, battle.stageCommands));
        BootyLog given = Assert.Single((await player.Call("GetGuildDungeonBootyLog")).Read<List<BootyLog>>());
        Assert.Equal(Door, given.item);
        KnightsGuildObject guild = (await player.Call("GetGuildList", new { (await Account(player)).guildID }))
            .Read<List<KnightsGuildObject>>().Single();
        Assert.Contains(guild.achievements!, static deed => deed is { id: GuildDeeds.Dungeon, active: true });
        Assert.Equal(("", "item"), ((await Account(other)).guildBootyType, (await Account(player)).guildBootyType));
        JsonElement left = (await player.Call("GetGuildDungeonBootyNum"))["item"];
        Assert.Equal(0, left.GetProperty($"{Door}").GetInt32());

        Assert.Equal("6", (await Enter(other)).Error);
        Assert.Equal("9", (await other.Call("ReopenGuildDungeon", new { id = 1 })).Error);
        Assert.Equal("15", (await player.Call("ReopenGuildDungeon", new { id = 1 })).Error);
        Server.Parts.Database.Do(work => work.Get<KnightsGuildObject>(work.Get<UserDataObject>(player.UID).guildID!).activityPoint = 200);
        GuildDungeonData opened = (await player.Ask(new Requests.ReopenGuildDungeon { id = 1 })).data;
        Assert.Equal((Full, false), (opened.hp, opened.bringsNothing));

        // It can come back as often as the guild pays for it, but brings booties only twice.
        foreach (int booties in (int[])[2, 2])
        {
            await Pass(TimeSpan.FromDays(1), player, other);
            await Wait(other, 1);
            ChangeZone(player, static zone => zone.hp = 500);
            await End(player, Fight(await GoDown(player)).stageCommands);
            Assert.Equal(booties, (await player.Call("GetGuildDungeonBootyLog")).Read<List<BootyLog>>().Count);
            Server.Parts.Database.Do(work =>
                work.Get<KnightsGuildObject>(work.Get<UserDataObject>(player.UID).guildID!).activityPoint = 200);
            opened = (await player.Ask(new Requests.ReopenGuildDungeon { id = 1 })).data;
            Assert.Equal((true, 0), (opened.bringsNothing, opened.extraRewardLimit));
            Assert.Equal(0, (await player.Call("GetGuildDungeonBootyNum"))["item"].GetProperty($"{Door}").GetInt32());
        }
    }

    [Theory, InlineData(0, true), InlineData(1, false)]
    public async Task Only_a_boss_that_falls_before_the_weekend_brings_the_gift_for_speed(int days, bool isQuick)
    {
        using TestClient player = await Founder();
        await Pass(TimeSpan.FromDays(days), player);
        await Look(player);
        ChangeZone(player, static zone => zone.hp = 500);
        await End(player, Fight(await GoDown(player)).stageCommands);
        string promised = Server.Parts.Tables.Caption("Gift_DungeonSpeed");
        Assert.Equal(isQuick, Server.Parts.Database.Do(work =>
            work.Get<GiftBox>(player.UID).gifts.Exists(gift => gift.message == promised)));
    }

    [Fact]
    public async Task A_battle_that_was_prepared_in_one_guild_opens_no_other_cellar()
    {
        using TestClient player = await Founder(), hopper = await Member(player), third = await Player(Supply);
        await third.Ask(new Requests.CreateGuild { name = "Third Soup", iconID = Latch });
        await GoDown(hopper);
        await hopper.Call("BattleEnd", new { hpList = Array.Empty<object>(), btLog = "" });
        await Enter(hopper);
        Assert.Null((await hopper.Call("CreateStage", new { region = 6001, questID = 1, difficulty = 0 })).Error);
        Assert.Equal("ok", (await hopper.Call("LeaveGuild")).Text);
        Server.Parts.Database.Do(work => work.Get<UserDataObject>(hopper.UID).guildID = work.Get<UserDataObject>(third.UID).guildID);
        string? paid = (await hopper.Call("ConfirmCreateStage")).Error;
        // The visits of the next day.
        Change(hopper, static account => account.playLogs = []);
        Assert.Equal(("error_StageNotOpen", "17"), (paid, (await Enter(hopper)).Error));
    }

    [Fact]
    public async Task A_victory_that_is_kept_from_the_guild_brings_nothing()
    {
        using TestClient player = await Founder();
        await Look(player);
        ChangeZone(player, static zone => zone.hp = 500);
        foreach (bool isTold in new[] { false, true })
        {
            StageCache stage = await GoDown(player);
            List<StageCommand> orders = Fight(stage).stageCommands;
            int gold = (await Account(player)).gold;
            await End(player, isTold ? orders : []);
            Assert.Equal("{}", await Report(player, stage, orders));
            Assert.Equal(isTold ? stage.gold : 0, (await Account(player)).gold - gold);
        }
    }

    [Fact]
    public async Task Nobody_collects_the_booties_of_several_guilds_in_a_week()
    {
        using TestClient player = await Founder(), hopper = await Member(player), third = await Player(Supply);
        await third.Ask(new Requests.CreateGuild { name = "Third Soup", iconID = Latch });
        Task<TestClient.Reply> Wait() => hopper.Call("RegisterBootyReward", new { id = 1, idx = 1, cancel = false });
        Assert.Null((await Wait()).Error);
        await Look(player);
        ChangeZone(player, static zone => zone.hp = 500);
        await End(player, Fight(await GoDown(player)).stageCommands);
        Assert.Equal("ok", (await hopper.Call("LeaveGuild")).Text);
        Server.Parts.Database.Do(work => work.Get<UserDataObject>(hopper.UID).guildID = work.Get<UserDataObject>(third.UID).guildID);
        Assert.Equal("17", (await Wait()).Error);
        Time.Moment += TimeSpan.FromDays(7);
        Assert.Null((await Wait()).Error);
    }
}
