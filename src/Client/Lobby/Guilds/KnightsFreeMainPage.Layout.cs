namespace Vellmarch.Client.Lobby.Guilds;

public sealed partial class KnightsFreeMainPage
{
    private const float Inside = ListAndSheet.TextWidth;

    private LandModel plot = null!;
    private GuildBanner banner = null!;
    private InputField InputBox = null!;
    private Label letters = null!;
    private ConditionRow requireLevelLabel = null!;
    private CostRow price = null!;
    private EnamelButton create = null!;

    protected override void Build()
    {
        Depth = 12;
        Parts.Add(new Follows(Topic.Goods, ShowRequirements));
        Children.Add(new LacquerPanel
        {
            Name = "plot", Width = ListAndSheet.ListWidth, Position = new Vector2(ListAndSheet.ListX, 0),
            Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                (plot = new LandModel { Name = "land", Width = 640, Height = 360, Pitch = 34, Position = new Vector2(20, -8) }),
                SectionPage.AtTop(new Label
                {
                    Caption = "Found_plot", Style = Lettering.Heading.At(28).In(Palette.Gleam), Pivot = Pivot.Left,
                    Position = new Vector2(-340, 188),
                }),
                SectionPage.AtFoot(new Label
                {
                    Caption = "Found_about", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Width = 290, Height = 76, Wraps = true,
                    Pivot = Pivot.BottomLeft, Position = new Vector2(-340, -204),
                }),
            },
        });
        Children.Add(new PaperPanel
        {
            Name = "founding", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0),
            Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                SectionPage.Frame.Spread(
                    90, banner = new GuildBanner { Name = "banner", Width = 132, Height = 172, Position = new Vector2(0, 212) },
                    new Label
                    {
                        Caption = "Found_name", Style = Lettering.Subheading, Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, 22),
                    },
                    letters = new Label
                    {
                        Name = "letters", Style = Lettering.Label, Pivot = Pivot.Right, Position = new Vector2(Inside / 2, 22),
                    },
                    InputBox = new InputField
                    {
                        Name = "guild name", Width = Inside, Height = 52, Style = Lettering.Heading, Align = 0.5f,
                        Changed = CountLetters, Submitted = _ => CreateKnights(),
                        Position = new Vector2(0, -16),
                    },
                    requireLevelLabel = new ConditionRow { Name = "level", Width = Inside, Position = new Vector2(0, -66) },
                    new Label
                    {
                        Caption = "Found_price", Style = Lettering.Strong.At(15), Pivot = Pivot.Left,
                        Position = new Vector2(30 - Inside / 2, -110),
                    },
                    price = new CostRow { Name = "price", Position = new Vector2(Inside / 2 - 134, -110) }),
                SectionPage.AtFoot(create = new GoldButton
                {
                    Name = "choose a sign", Caption = "Found_sign", Icon = "FlagVariant", Width = Inside, Clicked = CreateKnights,
                    Position = new Vector2(0, SectionPage.Frame.FootLine),
                }),
            },
        });
    }
}
