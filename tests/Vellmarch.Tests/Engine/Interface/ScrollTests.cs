using System.Numerics;

namespace Vellmarch.Tests.Engine.Interface;

public class ScrollTests : EngineTest
{
    private readonly ScrollBar bar = new() { Position = new(200, 0) };
    private int clicks;

    private class Watched : ScrollView
    {
        public Vector2 Moved { get; private set; }

        public override void MoveRelative(Vector2 relative)
        {
            Moved += relative;
            base.MoveRelative(relative);
        }
    }

    /// <summary>Opens a list 200 high with entries of 50 each.</summary>
    private T Open<T>(int entries, T list) where T : ScrollView
    {
        (list.Width, list.Height, list.VerticalBar) = (100, 200, bar);
        Grid grid = new() { PerLine = 1, CellWidth = 100, CellHeight = 50, Position = new(0, 75) };
        for (int i = 0; i < entries; i++)
            grid.Children.Add(new Button { Name = $"{i}", Width = 100, Height = 50, Clicked = () => clicks++ });
        list.Children.Add(grid);
        Scenes.Active.Add(new Panel { Children = { list, bar } });
        grid.Reposition();
        list.ResetPosition();
        return list;
    }

    private static void Drag(Vector2 from, Vector2 to)
    {
        Pointer.MoveTo(from);
        Pointer.Press();
        Frames(1, 0.016f);
        for (int i = 1; i <= 4; i++)
        {
            Pointer.MoveTo(Vector2.Lerp(from, to, i / 4f));
            Frames(1, 0.016f);
        }
        Pointer.Release();
        Frames(1, 0.016f);
    }

    private static string Seen(float y)
    {
        Pointer.MoveTo(0, y);
        Frames(1, 0.016f);
        return Pointer.Over?.Name ?? "";
    }

    [Fact]
    public void A_drag_on_an_entry_scrolls_the_list_and_is_no_click()
    {
        Watched list = Open(10, new Watched());
        Assert.Equal("0", Seen(75));
        Drag(new(0, -50), new(0, 50));
        Frames(100, 0.03f);
        Assert.Equal(0, clicks);
        Assert.True(list.Moved.Y >= 100, $"moved {list.Moved.Y}");
        Assert.Equal(list.Position.Y, list.Moved.Y, 0.01f);
        // The visible part stays in its place.
        Assert.Equal(new Box(-50, -100, 100, 200), new Box(-50, list.PlaceOf(Pivot.Bottom).Y + list.ClipOffset.Y, 100, 200));

        Pointer.MoveTo(0, 0);
        Pointer.Press();
        Pointer.Release();
        Frames();
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Beyond_its_ends_a_list_comes_back_and_one_that_fits_does_not_move()
    {
        ScrollView list = Open(10, new ScrollView());
        Drag(new(0, 50), new(0, -150));
        Frames(100, 0.03f);
        Assert.Equal("0", Seen(75));
        Assert.Equal(0, list.Position.Y, 0.1f);

        list.SetDragAmount(0, 1, updateScrollBars: true);
        Assert.Equal("9", Seen(-75));
        Pointer.Wheel(-3);
        Frames(50, 0.03f);
        Assert.Equal("9", Seen(-75));

        foreach (SceneObject entry in list.Object.FindBelow("0")!.Parent!.Children.Skip(3))
            entry.Hide();
        Frames();
        list.ResetPosition();
        Drag(new(0, -20), new(0, 60));
        Assert.Equal("0", Seen(75));
        Assert.True(bar.IsIdle);
    }

    [Fact]
    public void The_bar_follows_the_wheel_and_leads_the_list()
    {
        ScrollView list = Open(10, new ScrollView());
        list.SetDragAmount(0, 1, updateScrollBars: true);
        list.ResetPosition();

        Pointer.MoveTo(0, 0);
        Pointer.Wheel(-20);
        Frames(100, 0.03f);
        Assert.Equal(1, bar.Value);
        Drag(bar.Position + bar.ThumbBox.Center, new(200, 500));
        Assert.Equal((0, 0), (bar.Value, list.Position.Y));

        bar.Value = -0.4f;
        Assert.Equal((0, "0"), (bar.Value, Seen(75)));
        bar.Value = 0.5f;
        Assert.Equal(150, list.Position.Y, 0.01f);
    }

    [Fact]
    public void A_strip_in_a_list_takes_the_drags_along_it_and_leaves_the_others()
    {
        ScrollView list = Open(10, new ScrollView());
        Grid cards = new() { CellWidth = 80, CellHeight = 50 };
        for (int i = 0; i < 8; i++)
            cards.Children.Add(new Widget { Width = 80, Height = 50, Touchable = true });
        ScrollView strip = new() { Width = 100, Height = 50, Axis = ScrollAxis.Horizontal, Children = { cards } };
        list.Object.FindBelow("1")!.Get<Widget>()!.Children.Add(strip);
        cards.Reposition();

        Drag(new(0, 25), new(-60, 35));
        Assert.True(strip.Position.X < -40, $"strip {strip.Position.X}");
        Assert.Equal(0, list.Position.Y);
        Drag(new(0, 25), new(5, 85));
        Assert.True(list.Position.Y > 40, $"list {list.Position.Y}");
    }

    [Fact]
    public void A_child_can_be_brought_to_the_middle()
    {
        ScrollView list = Open(10, new ScrollView());
        SceneObject wanted = list.Object.FindBelow("6")!;
        CenterOnChild centre = wanted.Parent!.Add<CenterOnChild>();
        SceneObject? arrived = null;
        centre.Arrived = child => arrived = child;
        centre.CenterOn(wanted);
        Frames(60, 0.03f);
        Assert.Same(wanted, arrived);
        Assert.Equal("6", Seen(0));
        Drag(new(0, 0), new(0, 45));
        Frames(80, 0.03f);
        Assert.NotSame(wanted, centre.Centered);
        Assert.Equal(0, arrived!.Position.Y, 0.5f);
    }

    [Fact]
    public void Lines_that_were_written_early_follow_their_list_when_it_grows()
    {
        TextList list = Scenes.Active.Add(new TextList { Height = 100 });
        list.Add("The lobby is ready in less than a second.");
        list.Width = 600;
        Frames(1);
        Label line = list.Object.GetBelow<Label>()!;
        Assert.Equal((list.WorldBox.Left, 600), (line.WorldBox.Left, line.Width));
    }

    [Fact]
    public void A_list_at_an_anchor_stays_there_when_it_scrolls()
    {
        TextList list = Scenes.Active.Add(new TextList { Parts = { Anchor.Fill() } });
        for (int i = 0; i < 100; i++)
            list.Add($"Line {i}");
        Frames(2);
        Assert.True(Screen.Visible.Contains(list.Object.GetAllBelow<Label>().Last().TouchPoint));
    }
}
