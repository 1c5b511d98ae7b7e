using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Market;
using Vellmarch.Engine.Net;
using Vellmarch.Engine.Testing;
using Vellmarch.Shared.Requests;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;
using Vellmarch.Tests.Session;
using Vellmarch.Tests.Session.Net;

namespace Vellmarch.Tests.Client.Lobby;

/// <summary>Prices and results that pages announce before the player presses a button are the real ones.</summary>
public class HonestPageTests : DataTest
{
    private readonly Driver player = new();

    public HonestPageTests() => GameSkin.Register();

    [Fact]
    public void Oil_is_promised_and_poured_only_as_far_as_the_lamp_holds_it()
    {
        LoadLevels();
        LoadCaptions("""{"APRecover_then":"{0}","APRecover_use":"{0}"}""");
        Load("Item.txt", """[{"id":1,"basicValue":15}]""");
        UserDataObject account = Account("""{"AP":"1","items":[{"id":1,"num":10}]}""");
        Scenes.Active.Add(new UIFrameManager());
        UIFrameManager.Open<APRecoverPage>();
        Assert.Equal("16", player.TextOf("after"));
        player.Press("most");
        Assert.Equal(("2", $"{account.GetAPMax()}"), (player.TextOf("use"), player.TextOf("after")));
    }

    [Fact]
    public void Oil_that_was_poured_is_not_offered_again()
    {
        LoadLevels();
        LoadCaptions("""{"APRecover_use":"{0}"}""");
        Load("Item.txt", """[{"id":1,"basicValue":1}]""");
        UserDataObject account = Account("""{"AP":"1","items":[{"id":1,"num":5}]}""");
        PaperServer server = new()
        {
            Answer = (_, _) =>
            {
                account.items![0].num = 2;
                return "";
            },
        };
        Transfer.Route(server);
        Scenes.Active.Add(new UIFrameManager());
        UIFrameManager.Open<APRecoverPage>();
        player.Press("most");
        Assert.Equal("5", player.TextOf("use"));
        player.Press("use");
        player.WaitUntil("the end of it", () => player.TextOf("use") != "5");
        player.Press("most");
        Assert.Equal("2", player.TextOf("use"));
    }

    [Fact]
    public void Whoever_presses_the_picture_of_an_oil_chooses_that_oil()
    {
        LoadLevels();
        LoadCaptions("""{"APRecover_then":"{0}"}""");
        Load("Item.txt", """[{"id":0,"basicValue":2},{"id":1,"basicValue":15}]""");
        Account("""{"AP":"1","items":[{"id":0,"num":1},{"id":1,"num":1}]}""");
        Scenes.Active.Add(new UIFrameManager());
        UIFrameManager.Open<APRecoverPage>();
        Assert.Equal("3", player.TextOf("after"));
        player.Press(player.Find("choice 1").Object.GetAllBelow<GoodsFrame>().First());
        Assert.Equal("16", player.TextOf("after"));
    }

    [Fact]
    public void Prices_on_a_counter_follow_a_sale_that_begins_meanwhile()
    {
        Transfer.Route(new PaperServer
        {
            Answer = static (command, _) => command == nameof(GetActivityNow)
                ? """[{"type":"shopMul","value":500}]"""
                : """[{"type":0,"id":1,"price":100,"currency":0}]""",
        });
        Account("""{"gold":1000}""");
        Scenes.Active.Add(new UIFrameManager()).Add(new PurchaseThingsPage(MarketPage.Items));
        UIFrameManager.GoURL(MarketPage.Items);
        player.Find("item 1");
        Assert.Equal("100", player.TextOf("price"));
        Finish(Activities.Update());
        player.Step(2);
        Assert.EndsWith(" 50", player.TextOf("price"), StringComparison.Ordinal);
    }

    [Fact]
    public void A_weapon_shows_the_skill_that_its_jewel_lends()
    {
        LoadCaptions("""{"Skill_4":"Own","Skill_8":"Lent"}""");
        Load("Jewelry.txt", """[{"itemID":45,"skillID":8}]""");
        WeaponValuesView view = Scenes.Active.Add(new WeaponValuesView());
        view.Show(Thing.Of(new WeaponObject { OwnSkill = 4, jewelry = [-1, 45] }), together: 1);
        Assert.Equal("Lent", player.TextOf("skill"));
    }

    [Fact]
    public void A_weapon_tells_how_much_of_the_work_is_done_that_its_level_allows()
    {
        LoadCaptions("""{"Part_reforms":"Fittings","Part_charms":"Charms"}""");
        Load("Constant_C.json", """
            [{"id":1,"value":5},{"id":2,"value":10},{"id":3,"value":15},{"id":4,"value":20},{"id":5,"value":25},
            {"id":6,"value":30},{"id":7,"value":35},{"id":8,"value":40}]
            """);
        WeaponValuesView view = Scenes.Active.Add(new WeaponValuesView());
        view.Show(Thing.Of(new WeaponObject { lv = 12, reform = [0] }), together: 1);
        player.Find("Fittings  1 / 2");
        player.Find("Charms");
    }
}
