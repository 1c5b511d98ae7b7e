using Vellmarch.Client.Lobby.Gifts;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Client.Lobby.Guilds;

public sealed partial class KnightsBuildPage
{
    private const int MostMaterials = 3;
    private const float Inside = ListAndSheet.TextWidth, FootHeight = 90;

    private readonly KnightsBuildingCard[] buildingCardList =
        [.. GuildYard.Places.Select(static place => new KnightsBuildingCard { Name = $"building {place.id}", Place = place })];

    private readonly HelpGuildBuildRow[] materials = new HelpGuildBuildRow[MostMaterials];
    private ChoiceRow<Chip> tabs = null!;
    private LandModel yard = null!;
    private Label nameLabel = null!, now = null!, next = null!, hint = null!, gift = null!;
    private Stars levels = null!;
    private ConditionRow condition = null!;
    private Widget giving = null!, fetching = null!, nothing = null!;
    private ParcelView parcel = null!;
    private EnamelButton commit = null!;

    protected override void Build()
    {
        Depth = 12;
        Parts.Add(new Follows(Topic.Guild | Topic.Account, FollowGuild));
        foreach (KnightsBuildingCard card in buildingCardList)
            card.Clicked = () => Choose(card.Building);
        for (int i = 0; i < MostMaterials; i++)
            materials[i] = new HelpGuildBuildRow
            {
                Name = $"material {i + 1}", Position = new Vector2(0, 30 - i * 64), Changed = CountGifts,
            };
        Children.Add(new LacquerPanel
        {
            Name = "yard", Width = ListAndSheet.ListWidth, Position = new Vector2(ListAndSheet.ListX, 0),
            Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                (yard = new LandModel
                {
                    Name = "land", Width = 690, Height = 390, Pitch = 34, Headroom = 0.8f, Position = new Vector2(0, -18),
                    Children = { buildingCardList },
                }),
                SectionPage.AtTop(
                    tabs = new ChoiceRow<Chip>(
                        110, 38, "GuildBuildingType0", "GuildBuildingType2", "GuildBuildingType3", "GuildBuildingType10")
                    {
                        Name = "kinds", Chosen = ShowKind, Position = new Vector2(-346, 188),
                    }),
            },
        });
        Children.Add(new PaperPanel
        {
            Name = "building", Width = ListAndSheet.SheetWidth, Position = new Vector2(ListAndSheet.SheetX, 0),
            Parts = { SectionPage.Frame.Fill() },
            Children =
            {
                SectionPage.Frame.Spread(
                    FootHeight, nameLabel = Line("name", Lettering.Heading, 184),
                    levels = new Stars
                    {
                        Name = "levels", StarSize = 22, Pivot = Pivot.Right, Position = new Vector2(Inside / 2, 184),
                    },
                    now = Line("now", Lettering.Strong.At(16), 150)),
                (fetching = SectionPage.Frame.Spread(
                    FootHeight, gift = new Label
                    {
                        Name = "when", Style = Lettering.Strong, Width = Inside, Align = new Vector2(0.5f, 0.5f),
                        Position = new Vector2(0, 98),
                    },
                    parcel = new ParcelView { Name = "parcel", Position = new Vector2(0, -8) },
                    nothing = new Sprite
                    {
                        Name = "nothing", SpriteName = "icon.MailboxOpen", Color = Palette.Wheat, Width = 130, Height = 130,
                        Position = new Vector2(0, -14),
                    })),
                (giving = SectionPage.Frame.Spread(
                    FootHeight,
                    [
                        next = Line("next", Lettering.Strong.At(16).In(Palette.Pine), 126),
                        condition = new ConditionRow { Name = "condition", Width = Inside, Position = new Vector2(0, 96) },
                        new Rule { Width = Inside, Position = new Vector2(0, 72) }, .. materials,
                    ])),
                SectionPage.AtFoot(
                    hint = new Label
                    {
                        Name = "hint", Style = Lettering.Label, Width = 190, Height = 44, Wraps = true, Pivot = Pivot.Left,
                        Align = new Vector2(0, 0.5f),
                        Position = new Vector2(-Inside / 2, SectionPage.Frame.FootLine),
                    },
                    commit = new GoldButton
                    {
                        Name = "give", Width = 212, Position = new Vector2(Inside / 2 - 106, SectionPage.Frame.FootLine), Clicked = Commit,
                    }),
            },
        });
    }

    private static Label Line(string name, TextStyle style, float y) => new()
    {
        Name = name, Style = style, Width = Inside, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
        Position = new Vector2(-Inside / 2, y),
    };
}
