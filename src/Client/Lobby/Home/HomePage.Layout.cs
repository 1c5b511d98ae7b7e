using System.Numerics;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Home;

public sealed partial class HomePage
{
    private const float BannerWidth = 392, BannerHeight = 172, Frame = 8;

    private Panel marquee = null!, bannerFrame = null!;
    private Label[] marqueeLabels = [];
    private Widget bannerRow = null!;
    private PageDots bannerDots = null!;
    private RoundButton raidButton = null!, guildButton = null!, communityButton = null!, devotionButton = null!;
    private CountBadge devotionCount = null!;
    private TealButton InvisibleButton = null!;
    private Label stageApMulHintLabel = null!;
    private NewNextStage nextStageButton = null!;

    protected override void Build()
    {
        marqueeLabels = [Line(), Line()];
        Children.Add(marquee = new GlassPanel
        {
            Name = "news", Width = 560, Height = LineHeight, Pivot = Pivot.TopLeft, Parts = { Corner(left: 24, top: -80) },
            Children =
            {
                new Sprite { SpriteName = "icon.BullhornVariant", Width = 20, Height = 20, Color = Palette.Brass, Position = new Vector2(22, -LineHeight / 2) },
                new Panel { Clips = true, Width = 506, Height = LineHeight - 4, Position = new Vector2(300, -LineHeight / 2), Children = { marqueeLabels } },
            },
        });
        Children.Add(bannerFrame = new Panel
        {
            Name = "banners", Width = BannerWidth + 2 * Frame, Height = BannerHeight + 2 * Frame, Pivot = Pivot.TopLeft, Parts = { Corner(left: 24, top: -128) },
            Children =
            {
                new Panel
                {
                    Clips = true, Width = BannerWidth, Height = BannerHeight, Position = new Vector2(BannerWidth / 2 + Frame, -BannerHeight / 2 - Frame),
                    Children = { (bannerRow = new Widget { Name = "row" }) },
                },
                new Sprite { SpriteName = "frame", Width = BannerWidth + 2 * Frame, Height = BannerHeight + 2 * Frame, Position = new Vector2(BannerWidth / 2 + Frame, -BannerHeight / 2 - Frame) },
                (bannerDots = new PageDots { Position = new Vector2(BannerWidth / 2 + Frame, -BannerHeight - 2 * Frame - 16) }),
            },
        });
        Children.Add(new Grid
        {
            Name = "shortcuts", CellWidth = 112, CellHeight = 104, Pivot = Pivot.BottomLeft, Parts = { new Anchor { Area = AnchorArea.Page, Left = new Edge(0, 18), Bottom = new Edge(0, Measures.BottomBarHeight + 26) } },
            Children =
            {
                (raidButton = Shortcut("raid", "SkullCrossbones", Enamel.Coral, "/raidpage/")),
                Shortcut("arena", "TrophyVariant", Enamel.Teal, "/arenalobby/"),
                (devotionButton = new RoundButton
                {
                    Name = "devotion", Icon = "Heart", Enamel = Enamel.Paper, Diameter = 70, Caption = "Shortcut_devotion", Clicked = ClickDevotionPanel,
                    Children = { (devotionCount = new CountBadge { Position = new Vector2(28, 34) }) },
                }),
                (guildButton = new RoundButton { Name = "guild news", Icon = "FlagVariant", Diameter = 70, Caption = "Shortcut_guild", Clicked = OpenGuild }),
                (communityButton = new RoundButton { Name = "community", Icon = "Forum", Diameter = 70, Caption = "Shortcut_community", Clicked = OpenCommunity }),
            },
        });
        Children.Add(InvisibleButton = new TealButton
        {
            Name = "server link", Width = 240, Clicked = ClickVisibleBtn, Parts = { new Anchor { Area = AnchorArea.Page, Right = new Edge(1, -24), Top = new Edge(1, -84) } },
        });
        Children.Add(stageApMulHintLabel = new Label
        {
            Caption = "ActivityHint_stageApMul_stageEntrance", Style = Lettering.Strong.In(Palette.Gleam).Outlined(), Width = 330,
            Parts = { new Anchor { Area = AnchorArea.Page, Right = new Edge(1, -24), Bottom = new Edge(0, Measures.BottomBarHeight + 134) } },
        });
        Children.Add(nextStageButton = new NewNextStage
        {
            Name = "way on", Parts = { new Anchor { Area = AnchorArea.Page, Right = new Edge(1, -24), Bottom = new Edge(0, Measures.BottomBarHeight + 18) } },
        });
    }

    private static Anchor Corner(float left, float top) => new() { Area = AnchorArea.Page, Left = new Edge(0, left), Top = new Edge(1, top) };

    private static Label Line() =>
        new() { Style = Lettering.Label.In(Palette.Paper), Width = 500, Align = new Vector2(0, 0.5f), Position = new Vector2(0, LineHeight) };

    private static RoundButton Shortcut(string name, string icon, Enamel enamel, string url) => new()
    {
        Name = name, Icon = icon, Enamel = enamel, Diameter = 70, Caption = "Shortcut_" + name, Parts = { new ButtonController { goURL = url } },
    };
}
