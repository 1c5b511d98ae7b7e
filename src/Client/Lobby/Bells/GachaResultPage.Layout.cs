using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby.Bells;

public sealed partial class GachaResultPage
{
    private const float CellWidth = 170, CellHeight = 226;
    private const int PerLine = 5, MostAtOnce = 10;

    private Grid theGrid = null!;
    private RecordList<RewardEntry, GachaResultCard> longList = null!;
    private Ribbon titleLabel = null!;
    private Label summary = null!;

    protected override void Build()
    {
        (OnTop, Depth) = (true, -15);
        Parts.Add(new BackKey(Close));
        Children.Add(new Picture
        {
            Name = "inn", Texture = FileManager.LoadAsset<Texture>("UI/BG/teapot_room"), Fit = PictureFit.Cover, Parts = { Anchor.Fill() },
        });
        Children.Add(new Shade { Darkness = 0.5f, Parts = { Anchor.Fill() } });
        Children.Add(titleLabel = new Ribbon
        {
            Name = "title", Caption = "skip_gacha_title", IsGold = true, Height = 50, Position = new Vector2(0, 310),
        });
        Children.Add(theGrid = new Grid
        {
            Name = "table", CellWidth = CellWidth, CellHeight = CellHeight, PerLine = PerLine, Pivot = Pivot.Center,
            Position = new Vector2(0, 34),
        });
        Children.Add(
            longList = new(
                new(CellWidth, CellHeight, PerLine), static () => new GachaResultCard(), static (card, entry) => card.Show(entry))
        {
            Name = "long table", Width = PerLine * CellWidth + 30, Height = 530, Position = new Vector2(0, 12),
        });
        Children.Add(summary = new Label
        {
            Name = "summary", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Width = 330, Height = 56, Wraps = true, MaxLines = 2,
            Align = new Vector2(0, 0.5f), Pivot = Pivot.Left, Position = new Vector2(-500, -298),
        });
        Children.Add(new GoldButton
        {
            Name = "welcome", Caption = "Bell_welcome", Icon = "PotSteam", Width = 300, Height = 68, Position = new Vector2(0, -298),
            Clicked = Close,
        });
    }

    private static GachaResultCard MakeCard(RewardEntry entry)
    {
        GachaResultCard card = new();
        card.Show(entry);
        return card;
    }
}
