namespace Vellmarch.Client.Stories;

/// <summary>The list of all lines that were said so far.</summary>
public sealed class UILogPanel : Panel
{
    private readonly List<(string Speaker, string Text)> lines = [];
    private readonly BaseScrollView<UILogObject> list;

    public UILogPanel()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new Shade { Darkness = 0.6f });
        Children.Add(new PaperPanel
        {
            Name = "log", Width = 940, Height = 600,
            Children =
            {
                new Label { Caption = "Story_log", Style = Lettering.Heading, Position = new Vector2(0, 260) },
                new Rule { Width = 420, Position = new Vector2(0, 236) },
                (list = new(new(static () => new UILogObject())
                {
                    Gap = new Vector2(0, 6), Comparison = ItemNames.SortByNumericNameAscending,
                })
                {
                    Width = UILogObject.RowWidth + 30, Height = 420, Ground = Palette.Cream, Position = new Vector2(0, 10),
                }),
                new TealButton { Name = "close log", Caption = "Back", Position = new Vector2(0, -250), Clicked = Close },
            },
        });
        this.Hide();
    }

    public void Add(string name, string text)
    {
        if (text != "")
            lines.Add((name, text));
    }

    public void Clear() => lines.Clear();

    /// <summary>Opens the list at the newest lines.</summary>
    public void Open()
    {
        this.Show();
        list.ShowList(lines, static (_, line, row) => row.Show(line.Speaker, line.Text), ListPlace.End);
    }

    public void Close()
    {
        ButtonSFX.Close();
        this.Hide();
    }
}

/// <summary>A line that was said, as high as its text.</summary>
public sealed class UILogObject : Widget
{
    public const float RowWidth = 820;

    private const float Room = 20, NameWidth = 150, TextPlace = 170;

    private readonly Label speaker, text;

    public UILogObject()
    {
        Width = RowWidth;
        Children.Add(speaker = new Label
        {
            Name = "speaker", Style = Lettering.Strong.In(Palette.Umber), Width = NameWidth, Align = new Vector2(0, 1),
            Pivot = Pivot.TopLeft,
        });
        Children.Add(text = new Label
        {
            Name = "said", Style = Lettering.Body.At(16), Width = RowWidth - TextPlace, Wraps = true, Fit = TextFit.Grow,
            Pivot = Pivot.TopLeft,
        });
    }

    public void Show(string name, string words)
    {
        (speaker.Text, text.Text) = (name, words);
        Arrange();
    }

    protected override void Arrange()
    {
        // The first call comes while the row is still being made.
        if (text is null)
            return;
        Height = text.Height + Room;
        speaker.Position = new Vector2(-RowWidth / 2, Height / 2);
        text.Position = new Vector2(TextPlace - RowWidth / 2, Height / 2);
    }
}
