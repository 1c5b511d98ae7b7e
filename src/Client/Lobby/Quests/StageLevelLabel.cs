using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Client.Lobby.Quests;

/// <summary>
/// The level for which a stage is made. For a company that is much too weak it is red, has a warning sign, and explains how to grow.
/// </summary>
public sealed class StageLevelLabel : IconLabel
{
    private QuestObject? stage;
    private int difficulty;

    public StageLevelLabel()
    {
        Touchable = true;
        Parts.Add(new Explains(() => Advice is { Length: > 0 } advice ? new GoodsDetails(stage!.Title, "", advice) : null));
    }

    /// <summary>The units that would set out.</summary>
    public required Func<IReadOnlyList<int>> Company { get; init; }

    private string Advice => stage is null ? "" : StageGoals.AdviceFor(stage, difficulty, Company());

    /// <param name="difficulty">From 0 on.</param>
    public void Show(QuestObject? stage, int difficulty)
    {
        (this.stage, this.difficulty) = (stage, difficulty);
        Text = Session.Caption.Get("Quests_level", $"{(stage is null ? 0 : StageGoals.LevelOf(stage, difficulty))}");
        bool isTooHard = Advice != "";
        (Style, Icon) = (Lettering.Label.In(isTooHard ? Palette.Brick : Palette.Umber), isTooHard ? "AlertCircle" : "");
    }
}
