using System.Numerics;
using Vellmarch.Client.Stories;
using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Engine.Testing;
using Vellmarch.Session.Storage;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Client.Stories;

public sealed class LessonTests : ClientTest
{
    private readonly Func<string, string?> texts = FileManager.BuiltInText;
    private readonly Driver player = new() { Frame = 0.1f };

    public LessonTests() => FileManager.BuiltInText = static path =>
        path.StartsWith("StaticData/", StringComparison.Ordinal) ? null : $$"""[{"name":"Latch","message":"{{path}}","param":"lamp"}]""";

    public override void Dispose()
    {
        FileManager.BuiltInText = texts;
        base.Dispose();
    }

    [Fact]
    public void A_lesson_waits_for_its_turn_and_for_its_page_and_comes_once()
    {
        Widget page = Scenes.Active.Add(new Widget { Name = "page" }), cover = Scenes.Active.Add(new Shade { Name = "message" });
        Teacher.Tell("OpenPage", "Tut/Page", page);
        Teacher.Tell("OpenOther", "Tut/Other");
        player.Wait(1);
        Assert.False(EventMode.eventRunning);

        // The player closes the page before its lesson could begin.
        page.Hide();
        cover.Destroy();
        player.Wait(1);
        Assert.Equal("Tut/Other.json", player.TextOf("line"));
        page.Show();
        Teacher.Tell("OpenPage", "Tut/Page", page);
        player.Wait(1);
        Assert.Equal("Tut/Other.json", player.TextOf("line"));
        player.Press("skip");
        player.WaitUntil("the other lesson", () => player.Sees("line") && player.TextOf("line") == "Tut/Page.json");
        player.Press("skip");
        player.Wait(1);
        Teacher.Tell("OpenPage", "Tut/Page", page);
        player.Wait(1);
        Assert.False(EventMode.eventRunning);
    }

    [Fact]
    public void A_window_is_explained_over_its_own_shade()
    {
        Widget window = Scenes.Active.Add(new Widget { Name = "window", Children = { new Shade { Name = "beside" } } });
        Teacher.Tell("OpenWindow", "Tut/Window", window);
        player.Wait(1);
        Assert.Equal("Tut/Window.json", player.TextOf("line"));
    }

    [Fact]
    public void A_lesson_points_at_the_button_and_makes_room_for_it()
    {
        Button lamp = Scenes.Active.Add(new Button { Name = "lamp", Width = 100, Height = 40, Position = new Vector2(300, -300) });
        Teacher.Tell("Lamp", "Tut/Lamp");
        player.Wait(1);
        Widget ring = player.Find("pointer");
        Assert.Equal(lamp.Position, new Vector2(ring.Object.Position.X, ring.Object.Position.Y));
        Assert.False(player.Find("words").WorldBox.Overlaps(lamp.WorldBox));
        lamp.Position = new Vector2(-200, -300);
        player.Step(2);
        Assert.Equal(lamp.Position, new Vector2(ring.Object.Position.X, ring.Object.Position.Y));
    }

    /// <summary>A shining button that does nothing would teach players not to press any.</summary>
    [Fact]
    public void What_a_lesson_points_at_can_be_pressed_at_once()
    {
        List<string> pressed = [];
        Widget row = Scenes.Active.Add(new Widget
        {
            Name = "row", Width = 300, Height = 40, Position = new Vector2(0, -100), Children = { Named("first", -100), Named("second", 100) },
        });
        Button lamp = Scenes.Active.Add(Named("lamp", 300));
        Widget other = Scenes.Active.Add(Named("other", -400));

        Explain("lamp");
        PressAt(lamp.WorldBox.Center);
        Assert.Equal(["lamp"], pressed);
        player.WaitUntil("the end of the lesson", static () => !EventMode.eventRunning);

        // Only the part of a row that lies under the pointer is meant; between two of them there is nothing to press.
        Explain("row");
        PressAt(row.WorldBox.Center);
        Assert.True(EventMode.eventRunning);
        player.WaitUntil("the end of the lesson", static () => !EventMode.eventRunning);
        Explain("row");
        PressAt(row.WorldBox.Center + new Vector2(100, 0));
        Assert.Equal(["lamp", "second"], pressed);
        player.WaitUntil("the end of the lesson", static () => !EventMode.eventRunning);

        // Whoever does at once what the first words say hears the rest as well.
        Explain("lamp", "lamp");
        PressAt(lamp.WorldBox.Center);
        player.Wait(1);
        Assert.Equal((true, 2), (EventMode.eventRunning, pressed.Count));
        PressAt(lamp.WorldBox.Center);
        Assert.Equal(["lamp", "second", "lamp"], pressed);
        player.WaitUntil("the end of the lesson", static () => !EventMode.eventRunning);

        // A tab opens at once, since the page stays.
        Tab tab = Scenes.Active.Add(new Tab { Name = "tab", Position = new Vector2(0, 200), Clicked = () => pressed.Add("tab") });
        Explain("tab", "lamp");
        PressAt(tab.WorldBox.Center);
        player.Wait(1);
        Assert.Equal((true, "tab"), (EventMode.eventRunning, pressed[^1]));
        pressed.Remove("tab");
        player.Press("read on");
        player.WaitUntil("the end of the lesson", static () => !EventMode.eventRunning);

        // Keys read on, and whatever else is on the page has to wait.
        foreach (Key key in (Key[])[Key.Enter, Key.Space])
        {
            Explain("lamp");
            player.Tap(key);
            player.WaitUntil("the end of the lesson", static () => !EventMode.eventRunning);
        }
        Explain("lamp");
        PressAt(other.WorldBox.Center);
        player.WaitUntil("the end of the lesson", static () => !EventMode.eventRunning);
        lamp.Enabled = false;
        Explain("lamp");
        PressAt(lamp.WorldBox.Center);
        player.WaitUntil("the end of the lesson", static () => !EventMode.eventRunning);
        Assert.Equal(["lamp", "second", "lamp"], pressed);

        Button Named(string name, float x) =>
            new() { Name = name, Width = 80, Height = 40, Position = new Vector2(x, 0), Clicked = () => pressed.Add(name) };

        void Explain(params string[] things)
        {
            Scenes.Active.Add(new EventMode(isLesson: true))
                .ShowCustomEvent([.. things.Select(static thing => new EventNode { message = "This.", param = thing })]);
            player.Wait(2);
        }

        void PressAt(Vector2 point)
        {
            Pointer.MoveTo(point);
            player.Step();
            Pointer.Press();
            player.Step();
            Pointer.Release();
            player.Step(2);
        }
    }

    [Fact]
    public void A_second_press_on_the_last_words_hits_nothing_and_a_second_later_the_page_is_free()
    {
        int presses = 0;
        Button behind = Scenes.Active.Add(new Button { Width = 100, Height = 40, Clicked = () => presses++ });
        Scenes.Active.Add(new EventMode(isLesson: true)).ShowCustomEvent([new EventNode { message = "This." }]);
        player.Wait(2);
        foreach (float pause in (float[])[0.5f, 0.5f])
        {
            Pointer.Click(behind);
            player.Wait(pause);
        }
        Assert.Equal((false, 0), (EventMode.eventRunning, presses));
        Pointer.Click(behind);
        player.Step();
        Assert.Equal(1, presses);
    }

    [Fact]
    public void A_lesson_points_at_the_page_that_was_opened_last()
    {
        UIFrameManager pages = Scenes.Active.Add(new UIFrameManager());
        pages.Add(new Room("/hall"));
        pages.Add(new Room("/cellar"));
        foreach (string room in (string[])["/hall", "/cellar"])
        {
            UIFrameManager.GoURL(room);
            TutorialAnchor anchor = Scenes.Active.Add(new TutorialAnchor { FollowButtonID = "candle" });
            Assert.Equal(room, anchor.go?.Object.Parent?.Get<Room>()?.URL);
        }
    }

    private sealed class Room(string url) : UIFramePage
    {
        public override string URL => url;

        protected override void Build() => Children.Add(new Button { Name = "candle" });
    }

    [Fact]
    public void Steps_leave_the_screen_to_the_player_until_it_is_done()
    {
        FileManager.BuiltInText = static path => path switch
        {
            "Tut/Walk.json" => """[{"message":"Walk there."},{"command":"wait","param":"Walked"},{"command":"on","param":"sign"},{"command":"waitSec","param":"2"},{"message":"Well walked."}]""",
            "Tut/Known.json" => """[{"message":"Nobody hears this."}]""",
            _ => null,
        };
        ClientFlag.Set("Known", 1);
        int pressed = 0;
        Scenes.Active.Add(new Button { Name = "field", Width = 400, Height = 200, Clicked = () => pressed++ });
        TutorialAnchor sign = new() { Name = "sign", FollowButtonID = "field" };
        sign.Hide();
        SceneObject.Spawn("lesson").Add(new TutorialSystem
        {
            Step = [new TutorialStep { EventName = "Tut/Known", SkipFlag = "Known" }, new TutorialStep { EventName = "Tut/Gone" },
                new TutorialStep
            {
                EventName = "Tut/Walk", Children = { sign },
            }],
        });
        player.Find("line");
        player.Wait(1);
        Assert.Equal("Walk there.", player.TextOf("line"));
        player.Press("field");
        TutorialSystem.ins!.SendEvent("Sat down");
        Assert.Equal("Walked", TutorialSystem.ins.current!.waitingEvent);
        TutorialSystem.ins.SendEvent("Walked");
        player.Wait(1);
        Assert.True(sign.Object.Active);
        Assert.Equal("Walk there.", player.TextOf("line"));
        player.Wait(2);
        Assert.Equal("Well walked.", player.TextOf("line"));
        player.Press("read on");
        player.Wait(1);
        Assert.Null(TutorialSystem.ins);
        player.Press("field");
        Assert.Equal(2, pressed);
    }
}
