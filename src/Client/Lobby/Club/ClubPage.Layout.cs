using Vellmarch.Client.Web;

namespace Vellmarch.Client.Lobby.Club;

public sealed partial class ClubPage
{
    private const float WindowWidth = 980, WindowHeight = 580, ViewHeight = 250, Left = -446;
    private const int MostGifts = 4, Week = 7;

    private readonly GoodsIcon[] gifts = [.. Enumerable.Range(0, MostGifts).Select(static i => new GoodsIcon
    {
        Name = $"gift {i}", Width = 76, Height = 76, Position = new Vector2(Left + 42 + i * 88, -96),
    })];
    private readonly Sprite[] bowls = [.. Enumerable.Range(0, Week).Select(static i => new Sprite
    {
        Name = $"day {i}", Width = 40, Height = 40, Position = new Vector2(124 + i * 48, -84),
    })];
    private readonly PriceButton[] join = new PriceButton[2];
    private readonly PlaceView clubTexture = new();
    private Label serviceDayLabel = null!, receiveHint = null!, seat = null!;
    private GoldButton receiveBtn = null!;

    protected override Panel BuildWindow()
    {
        for (int i = 0; i < join.Length; i++)
        {
            int price = i;
            join[i] = new PriceButton
            {
                Name = $"join {i}", Clicked = () => Join(price),
            };
        }
        Parts.Add(new Follows(Topic.Goods, Refresh));
        return BuildSheet();
    }

    private PaperPanel BuildSheet() => new()
    {
        Name = "club", Width = WindowWidth, Height = WindowHeight,
        Children =
        {
            new FadingView(WindowWidth - 28, ViewHeight, clubTexture)
            {
                Position = new Vector2(0, WindowHeight / 2 - 14 - ViewHeight / 2),
            },
            new Label
            {
                Name = "title", Caption = "Club_title", Style = Lettering.PageTitle.At(46).Outlined(), Pivot = Pivot.Left,
                Position = new Vector2(Left, 78),
            },
            new Label
            {
                Name = "about", Caption = "Club_about", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Pivot = Pivot.Left,
                Position = new Vector2(Left, 40),
            },
            new RoundButton
            {
                Name = "close", Icon = "CloseThick",
                Position = new Vector2(WindowWidth / 2 - 46, WindowHeight / 2 - 44), Clicked = Cancel,
            },
            new OpenWebButton
            {
                Key = "ClubServiceURL", Name = "about the club", Icon = "Help",
                Position = new Vector2(WindowWidth / 2 - 112, WindowHeight / 2 - 44),
            },
            new Label
            {
                Name = "today", Caption = "Club_today", Style = Lettering.Heading, Pivot = Pivot.Left, Position = new Vector2(Left, -24),
            },
            gifts,
            (serviceDayLabel = new Label
            {
                Name = "days", Style = Lettering.Heading, Width = 350, Pivot = Pivot.Left, Position = new Vector2(104, -24),
            }),
            bowls,
            new Label
            {
                Name = "rule", Caption = "Club_rule", Style = Lettering.Label, Width = 350, Height = 40, Wraps = true,
                Pivot = Pivot.TopLeft, Position = new Vector2(104, -116),
            },
            new Rule { Width = WindowWidth - 80, Position = new Vector2(0, -172) },
            (seat = new Label
            {
                Name = "seat", Caption = "Club_Buy", Style = Lettering.Heading, Pivot = Pivot.Left, Position = new Vector2(Left, -224),
            }),
            join,
            (receiveHint = new Label
            {
                Name = "when", Style = Lettering.Label, Width = 190, Wraps = true, Height = 40, Align = new Vector2(1, 0.5f),
                Pivot = Pivot.Right, Position = new Vector2(126, -224),
            }),
            (receiveBtn = new GoldButton
            {
                Name = "receive", Caption = "Club_receive", Icon = "BasketOutline", Width = 300, Height = 70,
                Position = new Vector2(-Left - 150, -224), Clicked = ReceiveService,
            }),
        },
    };
}
