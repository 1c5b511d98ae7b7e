using System.Numerics;
using Vellmarch.Skin;
using Vellmarch.Tests.Engine;

namespace Vellmarch.Tests.Ui.Lists;

public class RecordListTests : EngineTest
{
    private int made, filled;

    public RecordListTests() => GameSkin.Register();

    /// <summary>Opens a list with three records a row, of which three rows are fully visible.</summary>
    private RecordList<int, Label> Open(int records) =>
        Scenes.Active.Add(new RecordList<int, Label>(new RecordCells(100, 100, PerLine: 3), Make, Fill)
    {
        Records = [.. Enumerable.Range(0, records)], Width = 318, Height = 340,
    });

    private Label Make()
    {
        made++;
        return new Label();
    }

    private void Fill(Label cell, int record)
    {
        filled++;
        cell.Text = $"{record}";
    }

    private static string Seen(RecordList<int, Label> list) =>
        string.Join(' ', list.Shown.Where(entry => list.View.Shows(new Vector2(entry.Cell.WorldBox.Center.X, entry.Cell.WorldBox.Center.Y)))
            .Select(static entry => entry.Cell.Text));

    [Theory]
    [InlineData(3, false, 4, 200, -200)]
    [InlineData(3, true, 4, 200, -200)]
    [InlineData(3, false, 5, 400, -200)]
    [InlineData(3, true, 5, 200, -400)]
    [InlineData(3, false, 9, 0, -600)]
    [InlineData(0, false, 10, 2000, 0)]
    [InlineData(0, true, 10, 0, -2000)]
    public void Every_record_has_its_place(int perLine, bool byColumns, int record, float x, float y) =>
        Assert.Equal(new Vector2(x, y), new RecordCells(200, 200, perLine, byColumns).PlaceOf(record));

    [Theory]
    [InlineData(0, 15, 100, 0)]
    [InlineData(99, 15, 100, 0)]
    [InlineData(100, 15, 100, 3)]
    [InlineData(-40, 15, 100, 0)]
    [InlineData(99999, 15, 100, 87)]
    [InlineData(500, 15, 12, 0)]
    public void Items_never_leave_the_list(float scrolled, int items, int records, int first) =>
        Assert.Equal(first, new RecordCells(100, 100, 3).FirstShown(scrolled, items, records));

    [Fact]
    public void A_long_list_scrolls_with_a_handful_of_cells()
    {
        RecordList<int, Label> list = Open(5000);
        Frames(1);
        Assert.Equal(15, made);
        Assert.Equal("0 1 2 3 4 5 6 7 8", Seen(list));
        Assert.Equal(166700, list.View.Content.Height);

        filled = 0;
        list.View.MoveRelative(new Vector2(0, 105));
        Assert.Equal((15, 3), (made, filled));
        Assert.Equal("3 4 5 6 7 8 9 10 11", Seen(list));

        list.Bar.Value = 1;
        Frames(1);
        Assert.Equal("4992 4993 4994 4995 4996 4997 4998 4999", Seen(list));
        list.Bar.Value = 0;
        Frames(1);
        Assert.Equal("0 1 2 3 4 5 6 7 8", Seen(list));
        Assert.Equal(15, made);
    }

    [Fact]
    public void Other_records_reuse_the_cells_and_begin_at_their_start()
    {
        RecordList<int, Label> list = Open(5000);
        list.ScrollTo(2500);
        Assert.Contains("2500", Seen(list));
        list.Records = [7, 8];
        Frames(1);
        Assert.Equal(("7 8", 15), (Seen(list), made));
        Assert.False(list.Empty.IsShown());
        list.Records = [];
        Frames(1);
        Assert.Equal(("", true), (Seen(list), list.Empty.IsShown()));
        list.Records = [.. Enumerable.Range(100, 50)];
        Assert.Equal(("100 101 102 103 104 105 106 107 108", 15), (Seen(list), made));
    }

    [Fact]
    public void Records_that_are_taken_away_leave_no_gap_at_the_end()
    {
        RecordList<int, Label> list = Open(5000);
        List<int> records = [.. Enumerable.Range(0, 40)];
        list.Records = records;
        list.ScrollTo(39);
        records.RemoveRange(20, 20);
        list.Refresh();
        Frames(1);
        Assert.Equal("12 13 14 15 16 17 18 19", Seen(list));
    }

    [Fact]
    public void A_list_that_grows_gets_more_cells()
    {
        RecordList<int, Label> list = Open(5000);
        list.Height = 700;
        Frames(1);
        Assert.Equal(24, made);
        Assert.Equal("0 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 19 20", Seen(list));
    }

    [Fact]
    public void The_hand_scrolls_and_a_press_finds_the_record()
    {
        List<int> pressed = [];
        RecordList<int, Button> list = null!;
        list = Scenes.Active.Add(
            new RecordList<int, Button>(new RecordCells(200, 50), MakeRow, static (cell, record) => cell.Name = $"row {record}")
        {
            Width = 218, Height = 300, Records = [.. Enumerable.Range(0, 1000)],
        });
        Frames(2);
        Pointer.MoveTo(list.View);
        for (int i = 0; i < 10; i++)
        {
            Pointer.Wheel(-1);
            Frames(5);
        }
        Frames(20);
        (Button cell, int record) = list.Shown.ElementAt(3);
        Assert.InRange(record, 15, 25);
        Pointer.Click(cell);
        Frames(2);
        Assert.Equal([record], pressed);

        Button MakeRow()
        {
            Button cell = new() { Width = 190, Height = 46 };
            cell.Clicked = () => pressed.Add(list.RecordOf(cell));
            return cell;
        }
    }

    /// <summary>The key in a row is smaller than the row, so it can be seen whole while the row before is not there yet.</summary>
    /// <param name="frames">A key that is held repeats faster than the list glides.</param>
    [Theory]
    [InlineData(Key.Down, 10)]
    [InlineData(Key.Down, 1)]
    [InlineData(Key.Tab, 10)]
    public void The_keys_walk_a_long_list_from_end_to_end(Key on, int frames)
    {
        RecordList<int, Panel> list = Scenes.Active.Add(new RecordList<int, Panel>(new RecordCells(200, 100), MakeRow, ShowRow)
        {
            Width = 218, Height = 330, Records = [.. Enumerable.Range(0, 30)],
        });
        Scenes.Active.Add(new Button { Name = "head", Position = new Vector2(0, 250), Clicked = static () => { } });
        Scenes.Active.Add(new Button { Name = "foot", Position = new Vector2(0, -250), Clicked = static () => { } });
        Frames(2);
        Walk(Key.Up);
        string[] rows = [.. Enumerable.Range(0, 30).Select(static i => $"{i}")];
        Assert.Equal([.. rows, "foot"], Walk(on));
        for (int i = 0; i < 4; i++)
        {
            Keys.Tap(Key.Up);
            Frames(20);
        }
        // What the key belongs to can be read.
        Assert.True(list.View.Shows(KeyFocus.Current!.Object.Parent!.Get<Panel>()!.WorldBox.TakeTop(1).Center));
        Assert.Equal([.. rows.Reverse().Skip(4), "head"], Walk(Key.Up));

        List<string> Walk(Key key)
        {
            List<string> walked = [];
            do
            {
                Keys.Tap(key);
                Frames(frames);
                walked.Add(KeyFocus.Current!.Name);
            }
            while (walked[^1] is not ("head" or "foot"));
            return walked;
        }

        static Panel MakeRow() =>
            new() { Width = 190, Height = 96, Children = { new Button { Width = 80, Height = 30, Clicked = static () => { } } } };

        static void ShowRow(Panel row, int record) => row.Object.GetBelow<Button>()!.Name = $"{record}";
    }

    [Fact]
    public void A_list_that_can_be_seen_whole_stays_where_it_is_while_the_keys_walk_it()
    {
        RecordList<int, Button> list = Scenes.Active.Add(
            new RecordList<int, Button>(new RecordCells(50, 100, PerLine: 4), MakeKey, static (cell, record) => cell.Name = $"{record}")
        {
            Width = 218, Height = 330, Records = [.. Enumerable.Range(0, 6)],
        });
        Frames(2);
        (Vector2 place, List<string> walked) = (list.View.Position, []);
        foreach (Key key in (Key[])[Key.Tab, Key.Tab, Key.Tab, Key.Tab, Key.Tab, Key.Tab, Key.Tab, Key.Down, Key.Up])
        {
            Keys.Tap(key);
            Loop.Step(0.01f);
            Assert.Equal(place, list.View.Position);
            walked.Add(KeyFocus.Current!.Name);
        }
        Assert.Equal("0 1 2 3 4 5 0 4 0", string.Join(' ', walked));

        static Button MakeKey() => new() { Width = 46, Height = 96, Clicked = static () => { } };
    }
}
