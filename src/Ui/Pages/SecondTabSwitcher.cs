using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Ui.Pages;

/// <summary>A row of units that shows one of several teams.</summary>
public interface ITeamStrip
{
    /// <summary>Whether the teams can be changed at the moment.</summary>
    bool CanUseTeam { get; }

    /// <summary>How many teams there are.</summary>
    int TeamCount => ClientData.instance.userData?.teamCap ?? SecondTabSwitcher.Most;

    /// <summary>Whether a team is busy elsewhere.</summary>
    bool IsBusy(int team) => false;

    void RefreshCards(int team);
}

/// <summary>Small tabs on a page: the player's teams by their numbers, hundreds of friends, or anything that has words.</summary>
public sealed class SecondTabSwitcher : Widget
{
    public const int Most = 10;
    private const int PerRow = 5;
    private const float TabWidth = 44, TabHeight = 32, Gap = 5, WordRoom = 26;

    private readonly List<Chip> tabs = [];
    private readonly List<Sprite> locks = [];
    private int disableStartIdx = -1;

    public SecondTabSwitcher()
    {
        (Width, Height) = (PerRow * (TabWidth + Gap) - Gap, 2 * TabHeight + Gap);
        Parts.Add(new Follows(Topic.Teams, Paint));
        for (int i = 0; i < Most; i++)
            AddTab(
                $"{i + 1}", TabWidth,
                new((i % PerRow - (PerRow - 1) / 2f) * (TabWidth + Gap), (0.5f - i / PerRow) * (TabHeight + Gap)));
    }

    /// <param name="words">The captions of the tabs, side by side.</param>
    public SecondTabSwitcher(IReadOnlyList<string> words)
    {
        float[] widths = [.. words.Select(static word => Math.Max(
            TabWidth, Pen.Measure(word, Lettering.Label).X + WordRoom))];
        (Width, Height) = (widths.Sum() + (words.Count - 1) * Gap, TabHeight);
        float left = Box.Left;
        for (int i = 0; i < words.Count; left += widths[i++] + Gap)
            AddTab(words[i], widths[i], new(left + widths[i] / 2, 0));
    }

    /// <summary>The rows of units that follow the selected tab.</summary>
    public List<ITeamStrip> Strips { get; } = [];

    /// <summary>Called with the tab that the player has chosen.</summary>
    public Action<int>? Chosen { get; set; }

    /// <summary>The number of tabs, where it depends on something else than teams. The others are hidden.</summary>
    public int Count
    {
        get;
        set
        {
            field = value;
            Paint();
        }
    } = Most;

    public int TabIdx { get; private set; }

    /// <summary>The selected tab; the first while that one cannot be used.</summary>
    public int GetTeamIdx => isEnableIdx(TabIdx) ? TabIdx : 0;

    public bool isEnableIdx(int idx) =>
        idx >= 0 && idx < Math.Min(Count, tabs.Count) && Strips.TrueForAll(strip => idx < strip.TeamCount)
            && (disableStartIdx < 0 || idx < disableStartIdx);

    /// <summary>Closes all tabs from the given one on; -1 for none.</summary>
    public void SetDisableStartIdx(int idx)
    {
        disableStartIdx = idx;
        Paint();
    }

    /// <summary>Acts like a press on a tab.</summary>
    public void SetTeamIdx(int idx)
    {
        if (isEnableIdx(idx) && idx != TabIdx && Strips.TrueForAll(static strip => strip.CanUseTeam))
        {
            Show(idx);
            Chosen?.Invoke(idx);
        }
        Paint();
    }

    /// <summary>Shows a tab of a page that has just opened: without a sound, and even when it is selected already.</summary>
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

    private void AddTab(string word, float width, Vector2 place)
    {
        int idx = tabs.Count;
        Chip tab = new()
        {
            Name = $"Tab_{idx}", Text = word, Width = width, Height = TabHeight, Position = place, Clicked = () => SetTeamIdx(idx),
        };
        Sprite busy = new()
        {
            Name = "busy", SpriteName = "icon.Lock", Color = Palette.Brass, Width = 16, Height = 16,
            Position = new Vector2(width / 2 - 8, 9),
        };
        tab.Children.Add(busy);
        locks.Add(busy);
        tabs.Add(tab);
        Children.Add(tab);
    }

    private void Paint()
    {
        for (int i = 0; i < tabs.Count; i++)
        {
            tabs[i].SetShown(i < Count);
            tabs[i].Enabled = isEnableIdx(i) && Strips.TrueForAll(static strip => strip.CanUseTeam);
            tabs[i].IsOn = i == TabIdx;
            locks[i].SetShown(Strips.Exists(strip => strip.IsBusy(i)));
        }
    }
}
