namespace Vellmarch.Client.Lobby.Older;

/// <summary>A page about the company, for the older lobby.</summary>
public abstract class OlderPanel : CloseUpPage
{
    /// <summary>The width of sheets that fill the page.</summary>
    protected const float SheetWidth = 1232;

    /// <param name="prepare">Called before the page opens, to set what it shows.</param>
    protected static void Open<TPanel>(Action<TPanel>? prepare = null) where TPanel : OlderPanel, new()
    {
        if (UIFrameManager.GetOrAddPage<TPanel>() is not { } panel)
            return;
        prepare?.Invoke(panel);
        UIFrameManager.GoURL(panel.URL);
    }
}
