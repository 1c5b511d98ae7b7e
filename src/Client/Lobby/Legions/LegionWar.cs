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
        StartWar order = new() { UID = ClientData.instance.userData?.UID, selectLegion = legions };
        yield return isAwaited ? Orders.Run(order, reply) : Server.AskQuietly(order, reply);
        if (reply.IsGood && !isAwaited)
            yield return AccountRefresh.Run(force: true, withGuild: false, withNotices: false);
        told?.Invoke(reply.Value);
    }

    /// <summary>Updates the state of the war in the background. A lost answer changes nothing.</summary>
    /// <param name="isAwaited">Whether the player waits for it, and is asked after a while whether to go on.</param>
    public static IEnumerator FetchWar(bool isAwaited = false)
    {
        Reply<StartWarResult> reply = new();
        yield return isAwaited ? Server.Insist(new GetWar(), reply, isNeeded: false) : Server.AskQuietly(new GetWar(), reply);
        if (reply.Value is { } war)
            ClientData.Legion.warStatus = war;
    }

    /// <summary>Updates the status of the legions in the background. A lost answer changes nothing.</summary>
    public static IEnumerator FetchStatus()
    {
        Reply<GetLegionStatusResult> reply = new();
        yield return Server.AskQuietly(new GetLegionStatus(), reply);
        if (reply.Value is { } status)
            ClientData.Legion.legionStatus = status;
    }

    /// <summary>Sends an order about the player's troops, and refreshes the account once it has been carried out.</summary>
    /// <param name="done">Called after a success. After a refusal the player was told the reason.</param>
    public static void Order(Request<Verdict> order, Action? done = null) => Orders.Send(order, _ => done?.Invoke());
}
