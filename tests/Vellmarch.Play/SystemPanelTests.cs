using Vellmarch.Client.Lobby.Older;

namespace Vellmarch.Tests.Play;

public class SystemPanelTests : PlayTest
{
    [Fact]
    public void Volumes_are_kept_when_the_player_says_so_and_codes_come_from_the_server()
    {
        EnterLobby();
        MessageBox box = MessageBox.AddTo(Scenes.Active);
        SystemPanel panel = Scenes.Active.Add(new SystemPanel { MessageBox = box });
        panel.Show();
        ((Slider)Player.Find("music")).Value = 0.5f;
        Player.Press("close");
        Assert.Equal(100, ClientData.instance.systemSetting.Volumn_Background);
        panel.Show();
        Assert.Equal(1, ((Slider)Player.Find("music")).Value);
        ((Slider)Player.Find("music")).Value = 0.5f;
        Player.Press("save");
        Assert.Equal(50, ClientData.instance.systemSetting.Volumn_Background);
        Player.Press("invite");
        Player.WaitUntil("the code", () => box.showing);
        Assert.Equal("Invitation code", Player.TextOf("title"));
        // The back key closes the message first, and not the settings below it.
        Player.Wait(0.5f);
        Player.Tap(Key.Escape);
        Player.WaitUntil("the message to close", () => !box.showing);
        Assert.True(panel.IsShown());
    }
}
