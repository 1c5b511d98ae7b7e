using Vellmarch.Client.Lobby.Titles;
using Vellmarch.Client.Lobby.Yard;

namespace Vellmarch.Client.Lobby.Home;

public sealed partial class HomePage
{
    private const float BannerWidth = 392, BannerHeight = 172, Frame = 8, LinkWidth = 240, LinkHeight = 92, PlaceWidth = 112;

    private Panel marquee = null!, bannerFrame = null!;
    private Label[] marqueeLabels = [];
    private ScrollView scrollView = null!;
    private Grid actGrid = null!;
    private CenterOnChild actCenterController = null!;
    private PageDots bannerDots = null!;
    private RoundButton raidButton = null!, arenaButton = null!, guildButton = null!, communityButton = null!, devotionButton = null!;
    private Sprite arenaButtonIcon = null!, clubHint = null!;
    private Widget FlexibleUI = null!, FlexibleMoveObj = null!;
    private CountBadge devotionCount = null!;
    private Button InvisibleButton = null!;
    private Picture InvisibleTexture = null!;
    private PlaceView linkGround = null!;
    private Label InvisibleLabel = null!;
    private Label stageApMulHintLabel = null!;
    private NewNextStage nextStageButton = null!;

    protected override void Build()
    {
        Parts.Add(new Follows(Topic.Account, RefreshButton));
        Parts.Add(new Follows(
            Topic.Activities, () => stageApMulHintLabel.SetShown(ClientData.Shops.HasActivity(ShopLists.StageCostActivity))));
        marqueeLabels = [Line(), Line()];
        Children.Add(marquee = new GlassPanel
        {
            Name = "news", Width = 560, Height = LineHeight, Pivot = Pivot.TopLeft, Parts = { Corner(left: 24, top: -80) },
            Children =
            {
                new Sprite
                {
                    SpriteName = "icon.BullhornVariant", Width = 20, Height = 20, Color = Palette.Brass,
                    Position = new Vector2(22, -LineHeight / 2),
                },
                new Panel
                {
                    Clips = true, Width = 506, Height = LineHeight - 4, Position = new Vector2(300, -LineHeight / 2),
                    Children = { marqueeLabels },
                },
            },
        });
        Children.Add(bannerFrame = new Panel
        {
            Name = "banners", Width = BannerWidth + 2 * Frame, Height = BannerHeight + 2 * Frame, Pivot = Pivot.TopLeft,
            Parts = { Corner(left: 24, top: -128) },
            Children =
            {
                new Widget
                {
                    Position = new Vector2(BannerWidth / 2 + Frame, -BannerHeight / 2 - Frame),
                    Children =
                    {
                        (scrollView = new ScrollView
                        {
                            Name = "row", Axis = ScrollAxis.Horizontal, Width = BannerWidth, Height = BannerHeight,
                            Children =
                            {
                                (actGrid = new Grid
                                {
                                    CellWidth = BannerWidth, CellHeight = BannerHeight,
                                    Parts = { (actCenterController = new CenterOnChild { Chosen = UpdateBannerIdx }) },
                                }),
                            },
                        }),
                    },
                },
                new Sprite
                {
                    SpriteName = "frame", Width = BannerWidth + 2 * Frame, Height = BannerHeight + 2 * Frame,
                    Position = new Vector2(BannerWidth / 2 + Frame, -BannerHeight / 2 - Frame),
                },
                (bannerDots = new PageDots { Position = new Vector2(BannerWidth / 2 + Frame, -BannerHeight - 2 * Frame - 16) }),
            },
        });
        Children.Add(new Grid
        {
            Name = "shortcuts", CellWidth = 112, CellHeight = 104, Pivot = Pivot.BottomLeft,
            Parts = { new Anchor { Area = AnchorArea.Page, Left = new Edge(0, 18), Bottom = new Edge(0, Measures.BottomBarHeight + 26) } },
            Children =
            {
                (raidButton = Shortcut("raid", "SkullCrossbones", Enamel.Coral, "/raidpage/")),
                (arenaButton = Shortcut("arena", "TrophyVariant", Enamel.Teal, "/arenalobby/", arenaButtonIcon = new Sprite
                {
                    Name = "season", Position = new Vector2(0, 3),
                })),
                Shortcut("legion", "Bugle", Enamel.Teal, "/legionpage/"),
                (devotionButton = new RoundButton
                {
                    Name = "devotion", Icon = "Heart", Enamel = Enamel.Paper, Diameter = 70, Caption = "Shortcut_devotion",
                    Clicked = ClickDevotionPanel,
                    Children = { (devotionCount = new CountBadge { Position = new Vector2(28, 34) }) },
                }),
                new RoundButton
                {
                    Name = "elsewhere", Icon = "DotsHorizontal", Diameter = 70, Caption = "Shortcut_more", Clicked = SwitchFlexibleBtn,
                },
            },
        });
        Children.Add(InvisibleButton = new Button
        {
            Name = "server link", SpriteName = "card.ground.4", Width = LinkWidth, Height = LinkHeight, Clicked = ClickVisibleBtn,
            Parts = { new Anchor { Area = AnchorArea.Page, Right = new Edge(1, -128), Top = new Edge(1, -84) } },
            Children =
            {
                (linkGround = new PlaceView { Name = "ground", IsSmall = true, Width = LinkWidth, Height = LinkHeight }),
                (InvisibleTexture = new Picture { Name = "picture", Width = LinkWidth, Height = LinkHeight, Fit = PictureFit.Cover }),
                new Sprite { SpriteName = "frame", Width = LinkWidth + 2 * Frame, Height = LinkHeight + 2 * Frame },
                (InvisibleLabel = new Label
                {
                    Name = "words", Style = Lettering.Button.At(20).In(Palette.Paper).Outlined(), Width = LinkWidth - 32,
                    Position = new Vector2(0, -20),
                }),
            },
        });
        Children.Add(stageApMulHintLabel = new Label
        {
            Caption = "ActivityHint_stageApMul_stageEntrance", Style = Lettering.Strong.In(Palette.Gleam).Outlined(), Width = 330,
            Parts =
            {
                new Anchor { Area = AnchorArea.Page, Right = new Edge(1, -24), Bottom = new Edge(0, Measures.BottomBarHeight + 134) },
            },
        });
        Children.Add(nextStageButton = new NewNextStage
        {
            Name = "way on",
            Parts =
            {
                new Anchor { Area = AnchorArea.Page, Right = new Edge(1, -24), Bottom = new Edge(0, Measures.BottomBarHeight + 18) },
            },
        });
        Children.Add(FlexibleUI = MorePlaces());
        FlexibleUI.Hide();
    }

    /// <summary>The buttons to rarely used pages, which slide in from the left.</summary>
    private Widget MorePlaces() => new()
    {
        Name = "more places", Width = 0, Height = 0,
        Parts = { new Anchor { Area = AnchorArea.Page, Left = new Edge(0, 18), Bottom = new Edge(0, Measures.BottomBarHeight + 206) } },
        Children =
        {
            new Blocker { Name = "beside", GivesPause = false, Clicked = CloseFlexibleBtn },
            (FlexibleMoveObj = new GlassPanel
            {
                Name = "places", Height = 124, Pivot = Pivot.Left, Touchable = true,
                Children =
                {
                    new Grid
                    {
                        CellWidth = PlaceWidth, Position = new Vector2(PlaceWidth / 2 + 8, 12),
                        Children =
                        {
                            new RoundButton
                            {
                                Name = "bonds", Icon = "Handshake", Diameter = 64, Caption = "Shortcut_bonds",
                                Clicked = OpenSympathySortcut,
                            },
                            Place("SpellButton", "BookOpenVariant", "/spellpage/", "newSpell"),
                            new RoundButton
                            {
                                Name = "FurnaceButton", Icon = "Fire", Diameter = 64, Caption = "Shortcut_FurnaceButton",
                                Parts = { new ButtonController { goURL = "/alchemypanel/", leavesSection = true } },
                            },
                            Place("LibraryButton", "Bookshelf", "/unitlibrarylistpage/", "newLib", leavesSection: false),
                            new RoundButton
                            {
                                Name = "StoriesButton", Icon = "BookOpenPageVariant", Diameter = 64, Caption = "Shortcut_StoriesButton",
                                Parts = { new ButtonController { goURL = "/review/", leavesSection = true } },
                            },
                            new RoundButton
                            {
                                Name = "TitlesButton", Icon = "Medal", Diameter = 64, Caption = "Shortcut_TitlesButton",
                                Clicked = OpenTitles,
                                Children = { new TitleMark { Position = new Vector2(26, 28) } },
                            },
                            Place("ClubButton", "Crown", "/clubpage/", clubHint = Mark(), leavesSection: false),
                            new RoundButton
                            {
                                Name = "YardButton", Icon = "Campfire", Diameter = 64, Caption = "Shortcut_YardButton",
                                Parts = { new ButtonController { goURL = LobbyMode.Address, leavesSection = true } },
                            },
                            (guildButton = new RoundButton
                            {
                                Name = "guild news", Icon = "FlagVariant", Diameter = 64, Caption = "Shortcut_guild", Clicked = OpenGuild,
                            }),
                            (communityButton = new RoundButton
                            {
                                Name = "community", Icon = "Forum", Diameter = 64, Caption = "Shortcut_community", Clicked = OpenCommunity,
                            }),
                        },
                    },
                },
            }),
        },
    };

    /// <param name="leavesSection">Whether the home page closes; otherwise the new page opens over it.</param>
    private static RoundButton Place(string name, string icon, string url, Widget mark, bool leavesSection = true) => new()
    {
        Name = name, Icon = icon, Diameter = 64, Caption = "Shortcut_" + name,
        Parts = { new ButtonController { goURL = url, leavesSection = leavesSection } },
        Children = { mark },
    };

    /// <param name="flag">The flag that is not set while the page has news.</param>
    private static RoundButton Place(string name, string icon, string url, string flag, bool leavesSection = true)
    {
        Sprite mark = Mark();
        RoundButton button = Place(name, icon, url, mark, leavesSection);
        button.Parts.Add(new HintChecker { Keys = [flag], target = mark.Object });
        return button;
    }

    private static Sprite Mark()
    {
        Sprite mark = new() { Name = "news", SpriteName = "badge.count", Width = 20, Height = 20, Position = new Vector2(26, 28) };
        mark.Hide();
        return mark;
    }

    private static Anchor Corner(float left, float top) =>
        new() { Area = AnchorArea.Page, Left = new Edge(0, left), Top = new Edge(1, top) };

    private static Label Line() =>
        new()
        {
            Style = Lettering.Label.In(Palette.Paper), Width = 500, Align = new Vector2(0, 0.5f), Position = new Vector2(0, LineHeight),
        };

    private static RoundButton Shortcut(string name, string icon, Enamel enamel, string url, Sprite? sign = null) => new()
    {
        Name = name, Icon = icon, Enamel = enamel, Diameter = 70, Caption = "Shortcut_" + name,
        Parts = { new ButtonController { goURL = url, leavesSection = true } },
        Children = { sign },
    };
}
