using TeamType = Vellmarch.Shared.Account.UserDataObject.TeamType;

namespace Vellmarch.Tests.Session;

public sealed class AccountTeamTests : DataTest
{
    private const int Figure = 12, Friend = 2000, Stranger = 2001;

    private readonly UserDataObject account = new() { units = [new() { id = Figure }, new() { id = Friend }] };

    [Fact]
    public void The_selected_team_has_the_leader_whom_others_see()
    {
        (account.team, account.teamCurrent) = (new() { ["t0"] = [Figure], ["t1"] = [Friend, Figure] }, 1);
        (account.suppressTeam, account.suppressTeamCurrent) = (new() { ["t2"] = [Figure] }, 2);
        Assert.Equal([Friend, Figure], account.GetTeamList(UserDataObject.Selected)!);
        Assert.Equal(Friend, account.GetLeader()!.id);
        Assert.Equal(Figure, TeamKind.Suppression[account, UserDataObject.Selected][0]);
    }

    [Fact]
    public void A_team_that_is_missing_is_made_so_that_it_can_be_changed()
    {
        account.arenaPVPTeam = new() { ["t0"] = [Figure] };
        Assert.Same(account.GetArenaTeamList(5), account.arenaPVPTeam["t5"]);
    }

    [Fact]
    public void Without_any_teams_of_a_guild_there_is_an_empty_list_that_is_not_kept()
    {
        Assert.Empty(account.GetKnightGVGTeamList(0)!);
        Assert.Null(account.knightGVGTeam);
        account.knightGVGTeam = [];
        Assert.Null(account.GetKnightGVGTeamList(0));
    }

    [Fact]
    public void The_teams_for_the_cellar_are_listed_together_and_only_an_owned_unit_leads_them()
    {
        account.knightGVETeam = new() { ["kt0"] = [Stranger, Figure], ["kt1"] = [Figure], ["kt2"] = [] };
        Assert.Equal([Stranger, Figure, Figure], account.GetKnightGVETeamAllList());
        Assert.Null(account.GetGvELeader());
    }

    [Fact]
    public void A_unit_is_bound_by_the_kinds_of_teams_that_it_is_in_or_alone_in()
    {
        account.team = new() { ["t0"] = [], ["t1"] = [Friend, Figure] };
        account.arenaPVPTeam = new() { ["t0"] = [Figure] };
        account.arenaPVPDefendTeam = new() { ["t0"] = [Friend, Stranger] };
        Assert.Equal(TeamType.Team | TeamType.AreanaPVPDefend, (TeamType)account.IsInAnyTeam(Friend));
        Assert.Equal(TeamType.AreanaPVP, (TeamType)account.IsLastOneTeammate(Figure));
    }

    [Fact]
    public void A_legion_has_a_commander_and_then_an_adviser()
    {
        account.legionTeam = new() { ["t3"] = [Figure, Friend] };
        Assert.Equal(Friend, account.GetLegionTeamAdviserID(3));
        Assert.Equal(3, account.GetLegionIndexWithUnit(Friend));
        Assert.Equal(-1, account.GetLegionIndexWithUnit(Stranger));
    }

    [Fact]
    public void The_players_figure_goes_where_nobody_is()
    {
        account.team = new() { ["t0"] = [], ["t1"] = [Friend, Figure] };
        UserDataObject.CorrectTeamData(account);
        Assert.Equal([Figure], account.team["t0"]!);
        Assert.Equal([Friend, Figure], account.team["t1"]!);
    }
}
