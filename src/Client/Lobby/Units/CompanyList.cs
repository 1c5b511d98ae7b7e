namespace Vellmarch.Client.Lobby.Units;

/// <summary>
/// The list of the player's units, with the order and the filter that the player has chosen on that page. Members of the selected team
/// stand first.
/// </summary>
public sealed class CompanyList : Chooser<ShownUnit, UnitsCard>
{
    private const string UsualOrder = "Level", Kind = "units";

    private readonly UIFramePage page;

    /// <summary>The duties of the units, looked up once, since cells are filled again while the list scrolls.</summary>
    private readonly Dictionary<int, string> duties = [];

    /// <param name="page">The page that keeps order and filter.</param>
    /// <param name="frame">The upper and lower end of the list.</param>
    public CompanyList(UIFramePage page, SheetFrame frame, RecordCells cells, Func<Action, UnitsCard> make,
        Action<UnitsCard, ShownUnit, bool> fill) : base(frame, cells, make, fill)
    {
        (Name, this.page) = ("company", page);
        NameOf = static who => who.Name;
        List.Empty.Caption = "Units_none";
        Head.Order.Clicked = ChooseOrder;
        Head.Filter.Clicked = ChooseFilter;
    }

    /// <summary>Decides which units are listed.</summary>
    public Predicate<ShownUnit>? IsListed { get; set; }

    /// <summary>The kind of teams that the list is about.</summary>
    public TeamKind Teams { get; set; } = TeamKind.Quests;

    /// <summary>The ids of all listed units, in their order.</summary>
    public IReadOnlyList<int> Ids => [.. List.Records.Select(static who => who.Id)];

    /// <summary>The present duty of a unit, shown on a ribbon; "" for none.</summary>
    public string Duty(ShownUnit who) => duties.GetValueOrDefault(who.Id, "");

    private string DutyOf(ShownUnit who, TeamArrangement team, HashSet<int> holding)
    {
        UserDataObject account = ClientData.instance.userData!;
        return who.Unit is { expedition: true } ? Caption.Get("Duty_away")
            : team[0] == who.Id ? Caption.Get("Team_leads")
            : team.Front.Contains(who.Id) ? Caption.Get("Unit_inTeam")
            : holding.Contains(who.Id) ? Caption.Get("Duty_holds")
            : who.Front is not null ? Caption.Get("Duty_backs")
            : !Teams.SharesUnits && Teams.TeamsWith(account, who.Id) is [int other, ..] ? Caption.Get("Duty_elsewhere", $"{other + 1}")
            : "";
    }

    /// <summary>The ids of all units, in the order that the player has chosen on a page.</summary>
    /// <param name="first">The teams whose members stand first.</param>
    public static List<int> OrderOn(UIFramePage page, UnitSortType first) =>
        InOrderOf(page, UnitSorting.SortUnit(page.sortingKey, null, first));

    /// <summary>Reverses a sorted list if the player has chosen that direction on a page.</summary>
    /// <param name="sorted">The ids, sorted downward by values, or upward by any other key.</param>
    public static List<int> InOrderOf(UIFramePage page, List<int> sorted)
    {
        if (page.listOrderIsAscending != page.sortingKey is "Seniority" or "ID" or "UnitElem")
            sorted.Reverse();
        return sorted;
    }

    /// <summary>Lists the units from the account anew, and keeps the chosen ones.</summary>
    public void Reload()
    {
        if (page.sortingKey == "")
            page.sortingKey = UsualOrder;
        (string key, bool isAscending) = (page.sortingKey, page.listOrderIsAscending);
        (List<FilterComponent> hidden, List<FilterComponent> shown) = (page.filterComponent, page.reverseFilterComponent);
        (Head.Order.Text, Head.Order.Icon) = (PageSettings.CaptionOfSortKey(Kind, key), isAscending ? "SortAscending" : "SortDescending");
        Head.Filter.Enamel = hidden.Count > 0 ? Enamel.Gold : Enamel.Teal;

        UserDataObject? account = ClientData.instance.userData;
        Dictionary<int, ShownUnit> company = (account?.units ?? []).Select(ShownUnit.Of).OfType<ShownUnit>()
            .ToDictionary(static who => who.Id, who => who with { Teams = Teams });
        List<int> order = OrderOn(page, UnitSortType.None);
        TeamArrangement team = Teams[account, UserDataObject.Selected];
        HashSet<int> holding = Teams == TeamKind.Suppression ? account?.GetHoldingUnits() ?? [] : [];
        duties.Clear();
        foreach (ShownUnit who in company.Values)
            duties[who.Id] = DutyOf(who, team, holding);
        HashSet<int> chosen = [.. Chosen.Select(static who => who.Id)];
        Records =
        [
            .. team.Front.Concat(order.Except(team.Front)).Where(company.ContainsKey).Select(id => company[id]).Where(who =>
                IsListed?.Invoke(who) != false && FilterUtility.NeedShowFilter(hidden, shown, who.Kind, who.Unit!)),
        ];
        Choose(Records.Where(who => chosen.Contains(who.Id)));
    }

    private void ChooseOrder()
    {
        ButtonSFX.Open();
        UISortingPage.Open(page, Kind, Reload);
    }

    private void ChooseFilter() => FilterPanel.Open(page, Reload);
}
