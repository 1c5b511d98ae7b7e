using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Legions;
using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Pictures of the ends of legion battles.</summary>
public static class LegionStageShots
{
    private const int Vernier = 2002, Napkin = 2036, War = 101;

    [AddsShots]
    public static void Register()
    {
        Shots.Add("legion-result", new Shot(() => End(lead: 4, static (kind, stage) => kind.ShowResult(stage, new BattleGains
        {
            Stage = Caption.Get(stage.Battle.quest.name), Turns = StageGoals.LastTurnOf(stage.Battle), Gold = 380,
            Finds = [new(Goods.Item(67, 12), false), new(Goods.Item(68), true)],
            // A whole legion has six.
            Company =
            [
                new(Vernier, 400, 3.2f, 4.6f), new(Napkin, 400, 2.7f, 4.1f), .. new[] { 2003, 2004, 2005, 2006 }
                    .Select(static unit => new BattleGains.Lesson(unit, 400, 14.2f, 14.7f)),
            ],
        }))) { Settle = 9, IsSeasoned = true });
        Shots.Add("legion-defeat", new Shot(() => End(lead: 0, static (kind, stage) => kind.AfterDefeat(stage)))
        {
            Settle = 1, IsSeasoned = true,
        });
    }

    /// <summary>Watches the first exchanges of a battle, skips the rest, and shows an end.</summary>
    private static IEnumerator End(int lead, Action<LegionStage, SceneController> show)
    {
        yield return LegionBattleShots.Enter(static stage => stage.Battle.gameState.TurnCount > 1, after: 0, lead);
        SceneController stage = SceneController.ins!;
        ClientData.Legion.warStatus = new StartWarResult { questStatusList = [new QuestStatus { questID = 1, breakCount = 2 }] };
        stage.Legions!.Call(0);
        yield return Wait.Until("the call", () => stage.Battle.gameState.TurnCount > 3, 60);
        stage.StopRoutine(SceneController.Course);
        stage.Legions.FinishUnseen();
        show(new LegionStage(LegionMissionType.War, legion: 0, War), stage);
    }
}
