using Vellmarch.Battle.Rules;

namespace Vellmarch.Tests.Battle.Rules;

public class RandomTableTests
{
    [Fact]
    public void The_same_seed_gives_the_same_numbers_everywhere()
    {
        Dice dice = new(12345);
        // Fixed numbers, since saves and shared battles of all machines rely on them.
        Assert.Equal([133, 204, 119, 176, 506], Enumerable.Range(0, 5).Select(_ => dice.GetRandRange(0, 1000)));
    }

    [Fact]
    public void A_table_starts_again_one_entry_early()
    {
        RandomTable table = new(7, 5);
        float[] first = Enumerable.Range(0, 4).Select(_ => table.GetNextRandomNum()).ToArray();
        Assert.Equal(first, Enumerable.Range(0, 4).Select(_ => table.GetNextRandomNum()));
        Assert.Equal(4, table.Index);

        table.OverrideIdx(-1);
        table.OverrideIdx(5);
        Assert.Equal(4, table.Index);
        table.OverrideIdx(1);
        Assert.Equal(first[1], table.GetNextRandomNum());
        Assert.Equal(RandomTable.UsualSize, new RandomTable(7, 1).Size);
    }

    [Theory]
    [InlineData(0.9999f, 0, 1000, 999)]
    [InlineData(0.05f, -5, 5, -4)]
    [InlineData(0.5f, 5, 1, 3)]
    [InlineData(0.5f, 3, 3, 3)]
    public void Ranges_cut_towards_zero(float number, int min, int max, int expected) =>
        Assert.Equal(expected, new RandomTable([number, 0]).Range(min, max));
}
