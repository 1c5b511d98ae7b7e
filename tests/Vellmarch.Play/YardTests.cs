using System.Numerics;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Client.Lobby.Yard;

namespace Vellmarch.Tests.Play;

public class YardTests : PlayTest
{
    [Fact]
    public void Icons_make_room_for_the_window_that_they_open()
    {
        LobbyMode yard = Enter();
        foreach (string icon in (string[])["icon_quest", "icon_team", "icon_shop", "icon_gift", "icon_gacha", "icon_sns", "icon_pvp"])
        {
            Player.Press(icon);
            Player.WaitUntilGone(icon);
            Player.Tap(Keys.Back);
            Player.WaitUntil(icon, () => yard[icon].IsShown());
        }
        Player.Press("icon_sys");
        Player.WaitUntilGone("icon_sys");
        Player.Press("close");
    }

    [Fact]
    public void The_ground_can_be_dragged_and_escape_leads_home()
    {
        LobbyMode yard = Enter();
        LobbySceneRoot place = yard.Object.GetBelow<LobbySceneRoot>()!;
        Vector3 before = place.View;
        Pointer.MoveTo(100, -250);
        Pointer.Press();
        Player.Step(2);
        Pointer.MoveTo(200, -150);
        Player.Step(2);
        Pointer.Release();
        Player.WaitUntil("another view", () => Vector3.Distance(place.View, before) > 1);
        Player.Tap(Keys.Back);
        Player.WaitUntil("the home page", () => HomePage.instance.IsShown() && !yard.IsShown());
    }

    private LobbyMode Enter()
    {
        EnterLobby();
        UIFrameManager.Open<LobbyMode>();
        Player.Find("icon_quest");
        return UIFrameManager.GetPage<LobbyMode>()!;
    }
}
