using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Market;

/// <summary>Buys goods of the shops, from any page.</summary>
public static class Purchases
{
    /// <summary>Asks the player to confirm, buys, and shows the goods.</summary>
    /// <param name="ended">Called with why the shop has refused; null for goods that were bought.</param>
    public static void Offer(Offer offer, int count, Action<Refusal?> ended) => Message.AskPrice(
        Caption.Get("KarmaPurchaseItem"),
        Caption.Get("KarmaBuyCaption", (offer.Coin with { Amount = offer.Coin.Amount * count }).AsPrice, NameOf(offer, count)),
        () => Buy(offer, count, ended));

    public static void Buy(Offer offer, int count, Action<Refusal?> ended)
    {
        int agreed = offer.Coin.Amount * count;
        CoroutineHub.GetInstance().StartRoutine(offer.Entry is { } entry
            ? Steps(new BuyStuff
            {
                itemType = entry.type, itemID = entry.id, itemCount = count,
                currency = entry.priceType < 0 ? entry.currency.ToString() : "", buyKPItem = offer.ForKarma, agreed = agreed,
            })
            : Steps(new BuyActivityItem { activityID = offer.Store, shopID = offer.Slot, amount = count, agreed = agreed }));

        IEnumerator Steps<T>(Request<T> order) where T : class
        {
            Belongings before = Belongings.Now();
            Reply<T> reply = new();
            yield return Orders.Run(order, reply);
            // A sale has begun or ended since the page was opened.
            if (reply.Refusal?.Word == "error_PriceChanged")
                yield return Activities.Update();
            if (reply.IsGood)
                Show(offer, count, before);
            if (reply.IsAnswered)
                ended(reply.Refusal);
        }
    }

    /// <summary>What the player gets, with the amount if it is more than one.</summary>
    private static string NameOf(Offer offer, int count)
    {
        int amount = offer.Goods.Amount * count;
        return amount > 1 ? Caption.Get("Shop_many", offer.Title, Written(amount)) : offer.Title;
    }

    /// <summary>Reveals companions one by one; for all other goods a short notice is enough.</summary>
    private static void Show(Offer offer, int count, Belongings before)
    {
        if (offer.Name != "" || offer.Goods.Kind != GoodsKind.Unit)
        {
            Notice.Show(Caption.Get("KarmaBuySuccess", NameOf(offer, count)));
            return;
        }
        Reveal.Play(RewardEntry.Of(Enumerable.Repeat(offer.Goods with { Amount = 1 }, offer.Goods.Amount * count), before));
    }
}
