using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>A lost battle in words: why it is lost, and what may help the next time.</summary>
internal static class DefeatWords
{
    /// <summary>The number of remarks on playing that fit every defeat.</summary>
    private const int Remarks = 5;

    public static string Why(StageBattle battle)
    {
        if (!battle.Units.Exists(static unit => unit.Side == GameState.Turn.Player))
            return Caption.Get("Battle_lostAll");
        if (battle.stageCommands is [.., { type: StageCommand.CommandType.TimeUp }])
            return Caption.Get("Battle_lostTime");
        return Neglected(battle) is var (type, values) ? StageGoals.DescribeLoss(type, values) + "."
            : Caption.Get("Battle_lostTurns", $"{battle.gameState.TurnLimit}");
    }

    /// <summary>
    /// What decides the stage helps more than strength, until the company is so far below its level that growing helps more.
    /// </summary>
    public static string Hint(SceneController stage, IEnumerable<int> company)
    {
        (StageBattle battle, QuestObject quest) = (stage.Battle, stage.Battle.quest);
        (int difficulty, bool counts) = (stage.Visit.Difficulty, stage.Visit.Kind.Counts);
        string idea = quest.defeatHint != "" ? quest.defeatHint : quest.failedHint;
        if (idea != "" && !(counts && StageGoals.IsFarBelow(quest, difficulty, company)))
            return idea;
        if (counts && StageGoals.AdviceFor(quest, difficulty, company) is { Length: > 0 } advice)
            return advice;
        if (quest.isAutoPlay || stage.IsAuto)
            return Caption.Get(quest.isAutoPlay ? "Battle_lostHint" : "Battle_lostHint_auto");
        bool wasLate = battle.Units.Exists(static unit => unit.Side == GameState.Turn.Player) && Neglected(battle) is null;
        return Caption.Get(!wasLate ? $"Battle_lostHint_{Random.Shared.Next(Remarks)}"
            : battle.questConditions.Conditions.Any(static one => one.Type is QuestConditionType.OccupySpot) ? "Battle_lostHint_way"
            : "Battle_lostHint_turns");
    }

    /// <summary>The condition by which the company had to protect something, and has not; null if it has.</summary>
    private static (QuestConditionType Type, int[] Values)? Neglected(StageBattle battle)
    {
        foreach ((QuestConditionType type, int[] values) in battle.questConditions.Conditions)
        {
            if (StageGoals.IsDefence(type) && QuestCondition.CheckCondition(type, values, battle) == QuestCondition.Outcome.Lost)
                return (type, values);
        }
        return null;
    }
}
