namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The rights of the player's rank in the guild.</summary>
internal static class Office
{
    /// <param name="action">The name of the action in the guild's settings.</param>
    public static bool Allows(string action) =>
        ClientData.GetGuildSetting()?.IsAllowed(ClientData.instance.userData?.guildJob, action) == true;
}
