namespace Vellmarch.Client.Battle.Hud;

/// <summary>The window after a lost battle, in which the player chooses to try again or to leave.</summary>
public class StageFailWindow : Panel
{
    protected const float Inside = 560, FaceStep = 76, HintLine = -200;

    private const float ChoiceHeight = 92;

    private readonly PaperPanel window;
    private readonly Widget company;
    private readonly Label why, hint;

    public StageFailWindow()
    {
        (Name, OnTop, Depth, Width, Height) = ("defeat", true, 50, Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new Shade { Darkness = 0.58f, Answering = Answering.AfterArrow });
        Children.Add(window = new PaperPanel
        {
            Name = "window", Width = Inside + 60, Height = 496,
            Children =
            {
                new Label { Name = "outcome", Caption = "Battle_lost", Style = Lettering.Heading.At(36), Position = new Vector2(0, 198) },
                (why = new Label
                {
                    Name = "why", Style = Lettering.Body, Width = Inside, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, 160),
                }),
                (company = new Widget { Name = "company", Size = Vector2.Zero, Position = new Vector2(0, 102) }),
                new Rule { Width = 420, Position = new Vector2(0, 50) },
                (Retry = new ChoiceSlip
                {
                    Name = "try again", Icon = "Campfire", Caption = "Battle_tryAgain", Width = Inside, Height = ChoiceHeight,
                    Position = new Vector2(0, -14),
                }),
                (Leave = new ChoiceSlip
                {
                    Name = "go home", Icon = "HomeVariant", Caption = "Battle_goHome", Width = Inside, Height = ChoiceHeight,
                    Position = new Vector2(0, -120),
                }),
                (hint = new Label
                {
                    Name = "hint", Style = Lettering.Label, Width = Inside, Wraps = true, Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(0, HintLine),
                }),
            },
        });
    }

    public ChoiceSlip Retry { get; }

    public ChoiceSlip Leave { get; }

    /// <summary>The children of the window, for further parts.</summary>
    protected ChildList OnWindow => window.Children;

    /// <summary>The children of the row of faces, placed from its middle.</summary>
    protected ChildList OnCompany => company.Children;

    /// <summary>The reason for the defeat.</summary>
    public string Why
    {
        set => why.Text = value;
    }

    /// <summary>A hint for the next try.</summary>
    public string Hint
    {
        set => hint.Text = value;
    }

    /// <summary>Leaves only the way home.</summary>
    /// <param name="why">Shown with it.</param>
    public void LeaveOutRetry(string why)
    {
        Leave.Position = (Leave.Position + Retry.Position) / 2;
        Leave.Text = why;
        Retry.Hide();
    }

    /// <param name="players">For a team of several players, the look of each unit's player.</param>
    public void Show(IReadOnlyList<int> team, IReadOnlyList<AvatarObject?>? players = null)
    {
        // Those who came later, such as a friend, may not fit beside the others.
        float step = Math.Min(FaceStep, Inside / Math.Max(1, team.Count));
        for (int i = 0; i < team.Count; i++)
        {
            GoodsFrame face = new()
            {
                Name = $"unit {i}", Width = 66, Height = 66, Position = new Vector2((i - (team.Count - 1) / 2f) * step, 0),
            };
            face.ShowUnit(team[i], players?[i]);
            company.Children.Add(face);
        }
        this.Show();
        window.PopIn();
    }
}

/// <summary>A choice with its title, explanation and price.</summary>
public sealed class ChoiceSlip : Slip
{
    private readonly Sprite icon;
    private readonly Label title, text;
    private readonly PriceTag price;

    public ChoiceSlip()
    {
        Children.Add(icon = new Sprite { Name = "icon", Width = 46, Height = 46, Color = Palette.Bronze });
        Children.Add(title = new Label { Name = "title", Style = Lettering.Button.At(22), Pivot = Pivot.Left });
        Children.Add(text = new Label { Name = "text", Style = Lettering.Label, Height = 40, Wraps = true, Pivot = Pivot.TopLeft });
        Children.Add(price = new PriceTag { Name = "price", Pivot = Pivot.Right });
        price.Hide();
    }

    public string Icon
    {
        set => icon.SpriteName = "icon." + value;
    }

    public string? Caption
    {
        set => title.Caption = value;
    }

    public string Text
    {
        set
        {
            text.Text = value;
            // The title moves up for it.
            Arrange();
        }
    }

    /// <summary>The price in gems; 0 for free.</summary>
    public int Price
    {
        set
        {
            price.Show(Goods.Gem(value));
            price.SetShown(value > 0);
        }
    }

    /// <summary>Whether the player has too few gems.</summary>
    public bool IsShort
    {
        set => price.IsShort = value;
    }

    protected override void Arrange()
    {
        icon.Position = new Vector2(Box.Left + 44, Box.Center.Y);
        title.Position = new Vector2(Box.Left + 84, text.Text == "" ? Box.Center.Y : Box.Top - 25);
        text.Position = new Vector2(Box.Left + 84, Box.Top - 42);
        text.Width = Math.Max(1, Width - 110);
        price.Position = new Vector2(Box.Right - 18, Box.Top - 25);
    }
}
