using System.Globalization;
using Vellmarch.Shared;

namespace Vellmarch.Client.Lobby.Market;

/// <summary>The stalls of one kind, with their goods.</summary>
public sealed partial class ShopPage(string url, ShopPage.ShopType shopType) : UIFramePage
{
    private Store? store;

    /// <summary>The kinds of stalls, as the server numbers them. Each has a tab of its own in the market.</summary>
    public enum ShopType
    {
        /// <summary>Stalls that come and go with a festival.</summary>
        Event,

        /// <summary>Stalls with new goods every month.</summary>
        Monthly,

        Permanent,
    }

    public override string URL => url;

    protected override string Lesson => shopType == ShopType.Event ? "OpenShop_Prize" : "";

    /// <param name="param">May hold the number of a stall.</param>
    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        int wanted = int.TryParse(param.ElementAtOrDefault(2), NumberStyles.None, CultureInfo.InvariantCulture, out int id) ? id
            : store?.ID ?? -1;
        StartRoutine("open", Open(wanted));
    }

    public override void CatchUp() => StartRoutine("open", Open(store?.ID ?? -1));

    private IEnumerator Open(int wanted)
    {
        bool isKnown = ClientData.Shops.activityZone is not null;
        yield return ShopGoods.Stores(!isKnown);
        if (ClientData.Shops.activityZone is not { } zones)
        {
            BaseLobbyMode.LeaveSection();
            yield break;
        }
        stores.InPlace(() => stores.Records = StallsOf(zones));
        ShowStalls(stores.Records.Count > 0);
        // The first stall with goods opens, beginning with the one that was asked for.
        foreach (Store one in stores.Records.OrderBy(one => one.ID != wanted).ToArray())
        {
            if (one.ID != store?.ID)
                stores.ScrollTo(stores.Records.ToList().IndexOf(one));
            yield return Enter(one);
            if (goods.Records.Count > 0 || !this.IsShown())
                yield break;
        }
        if (stores.Records.Count > 0)
            Message.Tell(Caption.Get("Warning"), Caption.Get("GetActivityShopItemListFailed"), BaseLobbyMode.LeaveSection);
    }

    private Store[] StallsOf(IEnumerable<ActivityStoreZone> zones) =>
        [.. zones.Where(zone => zone.type == (int)shopType).Select(Describe)];

    private static Store Describe(ActivityStoreZone zone)
    {
        TimeSpan? left = DateTimeTextConverter.TryParse(zone.endTime, out DateTime end) ? end - ClientData.ServerNow : null;
        ActivityStoreContent? first = ClientData.Shops.activityStoreList.GetValueOrDefault(zone.id)?.FirstOrDefault();
        return new Store(zone.id, Caption.Get(zone.name), first is null ? null : ShopOffers.Of(first, zone.id).Coin, left, zone.url ?? "");
    }

    private void ChooseStore(Store one)
    {
        if (one != store)
            StartRoutine("open", Enter(one));
    }

    /// <summary>Opens a stall. Its stock is fetched each time, since only the server knows it.</summary>
    private IEnumerator Enter(Store one)
    {
        store = one;
        goods.Head.Title = one.Name;
        List(one);
        bool isClosed = false, isKnown = ClientData.Shops.activityStoreList.ContainsKey(one.ID);
        // A lost answer says nothing about the stall, and the goods that are known stay.
        yield return ShopGoods.OfStore(
            one.ID, !isKnown, answer => isClosed = answer.IsFailed && !(isKnown && answer.IsDisconnect));
        if (isClosed)
        {
            BaseLobbyMode.LeaveSection();
            yield break;
        }
        if (one.Coin is null && ClientData.Shops.activityZone is { } zones)
        {
            // The currency of this stall is known now.
            stores.InPlace(() => stores.Records = StallsOf(zones));
            store = stores.Records.FirstOrDefault(known => known.ID == one.ID) ?? one;
        }
        stores.Refresh();
        List(one);
    }

    private void List(Store one)
    {
        Offer[] offers = [.. (ClientData.Shops.activityStoreList.GetValueOrDefault(one.ID) ?? [])
            .Select(entry => ShopOffers.Of(entry, one.ID))];
        if (goods.Current?.Store == one.ID)
            goods.Renew(offers);
        else
            goods.Show(offers);
    }

    private void ShowChosen()
    {
        pane.SetShown(goods.Current is not null);
        if (goods.Current is { } offer)
            pane.Show(offer);
    }

    private void Buy(Offer offer, int count) => Purchases.Offer(offer, count, refusal =>
    {
        if (refusal is null)
            pane.CountAnew();
        if (store is not { } open || !this.IsShown())
            return;
        // The stall has closed meanwhile.
        if (refusal?.Word == "error_ItemNotFound")
            BaseLobbyMode.LeaveSection();
        else
            StartRoutine("open", Enter(open));
    });

    /// <param name="Coin">The currency of the stall; null until the player has been there.</param>
    /// <param name="Left">The time until it closes; null for a permanent stall.</param>
    /// <param name="View">The picture of the stall.</param>
    public sealed record Store(int ID, string Name, Goods? Coin, TimeSpan? Left, string View);
}
