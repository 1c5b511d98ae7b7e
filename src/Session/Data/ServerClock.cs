using System.Collections;
using System.Globalization;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Session.Data;

/// <summary>
/// The server's clock. It is asked now and then and runs on by itself in between. Server times are wall-clock times of
/// UTC+8, and their seconds count from eight o'clock on the first day of 1970.
/// </summary>
public sealed class ServerClock
{
    private const float SyncInterval = 1800, RetryInterval = 10;

    private static readonly DateTime Epoch = new(1970, 1, 1, 8, 0, 0);

    private DateTime syncedTime = DateTime.MinValue;

    /// <summary>When the last answer came; below 0 before the first.</summary>
    private double lastSyncTime = -1;

    /// <summary>For how long after it the clock is good enough.</summary>
    private double goodFor = SyncInterval;

    private bool syncingTime;

    /// <summary>
    /// The server's time as well as it is known; it runs on while a new answer is on its way, and before the first one the
    /// device's clock serves.
    /// </summary>
    public DateTime Now
    {
        get
        {
            GetApproxServerTime(false);
            return lastSyncTime < 0 ? DeviceTime : syncedTime.AddSeconds(Elapsed);
        }
    }

    /// <summary>What the device's clock says, as the server would write it.</summary>
    public static DateTime DeviceTime => DateTime.SpecifyKind(Clock.Now.UtcDateTime.AddHours(Epoch.Hour), DateTimeKind.Unspecified);

    private double Elapsed => Clock.ExactRealTime - lastSyncTime;

    /// <summary>
    /// The server's time. Where the last answer is too old or a fresh one is wanted, the server is asked, and this call gives
    /// the time of the last answer. Before the very first answer it is the earliest time there is.
    /// </summary>
    public DateTime GetApproxServerTime(bool forceSync)
    {
        if (!forceSync && lastSyncTime >= 0 && Elapsed <= goodFor)
            return syncedTime.AddSeconds(Elapsed);
        SyncServerTime();
        return syncedTime;
    }

    /// <summary>Asks the server for its time and returns at once.</summary>
    public void SyncServerTime() => CoroutineHub.GetInstance().StartRoutine(QueryServerTime());

    public IEnumerator QueryServerTime()
    {
        if (syncingTime)
            yield break;
        syncingTime = true;
        Reply<string> reply = new();
        try
        {
            yield return Server.AskQuietly(new GetServerTime { UID = "" }, reply);
        }
        finally
        {
            syncingTime = false;
        }
        if (reply.IsFailed)
        {
            Log.Warning("Failed to get server time.");
            // The device's clock may be wrong by days, so it only serves before the first answer.
            if (lastSyncTime < 0)
                SetClock(DeviceTime);
            goodFor = Elapsed + RetryInterval;
        }
        else if (long.TryParse(reply.Result, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long seconds))
        {
            SetClock(ServerTimeToLocalTime(seconds));
        }
    }

    public static DateTime ServerTimeToLocalTime(long serverTime) => Epoch.AddSeconds(serverTime);

    public static long ServerTimeToDateTimeTick(long serverTime) => Epoch.Ticks + serverTime * TimeSpan.TicksPerSecond;

    private void SetClock(DateTime now) => (syncedTime, lastSyncTime, goodFor) = (now, Clock.ExactRealTime, SyncInterval);
}
