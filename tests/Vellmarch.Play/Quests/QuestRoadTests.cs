using Vellmarch.Client.Lobby.YardWindows;
using Vellmarch.Server.Players;

namespace Vellmarch.Tests.Play;

/// <summary>The whole way from the home page through every kind of quest to its reward and back.</summary>
public class QuestRoadTests : QuestRoad
{
    private const int Stranger = 2001;

    [Fact]
    public void Every_kind_of_quest_leads_from_the_home_page_to_its_reward_and_back()
    {
        EnterWith(static account =>
        {
            account.units!.Add(new UnitObject { id = Stranger });
            account.HasWon(1);
        });
        (int Tab, int Area, int Stage, int Difficulty)[] kinds =
            [(0, 2, 1, 0), (0, 1, 1, 1), (0, 1, 2, 2), (1, 2000, 1, 0), (2, 5002, 1, 0), (5, 5201, 4, 0)];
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
        SendOut(Errand);
        ServerClock.More = TimeSpan.FromMinutes(30);
        StartGameAgain();
        Player.Press("begin");
        Player.Press("quest");
        Player.Press("errands");
        Player.Press($"send {Errand}");
        Player.Press("ok");
        Player.WaitUntil("the party to come home", static () => !ClientData.instance.GetUnit(Stranger)!.expedition);
    }

    [Fact]
    public void The_last_stage_of_a_festival_opens_again_for_whoever_pays()
    {
        const int Brass = 35, Forever = -1;
        EnterWith(static account =>
        {
            account.HasWon(1);
            account.questComplete!["5002"] = [4, 1, 1, 1, 1];
            (account.gold, account.items, account.playLogs) = (1500, [new() { id = Brass, num = 5 }], [new()
            {
                key = "moon", param1 = Forever, counter = 3,
            }]);
        });
        ChooseStage(2, 5002, 4, 0);
        Player.Press("yes");
        Player.WaitUntil("the price", static () => ClientData.instance.GetItemNum(Brass) == 1);
        Player.Press("set out");
        Player.Find("to battle");
        Assert.Equal(500, Stored.gold);
    }

    [Fact]
    public void Banners_and_results_lead_to_the_right_stage()
    {
        EnterWith(static account => account.HasWon(1));
        foreach ((string banner, int area) in ((string, int)[])[("Goats at the gate", 2), ("Lampmoth Season", 5002)])
        {
            Player.Press(banner);
            // The page of a festival tells what it is about.
            if (area > 5000)
                Player.Press("Go there");
            Player.Find($"area {area}");
            Assert.Equal(Caption.Get(QuestGroupObject.GetQuestObjByID(area)!.name), Player.TextOf("area"));
            Player.Press("home");
        }
        MarchOn();
        WinBattle();
        Player.Tap(Key.Space);
        Player.Find("continue");
        Player.Press("continue");
        Player.WaitUntil("the next stage", () =>
        {
            if (Player.Sees("skip"))
                Player.Press("skip");
            return Player.Sees($"2-2   {Caption.Get(QuestObject.GetQuestObject(2, 2)!.name)}");
        });
    }

    [Fact]
    public void The_way_on_waits_for_an_area_that_the_owner_keeps_closed()
    {
        EnterWith(static account => account.HasWon(1));
        Player.Press("quest");
        QuestGroupObject.GetQuestObjByID(2)!.groupCondition = 0;
        Player.Press("home");
        Player.WaitUntilGone("march on");
        Player.Press("quest");
        QuestGroupObject.GetQuestObjByID(2)!.groupCondition = 1;
        Player.Press("home");
        Player.Find("march on");
    }

    [Fact]
    public void Who_finds_no_place_in_a_full_company_waits_among_the_gifts_and_the_player_is_told()
    {
        const int newcomer = 2008;
        EnterWith(static account =>
        {
            account.unitCap = account.units!.Count;
            (account.questProgress, account.questComplete) = (new() { ["1"] = 2 }, new() { ["1"] = [2, 1, 1] });
        });
        MarchOn();
        WinAndGoHome();
        Player.Find(Caption.Get("Gift_keptForLater"));
        Assert.DoesNotContain(Stored.units!, static unit => unit.id == newcomer);
        Assert.Contains(Own<GiftBox>().gifts, static gift => gift.gift is { type: "unit", value: newcomer });
    }

    [Fact]
    public void The_window_for_the_older_lobby_leads_into_the_same_battle()
    {
        EnterLobby();
        UIFrameManager.GetOrAddPage<QuestPanel>()!.openMainQuest();
        Player.Press("next of the story");
        Player.Find("go");
        Player.Tap(Key.Escape);
        Player.Press("chapter 1");
        Player.Press("quest 1");
        Player.Press("go");
        WinBattle();
        Assert.True(Stored.QuestPassed(1, 1, 0));
    }
}
