using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Account;

/// <summary>
/// Sends the player's orders, and brings the account up to date. Both are finished even when the page closes, and no key can be pressed
/// until then: the next order starts from what the former one has left.
/// </summary>
public static class Orders
{
    /// <param name="done">Called with the answer once the account has arrived. The page may have closed by then.</param>
    /// <param name="refused">Called after a refusal, which the player has been told.</param>
    /// <param name="why">Words the reason of a refusal that the captions don't know; null for the usual words.</param>
    public static void Send<T>(
        Request<T> order, Action<T?>? done = null, Action? refused = null, Func<Refusal, string>? why = null) where T : class
    {
        CoroutineHub.GetInstance().StartRoutine(Steps());

        IEnumerator Steps()
        {
            Reply<T> reply = new();
            yield return CarryOut(order, reply, withGuild: false, why);
            if (reply.IsGood)
                done?.Invoke(reply.Value);
            else if (reply.IsAnswered)
                refused?.Invoke();
        }
    }

    /// <summary>The same as a step of a longer routine.</summary>
    /// <param name="withGuild">Whether the order also changes the player's guild.</param>
    public static IEnumerator Run<T>(Request<T> order, Reply<T> reply, bool withGuild = false) where T : class
    {
        yield return CoroutineHub.GetInstance().StartRoutine(CarryOut(order, reply, withGuild, why: null));
    }

    private static IEnumerator CarryOut<T>(Request<T> order, Reply<T> reply, bool withGuild, Func<Refusal, string>? why) where T : class
    {
        using Waiting wait = Waiting.Cover();
        // After a quick answer, the second press of a double click would hit what it has changed.
        Pointer.Rest();
        // The server judges an order by the teams that it knows.
        yield return wait.ForTeams();
        if (wait.IsOver)
            yield break;
        yield return Server.Order(order, reply, why);
        // After a refusal, too: the page offered the order because the account was out of date.
        if (reply.IsAnswered && BaseLobbyMode.instance)
            yield return AccountRefresh.Run(force: true, withGuild, withNotices: true, brought: AccountIn(reply));
    }

    /// <summary>Some orders are answered with the whole account.</summary>
    private static Reply<UserDataObject>? AccountIn(ServerResponseObject reply) =>
        reply is Reply<UserDataObject> { Value: { UID.Length: > 0, units: not null } } whole ? whole : null;
}
