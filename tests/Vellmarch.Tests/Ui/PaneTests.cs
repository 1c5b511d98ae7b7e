using Vellmarch.Client.Lobby.Home;
using Vellmarch.Engine.Testing;
using Vellmarch.Skin;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Ui;

/// <summary>The right half of pages with a list, and the unit shown there.</summary>
public class PaneTests : DataTest
{
    private readonly Driver player = new();
    private readonly SwitchContentPage pane;
    private readonly Label goods = new() { Name = "goods", Text = "-" };

    public PaneTests()
    {
        GameSkin.Register();
        pane = Scenes.Active.Add(new UIFrameManager()).Add(new SwitchContentPage());
        pane.AddContent("shop", goods);
        pane.AddContent("bag", new Label { Name = "bag" });
        LoadUnits("""[{"id":2001,"CV_Dialog":1},{"id":2002}]""");
        Tables["GreetingDialog/gt_1.json"] = """
            [{"message":["Too early"],"dateBegin":"2001-01-01","dateEnd":"2001-02-01"},{"message":["Hello, <name>"],"dateBegin":"2001-01-01","dateEnd":"2099-01-01"}]
            """;
    }

    [Fact]
    public void What_is_chosen_in_the_list_is_shown_in_its_own_way()
    {
        UIFrameManager.GoURL("/switchcontentpage/shop/");
        player.Step();
        Assert.False(player.Sees("goods"));
        pane.SetDisplayObject(goods);
        pane.SetupContent<Label>(static label => label.Text = "Oil");
        pane.SetupContent<TextInput>(static _ => Assert.Fail("There is no input."));
        player.Step();
        Assert.Equal("Oil", player.TextOf("goods"));
        Assert.Contains(Complaints, static line => line.Contains("TextInput", StringComparison.Ordinal));
        UIFrameManager.GoURL("/switchcontentpage/bag/");
        player.Step();
        Assert.False(player.Sees("goods"));
        pane.Close();
        pane.SetDisplayObject(goods);
        Assert.Null(pane.GetContent());
    }

    [Theory]
    [InlineData("2001", "Hello, Ida")]
    [InlineData("2002", "")]
    public void Somebody_of_the_team_has_a_word_for_the_player(string unit, string words)
    {
        Data.AvatarData = new() { name = "Ida" };
        Account($$"""{"team":{"t0":[{{unit}}]},"units":[{"id":{{unit}}}]}""");
        UIFrameManager.GoURL("/switchcontentpage/team/");
        pane.SetupPortraitGossip(SwitchContentPage.ListType.Teammate);
        player.Step(10);
        Assert.True(player.Sees("portrait"));
        Assert.Equal(words != "", player.Sees("speech"));
        if (words != "")
            Assert.Equal(words, player.TextOf("speech"));
    }
}
