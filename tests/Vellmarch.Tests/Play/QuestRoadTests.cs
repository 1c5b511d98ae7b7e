using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Net;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Tests.Play;

/// <summary>The whole road from the home page through every kind of quest to its reward and back, also when the line is bad.</summary>
public class QuestRoadTests : PlayTest
{
    private const int Errand = 1, Stranger = 2001;

    /// <summary>A clock that can be put forward. It begins during a festival.</summary>
    private sealed class FestivalClock : TimeProvider
    {
        private readonly TimeSpan ahead = new DateTimeOffset(2027, 2, 10, 12, 0, 0, TimeSpan.Zero) - System.GetUtcNow();

        public TimeSpan More { get; set; }

        public override DateTimeOffset GetUtcNow() => System.GetUtcNow() + ahead + More;
    }

    private readonly FestivalClock clock = new();

    protected override TimeProvider ServerClock => clock;

    private UserDataObject Stored => Server.Parts.Database.Do(work => work.Get<UserDataObject>(ClientData.instance.LocalDataCache!.seqID));

    [Fact]
    public void Every_kind_of_quest_leads_from_the_home_page_to_its_reward_and_back()
    {
        EnterWith(static account =>
        {
            account.units!.Add(new UnitObject { id = Stranger });
            (account.questProgress, account.questComplete) = (new() { ["1"] = 6 }, new() { ["1"] = [6, 1, 1, 1, 1, 1, 1] });
        });
        (int Tab, int Area, int Stage, int Difficulty)[] kinds = [(0, 2, 1, 0), (0, 1, 1, 1), (0, 1, 2, 2), (1, 2000, 1, 0), (2, 5002, 1, 0), (5, 5201, 4, 0)];
        foreach ((int tab, int area, int stage, int difficulty) in kinds)
        {
            int gold = Stored.gold;
            ChooseStage(tab, area, stage, difficulty);
            Player.Press("to battle");
            WinAndGoHome();
            Assert.True(Stored.QuestPassed(area, stage, difficulty), $"{area}-{stage} does not count.");
            Assert.True(Stored.gold > gold);
            Player.Press("home");
            Player.Find("march on");
        }

        Player.Press("quest");
        Player.Press("errands");
        Player.Press($"send {Errand}");
        Player.Press("choose for me");
        Player.Press("send out");
        Player.Find("rest");
        clock.More = TimeSpan.FromMinutes(30);
        StartGameAgain();
        Player.Press("begin");
        Player.Press("quest");
        Player.Press("errands");
        Player.Press($"send {Errand}");
        Player.Press("ok");
        Player.WaitUntil("the party to come home", static () => !ClientData.instance.GetUnit(Stranger)!.expedition);
    }

    [Fact]
    public void The_window_for_the_older_lobby_leads_into_the_same_battle()
    {
        EnterLobby();
        UIFrameManager.GetOrAddPage<QuestPanel>()!.openMainQuest();
        Player.Press("chapter 1");
        Player.Press("quest 1");
        Player.Press("go");
        WinBattle();
        Assert.True(Stored.QuestPassed(1, 1, 0));
    }

    [Theory]
    [InlineData(Trouble.NotSent)]
    [InlineData(Trouble.Refused)]
    [InlineData(Trouble.Unheard)]
    [InlineData(Trouble.Garbled)]
    [InlineData(Trouble.Halved)]
    [InlineData(Trouble.Empty)]
    public void Whatever_happens_to_each_request_on_the_road_it_is_paid_once_and_rewarded_once(Trouble trouble)
    {
        EnterWith(static _ => { });
        SpoiltLine line = new(trouble);
        Transfer.Route(line);
        WalkOnce(static () => { });
        Assert.Contains("/CreateStage", line.Spoilt);
        Assert.Contains("/CommitBattleResult", line.Spoilt);
    }

    [Fact]
    public void A_server_that_starts_again_at_every_step_spoils_nothing()
    {
        EnterWith(static _ => { });
        WalkOnce(RestartServer);
    }

    /// <summary>Reads what went wrong and tries again, as players do.</summary>
    private void Insist(string what, Func<bool> isDone, params string[] buttons) => Player.WaitUntil(what, () =>
    {
        if (!isDone() && Array.Find([.. (string[])["ok", "yes"], .. buttons], Player.Sees) is { } button && SceneObject.Find(button)?.Get<Button>() is { Enabled: true } key)
            key.Click();
        return isDone();
    });

    private void EnterWith(Action<UserDataObject> change)
    {
        EnterLobby();
        ChangeAccount(account =>
        {
            account.units!.ForEach(static unit => unit.exp = 20_000);
            // More than the tank holds, so that none come back by themselves.
            account.AP = "200";
            change(account);
        });
        StartGameAgain();
        Player.Press("begin");
        Player.Find("march on");
    }

    private void ChooseStage(int tab, int area, int stage, int difficulty)
    {
        Player.Press("quest");
        Player.Press($"tab questtabpage_{tab}");
        Player.Press($"area {area}");
        Player.Press($"stage {stage}");
        Player.Press($"difficulty {difficulty}");
        Player.Press("set out");
    }

    /// <summary>Plays the first stage and looks whether everything has counted once.</summary>
    /// <param name="trouble">What happens at each step.</param>
    private void WalkOnce(Action trouble)
    {
        int gold = Stored.gold;
        trouble();
        ChooseStage(0, 1, 1, 0);
        trouble();
        // Somebody in a hurry presses twice.
        Player.Find("to battle");
        Button start = SceneObject.Find("to battle")!.Get<Button>()!;
        start.Click();
        start.Click();
        Insist("the battle", static () => SceneController.ins?.Input.IsListening == true, "skip", "to battle");
        trouble();
        SceneController.ins!.Battle.Units.FindAll(static unit => unit.Team == 3).ForEach(static foe => (foe.HP, foe.attack, foe.magicPower) = (1, 0, 0));
        SceneController.ins.IsAuto = true;
        Insist("the victory", () => Player.Sees("outcome"));
        int promised = SceneObject.Find("result")!.Get<UIBattleResult>()!.Gains.Gold;
        trouble();
        GoHome();
        UserDataObject after = Stored;
        Assert.Equal(("195", gold + promised), (after.AP, after.gold));
        Assert.Equal([1, 1], after.questComplete!["1"]!);
        Assert.Null(after.stageCache);
        Assert.Equal(after.gold, ClientData.instance.userData!.gold);
        Assert.Equal(GlobalStates.Mode.LobbyMode, GlobalStates.currentMode);
    }
}
