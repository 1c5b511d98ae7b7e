using System.Numerics;

namespace Vellmarch.Tests.Engine.Interface;

public class LayoutTests : EngineTest
{
    private static Widget Card(string name, float height = 20) => new() { Name = name, Width = 100, Height = height };

    private static string Order(Container container) => string.Join(' ', container.GetChildList().Select(child => child.Name));

    [Fact]
    public void A_grid_skips_what_is_hidden_or_gone_and_follows_changes_by_itself()
    {
        Widget b = Card("b"), a = Card("a"), c = Card("c"), d = Card("d");
        Grid grid = Scenes.Active.Add(new Grid { PerLine = 2, CellWidth = 100, CellHeight = 50, Children = { b, a, c, d } });
        Frames();
        Assert.Equal([new(0, 0), new(100, 0), new(0, -50), new(100, -50)], new[] { b, a, c, d }.Select(card => card.Position));

        a.Hide();
        b.Destroy();
        Frames();
        Assert.Equal((new Vector2(0, 0), new Vector2(100, 0)), (c.Position, d.Position));
        Assert.Equal(new Vector2(200, 50), grid.Size);

        a.Show();
        grid.Comparison = static (left, right) => string.CompareOrdinal(left.Name, right.Name);
        grid.Reposition();
        Assert.Equal("a c d", Order(grid));
        Assert.Equal(new Vector2(0, 0), a.Position);

        // The grid leaves a card that other code moves alone while no card is added or removed.
        a.Position = new(7, 7);
        Frames(3);
        Assert.Equal(new Vector2(7, 7), a.Position);
    }

    [Theory]
    [InlineData(Pivot.TopLeft, 0, 0)]
    [InlineData(Pivot.Center, -100, 25)]
    [InlineData(Pivot.BottomRight, -200, 50)]
    public void The_pivot_of_a_grid_says_where_its_block_lies(Pivot pivot, float x, float y)
    {
        Grid grid = Scenes.Active.Add(new Grid { Pivot = pivot, PerLine = 3, CellWidth = 100, CellHeight = 50 });
        for (int i = 0; i < 5; i++)
            grid.Children.Add(Card("card"));
        grid.Reposition();
        Assert.Equal(new Vector2(x, y), grid.Children[0].Get<Widget>()!.Position);
    }

    [Fact]
    public void Nested_tables_give_each_row_the_height_it_needs_from_the_inside_out()
    {
        Label text = new() { Text = "one line", Width = 100, Wraps = true, Fit = TextFit.Grow };
        Widget below = Card("below");
        Table inner = new() { Gap = new(0, 5), Children = { Card("head", 30), text } };
        Table outer = Scenes.Active.Add(new Table { Children = { inner, below } });
        Frames();
        float line = text.Height, before = below.PlaceOf(Pivot.Top).Y;
        Assert.Equal(-(30 + 5 + line), before, 0.01f);
        Assert.Equal(0, below.PlaceOf(Pivot.Left).X, 0.01f);

        text.Text = "this needs several lines to be written out in full";
        Frames();
        Assert.True(text.Height > 2 * line);
        Assert.Equal(before - (text.Height - line), below.PlaceOf(Pivot.Top).Y, 0.01f);
        Assert.Equal(35 + text.Height + 20, outer.Height, 0.01f);
    }

    [Fact]
    public void Anchors_hold_on_to_the_window_and_to_other_widgets()
    {
        Widget bar = new() { Height = 64, Parts = { new Anchor { Left = new(0), Right = new(1), Top = new(1) } } };
        Widget icon = new() { Width = 40, Height = 40, Parts = { new Anchor { To = bar, Right = new(1, -10), Bottom = new(0) } } };
        Scenes.Active.Add(new Panel { Position = new(30, 0), Children = { bar, icon } });
        Assert.Equal(new Box(-640, 296, 1280, 64), bar.WorldBox);

        Screen.Resize(1600, 720);
        Frames();
        Assert.Equal(new Box(-800, 296, 1600, 64), bar.WorldBox);
        Assert.Equal(new Box(750, 296, 40, 40), icon.WorldBox);
        Screen.Resize(1280, 720);
    }
}
