using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Battle.Stage;

public enum GoalKind
{
    /// <summary>Reaching one of these wins the battle.</summary>
    Win,

    /// <summary>Each of these loses the battle.</summary>
    Lose,

    /// <summary>Gives an extra reward.</summary>
    Bonus,
}

/// <summary>A condition that wins or loses a battle, or gives a bonus.</summary>
/// <param name="Gain">The extra reward, such as "Plain Ink x3".</param>
public readonly record struct Goal(GoalKind Kind, string Text, string Gain = "", Met Met = Met.Open);

/// <summary>Describes the goals of a stage in words.</summary>
public static class StageGoals
{
    /// <summary>
    /// Companies this many levels below a stage's lose half of their automatic battles from the third area on, as <c>bench/Battles</c>
    /// measures. A player who thinks still wins most.
    /// </summary>
    private const int MuchStronger = 8;

    /// <summary>Companies up to this many levels below a stage's still win it with care, and with another try.</summary>
    private const int StillPossible = 15;

    private const int SecondsInMinute = 60;

    /// <param name="difficulty">From 0 on.</param>
    /// <param name="isTooHigh">Whether a company has set out above the level that earns more.</param>
    public static IReadOnlyList<Goal> Of(QuestObject quest, int difficulty = 0, bool isTooHigh = false)
    {
        IReadOnlyList<(QuestConditionType Type, int[] Values)> conditions = QuestCondition.Of(quest).Conditions;
        List<Goal> goals = [.. conditions.Where(static one => !IsDefence(one.Type))
            .Select(static one => new Goal(GoalKind.Win, Describe(one.Type, one.Values)))];
        if (!conditions.Any(static one => one.Type is QuestConditionType.WipeEnemyInTurns))
            goals.Add(new Goal(GoalKind.Win, Caption.Get("Battle_goal_all")));
        goals.AddRange(conditions.Where(static one => IsDefence(one.Type))
            .Select(static one => new Goal(GoalKind.Lose, DescribeLoss(one.Type, one.Values))));
        goals.Add(new Goal(GoalKind.Lose, Caption.Get("QC_Fail")));
        if (!conditions.Any(static one => one.Type is QuestConditionType.SurviveTurns))
        {
            goals.Add(new Goal(GoalKind.Lose, quest.timeLimitSec < 0
                ? Caption.Get("Turns_QC_Fail", Written(quest.MaxTurn))
                : Caption.Get("TurnsOrTime_QC_Fail", Written(quest.MaxTurn), Written(quest.timeLimitSec / SecondsInMinute))));
        }
        goals.AddRange(BonusesOf(quest, difficulty, isTooHigh: isTooHigh));
        return goals;
    }

    /// <summary>
    /// The goals that earn more. Before the battle, a second gain of the same goal has a line of its own, without words; the result has
    /// room for both in one.
    /// </summary>
    /// <param name="difficulty">From 0 on.</param>
    /// <param name="won">After a victory: which of them were met.</param>
    /// <param name="isTooHigh">Before a victory: whether the bonus for low levels is missed already.</param>
    public static IEnumerable<Goal> BonusesOf(QuestObject quest, int difficulty, Spoils? won = null, bool isTooHigh = false)
    {
        string low = IsDaring(quest, difficulty) ? "LevelBonusCondition_QC_dare" : "LevelBonusCondition_QC";
        return
        [
            .. Bonus(low, quest.levelBonusThres, quest.levelBonusRewardIDs, isTooHigh ? false : won?.IsLow),
            .. Bonus("Turns_QC", quest.turnBonusThres, quest.turnBonusRewardIDs, won?.IsFast),
            .. (won?.Experience ?? quest.exps.At(difficulty)) > 0
                ? (Goal[])[new(GoalKind.Bonus, Caption.Get("Result_unhurt"), Caption.Get("Result_expTwice"), MetOf(won?.IsUnhurt))] : [],
        ];

        IEnumerable<Goal> Bonus(string words, int[]? limits, int[]? rewards, bool? isMet) =>
            limits.At(difficulty) is > 0 and var limit && difficulty < rewards?.Length
                ? (won is null ? GainsOf(rewards[difficulty]) : [string.Join(", ", GainsOf(rewards[difficulty]))]).DefaultIfEmpty("")
                    .Select((gain, i) => new Goal(GoalKind.Bonus, i == 0 ? Caption.Get(words, Written(limit)) : "", gain, MetOf(isMet)))
                : [];

        static Met MetOf(bool? isMet) => isMet switch { null => Met.Open, true => Met.Yes, false => Met.No };
    }

    /// <summary>Whether the level that earns more lies below the one for which the stage is made.</summary>
    public static bool IsDaring(QuestObject quest, int difficulty) => quest.levelBonusThres.At(difficulty) < LevelOf(quest, difficulty);

    /// <summary>What a company earns that fights at a low level.</summary>
    /// <param name="difficulty">From 0 on.</param>
    public static IEnumerable<string> GainsOfLowLevel(QuestObject quest, int difficulty) =>
        GainsOf(quest.levelBonusRewardIDs.At(difficulty));

    /// <summary>The goals to reach, in one line.</summary>
    public static string InShort(QuestObject quest) =>
        string.Join(". ", QuestCondition.Of(quest).Conditions.Select(static one => Describe(one.Type, one.Values)));

    /// <summary>The number of turns of a battle. Stages that are won by surviving end earlier.</summary>
    public static int TurnsOf(QuestObject quest) =>
        QuestCondition.Of(quest).Conditions.Where(static one => one.Type is QuestConditionType.SurviveTurns)
            .Select(static one => one.Values.FirstOrDefault(int.MaxValue))
            .Append(quest.MaxTurn).Min();

    /// <summary>The turn in which a battle has ended. Legions and survivors have already counted the next one.</summary>
    public static int LastTurnOf(StageBattle battle) => battle is LegionBattle
        ? battle.stageCommands.Count(static order => order.type == StageCommand.CommandType.Exchange)
        : Math.Min(battle.gameState.TurnCount, TurnsOf(battle.quest));

    /// <summary>The level of companions for which a stage is made; 0 if it is made for none.</summary>
    public static int LevelOf(QuestObject quest, int difficulty) => quest.levels?.ElementAtOrDefault(difficulty) ?? 0;

    /// <summary>The levels of the player's own companions among some units, the highest first.</summary>
    public static IEnumerable<int> LevelsOf(IEnumerable<int> company) =>
        company.Select(static unit => ClientData.instance.GetUnit(unit)?.GetLv() ?? 0).Where(static level => level > 0).OrderDescending();

    /// <summary>Tells how to grow if a stage is much too hard, otherwise nothing.</summary>
    public static string AdviceFor(QuestObject quest, int difficulty, IEnumerable<int> company)
    {
        (int level, int second) = (LevelOf(quest, difficulty), SecondLevelOf(company));
        return second > 0 && second + MuchStronger <= level ? Caption.Get("Battle_tooHard", $"{level}", $"{second}") : "";
    }

    /// <summary>Whether a company is so far below a stage that growing helps it more than any idea.</summary>
    public static bool IsFarBelow(QuestObject quest, int difficulty, IEnumerable<int> company) =>
        SecondLevelOf(company) is > 0 and var second && second + StillPossible < LevelOf(quest, difficulty);

    /// <summary>Whether a condition only names a unit or a cell to protect.</summary>
    public static bool IsDefence(QuestConditionType type) => type is QuestConditionType.DefendVIP or QuestConditionType.DefendSpot;

    /// <summary>Describes how the stage is lost by a condition to protect something.</summary>
    public static string DescribeLoss(QuestConditionType type, int[] values) => Caption.Get($"{type}_QC_Fail", WhatIn(type, values));

    /// <summary>The second highest level of a company, since one strong companion carries none.</summary>
    private static int SecondLevelOf(IEnumerable<int> company) => LevelsOf(company).Take(2).LastOrDefault();

    private static IEnumerable<string> GainsOf(int reward) =>
        (ClientData.GetRewardInfo(reward)?.content ?? []).Select(static drop => drop.Goods.InWords);

    private static string Describe(QuestConditionType type, int[] values) => Caption.Get($"Battle_goal_{(int)type}", WhatIn(type, values));

    private static string WhatIn(QuestConditionType type, int[] values) => type switch
    {
        QuestConditionType.Assassinate or QuestConditionType.DefendVIP => string.Join(
            ", ", values.Select(static id => Caption.GetUnitName(id))),
        QuestConditionType.WipeEnemyInTurns or QuestConditionType.SurviveTurns => Written(values.FirstOrDefault()),
        _ => "",
    };
}
