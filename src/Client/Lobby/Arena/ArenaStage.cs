using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>A round in the arena against another player's defending team.</summary>
/// <param name="opponent">The id of that player.</param>
public class ArenaStage(string opponent) : StageKind
{
    public string Opponent => opponent;

    /// <summary>True, since a defeat brings points, too, and the defenders get theirs.</summary>
    public override bool CountsDefeats => true;

    public override TeamKind Teams(StageVisit visit) => TeamKind.Arena;

    public override string RetreatWords => "Arena_retreat";

    /// <summary>Fetches the stage with the opponent's team on it.</summary>
    public override IEnumerator Prepare(StageVisit visit, Action<StageVisit> ready)
    {
        Reply<EnterArenaStageRes> reply = new();
        yield return Server.Do(new EnterArenaStage { areaID = visit.Area, targetUID = opponent, questID = visit.Stage }, reply);
        if (!reply.IsGood)
            yield break;
        if (AccountDocument.TakeStages(reply.Value?.masterData))
            ready(visit);
        else
            Server.Refusing?.Invoke(Refusal.Of("ERROR_ARENA_RETURN_QUEST_DATA_NULL"));
    }

    public override CreateStage Open(StageVisit visit) => base.Open(visit) with { isArena = true, targetUID = opponent };

    /// <summary>Tells why the round is lost, and whether the others were stronger.</summary>
    public override void AfterDefeat(SceneController stage)
    {
        string why = $"{DefeatWords.Why(stage.Battle)} {ArenaRoad.AboutStronger(opponent)}".Trim();
        string gain = Caption.Get("Arena_lost", $"{ArenaPay.Defeat}");
        MessageBox.instance?.Show(Caption.Get("Battle_lost"), $"{why}\n{gain}", stage.Ending.Retreat, isCancel: false);
    }
}
