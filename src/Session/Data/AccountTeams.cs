using Vellmarch.Shared.Account;
using TeamType = Vellmarch.Shared.Account.UserDataObject.TeamType;

namespace Vellmarch.Session.Data;

/// <summary>The player's main teams, or those that hold areas down while the pages of teams are about them.</summary>
public static class AccountTeams
{
    private const int NoUnit = -1;

    /// <summary>The pages of teams are about holding areas down.</summary>
    public static bool IsSuppress
    {
        get;
        set
        {
            bool isOther = field != value;
            field = value;
            if (isOther)
                Topics.Tell(Topic.Teams);
        }
    }

    extension(UnitObject unit)
    {
        /// <summary>Who stands behind it; -1 for nobody.</summary>
        public int SupporterID => IsSuppress ? unit.suppressDefender : unit.defender;

        /// <summary>Whom it stands behind; -1 for nobody.</summary>
        public int FrontID => IsSuppress ? unit.suppressVanguard : unit.vanguard;
    }

    extension(UserDataObject account)
    {
        /// <summary>A team by number; -1 for the selected one.</summary>
        /// <param name="isMine">False for an account that is not edited here: its main teams are meant.</param>
        public List<int>? GetTeamList(int index, bool isMine) => account.GetMainTeam(index, isMine && IsSuppress);

        /// <summary>Who stands behind the members of a team.</summary>
        public List<int>? GetSubTeamList(int index) => account.GetMainSubTeam(index, IsSuppress);

        /// <summary>The leader of the selected team; a blank unit where it is not owned, null without a team.</summary>
        public UnitObject? GetLeader(bool isMine) => account.GetTeamList(UserDataObject.Selected, isMine) is [var leader, ..]
            ? account.GetUnitObjByID(leader) ?? new UnitObject { id = NoUnit }
            : null;

        /// <summary>The modes in whose teams a unit is.</summary>
        public int IsInAnyTeam(int unitID) => account.Modes(map => UserDataObject.IsTeammate(map, unitID));

        /// <summary>The modes in which some team would be empty without a unit.</summary>
        public int IsLastOneTeammate(int unitID) => account.Modes(map => UserDataObject.IsLastOneInTeam(map, unitID));

        private int Modes(Predicate<Dictionary<string, List<int>?>?> matches)
        {
            if (IsSuppress)
                return matches(account.suppressTeam) ? (int)TeamType.suppress : 0;
            return Bit(TeamType.Team, account.team) | Bit(TeamType.KnightGVE, account.knightGVETeam)
                | Bit(TeamType.AreanaPVP, account.arenaPVPTeam) | Bit(TeamType.AreanaPVPDefend, account.arenaPVPDefendTeam);

            int Bit(TeamType mode, Dictionary<string, List<int>?>? map) => matches(map) ? (int)mode : 0;
        }
    }
}
