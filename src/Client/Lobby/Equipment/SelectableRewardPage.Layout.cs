namespace Vellmarch.Client.Lobby.Equipment;

public sealed partial class SelectableRewardPage
{
    private const float WindowWidth = 1080, WindowHeight = 580, DetailWidth = 400, Left = 36 - WindowWidth / 2, TextWidth = 340,
        LowestText = 154, LowestPart = 216,
        DetailX = WindowWidth / 2 - DetailWidth / 2 - 24, LaterX = WindowWidth / 2 - 24 - DetailWidth + 85;

    private RecordList<Thing, ThingCell> rewards = null!;
    private Label TitleLabel = null!, hint = null!, rewardName = null!, kind = null!, about = null!;
    private Stars stars = null!;
    private ThingCard picture = null!;
    private SignRow signs = null!;
    private CompanionFacts companion = null!;
    private EnamelButton yesBtn = null!, noBtn = null!, checkEquippableBtn = null!;

    protected override Panel BuildWindow() => new LacquerPanel
    {
        Name = "box", Width = WindowWidth, Height = WindowHeight,
        Children =
        {
            (TitleLabel = new Label
            {
                Name = "title", Style = Lettering.PageTitle.At(30), Pivot = Pivot.Left, Position = new Vector2(Left, 246),
            }),
            (hint = new Label
            {
                Name = "hint", Style = Lettering.Strong.In(Palette.Mist), Pivot = Pivot.Left, Position = new Vector2(Left, 208),
            }),
            (rewards = new(new(118, 138, 5), MakeCell, (cell, thing) => cell.Show(thing, thing == chosen))
            {
                Name = "rewards", Width = 5 * 118 + 18, Height = 396, Ground = Palette.Petrol, Position = new Vector2(Left + 300, -16),
                Empty = { Caption = "PickOne_empty" },
            }),
            new PaperPanel
            {
                Name = "about", Width = DetailWidth, Height = 464, Position = new Vector2(DetailX, 32),
                Children =
                {
                    (picture = new ThingCard
                    {
                        Name = "picture", Width = 132, Height = 132, Touchable = false, Position = new Vector2(0, 136),
                    }),
                    (rewardName = new Label { Name = "name", Style = Lettering.Heading, Width = TextWidth, Position = new Vector2(0, 44) }),
                    (stars = new Stars { StarSize = 24, Position = new Vector2(0, 14) }),
                    (kind = new Label { Name = "own", Style = Lettering.Label, Width = TextWidth, Position = new Vector2(0, -14) }),
                    new Rule { Width = 300, Position = new Vector2(0, -34) },
                    (signs = new SignRow { Name = "signs", Position = new Vector2(0, -56) }),
                    (companion = new CompanionFacts(TextWidth) { Name = "companion", Position = new Vector2(0, -130) }),
                    (about = new Label
                    {
                        Name = "text", Style = Lettering.Body, Width = TextWidth, Wraps = true, Align = new Vector2(0.5f, 1),
                        Pivot = Pivot.Top,
                    }),
                    (checkEquippableBtn = new TealButton
                    {
                        Name = "who", Caption = "PickOne_who", Icon = "AccountQuestion", Width = 230, Height = Measures.Touch,
                        Position = new Vector2(0, -186), Clicked = ShowBearers,
                    }),
                },
            },
            (noBtn = new PaperButton
            {
                Name = "later", Caption = "PickOne_later", Width = 170, Height = 56,
                Position = new Vector2(LaterX, -240), Clicked = Cancel,
            }),
            (yesBtn = new GoldButton
            {
                Name = "take", Caption = "PickOne_take", Icon = "GiftOpen", Width = 220, Height = 56,
                Position = new Vector2(WindowWidth / 2 - 24 - 110, -240), Clicked = Take,
            }),
        },
    };

    private ThingCell MakeCell()
    {
        ThingCell cell = new();
        cell.Card.Clicked = () => Choose(rewards.RecordOf(cell));
        return cell;
    }
}
