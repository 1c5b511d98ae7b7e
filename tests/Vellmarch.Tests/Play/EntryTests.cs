using Vellmarch.Client.App;
using Vellmarch.Client.Data;

namespace Vellmarch.Tests.Play;

public class EntryTests : PlayTest
{
    [Fact]
    public void A_new_player_makes_a_figure_and_stands_in_the_lobby_and_is_back_there_after_one_touch()
    {
        Player.Press("begin");
        Player.Press("enter");
        Player.Press("agree");
        Player.Press("accept");
        Player.Press("female");
        Player.Press("next hair");
        Player.Press("random name");
        Player.Press("create");
        Player.WaitUntil("the lobby is open", () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode && ClientData.instance.AvatarData != null);
        string name = ClientData.instance.AvatarData!.name!;
        Assert.InRange(name.Length, 1, 6);
        Assert.Equal(4, ClientData.instance.userData!.units!.Count);

        StartGameAgain();
        Player.Press("begin");
        Player.WaitUntil("the lobby is open again", () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode && ClientData.instance.AvatarData != null);
        Assert.Equal(name, ClientData.instance.AvatarData!.name);
        Assert.Equal("", string.Join('\n', Complaints));
    }
}
