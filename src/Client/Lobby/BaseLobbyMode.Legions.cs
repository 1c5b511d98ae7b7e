using System.Collections;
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
        Reply<StartWarResult> reply = new();
        StartWar request = new() { UID = ClientData.instance.userData?.UID, selectLegion = selectLegion };
        yield return openConnect ? Server.Ask(request, reply) : Server.AskQuietly(request, reply);
        if (reply.IsGood)
            yield return UpdateUserData(force: true, teamUseClient: true, updateGuildBuild: false, getNotice: false);
        else if (reply is { Ending: Ending.Refused, Refusal: { } refusal })
            OpenMsg(Caption.Get("Error"), refusal.Caption, null);
        callback?.Invoke(reply.Value);
    }
}
