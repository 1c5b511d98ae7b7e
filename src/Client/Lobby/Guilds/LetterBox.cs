using Vellmarch.Session.Storage;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The building of the player's guild from which each member collects a gift now and then.</summary>
internal static class LetterBox
{
    /// <summary>The flag that marks the guild's button; it is 0 while a gift waits.</summary>
    public const string News = "newAltar";

    public static bool HasGift => Rest == TimeSpan.Zero;

    /// <summary>The time until the next gift; null without such a building.</summary>
    public static TimeSpan? Rest
    {
        get
        {
            if (ClientData.instance.userData is not { KnightsGuild: not null } account)
                return null;
            GuildBuilding? row = account.GuildBuildings.Where(static building => building.lv > 0)
                .Select(static building => ClientData.GetGuildBuilding(building.building_id, building.lv))
                .FirstOrDefault(static row => row?.type == BuildingType.Gifts);
            return row?.GetRest(account.buildingDate500, ClientData.ServerNow);
        }
    }

    /// <summary>Marks the guild's button while a gift waits.</summary>
    public static void Remind() => ClientFlag.SetNew(News, HasGift);
}
