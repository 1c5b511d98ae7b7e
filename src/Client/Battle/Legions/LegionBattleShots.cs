using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Actions;
using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>Pictures of a legion battle.</summary>
public static class LegionBattleShots
{
    private const int Vernier = 2002, Napkin = 2036, War = 6201;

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
        Add("legion-paused", Pause);
        Shots.Add("legion-result", new Shot(Win) { Settle = 9, IsSeasoned = true });
    }

    private static void Add(string name, Func<IEnumerator> pose) => Shots.Add(name, new Shot(pose) { Settle = 0.14f, IsSeasoned = true });

    /// <summary>Enters a legion battle and waits for something to see.</summary>
    private static IEnumerator Enter(Func<SceneController, bool> isReady, float after)
    {
        yield return AppShots.EnterLobby();
        StageRoad.Enter(new StageVisit(new ActionShots.EvenLegions(), War, 1));
        yield return Wait.Until("the battle", () => SceneController.ins is { } stage && isReady(stage), 60);
        yield return Wait.Seconds(after);
    }

    private static IEnumerator Pause()
    {
        yield return Enter(static stage => stage.Battle.gameState.TurnCount > 2, after: 0);
        SceneController.ins!.Legions!.Pause();
        yield return Wait.Seconds(4);
    }

    /// <summary>Shows the usual result page, which also shows what is left of a stronghold.</summary>
    private static IEnumerator Win()
    {
        yield return ActionShots.SeeWar();
        SceneController stage = SceneController.ins!;
        stage.Visit.Kind.ShowResult(stage, new BattleGains
        {
            Stage = Caption.GetQuestName(1, War), Turns = 7, Gold = 380,
            Finds =
            [
                new(new DropItem { type = "item", value = 67, amount = 12 }, false),
                new(new DropItem { type = "item", value = 68, amount = 1 }, true),
            ],
            Bonuses =
            [
                new(GoalKind.Bonus, Caption.Get("LegionBattle_points"), "+10", Met.Yes),
                new(GoalKind.Bonus, Caption.Get("LegionBattle_standing"), "4 / 5", Met.Yes),
            ],
            Area = new(1 / 3f, 2 / 3f, Caption.Get("LegionBattle_broken", "1")),
            Company = [new(Vernier, 400, 3.2f, 4.6f), new(Napkin, 400, 2.7f, 4.1f)],
        });
    }
}
