using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Explains how battles work during the player's first one.</summary>
public sealed class FirstBattle(SceneController stage) : Component
{
    private const string Lesson = "FirstBattle", Acted = "Acted";

    private TutorialStep? step;

    /// <summary>The turn, and the height of the words, for which the field has made room.</summary>
    private (int, float) told;

    public static void AddTo(Scene scene, SceneController stage)
    {
        if (ClientFlag.IsNew(Lesson) && ClientData.GetMasterData()?.GetTutorialData(Lesson) is { active: true })
            scene.Add(new FirstBattle(stage));
    }

    protected override void OnStarted() => StartRoutine(Explain());

    /// <summary>Keeps the explanation clear of foes, other panels, what the player has opened, and a company that leads itself.</summary>
    protected override void OnUpdate()
    {
        if (!step)
            return;
        bool hidesNote = stage.Hud.About.IsShown() && stage.Hud.About.WorldBox.Overlaps(step.Words.WorldBox);
        (step.Top, step.IsAside) = (stage.Hud.LeftSide, stage.Hud.IsSheetOpen || hidesNote || (stage.IsAuto && step.waitingEvent != ""));
        (int, float) now = (stage.Battle.gameState.TurnCount, step.Words.Height);
        if (now == told || !stage.Input.IsListening)
            return;
        told = now;
        stage.View.MakeRoom(step.Words.WorldBox, stage.Figures.Select(static figure => figure.Panel.WorldBox));
    }

    private IEnumerator Explain()
    {
        while (!stage.Input.IsListening)
            yield return null;
        step = new TutorialStep { EventName = ClientData.GetMasterData()?.GetTutorialData(Lesson)?.tutorialFileName ?? "" };
        stage.Hud.Lesson = step.Words;
        Children.Add(new TutorialSystem { Step = [step] });
        // Others may have acted by themselves before the player took over.
        (int Turn, int Acted) before = Progress(stage.Battle);
        while (step)
        {
            (int Turn, int Acted) now = Progress(stage.Battle);
            if (!stage.IsAuto && (now.Turn != before.Turn || now.Acted > before.Acted))
            {
                ClientFlag.SetNew(Lesson, false);
                TutorialSystem.ins?.SendEvent(Acted);
            }
            before = now;
            yield return null;
        }
        // Whoever has closed the explanation knows it already.
        ClientFlag.SetNew(Lesson, false);
        stage.Hud.Lesson = null;
        stage.View.Regain();
    }

    /// <summary>The turn, and how many of the player's units have acted in it.</summary>
    private static (int Turn, int Acted) Progress(StageBattle battle) => (
        battle.gameState.TurnCount, battle.Units.Count(static unit => unit is { Side: GameState.Turn.Player, IsActived: true }));
}
