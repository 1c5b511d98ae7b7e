using Vellmarch.Battle.Rules;
using Vellmarch.Client.App.Launch;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Stories;

namespace Vellmarch.Tests.Play;

public sealed class StoryTests : PlayTest
{
    /// <summary>Reads all scenes of a story, always choosing the first answer.</summary>
    private void ReadOn()
    {
        Player.WaitUntil("a story", static () => EventMode.eventRunning);
        Player.WaitUntil("its end", () =>
        {
            Player.Tap(Player.Sees("answer 1") ? Key.Digit1 : Key.Space);
            if (!EventMode.eventRunning)
                Player.Step(3);
            return !EventMode.eventRunning;
        });
    }

    [Fact]
    public void The_prologue_is_played_before_there_is_an_account_and_leads_to_the_title()
    {
        Player.Press("begin");
        Player.Press("yes");
        ReadOn();
        Player.Find("end turn");
        // One press more than there are lines does not end the turn.
        Player.Wait(0.5f);
        Assert.False(Player.Sees("yes"));
        Assert.Equal(4, SceneController.ins!.Battle.Units.Count(static unit => unit.Side == GameState.Turn.Player));
        Player.Press("speed 4");
        SceneController.ins.IsAuto = true;
        ReadOn();
        Player.Find("enter");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_prologue_leaves_the_battle_alone_that_an_account_can_go_on_with()
    {
        EnterLobby();
        MarchOn();
        Player.Find("skip");
        StartGameAgain();
        Player.Find("begin");
        PrologueStage.Begin();
        Player.Find("skip");
        StageMode.GoBaseScene();
        Player.Press("enter");
        Player.Press("yes");
        Player.WaitUntil("the battle", static () => SceneController.ins is { Visit.Area: 1 });
    }

    [Fact]
    public void A_story_that_was_cut_off_is_told_again()
    {
        EnterLobby();
        MarchOn();
        Player.Find("skip");
        StartGameAgain();
        Player.Press("begin");
        Player.Press("yes");
        Player.Press("skip");
        Player.Find("end turn");
    }

    [Fact]
    public void The_first_battle_is_explained_while_it_is_fought()
    {
        EnterLobby(knowsPages: false);
        foreach (string button in (string[])["march on", "set out"])
        {
            Player.Press(button);
            Player.Press("skip");
        }
        Player.Press("to battle");
        Player.Press("skip");
        Player.Find("lesson");
        Player.Wait(1);
        Player.Press("stay");
        Player.WaitUntil("the second line", () => Player.TextOf("line").StartsWith("When all", StringComparison.Ordinal));
        Player.Wait(0.5f);
        Assert.Contains(Player.Find("lesson").WorldBox, SceneController.ins!.Hud.Bars);
        // Nothing has to be closed before the battle goes on.
        Player.Press("stay");
        Player.WaitUntilGone("lesson");
    }

    [Fact]
    public void What_was_told_can_be_read_again_and_nothing_else()
    {
        EnterLobby();
        ClientData.instance.userData!.questComplete = new() { ["1"] = [1, 1] };
        ClientData.instance.userData.talentList = [new Talent { unitName = ClientData.GetUnitData(2000)!.name!, devotionPoint = 10 }];
        Player.Press("elsewhere");
        Player.Wait(1);
        Player.Press("StoriesButton");
        Player.Press("Area_1");
        Assert.False(Player.Sees("Area_2"));
        Assert.False(Player.Sees("Quest_1_2"));
        Player.Press("Quest_1_1");
        ReadOn();
        Player.Press("PlotReview_Letters");
        // Latch has written twice: when he came, and out of devotion.
        Player.Find("unit_2000");
        Player.Find("2 scenes");
        Assert.False(Player.Sees("unit_2008"));

        Player.Press("quest");
        Player.Press("tell again");
        Player.WaitUntil("a story", static () => EventMode.eventRunning);
        Player.Tap(Keys.Back);
        // The second scene was told after the battle.
        Player.Wait(1);
        Player.Tap(Keys.Back);
        Player.WaitUntil("the end", static () => !EventMode.eventRunning);
    }

    /// <summary>The first chapter for a new player: features are explained on first use, and all stories can be read again.</summary>
    [Fact]
    public void A_new_player_reaches_the_end_of_the_first_chapter_and_can_read_all_of_it_again()
    {
        EnterLobby(knowsPages: false);
        for (int stage = 1; stage <= 6; stage++)
        {
            if (stage == 1)
            {
                Player.Press("march on");
                ReadOn();
            }
            Player.Press("set out");
            // The introduction of the team, and after the third stage the scene in which Pell joins.
            if (stage is 1 or 4)
                ReadOn();
            Player.Press("to battle");
            ReadOn();
            if (stage == 1)
            {
                Player.Find("lesson");
                Player.Press("skip");
            }
            Player.WaitUntil("the battle", () => SceneController.ins is { Input.IsListening: true } battle && battle.Visit.Stage == stage);
            WinBattle();
            Player.Press("go home");
            ReadOn();
            Player.WaitUntil("the inn", static () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode);
        }
        Player.Press("home");
        Player.Press("elsewhere");
        Player.Wait(1);
        Player.Press("StoriesButton");
        Player.Press("Area_1");
        for (int stage = 1; stage <= 6; stage++)
            Player.Find($"Quest_1_{stage}");
        Player.Press("PlotReview_Letters");
        Player.Find("unit_2008");
        Player.Find("unit_2032");
        Player.Press("PlotReview_Lessons");
        Player.Find("Lesson_Newcomer");
    }
}
