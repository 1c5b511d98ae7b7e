using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby;

/// <summary>The legions' requests to the server.</summary>
public sealed partial class BaseLobbyMode
{
    /// <summary>Takes how the war stands; null when nobody could tell.</summary>
    public delegate void StartWarCallback(StartWarResult? status);

    /// <summary>Sends legions to war.</summary>
    /// <param name="selectLegion">Null only asks how the war stands.</param>
    public IEnumerator StartWar(List<CorpsOfLegionData>? selectLegion, StartWarCallback? callback, bool openConnect)
    {
        if (openConnect)
            OpenConnectingPage();
        yield return null;
        StartWarServerResponseObject reply = new();
        yield return ServerUtil.RESTCall(new StartWar { UID = ClientData.instance.userData?.UID, selectLegion = selectLegion }, reply);
        StartWarResult? status = reply.IsFailed ? null : reply.res;
        if (status is null)
        {
            Log.Error(reply.Result);
            Log.Error("StartWar Failed!");
        }
        else if (string.IsNullOrEmpty(status.error))
        {
            Log.Info("StartWar OK!");
            yield return UpdateUserData(force: true, teamUseClient: true, updateGuildBuild: false, getNotice: false);
        }
        else
        {
            OpenMsg(Caption.Get("Error"), status.error, null);
        }
        callback?.Invoke(status);
        if (openConnect)
        {
            yield return null;
            CloseConnectingPage();
        }
    }
}
