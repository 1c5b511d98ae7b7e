using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Testing;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin;
using Vellmarch.Tests.Session.Data;

namespace Vellmarch.Tests.Client.Lobby;

/// <summary>What pages tell before the player presses is what comes of it.</summary>
public class HonestPageTests : DataTest
{
    private readonly Driver player = new();

    public HonestPageTests() => GameSkin.Register();

    [Fact]
    public void Oil_is_promised_and_poured_only_as_far_as_the_lamp_holds_it()
    {
        LoadLevels();
        LoadCaptions("""{"APRecover_then":"{0}","APRecover_use":"{0}"}""");
        Load("Item.txt", """[{"id":1,"basicValue":15}]""", ClientData.Tables.SetupstaticItemData);
        UserDataObject account = Account("""{"AP":"1","items":[{"id":1,"num":10}]}""");
        Scenes.Active.Add(new UIFrameManager());
        UIFrameManager.Open<APRecoverPage>();
        Assert.Equal("16", player.TextOf("after"));
        player.Press("most");
        Assert.Equal(("2", $"{account.GetAPMax()}"), (player.TextOf("use"), player.TextOf("after")));
    }
}
