using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Lobby.Market;

/// <summary>A permanent counter of the market. One class serves all of them: items, skill pages, and goodwill.</summary>
public sealed partial class PurchaseThingsPage(string url) : UIFramePage
{
    /// <summary>The only goods to list, taken from an address such as "item#14#17". Empty for all.</summary>
    private string filter = "";

    /// <summary>The kind of goods that the address names, from 0; -1 for none.</summary>
    private int wanted = -1;

    public override string URL => url;

    protected override string Lesson => url switch { MarketPage.Skills => "Shop_Skill", MarketPage.Goodwill => "OpenKP", _ => "Shop_Item" };

    private bool ForKarma => URL == MarketPage.Goodwill;

    private IReadOnlyList<ShopItem>? Entries => ForKarma ? ClientData.Shops.kpShopContent : ClientData.Shops.shopContent;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        filter = param.ElementAtOrDefault(2) ?? "";
        wanted = ForKarma
            ? Array.FindIndex(KarmaKinds, kind => filter.StartsWith(kind.ToString(), StringComparison.OrdinalIgnoreCase)) : -1;
        CatchUp();
    }

    public override void CatchUp() => StartRoutine("open", Open());

    /// <summary>Fetches prices and stock each time. Goods that are known already are shown meanwhile.</summary>
    private IEnumerator Open()
    {
        if (Entries is not null)
            ShowAll();
        yield return ForKarma ? ShopGoods.ForKarma(Entries is null) : ShopGoods.OfShop(Entries is null);
        if (Entries is null)
            BaseLobbyMode.LeaveSection();
        else
            ShowAll();
    }

    private void ShowAll()
    {
        if (goods.Head.Kinds is null && KindsOf() is { } made)
        {
            made.Chosen = _ => List();
            goods.Head.Kinds = made;
        }
        if (goods.Head.Kinds is { } kinds)
            ShowKinds(kinds);
        else
            goods.Head.Title = Caption.Get("Shop_greeting");
        // The player may choose another kind once the page is open.
        wanted = -1;
        goods.List.InPlace(List);
    }

    /// <summary>Leaves out the kinds of which the counter has nothing, and turns to the one that the address names.</summary>
    private void ShowKinds(ChoiceRow<SignChip> kinds)
    {
        for (int i = 0; i < kinds.Choices.Count; i++)
        {
            int kind = kinds.Choices[i].Value;
            kinds.SetState(i, isOpen: true, isShown: Entries?.Any(entry => IsHere(entry, kind)) == true);
        }
        int place = wanted >= 0 ? wanted : kinds.Current;
        if (!kinds.Choices[place].Object.Active)
            place = Math.Max(0, kinds.FirstOpen);
        if (place != kinds.Current)
            kinds.Choose(place);
    }

    private static readonly ShopItemType[] KarmaKinds = [ShopItemType.Unit, ShopItemType.Skill, ShopItemType.Item];

    private ChoiceRow<SignChip>? KindsOf() => URL == MarketPage.Skills ? Kinds.Elements()
        : ForKarma
            ? Kinds.Row([Kinds.Make(0, "icon.AccountGroup", "Place_units"), Kinds.Make(1, "icon.BookOpenPageVariant", "Shop_pages"),
                Kinds.Make(2, "icon.Sack", "Shop_items")])
        : null;

    /// <summary>Updates the prices when a sale begins or ends.</summary>
    private void Follow()
    {
        if (goods.Records.Count > 0)
            goods.List.InPlace(List);
    }

    private void List()
    {
        int kind = goods.Head.Kinds?.CurrentChoice?.Value ?? -1;
        goods.Show([.. (Entries ?? [])
            .Where(entry => IsHere(entry, kind) && (ForKarma && !IsFiltered(kind) || !BackpackPage.FilterID(filter, entry.id)))
            .Select(entry => ShopOffers.Of(entry, ForKarma))]);
        standing.SetShown(goods.Records.Any(static offer => offer.Coin.Kind == GoodsKind.Standing));
    }

    /// <summary>Whether the address, such as "unit#2003", narrows the goods of a kind.</summary>
    private bool IsFiltered(int kind) => kind >= 0 && filter.StartsWith(KarmaKinds[kind].ToString(), StringComparison.OrdinalIgnoreCase);

    private bool IsHere(ShopItem entry, int kind) => URL switch
    {
        MarketPage.Items => entry.type == ShopItemType.Item,
        MarketPage.Skills => entry.type == ShopItemType.Skill
            && (kind < 0 || Skill.GetSkill(entry.id) is not { } skill || (int)skill.Element == kind),
        _ => kind >= 0 && entry.type == KarmaKinds[kind],
    };

    private void ShowStanding() => standing.Amount = Goods.Standing(0).Held;

    private void ShowChosen()
    {
        pane.SetShown(goods.Current is not null);
        if (goods.Current is { } offer)
            pane.Show(offer);
    }

    /// <summary>What was refused may have left the counter, so the goods are fetched anew.</summary>
    private void Buy(Offer offer, int count) => Purchases.Offer(offer, count, refusal =>
    {
        if (refusal is null)
        {
            pane.CountAnew();
            goods.List.InPlace(List);
        }
        else if (this.IsShown())
            StartRoutine("open", Open());
    });
}
