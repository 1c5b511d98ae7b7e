namespace Vellmarch.Client.Stories;

/// <summary>The list of all lines that were said so far.</summary>
public sealed class UILogPanel : Panel
{
    private const float RowWidth = 820, Room = 20;

    private readonly Table Grid;
    private readonly ScrollList list;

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
                (list = new ScrollList
                {
                    Width = RowWidth + 30, Height = 420, Ground = Palette.Cream, Position = new Vector2(0, 10),
                    Items = { (Grid = new Table { Gap = new Vector2(0, 6) }) },
                }),
                new TealButton { Name = "close log", Caption = "Back", Position = new Vector2(0, -250), Clicked = Close },
            },
        });
        this.Hide();
    }

    public void Add(string name, string text)
    {
        if (text == "")
            return;
        Label line = new()
        {
            Text = text, Style = Lettering.Body.At(16), Width = RowWidth - 170, Wraps = true, Fit = TextFit.Grow, Pivot = Pivot.TopLeft,
        };
        float height = line.Height + Room;
        line.Position = new Vector2(170 - RowWidth / 2, height / 2);
        Grid.Children.Add(new Widget
        {
            Width = RowWidth, Height = height,
            Children =
            {
                new Label
                {
                    Text = name, Style = Lettering.Strong.In(Palette.Umber), Width = 150, Align = new Vector2(0, 1), Pivot = Pivot.TopLeft,
                    Position = new Vector2(-RowWidth / 2, height / 2),
                },
                line,
            },
        });
    }

    public void Clear() => Grid.Object.DestroyChildren();

    /// <summary>Opens the list at the newest lines.</summary>
    public void Open()
    {
        ButtonSFX.Open();
        this.Show();
        Tween.After(this, "newest", 0.05f, () => list.Bar.Value = 1);
    }

    public void Close()
    {
        ButtonSFX.Close();
        this.Hide();
    }
}
