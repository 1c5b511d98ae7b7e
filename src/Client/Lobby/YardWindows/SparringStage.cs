using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Arena;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>A bout against another player's defending team that costs nothing and counts for nobody.</summary>
public sealed class SparringStage(string opponent) : ArenaStage(opponent)
{
    public override bool Counts => false;

    public override bool TellsStories => false;

    public override string RetreatWords => "Spar_retreat";

    public override TeamKind Teams(StageVisit visit) => TeamKind.Quests;

    public override void AfterDefeat(SceneController stage) => stage.Ending.AskForAnotherTry();

    /// <summary>Fetches the opponent's team, and begins on one of the grounds for such bouts.</summary>
    public static IEnumerator Begin(string opponent, string wayBack)
    {
        if (QuestObject.GetQuestObjects(EnterArenaStage.PvPAreaID) is not { } grounds)
        {
            Log.Warning("Failed to load any PvP map!!!");
            yield break;
        }
        // The last ground waits until its maker has finished it, unless there is no other.
        QuestObject ground = grounds[Random.Shared.Next(Math.Max(1, grounds.Length - 1))];
        using Waiting wait = Waiting.Cover();
        yield return wait.ForTeams();
        if (wait.IsOver)
            yield break;
        StageVisit visit = new(new SparringStage(opponent), EnterArenaStage.PvPAreaID, ground.id) { WayBack = wayBack };
        StageVisit? prepared = null;
        yield return visit.Kind.Prepare(visit, ready => prepared = ready);
        if (prepared is not null && !wait.IsOver)
            StageRoad.Enter(prepared);
    }
}
