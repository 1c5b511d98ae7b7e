using Vellmarch.Client.Web;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.App.Title;

/// <summary>The title screen: the country at dusk, the button to begin, and rarely needed ones at the edge.</summary>
public sealed partial class TitleMode
{
    private const float SideButton = 250, BoardWidth = 380, BoardHeight = 330, BelowLogo = -92;

    private readonly Widget scenery, menu;
    private readonly PaperPanel newsBoard;
    private readonly WebViewFrame WebviewObject;
    private readonly RoundButton formerNews;
    private readonly Window serverRes;
    private readonly PaperButton forgetAccount;
    private readonly CodeWindow TransferPanel;
    private readonly Label playerIDLabel;
    private Transition Transition = null!;
    private MessageBox MessageBox = null!;
    private LoadingFreeze LoadingPanel = null!;
    private UserTreatyPanel TreatyPanel = null!;

    private TitleMode()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(scenery = new Widget
        {
            Name = "scenery", Parts = { Anchor.Fill() },
            Children =
            {
                new TitleScenery(),
                new Sprite
                {
                    SpriteName = "fade.up", Color = Palette.Night, Alpha = 0.8f, Height = 170,
                    Parts = { new Anchor { Left = new Edge(0), Right = new Edge(1), Bottom = new Edge(0) } },
                },
                new TitleLogo { Position = new Vector2(0, 196) },
            },
        });
        Children.Add(menu = new Widget
        {
            Name = "menu", Parts = { Anchor.Fill() },
            Children =
            {
                new GoldButton
                {
                    Name = "enter", Caption = "Title_Enter", Width = 320, Height = 68, Position = new Vector2(0, -236),
                    Clicked = OnClickLogin,
                },
                new Grid
                {
                    Name = "more", PerLine = 1, CellWidth = SideButton, CellHeight = 50, Pivot = Pivot.BottomLeft,
                    Parts = { new Anchor { Left = new Edge(0, 20), Bottom = new Edge(0, 44) } },
                    Children =
                    {
                        OpenWebButton.AddressOf("TitleBoardURL") == "" ? null
                            : Side("news", "Title_News", "Newspaper", OnClickNews, takesBack: true),
                        Side("prologue", "Title_Prologue", "Sword", GoToTutorial),
                        Side("transfer", "TransferAccountTitle", "SwapHorizontal", OnClickTransferAccount),
                        Side("clear cache", "ClearCache", "Broom", OnClickClearCache),
                        (forgetAccount = Side("forget account", "ClearferAccountTitle", "AccountRemove", OnClickClearAccount)),
                    },
                },
            },
        });
        Children.Add(newsBoard = new PaperPanel
        {
            Name = "news board", Width = BoardWidth, Height = BoardHeight, Pivot = Pivot.Right, Position = new Vector2(0, BelowLogo),
            Parts = { new Anchor { Right = new Edge(1, -24) }, new BackKey(CloseNews) { OnlyUncovered = true } },
            Children =
            {
                (formerNews = new RoundButton
                {
                    Name = "former page", Icon = "ArrowLeftBold", Diameter = 44,
                    Position = new Vector2(40 - BoardWidth, BoardHeight / 2 - 40),
                    Clicked = () => WebviewObject!.GoBack(),
                }),
                new Label
                {
                    Name = "title", Caption = "Title_News", Style = Lettering.Heading.At(28),
                    Position = new Vector2(-BoardWidth / 2, BoardHeight / 2 - 40),
                },
                new RoundButton
                {
                    Name = "close news", Icon = "CloseThick", Diameter = 44, Position = new Vector2(-40, BoardHeight / 2 - 40),
                    Clicked = OnClickNews,
                },
                (WebviewObject = new WebViewFrame
                {
                    Name = "web view", Width = BoardWidth - 48, Height = BoardHeight - 104, Position = new Vector2(-BoardWidth / 2, -30),
                    Titled = _ => formerNews.SetShown(WebviewObject!.HasFormer), Left = () => newsBoard!.Hide(), GoToStage = GoToStage,
                }),
            },
        });
        newsBoard.Hide();
        Children.Add(playerIDLabel = new Label
        {
            Name = "player", Style = Lettering.Small.In(Palette.Mist), Pivot = Pivot.BottomLeft,
            Parts = { new Anchor { Left = new Edge(0, 20), Bottom = new Edge(0, 14) } },
        });
        Children.Add(TransferPanel = new CodeWindow(
            "TransferAccountTitle", ServerFolder.IsHome ? "TransferAccountHint_home" : "TransferAccountHint", limit: 40,
            new PaperButton { Name = "cancel", Caption = "Cancel", LeadsBack = true, Clicked = OnClickCloseTransferAccount },
            new GoldButton { Name = "take over", Caption = "TransferAccountTake", Clicked = OnClickSetTransferAccount })
        {
            Name = "transfer panel",
        });
        BuildAvatarEditor();
        Children.Add(serverRes = new Window { Position = new Vector2(0, -262) });
    }

    public static void Build(Scene scene)
    {
        TitleMode mode = new();
        mode.MessageBox = MessageBox.AddTo(scene);
        mode.LoadingPanel = scene.Add(new LoadingFreeze());
        mode.Transition = scene.Add(new Transition());
        mode.TreatyPanel = scene.Add(new UserTreatyPanel());
        scene.Add(mode);
    }

    private static PaperButton Side(string name, string caption, string icon, Action clicked, bool takesBack = false) => new()
    {
        Name = name, Caption = caption, Icon = icon, Width = SideButton, Height = 42, TakesBack = takesBack, Clicked = clicked,
    };
}
