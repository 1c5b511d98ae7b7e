using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Lobby.Market;

/// <summary>The stalls of the market: who is there, what they have, and what the player takes.</summary>
public sealed partial class ShopPage : UIFramePage
{
    private Store? store;

    public override string URL => "/activityshoppage/";

    /// <summary>Shows stalls with their goods and opens the first one.</summary>
    public void Show(IReadOnlyList<Store> open)
    {
        stores.Records = open;
        if (open.Count > 0)
            ChooseStore(open[0]);
    }

    internal void Choose(Offer offer) => goods.Choose(offer);

    internal void ChooseStore(Store one)
    {
        store = one;
        stores.Refresh();
        goods.Head.Title = one.Name;
        goods.Records = [.. one.Offers.OrderBy(static offer => offer.IsSoldOut)];
        goods.Choose(goods.Records.Take(1));
    }

    private void ShowChosen()
    {
        pane.SetShown(goods.Current is not null);
        if (goods.Current is { } offer)
            pane.Show(offer);
    }

    /// <param name="Coin">What is paid there.</param>
    /// <param name="Left">Until it closes; null for one that stays.</param>
    public sealed record Store(string Name, CommonlyObject Coin, TimeSpan? Left, IReadOnlyList<Offer> Offers);
}
