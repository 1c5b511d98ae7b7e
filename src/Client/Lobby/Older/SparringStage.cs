using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Arena;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>A bout against another player's defending team that costs nothing and counts for nobody.</summary>
public sealed class SparringStage(string opponent) : ArenaStage(opponent)
{
    public override bool Counts => false;

    public override bool TellsStories => false;

    public override string RetreatWords => "Spar_retreat";

    public override TeamKind Teams(StageVisit visit) => TeamKind.Quests;

    public override void AfterDefeat(SceneController stage) => stage.Ending.AskForAnotherTry();

    /// <summary>Fetches the opponent's team, and begins.</summary>
    public static IEnumerator Begin(ArenaPvPData offer, string wayBack)
    {
        using IDisposable wait = Waiting.Cover();
        yield return TeamCommits.Settle();
        StageVisit visit = new(new SparringStage(offer.UID), offer.areaID, offer.questID) { WayBack = wayBack };
        StageVisit? prepared = null;
        yield return visit.Kind.Prepare(visit, ready => prepared = ready);
        if (prepared is not null)
            StageRoad.Enter(prepared);
    }
}
