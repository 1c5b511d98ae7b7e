using Vellmarch.Client.Lobby.YardWindows;
using Vellmarch.Session.Storage;

namespace Vellmarch.Tests.Play;

public class SystemPanelTests : PlayTest
{
    [Fact]
    public void Volumes_are_kept_when_the_player_says_so_and_codes_come_from_the_server()
    {
        EnterLobby();
        UIFrameManager.Open<SystemPanel>();
        ((Slider)Player.Find("music")).Value = 0.5f;
        Player.Press("close");
        Assert.Equal(100, ClientData.instance.systemSetting.Volumn_Background);
        UIFrameManager.Open<SystemPanel>();
        Assert.Equal(1, ((Slider)Player.Find("music")).Value);
        Player.Press("invite");
        Player.Find("Invitation code");
        // The back key closes the message first, and not the settings below it.
        Player.Wait(0.5f);
        Player.Tap(Key.Escape);
        Player.WaitUntilGone("message");
        ((Slider)Player.Find("music")).Value = 0.5f;
        Player.Press("save");
        Player.WaitUntilGone("system");
        Assert.Equal(50, ClientData.instance.systemSetting.Volumn_Background);
    }

    [Fact]
    public void What_a_gift_code_brings_is_marked_at_once()
    {
        EnterLobby();
        Give(static account => account.eventQueue?.Clear());
        ClientFlag.SetNew("newGift", false);
        UIFrameManager.GoURL("/systempage/");
        Player.Press("gift code");
        Player.Write("text input", "soup");
        Player.Press("yes");
        Player.Find("It is on its way");
        Assert.True(ClientFlag.IsNew("newGift"));
    }
}
