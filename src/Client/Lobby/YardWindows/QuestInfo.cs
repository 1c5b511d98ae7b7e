using Vellmarch.Client.Lobby.Quests;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>An entry of <see cref="QuestPanel"/> for a stage. A press opens the choice of difficulty and ally.</summary>
public sealed class QuestInfo : StageSlip
{
    private int areaID;
    private QuestObject? quest;

    public QuestInfo(float width) : base(width)
    {
        Clicked = GoStage;
        TellAgain.Hide();
    }

    /// <summary>The action points that the stage costs.</summary>
    public int Cost { get; private set; }

    public void Show(int area, QuestObject stage, UserDataObject account)
    {
        (Name, areaID, quest, Cost) = ($"quest {stage.id}", area, stage, StageCosts.Of(stage, area));
        string enemies = Caption.Get("Quests_level", $"{stage.levels?.FirstOrDefault(1)}");
        Show($"{stage.id}", stage.Title, enemies, Cost, stage.cost, QuestAccess.ProgressOf(area, stage, account));
    }

    public void GoStage()
    {
        ButtonSFX.Ok();
        if (quest is not null)
            QuestDiffPanel.Ask(areaID, quest);
    }
}
