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
}
