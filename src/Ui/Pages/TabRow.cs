namespace Vellmarch.Ui.Pages;

/// <summary>A tab that opens a page.</summary>
/// <param name="URL">The address of the page that the tab opens.</param>
/// <param name="Word">The word that opens the tab from elsewhere: "/shoppage/karma" shows the tab with the word "karma".</param>
/// <param name="OtherWord">Another one, which links of older worlds use.</param>
public sealed record TabLink(string URL, string Caption, string Word = "", string OtherWord = "");

/// <summary>
/// Tabs that each open a page of their own below them. Any page can hold such a row: it opens a tab when it opens itself, and closes them
/// when it closes. Those pages are registered with the router like any other; tabs without a page are left out.
/// </summary>
public sealed class TabRow : ChoiceRow<Tab>
{
    private readonly (bool IsOpen, bool IsShown)[] wanted;

    public TabRow(float width, IReadOnlyList<TabLink> tabs)
        : base([.. tabs.Select(tab => new Tab { Name = "tab " + tab.Caption, Caption = tab.Caption, Width = width })])
    {
        (Tabs, Name, Chosen) = (tabs, "tabs", Press);
        wanted = [.. tabs.Select(static _ => (true, true))];
    }

    public IReadOnlyList<TabLink> Tabs { get; }

    /// <summary>The tab that was opened last; -1 before the first.</summary>
    public int ActiveIdx { get; private set; } = -1;

    public UIFramePage? ActiveTab => PageOf(ActiveIdx);

    /// <summary>Opens a tab in place of the one that is open.</summary>
    /// <param name="action">A text that is added to the address of the tab's page.</param>
    public void Open(int idx, string action = "")
    {
        if (PageOf(idx) is not { } page || idx == ActiveIdx && page.IsShown() && action == "")
            return;
        CloseAll();
        (ActiveIdx, Current, page.tabIndex) = (idx, idx, idx);
        UIFrameManager.GoURL(action == "" || page.URL.EndsWith('/') || action.StartsWith('/') ? page.URL + action : $"{page.URL}/{action}");
    }

    /// <summary>Opens a tab by its word, else the last one again, with its contents updated.</summary>
    public void Open(string word, string action = "")
    {
        int asked = word == "" ? -1 : Tabs.ToList().FindIndex(tab => word == tab.Word || word == tab.OtherWord);
        if (asked >= 0)
            Open(asked, action);
        else if (ActiveTab.IsShown())
            UIFrameManager.GoURL(ActiveTab!.URL);
        else
            Open(ActiveTab is null ? Math.Max(0, FirstOpen) : ActiveIdx);
    }

    public void CloseAll()
    {
        foreach (UIFramePage page in UIFrameManager.OpenPages.Where(page => page.ClosesWithTab || Tabs.Any(tab => tab.URL == page.URL)))
            page.Close();
    }

    /// <summary>Marks the tab that is open, after the player has come back to it from another one.</summary>
    public void Follow()
    {
        int open = Tabs.ToList().FindIndex(static tab => UIFrameManager.GetPageFromURL(tab.URL).IsShown());
        if (open >= 0)
            (ActiveIdx, Current) = (open, open);
    }

    /// <summary>Closes or hides a tab for as long as the page that holds it wants.</summary>
    public override void SetState(int place, bool isOpen, bool isShown = true)
    {
        wanted[place] = (isOpen, isShown);
        FollowSwitches();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        FollowSwitches();
    }

    private void Press(int idx)
    {
        if (Object.GetAbove<UIFramePage>() is { } holder)
            UIFrameManager.SettleIn(holder);
        Open(idx);
    }

    /// <summary>Applies the world's switches, which can close or hide tabs as well.</summary>
    private void FollowSwitches()
    {
        TopButtonSwitcher[] switches = ClientData.GetMasterData()?.topButtonSwitch ?? [];
        for (int i = 0; i < Tabs.Count; i++)
        {
            TopButtonSwitcher? state = Array.Find(switches, entry => entry.buttonURL == Tabs[i].URL);
            base.SetState(
                i, wanted[i].IsOpen && state?.active != false, wanted[i].IsShown && state?.invisiable != true && PageOf(i) is not null);
        }
    }

    private UIFramePage? PageOf(int idx) => idx >= 0 && idx < Tabs.Count ? UIFrameManager.GetPageFromURL(Tabs[idx].URL) : null;
}
