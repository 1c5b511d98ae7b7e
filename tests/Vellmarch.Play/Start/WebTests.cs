using Vellmarch.Client.Web;

namespace Vellmarch.Tests.Play;

/// <summary>Pages of the server inside the game.</summary>
public class WebTests : PlayTest
{
    [Fact]
    public void News_lead_from_the_lobby_to_a_stage_and_other_servers_only_to_the_browser()
    {
        EnterLobby();
        List<string> opened = [];
        Host.OpenAddress = address =>
        {
            opened.Add(address);
            return true;
        };
        Player.Press("settings");
        Player.Press("news board");
        Player.Press("A word before you set out");
        Player.Press("the first lamp on the road");
        Player.WaitUntilGone("web view");
        Player.Find("set out");

        WebViewPage.OpenActivityDetail("https://hills.example/map");
        Assert.Empty(opened);
        Player.Press("yes");
        Assert.Equal(["https://hills.example/map"], opened);
    }

    [Fact]
    public void A_page_that_does_not_come_can_be_asked_for_again_also_in_the_low_window_of_a_short_one()
    {
        EnterLobby();
        WebViewPage.OpenActivityDetail("web/draws");
        Player.WaitUntil("the low window", static () => Window.Height < 250);
        WebViewPage.OpenActivityDetail("web/nowhere");
        Widget again = Player.Find("again");
        Player.Step(2);
        Assert.Equal(Window.WorldBox, Window.WorldBox.Join(again.WorldBox));
    }

    private static Widget Window => UIFrameManager.GetPage<WebViewPage>()!.Object.FindBelow("window")!.Get<Widget>()!;
}
