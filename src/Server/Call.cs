using Vellmarch.Server.Files;
using Vellmarch.Server.Gateway;
using Vellmarch.Server.Storage;

namespace Vellmarch.Server;

/// <summary>The context of a command: the player who sent it, the stored records, the world's tables and the time.</summary>
/// <param name="account">Null for commands that need no login.</param>
public sealed partial class Call(ServerParts server, Session session, string? account, Work work, string address)
{
    public ServerParts Server => server;

    public Tables Tables => server.Tables;

    public Work Work => work;

    public Session Session => session;

    /// <summary>The server's address for this client, without a "/" at the end.</summary>
    public string Address => address;

    /// <summary>The host name and port of the address, also where the address leaves out the usual port.</summary>
    public string Host => new Uri(address).GetComponents(UriComponents.HostAndPort, UriFormat.UriEscaped);

    /// <summary>The player's account id. It is taken from the session, never from the parameters.</summary>
    public string UID => account ?? throw new Refusal(Refusal.BadRequest);

    public ServerTime Now { get; } = new(server.Clock.GetUtcNow());

    /// <summary>The player's own record of a type, created if there is none yet.</summary>
    public T Own<T>() where T : class, new() => work.Get<T>(UID);
}
