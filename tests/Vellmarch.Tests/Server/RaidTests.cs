using System.Text;
using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Server.Rooms;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Wire;
using Vellmarch.Tests.Client.Battle;
using RaidScore = Vellmarch.Server.Raids.RaidScore;

namespace Vellmarch.Tests.Server;

/// <summary>Raids from the room to the reward, as the server keeps them.</summary>
public sealed class RaidTests : FoughtWorld
{
    private const int Area = 7001, Raid = 1, Latch = 2000, HillCrumb = 75;

    private readonly Dictionary<string, Line> lines = [];

    private sealed class Line : IRoomLine
    {
        public List<string> Heard { get; } = [];

        public void Push(string action, string message) => Heard.Add(action);

        public void Close() => Heard.Add("closed");
    }

    private static void Supply(UserDataObject account)
    {
        Grow(account);
        (account.gem, account.AP) = (100, "50");
    }

    private Room RoomOf(RoomObject room) => Server.Parts.Rooms.Find(room.roomUID)!;

    private void Enter(RoomObject room, TestClient who) =>
        Assert.Equal(who.UID, RoomOf(room).Enter(room.wait[who.UID].roomPass, lines[who.UID] = new Line()));

    private async Task<RoomObject> Open(TestClient host)
    {
        RoomObject room = (await host.Call("CreateRoom", new { questID = Raid, areaID = Area, description = "Bring soup" }))
            .Read<RoomObject>();
        Enter(room, host);
        return room;
    }

    private async Task Join(RoomObject room, TestClient guest) =>
        Enter((await guest.Call("JoinRoom", new { room.roomUID })).Read<RoomObject>(), guest);

    private static async Task<(string, string)> Start(TestClient host, RoomObject room, bool withNeighbours = true)
    {
        TestClient.Reply reply = await host.Call("StartStage", new { room.roomUID, withNeighbours });
        return reply.Error is { } refused ? ("", refused) : reply.Read<RaidStart>() is var start ? (start.UID, start.msg) : default;
    }

    private bool Say(RoomObject room, TestClient who, string word, string text = "", int at = 0)
    {
        string packed = Json.Write(new { __DefinedType = word, who.UID, at = $"{at}", msg = text });
        return RoomOf(room).Say(who.UID, "talk", Json.Write(new { msg = Convert.ToBase64String(Encoding.UTF8.GetBytes(packed)) }));
    }

    /// <summary>Fights a raid to its end: the players tell the room what they order, and the computer leads all others.</summary>
    /// <param name="areIdle">Whether the players only end their turns.</param>
    private StageBattle FightTogether(RoomObject room, StageBattle battle, TestClient[] players, bool areIdle = false)
    {
        AI computer = new(battle);
        while (!battle.IsOver)
        {
            Unit? next = battle.Ready.FirstOrDefault(unit => Array.Exists(players, player => player.UID == unit.ownerUID));
            List<StageCommand> orders = next is null ? computer.DecideNext()
                : areIdle ? [StageCommand.BakeActivatedCommand(next.initIdx, battle.gameState.TurnCount)]
                : computer.Decide(next);
            if (next is not null)
            {
                int at = battle.stageCommands.Count;
                TestClient player = Array.Find(players, player => player.UID == next.ownerUID)!;
                Assert.True(Say(room, player, "_cmd", "_CMd_" + Json.Write(new { at, from = player.UID, cmds = orders }), at));
            }
            foreach (StageCommand order in orders.TakeWhile(order => battle.WhyNot(order) is null))
                battle.Do(order);
        }
        return battle;
    }

    private static Task<TestClient.Reply> OpenStage(TestClient who, RoomObject room) =>
        who.Call("CreateStage", new { region = Area, questID = Raid, difficulty = 0, room.roomUID });

    /// <summary>Lets players lose a raid. The first one is its host.</summary>
    private async Task<(RoomObject Room, StageCache Stage, StageBattle Battle)> Lose(params TestClient[] players)
    {
        for (int raids = 0; ; raids++)
        {
            Assert.True(raids < 20, "Neighbours win every raid alone.");
            RoomObject room = await Open(players[0]);
            foreach (TestClient guest in players[1..])
                await Join(room, guest);
            await Start(players[0], room);
            Assert.True(Say(room, players[0], "startStage"));
            StageCache? stage = null;
            foreach (TestClient player in players)
            {
                stage = (await OpenStage(player, room)).Read<StageCache>();
                Assert.Equal("ok", (await player.Call("ConfirmCreateStage")).Text);
            }
            StageBattle battle = FightTogether(room, Begin(stage!), players, areIdle: true);
            // Now and then the neighbours win alone.
            if (!battle.HasWon)
                return (room, stage!, battle);
        }
    }

    [Fact]
    public async Task Two_players_and_two_neighbours_fight_the_same_battle_and_each_is_paid()
    {
        using TestClient host = await Player(Supply), guest = await Player(Supply);
        Assert.Equal("", (await guest.Call("BuyRaidBuff", new { buffID = 1, buffNum = 2 })).Read<RaidBuffsBought>().msg);
        RoomObject room = await Open(host);
        await Join(room, guest);
        Assert.False(Say(room, host, "startStage"));
        Assert.Equal(("", "RaidMemberNotEnough"), await Start(host, room, withNeighbours: false));
        Assert.Equal(("", "error_RoomGone"), await Start(guest, room));
        Assert.Equal(("", ""), await Start(host, room));
        Assert.Equal("", (await guest.Call("UseRoomUnit", new { unitID = Latch, room.roomUID })).Text);
        Assert.False(Say(room, host, "startStage"));

        Assert.Equal(("", ""), await Start(host, room));
        Assert.Equal("error_BadRequest", (await OpenStage(host, room)).Text);
        Assert.Equal("error_StageNotOpen", (await OpenStage(host, new RoomObject())).Text);
        Assert.True(Say(room, host, "startStage"));
        StageCache stage = (await OpenStage(host, room)).Read<StageCache>(), same = (await OpenStage(guest, room)).Read<StageCache>();
        Assert.Equal(stage.setup, same.setup);
        Assert.Equal((5, 6, 110, 120), (stage.reward![0].amount, same.reward![0].amount, stage.raidPoint, same.raidPoint));
        StageSettingData settings = Packed.Read<StageSettingData>(stage.setup!);
        Assert.Equal(4, settings.playerData.Count);
        Assert.Equal(Latch, settings.units.Find(unit => unit.ownerUID == guest.UID)!.ID);

        foreach (TestClient player in (TestClient[])[host, guest])
            Assert.Equal("ok", (await player.Call("ConfirmCreateStage")).Text);
        // A victory that nobody has fought in the room is none, however possible it is.
        Assert.True(Fight(stage).HasWon);
        Assert.Equal(NotWon, await Report(host, stage, Fight(stage).stageCommands));
        StageBattle battle = FightTogether(room, Begin(stage), [host, guest]);
        Assert.True(battle.HasWon);
        foreach (TestClient player in (TestClient[])[host, guest])
            Assert.Equal("{}", await Report(player, stage, battle.stageCommands));
        // A chest may hold three more.
        Assert.True((await Account(guest)).items!.Where(static item => item.id == HillCrumb).Sum(static item => item.num) is 6 or 9);
        RaidPoint first = (await host.Call("GetRaidRank")).Read<RaidPoint>(), second = (await guest.Call("GetRaidRank")).Read<RaidPoint>();
        Assert.Equal((110, 120), (first.point, second.point));
        Assert.True(first.rank > second.rank);

        // The same battle pays nobody twice.
        Assert.Equal("error_RoomGone", (await OpenStage(host, room)).Text);
    }

    [Fact]
    public async Task The_ranking_begins_anew_every_month()
    {
        using TestClient first = await Player(Supply), late = await Player(Supply);
        async Task<(int, int)> Win(TestClient who, int points)
        {
            Server.Parts.Database.Do(work =>
            {
                work.Get<RaidScore>(who.UID).Add($"{Time.Moment:yyyy-MM}", points);
                return true;
            });
            RaidPoint standing = await who.Ask(new GetRaidRank());
            return (standing.point, standing.rank);
        }
        Assert.Equal((90_000, 1), await Win(first, 90_000));
        await Pass(TimeSpan.FromDays(31), first, late);
        Assert.Equal((9000, 1), await Win(late, 9000));
        Assert.Equal((10, 22), await Win(first, 10));

        // The month has not ended: the server's clock was wrong for a while.
        await Pass(TimeSpan.FromDays(-31), first, late);
        Assert.Equal((90_005, 1), await Win(first, 5));
    }

    [Fact]
    public async Task Who_is_not_in_a_room_keeps_no_raid_from_beginning()
    {
        using TestClient host = await Player(Supply), stranger = await Player(Supply);
        RoomObject room = await Open(host);
        Assert.Equal(("", ""), await Start(host, room));
        Assert.Equal("error_RoomGone", (await stranger.Call("UseRoomUnit", new { unitID = Latch, room.roomUID })).Text);
        Assert.True(Say(room, host, "startStage"));
    }

    [Fact]
    public async Task Rooms_are_reached_through_whatever_stands_in_front_of_the_server()
    {
        using TestClient host = await Player(Supply);
        host.Headers.Add("X-Forwarded-Proto", "https");
        host.Headers.Add("X-Forwarded-Host", "hills.example");
        RoomObject room = await Open(host);
        Assert.Equal(("hills.example", 443), (room.address, room.port));
    }

    [Theory]
    [InlineData("Some words get lost")]
    [InlineData("One loses the line")]
    [InlineData("One is killed")]
    public async Task Four_machines_fight_the_battle_that_the_server_has_prepared_and_all_who_stay_are_paid(string trouble)
    {
        float now = 0;
        Random luck = new(3);
        List<TestClient> players = [];
        for (int i = 0; i < RaidRules.MostMembers; i++)
            players.Add(await Player(account =>
            {
                Supply(account);
                account.units!.ForEach(unit => unit.exp = 100_000 * (players.Count + 2));
            }));
        RoomObject about = (await players[0].Call("CreateRoom", new { questID = Raid, areaID = Area })).Read<RoomObject>();
        RoomWithoutWires room = new(() => now, RoomOf(about))
        {
            Delay = () => luck.NextSingle() / 2,
        };
        if (trouble == "Some words get lost")
            room.Copies = () => luck.Next(20) switch { 0 => 0, 1 => 2, _ => 1 };
        foreach (TestClient player in players)
        {
            await player.Ask(new JoinRoom { roomUID = about.roomUID });
            room.Enter(player.UID);
        }
        Assert.Equal(("", ""), await Start(players[0], about, withNeighbours: false));
        room.Start();

        Dictionary<string, StageCache> stages = [];
        List<RaidMachine> machines = players.ConvertAll(
            player => new RaidMachine(room.LineOf(player.UID), room.Describe(player.UID), () => now, luck));
        foreach ((TestClient player, RaidMachine machine) in players.Zip(machines))
        {
            StageCache stage = stages[player.UID] = (await OpenStage(player, about)).Read<StageCache>();
            Assert.Equal("ok", (await player.Call("ConfirmCreateStage")).Text);
            machine.Shared.Begin(Begin(stage));
        }
        RaidMachine unlucky = machines[2];
        IEnumerable<RaidMachine> present = machines.Where(static machine => !machine.IsFrozen);
        for (int frame = 0; !present.All(static machine => machine.IsAtEnd); frame++)
        {
            Assert.True(now < 6000, "The battle does not end.");
            if (frame == 100 && trouble == "One loses the line")
                room.LineOf(unlucky.Player).Lose(15);
            unlucky.IsFrozen |= frame == 100 && trouble == "One is killed";
            room.Deliver();
            foreach (RaidMachine machine in present)
                machine.Step();
            now += 0.1f;
            Time.Moment += TimeSpan.FromSeconds(0.1);
        }
        Assert.Single(present.Select(static machine => Json.Write(machine.Shared.Battle.Save())).Distinct());
        Assert.Equal(trouble == "One is killed", machines[0].Shared.Battle.HasLeft(unlucky.Player));
        foreach ((TestClient player, RaidMachine machine) in players.Zip(machines))
        {
            string answer = await Report(player, stages[player.UID], machines[0].Shared.Battle.stageCommands);
            Assert.Equal(machine.IsFrozen ? NotWon : "{}", answer);
        }
    }

    [Fact]
    public async Task A_victory_counts_when_all_have_gone_days_later_and_when_the_server_has_started_again()
    {
        using TestClient player = await Player(Supply);
        async Task<(RoomObject, StageCache)> Depart()
        {
            RoomObject room = await Open(player);
            await Start(player, room);
            Assert.True(Say(room, player, "startStage"));
            StageCache stage = (await OpenStage(player, room)).Read<StageCache>();
            Assert.Equal("ok", (await player.Call("ConfirmCreateStage")).Text);
            return (room, stage);
        }

        (RoomObject first, StageCache stage) = await Depart();
        StageBattle battle = FightTogether(first, Begin(stage), [player]);
        Assert.True(battle.HasWon);
        RoomOf(first).Leave(player.UID, lines[player.UID]);
        Time.Moment += TimeSpan.FromMinutes(10);
        Server.Parts.Rooms.Open("another", Area, Raid, "");
        // The disk was full, so that the accounts have kept nothing of the first report.
        RoomOf(first).Finish(player.UID);
        Assert.Equal("{}", await Report(player, stage, battle.stageCommands));
        Server.Parts.Rooms.Open("a third", Area, Raid, "");
        Assert.Null(Server.Parts.Rooms.Find(first.roomUID));

        (RoomObject second, stage) = await Depart();
        battle = FightTogether(second, Begin(stage), [player]);
        RoomOf(second).Leave(player.UID, lines[player.UID]);
        await Pass(TimeSpan.FromDays(4), player);
        Server.Parts.Rooms.Open("a fourth", Area, Raid, "");
        Assert.Null(Server.Parts.Rooms.Find(second.roomUID));
        Assert.Equal("{}", await Report(player, stage, battle.stageCommands));

        (RoomObject third, stage) = await Depart();
        battle = FightTogether(third, Begin(stage), [player]);
        await Restart();
        using TestClient later = Client();
        (later.UID, later.TransferID) = (player.UID, player.TransferID);
        Assert.Equal("{}", await Report(later, stage, battle.stageCommands));
    }

    [Fact]
    public async Task Who_cannot_go_is_named_before_anybody_pays()
    {
        using TestClient host = await Player(Supply), guest = await Player(Supply), late = await Player(Supply);
        RoomObject room = await Open(host);
        await Join(room, guest);
        Change(guest, static account => (account.AP, account.lastAPUpdate) = ("3", long.MaxValue / 2));
        Assert.Equal((guest.UID, "not_enough_ap"), await Start(host, room));
        Change(guest, static account => account.AP = "50");
        Change(guest, static account => account.units!.ForEach(static unit => unit.expedition = true));
        (string who, string why) = await Start(host, room);
        Assert.Equal(guest.UID, who);
        Assert.Contains("is on an errand", why);
        Assert.Equal("error_NobodyAtHome", (await guest.Call("JoinRoom", new { room.roomUID })).Text);
        Change(guest, static account => account.units!.ForEach(static unit => unit.expedition = false));
        Change(late, static account => (account.AP, account.lastAPUpdate) = ("3", long.MaxValue / 2));
        Assert.Equal("not_enough_ap", (await late.Call("JoinRoom", new { room.roomUID })).Text);
        Change(late, static account => account.AP = "50");
        RoomObject invited = (await late.Call("JoinRoom", new { room.roomUID })).Read<RoomObject>();
        Assert.Equal(("", ""), await Start(host, room));
        Assert.True(Say(room, host, "startStage"));
        Assert.Null(RoomOf(room).Enter(invited.wait[late.UID].roomPass, new Line()));
        Assert.Equal("error_RoomGone", (await OpenStage(late, room)).Text);
        Assert.Equal("50", (await Account(guest)).AP);
    }

    [Fact]
    public async Task The_first_of_the_company_who_is_at_home_comes_along()
    {
        using TestClient host = await Player(Supply), guest = await Player(Supply);
        RoomObject room = await Open(host);
        int[] company = [.. (await Account(guest)).team!["t0"]!];
        Change(guest, account => account.GetUnitObjByID(company[0])!.expedition = true);
        await Join(room, guest);
        Assert.Equal(company[1], await Chosen());
        Change(guest, account => account.units!.RemoveAll(unit => unit.id == company[1]));
        Assert.Equal(("", ""), await Start(host, room));
        Assert.Equal(company[2], await Chosen());

        async Task<int> Chosen() => (await host.Call("GetRoom", new { room.roomUID })).Read<RoomObject>().usedUnits[guest.UID];
    }

    [Fact]
    public async Task Every_member_must_have_unlocked_the_raid()
    {
        Server.Parts.Tables.Areas.Find(static area => area.groupId == Area)!.prevQuests = [1];
        static void Advance(UserDataObject account) => account.questProgress = new() { ["1"] = 99 };
        using TestClient host = await Player(Supply), guest = await Player(Supply);
        Change(host, Advance);
        RoomObject room = await Open(host);
        Assert.Equal("error_StageNotOpen", (await guest.Call("JoinRoom", new { room.roomUID })).Error);
        Change(guest, Advance);
        await Join(room, guest);
        Change(guest, static account => account.questProgress!.Clear());
        Assert.Equal((guest.UID, "error_StageNotOpen"), await Start(host, room));
    }

    [Fact]
    public async Task Another_try_is_paid_once_by_the_host_and_counts_for_all()
    {
        using TestClient host = await Player(Supply), guest = await Player(Supply);
        (RoomObject room, StageCache stage, StageBattle battle) = await Lose(host, guest);
        Task<TestClient.Reply> Pay(TestClient who, int number) =>
            who.Call("ContinueRaid", new { room.roomUID, continueNum = number });
        async Task<ContinueRaidResult> Again(TestClient who, int number) => (await Pay(who, number)).Read<ContinueRaidResult>();
        int end = battle.stageCommands.Count;
        Assert.Equal("error_RoomGone", (await Pay(guest, 1)).Error);
        Assert.False(Say(room, host, "_REtrY", "1", at: end));
        Assert.Equal(96, (await Again(host, 1)).gem);
        Assert.True(Say(room, host, "_REtrY", "1", at: end));
        Assert.True(Say(room, host, "_REtrY", "1", at: end));
        Assert.False(Say(room, host, "_REtrY", "1", at: end + 2));

        battle.Do(new StageCommand { type = StageCommand.CommandType.Retry });
        FightTogether(room, battle, [host, guest]);
        Assert.True(battle.HasWon);

        // The host has paid for the next try already, and leaves.
        RoomOf(room).Leave(host.UID, lines[host.UID]);
        Assert.Equal((100, 1), ((await Again(guest, 1)).gem, (await Again(guest, 1)).roomData!.continueNum));
        Assert.Equal("{}", await Report(guest, stage, battle.stageCommands));
    }

    [Fact]
    public async Task Another_try_that_is_ordered_like_an_attack_is_none()
    {
        using TestClient host = await Player(Supply);
        (RoomObject room, StageCache stage, StageBattle battle) = await Lose(host);
        StageCommand again = new() { type = StageCommand.CommandType.Retry };
        int at = battle.stageCommands.Count;
        Say(room, host, "_cmd", "_CMd_" + Json.Write(new { at, from = host.UID, cmds = (StageCommand[])[again] }), at);
        battle.Do(again);
        Assert.True(FightTogether(room, battle, [host]).HasWon);
        Assert.Equal(NotWon, await Report(host, stage, battle.stageCommands));
    }

    [Fact]
    public async Task Who_had_to_leave_a_raid_hears_how_it_ends_and_has_the_oil_back_if_the_server_ended_it()
    {
        using TestClient host = await Player(Supply), guest = await Player(Supply);
        Time.Moment += TimeSpan.FromSeconds(1);
        RoomObject room = await Open(host);
        await Join(room, guest);
        await Start(host, room);
        Assert.True(Say(room, host, "startStage"));
        StageCache stage = (await OpenStage(host, room)).Read<StageCache>();
        await OpenStage(guest, room);
        foreach (TestClient player in (TestClient[])[host, guest])
            Assert.Equal("ok", (await player.Call("ConfirmCreateStage")).Text);

        // The line breaks; the place is kept until the game says that it does not come back.
        RoomOf(room).Leave(guest.UID, lines[guest.UID], isLost: true);
        Assert.Equal([host.UID, guest.UID], RoomOf(room).Describe(host.UID, "x:1").sequence);
        Assert.Equal(RaidEnd.GoesOn, (await guest.Call("EndRaid")).Read<RaidEnd>().outcome);
        Assert.Equal("error_RaidWentOn", (await guest.Call("JoinRoom", new { room.roomUID })).Error);
        Assert.Equal("", (await guest.Call("EndRaid")).Read<RaidEnd>().outcome);
        StageBattle battle = Begin(stage);
        battle.Do(StageCommand.BakeLeaveCommand(battle.Settings.playerData.FindIndex(one => one.UID == guest.UID), 1));
        FightTogether(room, battle, [host]);
        Assert.Equal("{}", await Report(host, stage, battle.stageCommands));
        RaidEnd news = News(await Account(guest));
        Assert.Equal((RaidEnd.Won, Area, Raid), (news.outcome, news.areaID, news.questID));

        string? oil = (await Account(guest)).AP;
        RoomObject second = await Open(guest);
        await Start(guest, second);
        Assert.True(Say(second, guest, "startStage"));
        int cost = (await OpenStage(guest, second)).Read<StageCache>().cost;
        Assert.Equal("ok", (await guest.Call("ConfirmCreateStage")).Text);
        Assert.NotEqual(oil, (await Account(guest)).AP);
        RoomOf(second).Leave(guest.UID, lines[guest.UID]);
        Server.Parts.Database.Do(work => work.Get<Vellmarch.Server.Stages.OpenStage>(guest.UID).begun = 1);
        RaidEnd end = (await guest.Call("EndRaid")).Read<RaidEnd>();
        Assert.Equal((RaidEnd.CutOff, cost, oil), (end.outcome, end.oil, (await Account(guest)).AP));

        // Also if the others fought on until then, in two raids.
        int left = (await Account(guest)).GetAP();
        LetWait(Server.Parts.NoteUptime().Seconds);
        LetWait(Server.Parts.NoteUptime().Seconds);
        UserDataObject told = await Account(guest);
        Assert.Equal((RaidEnd.CutOff, cost, left + 2 * cost), (News(told).outcome, News(told).oil, told.GetAP()));
        Assert.Equal(told.GetAP(), (await Account(guest)).GetAP());

        // They may also have left, without a word about the end.
        LetWait(Server.Parts.NoteUptime().Seconds + 1);
        await Pass(TimeSpan.FromDays(4), guest);
        Assert.Equal((RaidEnd.Lost, 0), (News(await Account(guest)).outcome, News(await Account(guest)).oil));

        void LetWait(long begun) => Server.Parts.Database.Do(work =>
        {
            work.Get<Vellmarch.Server.Stages.OpenStage>(guest.UID).leftRaids.Add(new() { begun = begun, oil = cost });
            return true;
        });

        static RaidEnd News(UserDataObject account) =>
            Json.Read<RaidEnd>(account.eventQueue!.Last(static entry => entry.type == RaidEnd.News).param!)!;
    }

    [Theory]
    [InlineData(60, RaidEnd.GoesOn)]
    [InlineData(90, RaidEnd.CutOff)]
    public async Task Who_had_to_leave_a_raid_since_the_servers_machine_slept_has_the_oil_back(int asleep, string outcome)
    {
        using TestClient host = await Player(Supply), guest = await Player(Supply);
        int oil = (await Account(guest)).GetAP();
        Time.Moment += TimeSpan.FromSeconds(1);
        RoomObject room = await Open(host);
        await Join(room, guest);
        await Start(host, room);
        Assert.True(Say(room, host, "startStage"));
        int cost = (await OpenStage(guest, room)).Read<StageCache>().cost;
        Assert.Equal("ok", (await guest.Call("ConfirmCreateStage")).Text);
        await Pass(TimeSpan.FromSeconds(asleep), guest);
        Assert.Equal(outcome, (await guest.Call("EndRaid")).Read<RaidEnd>().outcome);
        Assert.Equal(outcome == RaidEnd.CutOff ? oil : oil - cost, (await Account(guest)).GetAP());
    }

    [Fact]
    public async Task Neighbours_wait_in_rooms_and_leave_the_decisions_to_the_first_who_comes()
    {
        using TestClient player = await Player(Supply);
        Task<List<RoomObject>> List(int areaID, int questID) => player.Call("ListRooms", new { areaID, questID })
            .ContinueWith(static reply => reply.Result.Read<List<RoomObject>>(), TaskScheduler.Default);
        Assert.Empty(await List(1, 1));
        List<RoomObject> rooms = await List(Area, Raid);
        Assert.Equal(2, rooms.Count);
        Assert.All(rooms, static room => Assert.NotEqual("", room.description));
        await Join(rooms[1], player);
        RoomObject joined = RoomOf(rooms[1]).Describe(player.UID, "x:1");
        Assert.Equal((player.UID, 2), (joined.hostID, joined.usedUnits.Count));
        Assert.Equal(("", ""), await Start(player, joined));
        RoomOf(joined).Leave(player.UID, lines[player.UID]);
        Assert.Null(Server.Parts.Rooms.Find(joined.roomUID));
        Assert.Equal(2, (await List(Area, Raid)).DistinctBy(static room => room.description).Count());
        Time.Moment += TimeSpan.FromHours(2);
        Assert.DoesNotContain(Server.Parts.Rooms.All, room => room.Id == rooms[0].roomUID);
    }

    [Fact]
    public async Task Whoever_enters_any_room_meets_a_player_who_waits_and_no_neighbour_who_came_later()
    {
        using TestClient host = await Player(Supply), guest = await Player(Supply);
        RoomObject room = await Open(host);
        Time.Moment += TimeSpan.FromSeconds(1);
        List<RoomObject> rooms = (await guest.Call("ListRooms", new { areaID = Area, questID = Raid })).Read<List<RoomObject>>();
        // Games enter the last room that has a free place.
        Assert.Equal((2, room.roomUID), (rooms.Count, rooms[^1].roomUID));
    }
}
