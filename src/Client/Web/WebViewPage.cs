using Vellmarch.Client.Lobby.Home;

namespace Vellmarch.Client.Web;

/// <summary>The lobby's window for pages of the web. Around short ones it is less high.</summary>
public sealed class WebViewPage : LobbyPanel
{
    private const float WindowWidth = 960, WindowHeight = 640, LeastHeight = 210, Border = 34, HeadHeight = 92;

    private WebViewFrame webView = null!;
    private RoundButton former = null!, wayOut = null!;
    private Label title = null!;
    private Action? close;

    public override string URL => "/webview/";

    /// <summary>Opens a page.</summary>
    /// <param name="cCB">Called when the player has left it.</param>
    public static void OpenActivityDetail(string url, Action? cCB = null)
    {
        if (url == "")
            Log.Warning("URL is empty.");
        if (!WebViewFrame.Shows(url) || UIFrameManager.GetOrAddPage<WebViewPage>() is not { } page)
            return;
        page.close = cCB;
        UIFrameManager.GoURL(page.URL);
        page.webView.ShowURL(url);
    }

    /// <summary>Lies over the window from which it was opened.</summary>
    public override void OnOpen(string[] param)
    {
        Object.Order = int.MaxValue;
        base.OnOpen(param);
    }

    public override void OnClose()
    {
        base.OnClose();
        webView.SetVisibility(false, NeedBlank: true);
        (Action? left, close) = (close, null);
        left?.Invoke();
    }

    protected override Panel BuildWindow() => new PaperPanel
    {
        Name = "window", Width = WindowWidth, Height = WindowHeight,
        Children =
        {
            (former = new RoundButton
            {
                Name = "former page", Icon = "ArrowLeftBold", Position = new Vector2(Corner - WindowWidth / 2, WindowHeight / 2 - Corner),
                Clicked = ShowFormer,
            }),
            (title = new Label
            {
                Name = "title", Style = Lettering.Heading.At(30), Width = WindowWidth - 220,
                Position = new Vector2(0, WindowHeight / 2 - Corner),
            }),
            (wayOut = WayOut(WindowWidth, WindowHeight)),
            (webView = new WebViewFrame
            {
                Name = "web view", Width = WindowWidth - 2 * Border, Height = WindowHeight - HeadHeight - Border,
                Position = new Vector2(0, (Border - HeadHeight) / 2), Titled = ShowHead, Left = Close, GoToStage = NewNextStage.GoToStage,
            }),
        },
    };

    /// <summary>The height also changes with the letters, and those with the size of the game's window.</summary>
    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        float height = webView.WholeHeight > 0
            ? Math.Clamp(webView.WholeHeight + HeadHeight + Border, LeastHeight, WindowHeight)
            : Window.Height;
        if (height == Window.Height)
            return;
        (Window.Height, webView.Height) = (height, height - HeadHeight - Border);
        foreach (Widget one in (Widget[])[former, title, wayOut])
            one.Position = one.Position with { Y = height / 2 - Corner };
    }

    private void ShowHead(string text)
    {
        title.Text = text;
        former.SetShown(webView.HasFormer);
    }

    private void ShowFormer()
    {
        ButtonSFX.Cancel();
        webView.GoBack();
    }
}
