using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Market;
using Vellmarch.Shared.Requests;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Offers to restock the team's skills that run short. All are ticked at first; a press leaves one out.</summary>
public sealed partial class SupplyPage : LobbyPanel
{
    /// <summary>Skills with fewer copies are offered, and restocked to this number.</summary>
    private const int Enough = 10;

    private static readonly string[] Coins = ["gold", "karma"];

    private static readonly ConstID[] Shops = [ConstID.NormalShop, ConstID.ExSkillShop, ConstID.KarmaShop];

    private TeamKind teams = TeamKind.Quests;
    private bool isOnTheWay;
    private Action? then;

    /// <param name="Times">How often the goods have to be bought.</param>
    private sealed record Need(int Skill, Offer Offer, int Times)
    {
        public bool IsTaken { get; set; } = true;

        public int Cost => Offer.Coin.amount * Times;
    }

    public override string URL => "/supplyskill/";

    /// <summary>The number of the team's skills that run short.</summary>
    /// <param name="teams">The kind of teams, of which the selected one counts.</param>
    public static int ShortOf(TeamKind teams) => ClientData.instance.userData?.GetShortSkills(Enough, Enough, teams)?.Count ?? 0;

    /// <summary>Whether skills run short and the player has not turned the question off.</summary>
    public static bool IsWanted(TeamKind teams) => ShortOf(teams) > 0 && SupplyReminder.MayAsk;

    /// <summary>Offers supplies before a battle.</summary>
    /// <param name="then">Called whether the player buys or not, but not when the page is closed.</param>
    public static void OpenOnTheWay(TeamKind teams, Action then) => Open(teams, isOnTheWay: true, then);

    /// <summary>Offers supplies at the player's request.</summary>
    /// <param name="bought">Called only after a purchase.</param>
    public static void Open(TeamKind teams, Action bought) => Open(teams, isOnTheWay: false, bought);

    private static void Open(TeamKind teams, bool isOnTheWay, Action then)
    {
        if (UIFrameManager.GetOrAddPage<SupplyPage>() is not { } page)
            return;
        // A second press does nothing while the shops are still being fetched.
        (page.teams, page.isOnTheWay, page.then) = (teams, isOnTheWay, then);
        CoroutineHub.GetInstance().StartOnce("supplies", page.Load());
    }

    private IEnumerator Load()
    {
        foreach (ConstID shop in Shops)
            yield return ShopGoods.OfStore(ClientData.GetConstValue(shop), isAwaited: true);
        Dictionary<int, int> missing = ClientData.instance.userData?.CheckSkillPossessed(Enough, Enough, teams) ?? [];
        List<Need> needs = [.. missing.Select(Find).OfType<Need>()];
        if (needs.Count == 0)
        {
            if (isOnTheWay)
                then?.Invoke();
            else
                Notice.Show(Caption.Get("SupplySkill_None"));
            yield break;
        }
        Message.Text = Caption.Get("SupplySkill_Msg", $"{Enough}");
        AskOpenCheckBox.IsOn = false;
        AskOpenCheckBox.SetShown(isOnTheWay);
        NoButton.SetShown(isOnTheWay);
        skillList.Records = needs;
        Refresh();
        UIFrameManager.GoURL(URL);
    }

    private static Need? Find(KeyValuePair<int, int> missing)
    {
        ActivityStoreContent? goods = ClientData.Shops.GetShopTradeContentByMultiShops(ShopItemType.Skill, missing.Key);
        if (goods is not { currency: "gold" or "karma" })
            return null;
        int pieces = Math.Max(1, goods.num);
        return new Need(missing.Key, ShopOffers.Of(goods, goods.activityShopID), (missing.Value + pieces - 1) / pieces);
    }

    private void Mark(Need need)
    {
        need.IsTaken = !need.IsTaken;
        Refresh();
    }

    private static void Fill(SupplySlip slip, Need need)
    {
        (Offer offer, int has) = (need.Offer, ClientData.instance.GetSkillNum(need.Skill));
        slip.Name = $"supply {need.Skill}";
        slip.Show(need.Skill, has, has + need.Times * Math.Max(1, offer.Goods.amount), offer.Coin.type ?? "", need.Cost, need.IsTaken);
    }

    private void Refresh()
    {
        skillList.Refresh();
        (CostLabel.Amount, CostLabel_karma.Amount) = (Sum("gold"), Sum("karma"));
        YesButton.Enabled = skillList.Records.Any(static need => need.IsTaken);
    }

    private int Sum(string coin) =>
        skillList.Records.Where(need => need.IsTaken && need.Offer.Coin.type == coin).Sum(static need => need.Cost);

    /// <summary>Remembers the wish not to be asked again, however the page is left.</summary>
    public override void OnClose()
    {
        if (isOnTheWay && AskOpenCheckBox.IsOn)
            SupplyReminder.NoteRefusal();
        base.OnClose();
    }

    private void GoOn()
    {
        Close();
        then?.Invoke();
    }

    private void Buy()
    {
        string? missing = Array.Find(Coins, coin => Sum(coin) > Purse.AmountOf(coin, 0));
        if (missing is null)
            BuyAll();
        else
            Ui.Messages.Message.Tell(Caption.Get("SupplySkill_Title"), Caption.Get("error_NotEnough_" + missing));
    }

    private void BuyAll()
    {
        List<Need> taken = [.. skillList.Records.Where(static need => need.IsTaken)];
        Orders.Send(new BuyMultipleShopItem
        {
            activityID = taken.ConvertAll(static need => need.Offer.Store), shopID = taken.ConvertAll(static need => need.Offer.Slot),
            amount = taken.ConvertAll(static need => need.Times),
        }, _ => GoOn());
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
        Children.Add(icon = new GoodsFrame { Name = "icon", Width = 48, Height = 48 });
        Children.Add(title = new Label { Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Pivot = Pivot.Left });
        Children.Add(have = new Label { Name = "have", Style = Lettering.Number.In(Palette.Brick), Pivot = Pivot.Right });
        Children.Add(arrow = new Sprite { SpriteName = "icon.ArrowRightBold", Width = 22, Height = 22, Color = Palette.Wheat });
        Children.Add(then = new Label { Name = "then", Style = Lettering.Number.In(Palette.Pine), Pivot = Pivot.Left });
        Children.Add(price = new PriceTag { Name = "price", Height = 28, Pivot = Pivot.Left });
    }

    public CheckBox Tick { get; }

    public void Show(int skill, int count, int after, string coin, int cost, bool isTaken)
    {
        icon.ShowGoods("skill", skill);
        title.Text = Caption.Get($"Skill_{skill}");
        (have.Text, then.Text) = ($"{count}", $"{after}");
        price.Show(new CommonlyObject(coin, 0, cost));
        (Tick.IsOn, price.Alpha, then.Alpha) = (isTaken, isTaken ? 1 : 0.45f, isTaken ? 1 : 0.45f);
    }

    protected override void Arrange()
    {
        float y = Box.Center.Y + 1;
        Tick.Position = new Vector2(Box.Left + 32, y);
        icon.Position = new Vector2(Box.Left + 80, y);
        title.Position = new Vector2(Box.Left + 118, y);
        title.Width = Math.Max(1, Width - 380);
        have.Position = new Vector2(Box.Right - 200, y);
        arrow.Position = new Vector2(Box.Right - 180, y);
        then.Position = new Vector2(Box.Right - 160, y);
        price.Position = new Vector2(Box.Right - 112, y);
    }
}
