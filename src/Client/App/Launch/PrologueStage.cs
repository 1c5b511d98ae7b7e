using Vellmarch.Battle;
using Vellmarch.Client.Battle;
using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Client.App.Launch;

/// <summary>The stage that is played before there is an account. The server is not told of it, and it leads to the title screen.</summary>
public sealed class PrologueStage : StageKind
{
    public const int Area = 0, Stage = 0;

    public override bool Counts => false;

    public override bool TellsGoals => false;

    /// <summary>False, since there is no inn yet to go back to.</summary>
    public override bool CanRetreat => false;

    public override string LeaveWords => "BackToOp";

    public static string Title => Caption.GetQuestName(Stage, Area);

    public static void Begin()
    {
        QuestObject.ForceLoadQuests(Area);
        StageRoad.Enter(new StageVisit(new PrologueStage(), Area, Stage));
    }

    /// <summary>Takes all units from the quest, whichever player was logged in before.</summary>
    public override StageParty Muster(StageVisit visit, QuestObject quest, ClientBattleData data) => new() { areaID = visit.Area };

    public override void ShowResult(SceneController stage, BattleGains gains) => stage.Ending.GoOnTo("");

    public override void Leave(StageVisit visit) => MySceneManager.SwitchScene(MySceneManager.Type.OP);
}

/// <summary>Adds to the states of the game what only the client knows.</summary>
public static class PrologueState
{
    extension(GlobalStates)
    {
        /// <summary>Whether the prologue is being played, before there is an account.</summary>
        [FixedName]
        public static bool tutorial => GlobalStates.currentMode == GlobalStates.Mode.StageMode
            && QuestPassData.Visit?.Kind is PrologueStage;
    }
}
