using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby.Bells;

public sealed partial class GachaResultPage
{
    private const float CellWidth = 170, CellHeight = 226, TableY = -176, TableWidth = 1230, MostRoom = 190, MostSize = 300;
    private const int PerLine = 5, MostAtOnce = 10;

    private Widget guests = null!, signs = null!;
    private InnTable table = null!;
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
        Children.Add(new Shade { Darkness = 0.38f, Parts = { Anchor.Fill() } });
        Children.Add(titleLabel = new Ribbon
        {
            Name = "title", Caption = "skip_gacha_title", IsGold = true, Height = 50, Position = new Vector2(0, 310),
        });
        Children.Add(guests = new Widget { Name = "guests", Size = Vector2.Zero, Position = new Vector2(0, TableY) });
        Children.Add(table = new InnTable
        {
            Name = "table",
            Parts = { new Anchor { Left = new Edge(0), Right = new Edge(1), Top = new Edge(0.5f, TableY), Bottom = new Edge(0) } },
        });
        Children.Add(signs = new Widget { Name = "signs", Size = Vector2.Zero, Position = new Vector2(0, TableY - 42) });
        Children.Add(
            longList = new(
                new(CellWidth, CellHeight, PerLine), static () => new GachaResultCard(), static (card, entry) => card.Show(entry))
        {
            Name = "long table", Width = PerLine * CellWidth + 30, Height = 530, Position = new Vector2(0, 12),
        });
        Children.Add(summary = new Label
        {
            Name = "summary", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Position = new Vector2(0, 268),
        });
        Children.Add(new GoldButton
        {
            Name = "welcome", Caption = "Bell_welcome", Icon = "PotSteam", Width = 300, Height = 68, Position = new Vector2(0, -306),
            Clicked = Close,
        });
    }

    /// <summary>Places everybody side by side behind the table, those who are new in front.</summary>
    private void Seat(IReadOnlyList<RewardEntry> came)
    {
        float room = Math.Min(MostRoom, TableWidth / Math.Max(1, came.Count)), size = Math.Min(MostSize, room * 2.1f);
        TableGuest[] all = [.. came.Select((entry, i) => new TableGuest(entry, size, room)
        {
            Name = $"guest {i + 1}", Position = new Vector2((i - (came.Count - 1) / 2f) * room, 0),
        })];
        Widget[] names = [.. all.Select(static guest =>
        {
            Widget sign = guest.MakeSign();
            sign.Position = guest.Position;
            return sign;
        })];
        guests.Children.Add(all.Index().OrderBy(one => came[one.Index].IsNew).Select(static one => one.Item).ToArray());
        signs.Children.Add(names);
        all.ArriveInTurn();
        names.ArriveInTurn();
    }
}
