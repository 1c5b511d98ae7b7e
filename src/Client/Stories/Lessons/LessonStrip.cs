namespace Vellmarch.Client.Stories.Lessons;

/// <summary>A line of a lesson, with the face of whoever teaches. It is as high as its words need, and looks the same everywhere.</summary>
public sealed class LessonStrip : PaperPanel
{
    public const float StripWidth = 620;

    private const float LeastHeight = 92, FaceSize = 104, Indent = 112, NameRoom = 34, Foot = 12;

    private readonly Label speaker;
    private readonly TypedLabel line;
    private readonly Sprite more;
    private readonly RoundButton skip;

    public LessonStrip()
    {
        (Width, Height) = (StripWidth, LeastHeight);
        Children.Add(
        [
            Face = new Picture { Name = "speaker", Width = FaceSize, Height = FaceSize, Fit = PictureFit.Inside, Pivot = Pivot.Bottom },
            speaker = new Label { Name = "name", Style = Lettering.Strong.In(Palette.Umber), Pivot = Pivot.Left },
            line = new TypedLabel
            {
                Name = "line", Style = Lettering.Body.At(17), Width = StripWidth - Indent - 82, Wraps = true, Fit = TextFit.Grow,
                Align = new Vector2(0, 1), Pivot = Pivot.TopLeft,
            },
            more = new Sprite { Name = "more", SpriteName = "icon.ChevronDown", Width = 26, Height = 26, Color = Palette.Marigold },
            skip = new RoundButton { Name = "skip", Icon = "CloseThick", Diameter = 38, Clicked = () => Skipped?.Invoke() },
        ]);
        ShowsMore = false;
        FitToWords();
    }

    public Picture Face { get; }

    public Action? Skipped { get; set; }

    /// <summary>Whether the line is complete, but for its last character.</summary>
    public bool IsWritten => line.IsWritten;

    /// <summary>Whether a sign tells that a press shows the next line.</summary>
    public bool ShowsMore { set => more.SetShown(value); }

    public void Say(string name, string message)
    {
        speaker.Text = name;
        line.Type(message);
        FitToWords();
    }

    /// <summary>Shows the whole line at once.</summary>
    public void Finish() => line.Finish();

    public void Clear() => line.Type("");

    /// <summary>The letters change with the window.</summary>
    protected override void Arrange()
    {
        // The first calls come while the strip is still being built.
        if (skip is not null)
            FitToWords();
    }

    private void FitToWords()
    {
        Height = Math.Max(LeastHeight, NameRoom + line.Height + Foot);
        (float left, float right, float top) = (-Width / 2, Width / 2, Height / 2);
        Face.Position = new Vector2(left + 56, 4 - top);
        speaker.Position = new Vector2(left + Indent, top - 22);
        line.Position = new Vector2(left + Indent, top - NameRoom);
        more.Position = new Vector2(right - 68, 18 - top);
        skip.Position = new Vector2(right - 34, 0);
    }
}
