using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Market;

/// <summary>A counter that is always open. One class serves them all: for items, for pages, and for goodwill.</summary>
public sealed partial class PurchaseThingsPage(string url) : UIFramePage
{
    public override string URL => url;

    protected override string Lesson => url switch { MarketPage.Skills => "Shop_Skill", MarketPage.Goodwill => "OpenKP", _ => "" };

    public void Show(IReadOnlyList<Offer> offers)
    {
        goods.Head.Title = Caption.Get("Shop_greeting");
        List(offers);
    }

    /// <param name="kinds">What the goods can be narrowed to.</param>
    /// <param name="offersOf">What there is of a kind.</param>
    public void Show(ChoiceRow<SignChip> kinds, Func<int, IReadOnlyList<Offer>> offersOf)
    {
        goods.Head.Kinds = kinds;
        kinds.Chosen = _ => List(offersOf(kinds.CurrentChoice.Value));
        kinds.Choose(0);
    }

    internal void Choose(Offer offer, int count = 1)
    {
        goods.Choose(offer);
        pane.Show(offer, count);
    }

    private void List(IReadOnlyList<Offer> offers)
    {
        goods.Records = offers;
        goods.Choose(offers.Take(1));
    }

    private void ShowChosen()
    {
        pane.SetShown(goods.Current is not null);
        if (goods.Current is { } offer)
            pane.Show(offer);
    }
}
