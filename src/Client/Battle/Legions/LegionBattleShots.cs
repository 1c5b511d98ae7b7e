using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>Pictures of legion battles.</summary>
public static class LegionBattleShots
{
    private const int War = 6201;

    [AddsShots]
    public static void Register()
    {
        Add("legion-run-in", static () => Enter(static stage => stage.Figures.Count > 0, after: 0.5f));
        Add("legion-battle", static () => Enter(static stage => stage.Battle.gameState.TurnCount > 3, after: 1.2f));
        Add("legion-call", static () => Enter(static stage =>
        {
            if (stage.Legions is { } legions && !legions.IsCalled(0))
                legions.Call(0);
            return stage.Hud.CutIn.IsShown();
        }, after: 0.6f));
        Add("legion-cheer", static () => Pause(
            static stage => stage.StartRoutine(stage.ShowCheer(new Happening.Cheered(GameState.Turn.Player, Morale: 10))), after: 0.6f));
        Add("legion-paused", static () => Pause(static _ => { }));
        Add("legion-effects", static () => Pause(
            static stage => stage.Hud.OpenEffects(stage.Figures.MaxBy(static one => one.Unit.Buffs.Count)!.Unit)));
        Add("legion-menu", static () => Pause(static stage => stage.Hud.OpenMenu()));
        Add("legion-help", static () => Pause(static stage => stage.Hud.Keys.Help.Click()));
    }

    private static void Add(string name, Func<IEnumerator> pose) => Shots.Add(name, new Shot(pose) { Settle = 0.14f, IsSeasoned = true });

    /// <summary>Enters a legion battle and waits for something to see.</summary>
    internal static IEnumerator Enter(Func<SceneController, bool> isReady, float after, int lead = 0)
    {
        yield return AppShots.EnterLobby();
        StageRoad.Enter(new StageVisit(new ActionShots.EvenLegions { Lead = lead }, War, 1));
        yield return Wait.Until("the battle", () => SceneController.ins is { } stage && isReady(stage), 60);
        yield return Wait.Seconds(after);
    }

    private static IEnumerator Pause(Action<SceneController> then, float after = 1)
    {
        yield return Enter(static stage => stage.Battle.gameState.TurnCount > 2, after: 0);
        SceneController.ins!.Legions!.Pause();
        yield return Wait.Seconds(4);
        then(SceneController.ins);
        yield return Wait.Seconds(after);
    }
}
