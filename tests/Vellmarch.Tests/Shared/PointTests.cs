namespace Vellmarch.Tests.Shared;

public class PointTests
{
    [Fact]
    public void Points_measure_compare_and_add()
    {
        Point a = new(1, 1), b = new(4, -3);
        Assert.Equal((7, 25), (a.ManhattanDistance(b), a.SquareDistance(b)));
        Assert.Equal((2, 5, 3, 7), (new Point(5, 2).Min, new Point(5, 2).Max, new Point(-7, 3).AbsMin, new Point(-7, 3).AbsMax));
        Assert.Equal(new Point(4, 6), 2 * new Point(2, 3));
        Assert.Equal(new Point(-3, 4), a - b);
        Assert.Equal("(0, -12)", new Point(0, -12).ToString());
        Assert.False(a.Equals((object?)null) || a.Equals("(1, 1)") || a.Equal(b));
        a.Assign(b);
        Assert.True(a.Equal(new Point(b)));
        Assert.Equal(int.MinValue, new Point(int.MinValue, int.MinValue).AbsMax);
    }

    [Theory]
    [InlineData(int.MaxValue, 0, false)]
    [InlineData(-int.MaxValue, 5, false)]
    [InlineData(int.MinValue, 0, true)]
    [InlineData(0, 0, true)]
    public void Two_values_mean_no_cell(int x, int y, bool isValid) => Assert.Equal(isValid, new Point(x, y).IsValid);
}
