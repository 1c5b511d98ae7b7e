using Vellmarch.Client.Lobby.Deploy;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Offers the player's items that have a certain effect on legions.</summary>
public abstract class LegionRefillPage(ItemEffect effect) : RefillPage
{
    protected override IEnumerable<RefillOffer> Offers => OwnItems(item => item.Effect == effect);

    protected override void LeaveForMarket() => UIFrameManager.GetPage<LegionPanel>()?.Close();
}
