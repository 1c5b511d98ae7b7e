using System.Net;
using System.Net.Sockets;
using System.Threading.RateLimiting;

namespace Vellmarch.Server.Gateway;

/// <summary>
/// What one source may ask for, so that nobody takes the server from all others. Sources are the addresses of clients; players of one
/// household share theirs.
/// </summary>
public sealed class Limits : IDisposable
{
    /// <summary>The open connections of a source, whatever they are for.</summary>
    public PartitionedRateLimiter<string> Connections { get; } = AtOnce(1000, waiting: 0);

    /// <summary>The requests of a source that are worked on at a time; some more wait for their turn.</summary>
    public PartitionedRateLimiter<string> Requests { get; } = AtOnce(32, waiting: 400);

    /// <summary>The answers that a source has not read yet, in kilobytes. The largest ones have some thousand.</summary>
    public PartitionedRateLimiter<string> Answers { get; } = AtOnce(MostUnread, waiting: 0);

    public const int MostUnread = 8 << 10;

    /// <summary>The files that a source downloads at a time.</summary>
    public PartitionedRateLimiter<string> Downloads { get; } = AtOnce(64, waiting: 400);

    /// <summary>The commands of one player, which run one after the other. Clients send a few at a time.</summary>
    public PartitionedRateLimiter<string> Commands { get; } = AtOnce(1, waiting: 16);

    /// <summary>The commands of a source, which may have many players, that use the accounts or wait for them.</summary>
    public PartitionedRateLimiter<string> Work { get; } = AtOnce(4, waiting: 400);

    /// <summary>
    /// The connections of a source to rooms and for news, each with some megabytes that may wait there. Every player in the lobby has one.
    /// </summary>
    public PartitionedRateLimiter<string> Lines { get; } = AtOnce(120, waiting: 0);

    /// <summary>What a source says in rooms, in letters. Rooms keep much of it for a while, however many they are.</summary>
    public PartitionedRateLimiter<string> Talk { get; } = InTime(most: 8 << 20, every: TimeSpan.FromSeconds(1), back: 64 << 10);

    /// <summary>What the players of a source write to friends. Each two friends have a room that keeps it, and accounts are many.</summary>
    public PartitionedRateLimiter<string> Letters { get; } = InTime(most: 100, every: TimeSpan.FromSeconds(2));

    /// <summary>
    /// What the players of a source write in public. A household has a few who talk, and one of them may have a hundred accounts.
    /// </summary>
    public PartitionedRateLimiter<string> Posts { get; } = InTime(most: 20, every: TimeSpan.FromSeconds(5));

    public PartitionedRateLimiter<string> NewSessions { get; } = InTime(most: 500, every: TimeSpan.FromSeconds(0.2));

    /// <summary>The accounts that a source opens with new secrets: those that it makes, and those that it moves.</summary>
    public PartitionedRateLimiter<string> NewAccounts { get; } = InTime(most: 100, every: TimeSpan.FromMinutes(10));

    /// <summary>The source of a request. With IPv6, a whole household counts as one, since each client can use all its addresses.</summary>
    public static string SourceOf(HttpContext context) => SourceOf(context.Connection.RemoteIpAddress);

    public static string SourceOf(IPAddress? address)
    {
        if (address is null)
            return "";
        return address is { AddressFamily: AddressFamily.InterNetworkV6, IsIPv4MappedToIPv6: false }
            ? Convert.ToHexString(address.GetAddressBytes().AsSpan(0, 7)) : address.MapToIPv4().ToString();
    }

    public void Dispose()
    {
        foreach (PartitionedRateLimiter<string> limiter in (PartitionedRateLimiter<string>[])
            [Connections, Requests, Answers, Downloads, Commands, Work, Lines, Talk, Letters, Posts, NewSessions, NewAccounts])
            limiter.Dispose();
    }

    private static PartitionedRateLimiter<string> AtOnce(int most, int waiting) =>
        PartitionedRateLimiter.Create<string, string>(source => RateLimitPartition.GetConcurrencyLimiter(
            source, _ => new ConcurrencyLimiterOptions { PermitLimit = most, QueueLimit = waiting }));

    /// <param name="most">How many may come at once.</param>
    /// <param name="every">The time after which more may come.</param>
    /// <param name="back">How many that are.</param>
    private static PartitionedRateLimiter<string> InTime(int most, TimeSpan every, int back = 1) =>
        PartitionedRateLimiter.Create<string, string>(source => RateLimitPartition.GetTokenBucketLimiter(
            source, _ => new TokenBucketRateLimiterOptions { TokenLimit = most, TokensPerPeriod = back, ReplenishmentPeriod = every }));
}
