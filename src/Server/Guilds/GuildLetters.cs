using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Guilds;

/// <summary>A player's requests to guilds and their invitations.</summary>
public sealed class GuildLetters
{
    /// <summary>The guilds that the player has asked to join.</summary>
    public List<string> asked = [];

    public List<InviteJoinGuildObject> invitations = [];

    /// <summary>When the player closed a guild, in seconds; 0 for never.</summary>
    public long closed;

    /// <summary>Whether a server-controlled guild has written to the player. An older server writes to everybody else.</summary>
    public bool isGreeted;

    /// <summary>When it last did so, in seconds; 0 for never, and where it was not noted.</summary>
    public long greeted;
}
