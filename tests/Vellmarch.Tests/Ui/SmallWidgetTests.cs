using Vellmarch.Engine.Testing;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Ui;

public class SmallWidgetTests : DataTest
{
    private readonly Driver player = new() { Frame = 0.1f };

    public SmallWidgetTests() => GameSkin.Register();

    [Fact]
    public void Fades_follow_each_other_in_a_ring()
    {
        List<int> played = [];
        Widget light = new();
        UIMarqueeTweenAlpha ring = new();
        light.Parts.Add(ring);
        Scenes.Active.Add(light);
        ring.Setup([]);
        ring.Setup([.. Enumerable.Range(0, 3).Select(i => (Func<Tween>)(() =>
        {
            played.Add(i);
            return light.FadeTo(i % 2, 0.15f);
        }))]);
        player.Wait(1.1f);
        Assert.Equal([0, 1, 2, 0, 1], played.Take(5));
    }

    [Fact]
    public void Refused_words_come_back_without_cutting_off_what_was_written_since()
    {
        InputField field = Scenes.Active.Add(new InputField { CharacterLimit = 12 });
        field.Value = "bring soup";
        field.GiveBack("Who can");
        Assert.Equal("Who can bring soup", field.Value);
        field.Insert("!");
        Assert.Equal("Who can bring soup", field.Value);
    }

    [Fact]
    public void The_map_rests_while_any_of_its_keys_is_held()
    {
        Button key = Scenes.Active.Add(new Button { Name = "key", Parts = { new DragDisabler() } });
        DragDisabler.DragDiabled = true;
        Pointer.MoveTo(key);
        Pointer.Press();
        player.Step();
        DragDisabler.DragDiabled = false;
        Assert.True(DragDisabler.DragDiabled);
        Pointer.Release();
        player.Step();
        Assert.False(DragDisabler.DragDiabled);
    }

    [Fact]
    public void Some_things_need_a_wide_window()
    {
        Widget thing = Scenes.Active.Add(new Widget { Parts = { new CheckResolution() } });
        Screen.Resize(1024, 768);
        Assert.False(thing.IsShown());
        Screen.Resize(1920, 1080);
        Assert.True(thing.IsShown());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_price_stays_beside_its_words_while_the_window_changes(bool isHiddenMeanwhile)
    {
        Screen.Resize(1280, 720);
        PriceButton key = Scenes.Active.Add(new PriceButton { Text = "Ring 10 times", Price = Goods.Gold(15000) });
        key.SetShown(!isHiddenMeanwhile);
        Screen.Resize(1024, 768);
        key.Show();
        Widget words = key.Object.FindBelow("what")!.Get<Widget>()!, price = key.Object.FindBelow("price")!.Get<Widget>()!;
        Assert.True(words.WorldBox.Right < price.WorldBox.Left);
    }

    [Theory]
    [InlineData("mail", true)]
    [InlineData("letters", false)]
    [InlineData("arena", false)]
    public void A_button_that_the_world_closes_or_hides_has_no_mark(string name, bool isMarked)
    {
        LoadCaptions("""{"NotYetOpen":"Not yet"}""");
        Load("MasterDataSwitcher.txt", """
            {"homeButtonSwitch":[{"name":"mail","visiable":true,"active":true},{"name":"letters","visiable":true},{"name":"arena","active":true}]}
            """);
        Button button = new() { Name = name };
        Widget mark = button.MarkNews(default, "neverSeen");
        Scenes.Active.Add(button);
        Assert.Equal(isMarked, mark.IsShown());
    }

    [Theory]
    [InlineData("mail", true, true)]
    [InlineData("chat", true, false)]
    [InlineData("arena", false, false)]
    [InlineData("other", true, true)]
    public void The_worlds_switches_know_buttons_by_name(string name, bool isShown, bool isOpen)
    {
        Load("MasterDataSwitcher.txt", """
            {"homeButtonSwitch":[{"name":"mail","visiable":true,"active":true},{"name":"letters","visiable":true},{"name":"arena"}]}
            """);
        Button button = Scenes.Active.Add(new Button { Name = name, Parts = { new UISwitch { key = name == "chat" ? "letters" : "" } } });
        Assert.Equal((isShown, isOpen), (button.IsShown(), button.Enabled));
    }

    [Fact]
    public void A_hint_comes_and_goes_with_its_button()
    {
        Label hint = new() { Name = "hint", Text = "Mind the step" };
        HintButton button = new() { Name = "why", hint = hint };
        Scenes.Active.Add(new Panel { Children = { button, hint } });
        hint.Position = new(200, 0);
        player.Press("why");
        Assert.True(player.Sees("hint"));
        player.Press("why");
        Assert.False(player.Sees("hint"));
        player.Press("why");
        button.Hide();
        Assert.False(hint.IsShown());
    }
}
