using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Vellmarch.Server.Gateway;

/// <summary>All open sessions. They end with the server; clients then open new ones and authenticate again.</summary>
public sealed class Sessions(TimeProvider clock)
{
    /// <summary>The lifetime of a session. Clients drop theirs a little earlier.</summary>
    public static readonly TimeSpan Life = TimeSpan.FromMinutes(60);

    private const string KeyLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    private const int KeyLength = 64;

    /// <summary>More players than begin at the same time. Without a limit, one client could fill the memory within an hour.</summary>
    private const int MostWithoutLogin = 10_000;

    private readonly ConcurrentDictionary<string, Session> open = new();
    private readonly ConcurrentQueue<Session> latest = new();
    private DateTimeOffset lastSweep = clock.GetUtcNow();

    /// <summary>The orders of each player by which they may lose something.</summary>
    private readonly ConcurrentDictionary<string, SeenOrders> orders = new();

    /// <param name="source">Where the client is.</param>
    public Session Open(string source = "")
    {
        DateTimeOffset now = clock.GetUtcNow();
        Sweep(now);
        string id = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        Session session = new(id, RandomNumberGenerator.GetString(KeyLetters, KeyLength), now) { Source = source };
        open[session.Id] = session;
        latest.Enqueue(session);
        while (latest.Count > MostWithoutLogin && latest.TryDequeue(out Session? old))
        {
            if (old.Account is null)
                open.TryRemove(old.Id, out _);
        }
        return session;
    }

    public Session? Find(string? id) =>
        id != null && open.TryGetValue(id, out Session? session) && clock.GetUtcNow() - session.Began < Life ? session : null;

    /// <summary>Notes an order that has been carried out. The client that gave it learns from the answer how things stand.</summary>
    public void NoteOrder(Session session, string account) => OrdersOf(account).Add(session);

    /// <summary>Notes that a client learns how things stand: it gets the account, or is told to look again.</summary>
    /// <returns>Whether it knew already, since no other device had given an order.</returns>
    public bool CatchUp(Session session, string account) => OrdersOf(account).CatchUp(session);

    /// <summary>Closes all sessions of an account.</summary>
    public void CloseAll(string account)
    {
        foreach (Session session in open.Values.Where(session => session.Account == account))
            open.TryRemove(session.Id, out _);
    }

    private SeenOrders OrdersOf(string account) => orders.GetOrAdd(account, static _ => new SeenOrders());

    private void Sweep(DateTimeOffset now)
    {
        if (now - lastSweep < TimeSpan.FromMinutes(1))
            return;
        lastSweep = now;
        foreach (Session session in open.Values.Where(session => now - session.Began >= Life))
            open.TryRemove(session.Id, out _);
    }
}
