using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Server.Lobby;

namespace Vellmarch.Tests.Play;

/// <summary>
/// Links to quests on other pages: from the server, from units with a story of their own, from results, and after a lack of oil.
/// </summary>
public class QuestLinkTests : QuestRoad
{
    private const int Wick = 2032;

    private static readonly (Action<QuestLinkTests> Follow, int Area, int Stage, int Difficulty)[] links =
    [
        (static test => test.FollowTheServerToBattle("/questpage/2/3+1"), 2, 3, 1),
        (static test => test.FollowTheServer("/questpage/5201"), 5201, 1, 0),
        (static test => test.FollowTheServer("/questpage/5002"), 5002, 1, 0),
        (static test => test.OpenOwnStory(), Wick, 1, 0),
        (static test => test.ComeHomeFrom(1, 2), 1, 2, 0),
    ];

    [Fact]
    public void Whatever_leads_to_a_stage_leads_to_the_right_one()
    {
        EnterWith(static account =>
        {
            account.units!.Add(new() { id = Wick });
            account.HasWon(1, 2, 3);
        });
        foreach ((Action<QuestLinkTests> follow, int area, int stage, int difficulty) in links)
        {
            follow(this);
            Player.Find($"stage {stage}");
            Assert.Equal(Caption.Get(QuestGroupObject.GetQuestObjByID(area)!.name), Player.TextOf("area"));
            Assert.True(Player.Find($"stage {stage}").Object.Get<StageSlip>()!.IsChosen);
            int level = QuestObject.GetQuestObject(stage, area)!.levels![difficulty];
            Assert.Equal(Caption.Get("Quests_level", $"{level}"), Player.TextOf("enemies"));
            Player.Press("home");
            Player.Find("march on");
        }
        ChooseStage(0, 1, 2, 0);
        Player.Press("to battle");
        WinBattle();
        Player.Tap(Key.Space);
        Player.Press("again");
        Player.Find($"1-2   {Caption.Get(QuestObject.GetQuestObject(2, 1)!.name)}");
        Player.Press("back");
        Player.Find("set out");
        Assert.True(Player.Find("stage 2").Object.Get<StageSlip>()!.IsChosen);
    }

    [Fact]
    public void Whoever_has_lost_stands_before_the_stage_again_if_it_is_still_to_be_won()
    {
        EnterWith(static account => account.HasWon(1));
        foreach ((int difficulty, string key) in ((int, string)[])[(1, "to battle"), (0, "set out")])
        {
            ChooseStage(0, 1, 2, difficulty);
            Player.Press("to battle");
            Player.WaitUntil("the battle", static () => SceneController.ins is { Ending.MayRetreat: true, Battle.IsOver: false });
            SceneController.ins!.Ending.Retreat();
            Player.Find(key);
            if (key == "to battle")
                Player.Press("back");
            Assert.True(Player.Find("stage 2").Object.Get<StageSlip>()!.IsChosen);
            int level = QuestObject.GetQuestObject(2, 1)!.levels![difficulty];
            Assert.Equal(Caption.Get("Quests_level", $"{level}"), Player.TextOf("enemies"));
            Player.Press("home");
        }
    }

    /// <summary>The Office wants Caliper back in 3-2.</summary>
    [Fact]
    public void What_there_is_to_notice_at_a_stage_is_told_once_whichever_way_leads_there()
    {
        EnterWith(static account =>
        {
            account.HasWon(1, 2);
            (account.questProgress!["3"], account.questComplete!["3"]) = (1, [1, 1]);
        });
        string words = QuestObject.GetQuestObject(2, 3)!.failedHint;
        ChooseStage(0, 3, 2, 0);
        Player.Find(words);
        Player.Press("ok");
        Player.Press("back");
        Player.Press("set out");
        Player.Find("to battle");
        Assert.False(Player.Sees(words));
        Player.Press("back");
        ChooseStage(0, 3, 1, 0);
        Player.Press("to battle");
        WinBattle();
        Player.Tap(Key.Space);
        Player.Press("continue");
        Player.Find(words);
    }

    [Fact]
    public void The_story_of_a_companion_leaves_no_mark_once_it_was_played_however_hard()
    {
        EnterWith(static account =>
        {
            account.units!.Add(new() { id = Wick });
            account.HasWon(1, 2);
        });
        Assert.Equal(3, UnitStoryPage.CountUnplayed(ClientData.instance.GetUnit(Wick)!));
        const int Hardest = 1 << 2;
        Give(static account => account.questComplete![$"{Wick}"] = [2, Hardest, Hardest]);
        Assert.Equal(1, UnitStoryPage.CountUnplayed(ClientData.instance.GetUnit(Wick)!));
    }

    [Fact]
    public void Whoever_has_won_the_last_stage_of_an_area_goes_on_in_the_next_one()
    {
        EnterWith(static account => (account.questProgress, account.questComplete) =
            (new() { ["1"] = 5 }, new() { ["1"] = [5, 1, 1, 1, 1, 1] }));
        string next = Caption.Get(QuestGroupObject.GetQuestObjByID(2)!.name);
        Player.Press("quest");
        Player.Press("set out");
        Player.Press("to battle");
        WinAndGoHome();
        Player.Find("set out");
        Assert.Equal(next, Player.TextOf("area"));
        Player.Press("area 1");
        Player.Press("home");
        Player.Press("quest");
        Player.Find("set out");
        Assert.Equal(next, Player.TextOf("area"));
    }

    [Fact]
    public void Without_oil_and_gems_the_market_can_be_reached_from_the_way_to_battle_and_its_oil_is_used_there()
    {
        EnterWith(static account => (account.AP, account.items, account.gem) = ("0", [], 0));
        MarchOn();
        Player.Press("to the shop");
        Player.Find("buy");
        Give(static account => account.items = [new() { id = 1, num = 5 }]);
        Player.Press("back");
        Player.Press("use");
    }

    private void FollowTheServer(string address)
    {
        Server.Parts.Tables.Own<HomeLink>().address = address;
        Give(static _ => { });
        Player.Press("server link");
    }

    private void FollowTheServerToBattle(string address)
    {
        FollowTheServer(address);
        Player.Find("to battle");
        Player.Press("back");
    }

    private void OpenOwnStory()
    {
        Player.Press("units");
        Player.Press($"unit {Wick}");
        Player.Press("details");
        Player.Press("UnitTab_stories");
        Player.Press("go there");
    }

    private void ComeHomeFrom(int area, int stage)
    {
        ChooseStage(0, area, stage, 0);
        Player.Press("to battle");
        WinAndGoHome();
    }
}
