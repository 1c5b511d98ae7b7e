using Vellmarch.Client.App;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>Pictures of the arena.</summary>
public static class ArenaShots
{
    private const string Page = "/arenalobby/";

    [AddsShots]
    public static void Register()
    {
        Shots.AddPage("arena", Page);
        Shots.AddPage("arena-home", Page, "ArenaPVPDefendTeam");
        Shots.AddPage("arena-question", Page, "fight");
        Shots.AddPage("arena-socks", UIFrameManager.Open<ArenaPVPCountRecoverPage>);
        Shots.Add("arena-closed", new Shot(ShowClosed) { IsSeasoned = true });
        Shots.AddPage("arena-best", Page, "ranking");
        Shots.AddPage("arena-rules", Page, "ranking", "Arena_rules");
        Shots.AddPage("arena-brings", Page, "ranking", "Arena_brings");
    }

    private static IEnumerator ShowClosed()
    {
        yield return AppShots.OpenPage(static () => UIFrameManager.GoURL(Page), []);
        UIFrameManager.GetPage<Arena>()?.ShowClosed();
    }
}
