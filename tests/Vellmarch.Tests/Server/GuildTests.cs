using Vellmarch.Server.Accounts;
using Vellmarch.Shared.Requests;
using GuildHall = Vellmarch.Server.Guilds.GuildHall;

namespace Vellmarch.Tests.Server;

/// <summary>Guilds, their members and their buildings.</summary>
public class GuildTests : RealWorld
{
    private const int Wick = 2032, LongTable = 1, LetterBox = 5, RoofTile = 71;

    private Task<TestClient> Grown() => Player(Grow);

    private static async Task<KnightsGuildObject> Found(TestClient player, string name = "Warm Kettles") =>
        (await player.Call("CreateGuild", new { name, iconID = Wick })).Read<CreateGuildResult>().guild!;

    private static async Task<KnightsGuildObject?> Guild(TestClient player, string guildID) =>
        (await player.Call("GetGuildList", new { guildID })).Read<List<KnightsGuildObject>>().SingleOrDefault();

    private static async Task<string> Text(TestClient player, string command, object? parameters = null) =>
        (await player.Call(command, parameters)).Text;

    private void Edit<T>(string owner, Action<T> change) where T : class, new() => Server.Parts.Database.Do(work =>
    {
        change(work.Get<T>(owner));
        return true;
    });

    [Fact]
    public async Task The_last_chair_is_taken_once()
    {
        using TestClient head = await Grown(), first = await Grown(), second = await Grown();
        string guildID = (await Found(head)).guildID!;
        Assert.Equal("ok", await Text(first, "RequestJoinGuild", new { guildID, msg = "May I\u0007 [sit]?" }));
        Assert.Equal("ok", await Text(second, "RequestJoinGuild", new { guildID }));
        Assert.Equal("error_GuildAsked", await Text(second, "RequestJoinGuild", new { guildID }));
        Assert.Equal([guildID], (await second.Call("ListAskedGuilds")).Read<List<string>>());
        Assert.Equal(
            "May I (sit)?", (await head.Call("ListGuildRequests", new { limit = 15 })).Read<List<ListGuildRequestsResult>>()[0].msg);
        Assert.Equal("error_notInAGuild", await Text(first, "ListGuildRequests", new { limit = 15 }));

        Edit<KnightsGuildObject>(guildID, static guild => guild.maxMemberAmount = 2);
        object Both(params string[] uids) => new { targetUIDArr = uids, reply = true };
        Assert.Equal("error_knightsAgreeTooMuch", await Text(head, "ReplyRequestJoinGuild", Both(first.UID, second.UID)));
        Assert.Equal([first.UID], (await head.Call("ReplyRequestJoinGuild", Both(first.UID))).Read<ReplyRequestJoinGuildResult>().members);
        Assert.Equal("error_knightsAgreeTooMuch", await Text(head, "ReplyRequestJoinGuild", Both(second.UID)));
        Assert.Equal("ok", await Text(head, "InviteJoinGuild", new { targetUID = second.UID }));
        Assert.Equal("error_GuildFull", await Text(second, "ReplyInviteJoinGuild", new { guildID, reply = true }));
        Assert.Equal(2, (await Guild(head, guildID))!.memberAmount);
        Assert.Equal((guildID, "member"), ((await Account(first)).guildID, (await Account(first)).guildJob));

        // A member whose record was lost, and who has begun anew, leaves no empty chair behind.
        Change(first, static account => account.guildID = null);
        Assert.Equal([head.UID], (await head.Call("ListGuildMembers", new { limit = 15 })).Read<List<string>>());
        Assert.Equal(1, (await Guild(head, guildID))!.memberAmount);
    }

    [Fact]
    public async Task Whoever_asks_at_a_full_guild_waits_until_a_chair_is_free()
    {
        using TestClient head = await Grown(), lost = await Grown(), late = await Grown();
        string guildID = (await Found(head)).guildID!;
        Edit<KnightsGuildObject>(guildID, static guild => guild.maxMemberAmount = 2);
        Task<string> Open(string door) => Text(head, "SetGuildInfo", new { key = "joinMethod", val = door });
        Assert.Equal("ok", await Open("PUBLIC"));
        Assert.Equal("joined", await Text(lost, "RequestJoinGuild", new { guildID }));
        Assert.Equal("error_GuildFull", await Text(late, "RequestJoinGuild", new { guildID }));
        Assert.Equal("ok", await Open("ASK"));
        Assert.Equal("ok", await Text(late, "RequestJoinGuild", new { guildID }));

        object asking = new { targetUIDArr = new[] { late.UID }, reply = true };
        Assert.Equal("error_knightsAgreeTooMuch", await Text(head, "ReplyRequestJoinGuild", asking));
        // Without officers, too.
        for (int day = 0; day < 8; day++)
        {
            await Pass(TimeSpan.FromDays(1), lost, late);
            await Account(lost);
            Assert.True(string.IsNullOrEmpty((await Account(late)).guildID));
        }
        await Pass(TimeSpan.Zero, head);
        Assert.Equal("ok", await Text(head, "KickFromGuild", new { targetUID = lost.UID }));
        Assert.Equal([late.UID], (await head.Call("ReplyRequestJoinGuild", asking)).Read<ReplyRequestJoinGuildResult>().members);
    }

    [Fact]
    public async Task A_stranger_is_let_in_without_an_officer_when_members_have_come_for_a_week_alone()
    {
        using TestClient head = await Grown(), member = await Grown(), stranger = await Grown();
        string guildID = (await Found(head)).guildID!;
        await member.Ask(new RequestJoinGuild { guildID = guildID });
        await head.Ask(new ReplyRequestJoinGuild { targetUIDArr = [member.UID], reply = true });
        await stranger.Ask(new RequestJoinGuild { guildID = guildID });
        // Friends who play one evening a week see the member first.
        foreach (int days in (int[])[7, 7, 1, 1, 1, 1])
            Assert.True(string.IsNullOrEmpty(await Play(days)));
        Assert.Equal(guildID, await Play(1));

        async Task<string?> Play(int days)
        {
            await Pass(TimeSpan.FromDays(days), member, stranger);
            await Account(member);
            return (await Account(stranger)).guildID;
        }
    }

    [Fact]
    public async Task A_request_stays_at_a_guild_until_the_player_needs_it_elsewhere()
    {
        const int Most = 5;
        List<TestClient> heads = [];
        List<string> guilds = [];
        using TestClient player = await Grown();
        for (int i = 0; i <= Most; i++)
        {
            heads.Add(await Grown());
            guilds.Add((await Found(heads[i], $"Guild {i}")).guildID!);
        }
        foreach (string guildID in guilds[..Most])
        {
            // Officers may come at weekends only.
            await Pass(TimeSpan.FromDays(4), player);
            Assert.Equal("ok", await Text(player, "RequestJoinGuild", new { guildID }));
        }
        Assert.Equal(guilds[..Most], await player.Ask(new ListAskedGuilds()));
        Assert.Equal("ok", await Text(player, "RequestJoinGuild", new { guildID = guilds[Most] }));
        Assert.Equal(guilds[1..], await player.Ask(new ListAskedGuilds()));
        heads.ForEach(static head => head.Dispose());
    }

    [Theory, InlineData(31, "ok"), InlineData(30, "error_GuildAskedOften")]
    public async Task A_crowd_from_one_household_bars_no_door(int crowd, string answer)
    {
        using TestClient head = await Grown(), player = await Grown();
        string guildID = (await Found(head)).guildID!;
        for (int i = 0; i < 100; i++)
        {
            Edit<GuildHall>(guildID, hall => hall.requests.Add(new ListGuildRequestsResult { UID = $"asker {i}" }));
            Edit<Household>($"asker {i}", home => home.number = i < crowd ? 1 : i + 1);
        }
        Assert.Equal(answer, await Text(player, "RequestJoinGuild", new { guildID }));
        List<string> asking = Server.Parts.Database.Do(work => work.Get<GuildHall>(guildID).requests.ConvertAll(static one => one.UID));
        Assert.Equal((100, answer != "ok"), (asking.Count, asking.Contains("asker 0")));
    }

    [Fact]
    public async Task Whoever_joins_leaves_no_other_request_behind()
    {
        using TestClient one = await Grown(), other = await Grown(), player = await Grown();
        string here = (await Found(one, "Here")).guildID!, there = (await Found(other, "There")).guildID!;
        Assert.Equal("error_KnightsName_Exist", await Text(player, "CreateGuild", new { name = "hErE", iconID = Wick }));
        await player.Ask(new RequestJoinGuild { guildID = here });
        Edit<GuildHall>(here, static hall => hall.requests.Add(new ListGuildRequestsResult { UID = "nobody" }));
        await player.Ask(new RequestJoinGuild { guildID = there });
        // Looking for all the others who ask here would hold everybody up.
        Edit<GuildHall>(here, static hall => Assert.Contains(hall.requests, static request => request.UID == "nobody"));
        await one.Ask(new ReplyRequestJoinGuild { targetUIDArr = [player.UID], reply = true });
        Assert.Equal("[]", await Text(other, "ListGuildRequests", new { limit = 15 }));
        Assert.Equal("error_GuildRequestGone", await Text(other, "ReplyRequestJoinGuild", new
        {
            targetUIDArr = new[] { player.UID }, reply = true,
        }));
        Assert.Equal("error_HasGuild", await Text(player, "RequestJoinGuild", new { guildID = there }));
        Assert.Equal("error_TheyHaveAGuild", await Text(other, "InviteJoinGuild", new { targetUID = player.UID }));
    }

    [Fact]
    public async Task Everybody_whom_it_concerns_is_told()
    {
        using TestClient head = await Grown(), player = await Grown();
        string guildID = (await Found(head)).guildID!;
        // Nothing is left to tell after this look.
        async Task<bool> IsTold(TestClient who)
        {
            bool isTold = (await Account(who)).eventQueue!.Exists(static entry => entry.type == EventQueueObject.GuildNews);
            await who.Ask(new CommitEvent { eventNames = [EventQueueObject.GuildNews] });
            return isTold;
        }
        Assert.False(await IsTold(head));
        // A server-controlled guild has written.
        Assert.True(await IsTold(player));

        await player.Ask(new RequestJoinGuild { guildID = guildID });
        Assert.Equal((true, false), (await IsTold(head), await IsTold(player)));
        await head.Ask(new ReplyRequestJoinGuild { targetUIDArr = [player.UID], reply = true });
        Assert.Equal((false, true), (await IsTold(head), await IsTold(player)));
        await head.Ask(new SetGuildJob { targetUID = player.UID, job = "vice-president" });
        Assert.True(await IsTold(player));
        await head.Ask(new DestroyGuild());
        Assert.True(await IsTold(player));
    }

    [Fact]
    public async Task Offices_decide_what_members_may_do()
    {
        using TestClient head = await Grown(), vice = await Grown(), member = await Grown(), stranger = await Grown();
        string guildID = (await Found(head)).guildID!;
        Assert.Equal("ok", await Text(head, "SetGuildInfo", new { key = "joinMethod", val = "PUBLIC" }));
        foreach (TestClient player in (TestClient[])[vice, member])
            Assert.Equal("joined", await Text(player, "RequestJoinGuild", new { guildID }));
        Task<string> Appoint(TestClient who, TestClient whom, string job) => Text(who, "SetGuildJob", new { targetUID = whom.UID, job });
        Task<string> Dismiss(TestClient who, TestClient whom) => Text(who, "KickFromGuild", new { targetUID = whom.UID });

        Assert.Equal("ok", await Appoint(head, vice, "vice-president"));
        Assert.Equal("error_NoPermission", await Appoint(vice, member, "vice-president"));
        Assert.Equal("error_NoPermission", await Appoint(head, member, "gardener"));
        Assert.Equal("error_NoPermission", await Dismiss(vice, head));
        Assert.Equal("error_NoPermission", await Dismiss(member, vice));
        Assert.Equal("error_NotAMember", await Dismiss(head, stranger));
        Assert.Equal("error_NoPermission", await Text(vice, "SetGuildInfo", new { key = "iconID", val = Wick }));
        Assert.Equal("ok", await Text(member, "SetGuildSelfIntro", new { msg = "I wash up." }));
        Assert.Equal([head.UID, vice.UID, member.UID], (await head.Call("ListGuildMembers", new { limit = 15 })).Read<List<string>>());

        // After the guild has changed hands, the former president may leave.
        Assert.Equal("error_NoPermission", await Text(head, "LeaveGuild"));
        Assert.Equal("ok", await Appoint(head, member, "president"));
        Assert.Equal((member.UID, "vice-president"), ((await Guild(head, guildID))!.leaderID, (await Account(head)).guildJob));
        Assert.Equal("ok", await Text(head, "LeaveGuild"));
        Assert.Equal("ok", await Dismiss(member, vice));
        Assert.Equal(("", 1), ((await Account(vice)).guildID, (await Guild(head, guildID))!.memberAmount));
        Assert.Equal("error_notInAGuild", await Text(vice, "PostGuildBoard", new { msg = "Hello?" }));

        Assert.Equal("ok", await Text(member, "DestroyGuild"));
        Assert.Null(await Guild(member, guildID));
        Assert.Equal("error_GuildGone", await Text(head, "RequestJoinGuild", new { guildID }));
        Assert.Equal("error_GuildJustClosed", await Text(member, "CanCreateGuild"));
        await Pass(TimeSpan.FromDays(1), member);
        Assert.Equal("ok", await Text(member, "CanCreateGuild"));
    }

    [Theory, InlineData("noticeBoard", "error_OtherNotice"), InlineData("hireBoard", "error_OtherWelcome")]
    public async Task A_text_that_its_writer_has_not_read_is_not_replaced(string key, string refusal)
    {
        using TestClient head = await Grown();
        await Found(head);
        Task<string> Write(string val, string? was) => Text(head, "SetGuildInfo", new { key, val, was });

        Assert.Equal("ok", await Write("Feast on Friday.\nBring spoons. ", was: ""));
        Assert.Equal(refusal, await Write("Wipe your boots.", was: ""));
        // As it was typed, and as the guild has it.
        Assert.Equal("ok", await Write("Wipe your boots.", was: "Feast on Friday.\nBring spoons. "));
        Assert.Equal("ok", await Write("Wipe your feet.", was: "Wipe your boots."));
    }

    [Fact]
    public async Task Neighbours_come_when_they_are_invited_but_never_keep_the_chair()
    {
        using TestClient head = await Grown();
        string guildID = (await Found(head)).guildID!, uid = "";
        for (int i = 1; uid == ""; i++)
            uid = await Text(head, "InviteJoinGuild", new { targetUID = $"U{i}" }) == "ok" ? $"U{i}" : "";
        Time.Moment += TimeSpan.FromMinutes(2);
        await Account(head);
        Assert.Contains(uid, (await head.Call("ListGuildMembers", new { limit = 15 })).Read<List<string>>());
        Assert.Equal("error_NoChairForThem", await Text(head, "SetGuildJob", new { targetUID = uid, job = "president" }));

        // Some have got it before this was refused.
        Edit<KnightsGuildObject>(guildID, guild => guild.leaderID = uid);
        await Account(head);
        Assert.Equal(head.UID, (await Guild(head, guildID))!.leaderID);
    }

    [Fact]
    public async Task A_guild_outlives_its_president()
    {
        using TestClient head = await Grown(), member = await Grown();
        string guildID = (await Found(head)).guildID!;
        await member.Ask(new RequestJoinGuild { guildID = guildID });
        await head.Ask(new ReplyRequestJoinGuild { targetUIDArr = [member.UID], reply = true });
        await Pass(TimeSpan.FromDays(29), member);
        Assert.Equal("member", (await Account(member)).guildJob);
        for (int day = 0; day < 3; day++)
        {
            await Pass(TimeSpan.FromDays(day == 0 ? 2 : 1), member);
            Assert.Equal(day < 2 ? "member" : "president", (await Account(member)).guildJob);
        }
        await head.OpenSession();
        await head.Login();
        UserDataObject former = await Account(head);
        Assert.Equal("vice-president", former.guildJob);
        Assert.Contains(former.eventQueue!, static entry => entry.type == EventQueueObject.GuildNews);
    }

    [Fact]
    public async Task A_president_who_came_while_the_clock_was_a_year_behind_has_not_been_away_for_a_year()
    {
        using TestClient head = await Grown(), member = await Grown();
        string guildID = (await Found(head)).guildID!;
        await member.Ask(new RequestJoinGuild { guildID = guildID });
        await head.Ask(new ReplyRequestJoinGuild { targetUIDArr = [member.UID], reply = true });
        await Account(head);
        await Pass(TimeSpan.FromDays(-365), head);
        await Account(head);
        await Pass(TimeSpan.FromDays(365), member);
        foreach ((int days, string office) in ((int, string)[])
            [(0, "member"), (1, "member"), (1, "member"), (1, "member"), (30, "member"), (1, "member"), (1, "president")])
        {
            await Pass(TimeSpan.FromDays(days), member);
            Assert.Equal(office, (await Account(member)).guildJob);
        }
    }

    [Fact]
    public async Task A_server_that_was_off_until_its_update_has_missed_no_president()
    {
        using TestClient head = await Grown(), member = await Grown();
        string guildID = (await Found(head)).guildID!;
        await member.Ask(new RequestJoinGuild { guildID = guildID });
        await head.Ask(new ReplyRequestJoinGuild { targetUIDArr = [member.UID], reply = true });
        // Earlier versions have noted only the last day.
        Edit<DaysOfPlay>("all", static calendar => calendar.latest.Clear());
        await Pass(TimeSpan.FromDays(40), member);
        Assert.Equal("member", (await Account(member)).guildJob);
    }

    [Fact]
    public async Task A_president_whose_record_cannot_be_read_keeps_the_guild()
    {
        using TestClient head = await Grown(), member = await Grown();
        string guildID = (await Found(head)).guildID!;
        await member.Ask(new RequestJoinGuild { guildID = guildID });
        await head.Ask(new ReplyRequestJoinGuild { targetUIDArr = [member.UID], reply = true });
        Server.Parts.Database.Do(_ => Server.Parts.Database.Damage.SetAside(nameof(UserDataObject), head.UID));
        await Pass(TimeSpan.FromDays(1), member);
        Assert.Equal("member", (await Account(member)).guildJob);
        Assert.Equal(head.UID, (await Guild(member, guildID))!.leaderID);
    }

    [Theory, InlineData(false), InlineData(true)]
    public async Task Neighbours_leave_an_abandoned_guild_for_one_where_somebody_plays(bool isOldServer)
    {
        async Task<int> Play(TestClient player, int days)
        {
            for (int day = 0; day < days; day++)
            {
                await Pass(TimeSpan.FromDays(1), player);
                await Account(player);
            }
            return (await player.Call("ListGuildMembers", new { limit = 15 })).Read<List<string>>().Count;
        }
        async Task<int> Open(TestClient player, string name, int days)
        {
            await Found(player, name);
            Assert.Equal("ok", await Text(player, "SetGuildInfo", new { key = "joinMethod", val = "PUBLIC" }));
            return await Play(player, days);
        }
        using TestClient first = await Grown(), second = await Grown(), third = await Grown(), fourth = await Grown();
        Assert.Equal((6, 6), (await Open(first, "Here", 6), await Open(second, "There", 6)));
        if (isOldServer)
        {
            // Earlier versions knew no guests, or took all neighbours for some.
            foreach ((TestClient head, bool knowsGuests) in new[] { (first, false), (second, true) })
                Edit<GuildHall>((await Account(head)).guildID!, hall =>
                    (hall.daysAlone, hall.guests) = (null, knowsGuests ? hall.members[1..] : []));
            await Restart();
            foreach (TestClient player in (TestClient[])[first, second, third, fourth])
                await player.Follow(Server.Address);
        }
        // None are left, so both share theirs.
        Assert.InRange(await Open(third, "Nowhere", 6), 4, 5);
        Time.Moment += TimeSpan.FromDays(20);
        Assert.InRange(await Play(third, 8), 5, 6);
        // Friends are company, too.
        await Pass(TimeSpan.Zero, fourth);
        await Account(fourth);
        await fourth.Ask(new RequestJoinGuild { guildID = (await Account(third)).guildID! });
        Assert.Equal(6, await Play(third, 3));
    }

    [Fact]
    public async Task A_guild_leads_the_list_and_is_suggested_as_long_as_somebody_comes()
    {
        using TestClient head = await Grown(), other = await Grown();
        string guildID = (await Found(head)).guildID!;
        Edit<KnightsGuildObject>(guildID, static guild => guild.contribution = 90_000);
        async Task<int> Play(TestClient player, params int[] days)
        {
            foreach (int day in days)
            {
                await Pass(TimeSpan.FromDays(day), player);
                await Account(player);
            }
            return (await Guild(player, guildID))!.rank;
        }
        async Task<bool> IsSuggested() =>
            (await other.Ask(new GetRecommendedGuilds { limit = 15 })).Any(guild => guild.guildID == guildID);
        Assert.Equal((1, true), (await Play(head, 1), await IsSuggested()));
        Assert.Equal((5, false), (await Play(other, 15, 1, 1), await IsSuggested()));
        Assert.Equal((1, true), (await Play(head, 1, 1), await IsSuggested()));
    }

    [Fact]
    public async Task Neighbours_whom_a_player_has_invited_stay_until_somebody_needs_the_chair()
    {
        using TestClient player = await Grown();
        async Task<List<string>> Play(int days)
        {
            for (int day = 0; day < days; day++)
            {
                await Pass(TimeSpan.FromDays(1), player);
                await Account(player);
            }
            return (await player.Call("ListGuildMembers", new { limit = 15 })).Read<List<string>>();
        }
        string guildID = (await Found(player)).guildID!;
        Assert.Equal("ok", await Text(player, "SetGuildInfo", new { key = "joinMethod", val = "PUBLIC" }));
        List<string> company = await Play(6);
        string[] guests = ["U12", "U32"];
        foreach (string guest in guests)
            Assert.Equal("ok", await Text(player, "InviteJoinGuild", new { targetUID = guest }));
        Assert.Equal([.. company, .. guests], await Play(4));
        Edit<KnightsGuildObject>(guildID, static guild => guild.maxMemberAmount = guild.memberAmount);
        Assert.Equal([.. company[..^1], .. guests], await Play(3));
    }

    [Fact]
    public async Task A_full_guild_of_neighbours_has_a_chair_for_somebody_new()
    {
        using TestClient gone = await Grown(), player = await Grown();
        string guildID = (await Account(gone)).guildID ?? "";
        guildID = (await gone.Call("ListInviteJoinGuild")).Read<List<InviteJoinGuildObject>>().Single().guildID;
        Assert.Equal("ok", await Text(gone, "ReplyInviteJoinGuild", new { guildID, reply = true }));
        Edit<KnightsGuildObject>(guildID, static guild => guild.maxMemberAmount = guild.memberAmount);
        await Account(player);
        Assert.Equal("[]", await Text(player, "ListInviteJoinGuild"));
        for (int day = 0; day < 4; day++)
        {
            await Pass(TimeSpan.FromDays(day == 0 ? 30 : 1), player);
            await Account(player);
        }
        Assert.Equal("ok", await Text(player, "ReplyInviteJoinGuild", new { guildID, reply = true }));
    }

    [Fact]
    public async Task Only_what_is_missing_is_taken_for_a_building()
    {
        using TestClient player = await Player(static account =>
        {
            Grow(account);
            account.items!.Add(new ObjectContainer { id = RoofTile, num = 50 });
        });
        string guildID = (await Found(player)).guildID!;
        Task<string> Give(int tiles, int gold, int building_id = LongTable) => Text(player, "HelpGuildBuild", new
        {
            building_id, resource = new[]
            {
                new { type = "item", id = RoofTile, amount = tiles }, new { type = "gold", id = 0, amount = gold },
            },
        });
        async Task<KnightsGuildBuilding> Table() =>
            (await player.Call("ListGuildBuild", new { guildID })).Read<List<KnightsGuildBuilding>>()
                .Find(static one => one.building_id == LongTable)!;

        Assert.Equal("error_BuildingNotReady", await Give(1, 0));
        Edit<KnightsGuildObject>(guildID, static guild => guild.level = 2);
        Assert.Equal("error_BadRequest", await Give(-5, 100));
        Assert.Equal("error_BadRequest", await Give(5, 0, building_id: 3));
        Assert.Equal("error_BuildingHasEnough", await Give(0, 0));
        Assert.Equal("ok", await Give(39, 0));
        Change(player, static account => account.gold = 19_999);
        Assert.Equal("error_NotEnough_gold", await Give(1, 999_999));
        Change(player, static account => account.gold = 21_000);
        Assert.Equal("ok", await Give(5, 999_999));
        UserDataObject account = await Account(player);
        Assert.Equal((10, 1000), (account.GetItemCount(RoofTile), account.gold));
        KnightsGuildBuilding table = await Table();
        Assert.Equal((2, 0), (table.lv, table.resource!.Count));
    }

    [Fact]
    public async Task The_letter_box_keeps_to_its_hours()
    {
        using TestClient player = await Grown();
        await Found(player);
        Task<TestClient.Reply> Look() => player.Call("UseGuildBuild", new { building_id = LetterBox });
        Assert.Single((await Look()).Read<List<UseGuildBuildResult>>());
        Assert.Equal("Fri May 01 2026 20:00:00 GMT+0800 (CST)", (await player.Call("GetBuildingDate"))["buildingDate500"].GetString());
        Time.Moment += TimeSpan.FromHours(19);
        await Restart();
        using TestClient again = await new TestClient(Server.Address, Server.Keys) { Secret = player.Secret, UID = player.UID }.Login();
        Assert.Equal("error_LetterBoxEmpty", await Text(again, "UseGuildBuild", new { building_id = LetterBox }));
        Time.Moment += TimeSpan.FromHours(1);
        Assert.Single((await again.Call("UseGuildBuild", new { building_id = LetterBox })).Read<List<UseGuildBuildResult>>());

        // The server's clock is wrong for a moment.
        foreach (int days in (int[])[365, -365])
        {
            await Pass(TimeSpan.FromDays(days), again);
            Assert.Single((await again.Call("UseGuildBuild", new { building_id = LetterBox })).Read<List<UseGuildBuildResult>>());
        }
    }

    [Fact]
    public async Task A_player_alone_finds_guilds_that_take_people_in()
    {
        using TestClient player = await Grown();
        await Account(player);
        List<KnightsGuildObject> all = (await player.Call("GetRecommendedGuilds", new { limit = 15 })).Read<List<KnightsGuildObject>>();
        Assert.Equal([1, 2, 4], all.Select(static guild => guild.rank));
        InviteJoinGuildObject letter = (await player.Call("ListInviteJoinGuild")).Read<List<InviteJoinGuildObject>>().Single();
        Assert.DoesNotContain(all, guild => guild.guildID == letter.guildID);
        Assert.Equal("ok", await Text(player, "ReplyInviteJoinGuild", new { letter.guildID, reply = false }));
        Time.Moment += TimeSpan.FromDays(4);
        await Account(player);
        Assert.Equal("[]", await Text(player, "ListInviteJoinGuild"));

        KnightsGuildObject asks = all.Find(static guild => guild.joinMethod == "ASK")!;
        Assert.Equal("ok", await Text(player, "RequestJoinGuild", new { asks.guildID }));
        Assert.True(string.IsNullOrEmpty((await Account(player)).guildID));
        Time.Moment += TimeSpan.FromMinutes(2);
        Assert.Equal(asks.guildID, (await Account(player)).guildID);
        Assert.Equal(5, (await player.Call("ListGuildMembers", new { limit = 15 })).Read<List<string>>().Count);
        Assert.Equal("[]", await Text(player, "ListInviteJoinGuild"));

        // Whoever needs a guild again hears of that one once more.
        Assert.Equal("ok", await Text(player, "LeaveGuild"));
        await Account(player);
        Assert.Equal(letter.guildID, (await player.Call("ListInviteJoinGuild")).Read<List<InviteJoinGuildObject>>().Single().guildID);
    }

    [Fact]
    public async Task A_month_with_neighbours_brings_level_three_and_a_better_table()
    {
        using TestClient player = await Grown();
        string guildID = (await Found(player)).guildID!;
        Time.Moment += TimeSpan.FromMinutes(2);
        await Account(player);
        List<ListGuildRequestsResult> first =
            (await player.Call("ListGuildRequests", new { limit = 15 })).Read<List<ListGuildRequestsResult>>();
        Assert.Equal(2, first.Count);
        // Nobody knocks who was last here days ago.
        Assert.All(first, one => Assert.Equal(
            Time.Moment.ToUnixTimeSeconds(), Server.Parts.Database.Do(work => work.Get<UserDataObject>(one.UID).lastAPUpdate)));
        Assert.Equal("[]", await Text(player, "ListGuildBoard", new { limit = 100 }));

        for (int day = 0; day < 30; day++)
        {
            await Pass(TimeSpan.FromDays(1), player);
            Change(player, static account => account.AP = "100");
            string[] asking = [.. (await player.Call("ListGuildRequests", new { limit = 15 })).Read<List<ListGuildRequestsResult>>()
                .Select(static one => one.UID)];
            if (asking.Length > 0)
                Assert.Null((await player.Call("ReplyRequestJoinGuild", new { targetUIDArr = asking, reply = true })).Error);
            for (int battle = 0; battle < 8; battle++)
            {
                Assert.StartsWith("{", await Text(player, "CreateStage", new { region = 6000, questID = 1, difficulty = 0 }));
                Assert.Equal("{}", (await Finish(player, 6000, 1, won: true)).Text);
            }
            int tiles = (await Account(player)).GetItemCount(RoofTile);
            await player.Call("HelpGuildBuild", new
            {
                building_id = LongTable, resource = new[]
                {
                    new { type = "item", id = RoofTile, amount = tiles }, new { type = "gold", id = 0, amount = 10_000 },
                },
            });
        }
        KnightsGuildObject guild = (await Guild(player, guildID))!;
        Assert.Equal((3, 6), (guild.level, guild.memberAmount));
        Assert.InRange((await player.Call("ListGuildBoard", new { limit = 100 })).Read<List<GuildBoardMessage>>().Count, 20, 60);
        List<KnightsGuildBuilding> yard = (await player.Call("ListGuildBuild", new { guildID })).Read<List<KnightsGuildBuilding>>();
        Assert.Equal([2, 1, 1, 0, 1], yard.Select(static building => building.lv));
        Assert.True(Array.Find(guild.achievements!, static deed => deed.id == 3)!.active);
    }
}
