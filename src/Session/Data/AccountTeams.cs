using Vellmarch.Shared.Account;

namespace Vellmarch.Session.Data;

/// <summary>The teams of the company that is on its way to a stage. Pages of teams ask a <see cref="TeamKind"/> instead.</summary>
public static class AccountTeams
{
    /// <summary>The company goes to hold an area down, for which it has other teams. At home it is false.</summary>
    public static bool IsSuppress { get; set; }

    private static TeamKind Kind => IsSuppress ? TeamKind.Suppression : TeamKind.Quests;

    extension(UserDataObject account)
    {
        /// <summary>A team by number; -1 for the selected one.</summary>
        /// <param name="isMine">False for another player's account: its teams for quests are meant.</param>
        public List<int>? GetTeamList(int index, bool isMine) => account.GetMainTeam(index, isMine && IsSuppress);

        /// <summary>Who stands behind the members of a team.</summary>
        public List<int>? GetSubTeamList(int index) => account.GetMainSubTeam(index, IsSuppress);

        /// <summary>The leader of the selected team; a blank unit where it is not owned, null without a team.</summary>
        public UnitObject? GetLeader(bool isMine) => account.GetTeamList(UserDataObject.Selected, isMine) is [var leader, ..]
            ? account.GetUnitObjByID(leader) ?? new UnitObject { id = TeamArrangement.Nobody }
            : null;

        /// <summary>The kinds of teams that a unit has to leave before it can back somebody or go away, as a sum.</summary>
        public int IsInAnyTeam(int unitID) => Sum(kind => kind.TeamsWith(account, unitID).Count > 0);

        /// <summary>The kinds among them in which a team would be empty without the unit, as a sum.</summary>
        public int IsLastOneTeammate(int unitID) => Sum(kind => kind.Needs(account, unitID));
    }

    private static int Sum(Func<TeamKind, bool> isMeant) => Kind.ClosedToSupporters.Where(isMeant).Sum(static kind => (int)kind.Type);
}
