using System.Collections;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Letters;
using Vellmarch.Client.Ui;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin.Widgets;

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
        Shots.Add("reward-letter", ShowLetter);
        Shots.AddPage("older-buy", static () => ItemPanel.Open(), "Place_market", "item 14");
    }

    private static IEnumerator ShowLetter()
    {
        Scenes.Active.Add(new Backdrop { SpriteName = "scene.dusk" });
        MakeWorld().Add(new RewardLetterPanel()).Show(2036, "From the kitchen",
            "You left before the second helping, so I am sending it after you. The cake has travelled with the post rider and may have"
                + " opinions. Eat the middle first, and come home with the tin.",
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
}
