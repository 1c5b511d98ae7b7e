using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The rights of the player's rank in the guild.</summary>
internal static class Office
{
    private static string? Own => ClientData.instance.userData?.guildJob;

    /// <param name="action">The name of the action in the guild's settings.</param>
    public static bool Allows(string action) => ClientData.GetGuildSetting()?.IsAllowed(Own, action) == true;

    /// <summary>Whether the player may give a member another rank.</summary>
    public static bool MayAppoint(string theirs, string job) => ClientData.GetGuildSetting()?.MayAppoint(Own, theirs, job) == true;

    public static bool MayDismiss(string theirs) => ClientData.GetGuildSetting()?.MayDismiss(Own, theirs) == true;
}
