using Vellmarch.Client.Lobby.Units;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The troops of a legion, side by side.</summary>
public sealed class TroopFaces(float size) : TeamFaces(size, Most)
{
    /// <summary>The most troops in a legion.</summary>
    public const int Most = LegionOrders.MostTroops;

    /// <summary>Shows the leader of one of the player's legions, or an empty place.</summary>
    public static void ShowLeader(GoodsFrame card, int legion)
    {
        if (ClientData.instance.userData?.GetLegionTeamLeaderID(legion) is >= 0 and var leader)
            card.ShowGoods(Goods.Unit(leader));
        else
            card.Rarity = 0;
    }

    /// <param name="isRested">Shows all troops as healthy; otherwise defeated ones are dark.</param>
    public void Show(CorpsOfLegionData? legion, bool isRested) => Show(
        [.. (legion?.corps ?? []).Select(static corps => ClientData.GetCorpsData(corps, -1)?.unitID ?? -1)],
        place => isRested || legion?.corpsHP?.ElementAtOrDefault(place) > 0);
}
