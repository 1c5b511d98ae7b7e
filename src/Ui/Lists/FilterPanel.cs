namespace Vellmarch.Ui.Lists;

/// <summary>
/// Chooses which units a list shows: a row of values for each kind, with one more that switches them all. What is on is shown.
/// </summary>
public sealed class FilterPanel : LobbyPanel
{
    private const float GroupWidth = 970, ChipWidth = 97;

    private BaseUITable<FilterTypeObject> groups = null!;
    private List<FilterComponent> hidden = [];
    private ScrollList view = null!;
    private FilterCallback? callback;

    public override string URL => "/filterpanel/";

    /// <param name="notShowComp">The values that are switched off.</param>
    /// <param name="showComp">The offered values that are left on.</param>
    public delegate void FilterCallback(List<FilterComponent> notShowComp, List<FilterComponent> showComp);

    /// <param name="comp">The values that are switched off now.</param>
    /// <param name="openTypeList">The kinds to choose from; by default those of every list of units.</param>
    public static void Open(List<FilterComponent> comp, FilterCallback cb, IReadOnlyList<FilterUtility.TypeUnit>? openTypeList = null) =>
        UIFrameManager.GetOrAddPage<FilterPanel>()?.Setup(comp, cb, openTypeList);

    /// <summary>Lets the player choose what the list of a page shows.</summary>
    /// <param name="changed">Called after a choice, to fill the list again.</param>
    public static void Open(UIFramePage page, Action changed, IReadOnlyList<FilterUtility.TypeUnit>? openTypeList = null)
    {
        Open(
            page.filterComponent, (hidden, shown) =>
            {
                (page.filterComponent, page.reverseFilterComponent) = (hidden, shown);
                changed();
            },
            openTypeList);
    }

    public void Setup(List<FilterComponent> comp, FilterCallback cb, IReadOnlyList<FilterUtility.TypeUnit>? openTypeList = null)
    {
        (callback, hidden) = (cb, comp);
        groups.ShowList(openTypeList ?? FilterUtility.UsualTypes, (_, type, group) => group.Setup(type, comp, GroupWidth, ChipWidth));
        view.View.ResetPosition();
        UIFrameManager.GoURL(URL);
    }

    /// <summary>Switches all values on.</summary>
    public void NoFilter() => SwitchAll(true);

    /// <summary>Switches all values off.</summary>
    public void FilterAll() => SwitchAll(false);

    public void Ok()
    {
        ILookup<bool, FilterComponent> chosen = groups.Shown
            .SelectMany(static group => group.Values).ToLookup(static value => value.IsOn, static value => value.Value);
        IEnumerable<FilterComponent> notOffered = hidden.Where(value => groups.Shown.All(group => group.Type != value.type));
        Close();
        callback?.Invoke([.. notOffered, .. chosen[false]], [.. chosen[true]]);
    }

    protected override Panel BuildWindow() => new LacquerPanel
    {
        Name = "filter", Width = GroupWidth + 70, Height = 590,
        Children =
        {
            new Label
            {
                Name = "title", Caption = "Filter", Style = Lettering.PageTitle.At(30), Pivot = Pivot.Left,
                Position = new Vector2(-GroupWidth / 2, 256),
            },
            new Label
            {
                Name = "hint", Caption = "Filter_hint", Style = Lettering.Label.In(Palette.Mist), Pivot = Pivot.Right,
                Position = new Vector2(GroupWidth / 2, 254),
            },
            (view = new ScrollList
            {
                Width = GroupWidth + 19, Height = 424, Ground = Palette.Petrol, Position = new Vector2(9.5f, 12),
                Items = { (groups = new(static () => new FilterTypeObject()) { Gap = new Vector2(0, 18) }) },
            }),
            FootButton<TealButton>("show all", "Filter_all", -GroupWidth / 2 + 85, NoFilter),
            FootButton<TealButton>("hide all", "Filter_none", -GroupWidth / 2 + 267, FilterAll),
            FootButton<PaperButton>("cancel", "Cancel", GroupWidth / 2 - 267, Cancel),
            FootButton<GoldButton>("ok", "Confirm", GroupWidth / 2 - 85, Ok),
        },
    };

    private static T FootButton<T>(string name, string caption, float x, Action clicked) where T : EnamelButton, new() =>
        new() { Name = name, Caption = caption, Width = 170, Height = 54, Position = new Vector2(x, -248), Clicked = clicked };

    private void SwitchAll(bool on)
    {
        foreach (FilterTypeObject group in groups.Shown)
            group.SwitchAll(on);
    }
}

/// <summary>The values of one kind.</summary>
public sealed class FilterTypeObject : ChipGroup
{
    private readonly AllChip filterAllBtn;
    private readonly List<Chip> filterBtn = [];
    private List<int> values = [];

    public FilterTypeObject() => filterAllBtn = new AllChip(filterBtn);

    public FilterUtility.TypeUnit Type { get; private set; }

    public IEnumerable<(FilterComponent Value, bool IsOn)> Values =>
        values.Select((value, i) => (new FilterComponent(Type, value), filterBtn[i].IsOn));

    /// <param name="hidden">The values of all kinds that are switched off.</param>
    public void Setup(FilterUtility.TypeUnit type, List<FilterComponent> hidden, float width, float chipWidth)
    {
        (Type, values) = (type, FilterUtility.GetValues(type));
        Name = type.ToString();
        Text = FilterUtility.GetFilterTypeStr(type);
        while (filterBtn.Count < values.Count)
            filterBtn.Add(new Chip { Group = 0, Clicked = filterAllBtn.Check });
        for (int i = 0; i < filterBtn.Count; i++)
        {
            filterBtn[i].SetShown(i < values.Count);
            if (i >= values.Count)
                continue;
            filterBtn[i].Name = $"{type} {values[i]}";
            filterBtn[i].Text = FilterUtility.GetFilterValueStr(type, values[i]);
            filterBtn[i].IsOn = !FilterUtility.IsButtonFilter(type, values[i], hidden);
        }
        filterAllBtn.Check();
        LayOut([filterAllBtn, .. filterBtn], chipWidth, width);
    }

    public void SwitchAll(bool on) => filterAllBtn.Switch(on);
}
