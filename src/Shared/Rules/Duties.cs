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

/// <summary>Why companions cannot do what the player has in mind for them.</summary>
/// <param name="Word">The key of the caption that says so. It has a blank for a name; that for several of them ends with "_many".</param>
/// <param name="Units">Whom it concerns.</param>
public sealed record Hindrance(string Word, params IReadOnlyList<int> Units)
{
    /// <summary>The reason as the player reads it.</summary>
    /// <param name="caption">Returns the caption with a key.</param>
    public string InWords(Func<string, string> caption, Func<int, string> nameOf) =>
        Blanks.Fill(caption(Units.Count > 1 ? $"{Word}_many" : Word), string.Join(", ", Units.Select(nameOf)));
}

/// <summary>
/// Whether companions are free, and companies can go. Pages ask here before they offer something, and the server before it allows it.
/// </summary>
public static class Duties
{
    /// <summary>The captions for duties, the most lasting first.</summary>
    private static readonly (Duty Duty, string Word)[] Words =
    [
        (Duty.Away, "error_UnitIsAway"), (Duty.AtWar, "error_LegionAtWar"), (Duty.Holds, "error_dismiss_unit_is_in_suppress"),
        (Duty.Alone, "error_LastInTeam"), (Duty.InTeam | Duty.Commands | Duty.Supports, "error_UnitIsBusy"),
    ];

    extension(UserDataObject account)
    {
        public Duty DutiesOf(int unit)
        {
            UnitObject? own = account.GetUnitObjByID(unit);
            int legion = account.GetLegionIndexWithUnit(unit);
            TeamStore[] seen = [.. TeamStore.AtHome.Where(kind => kind.IsSeen(account))];
            return If(own?.expedition == true, Duty.Away)
                | If(account.GetCorpsOfLegion(legion)?.isWar == true, Duty.AtWar)
                | If(legion >= 0, Duty.Commands)
                | If(account.HoldingTeams().Any(team => TeamStore.Suppression[account, team].Members.Contains(unit)), Duty.Holds)
                | If(seen.Any(kind => kind.TeamsWith(account, unit).Count > 0), Duty.InTeam)
                | If(seen.Any(kind => kind.Needs(account, unit)), Duty.Alone)
                | If(own?.vanguard >= 0 || seen.Any(kind => kind.TeamsBehind(account, unit).Count > 0), Duty.Supports);
        }

        /// <summary>Why a companion isn't free, because of some duties; null if they have none of them.</summary>
        public Hindrance? WhyNotFree(int unit, Duty from)
        {
            Duty has = account.DutiesOf(unit) & from;
            return has == Duty.None ? null : new(Array.Find(Words, one => (has & one.Duty) != 0).Word, unit);
        }

        /// <summary>Why a company cannot set out; null if it can. Whoever has no place on the field keeps nobody at home.</summary>
        /// <param name="places">The places for the company on the field.</param>
        public Hindrance? WhyNotSetOut(IEnumerable<int> company, int places = UserDataObject.TeamPlaces)
        {
            int[] away = [.. company.Take(places).Where(unit => account.GetUnitObjByID(unit)?.expedition == true)];
            return away.Length == 0 ? null : new("error_CompanyIsAway", away);
        }

        /// <summary>Why the selected company on watch cannot take a stage; null if it can. Nobody holds two of them.</summary>
        public Hindrance? WhyNotHold(int area, int stage)
        {
            List<int>? holders = account.suppressComplete?.GetValueOrDefault(UserDataObject.Key(area));
            if (stage < holders?.Count && holders[stage] >= 0)
                return new("suppress_Quest_BeingSuppressed");
            int[] busy = [.. account.HoldingTeams()];
            if (busy.Contains(account.suppressTeamCurrent))
                return new("suppress_TeamSuppressedOtherQuest");
            IEnumerable<int> watchers = busy.SelectMany(team => TeamStore.Suppression[account, team].Members);
            int[] members = [.. TeamStore.Suppression[account, UserDataObject.Selected].Members.Intersect(watchers)];
            return members.Length == 0 ? null : new("suppress_TeamHaveSuppressedUnit", members);
        }

        /// <summary>The numbers of the teams that hold a stage of any area.</summary>
        public IEnumerable<int> HoldingTeams() =>
            (account.suppressComplete ?? []).Values.SelectMany(static stages => stages.Skip(1)).Where(static team => team >= 0);
    }

    private static Duty If(bool isSo, Duty duty) => isSo ? duty : Duty.None;
}
