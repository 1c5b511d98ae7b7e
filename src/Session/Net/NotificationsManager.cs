using System.Collections;
using Vellmarch.Engine;

namespace Vellmarch.Session.Net;

/// <summary>Notifies a player who is using another program that all action points are back.</summary>
public static class NotificationsManager
{
    private const string Waiting = "notification";

    static NotificationsManager() => Loop.AddReset(static () => apMaxTime = default);

    /// <summary>Whether the player has enabled notifications.</summary>
    public static bool IsCanNotification => ClientData.instance.systemSetting.isEnablePush;

    /// <summary>When the action points will be full.</summary>
    public static DateTimeOffset apMaxTime { get; set; }

    /// <summary>Starts watching whether the game has the focus.</summary>
    public static void Init() => Host.FocusChanged += static focused =>
    {
        ClearNotification();
        if (!focused && IsCanNotification)
            ProcessAPCase();
    };

    private static void ClearNotification() => CoroutineHub.GetInstance().StopRoutine(Waiting);

    private static void ProcessAPCase()
    {
        if (apMaxTime > Clock.Now)
            CoroutineHub.GetInstance().StartRoutine(Waiting, TellWhenFull());
    }

    private static IEnumerator TellWhenFull()
    {
        // A company that fights by itself meanwhile spends points.
        while (apMaxTime > Clock.Now)
            yield return Wait.RealSeconds((float)(apMaxTime - Clock.Now).TotalSeconds);
        (string title, string text) = (Caption.Get("APFullNotifyTitle"), Caption.Get("APFullNotifyLabel"));
        Log.Info($"[NotificationManger] SendNotification :{title} : {text} at {apMaxTime:yyyy/MM/dd HH:mm:ss}");
        Host.Notify($"{title}: {text}");
    }
}
