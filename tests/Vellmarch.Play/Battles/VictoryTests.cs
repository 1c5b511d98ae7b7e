using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Legions;
using Vellmarch.Engine.Net;
using Vellmarch.Server.Raids;

namespace Vellmarch.Tests.Play;

/// <summary>Battles that are fought without cheats, and that the server replays before it gives any reward.</summary>
public sealed class VictoryTests : PlayTest
{
    protected override bool BelievesVictories => false;

    /// <summary>Enters the lobby with a team that can win.</summary>
    private void EnterWithHeroes()
    {
        EnterLobby(static account => account.units!.ForEach(static unit => unit.exp = 500_000));
        Player.Find("way on");
    }

    private void LetWin(Func<bool> isOver)
    {
        Player.WaitUntil("the battle", static () => SceneController.ins?.Battle.Ready.Any() == true);
        SceneController.ins!.IsAuto = true;
        while (!isOver())
        {
            Assert.True(SceneController.ins!.Battle.gameState.TurnCount < 30, "The battle does not end.");
            if (Player.Sees("skip"))
                Player.Press("skip");
            Player.Wait(0.5f);
        }
    }

    [Fact]
    public void A_battle_that_was_gone_on_with_after_a_break_counts()
    {
        EnterWithHeroes();
        MarchOn();
        LetWin(static () => SceneController.ins!.Battle.gameState.CurrentTurn == GameState.Turn.Enemy);
        StartGameAgain();
        Player.Press("begin");
        Player.Press("yes");
        LetWin(() => Player.Sees("outcome"));
        Assert.Equal("The lamps are lit", Player.TextOf("outcome"));
        Player.Press("go home");
        Player.Press("skip");
        Player.WaitUntil("the lobby knows", static () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode
            && ClientData.instance.userData!.IsQuestPass(1, 1));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_presses_twice_after_a_victory_sees_all_that_was_found(bool byKeys)
    {
        EnterWithHeroes();
        MarchOn();
        LetWin(() => Player.Sees("outcome"));
        Pointer.MoveTo(Player.Find("continue"));
        Player.WaitUntil("the result to hear", static () => !Pointer.IsResting);
        for (int i = 0; i < 3; i++)
        {
            PressAgain();
            Player.Wait(0.1f);
        }
        Assert.True(Player.Sees("outcome"));
        Assert.False(Player.Sees("hurry"));
        // Whoever has looked at it for a moment is heard.
        Player.Wait(0.65f);
        PressAgain();
        Player.WaitUntilGone("outcome");

        void PressAgain()
        {
            if (byKeys)
            {
                Keys.Tap(Key.Space);
                return;
            }
            Pointer.Press();
            Pointer.Release();
        }
    }

    [Fact]
    public void A_raid_that_was_won_counts_even_if_the_game_is_closed_before_the_server_knows()
    {
        EnterWithHeroes();
        foreach (string button in (string[])["raid", "skip", "tab Raid_open", "create", "start", "yes"])
            Player.Press(button);
        Player.WaitUntil("the raid", static () => SceneController.ins is { Input.CanOrder: true });
        SceneController raid = SceneController.ins!;
        while (!raid.Battle.HasWon)
        {
            Assert.False(raid.Battle.IsOver, "The raid is lost.");
            if (raid.Input.CanOrder)
                raid.Shared!.SendCmds(new AI(raid.Battle).Decide(raid.Battle.Ready.First(raid.Shared.IsMine)));
            Player.Wait(0.2f);
        }
        StartGameAgain();
        Player.Press("begin");
        Player.Press("continue");
        Player.Find("tab Raid_rooms");
        Assert.Equal(110, Server.Parts.Database.Do(static work => work.Get<RaidScore>(ClientData.instance.userData!.UID!).points));
    }

    [Fact]
    public void The_story_after_a_victory_is_told_once_to_whoever_closed_the_game_before_it()
    {
        EnterWithHeroes();
        MarchOn();
        LetWin(() => Player.Sees("outcome"));
        StartGameAgain();
        Player.Press("begin");
        Player.Press("skip");
        Player.WaitUntilGone("skip");
        Player.Wait(1);
        Assert.True(ClientData.instance.userData!.IsQuestPass(1, 1));

        StartGameAgain();
        Player.Press("begin");
        Player.Find("way on");
        Player.Wait(1);
        Assert.False(Player.Sees("skip"));
    }

    [Fact]
    public void A_victory_that_was_counted_while_the_line_was_cut_is_shown_with_its_story_when_the_player_is_back()
    {
        EnterWithHeroes();
        int gold = Stored.gold;
        MarchOn();
        bool isCut = false;
        Transfer.Route(new SpoiltLine(Trouble.Unheard) { IsLasting = true, Spoils = path => isCut |= path == "/CommitBattleResult" });
        LetWin(() => isCut);
        Player.Wait(1);
        Transfer.Route(new SocketsHttpHandler());
        StartGameAgain();
        Player.Press("begin");
        Assert.Equal("The lamps are lit", Player.TextOf("outcome"));
        BattleGains gains = SceneObject.Find("result")!.Get<UIBattleResult>()!.Gains;
        Assert.Equal((Stored.gold, null), (gold + gains.Gold, Stored.stageCache));
        Player.Press("go home");
        Player.Press("skip");
        Player.WaitUntil("the lobby", static () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode);
    }

    [Theory, InlineData(false, "The server does not answer"), InlineData(true, "no room left on the disk")]
    public void A_victory_that_the_server_was_not_able_to_count_is_told_again(bool isDiskFull, string reason)
    {
        if (isDiskFull)
            Directory.CreateDirectory(Path.Combine(Folders.Data, "trial.new"));
        EnterWithHeroes();
        MarchOn();
        bool fails = true, isTold = false;
        Transfer.Route(new SpoiltLine(Trouble.Failed)
        {
            IsLasting = true,
            Spoils = path =>
            {
                isTold |= path == "/CommitBattleResult";
                return fails && path == "/CommitBattleResult";
            },
        });
        LetWin(() => isTold);
        Player.Find("no");
        Assert.Contains(reason, Player.TextOf("text"));
        fails = false;
        Player.Press("yes");
        Assert.Equal("The lamps are lit", Player.TextOf("outcome"));
    }

    [Fact]
    public void A_legion_fights_by_itself_and_goes_on_after_a_break()
    {
        EnterLobby();
        ChangeAccount(static account =>
        {
            account.corpsData = [new CorpsData { id = 1, level = 12, amount = 5 }];
            account.corpsOfLegion = [new CorpsOfLegionData { formation = 1, corps = [1, 1, 1, 1, 1] }];
        });
        int gold = ClientData.instance.userData!.gold;
        LegionStage mission = new(LegionMissionType.Mission, legion: 0, mission: 11);
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(mission, 6203, 1)));
        Player.WaitUntil("the second exchange", static () => SceneController.ins?.Battle.gameState.TurnCount > 2);
        StartGameAgain();
        Player.Press("begin");
        Player.Press("yes");
        Player.WaitUntil("the end", () => Player.Sees("outcome"));
        Assert.Equal("The lamps are lit", Player.TextOf("outcome"));
        Player.Press("continue");
        Player.WaitUntil("the lobby knows", () =>
            GlobalStates.currentMode == GlobalStates.Mode.LobbyMode && ClientData.instance.userData!.gold > gold);
    }

    [Fact]
    public void The_server_sends_rain_into_a_battle_and_knows_it_again()
    {
        EnterWithHeroes();
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 6000, 1)));
        LetWin(() => Player.Sees("outcome"));
        Assert.Contains(SceneController.ins!.Battle.stageCommands, static order => order.type == StageCommand.CommandType.ServerEffects);
        Assert.Equal("The lamps are lit", Player.TextOf("outcome"));
    }

    [Fact]
    public void Every_stage_goes_alike_by_the_tables_of_the_client_and_of_the_server()
    {
        EnterWithHeroes();
        ClientBattleData own = new(ClientData.instance);
        TableData theirs = new(Path.Combine(ContentFolder, "StaticData"));
        UserDataObject account = ClientData.instance.userData!;
        List<int> team = [.. account.units!.Select(static unit => unit.id).Take(UserDataObject.TeamPlaces)];
        int fought = 0;
        foreach ((int area, QuestObject quest) in StagesTests.StagesOf(ContentFolder))
        {
            StageSettingData settings = StageSetUp.Make(theirs, quest, new StageParty { areaID = area, account = account, team = team });
            StageBattle battle = StageBattle.Begin(own, quest, Packed.Read<StageSettingData>(Packed.Write(settings)), out _);
            AI computer = new(battle);
            while (!battle.IsOver)
            {
                foreach (StageCommand order in computer.DecideNext().TakeWhile(order => battle.WhyNot(order) is null))
                    battle.Do(order);
            }
            StageBattle? seen = BattleReplay.Play(theirs, quest, settings, battle.stageCommands, TimeSpan.FromMinutes(1));
            Assert.True(seen is not null, $"The server does not follow the battle of {area}.{quest.id}.");
            Assert.Equal(Json.Write(battle.GetReport().hpList), Json.Write(seen.GetReport().hpList));
            fought++;
        }
        Assert.True(fought > 50);
    }

    [Fact]
    public void Waves_are_won_one_after_the_other()
    {
        EnterWithHeroes();
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 5201, 4)));
        foreach (int wave in (int[])[4, 5, 6])
        {
            Player.WaitUntil($"wave {wave}", () => !IsBetweenWaves && SceneController.ins?.Visit.Stage == wave);
            if (wave == 5)
                CloseGameInBattle();
            LetWin(() => IsBetweenWaves || Player.Sees("outcome"));
        }
        Assert.Equal("The lamps are lit", Player.TextOf("outcome"));
    }

    /// <param name="last">The last request that reaches the server, whose answer is lost already.</param>
    /// <param name="wave">The wave in which the player finds themselves after the game was closed.</param>
    [Theory]
    [InlineData("/ConfirmCreateStage", 4)]
    [InlineData("/CommitCQBattleResult", 5)]
    public void What_was_paid_or_won_while_the_line_was_cut_is_not_lost(string last, int wave)
    {
        const int Price = 4;
        EnterWithHeroes();
        int oil = ReadOil();
        bool isCut = false;
        Transfer.Route(new SpoiltLine(Trouble.Unheard) { IsLasting = true, Spoils = path => isCut |= path == last });
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 5201, 4)));
        if (wave > 4)
            LetWin(() => isCut);
        Player.WaitUntil("the cut", () => isCut);
        Player.Wait(1);
        isCut = false;
        Transfer.Route(new SocketsHttpHandler());
        StartGameAgain();
        Player.Press("begin");
        if (wave == 4)
            Player.Press("yes");
        Player.WaitUntil("the battle", () => SceneController.ins?.Visit.Stage == wave);
        Assert.Equal(oil - Price, ReadOil());

        int ReadOil() => (int)float.Parse(Stored.AP!, CultureInfo.InvariantCulture);
    }

    [Fact]
    public void What_won_waves_have_hidden_comes_home_though_the_line_was_cut_when_the_player_gave_up()
    {
        EnterWithHeroes();
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 5201, 4)));
        Player.WaitUntil("the first wave", static () => SceneController.ins?.Visit.Stage == 4);
        SceneController first = SceneController.ins!;
        LetWin(() => SceneController.ins != first);
        Player.WaitUntil("the second wave", static () => SceneController.ins?.Visit.Stage == 5);
        DropItem hidden = Assert.Single(Stored.stageCache!.gainedInvisibleReward!);
        int before = Held();
        Transfer.Route(new SpoiltLine(Trouble.NotSent) { IsLasting = true });
        SceneController.ins!.Ending.Retreat();
        Player.Wait(3);
        Transfer.Route(new SocketsHttpHandler());
        Player.WaitUntil("the lobby", static () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode);
        Player.Find("Found on the way");
        Assert.Equal(before + hidden.amount, Held());

        int Held() => Stored.items!.Find(item => item.id == hidden.value)?.num ?? 0;
    }

    /// <summary>Gives some orders, closes the game, and returns to the same battle.</summary>
    private void CloseGameInBattle()
    {
        LetWin(static () => SceneController.ins!.Battle.stageCommands.Count > 2);
        int orders = SceneController.ins!.Battle.stageCommands.Count;
        StartGameAgain();
        Player.Press("begin");
        Player.Press("yes");
        Player.WaitUntil("the battle", static () => SceneController.ins != null);
        Assert.True(SceneController.ins!.Battle.stageCommands.Count >= orders);
    }
}
