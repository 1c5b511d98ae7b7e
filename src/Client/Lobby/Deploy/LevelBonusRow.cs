using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>The offer to fight a stage at a lower level, which earns more. Whoever fights at such a level anyway earns it too.</summary>
public sealed class LevelBonusRow : OptionRow
{
    private QuestObject? quest;
    private int difficulty;

    public LevelBonusRow()
    {
        Name = "level bonus";
        Switch.Clicked = DegradateLevel;
    }

    /// <summary>Called when the player has taken the offer, or has taken that back.</summary>
    public Action? Changed { get; init; }

    /// <summary>Whether the company fights below its level.</summary>
    public bool IsTaken
    {
        get => Switch.IsOn;
        set => Switch.IsOn = value;
    }

    /// <summary>The highest level at which anybody fights, as the player has chosen.</summary>
    public int MostLevel => IsTaken ? Level : UnitObject.HighestLevel;

    /// <summary>The level at which a company earns more if nobody fights above it; 0 where there is none.</summary>
    private int Level => quest?.levelBonusThres?.ElementAtOrDefault(difficulty) ?? 0;

    private bool IsDaring => quest is not null && StageGoals.IsDaring(quest, difficulty);

    /// <param name="difficulty">From 0 on.</param>
    /// <param name="company">Those who would set out, and perhaps more for whom the stage has no room.</param>
    public void Show(QuestObject quest, int difficulty, IReadOnlyList<int> company)
    {
        (this.quest, this.difficulty) = (quest, difficulty);
        int level = Level, room = quest.PlacesForTeam;
        bool isLow = level > 0 && company.Count > 0 && company.Take(room > 0 ? room : int.MaxValue)
            .All(unit => ClientData.instance.GetUnit(unit)?.GetLv() <= level);
        IsOpen = level > 0 && !isLow;
        // Nothing to choose: they earn it anyway.
        IsGiven = isLow;
        string dare = IsDaring ? "_dare" : "";
        Text = Session.Caption.Get(isLow ? "Deploy_levelLow" : level > 0 ? "Deploy_level" + dare : "Deploy_levelOff", $"{level}");
        Note = level > 0
            ? Session.Caption.Get("Deploy_levelNote", string.Join(",\n", StageGoals.GainsOfLowLevel(quest, difficulty)))
            : Session.Caption.Get("Deploy_levelNone");
        if (!IsOpen)
            IsTaken = false;
    }

    /// <summary>Asks before a company fights below its strength.</summary>
    private void DegradateLevel()
    {
        if (!IsTaken)
        {
            Changed?.Invoke();
            return;
        }
        IsTaken = false;
        Message.Ask(Session.Caption.Get("DegradationLevel"), Session.Caption.Get(
            IsDaring ? "DegradationLevelMsg_dare" : "DegradationLevelMsg", $"{Level}",
            string.Join(", ", StageGoals.GainsOfLowLevel(quest!, difficulty)), $"{StageGoals.LevelOf(quest!, difficulty)}"), () =>
        {
            IsTaken = true;
            Changed?.Invoke();
        });
    }
}
