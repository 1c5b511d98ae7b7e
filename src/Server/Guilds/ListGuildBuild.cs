using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Guilds;

/// <summary>The buildings of the player's guild.</summary>
public sealed class ListGuildBuild(Requests.ListGuildBuild asked) : Query
{
    public override object Run(Call call)
    {
        if (asked.guildID == "")
            return Array.Empty<KnightsGuildBuilding>();
        Refusal.Unless(call.Player.Account.guildID == asked.guildID, "error_notInAGuild");
        return call.Work.Find<GuildHall>(asked.guildID)?.buildings ?? [];
    }
}
