using System.Collections;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Club;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Letters;
using Vellmarch.Client.Ui;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Market;

/// <summary>Pictures of the market with goods of the world.</summary>
public static class MarketShots
{
    private const int Cheese = 74, Scale = 73, Crumb = 75;

    private static readonly Offer[] Items =
    [
        Sells("item", 36, 720, "gold") with { UsualPrice = 900 }, Sells("item", 0, 800, "gold") with { Left = 2, Period = "day" }, Sells("item", 14, 150, "gold"), Sells("item", 17, 250, "gold"), Sells("item", 35, 200, "gold"),
        Sells("item", 38, 600, "gold"), Sells("item", 39, 800, "gold"), Sells("item", 9, 300, "gold"), Sells("item", 1, 5, "gem"), Sells("item", 37, 20, "gem"), Sells("item", 13, 5, "gem", 10),
        Sells("item", 77, 4000, "gold"), Sells("item", 78, 120000, "gold"), Sells("item", 79, 60, "gem"),
    ];

    private static readonly ShopPage.Store[] Stalls =
    [
        new("Cheese Stall", new("item", Cheese, 0), new(6, 4, 0, 0),
        [
            Sells("item", 19, 30, "item", coinID: Cheese) with { Left = 3 }, Sells("skill", 17, 15, "item", coinID: Cheese) with { Left = 10 }, Sells("weapon", 233, 40, "item", coinID: Cheese) with { Left = 2 },
            Sells("weapon", 223, 40, "item", coinID: Cheese) with { Left = 0 }, Sells("item", 30, 80, "item", coinID: Cheese) with { Left = 1 }, Sells("gold", 0, 2, "item", 1000, Cheese),
        ]),
        new("The Moth Man", new("item", Scale, 0), new(0, 9, 20, 0), [Sells("item", 20, 60, "item", coinID: Scale) with { Left = 2 }, Sells("skill", 18, 15, "item", coinID: Scale) with { Left = 10 }, Sells("weapon", 413, 40, "item", coinID: Scale) with { Left = 2 }]),
        new("The Crumb Shop", new("item", Crumb, 0), null, [Sells("item", 21, 200, "item", coinID: Crumb) with { Left = 0, Period = "month" }, Sells("item", 37, 25, "item", coinID: Crumb) with { Left = 5, Period = "month" }]),
    ];

    public static void Register()
    {
        Shots.Add("market", () => Show(MarketPage.Items, static page => page.Show(Items)));
        Shots.Add("market-many", () => Show(MarketPage.Items, static page =>
        {
            page.Show(Items);
            page.Choose(Items[3], 12);
        }));
        Shots.Add("market-short", () => Show(MarketPage.Items, static page =>
        {
            page.Show(Items);
            page.Choose(Items[12]);
        }));
        Shots.Add("market-pages", () => Show(MarketPage.Skills, static page => page.Show(
            Kinds.Elements(hasAll: false), static element => element > 0 ? [] : [.. new[] { 26, 27, 28, 29, 30, 39, 31, 32, 33, 40, 41, 42 }.Select(static (id, i) => Sells("skill", id, i < 6 ? 120 : 450, "gold"))])));
        Shots.Add("market-stalls", () => ShowStalls(0));
        Shots.Add("club", () => ShowClub(12, canReceive: true));
        Shots.Add("club-guest", () => ShowClub(0, canReceive: false));
        Shots.Add("reward-letter", ShowLetter);
        Shots.Add("market-soldout", () => ShowStalls(2));
    }

    private static IEnumerator ShowClub(int days, bool canReceive)
    {
        Scenes.Active.Add(new Backdrop { SpriteName = "scene.dusk" });
        ClubPage page = MakeWorld().Add(new ClubPage());
        UIFrameManager.GoURL(page.URL);
        page.Show(days, canReceive, [new("gem", 0, 10), new("item", 0, 1), new("item", 9, 2), new("item", 14, 3)]);
        yield break;
    }

    private static IEnumerator ShowLetter()
    {
        Scenes.Active.Add(new Backdrop { SpriteName = "scene.dusk" });
        MakeWorld().Add(new RewardLetterPanel()).Show(2036, "From the kitchen",
            "You left before the second helping, so I am sending it after you. The cake has travelled with the post rider and may have opinions. Eat the middle first, and come home with the tin.",
            [new("gem", 0, 30), new("item", 9, 5), new("item", 1, 1), new("item", 18, 2)]);
        yield break;
    }

    internal static UIFrameManager MakeWorld()
    {
        UIFrameManager router = ListShots.MakeWorld();
        UserDataObject account = ClientData.instance.userData!;
        (account.gold, account.gem, account.karma) = (12400, 940, 1310);
        router.Add(new BottomIconPage());
        MarketPage.AddTo(router);
        return router;
    }

    private static IEnumerator Show(string tab, Action<PurchaseThingsPage> fill)
    {
        MakeWorld();
        Open(tab);
        yield return null;
        if (UIFrameManager.GetPageFromURL(tab) is PurchaseThingsPage page)
            fill(page);
    }

    private static IEnumerator ShowStalls(int store)
    {
        MakeWorld();
        Open(MarketPage.Stalls);
        yield return null;
        if (UIFrameManager.GetPageFromURL(MarketPage.Stalls) is not ShopPage page)
            yield break;
        page.Show(Stalls);
        page.ChooseStore(Stalls[store]);
    }

    private static void Open(string tab)
    {
        string[] tabs = [MarketPage.Items, MarketPage.Skills, MarketPage.Goodwill, MarketPage.Stalls], words = ["item", "skill", "karma", "stalls"];
        UIFrameManager.GoURL("/shoppage/" + words[Array.IndexOf(tabs, tab)]);
    }

    private static Offer Sells(string type, int id, int price, string coin, int pieces = 1, int coinID = 0) => new(new CommonlyObject(type, id, pieces), new CommonlyObject(coin, coinID, price));
}
