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

    /// <summary>Whether a server-controlled guild has written to the player since they last had a guild. None writes twice.</summary>
    public bool isGreeted;
}
