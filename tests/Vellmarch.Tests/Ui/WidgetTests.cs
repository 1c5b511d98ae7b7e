using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Testing;
using Vellmarch.Server;
using Vellmarch.Skin;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Ui;

public class WidgetTests : DataTest
{
    private readonly Driver player = new();

    public WidgetTests() => GameSkin.Register();

    private sealed class Card : BaseCard
    {
        public override void Setup(ObjectType type, int id) => Name = $"{type} {id}";
    }

    private sealed class Strip : ITeamStrip
    {
        public List<string> Heard { get; } = [];

        public bool CanUseTeam { get; set; } = true;

        public void RefreshCards(int team) => Heard.Add($"{team}");
    }

    [Fact]
    public void Pictures_come_later_and_only_the_last_one_counts()
    {
        AssetStore.MountAll(ShippedFolders.Assets);
        try
        {
            Sprite sprite = Scenes.Active.Add(new Sprite());
            List<string> shown = [];
            Ask("extatlas0/ItemIcon0");
            Ask("extatlas0/DefaultIcon0");
            player.Step(2);
            Assert.Equal(["nothing", "nothing", "DefaultIcon0"], shown);
            Ask("extatlas0/DefaultIcon0");
            Assert.Equal("DefaultIcon0", shown[^1]);

            void Ask(string path) => LateAsset.Show<SpriteAtlas>(sprite, path, atlas => shown.Add(atlas?.Name ?? "nothing"));
        }
        finally
        {
            AssetStore.Clear();
        }
    }

    [Fact]
    public void Teams_change_only_to_those_that_the_player_has()
    {
        Account("""{"teamCap":3}""");
        Strip strip = new();
        SecondTabSwitcher tabs = Scenes.Active.Add(new SecondTabSwitcher { Strips = { strip } });
        player.Press("Tab_2");
        player.Press("Tab_2");
        tabs.SetTeamIdx(3);
        tabs.SetDisableStartIdx(1);
        Assert.Equal((2, 0), (tabs.TabIdx, tabs.GetTeamIdx));
        tabs.SetDisableStartIdx(-1);
        strip.CanUseTeam = false;
        tabs.SetTeamIdx(1);
        Assert.Equal(["2"], strip.Heard);
    }

    [Fact]
    public void Other_tabs_have_words_and_do_not_depend_on_teams()
    {
        Account("""{"teamCap":1}""");
        List<int> chosen = [];
        SecondTabSwitcher tabs = Scenes.Active.Add(new SecondTabSwitcher(["Swords", "Bows", "Staffs"]) { Chosen = chosen.Add, Count = 2 });
        player.Press("Tab_1");
        player.Press("Tab_0");
        Assert.False(player.Sees("Tab_2"));
        Assert.Equal([1, 0], chosen);
        Assert.Equal(0, tabs.TabIdx);
    }

    [Theory]
    [InlineData(0, 500, false)]
    [InlineData(1, 0, false)]
    [InlineData(1, 500, true)]
    public void A_button_opens_when_stage_and_level_are_reached(int cleared, int experience, bool isOpen)
    {
        LoadLevels();
        LoadUnits("""[{"id":0,"order":1}]""");
        Account($$"""{"units":[{"exp":{{experience}},"id":0}],"questComplete":{"2":[0,{{cleared}}] } }""");
        Label tips = new();
        Button button = Scenes.Active.Add(new Button
        {
            Children = { tips }, Parts = { new ButtonStateCheck { passedArea = 2, passedQuest = 1, level = 5, tips = tips } },
        });
        Assert.Equal((isOpen, !isOpen), (button.Enabled, tips.IsShown()));
    }

    [Fact]
    public void A_selector_hears_of_presses_and_holds()
    {
        List<string> heard = [];
        UISelectorNode node = new();
        Card card = new() { Parts = { node } };
        node.Setup(ObjectType.Unit, 7);
        Scenes.Active.Add(new UISelector
        {
            OnSelect = chosen => heard.Add("press " + chosen.GetCard<Card>()!.Name), OnHold = _ => heard.Add("hold"), Children = { card },
        });
        player.Press("Unit 7");
        Pointer.MoveTo(card);
        Pointer.Press();
        player.Wait(0.6f);
        Pointer.Release();
        player.Step(2);
        Assert.Equal(["press Unit 7", "hold"], heard);
    }
}
