using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>Everybody in the company, what they can do, and who comes along.</summary>
public sealed partial class UnitPage : SectionPage, ITeamStrip
{
    private const string UsualOrder = "Level";

    private UnitObject? chosen;

    public override string URL => "/unitpage/";

    public bool CanUseTeam => true;

    protected override string TitleCaption => "Place_units";

    private static UserDataObject? Account => ClientData.instance.userData;

    private static List<int> Team => Account?.GetTeamList(UserDataObject.Selected, true) ?? [];

    public override void OnOpen(string[] param)
    {
        if (sortingKey == "")
            sortingKey = UsualOrder;
        RefreshSortCap();
        chosen = ClientData.instance.GetUnit(chosen?.id ?? Team.FirstOrDefault()) ?? Account?.units?.FirstOrDefault();
        teamTabs.Show(Account?.teamCurrent ?? 0);
        base.OnOpen(param);
        BaseLobbyMode.instance?.TriggerTutorialEvent("OpenTeam_Group", "Tut/Team_Group");
    }

    // ---- The team

    public void RefreshCards(int team)
    {
        int leader = Team.FirstOrDefault();
        TeamCommits.Select(TeamKind.Main, team);
        // Nobody marches without a leader.
        if (Team.Count == 0)
            TeamCommits.Set(TeamKind.Main, team, TeamKind.Main[Account, team].Put(leader, 0).Team);
        ListUnits();
    }

    private void JoinOrLeave()
    {
        if (chosen is null)
            return;
        ButtonSFX.Ok();
        TeamArrangement team = TeamKind.Main[Account, UserDataObject.Selected];
        TeamCommits.Set(
            TeamKind.Main, UserDataObject.Selected, (Team.Contains(chosen.id) ? team.TakeOut(team.PlaceOf(chosen.id)) : team.Put(chosen.id, Team.Count)).Team);
        ListUnits();
    }

    // ---- The list

    private void ListUnits()
    {
        List<FilterComponent> hidden = filterComponent, shown = reverseFilterComponent;
        List<int> order = ClientData.instance.SortUnit(sortingKey, IsListed, ClientData.UnitSortType.PVE);
        if (listOrderIsAscending)
            order.Reverse();
        units.Records = [.. order.OrderByDescending(Team.Contains).Select(ClientData.instance.GetUnit).OfType<UnitObject>()];
        sort.Text = sortCap;
        sort.Icon = listOrderIsAscending ? "SortAscending" : "SortDescending";
        filter.Enamel = hidden.Count > 0 ? Enamel.Gold : Enamel.Teal;
        Choose(chosen);

        bool IsListed(int id) => ClientData.instance.GetUnit(id) is { Kind: { } kind } unit && FilterUtility.NeedShowFilter(hidden, shown, kind, unit);
    }

    private void Press(UnitObject unit)
    {
        ButtonSFX.Select();
        Choose(unit);
    }

    private void Choose(UnitObject? unit)
    {
        chosen = unit;
        units.Refresh();
        strip.Show(Team, unit?.id ?? -1);
        sheet.SetShown(unit is not null);
        if (unit is null)
            return;
        sheet.Show(unit);
        bool isIn = Team.Contains(unit.id);
        join.Caption = isIn ? "Team_leave" : "Team_join";
        join.Enabled = isIn ? Team.Count > 1 : Team.Count < TeamStrip.TeamSize;
    }

    private void ChooseOrder()
    {
        ButtonSFX.Open();
        UIFrameManager.GetOrAddPage<UISortingPage>()?.Setup(this, sortingKey, ListUnits);
        UIFrameManager.GoURL("/sortingpage/units");
    }

    private void ChooseFilter()
    {
        ButtonSFX.Open();
        FilterPanel.Open(filterComponent, (notShown, shown) =>
        {
            (filterComponent, reverseFilterComponent) = (notShown, shown);
            ListUnits();
        });
    }
}
