namespace Vellmarch.Client.Lobby.Older;

/// <summary>A panel for the older lobby. Close-ups opened from it lie above it, and lead back to it.</summary>
public abstract class OlderPanel : LobbyPanel
{
    private const int BelowCloseUps = 23;

    protected OlderPanel() => (OnTop, Depth) = (false, BelowCloseUps);

    protected static SheetFrame Frame => SectionPage.Frame;

    /// <summary>Opens the panel on top of all others.</summary>
    public override void OnOpen(string[] param)
    {
        Object.Order = int.MaxValue;
        base.OnOpen(param);
        // Sheets that are fixed to the edges of the screen appear without growing.
        Window.PopIn(from: 1);
    }

    /// <param name="prepare">Called before the panel opens, to set what it shows.</param>
    protected static void Open<TPanel>(Action<TPanel>? prepare = null) where TPanel : OlderPanel, new()
    {
        if (UIFrameManager.GetOrAddPage<TPanel>() is not { } panel)
            return;
        prepare?.Invoke(panel);
        UIFrameManager.GoURL(panel.URL);
    }

    /// <summary>Uses no shade, since that would block the keyboard for the close-ups.</summary>
    protected override Widget MakeGround() => new Backdrop();

    protected RoundButton CloseKey(float x, float y) => new()
    {
        Name = "close", Icon = "CloseThick", Enamel = Enamel.Paper, Position = new Vector2(x, y), Clicked = Cancel,
    };
}
