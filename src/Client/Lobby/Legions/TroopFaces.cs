using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>The troops of a legion, side by side.</summary>
public sealed class TroopFaces(float size) : TeamFaces(size, Most)
{
    /// <summary>As many as march together.</summary>
    public const int Most = 10;

    /// <summary>Who leads a legion of the player; an empty place for nobody.</summary>
    public static void ShowLeader(GoodsFrame card, int legion)
    {
        if (ClientData.instance.userData?.GetLegionTeamLeaderID(legion) is >= 0 and var leader)
            card.ShowGoods("unit", leader);
        else
            card.Rarity = 0;
    }

    /// <param name="isRested">Shows everybody on their feet; otherwise those who have fallen are dark.</param>
    public void Show(CorpsOfLegionData? legion, bool isRested) => Show(
        [.. (legion?.corps ?? []).Select(static corps => ClientData.GetCorpsData(corps, -1)?.unitID ?? -1)],
        place => isRested || legion?.corpsHP?.ElementAtOrDefault(place) > 0);
}
