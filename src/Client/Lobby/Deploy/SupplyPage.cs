using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Market;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>
/// Offers to restock the team's skills that run short, or the notes for quick clears. All are ticked at first; a press leaves one out.
/// </summary>
public sealed partial class SupplyPage : LobbyPanel
{
    /// <summary>Skills with fewer copies are offered, and restocked to this number.</summary>
    private const int Enough = 10;

    /// <summary>Notes for quick clears are restocked to this number.</summary>
    private const int ManyNotes = 100;

    private static readonly ConstID[] Shops = [ConstID.NormalShop, ConstID.ExSkillShop, ConstID.KarmaShop];

    private Occasion occasion = null!;

    /// <param name="Times">How often the goods have to be bought.</param>
    private sealed record Need(Offer Offer, int Times)
    {
        public bool IsTaken { get; set; } = true;

        public GoodsKind Coin => Offer.Coin.Kind;

        public int Cost => Offer.Coin.Amount * Times;
    }

    /// <summary>What supplies are offered for.</summary>
    /// <param name="Find">Finds what is missing, once the goods of the shops are known.</param>
    /// <param name="Bought">Called after a purchase.</param>
    /// <param name="Without">Called when the player goes on without; null if there is nothing to go on to.</param>
    private sealed record Occasion(string Text, Func<IEnumerable<Need>> Find, Action Bought, Action? Without = null)
    {
        /// <summary>The caption of the key that goes on without.</summary>
        public string No { get; init; } = "Supply_no";

        /// <summary>Called when it is known what the shops sell.</summary>
        public Action? Looked { get; init; }

        /// <summary>Whether the player is on the way into a battle, and can ask for some rest from the question.</summary>
        public bool IsOnTheWay { get; init; }
    }

    public override string URL => "/supplyskill/";

    /// <summary>The number of the team's skills that run short, and of those that shops sell: all, until the shops are known.</summary>
    /// <param name="teams">The kind of teams, of which the selected one counts.</param>
    /// <param name="places">The places that the stage has for the team.</param>
    public static (int All, int Sold) ShortOf(TeamKind teams, int places)
    {
        bool areShopsKnown = Array.TrueForAll(
            Shops, static shop => ClientData.Shops.activityStoreList.ContainsKey(ClientData.GetConstValue(shop)));
        Dictionary<int, int> skills = ClientData.instance.userData?.GetShortSkills(Enough, Enough, teams, places) ?? [];
        return (skills.Count, areShopsKnown ? skills.Keys.Count(AccountRules.IsSold) : skills.Count);
    }

    /// <summary>Whether skills run short and the player has not turned the question off.</summary>
    public static bool IsWanted(TeamKind teams, int places) => ShortOf(teams, places).Sold > 0 && SupplyReminder.MayAsk;

    /// <summary>Offers supplies before a battle.</summary>
    /// <param name="then">Called whether the player buys or not, but not when the page is closed.</param>
    public static void OpenOnTheWay(TeamKind teams, int places, Action then) =>
        Open(new Occasion(AboutSkills, () => MissingSkills(teams, places), then, then) { IsOnTheWay = true });

    /// <summary>Offers supplies at the player's request.</summary>
    /// <param name="looked">Called when it is known what the shops sell, which <see cref="ShortOf"/> depends on.</param>
    /// <param name="bought">Called only after a purchase.</param>
    public static void Open(TeamKind teams, int places, Action looked, Action bought) =>
        Open(new Occasion(AboutSkills, () => MissingSkills(teams, places), bought) { Looked = looked });

    /// <summary>Offers notes for quick clears.</summary>
    /// <param name="fight">Called when the player would rather fight.</param>
    public static void OpenForNotes(int note, Action bought, Action fight) => Open(
        new Occasion(Caption.Get("SupplyAutoScroll_Msg", $"{ManyNotes}"), () => MissingNotes(note), bought, fight) { No = "DeployUnit" });

    private static string AboutSkills => Caption.Get("SupplySkill_Msg", $"{Enough}");

    private static void Open(Occasion occasion)
    {
        // A second press does nothing while the shops are still being fetched.
        if (UIFrameManager.GetOrAddPage<SupplyPage>() is { } page)
            CoroutineHub.GetInstance().StartOnce("supplies", page.Load(occasion));
    }

    private IEnumerator Load(Occasion wanted)
    {
        bool isGivenUp = false;
        // Covered at once, so that nobody leaves for another page, over which the offer would open.
        using (Waiting.Cover())
        {
            yield return CoroutineHub.AtOnce([.. Shops.Select(shop => ShopGoods.OfStore(
                ClientData.GetConstValue(shop), isAwaited: true, reply => isGivenUp |= reply.Ending == Ending.Lost))]);
        }
        // Whoever had enough of waiting has gone back, and does not set out any more.
        if (isGivenUp)
            yield break;
        wanted.Looked?.Invoke();
        List<Need> needs = [.. wanted.Find()];
        if (needs.Count == 0)
        {
            if (wanted.IsOnTheWay)
                wanted.Bought();
            else
                Notice.Show(Caption.Get("SupplySkill_None"));
            yield break;
        }
        (occasion, Message.Text, NoButton.Caption) = (wanted, wanted.Text, wanted.No);
        AskOpenCheckBox.IsOn = false;
        AskOpenCheckBox.SetShown(wanted.IsOnTheWay);
        NoButton.SetShown(wanted.Without is not null);
        // Enter pressed on and on goes on with a battle that was meant. Otherwise it begins none, and neither buys nor leaves out anything.
        (NoButton.Enamel, YesButton.Enamel, ground.Answering) = wanted.IsOnTheWay ? (Enamel.Gold, Enamel.Teal, Answering.ByKeys)
            : (Enamel.Paper, Enamel.Gold, Answering.AfterArrow);
        skillList.Records = needs;
        Refresh();
        UIFrameManager.GoURL(URL);
    }

    private static IEnumerable<Need> MissingSkills(TeamKind teams, int places) =>
        (ClientData.instance.userData?.CheckSkillPossessed(Enough, Enough, teams, places) ?? [])
            .Select(static missing => Find(ShopItemType.Skill, missing.Key, missing.Value)).OfType<Need>()
            .Where(static need => need.Coin is GoodsKind.Gold or GoodsKind.Karma);

    /// <summary>The notes up to the usual stock, for a quarter of the gold, but at least a pack; for gems just one.</summary>
    private static IEnumerable<Need> MissingNotes(int note)
    {
        if (Find(ShopItemType.Item, note, ManyNotes - ClientData.instance.GetItemNum(note)) is not { } need)
            return [];
        int payable = need.Coin == GoodsKind.Gem ? 1 : need.Offer.Coin.Held / 4 / Math.Max(1, need.Offer.Coin.Amount);
        return [need with { Times = Math.Clamp(payable, 1, need.Times) }];
    }

    private static Need? Find(ShopItemType type, int id, int missing)
    {
        if (ClientData.Shops.GetShopTradeContentByMultiShops(type, id) is not { } goods)
            return null;
        int pieces = Math.Max(1, goods.num);
        return new Need(ShopOffers.Of(goods, goods.activityShopID), (missing + pieces - 1) / pieces);
    }

    private void Mark(Need need)
    {
        need.IsTaken = !need.IsTaken;
        Refresh();
    }

    private static void Fill(SupplySlip slip, Need need)
    {
        Goods goods = need.Offer.Goods;
        slip.Name = $"supply {goods.Id}";
        slip.Show(need.Offer, goods.Held, goods.Held + need.Times * goods.Amount, need.Cost, need.IsTaken);
    }

    private void Refresh()
    {
        skillList.Refresh();
        // Only notes have another price than gold and goodwill.
        GoodsKind coin = skillList.Records.Select(static need => need.Coin)
            .FirstOrDefault(static coin => coin != GoodsKind.Karma, GoodsKind.Gold);
        CostLabel.Coin = new Goods(coin).Word;
        (CostLabel.Amount, CostLabel_karma.Amount) = (Sum(coin), Sum(GoodsKind.Karma));
        CostLabel_karma.SetShown(skillList.Records.Any(static need => need.Coin == GoodsKind.Karma));
        Goods[] missing =
        [
            .. new[] { new Goods(coin, Amount: Sum(coin)), Goods.Karma(Sum(GoodsKind.Karma)) }.Where(static price => !price.IsHeld)
                .Select(static price => price with { Amount = price.Amount - price.Held }),
        ];
        together.Text = missing is [] ? Caption.Get("Supply_together") : Caption.Get("Need_missing", Armory.PriceInWords(missing));
        together.Color = missing is [] ? Palette.Umber : Palette.Brick;
        YesButton.Enabled = missing is [] && skillList.Records.Any(static need => need.IsTaken);
    }

    private int Sum(GoodsKind coin) =>
        skillList.Records.Where(need => need.IsTaken && need.Coin == coin).Sum(static need => need.Cost);

    /// <summary>Remembers the wish not to be asked again, however the page is left.</summary>
    public override void OnClose()
    {
        if (occasion.IsOnTheWay && AskOpenCheckBox.IsOn)
            SupplyReminder.NoteRefusal();
        base.OnClose();
    }

    private void GoOn()
    {
        Close();
        occasion.Without?.Invoke();
    }

    private void Buy()
    {
        List<Need> taken = [.. skillList.Records.Where(static need => need.IsTaken)];
        Orders.Send(new BuyMultipleShopItem
        {
            activityID = taken.ConvertAll(static need => need.Offer.Store), shopID = taken.ConvertAll(static need => need.Offer.Slot),
            amount = taken.ConvertAll(static need => need.Times), agreed = taken.ConvertAll(static need => need.Cost),
        }, _ =>
        {
            Close();
            occasion.Bought();
        });
    }
}

/// <summary>A skill that runs short: its number before and after the purchase, and the price.</summary>
public sealed class SupplySlip : Slip
{
    private readonly GoodsFrame icon;
    private readonly Label title, have, then;
    private readonly Sprite arrow;
    private readonly PriceTag price;

    public SupplySlip()
    {
        Children.Add(Tick = new CheckBox { Name = "tick", Touchable = false });
        Children.Add(icon = new GoodsFrame { Name = "icon", Width = 48, Height = 48, Touchable = false });
        Children.Add(title = new Label { Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Pivot = Pivot.Left });
        Children.Add(have = new Label { Name = "have", Style = Lettering.Number.In(Palette.Brick), Pivot = Pivot.Right });
        Children.Add(arrow = new Sprite { SpriteName = "icon.ArrowRightBold", Width = 22, Height = 22, Color = Palette.Wheat });
        Children.Add(then = new Label { Name = "then", Style = Lettering.Number.In(Palette.Pine), Pivot = Pivot.Left });
        Children.Add(price = new PriceTag { Name = "price", Height = 28, Pivot = Pivot.Left });
    }

    public CheckBox Tick { get; }

    public void Show(Offer offer, int count, int after, int cost, bool isTaken)
    {
        icon.ShowGoods(offer.Goods);
        title.Text = offer.Title;
        (have.Text, then.Text) = ($"{count}", $"{after}");
        price.Show(offer.Coin with { Amount = cost });
        (Tick.IsOn, price.Alpha, then.Alpha) = (isTaken, isTaken ? 1 : 0.45f, isTaken ? 1 : 0.45f);
    }

    protected override void Arrange()
    {
        float y = Box.Center.Y + 1;
        Tick.Position = new Vector2(Box.Left + 32, y);
        icon.Position = new Vector2(Box.Left + 80, y);
        title.Position = new Vector2(Box.Left + 118, y);
        title.Width = Math.Max(1, Width - 392);
        have.Position = new Vector2(Box.Right - 212, y);
        arrow.Position = new Vector2(Box.Right - 192, y);
        then.Position = new Vector2(Box.Right - 172, y);
        price.Position = new Vector2(Box.Right - 112, y);
    }
}
