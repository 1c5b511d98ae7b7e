namespace Vellmarch.Client.Lobby.Home;

/// <summary>The pages that the player sees first in the lobby.</summary>
public static class HomePages
{
    public static void AddTo(UIFrameManager router)
    {
        router.Add(new BGPage());
        router.Add(new HomePage());
        router.Add(new BottomIconPage());
        router.Add(new TopStatePage());
    }
}
