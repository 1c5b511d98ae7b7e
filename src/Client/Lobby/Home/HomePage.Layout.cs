using Vellmarch.Client.Lobby.Club;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Social;
using Vellmarch.Client.Lobby.Titles;
using Vellmarch.Client.Lobby.Yard;

namespace Vellmarch.Client.Lobby.Home;

public sealed partial class HomePage
{
    private const float BannerWidth = 372, BannerHeight = 100, Frame = 8, LinkWidth = 240, LinkHeight = 92;
    private const float QuietSize = 0.8f, QuietCover = 0.7f, QuietOnPaper = 0.5f;
    private const float PlaceWidth = 112, PlaceHeight = 104, SheetRim = 12, Margin = 18;
    private const int PlacesInRow = 3, RowsOfPlaces = 3;

    /// <summary>The flag that is not set while somebody new stands in the library.</summary>
    private const string NewInLibrary = "newLib";

    /// <summary>Where marks stand on a button of the sheet.</summary>
    private static readonly Vector2 AtCorner = new(26, 28);

    private Panel marquee = null!, bannerFrame = null!;
    private Label[] marqueeLabels = [];
    private ScrollView scrollView = null!;
    private Grid actGrid = null!;
    private CenterOnChild actCenterController = null!;
    private PageDots bannerDots = null!;
    private RoundButton raidButton = null!, arenaButton = null!, legionButton = null!, devotionButton = null!;
    private RoundButton guildButton = null!, communityButton = null!;
    private RoundButton elsewhereButton = null!;
    private Sprite arenaButtonIcon = null!;
    private Widget FlexibleUI = null!;
    private Panel FlexibleMoveObj = null!;
    private Grid morePlaces = null!;
    private Sprite tail = null!;
    private CountBadge devotionCount = null!;
    private Button InvisibleButton = null!, saleKey = null!;
    private Picture InvisibleTexture = null!;
    private PlaceView linkGround = null!;
    private Label InvisibleLabel = null!;
    private Label stageApMulHintLabel = null!;
    private NewNextStage nextStageButton = null!;

    protected override void Build()
    {
        Parts.Add(new Follows(Topic.Account, RefreshButton));
        Parts.Add(new Follows(Topic.Account, ShowLetters));
        Parts.Add(new Hears(_ => TellNews()));
        Parts.Add(new Follows(Topic.Activities, ShowSale));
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
            Parts = { Corner(left: 24, top: -122) },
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
                (bannerDots = new PageDots { Position = new Vector2(BannerWidth / 2 + Frame, -BannerHeight - 2 * Frame - 14) }),
            },
        });
        Children.Add(new Grid
        {
            Name = "shortcuts", CellWidth = 112, CellHeight = 104, Pivot = Pivot.BottomLeft,
            Parts = { new Anchor { Left = new Edge(0, Margin), Bottom = new Edge(0, Measures.BottomBarHeight + 26) } },
            Children =
            {
                (raidButton = Shortcut("raid", "SkullCrossbones", Enamel.Coral, "/raidpage/")),
                (arenaButton = Shortcut("arena", "TrophyVariant", Enamel.Teal, "/arenalobby/", arenaButtonIcon = new Sprite
                {
                    Name = "season", Position = new Vector2(0, 3),
                })),
                (legionButton = Shortcut("legion", "Bugle", Enamel.Teal, "/legionpage/")),
                (devotionButton = new RoundButton
                {
                    Name = "devotion", Icon = "Heart", Enamel = Enamel.Paper, Diameter = 70, Caption = "Shortcut_devotion",
                    Clicked = ClickDevotionPanel,
                    Parts = { new UISwitch() },
                    Children = { (devotionCount = new CountBadge { Position = new Vector2(28, 34) }) },
                }),
                (elsewhereButton = new RoundButton
                {
                    Name = "elsewhere", Icon = "DotsHorizontal", Diameter = 70, Caption = "Shortcut_more", TakesBack = true,
                    Clicked = SwitchFlexibleBtn,
                    Children = { new TitleMark { Position = AtCorner } },
                }),
            },
        });
        Children.Add(InvisibleButton = new Button
        {
            Name = "server link", SpriteName = "card.ground.4", Width = LinkWidth, Height = LinkHeight, Clicked = ClickVisibleBtn,
            Parts = { new Anchor { Right = new Edge(1, -128), Top = new Edge(1, -84) } },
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
        Children.Add(saleKey = new Button
        {
            Name = "cheaper stages", Width = 330, Height = 30, Clicked = GoToSale,
            Parts =
            {
                new Anchor { Right = new Edge(1, -24), Bottom = new Edge(0, Measures.BottomBarHeight + 128) },
            },
            Children =
            {
                (stageApMulHintLabel = new Label { Style = Lettering.Strong.In(Palette.Gleam).Outlined(), Width = 330 }),
            },
        });
        Children.Add(nextStageButton = new NewNextStage
        {
            Name = "way on",
            Parts =
            {
                new Anchor { Right = new Edge(1, -24), Bottom = new Edge(0, Measures.BottomBarHeight + 18) },
            },
        });
        Children.Add(FlexibleUI = MorePlaces());
        elsewhereButton.MarkNews(AtCorner, [.. FlexibleUI.Object.GetAllBelow<HintChecker>(hiddenToo: true)
            .Where(static place => place.IsOpen).SelectMany(static place => place.Keys)]);
        FlexibleUI.Hide();
    }

    /// <summary>The buttons to rarely used pages, on a sheet that comes out of the button "elsewhere".</summary>
    private Widget MorePlaces() => new()
    {
        Name = "more places", Size = Vector2.Zero,
        Parts = { new Anchor { Left = new Edge(0, Margin), Bottom = new Edge(0, Measures.BottomBarHeight + 150) } },
        Children =
        {
            new Blocker { Name = "beside", GivesPause = false, Clicked = CloseFlexibleBtn },
            (FlexibleMoveObj = new PaperPanel
            {
                Name = "places", Pivot = Pivot.BottomLeft, Touchable = true,
                Children =
                {
                    (tail = new Sprite
                    {
                        Name = "tail", SpriteName = "icon.MenuDown", Width = 110, Height = 110, Color = Palette.Marigold,
                    }),
                    (morePlaces = new Grid
                    {
                        CellWidth = PlaceWidth, CellHeight = PlaceHeight, Pivot = Pivot.BottomLeft,
                        Position = new Vector2(SheetRim + PlaceWidth / 2, SheetRim + PlaceHeight / 2 + 10),
                        Children =
                        {
                            Place("bonds", "Handshake", OpenSympathySortcut),
                            Place("SpellButton", "BookOpenVariant", "/spellpage/", news: RipeSpells.Flag),
                            Place("FurnaceButton", "Fire", "/alchemypanel/"),
                            Place("LibraryButton", "Bookshelf", "/unitlibrarylistpage/", news: NewInLibrary, leavesSection: false),
                            Place("StoriesButton", "BookOpenPageVariant", "/review/"),
                            Place("TitlesButton", "Medal", OpenTitles, new TitleMark { Position = AtCorner }),
                            Place("ClubButton", "Crown", "/clubpage/", news: ClubGift.News, leavesSection: false),
                            Place("YardButton", "Campfire", LobbyMode.Address),
                            (guildButton = Place("guild", "FlagVariant", OpenGuild)),
                            (communityButton = Place("community", "Forum", OpenCommunity)),
                        },
                    }),
                },
            }),
        },
    };

    private static RoundButton Place(string name, string icon, Action? open, Widget? mark = null)
    {
        RoundButton button = new() { Name = name, Icon = icon, Diameter = 64, Caption = "Shortcut_" + name, Clicked = open };
        if (open is not null)
            button.Parts.Add(new UISwitch());
        // Letters on paper need no outline. In small windows they are larger than the rest.
        (button.Label!.Style, button.Label.Width) = (Lettering.Button, PlaceWidth - 6);
        button.Children.Add(mark);
        return button;
    }

    /// <param name="news">The flag that is not set while the page has news; null for none.</param>
    /// <param name="leavesSection">Whether the home page closes; otherwise the new page opens over it.</param>
    private static RoundButton Place(string name, string icon, string url, string? news = null, bool leavesSection = true)
    {
        RoundButton button = Place(name, icon, open: null);
        button.Parts.Add(new ButtonController { goURL = url, leavesSection = leavesSection });
        if (news is not null)
            button.MarkNews(AtCorner, news);
        return button;
    }

    private static Anchor Corner(float left, float top) =>
        new() { Left = new Edge(0, left), Top = new Edge(1, top) };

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
