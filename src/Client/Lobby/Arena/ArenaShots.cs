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
        Shots.Add("arena-away", new Shot(ShowAway) { IsSeasoned = true });
        Shots.AddPage("arena-home", Page, "ArenaPVPDefendTeam");
        Shots.AddPage("arena-question", Page, "fight");
        Shots.AddPage("arena-values", Page, "next status");
        Shots.AddPage("arena-socks", UIFrameManager.Open<ArenaPVPCountRecoverPage>);
        Shots.Add("arena-closed", new Shot(ShowClosed) { IsSeasoned = true });
    }

    /// <summary>Shows a company that can't set out. The first visit forms it.</summary>
    private static IEnumerator ShowAway()
    {
        yield return AppShots.OpenPage(static () => UIFrameManager.GoURL(Page), []);
        ClientData.instance.GetUnit(TeamKind.Arena[ClientData.instance.userData, UserDataObject.Selected][1])!.expedition = true;
        UIFrameManager.GetPage<Arena>()!.CatchUp();
    }

    private static IEnumerator ShowClosed()
    {
        yield return AppShots.OpenPage(static () => UIFrameManager.GoURL(Page), []);
        UIFrameManager.GetPage<Arena>()?.ShowClosed();
    }
}
