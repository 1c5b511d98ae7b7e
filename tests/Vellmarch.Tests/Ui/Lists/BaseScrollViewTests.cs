using Vellmarch.Skin;
using Vellmarch.Tests.Engine;

namespace Vellmarch.Tests.Ui.Lists;

public class BaseScrollViewTests : EngineTest
{
    private readonly BaseScrollView<Label> list;
    private int made;

    public BaseScrollViewTests()
    {
        GameSkin.Register();
        list = Scenes.Active.Add(new BaseScrollView<Label>(new(Make)) { Width = 300, Height = 100 });
    }

    private Label Make()
    {
        made++;
        return new Label { Width = 200, Height = 40 };
    }

    private void Show(params string[] words) => list.ShowList(words, static (_, word, item) =>
    {
        item.Text = word;
        item.SetShown(word != "");
    });

    /// <summary>The names of the listed items, from top to bottom.</summary>
    private string Seen =>
        string.Join(' ', list.Grid.Shown.OrderByDescending(static item => item.WorldBox.Top).Select(static item => item.Text));

    [Fact]
    public void Items_are_used_again_by_their_place_and_the_newest_stands_first()
    {
        Show("a", "b", "c", "d");
        Assert.Equal("d c b a", Seen);
        Show("e", "", "f");
        Assert.Equal("f e", Seen);
        Show();
        Assert.True(list.Empty.IsShown());
        Show("g", "h", "i", "j");
        Assert.Equal(("j i h g", 4, false), (Seen, made, list.Empty.IsShown()));
    }

    [Theory]
    [InlineData("9 10 2", "10 9 2")]
    [InlineData("1_b 0_a 9", "9 1_b 0_a")]
    public void Numbers_are_sorted_as_numbers(string names, string sorted)
    {
        list.ShowList(names.Split(' '), static (_, name, item) => item.Name = item.Text = name);
        Assert.Equal(sorted, Seen);
    }

    [Fact]
    public void Items_are_taken_away_by_name_all_of_them_or_none()
    {
        Show("a", "b", "c", "d");
        Assert.False(list.RemoveList("000001", "no such item"));
        Assert.Equal("d c b a", Seen);
        Assert.True(list.RemoveList("000000", "000002"));
        Assert.Equal("d b", Seen);
        list.RemoveOldest();
        list.Refresh();
        Assert.Equal("d", Seen);
        // New items get names that are not in use.
        Show("e", "f", "g");
        Assert.Equal((3, 3), (list.Grid.Objects.Count, list.Grid.Objects.Select(static item => item.Name).Distinct().Count()));
    }

    [Fact]
    public void Items_replace_those_of_the_same_name()
    {
        Show("a", "b");
        Label old = list.Grid.GetObject("000000")!;
        list.MergeUpdate([new Label { Name = "000000", Text = "A" }, new Label { Name = "7", Text = "new" }]);
        Assert.Equal(("new b A", false), (Seen, old.IsAlive));
        Assert.False(list.Grid.AddObject(new Label { Name = "7", Text = "again" }));
        list.RemoveOld(["7"]);
        Assert.Equal("new", Seen);
        list.Clear();
        Assert.True(list.Empty.IsShown());
    }

    [Theory]
    [InlineData(ListPlace.Start, 0, 0)]
    [InlineData(ListPlace.Share, 0.5f, 0.5f)]
    [InlineData(ListPlace.End, 0, 1)]
    [InlineData(ListPlace.Kept, 0, 0.25f)]
    public void A_list_stands_where_it_is_wanted_after_it_was_filled(ListPlace place, float share, float expected)
    {
        string[] words = [.. Enumerable.Range(0, 10).Select(static i => $"{i}")];
        Show(words);
        Frames(2);
        list.View.SetDragAmount(0, 0.25f, updateScrollBars: true);
        list.ShowList(words, static (_, word, item) => item.Text = word, place, share);
        Frames(2);
        Assert.Equal(expected, list.Bar.Value, 0.01f);
    }
}
