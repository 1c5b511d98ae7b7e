using Vellmarch.Client.Lobby.Account;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The legions' requests to the server.</summary>
public static class LegionWar
{
    /// <summary>Sends legions to war, and fetches the state of the war.</summary>
    /// <param name="legions">The legions to send; null only fetches the state.</param>
    /// <param name="told">Called with the state of the war; null when the request failed.</param>
    /// <param name="isAwaited">Whether the player waits for the answer.</param>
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
