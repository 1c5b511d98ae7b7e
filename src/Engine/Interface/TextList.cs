using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Engine.Interface;

/// <summary>Lines of text that grow downwards, as in a chat or a log. It stays at its end unless the player has scrolled up.</summary>
public class TextList : ScrollView
{
    private readonly Table lines;

    public TextList() => lines = new Table { Parent = Object };

    public TextStyle Style { get; set; } = TextStyle.Plain;

    /// <summary>Older lines than so many are dropped.</summary>
    public int MostLines { get; set; } = 200;

    /// <summary>Whether marks in the lines are read; off for what other players write.</summary>
    public bool ReadsMarks { get; set; } = true;

    public int Count => lines.GetChildList().Count;

    public void Add(string text)
    {
        bool wasAtEnd = IsAtEnd;
        lines.AddChild(new Label
        {
            Text = text, Style = Style, ReadsMarks = ReadsMarks, Wraps = true, Fit = TextFit.Grow, Width = Width, Pivot = Pivot.TopLeft,
        }.Object);
        if (Count > MostLines)
            lines.GetChildList()[0].DestroyNow();
        Place(wasAtEnd);
    }

    public void Clear()
    {
        foreach (SceneObject line in lines.GetChildList())
            line.DestroyNow();
        lines.Reposition();
        ResetPosition();
    }

    /// <summary>Breaks the lines anew when the list has become wider or narrower.</summary>
    protected override void Arrange()
    {
        // The first call comes while the list is still being made.
        if (lines is null || Count == 0)
            return;
        bool wasAtEnd = IsAtEnd;
        foreach (SceneObject line in lines.GetChildList())
            line.Get<Label>()!.Width = Width;
        Place(wasAtEnd);
    }

    private bool IsAtEnd => ClipBox.Bottom - Content.Bottom < 1;

    private void Place(bool atEnd)
    {
        lines.Position = new(Box.Left, Box.Top);
        lines.Reposition();
        if (atEnd)
            SetDragAmount(0, 1, updateScrollBars: true);
    }
}
