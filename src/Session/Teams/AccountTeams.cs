using Vellmarch.Shared.Account;

namespace Vellmarch.Session;

/// <summary>Looks up teams for quests. For other teams, ask their <see cref="TeamKind"/>.</summary>
public static class AccountTeams
{
    extension(UserDataObject account)
    {
        /// <summary>A team by number; -1 for the selected one.</summary>
        public List<int>? GetTeamList(int index) => account.GetMainTeam(index, suppress: false);

        /// <summary>The team that others see, also at home: the selected one, or the first one as long as nobody is in that.</summary>
        public List<int>? GetTeamAtHome() =>
            account.GetTeamList(UserDataObject.Selected) is { Count: > 0 } selected ? selected : account.GetTeamList(0);

        /// <summary>The leader of the team that others see; a blank unit where it is not owned, null without a team.</summary>
        public UnitObject? GetLeader() => account.GetTeamAtHome() is [int leader, ..]
            ? account.GetUnitObjByID(leader) ?? new UnitObject { id = TeamArrangement.Nobody }
            : null;

        /// <summary>The kinds of teams that a unit must leave before it can support another or be dismissed, as a sum of bits.</summary>
        [FixedName]
        public int IsInAnyTeam(int unitID) => Sum(kind => kind.TeamsWith(account, unitID).Count > 0);

        /// <summary>The kinds of teams in which a team would be empty without the unit, as a sum of bits.</summary>
        [FixedName]
        public int IsLastOneTeammate(int unitID) => Sum(kind => kind.Needs(account, unitID));
    }

    private static int Sum(Func<TeamStore, bool> isMeant) =>
        TeamKind.Quests.LeftBySupporters.Where(isMeant).Sum(static kind => (int)kind.Type);
}
