using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Interface.Text;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Market;

/// <summary>The chosen goods: what they are, how many, what they cost, and how much money is left afterwards.</summary>
public sealed class PurchasePane : PaperPanel
{
    private const float Inside = 382, ShortText = 46, LongText = 96;

    private readonly GoodsIcon icon;
    private readonly Label name, about, stock;
    private readonly Stars stars;
    private readonly Ribbon sale;
    private readonly AmountPicker amount;
    private readonly ChangeRow paid, received;
    private readonly PriceButton buy;
    private readonly TealButton users;
    private Offer? offer;

    public PurchasePane()
    {
        (Name, Width, Height) = ("purchase", 430, SectionPage.SheetHeight);
        Parts.Add(new Follows(Topic.Goods, Follow));
        Children.Add(SectionPage.AtTop(
            icon = new GoodsIcon { Name = "goods", Width = 88, Height = 88, Position = new Vector2(-147, 158) },
            name = Line("name", Lettering.Heading, 184, 270), stars = new Stars
            {
                Name = "stars", StarSize = 22, Pivot = Pivot.Left, Position = new Vector2(-90, 156),
            },
            stock = Line("stock", Lettering.Label, 130, 270),
            sale = new Ribbon { Name = "sale", Caption = "Shop_sale", Height = 26, Position = new Vector2(-147, 206) },
            about = new Label
            {
                Name = "about", Style = Lettering.Body.At(16), Width = Inside, Height = ShortText, Wraps = true, Pivot = Pivot.TopLeft,
                Position = new Vector2(-Inside / 2, 104),
            }));
        Children.Add(SectionPage.AtFoot(
            users = new TealButton
            {
                Name = "who can use it", Caption = "Shop_users", Icon = "AccountSearch", Width = Inside, Height = Measures.Touch,
                Position = new Vector2(0, 26), Clicked = TellMore,
            },
            new Rule { Width = Inside, Position = new Vector2(0, -8) },
            amount = new AmountPicker
            {
                Name = "amount", MostCaption = "Amount_most", Least = 1, Width = Inside, Height = 52, Position = new Vector2(0, -42),
                Changed = _ => Count(),
            },
            paid = new ChangeRow { Name = "paid", HidesDifference = true, Width = Inside, Position = new Vector2(0, -88) },
            received = new ChangeRow { Name = "received", HidesDifference = true, Width = Inside, Position = new Vector2(0, -120) },
            buy = new PriceButton
            {
                Name = "buy", Width = Inside, Height = 62, Position = new Vector2(0, -176),
                Clicked = () => Bought?.Invoke(offer!, amount!.Value),
            }));
    }

    /// <summary>Called with the chosen offer, and how often to buy it.</summary>
    public Action<Offer, int>? Bought { get; set; }

    /// <summary>Shows an offer. The same one keeps the chosen number after a look elsewhere; others begin with one.</summary>
    public void Show(Offer chosen)
    {
        int count = offer?.IsSame(chosen) == true ? amount.Value : 1;
        offer = chosen;
        (GoodsKind kind, int id) = (chosen.Goods.Kind, chosen.Goods.Id);
        icon.Setup(chosen.Goods);
        name.Text = chosen.Title;
        stars.Rate(chosen.Stars);
        string words = kind switch
        {
            // The name of a pack says nothing about its picture.
            _ when chosen.Name != "" => "",
            GoodsKind.Unit => $"{Caption.GetUnitTitle(id)}\n"
                + Caption.Get(
                    ClientData.instance.GetUnit(id) is null ? "Shop_unitNew"
                    : ShopOffers.RoomFor(chosen) < 1 ? "Shop_unitFull"
                    : "Shop_unitOwned"),
            // The slip beside the picture has room for the rest.
            GoodsKind.Weapon when ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(id) is { } row => GoodsDetails.ValuesOf(row),
            GoodsKind.Item or GoodsKind.Skill => Caption.GetItemCaption((ShopItemType)kind, id, CaptionType.Info),
            _ => "",
        };
        about.Text = string.Join('\n', new[] { chosen.Info, words, SkillOf(chosen) }.Where(static text => text != ""));
        sale.SetShown(chosen.IsOnSale);
        bool isUsed = kind is GoodsKind.Skill or GoodsKind.Weapon or GoodsKind.Unit;
        bool isBox = kind == GoodsKind.Item && ClientData.GetItemData(id)?.selectable == true;
        users.SetShown(isUsed || isBox);
        (users.Caption, users.Icon) = isBox ? ("Shop_inside", "GiftOpen")
            : kind == GoodsKind.Unit ? ("Unit_details", "AccountDetails")
            : ("Shop_users", "AccountSearch");
        about.Height = isUsed || isBox ? ShortText : LongText;
        amount.Most = Math.Max(1, ShopOffers.MostOf(chosen));
        amount.Value = count;
        Count();
    }

    /// <summary>The stock in words; "" without a limit.</summary>
    internal static string StockOf(Offer offer) => offer.Left < 0 ? "" : offer.IsSoldOut
        ? Caption.Get(offer.Period == "" ? "Shop_soldOut" : "Shop_again_" + offer.Period)
        : Caption.Get(offer.Period == "" ? "Shop_left" : "Shop_left_" + offer.Period, $"{offer.Left}");

    /// <summary>The skill that a weapon lends, in words; "" for all other goods.</summary>
    private static string SkillOf(Offer offer) =>
        offer is { Name: "", Goods: { Kind: GoodsKind.Weapon } weapon }
        && ClientData.Tables.weaponDesignTable?.GetDesignDataOneSkill(weapon.Id) is >= 0 and int skill
            ? Caption.Get("Arms_lends", Goods.Skill(skill).Name) : "";

    /// <summary>Shows the units that could use it, the contents of a box, or everything about a unit.</summary>
    private void TellMore()
    {
        if (offer is { Goods: { Kind: GoodsKind.Item } box })
            StartRoutine("look", ItemUse.LookInto(box.Id));
        else if (offer is { Goods: { Kind: GoodsKind.Unit } unit } && ShownUnit.AtFirst(unit.Id) is { } who)
            UnitDetailPage.Open(who);
        else if (offer is not null)
            SelectListPage.Open(Purposes.Bearers(offer.Goods));
    }

    private void Follow()
    {
        if (offer is not null)
            Show(offer);
    }

    /// <summary>Begins anew with one, after a purchase.</summary>
    public void CountAnew() => amount.Value = 1;

    private void Count()
    {
        if (offer is null)
            return;
        int count = amount.Value;
        Goods price = offer.Coin with { Amount = offer.Coin.Amount * count };
        paid.ShowPurse(price, -price.Amount);
        // Each companion exists only once.
        bool isCounted = offer.Name == "" && offer.Goods.Kind != GoodsKind.Unit;
        received.SetShown(isCounted);
        if (isCounted)
            received.ShowPurse(offer.Goods, offer.Goods.Amount * count);
        buy.Show(Caption.Get(count > 1 ? "Shop_buyMany" : "Shop_buy", Written(count)), price, offer.UsualPrice * count);
        buy.Enabled = price.IsHeld && ShopOffers.MostOf(offer) >= count;
        bool isOfUse = ClientData.instance.userData?.UseOf(offer.Goods, ClientData.Tables.World) > 0;
        stock.Text = !offer.IsSoldOut && ShopOffers.RoomFor(offer) < 1
            ? Caption.Get(isOfUse ? "Shop_noRoom" : "Shop_noUse") : StockOf(offer);
        amount.Enabled = buy.Enabled;
    }

    private static Label Line(string name, TextStyle style, float y, float width) =>
        new()
        {
            Name = name, Style = style, Width = width, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(-90, y),
        };
}
