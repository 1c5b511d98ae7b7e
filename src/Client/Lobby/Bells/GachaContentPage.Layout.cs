using Vellmarch.Client.Web;

namespace Vellmarch.Client.Lobby.Bells;

public sealed partial class GachaContentPage
{
    private const float BellWidth = 260, OddsWidth = 350, Inside = 306;
    private const int MostChances = 7, MostFamous = 6;
    private const float FirstChance = 146, ChanceHeight = 31, LowestChance = -24;

    private readonly ChanceRow[] chances = [.. Enumerable.Range(0, MostChances).Select(static i => new ChanceRow
    {
        Name = $"chance {i}", Width = Inside,
    })];
    private RecordList<Bell, GachaCard> bells = null!;
    private GachaShowWheel gachaShowWheel = null!;
    private Label promise = null!, rest = null!;
    private PriceButton once = null!, together = null!;
    private TealButton extra = null!;
    private OpenWebButton about = null!;

    protected override string TitleCaption => "Bells_title";

    protected override void Build()
    {
        base.Build();
        Parts.Add(new Follows(Topic.Goods, Follow));
        Children.Add(new LacquerPanel
        {
            Name = "bells", Width = BellWidth + 46, Position = new Vector2(-466, 0), Parts = { Anchor.Upright(SheetTop, SheetFoot) },
            Children =
            {
                (bells = new(new(BellWidth + 2, 104), MakeBell, FillBell)
                {
                    Width = BellWidth + 22, Ground = Palette.Petrol, Position = new Vector2(4, 0),
                    Parts = { Anchor.Upright(SheetTop + 16, SheetFoot + 16) },
                }),
            },
        });
        Children.Add(gachaShowWheel = new GachaShowWheel
        {
            Name = "who is called", Width = 560, Position = new Vector2(-24, 0), Parts = { Anchor.Upright(SheetTop, SheetFoot) },
        });
        Children.Add(AtTop(new OpenWebButton
        {
            Key = "GachaSearchLogURL", Name = "former draws", Icon = "History", Diameter = 44, Position = new Vector2(222, 180),
        }, about = new OpenWebButton { Name = "about the bell", Icon = "Help", Diameter = 44, Position = new Vector2(170, 180) }));
        Children.Add(new Widget
        {
            Name = "presents", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 112) },
            Children =
            {
                (extra = new TealButton
                {
                    Name = "extra", Icon = "Gift", Width = OddsWidth, Height = Measures.SmallButton, Position = new Vector2(446, 0),
                    Clicked = AskExtra,
                }),
            },
        });
        Children.Add(new PaperPanel
        {
            Name = "chances", Width = OddsWidth, Position = new Vector2(446, 0), Parts = { Anchor.Upright(SheetTop, SheetFoot) },
            Children =
            {
                AtTop(
                [
                    new Label
                    {
                        Caption = "Bell_chances", Style = Lettering.Heading, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 186),
                    },
                    new TealButton
                    {
                        Name = "everybody", Caption = "Bell_everybody", Width = 130, Height = Measures.Touch,
                        Position = new Vector2(Inside / 2 - 62, 186), Clicked = ShowOdds,
                    },
                    .. chances,
                    promise = new Label
                    {
                        Name = "promise", Style = Lettering.Label, Width = Inside, Height = 40, Wraps = true, MaxLines = 2,
                        Align = new Vector2(0, 0.5f), Position = new Vector2(0, 16),
                    },
                ]),
                AtFoot(
                    new Rule { Width = Inside, Position = new Vector2(0, -50) },
                    once = new PriceButton
                    {
                        Name = "ring once", Enabled = false, Width = Inside, Height = 58, Position = new Vector2(0, -84),
                        Clicked = () => Ring(1),
                    },
                    together = new PriceButton
                    {
                        Name = "ring together", Enabled = false, Width = Inside, Height = 58, Position = new Vector2(0, -150),
                        Clicked = () => Ring(ringsTogether),
                    },
                    rest = new Label
                    {
                        Name = "what is left", Style = Lettering.Label, Width = Inside, Align = new Vector2(0.5f, 0.5f),
                        Position = new Vector2(0, -196),
                    }),
            },
        });
    }

    private GachaCard MakeBell()
    {
        GachaCard card = new(BellWidth);
        card.Clicked = () => Choose(bells.RecordOf(card));
        return card;
    }

    private void FillBell(GachaCard card, Bell one) => card.Show(one, one == bell);
}
