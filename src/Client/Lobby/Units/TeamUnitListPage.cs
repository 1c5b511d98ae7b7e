namespace Vellmarch.Client.Lobby.Units;

/// <summary>All units of the company with their abilities, and the keys to all pages about them.</summary>
public sealed partial class TeamUnitListPage : SectionPage
{
    private const string Teams = "teammate";

    public override string URL => "/teampage/";

    protected override string Outlook => "companions";

    protected override string Lesson => "OpenTeam_Group";

    protected override string TitleCaption => "Place_units";

    public TeamUnitListPage() => Parts.Add(new Follows(Topic.Account | Topic.Teams, () => units?.List.InPlace(Reload)));

    /// <summary>Adds the pages about the company to the router, without those about a single unit.</summary>
    public static void AddTo(UIFrameManager router)
    {
        router.Add(new TeamUnitListPage());
        router.Add(new EditTeamPage());
        router.Add(new SelectListPage());
    }

    public override void OnOpen(string[] param)
    {
        units.Head.Search.Value = "";
        if (units.Current is null)
            units.Choose(units.Records.Take(1));
        base.OnOpen(param);
        if (param.ElementAtOrDefault(2) == Teams)
            OpenTeams();
    }

    /// <summary>
    /// Lists the units anew. Who stands in the place of a chosen unit that is gone, such as its successor, is chosen then.
    /// </summary>
    private void Reload()
    {
        int place = units.Current is { } chosen ? units.Records.TakeWhile(who => who != chosen).Count() : 0;
        units.List.Cells = ClientData.instance.userData?.units?.Count <= MostLarge ? large : usual;
        units.Reload();
        if (units.Current is null && units.List.Records.Count > 0)
            units.Choose(units.Records.Skip(Math.Min(place, units.Records.Count - 1)).Take(1));
    }

    private void ShowChoice()
    {
        ShownUnit? who = units.Current;
        sheet.SetShown(who is not null);
        if (who?.Unit is not { } unit)
            return;
        sheet.Show(unit);
        join.Show(who);
    }

    private void ShowDetails()
    {
        if (units.Current is not { } who)
            return;
        UnitDetailPage.Open(who, units.Ids);
    }

    private static void OpenTeams() => EditTeamPage.Open(TeamKind.Quests);

    private static void Open(Purpose purpose) => SelectListPage.Open(purpose);
}
