using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Guilds;

/// <summary>The buildings of the player's guild.</summary>
public sealed class ListGuildBuild : Query
{
    public string guildID = "";

    public override object Run(Call call)
    {
        if (guildID == "")
            return Array.Empty<KnightsGuildBuilding>();
        Refusal.Unless(call.Player.Account.guildID == guildID, "error_notInAGuild");
        return call.Work.Find<GuildHall>(guildID)?.buildings ?? [];
    }
}
