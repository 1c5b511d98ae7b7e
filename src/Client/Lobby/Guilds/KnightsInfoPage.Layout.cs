using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Web;

namespace Vellmarch.Client.Lobby.Guilds;

public sealed partial class KnightsInfoPage
{
    private const float Beside = -164, FactWidth = 246, BarWidth = 504, NoticeWidth = 674, PresidentHeight = 218, DeedsTop = 58,
        ActivityWidth = 176;

    private readonly int[] achievementThemes =
        [.. (ClientData.GetGuildAchievement() ?? Enumerable.Empty<GuildAchievement>()).Select(static row => row.type1).Distinct()];

    private ChoiceRow<Chip> themeSelection = null!;
    private RecordList<GuildAchievement, KnigthsAchievementObject> achievementGrid = null!;
    private GuildBanner banner = null!;
    private Label name = null!, presidentLabel = null!, levelLabel = null!;
    private GlassBar LvProg = null!, guildActivity = null!, personActivity = null!;
    private ValueRow rankingLabel = null!, memberLabel = null!, policy = null!, door = null!;
    private GuildNotice notice = null!;
    private Widget own = null!;
    private EnamelButton settingButton = null!, changeIconButton = null!;
    private Portraits president = null!;

    protected override void Build()
    {
        Depth = 12;
        Parts.Add(new Follows(Topic.Guild | Topic.Account, FollowGuild));
        Children.Add(new PaperPanel
        {
            Name = "charter", Width = ListAndSheet.ListWidth, Position = new Vector2(ListAndSheet.ListX, 0),
            Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                SectionPage.AtTop(banner = new GuildBanner
                {
                    Name = "banner", Width = 146, Height = 214, Position = new Vector2(-264, 232),
                }),
                SectionPage.AtTop(new OpenWebButton
                {
                    Key = "KnightInfoURL", Name = "help", Icon = "Help", Diameter = 40, Position = new Vector2(318, 188),
                }),
                SectionPage.Frame.Spread(
                    82, name = new Label
                    {
                        Name = "name", Style = Lettering.Heading.At(32), ReadsMarks = false, Width = 450, Pivot = Pivot.Left,
                        Align = new Vector2(0, 0.5f), Position = new Vector2(Beside, 186),
                    },
                    presidentLabel = new IconLabel
                    {
                        Name = "president", Icon = "Crown", Style = Lettering.Strong.At(16).In(Palette.Umber), Pivot = Pivot.Left,
                        Position = new Vector2(Beside, 156),
                    },
                    LvProg = new GlassBar
                    {
                        Name = "level", Liquid = Liquid.Gold, Width = BarWidth, Height = 23, Pivot = Pivot.Left,
                        Position = new Vector2(Beside, 122),
                    },
                    levelLabel = new Label
                    {
                        Name = "level words", Style = Lettering.Strong.At(15).In(Palette.Umber), Pivot = Pivot.Left,
                        Position = new Vector2(Beside, 101),
                    },
                    rankingLabel = Fact("TrophyVariant", 0, 0, "GuildRanking"), memberLabel = Fact("TableChair", 1, 0, "Guild_chairs"),
                    policy = Fact("Heart", 0, 1), door = Fact("DoorOpen", 1, 1),
                    notice = new GuildNotice
                    {
                        Name = "notice", Width = NoticeWidth, Height = 142, Position = new Vector2(0, -72),
                        Submitted = words => StartOnce("notice", WriteNotice(words)),
                    }),
                (own = SectionPage.AtFoot(
                    Over("Guild_today", -NoticeWidth / 2), guildActivity = Activity("guild activity", -NoticeWidth / 2),
                    Over("Guild_todayYou", -146), personActivity = Activity("own activity", -146),
                    changeIconButton = new TealButton
                    {
                        Name = "new sign", Caption = "Guild_newSign", Icon = "FlagVariant", Width = 146, Height = 50,
                        Position = new Vector2(110, -182), Clicked = ChangeSign,
                    },
                    settingButton = new TealButton
                    {
                        Name = "settings of the guild", Caption = "Guild_settings", Icon = "Cog", Width = 148, Height = 50,
                        Position = new Vector2(264, -182), Clicked = UIFrameManager.Open<KnightsSetting>,
                    })),
            },
        });
        Children.Add(new LacquerPanel
        {
            Name = "deeds", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0),
            Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                SectionPage.AtTop(new Label
                {
                    Caption = isVisit ? "Guild_theirDeeds" : "Guild_deeds", Style = Lettering.Subheading.At(21).In(Palette.Gleam),
                    Pivot = Pivot.Left,
                    Position = new Vector2(-205, 190),
                }),
                SectionPage.AtTop(themeSelection = new ChoiceRow<Chip>(
                    84, 34, [.. achievementThemes.Select(static theme => $"GuildAchievementsTheme{theme}")])
                {
                    Name = "themes", Chosen = _ => UpdateAchievement(), Position = new Vector2(38, 190),
                }),
                (achievementGrid = new(
                    new(KnigthsAchievementObject.Full, KnigthsAchievementObject.High + 8), static () => new KnigthsAchievementObject(),
                    (one, row) => one.Show(row, Array.Find(guildObject.achievements ?? [], state => state.id == row.id)))
                {
                    Name = "achievements", Width = KnigthsAchievementObject.Full + 18, Ground = Palette.Petrol,
                    Position = new Vector2(5, 0),
                    Parts = { SectionPage.Frame.Fill(DeedsTop, PresidentHeight + 4) },
                }),
                new Panel
                {
                    Name = "president", Clips = true, Width = ListAndSheet.SheetWidth - 16, Height = PresidentHeight,
                    Parts = { Anchor.Upright(bottom: SectionPage.SheetFoot + 8) },
                    Children =
                    {
                        (president = new Portraits
                        {
                            Name = "figure", Width = 280, Height = 280, SpeechWidth = 232,
                            SpeechPlace = new Vector2(-188, 134), SpeechHangs = true,
                            Position = new Vector2(86, -32),
                        }),
                    },
                },
            },
        });
    }

    private static ValueRow Fact(string icon, int column, int row, string? caption = null) => new()
    {
        Icon = icon, Caption = caption, Width = FactWidth, Height = 34, IsStriped = row == 0,
        Position = new Vector2(Beside + FactWidth / 2 + column * (FactWidth + 12), 66 - row * 34),
    };

    private static Label Over(string caption, float x) => new()
    {
        Caption = caption, Style = Lettering.Label, Width = ActivityWidth, Pivot = Pivot.Left, Position = new Vector2(x, -168),
    };

    private static GlassBar Activity(string name, float x) => new()
    {
        Name = name, Width = ActivityWidth, Height = 22, Pivot = Pivot.Left, Position = new Vector2(x, -192), Touchable = true,
        Parts = { new Explains(static () => new GoodsDetails(Caption.Get("Member_points"), "", Caption.Get("Guild_pointsHelp"))) },
    };
}
