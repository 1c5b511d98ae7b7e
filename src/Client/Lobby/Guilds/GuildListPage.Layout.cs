using Vellmarch.Client.Lobby.People;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Client.Lobby.Guilds;

public abstract partial class GuildListPage
{
    private const float Inside = ListAndSheet.TextWidth, Beside = -70, FootHeight = 74, RowHeight = 32;

    /// <summary>The icons of the guilds' play styles, in the order of the settings.</summary>
    private static readonly string[] Lives = ["WeatherNight", "CalendarCheck", "Sword", "Forum"];

    /// <summary>The presidents of the listed guilds.</summary>
    private readonly List<PlayerInfo> leaders = [];

    private DropDown doors = null!;
    private PaperPanel sheet = null!;
    private GuildBanner banner = null!;
    private Label nameLabel = null!, about = null!;
    private IconLabel president = null!;
    private ValueRow level = null!, rank = null!, chairs = null!, policy = null!;

    protected Chooser<KnightsGuildObject, KnightsInfoCard> guilds { get; private set; } = null!;

    /// <summary>The player's message to the guild.</summary>
    protected InputField Message { get; private set; } = null!;

    /// <summary>The button for the whole list.</summary>
    protected EnamelButton Others { get; private set; } = null!;

    protected EnamelButton Refuse { get; private set; } = null!;

    protected EnamelButton Join { get; private set; } = null!;

    protected override void Build()
    {
        Depth = 12;
        Children.Add(guilds = new(
            SectionPage.Frame, new(KnightsInfoCard.CardWidth, KnightsInfoCard.CardHeight + 6), static press => new KnightsInfoCard
            {
                Clicked = press,
            },
            static (card, guild, isChosen) => card.SetKnightsInfo(guild, isChosen))
        {
            Name = "guilds", Position = new Vector2(ListAndSheet.ListX, 0), NameOf = static guild => guild.name ?? "", Changed = ShowChosen,
            IsSame = static (one, other) => one.guildID == other.guildID, List = { Empty = { Caption = EmptyCaption } },
        });
        guilds.Head.Offer(order: true, filter: false);
        order = new ListOrder(this, guilds.Head.Order, "guilds", ByRank, () => Setup(guilds.Records));
        guilds.Head.Kinds = new ChoiceRow<SignChip>(
        [
            new SignChip { Name = "any life", Sign = "icon.AllInclusive", Caption = "GuildDirections_all" },
            .. (ClientData.GetGuildSetting()?.Directions ?? []).Select(static (word, i) =>
                new SignChip { Name = word, Sign = "icon." + Lives[i % Lives.Length], Caption = "Directions" + word, Value = i + 1 }),
        ]) { Name = "ways of life", Chosen = _ => Reload() };
        guilds.AddFoot(
            FootHeight,
            doors = new DropDown
            {
                Name = "door", Width = 260, Height = Measures.Touch, Position = new Vector2(-214, 0), Changed = _ => Reload(),
            },
            Others = new EnamelButton
            {
                Name = "others", Width = 230, Height = Measures.Touch, Position = new Vector2(229, 0),
            });
        doors.Items.AddRange([AnyDoor, .. ClientData.GetGuildSetting()?.JoinMethods ?? []]);
        doors.TextFor = static word => Caption.Get(word == AnyDoor ? "GuildList_anyDoor" : "JoinMethods" + word);
        Children.Add(sheet = new PaperPanel
        {
            Name = "guild", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0),
            Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                SectionPage.AtTop(
                    banner = new GuildBanner { Name = "banner", Width = 122, Height = 172, Position = new Vector2(-147, 212) },
                    nameLabel = Text("name", Lettering.Heading.At(28), 182),
                    president = new IconLabel
                    {
                        Name = "president", Icon = "Crown", Style = Lettering.Strong.At(16).In(Palette.Umber), Pivot = Pivot.Left,
                        Position = new Vector2(Beside, 152),
                    },
                    about = new Label
                    {
                        Name = "says", Style = Lettering.Body, ReadsMarks = false, Width = 276, Height = 84, Wraps = true,
                        Fit = TextFit.Cut, Pivot = Pivot.TopLeft,
                        Position = new Vector2(Beside, 132),
                    },
                    new RoundButton
                    {
                        Name = "look inside", Icon = "Magnify", Diameter = Measures.Touch, Position = new Vector2(183, 76), Clicked = Look,
                    }),
                SectionPage.Frame.Spread(
                    130, level = Fact("StarFourPoints", "GuildLevel", 0), rank = Fact("TrophyVariant", "GuildRanking", 1),
                    chairs = Fact("TableChair", "Guild_chairs", 2), policy = Fact("Heart", "Setting_policy", 3)),
                SectionPage.AtFoot(
                    Message = new InputField
                    {
                        Name = "words", Width = Inside, Height = Measures.Touch, CharacterLimit = 30, Position = new Vector2(0, -120),
                    },
                    Refuse = new PaperButton
                    {
                        Name = "refuse", Caption = "Group_refuse", Width = 150,
                        Position = new Vector2(75 - Inside / 2, SectionPage.Frame.FootLine),
                    },
                    // Enter pressed on and on joins no guild, so it isn't gold.
                    Join = new TealButton
                    {
                        Name = "join", Icon = "DoorOpen", Width = 252,
                        Position = new Vector2(Inside / 2 - 126, SectionPage.Frame.FootLine),
                    }),
            },
        });
        // Nothing is chosen until the list has come.
        sheet.Hide();
    }

    private static Label Text(string name, TextStyle style, float y) => new()
    {
        Name = name, Style = style, ReadsMarks = false, Width = 276, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
        Position = new Vector2(Beside, y),
    };

    private static ValueRow Fact(string icon, string caption, int row) => new()
    {
        Icon = icon, Caption = caption, Width = Inside, Height = RowHeight, IsStriped = row % 2 == 0,
        Position = new Vector2(0, 22 - row * RowHeight),
    };
}
