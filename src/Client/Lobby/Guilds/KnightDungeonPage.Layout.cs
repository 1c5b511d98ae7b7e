using Vellmarch.Client.Web;
using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Guilds;

public sealed partial class KnightDungeonPage
{
    private const float Left = -340, Beside = Left + 80, FactWidth = 350, ViewsHeight = 66, HintHeight = 50;

    private LandModel bigPic = null!;
    private Picture picture = null!;
    private Label nameLabel = null!, bootyHint = null!;
    private GoodsFrame boss = null!;
    private GlassBar progressSlider = null!;
    private IconLabel inside = null!;
    private ValueRow ActivityTimeLabel = null!, DPLabel = null!, rewardLable = null!;
    private EnamelButton enter = null!;
    private RoundButton DungeonInfoButton = null!, other = null!;
    private ChoiceRow<Chip> views = null!;
    private RecordList<RankedPlayer, RankRow> damage = null!;
    private RecordList<BootyEntry, UIKnightDungeonRewardInfo> booty = null!;
    private RecordList<BootyLog, UIKnightRecObj> log = null!;

    protected override void Build()
    {
        Depth = 12;
        Parts.Add(new Follows(Topic.Account | Topic.Guild, Refresh));
        Children.Add(new LacquerPanel
        {
            Name = "cellar", Width = ListAndSheet.ListWidth, Position = new Vector2(ListAndSheet.ListX, 0),
            Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                (bigPic = new LandModel
                {
                    Name = "stage", Width = 600, Height = 340, Pitch = 34, Headroom = 0.5f, Position = new Vector2(70, -14),
                }),
                (picture = new Picture
                {
                    Name = "picture", Fit = PictureFit.Cover, Width = 680, Height = 212, Position = new Vector2(0, 28),
                }),
                SectionPage.AtTop(
                    boss = new GoodsFrame
                    {
                        Name = "boss", Width = 68, Height = 68, Touchable = false, Position = new Vector2(Left + 34, 172),
                    },
                    nameLabel = new Label
                    {
                        Name = "name", Style = Lettering.Heading.In(Palette.Gleam).Outlined(), Width = 480, Pivot = Pivot.Left,
                        Align = new Vector2(0, 0.5f),
                        Position = new Vector2(Beside, 190),
                    },
                    progressSlider = new GlassBar
                    {
                        Name = "health", Liquid = Liquid.Coral, Width = 602, Height = 22, Pivot = Pivot.Left,
                        Position = new Vector2(Beside, 154),
                    },
                    other = new RoundButton
                    {
                        Name = "other boss", Icon = "SwapHorizontal", Diameter = 44, Position = new Vector2(268, 194), Clicked = ShowOther,
                    },
                    new OpenWebButton
                    {
                        Key = "KnightRankingURL", Name = "ranking", Icon = "TrophyVariant", Diameter = 44, Position = new Vector2(320, 112),
                    },
                    DungeonInfoButton = new RoundButton
                    {
                        Name = "rules", Icon = "Help", Diameter = 44, Position = new Vector2(320, 194), Clicked = OpenDungeonInfo,
                    }),
                SectionPage.AtFoot(
                    inside = new IconLabel
                    {
                        Name = "who is there", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Pivot = Pivot.Left,
                        Position = new Vector2(Left, -98),
                    },
                    ActivityTimeLabel = Fact("ClockOutline", "Cellar_open", 0), DPLabel = Fact("StairsDown", "Cellar_tries", 1),
                    rewardLable = Fact("TimerSand", "", 2),
                    enter = new GoldButton
                    {
                        Name = "go down", Icon = "StairsDown", Width = 250, Clicked = ClickGoDungeon,
                        Position = new Vector2(214, SectionPage.Frame.FootLine),
                    }),
            },
        });
        Children.Add(new PaperPanel
        {
            Name = "what it brings", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0),
            Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                SectionPage.AtTop(views = new ChoiceRow<Chip>(132, 38, "Cellar_damage", "Cellar_booty", "Cellar_log")
                {
                    Name = "views", Chosen = OpenView, Position = new Vector2(-206, 188),
                }),
                (damage = new(
                    new(398, RankRow.RowHeight + 4), static () => new RankRow(398), static (row, one) => row.Show(one, Liquid.Coral))
                {
                    Name = "damage", Width = 420, Ground = Palette.Cream, Parts = { SectionPage.Frame.Fill(ViewsHeight, 22) },
                    Empty = { Style = Lettering.Strong },
                }),
                (booty = new(
                    new(416, UIKnightDungeonRewardInfo.High), () => new UIKnightDungeonRewardInfo { Pressed = ClickBooty },
                    static (row, entry) => row.Setup(entry))
                {
                    Name = "booties", Width = 436, Ground = Palette.Cream, Position = new Vector2(8, 0),
                    Parts = { SectionPage.Frame.Fill(ViewsHeight, HintHeight) },
                }),
                (log = new(new(398, UIKnightRecObj.High + 4), static () => new UIKnightRecObj(), FillLog)
                {
                    Name = "given out", Width = 420, Ground = Palette.Cream, Parts = { SectionPage.Frame.Fill(ViewsHeight, 22) },
                    Empty = { Caption = "Cellar_noLog", Style = Lettering.Strong },
                }),
                SectionPage.AtFoot(bootyHint = new Label
                {
                    Name = "how", Caption = "Booty_hint", Style = Lettering.Small, Width = 416, Height = 36, Wraps = true,
                    Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(0, -194),
                }),
            },
        });
    }

    private static ValueRow Fact(string icon, string caption, int row) => new()
    {
        Icon = icon, Caption = caption, IsOnLacquer = true, Width = FactWidth, Height = 30,
        Position = new Vector2(Left + FactWidth / 2, -128 - row * 30),
    };
}
