using System.Numerics;

namespace Vellmarch.Tests.Engine.Interface;

public class TouchTests : EngineTest
{
    private readonly List<string> told = [];

    private sealed class Witness : Component, IPressed, IClicked, IDragged
    {
        public required List<string> Told { get; init; }

        public void OnPress(bool down) => Told.Add(down ? "down" : "up");

        public void OnClick() => Told.Add("click");

        public void OnDrag(Vector2 movement) => Told.Add($"drag {movement.X}");

        public void OnDragEnd() => Told.Add("drop");
    }

    private string Heard()
    {
        string all = string.Join(", ", told);
        told.Clear();
        return all;
    }

    [Fact]
    public void A_layout_is_one_tree_and_its_button_can_be_pressed()
    {
        Button next;
        Label? absent = null, title;
        int clicks = 0;
        Panel page = Scenes.Active.Add(new Panel
        {
            Name = "homePage", Width = 400, Height = 300,
            Children =
            {
                new Sprite { Width = 400, Height = 300 },
                absent,
                (title = new Label { Text = "Home", Position = new(0, 100) }),
                (next = new Button { Name = "next", Width = 100, Height = 40, Position = new(50, -50), Clicked = () => clicks++ }),
            },
        });
        absent.Hide();
        Assert.Equal("Home", title.Text);
        Assert.Equal(["Sprite", "Label", "next"], page.Children.Select(child => child.Name));

        Pointer.Click(next);
        Frames();
        next.Enabled = false;
        Pointer.Click(next);
        Frames();
        Assert.Equal(1, clicks);
        next.Click();
        Assert.Equal(2, clicks);
    }

    /// <summary>The first frame of a window can take longer than a double click.</summary>
    [Fact]
    public void The_second_press_of_a_double_click_does_not_close_what_the_first_one_has_opened()
    {
        Panel window = new() { OnTop = true };
        window.Children.Add(new Blocker { Clicked = window.Hide });
        Button key = Scenes.Active.Add(new Button { Width = 100, Height = 40, Clicked = window.Show });
        window.Hide();
        Scenes.Active.Add(window);
        Pointer.Click(key);
        Loop.Step(0.01f);
        Assert.True(window.Object.ActiveInScene);
        Pointer.Click(key);
        Loop.Step(0.8f);
        Assert.True(window.Object.ActiveInScene);
        Pointer.Click(key);
        Loop.Step(0.01f);
        Assert.False(window.Object.ActiveInScene);
    }

    /// <summary>The hand is busy elsewhere then, as in a battle, and presses where it is.</summary>
    [Theory]
    [InlineData(true, 0.6f, true)]
    [InlineData(false, 0.6f, false)]
    [InlineData(false, 1.1f, true)]
    public void A_window_that_nobody_has_called_takes_longer_to_be_pressed(bool isCalled, float seconds, bool counts)
    {
        bool isPressed = false;
        Panel window = new() { OnTop = true };
        window.Children.Add(new Blocker());
        window.Children.Add(new Button { Width = 100, Height = 40, Clicked = () => isPressed = true });
        Button key = Scenes.Active.Add(new Button { Width = 100, Height = 40, Position = new(0, 100) });
        window.Hide();
        Scenes.Active.Add(window);
        if (isCalled)
            Pointer.Click(key);
        Loop.Step(0.3f);
        window.Show();
        Loop.Step(0.05f);
        Loop.Step(seconds);
        Pointer.Click(window);
        Loop.Step(0.05f);
        Assert.Equal(counts, isPressed);
    }

    [Fact]
    public void Where_a_page_has_just_changed_a_quick_press_counts_only_elsewhere()
    {
        int here = 0, there = 0;
        Button key = Scenes.Active.Add(new Button { Width = 100, Height = 40 });
        Button other = Scenes.Active.Add(new Button { Width = 100, Height = 40, Position = new(0, 100), Clicked = () => there++ });
        key.Clicked = () =>
        {
            here++;
            Pointer.RestHere();
        };
        foreach (Button pressed in (Button[])[key, key, other, key])
        {
            Pointer.Click(pressed);
            Loop.Step(0.05f);
        }
        Assert.Equal((2, 1), (here, there));
        // The first frame of the new page may take long, and keys have no place.
        Pointer.Click(key);
        Loop.Step(0.8f);
        Assert.Equal((2, true), (here, Pointer.AreKeysResting));
    }

    [Fact]
    public void Whoever_clicks_on_through_a_story_presses_nothing_on_the_page_behind_it_for_a_second()
    {
        int here = 0, there = 0;
        Button key = Scenes.Active.Add(new Button { Width = 100, Height = 40, Clicked = () => here++ });
        Button other = Scenes.Active.Add(new Button { Width = 100, Height = 40, Position = new(0, 100), Clicked = () => there++ });
        Pointer.Click(key);
        Loop.Step(0.1f);
        Pointer.RestWhileGoingOn();
        for (int i = 0; i < 3; i++)
        {
            Pointer.Click(key);
            Loop.Step(0.3f);
        }
        Assert.Equal(1, here);
        foreach (Button pressed in (Button[])[other, other, key])
        {
            Pointer.Click(pressed);
            Loop.Step(0.02f);
        }
        Assert.Equal((2, 2), (here, there));
        // With few frames a second, a press arrives later than it was made.
        Pointer.RestWhileGoingOn();
        Loop.Step(0.45f);
        Pointer.Click(key);
        Loop.Step(0.45f);
        Assert.Equal(2, here);
        // A press elsewhere ends it even if a cover has taken that press.
        Pointer.RestWhileGoingOn();
        Pointer.Rest();
        foreach (float pause in (float[])[0.4f, 0.02f])
        {
            Pointer.Click(other);
            Loop.Step(pause);
        }
        Assert.Equal(3, there);
    }

    /// <summary>Otherwise the game would seem to hang, and the more so the more somebody tries.</summary>
    [Theory]
    [InlineData(0.1f, 0.02f)]
    [InlineData(0.25f, 0.02f)]
    [InlineData(0.4f, 0.02f)]
    [InlineData(0.6f, 0.02f)]
    [InlineData(0.1f, 0.2f)]
    [InlineData(0.1f, 0.5f)]
    public void However_often_somebody_presses_what_they_see_it_answers_after_a_second(float pause, float frame)
    {
        Clock.LongestFrame = 0.1f;
        bool isHeard = false;
        Button key = Scenes.Active.Add(new Button { Width = 100, Height = 40, Clicked = () => isHeard = true });
        Panel cover = Scenes.Active.Add(new Panel { OnTop = true, Children = { new Blocker() } });
        cover.Hide();
        foreach (Action rest in (Action[])
            [static () => Pointer.Rest(60), Pointer.RestHere, Pointer.RestWhileGoingOn, Pointer.RestInSeries, ShowAndHide])
        {
            PressOn(0.5f);
            rest();
            isHeard = false;
            PressOn(1 + pause + 2 * frame);
            Assert.True(isHeard);
        }

        void ShowAndHide()
        {
            cover.Show();
            cover.Hide();
        }

        void PressOn(float seconds)
        {
            for (float passed = 0, next = 0; passed < seconds; passed += frame)
            {
                if (passed >= next)
                {
                    Pointer.Click(key);
                    next += pause;
                }
                Loop.Step(frame);
            }
        }
    }

    [Fact]
    public void Whoever_presses_before_the_page_after_a_story_can_be_seen_presses_nothing_on_it()
    {
        int here = 0;
        Button key = Scenes.Active.Add(new Button { Width = 100, Height = 40, Clicked = () => here++ });
        Pointer.Click(key);
        Loop.Step(0.1f);
        Loop.Step(0.8f);
        Pointer.RestWhileGoingOn();
        // The first frame of the page may take long: what comes with it was pressed before.
        Pointer.Click(key);
        Loop.Step(0.8f);
        Assert.Equal((1, true), (here, Pointer.AreKeysResting));
        Loop.Step(0.8f);
        Pointer.RestWhileGoingOn();
        // Nor has anybody seen it at once: a press that falls into this moment was meant for what was there before.
        foreach (float pause in (float[])[0.2f, 0.2f])
        {
            Pointer.Click(key);
            Loop.Step(pause);
        }
        Assert.Equal(1, here);

        // In a window, the moment begins with the first picture, however long that takes.
        Clock.LongestFrame = 0.1f;
        Loop.Step(0.8f);
        Pointer.RestWhileGoingOn();
        Loop.Step(0.8f);
        Loop.Step(0.2f);
        Pointer.Click(key);
        Loop.Step(0.1f);
        Assert.Equal(1, here);
    }

    [Fact]
    public void Whoever_has_seen_the_page_after_a_story_is_heard_with_the_first_press()
    {
        int here = 0;
        Button key = Scenes.Active.Add(new Button { Width = 100, Height = 40, Clicked = () => here++ });
        Pointer.Click(key);
        Loop.Step(0.2f);
        Pointer.RestWhileGoingOn();
        Loop.Step(0.8f);
        Loop.Step(0.1f);
        Assert.False(Pointer.AreKeysResting);
        Pointer.Click(key);
        Loop.Step(0.1f);
        Assert.Equal(2, here);
    }

    [Fact]
    public void A_press_after_one_that_did_not_count_is_no_second_click()
    {
        bool? isSecond = null;
        Button key = Scenes.Active.Add(new Button { Width = 100, Height = 40, Clicked = () => isSecond = Pointer.IsSecondClick });
        Pointer.Rest();
        Pointer.Click(key);
        Loop.Step(0.4f);
        Assert.Null(isSecond);
        Pointer.Click(key);
        Loop.Step(0.1f);
        Assert.False(isSecond);
    }

    [Fact]
    public void A_double_click_on_a_switch_turns_it_once_and_two_calm_clicks_turn_it_back()
    {
        Toggle key = Scenes.Active.Add(new Toggle { Width = 100, Height = 40 });
        foreach ((float pause, bool isOn) in ((float, bool)[])[(0.8f, true), (0.2f, true), (0.8f, false), (0.8f, true)])
        {
            Pointer.Click(key);
            Loop.Step(pause);
            Assert.Equal(isOn, key.IsOn);
        }
    }

    /// <summary>Somebody who clicks through the foes' turn would pay for another try without having seen the question.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_choice_that_comes_by_itself_is_not_made_by_a_click_just_before(bool comesByItself, int made)
    {
        int choices = 0;
        Button field = Scenes.Active.Add(new Button { Width = 400, Height = 400, Clicked = static () => { } });
        Pointer.Click(field);
        Loop.Step(0.1f);
        Pointer.MoveTo(0, 100);
        Scenes.Active.Add(new Panel
        {
            OnTop = true,
            Children =
            {
                new Blocker(),
                new Button { Width = 100, Height = 40, Position = new Vector2(0, 100), Clicked = () => choices++ },
            },
        });
        if (comesByItself)
            Pointer.RestForSurprise();
        Loop.Step(0.5f);
        Pointer.Press();
        Pointer.Release();
        Loop.Step(0.1f);
        Assert.Equal(made, choices);
    }

    [Fact]
    public void A_press_comes_as_down_drag_up_click_and_a_drag_is_no_click()
    {
        Widget card = Scenes.Active.Add(new Widget { Touchable = true, Parts = { new Witness { Told = told } } });
        Pointer.Click(card);
        Frames();
        Assert.Equal("down, up, click", Heard());

        Pointer.Press();
        Pointer.MoveTo(5, 0);
        Frames();
        Pointer.MoveTo(20, 0);
        Frames();
        Pointer.MoveTo(200, 0);
        Pointer.Release();
        Frames();
        Assert.Equal("down, drag 20, drag 180, drop, up", Heard());
    }

    [Fact]
    public void The_widget_in_front_takes_the_touch()
    {
        Widget below = new() { Name = "below", Touchable = true }, above = new() { Name = "above", Touchable = true };
        Panel panel = Scenes.Active.Add(new Panel { Clips = true, Width = 50, Height = 50, Children = { below, above } });
        string Under(float x, float y)
        {
            Pointer.MoveTo(x, y);
            Frames();
            return Pointer.Over?.Name ?? "";
        }
        Assert.Equal("above", Under(0, 0));
        below.Depth = 1;
        Assert.Equal("below", Under(0, 0));
        Assert.Equal("", Under(40, 0));
        panel.Clips = false;
        Assert.Equal("below", Under(40, 0));
        below.Hide();
        above.Layer = 3;
        Assert.Equal("above", Under(40, 0));
        Pointer.Layers = ~(1 << 3);
        Assert.Equal("", Under(40, 0));

        Scenes.Active.Add(new Widget { Name = "later", Touchable = true });
        panel.OnTop = true;
        Pointer.Layers = -1;
        Assert.Equal("above", Under(0, 0));
    }
}
