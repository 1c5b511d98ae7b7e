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
    /// <param name="ended">Called with whether it was bought.</param>
    public static void Offer(Offer offer, int count, Action<bool> ended) => Message.Ask(
        Caption.Get("KarmaPurchaseItem"),
        Caption.Get(
            "KarmaBuyCaption", Written(offer.Coin.amount * count),
            ClientData.instance.GetAnyName(offer.Coin.type ?? "", offer.Coin.id), NameOf(offer, count)),
        () => CoroutineHub.GetInstance().StartRoutine(Buy(offer, count, ended)));

    public static IEnumerator Buy(Offer offer, int count, Action<bool> ended)
    {
        Belongings before = Belongings.Now();
        HashSet<string?> weapons = [.. Weapons()];
        bool isBought;
        if (offer.Entry is { } entry)
        {
            Reply<UserDataObject> reply = new();
            yield return Server.Do(new BuyStuff
            {
                itemType = entry.type, itemID = entry.id, itemCount = count,
                currency = entry.priceType < 0 ? entry.currency.ToString() : "", buyKPItem = offer.ForKarma,
                agreed = offer.Coin.amount * count,
            }, reply);
            isBought = reply.IsGood;
            // A sale has begun or ended since the page was opened.
            if (reply.Refusal?.Word == "error_PriceChanged")
                yield return Activities.Update();
        }
        else
        {
            Reply<string> reply = new();
            yield return Server.Do(new BuyActivityItem
            {
                activityID = offer.Store, shopID = offer.Slot, amount = count, agreed = offer.Coin.amount * count,
            }, reply);
            isBought = reply.IsGood;
        }
        if (isBought)
        {
            yield return AccountRefresh.AfterOrder();
            Show(offer, count, before, [.. Weapons().Where(uuid => !weapons.Contains(uuid))]);
        }
        ended(isBought);
    }

    /// <summary>What the player gets, with the amount if it is more than one.</summary>
    private static string NameOf(Offer offer, int count)
    {
        int amount = Math.Max(1, offer.Goods.amount) * count;
        return amount > 1 ? Caption.Get("Shop_many", offer.Title, Written(amount)) : offer.Title;
    }

    private static IEnumerable<string?> Weapons() => (ClientData.instance.userData?.weapons ?? []).Select(static weapon => weapon.uuid);

    /// <summary>Reveals companions and weapons one by one; for all other goods a short notice is enough.</summary>
    private static void Show(Offer offer, int count, Belongings before, List<string?> weapons)
    {
        if (offer.Name != "" || offer.Goods.type is not ("unit" or "weapon"))
        {
            Notice.Show(Caption.Get("KarmaBuySuccess", NameOf(offer, count)));
            return;
        }
        int pieces = Math.Max(1, offer.Goods.amount) * count;
        Reveal.Play(RewardEntry.Of(Enumerable.Range(0, pieces).Select(i =>
            new CommonlyObject(offer.Goods.type, offer.Goods.id, 1) { uuid = weapons.ElementAtOrDefault(i) }), before));
    }
}
