using Microsoft.AspNetCore.DataProtection;
using System.Security.Cryptography;

namespace Vellmarch.Server.Web;

/// <summary>
/// Tickets with which pages know their reader. A game that has logged in gets one for each page that it opens. It holds the player's id,
/// enciphered with a key that lives as long as the server, and is worth nothing after some minutes.
/// </summary>
public sealed class WebTickets(TimeProvider clock)
{
    private static readonly TimeSpan Life = TimeSpan.FromMinutes(10);

    private readonly IDataProtector seal = new EphemeralDataProtectionProvider().CreateProtector("pages");

    public string Give(string uid) => seal.Protect($"{clock.GetUtcNow().ToUnixTimeSeconds()} {uid}");

    /// <summary>The player with this ticket; null for one that is too old or not from here.</summary>
    public string? Read(string? ticket)
    {
        if (string.IsNullOrEmpty(ticket))
            return null;
        try
        {
            string[] parts = seal.Unprotect(ticket).Split(' ', 2);
            long age = clock.GetUtcNow().ToUnixTimeSeconds() - long.Parse(parts[0]);
            return age >= 0 && age < Life.TotalSeconds ? parts[1] : null;
        }
        catch (CryptographicException)
        {
            return null;
        }
    }
}

public sealed class GetWebTicket : Command
{
    public override object Run(Call call) => call.Server.WebTickets.Give(call.UID);
}
