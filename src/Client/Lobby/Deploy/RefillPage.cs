using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>An item or gems that restore points.</summary>
/// <param name="Points">The points that one of them restores.</param>
/// <param name="AtOnce">The most that can be used at once.</param>
public sealed record RefillOffer(Goods Goods, int Points, int AtOnce);

/// <summary>A kind of points that can be refilled.</summary>
/// <param name="Sign">The sprite of the points.</param>
/// <param name="None">The caption for a player who has none of them.</param>
/// <param name="Has">The player's current points.</param>
/// <param name="Wanted">The points needed for the player's next step; 0 for none.</param>
/// <param name="Full">The caption for a player whose points are full.</param>
public sealed record RefillNeed(string Title, string Sign, string None, int Has, int Most, int Wanted = 0, string Full = "")
{
    /// <summary>The points that a number of an offer would restore now.</summary>
    public int GainOf(RefillOffer offer, int count) => (int)Refill.Gain(Has, offer.Points * count, Most);
}

/// <summary>
/// Restores points of some kind. The bar previews the result, and whether it is enough for the player's next step.
/// </summary>
public abstract partial class RefillPage : LobbyPanel
{
    private RefillOffer? chosen;

    protected RefillPage() => Parts.Add(new Follows(Topic.ActionPoints, Refresh));

    public override void OnOpen(string[] param)
    {
        chosen = null;
        base.OnOpen(param);
        Refresh();
    }

    /// <summary>Shows what the player has bought in the shop.</summary>
    public override void CatchUp() => Refresh();

    /// <summary>All offers that restore these points, whether the player has them or not.</summary>
    protected abstract IEnumerable<RefillOffer> Offers { get; }

    protected abstract RefillNeed Need { get; }

    /// <summary>The caption of the button that uses the offer.</summary>
    protected virtual string WordFor(RefillOffer refill, int count) => Caption.Get("APRecover_use", $"{count}");

    /// <summary>The question before an expensive offer is used; "" to use it at once. The page itself names what would be wasted.</summary>
    protected virtual string Question(RefillOffer refill) => "";

    /// <param name="ended">Called with whether it was used.</param>
    protected virtual IEnumerator Use(RefillOffer refill, int count, Action<bool> ended) =>
        ItemUse.Run(refill.Goods.Id, count, ItemTarget.None, ended);

    /// <summary>The address of the shop that sells the offers.</summary>
    protected virtual string Shop => "/shoppage/item";

    /// <summary>The player's items that meet a condition, as offers.</summary>
    protected static IEnumerable<RefillOffer> OwnItems(Func<ItemDataObject, bool> serves) => (ClientData.instance.userData?.items ?? [])
        .Select(static owned => ClientData.GetItemData(owned.id)).OfType<ItemDataObject>().Where(serves)
        .Select(static item => new RefillOffer(Goods.Item(item.id), item.basicValue, item.MostAtOnce));

    private void GoShop() => UIFrameManager.GoAside(Shop);

    private void Refresh()
    {
        RefillOffer[] held = [.. Offers.Where(static offer => offer.Goods.Held > 0).Take(MostOffers)];
        itemUnits.Fill(held, (card, offer, i) =>
        {
            card.Setup(offer.Goods, $"+{Need.GainOf(offer, 1)}");
            card.Clicked = () => Choose(offer);
            card.IsChosen = offer == chosen;
            card.Position = new Vector2((i - (held.Length - 1) / 2f) * CardStep, -8);
        });
        if (held.Length > 0 && !held.Contains(chosen))
        {
            Choose(held[0]);
            return;
        }
        if (held.Length == 0)
            chosen = null;
        (titleLabel.Caption, sign.SpriteName, noItemTip.Caption) = (Need.Title, Need.Sign, Need.None);
        noItemTip.SetShown(chosen is null);
        goShopButton.SetShown(chosen is null);
        confirmButton.SetShown(chosen is not null);
        amount.SetShown(chosen is { AtOnce: > 1 });
        // This runs each second, also while the player writes another amount.
        if (chosen is not null && MostOf(chosen) is var most && amount.Most != most)
            amount.Most = most;
        Count();
    }

    private void Choose(RefillOffer refill)
    {
        chosen = refill;
        amount.Most = MostOf(refill);
        amount.Value = Need.Wanted > 0 ? Refill.MostUseful(Need.Has, refill.Points, Need.Wanted) : 1;
        Refresh();
    }

    private int MostOf(RefillOffer refill) =>
        Math.Min(Math.Min(refill.AtOnce, refill.Goods.Held), Refill.MostUseful(Need.Has, refill.Points, Need.Most));

    private void Count()
    {
        RefillNeed need = Need;
        int gain = chosen is null ? 0 : need.GainOf(chosen, amount.Value);
        if (chosen is not null)
            confirmButton.Text = WordFor(chosen, amount.Value);
        confirmButton.Enabled = gain > 0;
        (points.Value, points.After) = (need.Has / (float)need.Most, (need.Has + gain) / (float)need.Most);
        now.Text = Caption.Get("APRecover_now", Written(need.Has), Written(need.Most));
        after.Text = gain > 0 ? Caption.Get("APRecover_then", Written(need.Has + gain))
            : need is { Full.Length: > 0 } && need.Has >= need.Most ? Caption.Get(need.Full) : "";
        enough.SetShown(need.Wanted > need.Has);
        this.need.SetShown(need.Wanted > need.Has);
        float place = points.Position.X + points.Width * (Math.Min(1, need.Wanted / (float)need.Most) - 0.5f);
        this.need.Text = Caption.Get("APRecover_need", Written(need.Wanted));
        (enough.Position, this.need.Position) =
            (new Vector2(place, 163), new Vector2(Math.Min(place, (Inside - this.need.Width) / 2), 182));
    }

    private void UseItem()
    {
        if (chosen is not { } refill)
            return;
        RefillNeed need = Need;
        Goods used = refill.Goods with { Amount = amount.Value };
        string waste = used.Kind == GoodsKind.Item ? ItemUse.WasteOf(used, need.Has, refill.Points * amount.Value, need.Most) : "";
        if ((waste == "" ? Question(refill) : waste) is { Length: > 0 } question)
            ItemUse.Confirm(question, Go);
        else
            Go();

        void Go() => CoroutineHub.GetInstance().StartRoutine(Commit(refill));
    }

    private IEnumerator Commit(RefillOffer refill)
    {
        bool isUsed = false;
        yield return Use(refill, amount.Value, used => isUsed = used);
        if (isUsed && Need.Has >= (Need.Wanted > 0 ? Need.Wanted : Need.Most))
            Close();
        else
            Choose(refill);
    }
}
