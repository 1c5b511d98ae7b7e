namespace Vellmarch.Ui.Overlays;

/// <summary>A sheet of paper with a few words and a list of goods. It is as high as they need.</summary>
public sealed class GoodsSheet<TRecord, TCell> : PaperPanel where TCell : Widget
{
    private const int Columns = 6, MostRows = 2;
    private const float Cell = 124, CellHeight = 150, BarRoom = 18, Head = 82, Foot = 106, TextWidth = 640;

    private readonly Label title, text;
    private readonly Rule rule;
    private readonly RecordList<TRecord, TCell> list;
    private readonly GoldButton ok;

    public GoodsSheet(Func<TCell> make, Action<TCell, TRecord> fill, Action accept)
    {
        (Name, Width) = ("goods sheet", Columns * Cell + 90);
        Children.Add(title = new Label { Name = "title", Style = Lettering.Heading, Width = TextWidth });
        Children.Add(rule = new Rule { Width = 460 });
        Children.Add(text = new Label
        {
            Name = "text", Style = Lettering.Body, Width = TextWidth, Wraps = true, Fit = TextFit.Grow, Align = new Vector2(0.5f, 0.5f),
        });
        Children.Add(list = new(new(Cell, CellHeight, Columns), make, fill) { Name = "goods", Ground = Palette.Cream });
        Children.Add(ok = new GoldButton { Name = "ok", Caption = "Confirm", Width = 200, Height = 56, Clicked = accept });
    }

    public void Show(string title, string text, IReadOnlyList<TRecord> goods)
    {
        (this.title.Text, this.text.Text) = (title, text);
        int rows = Math.Clamp((goods.Count + Columns - 1) / Columns, 1, MostRows);
        // A few goods stand in the middle; the bar beside them would push them to the left.
        list.Size = new Vector2(Math.Clamp(goods.Count, 1, Columns) * Cell + BarRoom, rows * CellHeight);
        list.Records = goods;
        this.text.SetShown(text != "");
        Arrange();
    }

    protected override void Arrange()
    {
        // The first calls come while the sheet is still being made.
        if (ok is null)
            return;
        float words = text.Object.Active ? text.Height + Measures.WideGap : 0;
        Height = Head + words + list.Height + Foot;
        float top = Height / 2;
        title.Position = new Vector2(0, top - 42);
        rule.Position = new Vector2(0, top - 66);
        text.Position = new Vector2(0, top - Head - words / 2);
        list.Position = new Vector2(BarRoom / 2, top - Head - words - list.Height / 2);
        ok.Position = new Vector2(0, 56 - top);
    }

    /// <summary>Shows the goods one after the other.</summary>
    public void Arrive()
    {
        SystemSFX.Play("SFX/Reward");
        list.Shown.Select(static entry => entry.Cell).ArriveInTurn();
    }
}
