using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Rules;

/// <summary>Who can join a guild, and how.</summary>
public static class GuildDoor
{
    /// <summary>Ways to join, as in the guilds' settings: at once, after a request, or by invitation only.</summary>
    public const string Open = "PUBLIC", Asks = "ASK", Closed = "CLOSED";

    extension(KnightsGuildObject guild)
    {
        public bool HasFreeChair => guild.memberAmount < guild.maxMemberAmount;

        /// <summary>
        /// The key of the reason why nobody can join or ask to; null when somebody can. Whoever asks at a full guild waits there: its
        /// officers would never hear otherwise that a chair is wanted which somebody has left.
        /// </summary>
        public string? WhyNobodyCanAsk => !guild.isHiring ? "error_GuildNotHiring"
            : guild.joinMethod == Closed ? "error_GuildClosed"
            : guild.HasFreeChair || guild.joinMethod == Asks ? null : "error_GuildFull";

        /// <summary>
        /// Whether a player can walk in. Whoever leads a guild always can: they may have left it while its records could not be read, and
        /// nobody else could open to them.
        /// </summary>
        public bool IsOpenTo(string? uid) => guild.leaderID == uid || (guild.joinMethod == Open && guild.WhyNobodyCanAsk is null);
    }
}
