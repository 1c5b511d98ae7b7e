/*
 * Checks the goals that StageGoals lists for a stage, and the number of turns it allows. Each case
 * is a small stage in JSON; the goal texts are joined into one line, so their wording, number and
 * order all count. The captions loaded first are short and differ from each other, so a wrong line
 * shows which caption was picked.
 */
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Client.Battle;

public class StageGoalsTests : DataTest
{
    public StageGoalsTests() => LoadCaptions("""
        {
          "Battle_goal_0": "All home in {0}", "Battle_goal_all": "Or all home", "Battle_goal_1": "Fell {0}", "Battle_goal_3": "Keep {0}", "Battle_goal_5": "Hold out {0}", "DefendVIP_QC_Fail": "{0} falls",
          "QC_Fail": "All fall", "Turns_QC_Fail": "Turn {0} passes", "TurnsOrTime_QC_Fail": "Turn {0} or {1} minutes pass", "LevelBonusCondition_QC": "Level {0}", "LevelBonusCondition_QC_dare": "Dare {0}", "Turns_QC": "By turn {0}", "Result_unhurt": "Nobody falls", "unit_2007": "Wick", "unit_2008": "Pell"
        }
        """);

    /// <summary>
    /// In the cases below, 420 seconds become 7 minutes, and holding out for 7 turns gives 7 turns
    /// although MaxTurn is 20. Difficulty picks the entry of the bonus arrays: entry 0 has level
    /// threshold 0, which adds no line, and turn threshold 5; entry 1 has level 12 and no turn
    /// threshold.
    /// </summary>
    [Theory]
    [InlineData("""{"MaxTurn":9}""", 0, 9, "All home in 9 | All fall | Turn 9 passes")]
    [InlineData("""{"MaxTurn":9,"timeLimitSec":420}""", 0, 9, "All home in 9 | All fall | Turn 9 or 7 minutes pass")]
    [InlineData("""{"MaxTurn":9,"conditionTypes":[1],"conditions":[{"list":[2007,2008]}]}""", 0, 9, "Fell Wick, Pell | Or all home | All fall | Turn 9 passes")]
    // A stage that is won by holding out is not lost when its turns run out.
    [InlineData("""{"MaxTurn":20,"conditionTypes":[5,3],"conditions":[{"list":[7]},{"list":[2008]}]}""", 0, 7, "Hold out 7 | Or all home | Pell falls | All fall")]
    [InlineData("""{"MaxTurn":9,"levelBonusThres":[0,12],"levelBonusRewardIDs":[1,1],"turnBonusThres":[5],"turnBonusRewardIDs":[1]}""", 0, 9, "All home in 9 | All fall | Turn 9 passes | By turn 5")]
    [InlineData("""{"MaxTurn":9,"levelBonusThres":[0,12],"levelBonusRewardIDs":[1,1],"turnBonusThres":[5],"turnBonusRewardIDs":[1]}""", 1, 9, "All home in 9 | All fall | Turn 9 passes | Level 12")]
    [InlineData("""{"MaxTurn":9,"levels":[16],"levelBonusThres":[12],"levelBonusRewardIDs":[1]}""", 0, 9, "All home in 9 | All fall | Turn 9 passes | Dare 12")]
    [InlineData("""{"MaxTurn":9,"exps":[40]}""", 0, 9, "All home in 9 | All fall | Turn 9 passes | Nobody falls")]
    public void A_stage_tells_what_wins_it_what_loses_it_and_what_earns_more(string stage, int difficulty, int turns, string told)
    {
        QuestObject quest = Json.Read<QuestObject>(stage)!;
        Assert.Equal(told, string.Join(" | ", StageGoals.Of(quest, difficulty).Select(static goal => goal.Text)));
        // The turns are asked for without a difficulty, so the two cases that differ only in
        // difficulty expect the same 9.
        Assert.Equal(turns, StageGoals.TurnsOf(quest));
    }
}
