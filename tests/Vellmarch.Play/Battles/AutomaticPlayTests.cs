using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Deploy;

namespace Vellmarch.Tests.Play;

/// <summary>What the player chooses for a company that fights by itself.</summary>
public class AutomaticPlayTests : PlayTest
{
    private const int Lunch = 9;

    private static SceneController Stage => SceneController.ins!;

    [Fact]
    public void The_company_begins_with_the_selected_companion()
    {
        EnterBattle();
        Unit third = Stage.Battle.Ready.ElementAt(2);
        Stage.Input.SelectUnitBypass(third);
        Stage.IsAuto = true;
        Player.WaitUntil("an order", static () => Stage.Battle.stageCommands.Count > 0);
        Assert.Equal(third.initIdx, Stage.Battle.stageCommands[0].subUnitIdx);
    }

    [Fact]
    public void Whoever_takes_over_has_chosen_so_for_the_next_battles_too()
    {
        EnterLobby(static account => account.items!.Add(new ObjectContainer { id = Lunch, num = 1 }));
        AutoPlayChoice.Plays = true;
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 1, 1) { PlaysItself = true }));
        Player.Press("skip");
        Player.WaitUntil("the company's own order", static () => SceneController.ins?.Battle.stageCommands.Count > 0);
        Player.Tap(Key.R);
        Assert.Equal((false, false), (Stage.IsAuto, AutoPlayChoice.Plays));
    }

    [Fact]
    public void A_lunch_that_is_opened_on_the_way_says_nothing_of_later_battles()
    {
        EnterLobby(static account => account.items!.Add(new ObjectContainer { id = Lunch, num = 1 }));
        CoroutineHub.GetInstance().StartRoutine(StageRoad.Go(new StageVisit(new QuestStage(), 5201, 4)));
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
        SceneController first = Stage;
        Player.Tap(Key.R);
        Player.Press("yes");
        while (SceneController.ins == first)
        {
            WeakenFoes(first);
            Player.Wait(0.1f);
        }
        Player.WaitUntil("the company's own order", static () => SceneController.ins?.Battle.stageCommands.Count > 0);
        foreach (bool isAuto in (bool[])[false, true])
        {
            Player.Tap(Key.R);
            Assert.Equal((isAuto, false), (Stage.IsAuto, AutoPlayChoice.Plays));
        }
    }

    [Fact]
    public void In_a_stage_that_plays_itself_the_menu_shows_what_the_company_does()
    {
        EnterLobby();
        QuestObject quest = QuestObject.GetQuestObject(1, 1)!;
        (quest.isAutoPlay, quest.isAutoUseSkill) = (true, true);
        StageRoad.Enter(new StageVisit(new TestPlay(), 1, 1));
        Player.WaitUntil("the battle", static () => SceneController.ins is not null);
        Assert.True(Stage.AutoUsesSkills);
        AutoPlayChoice.UsesSkills = true;
        Stage.AutoUsesSkills = false;
        // For this battle alone.
        Assert.Equal((false, true), (Stage.AutoUsesSkills, AutoPlayChoice.UsesSkills));
    }
}
