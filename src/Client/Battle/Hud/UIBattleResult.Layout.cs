namespace Vellmarch.Client.Battle.Hud;

public sealed partial class UIBattleResult
{
    private const float SheetWidth = 1228, SheetHeight = 232, SheetY = 124, KeysY = -308, CompanyFoot = -266, Border = 34,
        Half = SheetWidth / 2 - 1.5f * Border, CardStep = 96, BonusRoom = 81, DropSize = 1.14f;

    private readonly UIAddExpCard[] expCards;

    private Label title = null!, note = null!, earned = null!, progressRateLabel = null!, progressRewardDesc = null!;
    private CoinCounter gold = null!;
    private GlassBar progressRateBar = null!;
    private Rule areaRule = null!;
    private Widget helper = null!, drops = null!, bonuses = null!, company = null!;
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
            Name = "head", Size = Vector2.Zero, Position = new Vector2(0, 298),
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
        Children.Add(company = new Widget { Name = "company", Size = Vector2.Zero, Position = new Vector2(0, CompanyFoot) });
        Children.Add(new PaperPanel
        {
            Name = "gains", Width = SheetWidth, Height = SheetHeight, Position = new Vector2(0, SheetY), Children = { MakeGains() },
        });
        Children.Add(continueButton = new GoldButton
        {
            Name = "continue", Caption = "Result_on", Width = 250, Height = 70, Position = new Vector2(489, KeysY), Clicked = GoOn,
        });
        Children.Add(againButton = new TealButton
        {
            Name = "again", Caption = "Result_again", Width = 190, Height = 62, Position = new Vector2(259, KeysY),
            Clicked = () => Again?.Invoke(),
        });
        Children.Add(homeButton = new TealButton
        {
            Name = "go home", Caption = "Battle_goHome", Width = 190, Height = 56, Position = new Vector2(-519, KeysY),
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
        Name = "top", Size = Vector2.Zero, Position = new Vector2(Border - SheetWidth / 2, SheetHeight / 2),
        Children =
        {
            new Label { Caption = "Result_found", Style = Lettering.Heading, Pivot = Pivot.Left, Position = new Vector2(0, -34) },
            (gold = new CoinCounter { Name = "gold", Coin = "gold", Width = 160, Position = new Vector2(Half - 80, -34) }),
            (drops = new Widget { Name = "drops", Size = Vector2.Zero, Position = new Vector2(42, -108) }),
            (earned = new Label
            {
                Name = "earned", Caption = "Result_earned", Style = Lettering.Heading, Pivot = Pivot.Left,
                Position = new Vector2(Half + Border, -34),
            }),
            (bonuses = new Widget
            {
                Name = "bonuses", Size = Vector2.Zero, Position = new Vector2(1.5f * Half + Border, -65),
            }),
            (areaRule = new Rule { Width = Half, Position = new Vector2(1.5f * Half + Border, -146) }),
            (progressRewardDesc = new Label
            {
                Name = "area", Style = Lettering.Label, Width = Half - 70, Pivot = Pivot.Left, Position = new Vector2(Half + Border, -170),
            }),
            (progressRateLabel = new Label
            {
                Name = "share", Style = Lettering.Number, Pivot = Pivot.Right, Position = new Vector2(2 * Half + Border, -170),
            }),
            (progressRateBar = new GlassBar
            {
                Name = "progress", Liquid = Liquid.Gold, ChangeLiquid = Liquid.Jade, Width = Half, Height = 14,
                Position = new Vector2(1.5f * Half + Border, -194),
            }),
        },
    };
}
