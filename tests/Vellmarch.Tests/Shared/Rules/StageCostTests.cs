using Vellmarch.Shared.Rules;

namespace Vellmarch.Tests.Shared;

public class StageCostTests
{
    [Theory, InlineData(15, 7), InlineData(1, 1), InlineData(0, 0)]
    public void Half_of_little_is_still_something_and_half_of_nothing_is_nothing(int usual, int onSale)
    {
        ActivityDataObject sale = new() { type = StageCost.Activity, value = 500 };
        QuestObject stage = new() { cost = usual };
        Assert.Equal((usual, onSale), (StageCost.Of(1, stage, null, [], []), StageCost.Of(1, stage, null, [], [sale])));
    }
}
