using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;
using Vellmarch.Session.Storage.Pictures;

namespace Vellmarch.Ui.Web;

/// <summary>Shows a page of the web in the game's own lettering, on paper, scrolled like any list.</summary>
public sealed class WebSheet : ScrollList
{
    private const float Gap = 14, MarkRoom = 28, RowHeight = 32, CellGap = 20, PictureShape = 0.36f;

    private readonly Table content = new() { Name = "page", Gap = new Vector2(0, Gap) };
    private WebDocument? document;
    private (float Width, float Letters) laidOut;

    public WebSheet()
    {
        Ground = Palette.Cream;
        Items.Add(content);
    }

    /// <summary>Called with the address of a link that was pressed.</summary>
    public Action<string>? Follow { get; set; }

    /// <summary>The page; null for an empty sheet.</summary>
    public WebDocument? Document
    {
        get => document;
        set
        {
            document = value;
            Lay();
            View.ResetPosition();
        }
    }

    /// <summary>The height at which the whole page can be seen; 0 for an empty sheet.</summary>
    public float WholeHeight => document is null ? 0 : content.Height + Gap;

    private float Room => Width - 40;

    /// <summary>Letters change their size with the window, and then the places of the links change too.</summary>
    protected override void OnLateUpdate()
    {
        if (laidOut != (Width, Lettering.Body.Shown().Size))
            Lay();
    }

    private void Lay()
    {
        laidOut = (Width, Lettering.Body.Shown().Size);
        content.Object.DestroyChildren();
        foreach (WebPart part in document?.Parts ?? [])
            content.AddChild(Make(part).Object);
        content.Reposition();
    }

    private Widget Make(WebPart part) => part switch
    {
        WebText text => Make(text),
        WebKey key => new Widget
        {
            Pivot = Pivot.TopLeft, Width = Room, Height = Measures.Button,
            Children =
            {
                new GoldButton
                {
                    Name = key.Words, Text = key.Words, Width = Math.Min(Room, 300), Position = new Vector2(Room / 2, -Measures.Button / 2),
                    Clicked = () => Follow?.Invoke(key.Address),
                },
            },
        },
        WebPicture picture => Make(picture),
        WebTable table => Make(table),
        _ => new Widget
        {
            Pivot = Pivot.TopLeft, Width = Room, Height = 10,
            Children = { new Rule { Width = Room, Position = new Vector2(Room / 2, -5) } },
        },
    };

    private Widget Make(WebText text)
    {
        float indent = text.Mark == "" ? 0 : MarkRoom;
        Label words = new()
        {
            Text = text.Words, Wraps = true, Fit = TextFit.Grow, Width = Room - indent, Pivot = Pivot.TopLeft,
            Position = new Vector2(indent, 0),
            Style = text.Style switch
            {
                WebText.Kind.Title => Lettering.Heading.At(30),
                WebText.Kind.Heading => Lettering.Subheading.At(22),
                WebText.Kind.Note => Lettering.Small,
                _ => Lettering.Body.At(18),
            },
        };
        foreach (WebLink link in text.Links)
        {
            foreach (Box box in words.BoxesOf(link.Start, link.End))
                words.Children.Add(new LinkKey(box)
                {
                    Name = text.Words[link.Start..link.End], Clicked = () => Follow?.Invoke(link.Address),
                });
        }
        Widget line = new() { Pivot = Pivot.TopLeft, Width = Room, Height = words.Height, Children = { words } };
        if (text.Mark != "")
            line.Children.Add(new Label
            {
                Text = text.Mark, Style = words.Style.In(Palette.Umber), Pivot = Pivot.TopLeft, Position = new Vector2(6, 0),
            });
        return line;
    }

    /// <summary>Pictures are strips over the whole width, so that the text below them stands still when they arrive.</summary>
    private Picture Make(WebPicture picture)
    {
        Picture image = new() { Width = Room, Height = Room * PictureShape, Pivot = Pivot.TopLeft, Fit = PictureFit.Cover };
        DownloadImgManager.DownloadImg(picture.Address, image);
        return image;
    }

    /// <summary>Columns are as wide as their longest entry; those with words share what is left.</summary>
    private Widget Make(WebTable table)
    {
        int columns = table.Rows.Select(static row => row.Cells.Count).DefaultIfEmpty().Max();
        float[] widths = new float[columns];
        foreach (WebTable.Row row in table.Rows)
        {
            for (int i = 0; i < row.Cells.Count; i++)
                widths[i] = Math.Max(widths[i], Pen.Measure(row.Cells[i].Words, StyleOf(row)).X + CellGap);
        }
        bool[] areNumbers = [.. widths.Select((_, i) => table.Rows.Any(row => row.Cells.Count > i && row.Cells[i].IsNumber))];
        float needed = widths.Sum(), spare = Room - needed;
        int sharing = areNumbers.Count(static isNumber => !isNumber);
        widths = [.. widths.Select((width, i) => spare < 0 ? width * Room / needed
            : sharing == 0 ? width + spare / columns
            : areNumbers[i] ? width
            : width + spare / sharing)];
        Widget all = new() { Pivot = Pivot.TopLeft, Width = Room, Height = table.Rows.Count * RowHeight };
        for (int y = 0; y < table.Rows.Count; y++)
            all.Children.Add(MakeRow(table, y, widths, areNumbers));
        return all;
    }

    private TableRow MakeRow(WebTable table, int place, float[] widths, bool[] areNumbers)
    {
        WebTable.Row row = table.Rows[place];
        TableRow line = new()
        {
            Color = row.IsOwn ? Palette.Brass.Fade(0.45f) : Palette.Sand.Fade(place % 2 == 1 ? 0.55f : 0), Pivot = Pivot.TopLeft,
            Width = Room, Height = RowHeight, Position = new Vector2(0, -place * RowHeight),
        };
        float x = 0;
        for (int i = 0; i < row.Cells.Count; x += widths[i++])
        {
            // A heading stands over its numbers.
            bool atRight = row.Cells[i].IsNumber || row.IsHead && areNumbers[i];
            line.Children.Add(new Label
            {
                Text = row.Cells[i].Words, Style = StyleOf(row), Width = Math.Max(1, widths[i] - CellGap), Pivot = Pivot.Left,
                Align = new Vector2(atRight ? 1 : 0, 0.5f), Position = new Vector2(x + CellGap / 2, -RowHeight / 2),
            });
        }
        return line;
    }

    private static TextStyle StyleOf(WebTable.Row row) => row.IsHead ? Lettering.Label : row.IsOwn ? Lettering.Strong : Lettering.Body;

    private sealed class TableRow : Widget
    {
        protected override void Paint(Pen pen) => pen.Fill(Box, Color);
    }

    /// <summary>The words of a link, underlined while the pointer is over them.</summary>
    private sealed class LinkKey : Button
    {
        public LinkKey(Box words) =>
            (Pivot, Width, Height, Position) = (Pivot.BottomLeft, words.Width, words.Height, new Vector2(words.Left, words.Bottom));

        protected override void Paint(Pen pen) => pen.Fill(Box.SkipBottom(2).TakeBottom(1.5f), Palette.Teal.Fade(0.35f + 0.65f * Hover));
    }
}
