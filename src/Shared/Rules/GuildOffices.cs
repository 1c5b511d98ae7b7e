using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>The ranks in a guild, and what members may do with each other.</summary>
public static class GuildOffices
{
    public const string President = "president", VicePresident = "vice-president", Member = "member";

    extension(KnightsGuildSetting settings)
    {
        /// <summary>Whether a member may give another one a rank. "president" hands over the guild.</summary>
        /// <param name="own">The member's own rank.</param>
        /// <param name="theirs">The present rank of the other one.</param>
        public bool MayAppoint(string? own, string? theirs, string job) => theirs != job && theirs != President && job switch
        {
            President => settings.IsAllowed(own, "SetPresident"),
            VicePresident => settings.IsAllowed(own, "SetVicePresident"),
            Member => settings.IsAllowed(own, "SetMember"),
            _ => false,
        };

        /// <summary>Whether a member may send another one away. Only the president does so with others who have an office.</summary>
        public bool MayDismiss(string? own, string? theirs) =>
            settings.IsAllowed(own, "KickFromGuild") && (theirs == Member || own == President && theirs != President);
    }
}
