using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Session.Net;

/// <summary>
/// Synchronizes the player's notification setting with the server. A desktop has no push service, so there is never a token.
/// </summary>
public sealed class PushHelper : Component
{
    public static PushHelper? instance { get; private set; }

    [FixedName]
    public static bool IsRegistered => instance && GetRegisterId != "";

    public static string GetRegisterId => "";

    /// <summary>Destroys a second instance at once.</summary>
    protected override void OnCreated()
    {
        if (instance)
        {
            Destroy();
            return;
        }
        instance = this;
        Object.KeepAcrossScenes();
    }

    public void StartSync() => StartRoutine("Sync", Sync());

    /// <summary>Would fetch the device's push token; a desktop has none.</summary>
    public IEnumerator SyncPuchService()
    {
        yield break;
    }

    private IEnumerator Sync()
    {
        yield return SyncPuchService();
        yield return SyncServer();
    }

    private static IEnumerator SyncServer()
    {
        ClientData data = ClientData.instance;
        while (!data.IsAccountLoaded)
            yield return Wait.Seconds(1);

        Reply<PushData> known = new();
        yield return Server.AskQuietly(new GetPushData(), known);
        if (known.IsFailed || !Json.TryRead(known.Result, out PushDataObject? stored))
            yield break;
        data.pushDataObject = stored;
        SystemSetting wish = data.systemSetting;
        if ((stored.PushID, stored.isPushSetToServer, stored.isEnablePush) == (wish.PushID, wish.isPushSetToServer, wish.isEnablePush))
            yield break;
        PushDataObject changed = new()
        {
            PushID = wish.PushID, isPushSetToServer = wish.isPushSetToServer, isEnablePush = wish.isEnablePush,
        };
        Reply<PushData> answer = new();
        yield return Server.AskQuietly(new SetPushData { pushData = Json.Write(changed), platform = Platform }, answer);
        if (!answer.IsFailed && Json.TryRead(answer.Result, out PushDataObject? accepted))
            data.pushDataObject = accepted;
    }

    /// <summary>The number by which the server knows this kind of device.</summary>
    private static int Platform => OperatingSystem.IsWindows() ? 2 : OperatingSystem.IsMacOS() ? 1 : 13;
}
