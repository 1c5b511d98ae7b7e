using Vellmarch.Battle;
using Vellmarch.Client.App;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Takes the player into a battle of any kind.</summary>
public static class StageRoad
{
    private static bool isOpen;

    static StageRoad() => Loop.AddReset(static () => isOpen = false);

    /// <summary>
    /// Opens a stage on the server, pays for it, and enters it. If that fails, the player stays and sees the reason. No key can be pressed
    /// meanwhile, and a second road does not open.
    /// </summary>
    /// <param name="refused">Called when the server refuses to open the stage, or the player to play by its rules.</param>
    public static IEnumerator Go(StageVisit visit, Action? refused = null)
    {
        if (isOpen)
            yield break;
        using Waiting wait = Waiting.Cover();
        isOpen = true;
        try
        {
            yield return Follow(visit, refused, wait);
        }
        finally
        {
            isOpen = false;
        }
    }

    private static IEnumerator Follow(StageVisit visit, Action? refused, Waiting wait)
    {
        yield return wait.ForTeams();
        if (wait.IsOver)
            yield break;
        StageVisit? prepared = null;
        yield return visit.Kind.Prepare(visit, ready => prepared = ready);
        if (wait.IsOver || prepared?.FindQuest() is not { } quest)
            yield break;
        Reply<StageCache> opened = new();
        yield return Server.Order(prepared.Kind.Open(prepared), opened);
        if (opened.Value is not { } cache)
        {
            if (opened.Ending == Ending.Refused)
                refused?.Invoke();
            yield break;
        }
        bool isAlike = false;
        yield return CommonRules.Check(cache.rules, () => isAlike = true);
        if (!isAlike)
        {
            refused?.Invoke();
            yield break;
        }
        // Checked before paying: the client's tables must have the same waves as the server.
        if (!(cache.ContinuousWaves ?? [quest.id]).SequenceEqual(WavesFrom(visit.Area, quest)))
        {
            Server.Refusing?.Invoke(Refusal.Of("ContinuousQuestDataError"));
            yield break;
        }
        // A sale may have ended since the page was opened.
        if (cache.cost > visit.Price)
        {
            yield return Activities.Update();
            Server.Refusing?.Invoke(Refusal.Of(Request.CostsMore));
            yield break;
        }
        SceneController.SaveBeforePaying(prepared, cache);
        Reply<string> paid = new();
        yield return Server.Do(new ConfirmCreateStage(), paid);
        if (!paid.IsGood)
        {
            // Without an answer, the price may have been taken nevertheless.
            if (paid.Ending != Ending.Lost)
                SavedBattle.Forget();
            yield break;
        }
        ClientData.instance.stageCache = cache;
        ActionPoints.Add(-cache.cost);
        Enter(prepared);
    }

    /// <summary>Enters a battle that is already open, or that needs no server.</summary>
    public static void Enter(StageVisit visit)
    {
        // Otherwise the scene would resume an older saved battle instead.
        ClientData.instance.saveString = "";
        QuestPassData.Visit = visit;
        InitPrefab.GoStageScene();
    }

    private static List<int> WavesFrom(int area, QuestObject quest) => quest.continuous <= 0 ? [quest.id]
        : ContinuousQuestObject.GetCQWavesIndex(QuestObject.GetQuestObjects(area) ?? [])[quest.continuousLevelNumber];
}
