using Vellmarch.Session.Data;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>What the player's office in the guild allows.</summary>
internal static class Office
{
    /// <param name="action">A word of the guild's settings.</param>
    public static bool Allows(string action) =>
        ClientData.GetGuildSetting()?.IsAllowed(ClientData.instance.userData?.guildJob, action) == true;
}
