using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Ui;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Client.Lobby.Market;

/// <summary>Pictures of the market with goods of the world.</summary>
public static class MarketShots
{
    [AddsShots]
    public static void Register()
    {
        Shots.AddPage("market", "/shoppage/item");
        Shots.AddPage("market-pages", "/shoppage/skill");
        Shots.AddPage("market-goodwill", "/shoppage/karma");
        Shots.AddPage("market-stalls", "/shoppage/stalls");
        Shots.AddPage("club", "/clubpage/");
        Shots.AddPage("older-buy", static () => ItemPanel.Open(), "Place_market", "item 14");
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
}
