namespace Vellmarch.Client.Lobby.Settings;

/// <summary>The tabs of the settings. Each leads to a page of its own.</summary>
internal static class SettingTabs
{
    private const float TabWidth = 134, TabHeight = 44, LastTabEnds = 587;

    private static readonly TabLink[] All = [new("/systempage/", "Settings"), new("/themespage/", "Themes")];

    public static Widget Make(SectionPage page)
    {
        int own = Array.FindIndex(All, tab => tab.URL == page.URL);
        ChoiceRow<Tab> tabs = new([.. All.Select(static tab => new Tab
        {
            Name = "tab " + tab.Caption, Caption = tab.Caption, Width = TabWidth,
        })])
        {
            Name = "tabs", Pivot = Pivot.Right, Position = new Vector2(LastTabEnds, TabHeight / 2), Current = own,
        };
        tabs.Chosen = place =>
        {
            tabs.Current = own;
            if (place == own)
                return;
            UIFrameManager.Replace(page, All[place].URL);
        };
        return SectionPage.Frame.Above(tabs);
    }
}
