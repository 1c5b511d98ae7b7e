using Vellmarch.Engine.Net;
using Vellmarch.Tests.Session.Net;

namespace Vellmarch.Tests.Session;

public class ClockTests : DataTest
{
    private static readonly DateTime Day = new(1970, 1, 2, 8, 0, 0);

    private readonly PaperServer server = new() { Answer = (_, _) => "86400" };

    public ClockTests() => Transfer.Route(server);

    private int Queries => server.Heard.Count(heard => heard.Command == "GetServerTime");

    private void Settle() => Finish(ClientData.ServerClock.QueryServerTime());

    [Fact]
    public void The_server_is_asked_once_and_its_clock_runs_on()
    {
        Assert.Equal(DateTime.MinValue, ClientData.GetApproxServerTime(false));
        Assert.Equal(DateTime.MinValue, ClientData.GetApproxServerTime(false));
        Finish(Until(() => ClientData.GetApproxServerTime(false) >= Day));
        Assert.Equal(1, Queries);

        DateTime synced = ClientData.GetApproxServerTime(false);
        Frames(1, 60);
        Assert.Equal(60, (ClientData.GetApproxServerTime(false) - synced).TotalSeconds, 1);

        // The old server time is returned while a new one is requested; events begin and end by the running clock.
        Frames(1, 1800);
        Assert.Equal(Day, ClientData.GetApproxServerTime(false));
        Assert.True(ClientData.ServerNow > synced.AddSeconds(1859));
        Finish(Until(() => Queries == 2));
    }

    [Fact]
    public void Without_the_server_the_devices_clock_serves()
    {
        Clock.SetNow(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));
        DateTime evening = new(2026, 5, 1, 20, 0, 0);
        server.Answer = (_, _) => "!broken";
        Assert.Equal(evening, ClientData.ServerNow, TimeSpan.FromSeconds(60));
        Settle();
        Assert.Equal(evening, ClientData.ServerNow, TimeSpan.FromSeconds(60));

        server.Answer = (_, _) => "soon";
        DateTime before = ClientData.ServerNow;
        Settle();
        Assert.True(ClientData.ServerNow >= before);
    }

    [Fact]
    public void Seconds_count_from_eight_in_the_morning()
    {
        Assert.Equal(new DateTime(1970, 1, 1, 8, 0, 0), ClientData.ServerTimeToLocalTime(0));
        Assert.Equal(TimeSpan.TicksPerSecond, ServerClock.ServerTimeToDateTimeTick(1) - ServerClock.ServerTimeToDateTimeTick(0));
    }
}
