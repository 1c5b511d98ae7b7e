using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Equipment;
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

    [Fact]
    public void A_weapon_shows_the_skill_that_its_jewel_lends()
    {
        LoadCaptions("""{"Skill_4":"Own","Skill_8":"Lent"}""");
        Load("Jewelry.txt", """[{"itemID":45,"skillID":8}]""", ClientData.Tables.SetupstaticJewelryData);
        WeaponValuesView view = Scenes.Active.Add(new WeaponValuesView());
        view.Show(Thing.Of(new WeaponObject { OwnSkill = 4, jewelry = [-1, 45] }), together: 1);
        Assert.Equal("Lent", player.TextOf("skill"));
    }
}
