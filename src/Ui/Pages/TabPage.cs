namespace Vellmarch.Ui.Pages;

/// <summary>A section with a <see cref="TabRow"/>.</summary>
public abstract class TabPage : SectionPage
{
    private const float TabHeight = 44;

    /// <summary>The tab that was opened last; it opens again with the section. -1 before the first.</summary>
    public int ActiveIdx => Row.ActiveIdx;

    public UIFramePage? ActiveTab => Row.ActiveTab;

    public abstract IReadOnlyList<TabLink> AllTabs { get; }

    protected TabRow Row { get; private set; } = null!;

    protected virtual float TabWidth => 134;

    /// <summary>The right end of the row of tabs.</summary>
    protected virtual float LastTabEnds => 584;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        OpenLink(param);
        // Current events may open tabs and change prices.
        StartRoutine(nameof(Activities), Activities.Update());
    }

    public override void CatchUp()
    {
        base.CatchUp();
        Row.Follow();
    }

    public override void OnClose()
    {
        Row.CloseAll();
        base.OnClose();
    }

    protected internal override bool Shows(string url) => base.Shows(url) || (ActiveIdx >= 0 && url == URL + AllTabs[ActiveIdx].Word);

    /// <param name="action">A text that is added to the address of the tab's page.</param>
    public void SetActiveTab(int idx, string action = "") => Row.Open(idx, action);

    /// <summary>Opens the tab that the address names by its word, else the last one.</summary>
    protected virtual void OpenLink(string[] param) => Row.Open(param.ElementAtOrDefault(2) ?? "", param.ElementAtOrDefault(3) ?? "");

    protected override void Build()
    {
        base.Build();
        Row = new TabRow(TabWidth, AllTabs) { Pivot = Pivot.Right, Position = new Vector2(LastTabEnds, TabHeight / 2) };
        Children.Add(Frame.Above(Row));
    }
}
