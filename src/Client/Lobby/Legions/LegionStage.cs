using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A battle of a legion: a drill, a mission, or an attack in the war.</summary>
/// <param name="type">The kind of battle.</param>
/// <param name="legion">The number of the player's legion.</param>
/// <param name="mission">The mission's row.</param>
/// <param name="opponent">In a drill: the player whose troops are the enemy.</param>
/// <param name="trap">In the war: the trap for the enemy; -1 for none.</param>
public sealed class LegionStage(LegionMissionType type, int legion, int mission, string? opponent = null, int trap = -1) : StageKind
{
    public LegionMissionType Type => type;

    public int Legion => legion;

    public int Mission => mission;

    public string? Opponent => opponent;

    public int Trap => trap;

    /// <summary>Goals are not shown, since they are always the same.</summary>
    public override bool TellsGoals => false;

    /// <summary>A drill is fought on a stage of its own, with the opponent's troops.</summary>
    public override IEnumerator Prepare(StageVisit visit, Action<StageVisit> ready)
    {
        if (type == LegionMissionType.Drill)
        {
            Reply<DrillLegion.Answer> reply = new();
            yield return Server.Do(new DrillLegion { targetUID = opponent ?? "" }, reply);
            if (!reply.IsGood)
                yield break;
            if (!AccountDocument.TakeStages(reply.Value?.masterData))
            {
                BaseLobbyMode.OpenMsg(Caption.Get("Error"), Caption.Get("ERROR_ARENA_RETURN_QUEST_DATA_NULL"), null);
                yield break;
            }
        }
        ready(visit);
    }

    public override CreateStage Open(StageVisit visit) => new()
    {
        region = visit.Area, questID = visit.Stage, legionType = type, currentLegion = legion, legionID = mission, trapID = trap,
        targetUID = opponent,
    };
}
