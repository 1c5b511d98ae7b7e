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
        if (ClientData.instance.TransferID == "")
            yield return GettingTransferID();
    }

    public static IEnumerator GettingTransferID()
    {
        Reply<string> reply = new();
        yield return Server.AskQuietly(new GetTransferID { deviceID = ClientData.instance.LocalDataCache?.deviceID ?? "" }, reply);
        if (reply.IsFailed)
            Log.Warning("GetTransferID failed!!!");
        else if (reply.Result != "")
            ClientData.instance.TransferID = reply.Result;
    }
}
