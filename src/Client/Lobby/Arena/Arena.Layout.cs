using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Web;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Client.Lobby.Arena;

public sealed partial class Arena
{
    internal const int MostRounds = 5;

    private const float Inside = ListAndSheet.TextWidth, TileStep = 34, MedalX = 46 - Inside / 2;

    private readonly Sprite[] rounds = new Sprite[MostRounds];
    private Chooser<Opponent, ArenaPvPObject> opponents = null!;
    private Picture banner = null!;
    private RankMedal currentPlaceLabel = null!;
    private Label remainPlayCountLabel = null!, remainPlayHintLabel = null!, spared = null!, missing = null!;
    private ShareArenaTeamListPage Teammates = null!;
    private ValueRow currentScoreLabel = null!, currentWinCountLabel = null!, currentDefendWinCountLabel = null!;
    private ChoiceRow<Chip> teamType = null!;
    private RoundButton more = null!;
    private TickRow autoPlay = null!;
    private EnamelButton fight = null!;
    private OpenWebButton rankBtn = null!, detailBtn = null!, rewardBtn = null!;

    protected override void Build()
    {
        base.Build();
        Children.Add(banner = new Picture { Name = "season", Fit = PictureFit.Cover, Parts = { Anchor.Fill() } });
        // It lies between the usual ground and the title.
        banner.Object.Order = 1;
        banner.Hide();
        for (int i = 0; i < rounds.Length; i++)
            rounds[i] = new Sprite
            {
                Name = $"round {i + 1}", Width = 30, Height = 20, Position = new Vector2(15 - Inside / 2 + i * TileStep, 66),
            };
        Children.Add(opponents = new(
            Frame, new(ArenaPvPObject.RowWidth, ArenaPvPObject.RowHeight + 6), static press => new ArenaPvPObject { Clicked = press },
            static (row, one, isChosen) => row.Setup(one, isChosen, Opponent.LevelOf(TeamKind.Arena)))
        {
            Name = "opponents", Position = new Vector2(ListAndSheet.ListX, 0),
            IsSame = static (one, other) => one.Player.UID == other.Player.UID,
            Changed = () => fight?.Enabled = opponents.Current is not null && WhyNot is null,
            Head =
            {
                Title = Caption.Get("Arena_offered"),
                Children =
                {
                    (spared = new Label
                    {
                        Name = "who is spared", Caption = "Arena_spared", Style = Lettering.Small.In(Palette.Mist), Width = 376,
                        Align = new Vector2(1, 0.5f), Pivot = Pivot.Right, Position = new Vector2(258, 0),
                    }),
                },
            },
            List = { EmptyIcon = "SwordCross" },
        });
        opponents.Head.Offer(order: false, filter: false);
        Children.Add(new Widget
        {
            Name = "keys", Size = Vector2.Zero, Parts = { Anchor.Upright(top: 110) },
            Children =
            {
                (rankBtn = Page("ranking", "TrophyVariant", 488)), (detailBtn = Page("rules", "Help", 542)),
                (rewardBtn = Page("rewards", "Gift", 596)),
            },
        });
        Children.Add(new PaperPanel
        {
            Name = "standing", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0), Parts = { Frame.Fill() },
            Children =
            {
                Frame.Spread(
                    90,
                    [
                        currentPlaceLabel = new RankMedal(90) { Position = new Vector2(MedalX, 154) },
                        currentScoreLabel = Fact("Podium", "Arena_score", 0), currentWinCountLabel = Fact("SwordCross", "Arena_wins", 1),
                        currentDefendWinCountLabel = Fact("ShieldSword", "Arena_defended", 2),
                        new Rule { Width = Inside, Position = new Vector2(0, 94) }, .. rounds,
                        remainPlayCountLabel = Beside("rounds left", Lettering.Strong.At(16), 75),
                        remainPlayHintLabel = Beside("when there are more", Lettering.Small, 56),
                        more = new RoundButton
                        {
                            Name = "more rounds", Icon = "PlusThick", Enamel = Enamel.Gold, Diameter = 44,
                            Position = new Vector2(Inside / 2 - 24, 66),
                            Clicked = UIFrameManager.Open<ArenaPVPCountRecoverPage>,
                        },
                        teamType = new ChoiceRow<Chip>(158, 34, "ArenaPVPTeam", "ArenaPVPDefendTeam")
                        {
                            Name = "teams", Chosen = ShowTeam, Position = new Vector2(-Inside / 2, 20),
                        },
                        Teammates = new ShareArenaTeamListPage { Name = "team", Position = new Vector2(0, -64) },
                    ]),
                AtFoot(
                    autoPlay = new TickRow { Name = "auto play", Width = Inside, Position = new Vector2(0, -130) },
                    missing = new Label
                    {
                        Name = "missing", Style = Lettering.Small.In(Palette.Brick), Width = Inside, Height = 40, Wraps = true,
                        Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -127),
                    },
                    fight = new GoldButton
                    {
                        Name = "fight", Caption = "Arena_fight", Icon = "SwordCross", Width = Inside,
                        Position = new Vector2(0, Frame.FootLine), Clicked = EnterArena,
                    }),
            },
        });
    }

    /// <summary>A label between the number of rounds and the button for more.</summary>
    private static Label Beside(string name, TextStyle style, float y) => new()
    {
        Name = name, Style = style, Width = 182, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(-28, y),
    };

    /// <summary>The button to a page about the season.</summary>
    private static OpenWebButton Page(string name, string icon, float x) =>
        new() { Name = name, Icon = icon, Diameter = 46, Position = new Vector2(x, 0) };

    private static ValueRow Fact(string icon, string caption, int row) => new()
    {
        Icon = icon, Caption = caption, Width = 306, Height = 30, IsStriped = row % 2 == 0,
        Position = new Vector2(Inside / 2 - 153, 184 - row * 30),
    };
}
