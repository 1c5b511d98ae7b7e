using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Client.App;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Takes the player into a battle, whatever is fought there.</summary>
public static class StageRoad
{
    /// <summary>What the server says when it has taken the price of a stage.</summary>
    private const string Paid = "ok";

    /// <summary>
    /// Opens a stage on the server, takes what it costs, and goes there. What stands in the way is told, and nobody goes anywhere then.
    /// </summary>
    /// <param name="refused">Is called when the server knows better than the client whether the stage is open.</param>
    public static IEnumerator Go(StageVisit visit, Action? refused = null)
    {
        yield return TeamCommits.Settle();
        StageVisit? prepared = null;
        yield return visit.Kind.Prepare(visit, ready => prepared = ready);
        if (prepared?.FindQuest() is not { } quest)
            yield break;

        Reply<StageCache> opened = new();
        yield return Server.Do(prepared.Kind.Open(prepared), opened);
        if (opened.Value is not { } cache)
        {
            if (opened.Ending == Ending.Refused)
                refused?.Invoke();
            yield break;
        }

        // Nothing is paid yet for waves that the client's tables do not have.
        if (!(cache.ContinuousWaves ?? [quest.id]).SequenceEqual(WavesFrom(visit.Area, quest)))
        {
            Server.Refusing?.Invoke(Refusal.Of("ContinuousQuestDataError"));
            yield break;
        }

        Reply<string> paid = new();
        yield return Server.Do(new ConfirmCreateStage(), paid);
        if (!paid.IsGood || paid.Result != Paid)
        {
            // Refused prices come as plain words.
            if (paid.IsGood)
                Server.Refusing?.Invoke(Refusal.Of(paid.Result));
            yield break;
        }

        ClientData.instance.stageCache = cache;
        ActionPoints.Add(-cache.cost);
        Enter(prepared);
    }

    /// <summary>Goes to a battle that is open already, or that no server has to know of.</summary>
    public static void Enter(StageVisit visit)
    {
        // A battle that was to be gone on with and could not be reached is forgotten.
        ClientData.instance.saveString = "";
        QuestPassData.Visit = visit;
        InitPrefab.GoStageScene();
    }

    private static List<int> WavesFrom(int area, QuestObject quest) => quest.continuous <= 0 ? [quest.id]
        : ContinuousQuestObject.GetCQWavesIndex(QuestObject.GetQuestObjects(area) ?? [])[quest.continuousLevelNumber];
}
