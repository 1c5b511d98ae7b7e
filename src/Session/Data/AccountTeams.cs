using Vellmarch.Shared.Account;

namespace Vellmarch.Session.Data;

/// <summary>Questions about the teams that go on quests. Whoever means others asks their <see cref="TeamKind"/>.</summary>
public static class AccountTeams
{
    extension(UserDataObject account)
    {
        /// <summary>A team by number; -1 for the selected one.</summary>
        public List<int>? GetTeamList(int index) => account.GetMainTeam(index, suppress: false);

        /// <summary>The leader of the selected team; a blank unit where it is not owned, null without a team.</summary>
        public UnitObject? GetLeader() => account.GetTeamList(UserDataObject.Selected) is [int leader, ..]
            ? account.GetUnitObjByID(leader) ?? new UnitObject { id = TeamArrangement.Nobody }
            : null;

        /// <summary>The kinds of teams that a unit has to leave before it can back somebody or go away, as a sum.</summary>
        public int IsInAnyTeam(int unitID) => Sum(kind => kind.TeamsWith(account, unitID).Count > 0);

        /// <summary>The kinds among them in which a team would be empty without the unit, as a sum.</summary>
        public int IsLastOneTeammate(int unitID) => Sum(kind => kind.Needs(account, unitID));
    }

    private static int Sum(Func<TeamKind, bool> isMeant) =>
        TeamKind.Quests.ClosedToSupporters.Where(isMeant).Sum(static kind => (int)kind.Type);
}
