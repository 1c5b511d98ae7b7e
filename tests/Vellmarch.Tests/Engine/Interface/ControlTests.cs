using System.Numerics;

namespace Vellmarch.Tests.Engine.Interface;

public class ControlTests : EngineTest
{
    [Fact]
    public void A_card_is_dropped_on_what_lies_under_the_pointer_and_not_on_its_own_ghost()
    {
        Widget ghost = new() { Name = "ghost", Touchable = true, Width = 5000, Height = 5000 };
        ghost.Hide();
        List<string> told = [];
        DragItem item = new() { Ghost = ghost, Started = () => told.Add("start"), Dropped = on => told.Add(on?.Name ?? "nothing") };
        Widget card = new() { Name = "card", Touchable = true, Parts = { item } };
        Widget slot = new() { Name = "slot", Touchable = true, Position = new(300, 0) };
        ScrollView list = new() { Width = 100, Height = 100, Children = { card, new Widget { Height = 300 } } };
        Scenes.Active.Add(new Panel { Children = { list, slot, new Panel { OnTop = true, Children = { ghost } } } });

        Pointer.MoveTo(card);
        Pointer.Press();
        Frames();
        Pointer.MoveTo(slot);
        Frames();
        Assert.Equal((true, new Vector2(300, 0)), (ghost.IsShown(), ghost.Position));
        Pointer.Release();
        Frames();
        Assert.Equal(["start", "slot"], told);
        Assert.False(ghost.IsShown());

        // A quick drag along the list scrolls it.
        item.HoldFirst = 0.2f;
        Pointer.MoveTo(card);
        Pointer.Press();
        Pointer.MoveTo(30, 100);
        Pointer.Release();
        Frames();
        Assert.Equal(2, told.Count);
    }

    [Fact]
    public void A_long_press_is_no_click_if_anything_comes_of_it()
    {
        int held = 0, clicks = 0;
        bool hasNews = true;
        Button plus = Scenes.Active.Add(new Button
        {
            Clicked = () => clicks++, Parts = { new LongPress { Seconds = 0.4f, Held = () => hasNews && ++held > 0 } },
        });
        Clock.Scale = 0.001f;
        Pointer.Click(plus);
        Frames();
        Assert.Equal((0, 1), (held, clicks));
        Pointer.Press();
        Frames(25);
        Assert.Equal(1, held);
        Pointer.Release();
        Frames();
        Assert.Equal(1, clicks);

        hasNews = false;
        Pointer.Press();
        Frames(25);
        Pointer.Release();
        Frames();
        Assert.Equal((1, 2), (held, clicks));
    }

    [Fact]
    public void Of_a_group_of_toggles_one_is_on()
    {
        List<string> told = [];
        Toggle Make(string name) => new() { Name = name, Group = 2, Changed = on => told.Add($"{name} {on}") };
        Toggle one = Make("one"), two = Make("two");
        Toggle alone = new() { Mark = new Widget() };
        Scenes.Active.Add(new Panel { Children = { one, two, alone, alone.Mark } });
        one.IsOn = true;
        two.Click();
        two.Click();
        Assert.Equal((false, true), (one.IsOn, two.IsOn));
        Assert.Equal(["one True", "one False", "two True"], told);
        Assert.False(alone.Mark.IsShown());
        alone.Click();
        Assert.True(alone.Mark.IsShown());
    }

    [Fact]
    public void A_slider_follows_the_pointer_in_its_steps()
    {
        List<float> told = [];
        Slider slider = Scenes.Active.Add(new Slider { Width = 100, Steps = 5, Changed = told.Add });
        Pointer.MoveTo(-50, 0);
        Pointer.Press();
        Frames();
        Pointer.MoveTo(10, 0);
        Frames();
        Pointer.MoveTo(900, 40);
        Pointer.Release();
        Frames();
        Assert.Equal([0.5f, 1], told);
        slider.Value = float.NaN;
        Assert.Equal(0, slider.Value);
        // The pointer still lies at its end.
        Pointer.Click(slider.Object);
        Assert.Equal(0, slider.Value);
    }

    [Fact]
    public void A_popup_list_closes_with_a_choice_or_a_click_beside_it()
    {
        List<string> told = [];
        PopupList list = Scenes.Active.Add(new PopupList
        {
            Items = { "level", "name", "element" }, Width = 200, Height = 40, Changed = told.Add,
        });
        Pointer.Click(list);
        Frames();
        Assert.True(list.IsOpen);
        Pointer.MoveTo(0, -80);
        Pointer.Press();
        Pointer.Release();
        Frames();
        Assert.Equal(("name", false), (list.Value, list.IsOpen));

        list.Open();
        Pointer.MoveTo(400, 300);
        Pointer.Press();
        Pointer.Release();
        Frames();
        Assert.Equal((false, 1), (list.IsOpen, told.Count));
    }

    [Fact]
    public void Motions_take_each_others_place_and_pass_the_time_for_absent_widgets()
    {
        Widget? absent = null;
        Label label = Scenes.Active.Add(new Label());
        List<string> told = [];
        label.FadeTo(0, 1).Then(() => told.Add("first"));
        Frames(5);
        label.FadeTo(1, 0.2f).With(Ease.OutCubic).Then(() => told.Add("second"));
        absent.MoveTo(5, 5, 0.2f).Then(() => told.Add("absent"));
        Frames(10);
        Assert.Equal((1, "second absent"), (label.Alpha, string.Join(' ', told)));
    }
}
