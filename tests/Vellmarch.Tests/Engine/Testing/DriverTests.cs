using Vellmarch.Engine.Testing;

namespace Vellmarch.Tests.Engine.Testing;

public class DriverTests : EngineTest
{
    private readonly Driver player = new() { Limit = 3 };
    private readonly List<string> pressed = [];

    private Button Row(string name) => new()
    {
        Name = name, Width = 200, Height = 40, Clicked = () => pressed.Add(name), Children = { new Label { Text = $"Row {name}" } },
    };

    [Fact]
    public void Things_are_found_by_name_or_words_and_pressed_once_nothing_covers_them()
    {
        Button chest = Scenes.Active.Add(Row("chest"));
        Widget cover = Scenes.Active.Add(new Widget { Width = 900, Height = 900, Touchable = true });
        Tween.After(cover, "go", 1, cover.Destroy);
        player.Press("row chest");
        Assert.Equal(["chest"], pressed);
        Assert.InRange(Clock.Time, 1, 1.5f);
        Assert.Equal("Row chest", player.TextOf("chest"));

        chest.Alpha = 0;
        Assert.False(player.Sees("chest"));
        chest.Hide();
        player.WaitUntilGone("chest");
        Scenes.Active.Add(Row("door"));
        string complaint = Assert.Throws<TimeoutException>(() => player.Press("window")).Message;
        Assert.Contains("'window'", complaint);
        Assert.Contains("Row door", complaint);
    }

    [Fact]
    public void An_entry_far_down_a_list_is_scrolled_to()
    {
        ScrollView list = Scenes.Active.Add(new ScrollView { Width = 300, Height = 200, Clips = true, Touchable = true });
        for (int i = 0; i < 60; i++)
        {
            Button row = Row($"{i}");
            row.Position = new(0, 80 - 40 * i);
            list.Children.Add(row);
        }
        player.Press("57");
        player.Press("2");
        Assert.Equal(["57", "2"], pressed);
    }
}
