using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Gifts;
using Vellmarch.Client.Lobby.YardWindows;
using Vellmarch.Client.Lobby.Raids;
using Vellmarch.Engine.Net;
using Vellmarch.Session.Net;
using Vellmarch.Server.Raids;
using Vellmarch.Shared.Wire;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

/// <summary>Raids as a player meets them, with the real server. Nobody else is there, so neighbours come along.</summary>
public sealed class RaidPlayTests : PlayTest
{
    private CutLine? line;

    protected override Uri WayToServer => (line ??= new CutLine(Server.Address.Port)).Address;

    private static SceneController Stage => SceneController.ins!;

    private static int Oil => (int)ClientData.instance.userData!.GetAP();

    private int Points => Server.Parts.Database.Do(work => work.Get<RaidScore>(ClientData.instance.userData!.UID!).points);

    [Fact]
    public void A_player_alone_opens_a_raid_wins_it_with_neighbours_and_is_paid()
    {
        BeginRaid();
        Assert.Equal(4, Stage.Battle.Settings.playerData.Count);
        Win(static () => false);
        Player.Press("continue");
        Player.Find("tab Raid_rooms");
        Assert.Equal(110, Points);
        Player.Press("tab Raid_helpers");
        Player.Find("110");
    }

    [Fact]
    public void A_victory_counts_even_if_the_game_is_closed_before_the_server_knows()
    {
        BeginRaid();
        Win(static () => Stage.Battle.HasWon);
        Assert.Equal(0, Points);
        StartGameAgain();
        Player.Press("begin");
        Player.Press("continue");
        Player.Find("tab Raid_rooms");
        Assert.Equal(110, Points);
    }

    [Fact]
    public void Whoever_loses_the_line_finds_the_way_back_and_wins()
    {
        BeginRaid();
        line!.Cut();
        Player.WaitUntil("the loss of the line", static () => Stage.Shared!.IsAway);
        line.Mend();
        Player.WaitUntil("the way back", static () => !Stage.Shared!.IsAway);
        Win(static () => false);
        Player.Press("continue");
        Player.Find("tab Raid_rooms");
        Assert.Equal(110, Points);
    }

    /// <summary>Whoever counted it twice would tell the room the next time that they have heard more than they have.</summary>
    [Fact]
    public void What_the_former_line_still_brings_on_the_way_back_is_heard_once()
    {
        EnterLobby();
        int count = 0;
        List<string> marks = [];
        SocketUtil.AddAction(RoomWords.Talk, Hear);
        OpenRaid();
        (string own, string id) = (ClientData.instance.userData!.UID!, ClientData.Raids.raidCache!.roomUID);
        TaskCompletionSource mayAsk = new();
        Transfer.Route(new SpoiltLine(Trouble.Expired) { Spoils = static path => path == "/JoinRoom", Before = () => mayAsk.Task });
        Routine way = CoroutineHub.GetInstance().StartRoutine(SocketUtil.Current.ComeBack(id, count, new SocketUtil.SocketResponse()));
        Player.Patience = TimeSpan.FromMilliseconds(5);
        foreach (string mark in (string[])["1", "2", "3"])
        {
            Dictionary<string, string> said =
                new() { [RoomWords.Kind] = RoomWords.CaughtUp, ["UID"] = own, ["msg"] = "F", ["mark"] = mark };
            Assert.True(Server.Parts.Rooms.Find(id)!.Say(own, RoomWords.Talk, Json.Write(new { msg = CustomAction.ToJsonBase64(said) })));
            Thread.Sleep(100);
            Player.Step();
        }
        mayAsk.SetResult();
        Player.Patience = TimeSpan.FromSeconds(10);
        Player.WaitUntil("the way back", () => way.IsDone && marks.Count >= 3);
        Player.Wait(1);
        SocketUtil.RemoveAction(RoomWords.Talk, Hear);
        Assert.Equal(["1", "2", "3"], marks);

        void Hear(SocketUtil.SocketResponse message)
        {
            Dictionary<string, string> said =
                CustomAction.FromJsonBase64<Dictionary<string, string>>(Json.Read<Dictionary<string, string>>(message.result)!["msg"])!;
            count = said[RoomWords.Kind] == RoomWords.Begin ? 0 : count + 1;
            if (said.TryGetValue("mark", out string? mark))
                marks.Add(mark);
        }
    }

    [Fact]
    public void A_raid_that_ends_with_the_server_gives_the_oil_back()
    {
        EnterLobby();
        int before = Oil;
        OpenRaid();
        Assert.Equal(before - 15, Oil);
        RestartServer();
        Player.Find(Caption.Get("RaidEnd_cutOff", "15"));
        Player.Press("ok");
        Player.WaitUntil("the oil", () => Oil == before);
    }

    [Fact]
    public void Enter_pressed_on_and_on_burns_no_oil()
    {
        EnterLobby();
        OpenRoom();
        PressEnterOnAndOn();
        Player.Find(Caption.Get("Raid_startSome", "15", "3"));
    }

    [Fact]
    public void Whoever_closes_the_game_in_a_raid_hears_at_home_how_it_went()
    {
        BeginRaid();
        StartGameAgain();
        Player.Press("begin");
        Player.Find(Caption.Get("RaidEnd_lost"));
    }

    [Fact]
    public void A_raid_that_the_player_has_left_on_another_machine_says_so()
    {
        BeginRaid();
        CoroutineHub.GetInstance().StartRoutine(Vellmarch.Session.Net.Server.AskQuietly(new Shared.Requests.EndRaid(), new()));
        Player.Find("You have left this raid on another machine.");
    }

    [Fact]
    public void A_lost_raid_is_tried_again_for_gems()
    {
        BeginRaid();
        int gems = ClientData.instance.userData!.gem;
        Unit[] friends = [.. Stage.Battle.Units.Where(static unit => unit.Side == GameState.Turn.Player)];
        foreach (Unit friend in friends)
            friend.HP = 1;
        foreach (Unit foe in Stage.Battle.Units.Except(friends))
            foe.attack = foe.magicPower = 9999;
        PlayUntil(() => Player.Sees("try again"));
        Player.Press("try again");
        Player.Press("yes");
        Player.WaitUntil("another try", static () => Stage.Input.CanOrder);
        Assert.Equal(gems - friends.Length, ClientData.instance.userData.gem);
    }

    [Theory]
    [InlineData(Trouble.NotSent)]
    [InlineData(Trouble.Unheard)]
    public void Requests_that_are_lost_on_the_way_cost_and_bring_everything_once(Trouble trouble)
    {
        EnterLobby();
        int points = (int)ClientData.instance.userData!.GetAP();
        SpoiltLine line = new(trouble);
        Transfer.Route(line);
        OpenRaid();
        Assert.Equal(points - 15, (int)ClientData.instance.userData.GetAP());
        Win(static () => false);
        Player.Press("continue");
        Player.Find("tab Raid_rooms");
        Assert.Equal((110, points - 15), (Points, (int)ClientData.instance.userData!.GetAP()));
        Assert.Superset(
            new HashSet<string> { "/CreateRoom", "/StartStage", "/CreateStage", "/ConfirmCreateStage", "/CommitBattleResult" },
                line.Spoilt);
    }

    [Fact]
    public void Nobody_leaves_the_room_by_accident()
    {
        EnterLobby();
        OpenRoom();
        // The last one is that of a player who has waited enough for something that the room shows.
        foreach (Action way in (Action[])
            [() => Player.Tap(Key.Escape), () => Player.Press("letters"), UIFrameManager.StepBack, GoToWardrobe])
        {
            way();
            Player.Find("Leave the room?");
            Player.Press("no");
            Player.WaitUntilGone("Leave the room?");
            Assert.True(UIFrameManager.IsOpen<RaidWaitingPage>());
        }
        Player.Press("letters");
        Player.Press("yes");
        Player.WaitUntil("the letters", static () => UIFrameManager.IsOpen<GiftContentPage>());
        Assert.False(UIFrameManager.IsOpen<RaidWaitingPage>());

        void GoToWardrobe()
        {
            Player.Press("profile");
            Player.Press("look");
        }
    }

    [Fact]
    public void Whoever_loses_the_line_in_the_waiting_room_comes_back_and_begins()
    {
        EnterLobby();
        OpenRoom();
        Player.Press("start");
        line!.Cut();
        Player.Press("yes");
        Player.Find(Caption.Get("Raid_comingBack"));
        Player.Wait(10);
        line.Mend();
        Player.WaitUntil("the battle", static () => SceneController.ins is { Input.CanOrder: true });
    }

    [Fact]
    public void Whoever_searches_the_number_of_a_room_enters_that_one()
    {
        EnterLobby();
        Reply<List<RoomObject>> rooms = new();
        Finish(Vellmarch.Session.Net.Server.AskQuietly(new Vellmarch.Shared.Requests.ListRooms { areaID = 7001, questID = 3 }, rooms));
        string friends = rooms.Value![0].roomUID, number = friends[RaidCard.RoomPrefix.Length..];
        Player.Press("raid");
        Player.Press("skip");
        Player.Find("host");
        Player.Write("search", number);
        Player.Find("Not here. Enter looks for a room's number on all hills.");
        // Any other room is joined all the same.
        Player.Press("join");
        Leave();
        Player.Press("search");
        Player.Tap(Key.Enter);
        Player.Find($"room {number}");
        // The others would wait for somebody without oil.
        Give(static account => account.AP = "3");
        Player.Press("join");
        Player.Find("points");
        Player.Tap(Key.Escape);
        Player.WaitUntilGone("points");
        Give(static account => account.AP = "50");
        Player.Press("join");
        Player.Find("place 1");
        Assert.Equal(friends, ClientData.Raids.raidCache?.roomUID);
        Leave();

        void Leave()
        {
            Player.Find("place 1");
            Player.Press("back");
            Player.Press("yes");
            Player.WaitUntilGone("place 1");
        }
    }

    [Fact]
    public void What_a_hill_brings_is_shown_with_hired_help_even_if_the_first_question_is_lost()
    {
        const int CrumbCounter = 1;
        EnterLobby();
        Server.Parts.Database.Do(static work => work.Get<RaidBuffs>(ClientData.instance.userData!.UID!).active =
            [new RaidBuff { id = CrumbCounter, endTime = DateTime.UtcNow.AddDays(1) }]);
        Transfer.Route(new SpoiltLine(Trouble.NotSent) { Spoils = static path => path == "/GetRaidData" });
        Player.Press("raid");
        Player.Press("skip");
        Player.WaitUntil("the points", static () => RaidHill.Now.TrueForAll(static hill => hill.Points > 0));
        Player.WaitUntil("the help", static () => RaidHill.Now.TrueForAll(static hill => hill.PointsFor(isHost: false) > hill.Points));
    }

    [Fact]
    public void The_hosts_keep_their_faces_while_the_list_of_rooms_follows_the_server()
    {
        EnterLobby();
        Player.Press("raid");
        Player.Press("skip");
        Player.WaitUntil("the face", () => FaceOfHost() is not null);
        for (float seconds = 0; seconds < 25; seconds += Player.Frame)
        {
            Player.Step();
            Assert.NotNull(FaceOfHost());
        }

        Texture? FaceOfHost() => ((PortraitCard)Player.Find("host")).Portrait;
    }

    [Fact]
    public void The_older_lobby_has_a_window_with_the_same_rooms()
    {
        EnterLobby();
        UIFrameManager.Open<RaidPanel>();
        Player.Press("create");
        Player.Find("members");
        Player.Press("start");
        Player.Press("yes");
        Player.WaitUntil("the battle", static () => SceneController.ins is { Input.CanOrder: true });
    }

    public override void Dispose()
    {
        line?.Dispose();
        base.Dispose();
    }

    private void BeginRaid()
    {
        EnterLobby();
        // A raid that begins in the second in which the server was started counts as cut off by its end.
        ServerClock.More += TimeSpan.FromSeconds(1);
        OpenRaid();
    }

    private void OpenRaid()
    {
        OpenRoom();
        Player.Press("start");
        Player.Press("yes");
        Player.WaitUntil("the battle", static () => SceneController.ins is { Input.CanOrder: true });
    }

    private void OpenRoom()
    {
        Player.Press("raid");
        // The scene of the hill that sits up.
        Player.Press("skip");
        Player.Press("tab Raid_open");
        Player.Press("create");
        Player.Find("place 1");
    }

    /// <summary>Leaves the enemies hardly any health, and lets the neighbours do the rest.</summary>
    private void Win(Func<bool> isEnough)
    {
        foreach (Unit foe in Stage.Battle.Units.Where(static unit => unit.Side == GameState.Turn.Enemy))
            (foe.HP, foe.attack, foe.magicPower) = (1, 0, 0);
        PlayUntil(() => isEnough() || Player.Sees("continue"));
    }

    private void PlayUntil(Func<bool> isEnough)
    {
        for (float seconds = 0; !isEnough(); seconds += 0.2f)
        {
            Assert.True(seconds < 300, "The battle does not end.");
            if (Stage.Input.CanOrder)
            {
                Player.Press("end turn");
                Player.Press("yes");
            }
            Player.Wait(0.2f);
        }
    }
}
