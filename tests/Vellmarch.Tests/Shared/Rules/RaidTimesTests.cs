using Vellmarch.Shared.Rules;

namespace Vellmarch.Tests.Shared.Rules;

public class RaidTimesTests
{
    /// <summary>Each pair is a shorter and a longer time: a raid ends for somebody without reason when they come too close.</summary>
    [Theory]
    [InlineData(RaidTimes.LeastPause, RaidTimes.Beat, "the room drops heartbeats of good clients")]
    [InlineData(2 * RaidTimes.Beat, RaidTimes.LeastSilence, "one lost heartbeat is enough to be sent away")]
    [InlineData(RaidTimes.LeastSilence, RaidTimes.LongestSilence, "the host asks in vain to send somebody away")]
    [InlineData(RaidTimes.BeatsOfATurn, RaidTimes.BeatsOfOthers, "others end the turn of a host who still decides")]
    [InlineData(RaidTimes.LongestSilence + RaidTimes.Search, RaidTimes.Return, "members come back to a room that has forgotten too much")]
    public void No_time_overtakes_another(float shorter, float longer, string otherwise) => Assert.True(shorter < longer, otherwise);
}
