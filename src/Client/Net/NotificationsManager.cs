using System.Collections;
using Vellmarch.Client.Data;
using Vellmarch.Engine;

namespace Vellmarch.Client.Net;

/// <summary>Reminds a player who has turned to another program that all action points are back.</summary>
public static class NotificationsManager
{
    private const string Waiting = "notification";

    /// <summary>The player wants to be told.</summary>
    public static bool isEnable { get; set; }

    /// <summary>When the action points will be full.</summary>
    public static DateTimeOffset apMaxTime { get; set; }

    /// <summary>Listens for the player leaving and coming back.</summary>
    public static void Init() => Host.FocusChanged += focused =>
    {
        CoroutineHub hub = CoroutineHub.GetInstance();
        hub.StopRoutine(Waiting);
        if (!focused && isEnable && apMaxTime > Clock.Now)
            hub.StartRoutine(Waiting, TellWhenFull());
    };

    private static IEnumerator TellWhenFull()
    {
        yield return Wait.RealSeconds((float)(apMaxTime - Clock.Now).TotalSeconds);
        Log.Info($"[NotificationManger] {apMaxTime}");
        Host.Notify(Caption.Get("APFullNotifyTitle"));
    }
}
