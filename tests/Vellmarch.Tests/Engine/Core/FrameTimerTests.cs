namespace Vellmarch.Tests.Engine.Core;

public class FrameTimerTests
{
    private sealed class Machine : TimeProvider
    {
        public long Counter { get; set; }

        public DateTimeOffset Date { get; set; } = new(2026, 5, 1, 22, 0, 0, TimeSpan.Zero);

        public override long TimestampFrequency => 1000;

        public override long GetTimestamp() => Counter;

        public override DateTimeOffset GetUtcNow() => Date;
    }

    [Theory]
    [InlineData(16, 0.016, 0.016)]
    [InlineData(16, 2, 0.016)]
    [InlineData(16, -3600, 0.016)]
    [InlineData(16, 28800, 28800)]
    [InlineData(28800000, 28800, 28800)]
    public void A_night_asleep_is_noticed_whatever_the_counter_says(long counted, double passed, float expected)
    {
        Machine machine = new();
        FrameTimer timer = new(machine);
        machine.Counter += counted;
        machine.Date += TimeSpan.FromSeconds(passed);
        Assert.Equal(expected, timer.Next());
        machine.Counter += 20;
        machine.Date += TimeSpan.FromSeconds(0.02);
        Assert.Equal(0.02f, timer.Next());
    }
}
