using System.Globalization;
using Vellmarch.Client.Audio;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Ui.Pages;

/// <summary>A row of units that shows one of the player's teams.</summary>
public interface ITeamStrip
{
    /// <summary>Whether the teams can be changed at the moment.</summary>
    bool CanUseTeam { get; }

    /// <summary>Keeps what was changed in the team that is shown.</summary>
    void RefreshTeammates();

    void RefreshCards(int team);
}

/// <summary>Small tabs that switch between the player's teams. Those that the player does not have yet are grey.</summary>
public sealed class SecondTabSwitcher : Widget
{
    private const int Most = 10, PerRow = 5;
    private const float TabWidth = 44, TabHeight = 32, Gap = 5;

    private readonly List<Chip> tabs = [];
    private int disableStartIdx = -1;

    public SecondTabSwitcher()
    {
        (Width, Height) = (PerRow * (TabWidth + Gap) - Gap, 2 * TabHeight + Gap);
        for (int i = 0; i < Most; i++)
        {
            int team = i;
            tabs.Add(new Chip
            {
                Name = $"Tab_{i}", Text = (i + 1).ToString(CultureInfo.InvariantCulture), Width = TabWidth, Height = TabHeight,
                Clicked = () => SetTeamIdx(team),
                Position = new((i % PerRow - (PerRow - 1) / 2f) * (TabWidth + Gap), (0.5f - i / PerRow) * (TabHeight + Gap)),
            });
        }
        Children.Add(tabs);
    }

    /// <summary>What follows the tabs.</summary>
    public List<ITeamStrip> Strips { get; } = [];

    public int TabIdx { get; private set; }

    /// <summary>The selected team; the first while that one cannot be used.</summary>
    public int GetTeamIdx => isEnableIdx(TabIdx) ? TabIdx : 0;

    public bool isEnableIdx(int idx) =>
        idx >= 0 && idx < Most && idx < (ClientData.instance.userData?.teamCap ?? Most) && (disableStartIdx < 0 || idx < disableStartIdx);

    /// <summary>Closes all tabs from one on; -1 for none.</summary>
    public void SetDisableStartIdx(int idx)
    {
        disableStartIdx = idx;
        Paint();
    }

    public void SetTeamIdx(int idx)
    {
        if (isEnableIdx(idx) && idx != TabIdx && Strips.TrueForAll(static strip => strip.CanUseTeam))
        {
            foreach (ITeamStrip strip in Strips)
                strip.RefreshTeammates();
            ButtonSFX.Switch();
            Show(idx);
        }
        Paint();
    }

    /// <summary>Shows a team without keeping what was changed in the one before: for pages that have just opened.</summary>
    public void Show(int idx)
    {
        TabIdx = idx;
        foreach (ITeamStrip strip in Strips)
            strip.RefreshCards(idx);
        Paint();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Paint();
    }

    private void Paint()
    {
        for (int i = 0; i < Most; i++)
        {
            tabs[i].Enabled = isEnableIdx(i) && Strips.TrueForAll(static strip => strip.CanUseTeam);
            tabs[i].IsOn = i == TabIdx;
        }
    }
}
