namespace Vellmarch.Client.Lobby.Units;

/// <summary>
/// The list of the player's units, with the order and the filter that the player has chosen on that page. Members of the selected team
/// stand first, and in the list for a legion those of the others follow, one legion after the other.
/// </summary>
public sealed class CompanyList : Chooser<ShownUnit, UnitsCard>
{
    private const string UsualOrder = "Seniority", Kind = "units";

    private readonly ListOrder order;
    private readonly UnitFilter filter;

    /// <summary>The duties of the units, looked up once, since cells are filled again while the list scrolls.</summary>
    private readonly Dictionary<int, string> duties = [];

    /// <summary>Those who stand first, and the team that they were in when it was listed.</summary>
    private (TeamKind Kind, int Team, IReadOnlyList<int> Members)? first;

    /// <param name="page">The page that keeps order and filter.</param>
    /// <param name="frame">The upper and lower end of the list.</param>
    public CompanyList(UIFramePage page, SheetFrame frame, RecordCells cells, Func<Action, UnitsCard> make,
        Action<UnitsCard, ShownUnit, bool> fill) : base(frame, cells, make, fill)
    {
        Name = "company";
        (NameOf, IsSame) = (static who => who.Name, static (one, other) => one.Id == other.Id);
        List.Empty.Caption = "Units_none";
        order = new ListOrder(page, Head.Order, Kind, UsualOrder, Reload);
        filter = new UnitFilter(page, Head.Filter, Reload);
    }

    /// <summary>Decides which units are listed.</summary>
    public Predicate<ShownUnit>? IsListed { get; set; }

    /// <summary>Called with the word of the order before the units are listed.</summary>
    public Action<string>? Sorting { get; set; }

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
            : Teams.AreOutTogether && Teams.TeamsWith(account, who.Id) is [int other, ..]
                ? Caption.Get(Teams == TeamKind.Legion ? "Duty_legion" : "Duty_elsewhere", $"{other + 1}")
            : Teams.EndsPairs && who.Unit is { vanguard: >= 0 } ? Caption.Get("Duty_backs")
            : "";
    }

    /// <summary>
    /// Lists the units from the account anew, and keeps the chosen ones. Where the player reads the list, nobody changes places with those
    /// who join the team or leave it.
    /// </summary>
    public void Reload()
    {
        order.Show();
        filter.Show();
        Sorting?.Invoke(order.Key);
        UserDataObject? account = ClientData.instance.userData;
        Dictionary<int, ShownUnit> company = (account?.units ?? []).Select(ShownUnit.Of).OfType<ShownUnit>()
            .ToDictionary(static who => who.Id, who => who with { Teams = Teams });
        IEnumerable<int> sorted = order.Turn(UnitSorting.SortUnit(order.Key, null, UnitSortType.None));
        if (Teams == TeamKind.Legion)
            sorted = sorted.OrderBy(UnitSorting.LegionOrder);
        TeamArrangement team = Teams[account, UserDataObject.Selected];
        int number = account is null ? 0 : Teams.Read(account).Current;
        // Whoever has just been promoted stands where they stood.
        if (!List.IsInPlace || first?.Kind != Teams || first?.Team != number || !first.Value.Members.All(company.ContainsKey))
            first = (Teams, number, team.Front);
        IReadOnlyList<int> members = first!.Value.Members;
        HashSet<int> holding = Teams == TeamKind.Suppression ? account?.GetHoldingUnits() ?? [] : [];
        duties.Clear();
        foreach (ShownUnit who in company.Values)
            duties[who.Id] = DutyOf(who, team, holding);
        Records =
        [
            .. members.Concat(sorted.Except(members)).Where(company.ContainsKey).Select(id => company[id]).Where(who =>
                IsListed?.Invoke(who) != false && filter.Lists(who.Unit!)),
        ];
        Changed?.Invoke();
    }
}
