using Vellmarch.Shared.Rules;

namespace Vellmarch.Tests.Shared;

public class SpoilsTests
{
    private static readonly QuestObject Row = new() { levelBonusThres = [5, 0], turnBonusThres = [6, 0] };

    /// <param name="levels">The levels of the party.</param>
    /// <param name="told">"low" and "fast" for earned bonuses, and the experience of each.</param>
    [Theory]
    [InlineData(0, "5 4", 6, 0, false, "low fast 100")]
    [InlineData(0, "6 4", 7, 0, false, "100")]
    [InlineData(0, "6 4", 7, 1, true, "low 50")]
    // On this difficulty there is no bonus.
    [InlineData(1, "1", 1, 0, true, "200")]
    [InlineData(0, "", 7, 0, false, "low 200")]
    public void A_victory_brings_more_to_low_levels_in_few_turns_and_if_nobody_falls(
        int difficulty, string levels, int turns, int fallen, bool isLowered, string told)
    {
        StageCache stage = new() { difficulty = difficulty, exp = 100, chest = [new DropItem { value = 1 }, new DropItem { value = 2 }] };
        int[] party = [.. levels.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];
        Spoils won = Spoils.Of(stage, Row, new Victory(turns, fallen, Chests: 1), party, isLowered);
        Assert.Equal(told, $"{(won.IsLow ? "low " : "")}{(won.IsFast ? "fast " : "")}{won.Experience}");
        Assert.Equal(1, Assert.Single(won.Chests).value);
    }
}
