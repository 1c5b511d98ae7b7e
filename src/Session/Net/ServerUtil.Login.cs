using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Session.Net;

/// <summary>The login, and the value that authenticates later commands.</summary>
public static partial class ServerUtil
{
    /// <summary>Logs an account in; the outcome is that of the command "Login".</summary>
    public static IEnumerator LoginProcessing(string seqID, ServerResponseObject output)
    {
        if (PushHelper.instance)
            yield return PushHelper.instance.SyncPuchService();

        LocalDataCacheObject cache = ClientData.instance.LocalDataCache ??= new LocalDataCacheObject();
        if (cache.deviceID == "")
        {
            cache.deviceID = Credential.Make();
            cache.Save();
        }
        yield return RESTCall(
            new Login { UID = seqID, password = cache.deviceID, pushID = ClientData.instance.systemSetting.PushID }, output);
        // Nobody waits for it: the session knows the player already.
        if (ClientData.instance.TransferID == "")
            CoroutineHub.GetInstance().StartRoutine(GettingTransferID());
    }

    public static IEnumerator GettingTransferID()
    {
        LocalDataCacheObject? asked = ClientData.instance.LocalDataCache;
        (string? account, string secret) = (asked?.seqID, asked?.deviceID ?? "");
        ServerResponseObject reply = new();
        yield return RESTCall(new GetTransferID { deviceID = secret }, reply);
        if (reply.IsFailed)
            Log.Warning("GetTransferID failed!!!");
        else if (reply.Result != "" && ClientData.instance.LocalDataCache?.seqID == account)
            ClientData.instance.TransferID = reply.Result;
    }
}
