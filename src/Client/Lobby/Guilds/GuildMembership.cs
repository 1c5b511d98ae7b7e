using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The player's guild and rank. Others can change them while the player is away.</summary>
/// <param name="Player">The player's account.</param>
/// <param name="Guild">The guild's id; empty without one.</param>
internal sealed record GuildMembership(string Player, string Guild, string Name, string Job)
{
    private const string File = "guildMembership";

    public bool IsMember => Guild != "";

    public static GuildMembership Now
    {
        get
        {
            UserDataObject? account = ClientData.instance.userData;
            return account?.guildID is { Length: > 0 } guild
                ? new(account.UID ?? "", guild, account.guildName ?? "", account.guildJob ?? "")
                : new(account?.UID ?? "", "", "", "");
        }
    }

    /// <summary>The membership that the player has last seen; the present one if none was stored.</summary>
    public static GuildMembership Seen =>
        Json.TryRead(ClientFlag.GetStr(File), out GuildMembership? seen) && seen.Player == Now.Player ? seen : Now;

    public void Keep() => ClientFlag.SetStr(File, Json.Write(this));

    /// <summary>Describes what has changed since an earlier membership.</summary>
    public string Since(GuildMembership before) =>
        Guild == before.Guild ? Caption.Get("Guild_newOffice", Caption.Get("GuildJob" + Job))
        : IsMember ? Caption.Get("Guild_joined", Name)
        : Caption.Get("Guild_left", before.Name);
}
