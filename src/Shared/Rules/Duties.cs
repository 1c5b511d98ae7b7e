using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Rules;

/// <summary>What keeps a companion from going elsewhere.</summary>
[Flags]
public enum Duty
{
    None = 0,

    /// <summary>On an errand.</summary>
    Away = 1,

    /// <summary>In a legion that is at war.</summary>
    AtWar = 2,

    /// <summary>In a team that holds an area, in front or as a supporter.</summary>
    Holds = 4,

    /// <summary>In the front row of any other team.</summary>
    InTeam = 8,

    /// <summary>The only one in the front row of such a team.</summary>
    Alone = 16,

    Commands = 32,

    /// <summary>Supports somebody on quests, in the arena or for the guild.</summary>
    Supports = 64,
}

/// <summary>Whether a companion is free. Pages ask here before they offer something, and the server before it allows it.</summary>
public static class Duties
{
    extension(UserDataObject account)
    {
        public Duty DutiesOf(int unit)
        {
            UnitObject? own = account.GetUnitObjByID(unit);
            int legion = account.GetLegionIndexWithUnit(unit);
            List<TeamStore> companies = [.. TeamStore.Stores.Where(static kind => kind.Rules.Posts == 0 && kind != TeamStore.Suppression)];
            return If(own?.expedition == true, Duty.Away)
                | If(account.GetCorpsOfLegion(legion)?.isWar == true, Duty.AtWar)
                | If(legion >= 0, Duty.Commands)
                | If(account.HoldingTeams().Any(team => TeamStore.Suppression[account, team].Members.Contains(unit)), Duty.Holds)
                | If(companies.Exists(kind => kind.TeamsWith(account, unit).Count > 0), Duty.InTeam)
                | If(companies.Exists(kind => kind.Needs(account, unit)), Duty.Alone)
                | If(own?.vanguard >= 0 || companies.Exists(kind => kind.TeamsBehind(account, unit).Count > 0), Duty.Supports);
        }

        /// <summary>The numbers of the teams that hold a stage of any area.</summary>
        public IEnumerable<int> HoldingTeams() =>
            (account.suppressComplete ?? []).Values.SelectMany(static stages => stages.Skip(1)).Where(static team => team >= 0);
    }

    private static Duty If(bool isSo, Duty duty) => isSo ? duty : Duty.None;
}
