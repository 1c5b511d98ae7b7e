namespace Vellmarch.Client.Battle.Hud;

public sealed partial class UIBattleResult
{
    private const float SheetWidth = 612, SheetHeight = 436, SheetY = -10, KeysY = -290, Inside = 540, Row = 90, CompanyRoom = 4 * Row,
        CardStep = 84, FigureScale = 0.2f;

    private readonly List<UIAddExpCard> expCards = [];

    private LacquerPanel learned = null!;

    private Label title = null!, note = null!, expBonusDesc = null!, progressRateLabel = null!, progressRewardDesc = null!;
    private CoinCounter gold = null!;
    private ChangeBar progressRateBar = null!;
    private Rule areaRule = null!;
    private Widget helper = null!, figures = null!, drops = null!, bonuses = null!, company = null!;
    private GoldButton continueButton = null!;
    private TealButton againButton = null!, homeButton = null!, inviteButton = null!;
    private Label helperName = null!;
    private Button hurry = null!;

    private void Build()
    {
        (Name, OnTop, Depth, Width, Height) = ("result", true, 50, Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new Shade { Darkness = 0.5f });
        Children.Add(new Widget
        {
            Name = "head", Size = Vector2.Zero, Position = new Vector2(0, 272),
            Children =
            {
                new Sprite { SpriteName = "band", Width = 1000, Height = 100, Color = Palette.Marigold.Darker(0.25f).Fade(0.75f) },
                new Sprite { SpriteName = "band.lines", Width = 1000, Height = 100 },
                (title = new Label
                {
                    Name = "outcome", Caption = "Battle_won", Style = Lettering.PageTitle.At(50).Outlined(3), Position = new Vector2(0, 12),
                }),
                (note = new Label
                {
                    Name = "note", Style = Lettering.Strong.In(Palette.Paper).Outlined(1.6f), Position = new Vector2(0, -30),
                }),
            },
        });
        Children.Add(figures = new Widget { Name = "figures", Size = Vector2.Zero, Position = new Vector2(0, SheetY + SheetHeight / 2) });
        Children.Add(new PaperPanel
        {
            Name = "gains", Width = SheetWidth, Height = SheetHeight, Position = new Vector2(-SheetWidth / 2 - 3, SheetY),
            Children = { MakeGains() },
        });
        Children.Add(learned = new LacquerPanel
        {
            Name = "experience", Width = SheetWidth, Height = SheetHeight, Position = new Vector2(SheetWidth / 2 + 3, SheetY),
            Children =
            {
                (company = new Widget { Name = "company", Size = Vector2.Zero, Position = new Vector2(0, SheetHeight / 2 - 94) }),
                (expBonusDesc = new Label
                {
                    Name = "bonus", Style = Lettering.Strong.In(Palette.Gleam), Width = Inside, Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(0, SheetHeight / 2 - 34),
                }),
            },
        });
        Children.Add(continueButton = new GoldButton
        {
            Name = "continue", Caption = "Result_on", Width = 250, Height = 70, Position = new Vector2(483, KeysY), Clicked = GoOn,
        });
        Children.Add(againButton = new TealButton
        {
            Name = "again", Caption = "Result_again", Width = 190, Height = 62, Position = new Vector2(253, KeysY),
            Clicked = () => Again?.Invoke(),
        });
        Children.Add(homeButton = new TealButton
        {
            Name = "go home", Caption = "Battle_goHome", Width = 230, Height = 62, Position = new Vector2(-493, KeysY),
            Clicked = () => Home(),
        });
        Children.Add(helper = new Widget
        {
            Name = "helper", Size = Vector2.Zero, Position = new Vector2(-108, KeysY),
            Children =
            {
                (helperName = new Label
                {
                    Name = "who helped", Style = Lettering.Strong.In(Palette.Paper).Outlined(1.6f), Width = 250, Wraps = true, Height = 48,
                    Align = new Vector2(1, 0.5f), Pivot = Pivot.Right,
                }),
                (inviteButton = new TealButton
                {
                    Name = "befriend", Caption = "Result_befriend", Width = 160, Height = 50, Position = new Vector2(96, 0),
                    Clicked = Invite,
                }),
            },
        });
        foreach (Widget later in (Widget[])[againButton, homeButton, helper])
            later.Hide();
        // A click anywhere shows everything at once.
        Children.Add(hurry = new Button
        {
            Name = "hurry", Reacts = false, Width = Width, Height = Height, Clicked = GoOn,
            Parts = { Anchor.Fill() },
        });
    }

    private Widget MakeGains() => new()
    {
        Name = "top", Size = Vector2.Zero, Position = new Vector2(-Inside / 2, SheetHeight / 2),
        Children =
        {
            new Label { Caption = "Result_found", Style = Lettering.Heading, Pivot = Pivot.Left, Position = new Vector2(0, -38) },
            (gold = new CoinCounter { Name = "gold", Coin = "gold", Width = 160, Position = new Vector2(Inside - 80, -38) }),
            (drops = new Widget { Name = "drops", Size = Vector2.Zero, Position = new Vector2(36, -102) }),
            new Rule { Width = Inside, Position = new Vector2(Inside / 2, -184) },
            (bonuses = new Widget { Name = "bonuses", Size = Vector2.Zero, Position = new Vector2(Inside / 2, -210) }),
            (areaRule = new Rule { Width = Inside, Position = new Vector2(Inside / 2, -334) }),
            (progressRewardDesc = new Label
            {
                Name = "area", Style = Lettering.Label, Width = Inside - 90, Pivot = Pivot.Left, Position = new Vector2(0, -362),
            }),
            (progressRateLabel = new Label
            {
                Name = "share", Style = Lettering.Number, Pivot = Pivot.Right, Position = new Vector2(Inside, -362),
            }),
            (progressRateBar = new ChangeBar
            {
                Name = "progress", Liquid = "gold", ChangeLiquid = "jade", Width = Inside, Height = 16,
                Position = new Vector2(Inside / 2, -391),
            }),
        },
    };
}
