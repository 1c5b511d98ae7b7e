using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>Describes a raid's hill: its picture, its conditions and its rewards. The page adds the key to enter.</summary>
public sealed class RaidBossSheet : PaperPanel
{
    public const float Inside = ListAndSheet.TextWidth;

    private const float PictureHeight = 168, RowHeight = 26;

    private readonly Sprite ground;
    private readonly MyUnitSprite picture;
    private readonly Label title;
    private readonly Ribbon level;
    private readonly ValueRow cost, point;

    /// <param name="foot">The widgets below the description.</param>
    public RaidBossSheet(params ReadOnlySpan<Widget> foot)
    {
        (Name, Width, Position) = ("hill", ListAndSheet.SheetWidth, new Vector2(ListAndSheet.SheetX, 0));
        Parts.Add(SectionPage.Frame.Fill());
        Children.Add(SectionPage.AtTop(
            new Panel
            {
                Name = "picture", Clips = true, Width = Inside, Height = PictureHeight, Position = new Vector2(0, 122),
                Children =
                {
                    (ground = new Sprite { Width = Inside, Height = PictureHeight }),
                    (picture = new MyUnitSprite { Name = "hill", Scale = 0.46f, Position = new Vector2(0, -40) }),
                },
            },
            level = new Ribbon { Name = "level", Height = 30, Position = new Vector2(0, 208) },
            title = new Label
            {
                Name = "raid", Style = Lettering.Heading.At(28), Width = Inside, Align = new Vector2(0.5f, 0.5f),
                Position = new Vector2(0, 16),
            },
            cost = Fact(0, "LightningBolt", "Raid_cost"), point = Fact(1, "Trophy", "Raid_bringsAll")));
        Children.Add(SectionPage.AtFoot(foot));
    }

    /// <param name="isHost">Whether the player would lead the room, which brings more points.</param>
    public void Show(RaidHill hill, bool isHost = false)
    {
        picture.Setup(hill.Unit, isImgID: false);
        ground.SpriteName = $"card.ground.{ClientData.GetUnitData(hill.Unit)?.element ?? 0}";
        (title.Text, level.Text) = (hill.Name, Caption.Get("Raid_level", $"{hill.Level}"));
        (cost.Value, point.Value) = (Written(hill.Cost), Written(hill.PointsFor(isHost)));
    }

    private static ValueRow Fact(int row, string icon, string caption) => new()
    {
        Icon = icon, Caption = caption, Width = Inside, Height = RowHeight, IsStriped = row % 2 == 0,
        Position = new Vector2(0, -18 - row * RowHeight),
    };
}
