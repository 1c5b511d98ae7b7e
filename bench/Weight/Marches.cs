using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Testing;
using Vellmarch.Ui.Pages;

namespace Vellmarch.Bench;

/// <summary>Plays the story on, stage by stage. The computer leads a company that cannot be beaten.</summary>
internal sealed class Marches(Driver driver)
{
    /// <summary>Drawing without a graphics card takes nearly all the time, so only some pictures of a battle are drawn.</summary>
    private const int DrawnOneIn = 30;

    /// <summary>Seconds between two checks of the screen, and seconds of a story that are shown before it is skipped.</summary>
    private const float Look = 0.2f, Watched = 3;

    /// <summary>From the lobby through the next stage and back.</summary>
    public void GoOn()
    {
        Action draw = Loop.Draw!;
        int frames = 0;
        Loop.Draw = () =>
        {
            if (frames++ % DrawnOneIn == 0)
                draw();
        };
        // After a victory, the list of stages is open already.
        if (!driver.Sees("set out"))
            driver.Press("march on");
        driver.Press("set out");
        driver.Press("to battle");
        WaitAndSkip("the battle", static () => SceneController.ins?.Battle is { IsOver: false } battle && battle.Ready.Any());
        SceneController stage = SceneController.ins!;
        foreach (Unit unit in stage.Battle.Units.Where(static unit => unit.Side != GameState.Turn.Enemy))
        {
            unit.HP = unit.MaxHP *= 50;
            unit.attack *= 20;
            unit.magicPower *= 20;
        }
        stage.IsAuto = true;
        WaitAndSkip("the end of the battle", () => driver.Sees("outcome"));
        Loop.Draw = draw;
        // The first press ends the animation of the rewards.
        driver.Tap(Key.Space);
        driver.Find("continue");
        // Without a next stage the way on is the way home.
        driver.Press(driver.Sees("go home") ? "go home" : "continue");
        WaitAndSkip("the lobby", static () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode && BaseLobbyMode.instance
            && !BaseLobbyMode.isInEnterNow);
    }

    private void WaitAndSkip(string what, Func<bool> hasCome) => driver.WaitUntil(what, () =>
    {
        if (driver.Sees("skip"))
        {
            driver.Wait(Watched);
            SceneObject.Find("skip")?.Get<Button>()?.Click();
        }
        // After some battles, skills run short, and the supplies are offered first.
        if (driver.Sees("do not ask"))
            SceneObject.Find("no")?.Get<Button>()?.Click();
        driver.Wait(Look);
        return hasCome();
    });
}
