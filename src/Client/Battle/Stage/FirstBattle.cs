using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Explains how battles work during the player's first one.</summary>
public sealed class FirstBattle(SceneController stage) : Component
{
    private const string Lesson = "FirstBattle", Acted = "Acted";

    public static void AddTo(Scene scene, SceneController stage)
    {
        if (ClientFlag.Get(Lesson) == 0 && ClientData.GetMasterData()?.GetTutorialData(Lesson) is { active: true })
            scene.Add(new FirstBattle(stage));
    }

    protected override void OnStarted() => StartRoutine(Explain());

    private IEnumerator Explain()
    {
        while (!stage.Input.IsListening)
            yield return null;
        ClientFlag.Set(Lesson, 1);
        Object.Add(new TutorialSystem
        {
            Step = [new TutorialStep { EventName = ClientData.GetMasterData()?.GetTutorialData(Lesson)?.tutorialFileName ?? "" }],
        });
        while (!HasActed(stage.Battle))
            yield return null;
        TutorialSystem.ins?.SendEvent(Acted);
    }

    private static bool HasActed(StageBattle battle) =>
        battle.gameState.TurnCount > 1 || battle.Units.Exists(static unit => unit is { Team: (int)GameState.Turn.Player, IsActived: true });
}
