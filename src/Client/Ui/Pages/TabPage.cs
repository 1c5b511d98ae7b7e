using System.Collections;
using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Lobby;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Ui.Pages;

/// <summary>A tab of a section.</summary>
/// <param name="URL">The page that it opens.</param>
/// <param name="Word">Opens it from elsewhere: "/shoppage/gem" shows the tab with the word "gem".</param>
public sealed record TabLink(string URL, string Caption, string Word = "");

/// <summary>
/// A section with tabs that each open a page of their own below them. Those pages are registered with the router like any other;
/// tabs without a page are left out.
/// </summary>
public abstract class TabPage : SectionPage
{
    private const string TeammateURL = "/changeteammatepage";
    private const float TabWidth = 134, Gap = 8;

    private readonly List<Tab> buttons = [];

    /// <summary>The tab that was opened last; it opens again with the section. -1 before the first.</summary>
    public int ActiveIdx { get; private set; } = -1;

    public UIFramePage? ActiveTab => PageOf(ActiveIdx);

    public abstract IReadOnlyList<TabLink> AllTabs { get; }

    /// <summary>The right end of the row of tabs.</summary>
    protected virtual float LastTabEnds => 584;

    /// <summary>The story that explains the section when it opens for the first time, and the flag that remembers it.</summary>
    protected virtual (string Flag, string Story)? Tutorial => null;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        FollowSwitches();
        OpenLink(param);
        if (Tutorial is { } tutorial)
            StartRoutine(nameof(LaunchPage), LaunchPage(tutorial.Flag, tutorial.Story));
    }

    public override void OnClose()
    {
        CloseTabs();
        base.OnClose();
    }

    /// <param name="action">Is handed to the tab's page behind its address.</param>
    public void SetActiveTab(int idx, string action = "")
    {
        if (PageOf(idx) is not { } page || idx == ActiveIdx && page.IsShown() && action == "")
            return;
        ButtonSFX.Open();
        CloseTabs();
        ActiveIdx = idx;
        page.tabIndex = idx;
        buttons[idx].IsOn = true;
        UIFrameManager.GoURL(action == "" || page.URL.EndsWith('/') || action.StartsWith('/') ? page.URL + action : $"{page.URL}/{action}");
    }

    /// <summary>Opens what the address asks for: a tab by its word, or else the last one.</summary>
    protected virtual void OpenLink(string[] param)
    {
        string word = param.ElementAtOrDefault(2) ?? "";
        int asked = word == "" ? -1 : AllTabs.ToList().FindIndex(tab => tab.Word == word);
        SetActiveTab(asked >= 0 ? asked : PageOf(ActiveIdx) is null ? FirstTab : ActiveIdx, asked >= 0 ? param.ElementAtOrDefault(3) ?? "" : "");
    }

    protected override void Build()
    {
        base.Build();
        for (int i = 0; i < AllTabs.Count; i++)
        {
            int idx = i;
            buttons.Add(new Tab
            {
                Name = "tab " + AllTabs[i].Caption, Caption = AllTabs[i].Caption, Width = TabWidth, Clicked = () => SetActiveTab(idx),
            });
        }
        Children.Add(new Widget { Name = "tabs", Size = Vector2.Zero, Parts = { Anchor.Upright(top: SheetTop + 1) }, Children = { buttons } });
    }

    private int FirstTab => Math.Max(0, buttons.FindIndex(static button => button.Object.Active && button.Enabled));

    private UIFramePage? PageOf(int idx) => idx >= 0 && idx < AllTabs.Count ? UIFrameManager.GetPageFromURL(AllTabs[idx].URL) : null;

    private void CloseTabs()
    {
        foreach (TabLink tab in AllTabs)
        {
            if (UIFrameManager.GetPageFromURL(tab.URL).IsShown())
                UIFrameManager.CloseURL(tab.URL);
        }
        if (UIFrameManager.GetPageFromURL(TeammateURL).IsShown())
            UIFrameManager.CloseURL(TeammateURL);
    }

    /// <summary>The world can hide a tab or close it for now. The others move together at the right.</summary>
    private void FollowSwitches()
    {
        TopButtonSwitcher[] switches = ClientData.GetMasterData()?.topButtonSwitch ?? [];
        float x = LastTabEnds - TabWidth / 2;
        for (int i = buttons.Count - 1; i >= 0; i--)
        {
            TopButtonSwitcher? state = Array.Find(switches, entry => entry.buttonURL == AllTabs[i].URL);
            buttons[i].SetShown(PageOf(i) is not null && state?.invisiable != true);
            buttons[i].Enabled = state?.active != false;
            if (!buttons[i].Object.Active)
                continue;
            buttons[i].Position = new Vector2(x, buttons[i].Height / 2);
            x -= TabWidth + Gap;
        }
    }

    /// <summary>Asks what is going on at the moment, and explains the section to whoever has not seen it before.</summary>
    private static IEnumerator LaunchPage(string flag, string story)
    {
        yield return BaseLobbyMode.UpdateActivity();
        BaseLobbyMode.instance?.TriggerTutorialEvent(flag, story);
    }
}
