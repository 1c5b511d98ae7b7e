using System.Collections;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The legions' requests to the server.</summary>
public static class LegionWar
{
    /// <summary>Sends legions to war, and tells how it stands.</summary>
    /// <param name="legions">Null only asks how the war stands.</param>
    /// <param name="told">Takes how the war stands; null when nobody could tell.</param>
    /// <param name="isAwaited">The player waits for it.</param>
    public static IEnumerator Start(List<CorpsOfLegionData>? legions, Action<StartWarResult?>? told, bool isAwaited)
    {
        Reply<StartWarResult> reply = new();
        StartWar request = new() { UID = ClientData.instance.userData?.UID, selectLegion = legions };
        yield return isAwaited ? Server.Ask(request, reply) : Server.AskQuietly(request, reply);
        if (reply.IsGood)
            yield return AccountRefresh.AfterOrder(withNotices: false);
        else if (reply is { Ending: Ending.Refused, Refusal: { } refusal })
            BaseLobbyMode.OpenMsg(Caption.Get("Error"), refusal.Caption, null);
        told?.Invoke(reply.Value);
    }
}
