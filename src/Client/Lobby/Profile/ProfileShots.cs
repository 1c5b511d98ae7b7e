using Vellmarch.Client.App;

namespace Vellmarch.Client.Lobby.Profile;

/// <summary>Pictures of profiles, titles and letters.</summary>
public static class ProfileShots
{
    private const string Neighbour = "U7";

    [AddsShots]
    public static void Register()
    {
        Shots.AddPage("profile", UserProfilePage.Address);
        Shots.AddPage("profile-companion", UserProfilePage.Address, "companion");
        Shots.AddPage("profile-lent", UserProfilePage.Address, "lend another");
        Shots.AddPage("profile-place", UserProfilePage.Address, "other place", "theme_4");
        Shots.AddPage("profile-other", UserProfilePage.Address + Neighbour);
        Shots.AddPage("titles", "/achievementtitlepage/", "title 7");
        Shots.AddPage("titles-road", "/achievementtitlepage/");
        Shots.AddPage("titles-filter", "/achievementtitlepage/", "filter");
        Shots.AddPage("gifts", "/giftcontentpage/");
    }
}
