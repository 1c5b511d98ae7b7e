using Vellmarch.Client.Lobby.Titles;

namespace Vellmarch.Client.Lobby.Home;

public sealed partial class TopStatePage
{
    private Label NameLabel = null!, LvLabel = null!, ExpLabel = null!, APLabel = null!, APCounterLabel = null!;
    private GlassBar ExpBar = null!, APBar = null!;
    private CoinCounter GoldLabel = null!, GemLabel = null!, KarmaLabel = null!;

    protected override void Build()
    {
        Depth = 30;
        Parts.Add(new Follows(Topic.Account | Topic.Figure | Topic.Goods, SetUserDataLabel));
        Parts.Add(new Follows(Topic.ActionPoints, ShowActionPoints));
        Children.Add(new Sprite
        {
            SpriteName = "bar.top", Height = Measures.TopBarHeight, Touchable = true,
            Parts = { new Anchor { Left = new Edge(0), Right = new Edge(1), Top = new Edge(1) } },
        });
        Children.Add(new Widget
        {
            Name = "state", Width = Width, Height = Measures.TopBarHeight, Parts = { new Anchor { Top = new Edge(1) } },
            Children =
            {
                new Button
                {
                    Name = "profile", HoverSprite = "slip.glow", HoverColor = Color.White.WithAlpha(0.3f), Width = 254, Height = 62,
                    Position = new Vector2(-501, 0),
                    Clicked = OpenProfile,
                },
                new LeaderPortrait { Width = 56, Height = 56, Position = new Vector2(-598, 1) },
                new TitleMark { Position = new Vector2(-574, 24) },
                (NameLabel = new Label
                {
                    Name = "name", Style = Lettering.Button.At(20).In(Palette.Paper), Width = 126, Align = new Vector2(0, 0.5f),
                    Pivot = Pivot.Left, Position = new Vector2(-560, 12),
                }),
                (LvLabel = new Label
                {
                    Name = "level", Style = Lettering.Strong.At(15).In(Palette.Brass), Pivot = Pivot.Right,
                    Position = new Vector2(-372, 11),
                }),
                (ExpBar = new GlassBar { Liquid = Liquid.Gold, Width = 190, Height = 20, Position = new Vector2(-465, -12) }),
                (ExpLabel = new Label
                {
                    Name = "experience", Style = Lettering.Small.In(Palette.Paper).Outlined(1.5f), Width = 174,
                    Align = new Vector2(0.5f, 0.5f), Position = new Vector2(-465, -12),
                }),
                new RoundButton
                {
                    Name = "action points", Icon = "LightningBolt", Diameter = 34, Position = new Vector2(-326, 0),
                    Clicked = APPotionAction,
                },
                (APLabel = new Label
                {
                    Style = Lettering.Number.At(17).In(Palette.Paper), Pivot = Pivot.Left, Position = new Vector2(-300, 12),
                }),
                (APCounterLabel = new Label
                {
                    Style = Lettering.Strong.At(14).In(Palette.Mist), Pivot = Pivot.Right, Position = new Vector2(-148, 12),
                }),
                (APBar = new GlassBar { Width = 152, Height = 11, Position = new Vector2(-224, -12) }),
                (GoldLabel = new CoinCounter { Name = "gold", Coin = "gold", Position = new Vector2(-40, 0) }),
                (GemLabel = new CoinCounter { Name = "gems", Coin = "gem", Position = new Vector2(132, 0), More = GoGemShop }),
                (KarmaLabel = new CoinCounter { Name = "goodwill", Coin = "karma", Position = new Vector2(304, 0), More = GoKarmaShop }),
                Round("letters", "PackageVariant", 484, "/giftcontentpage/", "newGift"),
                Round("friends", "Forum", 542, "/friendpage/", "newPost", "newRequest"),
                Round("settings", "Cog", 600, "/systempage/"),
            },
        });
    }

    /// <param name="news">The flags of the page's news; while one of them is not set, the button has a mark.</param>
    private static RoundButton Round(string name, string icon, float x, string url, params string[] news)
    {
        RoundButton button = new()
        {
            Name = name, Icon = icon, Diameter = 42, Position = new Vector2(x, 0),
            Parts = { new ButtonController { goURL = url, comesBack = true } },
        };
        if (news.Length > 0)
            button.MarkNews(new Vector2(17, 17), news);
        return button;
    }
}
