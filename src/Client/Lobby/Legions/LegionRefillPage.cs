using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Equipment;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Offers the player's items that have a certain effect on legions.</summary>
/// <param name="shop">The caption with the address of the stall that sells them.</param>
public abstract class LegionRefillPage(ItemEffect effect, string shop) : RefillPage
{
    protected override string Shop => Caption.Get(shop);

    protected override IEnumerable<RefillOffer> Offers => OwnItems(item => item.Effect == effect);

    /// <summary>The caption that asks before items are used, and what it names besides them.</summary>
    protected abstract (string Caption, string Place) Asked { get; }

    protected override string Question(RefillOffer refill) =>
        Caption.Get(Asked.Caption, refill.Goods.Name, Asked.Place);

    /// <summary>Fetches what the items have changed besides the player's own points.</summary>
    protected virtual IEnumerator Update()
    {
        yield break;
    }

    protected override IEnumerator Use(RefillOffer refill, int count, Action<bool> ended)
    {
        bool isUsed = false;
        yield return ItemUse.Run(refill.Goods.Id, count, Target, used => isUsed = used);
        if (isUsed)
            yield return Update();
        ended(isUsed);
    }

    /// <summary>The place that the items are used on.</summary>
    protected virtual ItemTarget Target => ItemTarget.None;
}
