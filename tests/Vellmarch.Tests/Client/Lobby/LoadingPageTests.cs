using Vellmarch.Client.Lobby;
using Vellmarch.Client.Lobby.Loading;
using Vellmarch.Skin;

namespace Vellmarch.Tests.Client.Lobby;

public class LoadingPageTests : ClientTest
{
    [Fact]
    public void Waits_that_overlap_share_the_page_and_one_that_was_broken_off_leaves_nothing_behind()
    {
        GameSkin.Register();
        LoadingPage page = Scenes.Active.Add(new UIFrameManager()).Add(new LoadingPage());
        BaseLobbyMode.OpenLoadingPage();
        BaseLobbyMode.OpenLoadingPage();
        BaseLobbyMode.CloseLoadingPage();
        Assert.True(page.IsShown());
        page.Forget();
        Assert.False(page.IsShown());
        BaseLobbyMode.OpenLoadingPage();
        BaseLobbyMode.CloseLoadingPage();
        Assert.False(page.IsShown());
    }
}
