using Vellmarch.Battle;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>What the server is told of the end of a battle.</summary>
public static class StageReport
{
    private const int NoTeam = 99;

    /// <param name="battle">The battle as it stands.</param>
    /// <param name="visit">The stage, and how the player came there.</param>
    /// <param name="open">The stage as the server has opened it.</param>
    /// <param name="won">Whether it is reported as won.</param>
    /// <param name="retry">Whether the player wants another try.</param>
    public static BattleResult Of(StageBattle battle, StageVisit visit, StageCache open, bool won, bool retry = false)
    {
        BattleResult report = won && open.ContinuousWaves is { Count: > 0 } ? new CommitCQBattleResult
        {
            isFinalResult = visit.Waves?.isFinalWave(),
        } : new CommitBattleResult();
        (report.areaID, report.areaProgress, report.difficulty) = (visit.Area, visit.Stage, visit.Difficulty);
        (report.result, report.retry) = (won ? "true" : "false", retry ? "true" : "false");
        report.tries = battle.Retries;
        BattleReport told = battle.GetReport(ClientData.instance.userData?.UID);
        (report.turnCount, report.numNonEnemyDeath, report.openedCount, report.hpList) =
            (told.turnCount, told.numNonEnemyDeath, told.openedCount, told.hpList);
        report.skillLog = Json.Write(told.skillLog);
        (report.isDegradationLevel, report.allyUID) = (visit.LowersLevels, visit.Ally?.account.UID ?? "");
        report.endTurn = (int)battle.gameState.CurrentTurn;
        report.isSuppressArea = QuestGroupObject.GetQuestObjByID(visit.Area)?.isSuppress == true;
        report.suppressTeamIdx = battle.quest.PlacesForTeam > 0 ? ClientData.instance.userData?.suppressTeamCurrent : NoTeam;
        // Sent after a defeat too, since wars have consequences for the losers.
        if (!retry)
            report.orders = Packed.Write(told.stageCommands);
        return report;
    }
}
