using Vellmarch.Client.Lobby.Account;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>
/// Sends the orders of the guild's pages, and keeps the player's guild up to date. Both are finished even when their page closes, since the
/// pages change with the player's membership.
/// </summary>
internal static class OwnGuild
{
    /// <summary>The player's guild; null without one.</summary>
    public static KnightsGuildObject? Now => ClientData.instance.userData?.KnightsGuild;

    /// <summary>Fetches the account with the guild and its buildings.</summary>
    public static IEnumerator Refresh()
    {
        yield return CoroutineHub.GetInstance().StartRoutine(AccountRefresh.Run(force: true, withGuild: true, withNotices: false));
    }

    /// <summary>
    /// Sends an order. The guild is fetched again even after a refusal, since that means that somebody else has changed it.
    /// </summary>
    public static IEnumerator Do<T>(Request<T> order, Reply<T> reply) where T : class => Orders.Run(order, reply, withGuild: true);
}
