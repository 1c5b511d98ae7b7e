using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Client.Lobby.Market;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>Asks how many pieces of an offer the player wants, and buys them. For the yard.</summary>
public sealed class BuyItemPanel : LobbyPanel
{
    /// <summary>The most that a player can have of an item or a skill by buying it here.</summary>
    public const int ItemNumLimit = 999;

    private const float Inside = 400;

    private GoodsIcon icon = null!;
    private Label title = null!;
    private AmountPicker amount = null!;
    private ChangeRow paid = null!;
    private PriceButton buy = null!;
    private Offer? offer;

    public override string URL => "/buyitempanel/";

    public static void Open(Offer offer)
    {
        if (UIFrameManager.GetOrAddPage<BuyItemPanel>() is not { } page)
            return;
        page.Setup(offer);
        UIFrameManager.GoURL(page.URL);
    }

    /// <summary>How many more the player has room for, whatever they cost.</summary>
    public static long RoomFor(Offer offer) => offer.Goods.Kind is GoodsKind.Item or GoodsKind.Skill
        ? Math.Clamp(ItemNumLimit - offer.Goods.Held, 0, ShopOffers.RoomFor(offer)) : ShopOffers.RoomFor(offer);

    /// <summary>How many the player can buy now.</summary>
    public static int MostOf(Offer offer) => (int)Math.Min(RoomFor(offer), ShopOffers.MostOf(offer));

    protected override Panel BuildWindow() => new PaperPanel
    {
        Name = "window", Width = Inside + 80, Height = 390,
        Children =
        {
            new Label
            {
                Name = "question", Caption = "KarmaPurchaseItem", Style = Lettering.Heading.At(30), Pivot = Pivot.Left,
                Position = new Vector2(-Inside / 2, 146),
            },
            new RoundButton { Name = "close", Icon = "CloseThick", Position = new Vector2(Inside / 2 - 12, 146), Clicked = Cancel },
            (icon = new GoodsIcon { Name = "goods", Width = 88, Height = 88, Position = new Vector2(44 - Inside / 2, 66) }),
            (title = new Label
            {
                Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Width = Inside - 106, Height = 60, Wraps = true, MaxLines = 2,
                Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(106 - Inside / 2, 66),
            }),
            (amount = new AmountPicker
            {
                Name = "amount", MostCaption = "Amount_most", Least = 1, Width = Inside, Height = 52, Position = new Vector2(0, -18),
                Changed = _ => Count(),
            }),
            (paid = new ChangeRow { Name = "paid", HidesDifference = true, Width = Inside, Position = new Vector2(0, -70) }),
            (buy = new PriceButton { Name = "buy", Width = Inside, Height = 62, Position = new Vector2(0, -132), Clicked = Commit }),
        },
    };

    private void Setup(Offer chosen)
    {
        offer = chosen;
        icon.Setup(chosen.Goods);
        title.Text = chosen.Title;
        amount.Most = Math.Max(1, MostOf(chosen));
        amount.Value = 1;
        Count();
    }

    private void Count()
    {
        if (offer is not { } chosen)
            return;
        int count = amount.Value;
        Goods price = chosen.Coin with { Amount = chosen.Coin.Amount * count };
        paid.ShowPurse(price, -price.Amount);
        buy.Show(Caption.Get(count > 1 ? "Shop_buyMany" : "Shop_buy", Written(count)), price, chosen.UsualPrice * count);
        buy.Enabled = amount.Enabled = MostOf(chosen) >= count;
    }

    private void Commit()
    {
        Close();
        Purchases.Buy(offer!, amount.Value, static refusal =>
        {
            // A companion comes up the hill now, where the bell rings.
            if (refusal is null && !UIFrameManager.GetPage<RevealPage>().IsShown())
                SystemSFX.Play("SFX/cash");
        });
    }
}
