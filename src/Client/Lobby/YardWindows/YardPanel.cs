namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>A page about the company, in the yard.</summary>
public abstract class YardPanel : CloseUpPage
{
    /// <summary>The width of sheets that fill the page.</summary>
    protected const float SheetWidth = 1232;

    /// <param name="prepare">Called before the page opens, to set what it shows.</param>
    protected static void Open<TPanel>(Action<TPanel>? prepare = null) where TPanel : YardPanel, new()
    {
        if (UIFrameManager.GetOrAddPage<TPanel>() is not { } panel)
            return;
        prepare?.Invoke(panel);
        UIFrameManager.GoURL(panel.URL);
    }
}
