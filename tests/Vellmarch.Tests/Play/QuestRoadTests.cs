using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Tests.Play;

/// <summary>The whole road from the home page through every kind of quest to its reward and back.</summary>
public class QuestRoadTests : QuestRoad
{
    private const int Errand = 1, Stranger = 2001;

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
        Festival.More = TimeSpan.FromMinutes(30);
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
}
