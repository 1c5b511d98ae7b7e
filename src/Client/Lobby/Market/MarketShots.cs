using Vellmarch.Client.App;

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
        Shots.AddPage("market-festival", "/shoppage/festival");
        Shots.AddPage("market-monthly", "/shoppage/monthly");
        Shots.AddPage("market-stalls", "/shoppage/stalls");
        Shots.AddPage("club", "/clubpage/");
    }
}
