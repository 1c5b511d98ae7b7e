using System.Numerics;

namespace Vellmarch.Tests.Engine.Interface;

public class KeyFocusTests : EngineTest
{
    private readonly List<string> pressed = [];

    private sealed class WayOn : Button
    {
        protected override bool LeadsOn => true;
    }

    private sealed class PaidWayOn : Button
    {
        protected override bool LeadsOn => true;

        protected override bool IsPaid => true;
    }

    private T Put<T>(string name, float x, float y) where T : Button, new() =>
        new() { Name = name, Width = 80, Height = 40, Position = new Vector2(x, y), Clicked = () => pressed.Add(name) };

    private static void Tap(params Key[] keys)
    {
        foreach (Key key in keys)
        {
            Keys.Tap(key);
            Frames();
        }
    }

    private static string? Focus => KeyFocus.Current?.Name;

    [Fact]
    public void Arrows_lead_to_the_nearest_button_and_enter_presses_it()
    {
        Scenes.Active.Add(new Panel
        {
            Children = { Put<Button>("a", -100, 100), Put<Button>("b", 100, 100), Put<Button>("c", -100, 0), Put<WayOn>("on", 100, -200) },
        });
        Assert.Null(Focus);
        Tap(Key.Enter);
        Assert.Equal(["on"], pressed);

        // From then on the player sees what Enter presses.
        Frames(60);
        Assert.Equal("on", Focus);
        Tap(Key.Up);
        Assert.Equal("b", Focus);
        Tap(Key.Left, Key.Down, Key.Space);
        Assert.Equal("c", Focus);
        Assert.Equal(["on", "c"], pressed);
        Tap(Key.Tab, Key.Tab);
        Assert.Equal("a", Focus);

        // A player who uses the pointer again needs no frame around the focus.
        Pointer.MoveTo(300, 300);
        Frames();
        Assert.Null(Focus);
    }

    [Fact]
    public void Of_the_ways_on_in_a_list_the_first_is_chosen()
    {
        Scenes.Active.Add(new Panel
        {
            Children = { Put<Button>("head", 0, 200), Put<WayOn>("fight", 0, 50), Put<WayOn>("fight", 0, 100), Put<WayOn>("fight", 0, 0) },
        });
        Tap(Key.Down);
        Assert.Equal(100, KeyFocus.Current?.Position.Y);
    }

    [Fact]
    public void The_first_way_on_of_a_list_is_chosen_though_each_has_a_name_of_its_own()
    {
        Scenes.Active.Add(new ScrollView
        {
            Width = 200, Height = 300,
            Children = { Put<WayOn>("fight 1", 0, 100), Put<WayOn>("fight 2", 0, 50), Put<WayOn>("fight 3", 0, 0) },
        });
        Frames();
        Tap(Key.Down);
        Assert.Equal("fight 1", Focus);
    }

    [Fact]
    public void A_message_keeps_the_keys_until_it_closes()
    {
        Scenes.Active.Add(new Panel { Children = { Put<WayOn>("page", 0, 100), Put<Button>("other", 0, 200) } });
        Tap(Key.Down, Key.Up);
        Assert.Equal("other", Focus);
        Panel message = Scenes.Active.Add(new Panel { OnTop = true, Children = { new Blocker(), Put<Button>("ok", 0, 0) } });
        Frames(2);
        Assert.Equal("ok", Focus);
        Tap(Key.Enter);
        Assert.Empty(pressed);
        Frames(30);
        Tap(Key.Up, Key.Enter);
        Assert.Equal(["ok"], pressed);
        message.Destroy();
        Frames(2);
        Assert.Equal("other", Focus);
    }

    [Fact]
    public void The_back_key_and_the_right_button_undo_one_thing_only()
    {
        PopupList list = new() { Name = "list", Items = { "one", "two" } };
        Scenes.Active.Add(new Panel
        {
            Children = { list,
                new Button { Name = "back", LeadsBack = true, Position = new Vector2(0, 200), Clicked = () => pressed.Add("back") } },
        });
        foreach (Action back in (Action[])[() => Keys.Tap(Keys.Back), () => Click(PointerButton.Second)])
        {
            list.Open();
            for (int step = 0; step < 2; step++)
            {
                Frames();
                back();
                Frames();
                // The list leaves no key to the page, which would close, too.
                Assert.Equal(step == 1, Keys.WentDown(Keys.Back) && KeyFocus.StepBack());
                Assert.False(list.IsOpen);
                Assert.Equal(step, pressed.Count % 2);
            }
            pressed.Clear();
        }

        static void Click(PointerButton button)
        {
            Pointer.Press(button);
            Pointer.Release(button);
            Frames();
        }
    }

    [Fact]
    public void A_list_scrolls_along_with_the_focus()
    {
        ScrollView view = new()
        {
            Width = 200, Height = 100, Children = { Enumerable.Range(0, 10).Select(i => Put<Button>($"{i}", 0, 30 - 50 * i)) },
        };
        Scenes.Active.Add(new Panel { Children = { view } });
        Frames();
        Tap([.. Enumerable.Repeat(Key.Down, 9)]);
        Frames(20);
        Assert.Equal("8", Focus);
        Assert.True(view.Shows(KeyFocus.Current!.PlaceOf(Pivot.Center)));
    }

    [Fact]
    public void A_list_is_walked_to_its_end_before_the_arrows_leave_it()
    {
        ScrollView view = new()
        {
            Width = 200, Height = 100, Children = { Enumerable.Range(0, 5).Select(i => Put<Button>($"{i}", 0, 30 - 50 * i)) },
        };
        Scenes.Active.Add(new Panel { Children = { view, Put<Button>("below", 0, -90), Put<Button>("beside", 200, -90) } });
        Frames();
        Tap(Key.Down, Key.Down, Key.Down, Key.Down, Key.Down);
        Frames(20);
        Assert.Equal("4", Focus);
        Tap(Key.Down);
        Assert.Equal("below", Focus);
        // What is scrolled away does not count where it would lie.
        Tap(Key.Right);
        Assert.Equal("beside", Focus);
    }

    [Fact]
    public void A_page_that_opens_gets_the_focus_wherever_it_was_before()
    {
        Panel page = Scenes.Active.Add(new Panel { Children = { Put<Button>("open", 0, 0) } });
        Scenes.Active.Add(new Panel { Children = { Put<Button>("profile", 0, 300) } });
        Tap(Key.Up, Key.Down);
        Assert.Equal("open", Focus);
        page.Hide();
        Panel next = Scenes.Active.Add(new Panel { Children = { Put<Button>("new", 0, -100) } });
        Frames(10);
        Assert.Equal("new", Focus);
        next.Destroy();
        page.Show();
        Frames(10);
        Assert.Equal("open", Focus);

        Scenes.Active.Add(new Panel
        {
            OnTop = true,
            Children = { new Blocker { Answering = Answering.AfterArrow }, Put<Button>("pay", 0, 0), Put<Button>("leave", 0, -60) },
        });
        Tap(Key.Space, Key.Enter);
        Assert.Empty(pressed);
    }

    /// <summary>Elsewhere Left, Enter refuses, since the focus begins on "Yes". It must not pay where nothing has the focus.</summary>
    [Theory]
    [InlineData(Key.Left, "no")]
    [InlineData(Key.Right, "yes")]
    [InlineData(Key.Down, "no")]
    [InlineData(Key.Tab, "no")]
    public void The_first_arrow_in_a_question_about_a_price_leads_to_the_answer_that_lies_there(Key arrow, string answer)
    {
        Scenes.Active.Add(new Panel
        {
            OnTop = true,
            Children =
            {
                new Blocker { Answering = Answering.AfterArrow },
                Put<Button>("less", -200, 80), Put<Button>("most", 200, 80), Put<WayOn>("yes", 60, 0),
                Put<Button>("no", -60, 0),
            },
        });
        Frames(30);
        Tap(Key.Enter, Key.Space, Key.Enter);
        Assert.Empty(pressed);
        Tap(arrow, Key.Enter);
        Assert.Equal([answer], pressed);
    }

    [Fact]
    public void Enter_pressed_on_and_on_leads_to_the_next_page_but_pays_for_nothing_there()
    {
        Panel page = Scenes.Active.Add(new Panel { Children = { Put<Button>("leave", -100, 0), Put<WayOn>("march on", 100, 0) } });
        Tap(Key.Enter);
        page.Hide();
        Scenes.Active.Add(new Panel { Children = { Put<Button>("leader", -100, 0), Put<PaidWayOn>("to battle", 100, 0) } });
        for (int i = 0; i < 10; i++)
        {
            Frames(20);
            // The hand may rest on the pointer.
            Pointer.MoveTo(300, 20 * i);
            Tap(i < 5 ? Key.Enter : Key.Space);
        }
        Assert.Equal(["march on"], pressed);
        Tap(Key.Right, Key.Enter);
        Assert.Equal(["march on", "to battle"], pressed);

        // A click on the way there means it, also if Enter comes too early at first.
        Pointer.MoveTo(300, 300);
        Pointer.Press();
        Pointer.Release();
        Frames();
        Pointer.Rest();
        Tap(Key.Enter);
        Assert.Equal(2, pressed.Count);
        Frames(60);
        Tap(Key.Enter);
        Assert.Equal(3, pressed.Count);
    }

    [Fact]
    public void The_focus_never_begins_on_the_way_back_and_leaves_no_frame_behind()
    {
        Func<Widget> before = KeyFocus.MakeRing;
        Widget frame = new();
        KeyFocus.MakeRing = () => frame;
        Panel page = Scenes.Active.Add(new Panel
        {
            Children = { Put<Button>("agree", 100, 0), new Button { Name = "refuse", LeadsBack = true, Clicked = () => { } } },
        });
        Tap(Key.Down);
        Assert.Equal("agree", Focus);
        page.Destroy();
        Scenes.Active.Add(new Panel { Children = { new Button { Name = "back", LeadsBack = true, Clicked = () => { } } } });
        Frames(5);
        Assert.Null(Focus);
        Scenes.Active.Add(new Panel
        {
            Children =
            {
                Put<Button>("bar", -100, 100), Put<Button>("search", 150, -50), Put<Button>("list", 0, -100),
                Put<Button>("home", -300, -300), Put<Button>("more beside the way back", 60, -5),
            },
        });
        Frames(10);
        Assert.Equal("list", Focus);
        Assert.True(frame.IsShown());
        KeyFocus.Forget();
        Assert.False(frame.IsShown());
        KeyFocus.MakeRing = before;
    }

    /// <summary>"Most" lays everything out, and closes. The second of two quick presses must not pay it.</summary>
    [Theory, InlineData(1), InlineData(40)]
    public void A_key_that_closes_leaves_the_focus_beside_it_and_not_on_the_way_on_that_it_has_opened(int frames)
    {
        WayOn pay = Put<WayOn>("pay", 0, -200);
        Button most = Put<Button>("most", 0, 0);
        pay.Enabled = false;
        most.Clicked += () => (pay.Enabled, most.Enabled) = (true, false);
        Scenes.Active.Add(new Panel { Children = { Put<Button>("less", -100, 0), most, pay } });
        Tap(Key.Right, Key.Right, Key.Enter);
        Frames(frames, 0.02f);
        Tap(Key.Enter);
        Assert.DoesNotContain("pay", pressed);
        Frames(10);
        Assert.Equal("less", Focus);
    }

    [Fact]
    public void A_question_over_a_key_that_has_closed_begins_on_its_answer_and_a_key_that_is_made_anew_keeps_the_focus()
    {
        Button key = Put<Button>("send", 0, 0);
        key.Clicked += () => key.Enabled = false;
        Panel page = Scenes.Active.Add(new Panel { Children = { Put<Button>("other", -100, 0), key } });
        Tap(Key.Right, Key.Right, Key.Enter);
        Panel question = Scenes.Active.Add(new Panel
        {
            OnTop = true, Children = { new Blocker(), Put<Button>("leave", -60, 0), Put<WayOn>("wait", 60, 0) },
        });
        Frames(10);
        Assert.Equal("wait", Focus);
        question.Destroy();
        key.Enabled = true;
        Frames(10);
        Assert.Equal("send", Focus);

        key.Destroy();
        page.Children.Add(Put<WayOn>("learn", 100, -100));
        page.Children.Add(Put<Button>("send", 0, 0));
        Frames(10);
        Assert.Equal("send", Focus);
    }

    [Fact]
    public void On_each_page_the_focus_returns_to_where_it_was_there_and_not_to_keys_that_lie_on_many()
    {
        Func<string> before = KeyFocus.NamePage;
        string name = "home";
        KeyFocus.NamePage = () => name;
        Panel home = new() { Children = { Put<WayOn>("march", 0, 0), Put<Button>("story", 0, -60) } };
        Button back = new() { Name = "back", LeadsBack = true, Position = new Vector2(-200, 150), Clicked = () => { } };
        Panel market = new() { Children = { back, Put<Button>("goods", 0, 0) } };
        market.Hide();
        Scenes.Active.Add(new Panel { Children = { home, market, Put<Button>("head", 0, 200) } });
        Tap(Key.Down, Key.Down);
        Assert.Equal("story", Focus);
        Go("market");
        Assert.Equal("goods", Focus);
        // Many steps on one page make no other one forget its place.
        Tap([.. Enumerable.Repeat(Key.Tab, 31)]);
        Assert.Equal("head", Focus);
        Go("home");
        Assert.Equal("story", Focus);
        Go("market");
        Assert.Equal("goods", Focus);
        KeyFocus.NamePage = before;

        void Go(string page)
        {
            name = page;
            home.SetShown(page == "home");
            market.SetShown(page == "market");
            Frames(10);
        }
    }

    /// <summary>Otherwise all that is written at once would be lost, and Enter would send an empty field.</summary>
    [Fact]
    public void A_window_that_asks_for_words_gets_them()
    {
        Scenes.Active.Add(Put<Button>("open", 0, 0));
        Tap(Key.Down);
        TextInput field = new() { Name = "code", Width = 80, Height = 40 };
        Panel window = Scenes.Active.Add(new Panel { OnTop = true, Children = { new Blocker(), field, Put<WayOn>("send", 0, -60) } });
        field.HasFocus = true;
        Frames(30);
        Assert.Equal("code", Focus);
        Keys.Type("AB12");
        Frames();
        Assert.Equal("AB12", field.Value);
        Tap(Key.Down);
        Assert.Equal("send", Focus);
        window.Destroy();
        Frames(2);
        Assert.Equal("open", Focus);
    }

    [Fact]
    public void A_battle_keeps_its_keys_until_something_covers_it()
    {
        Func<bool> before = KeyFocus.IsWorldPlayed;
        KeyFocus.IsWorldPlayed = static () => true;
        Scenes.Active.Add(Put<WayOn>("end turn", 0, 0));
        Keys.Press(Key.Left);
        Frames();
        Assert.True(Keys.IsDown(Key.Left) && Keys.WentDown(Key.Left));
        Scenes.Active.Add(new Panel { OnTop = true, Children = { new Blocker(), Put<WayOn>("yes", 0, 0) } });
        Frames(30);
        Tap(Key.Enter);
        Assert.Equal(["yes"], pressed);
        KeyFocus.IsWorldPlayed = before;
    }
}
