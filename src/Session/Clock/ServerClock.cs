using System.Collections;
using System.Globalization;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Session;

/// <summary>
/// The server's clock, synchronized now and then. Server times are in UTC+8, and their seconds count from eight o'clock on the first day of
/// 1970.
/// </summary>
public sealed class ServerClock
{
    private const float SyncInterval = 1800, RetryInterval = 10;

    private static readonly DateTime Epoch = new(1970, 1, 1, 8, 0, 0);

    private DateTime syncedTime = DateTime.MinValue;

    /// <summary>The time of the last answer; below 0 before the first one.</summary>
    private double lastSyncTime = -1;

    /// <summary>How long the clock stays accurate enough after an answer.</summary>
    private double goodFor = SyncInterval;

    private bool syncingTime;

    /// <summary>The best estimate of the server's time; before the first answer, the device's clock.</summary>
    public DateTime Now => lastSyncTime < 0 ? DeviceTime : syncedTime.AddSeconds(Elapsed);

    /// <summary>The device's time in the server's time zone.</summary>
    public static DateTime DeviceTime => DateTime.SpecifyKind(Clock.Now.UtcDateTime.AddHours(Epoch.Hour), DateTimeKind.Unspecified);

    private double Elapsed => Clock.RealTime - lastSyncTime;

    /// <summary>
    /// The server's time. When the last answer is too old or a fresh one is wanted, the server is asked, and this call returns the time of
    /// the last answer; before the very first answer, the earliest possible time.
    /// </summary>
    public DateTime GetApproxServerTime(bool forceSync)
    {
        if (!forceSync && lastSyncTime >= 0 && Elapsed <= goodFor)
            return syncedTime.AddSeconds(Elapsed);
        SyncServerTime();
        return syncedTime;
    }

    /// <summary>Starts a request for the server's time.</summary>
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

    /// <summary>The player's own date and time at a moment of the server's clock, for display.</summary>
    public static DateTime OnOwnClock(DateTime serverTime) =>
        DateTime.SpecifyKind(serverTime.AddHours(-Epoch.Hour), DateTimeKind.Utc).ToLocalTime();

    /// <summary>Writes when something was, by the player's own clock. A day without a year is the last one of that name.</summary>
    public static string WrittenMoment(DateTime ownTime)
    {
        DateTime lastYear = OnOwnClock(ClientData.ServerNow).Date.AddYears(-1);
        return Caption.Dates.Write(ownTime, ownTime.Date <= lastYear ? "Date_lastYear" : "Date_moment");
    }

    [FixedName]
    public static long ServerTimeToDateTimeTick(long serverTime) => Epoch.Ticks + serverTime * TimeSpan.TicksPerSecond;

    private void SetClock(DateTime now) => (syncedTime, lastSyncTime, goodFor) = (now, Clock.RealTime, SyncInterval);
}
