using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>Checks which units may go on a journey, and which give it a bonus.</summary>
public static class Expeditions
{
    extension(ExpeditionInfoObject journey)
    {
        public bool IsInTime() => journey.IsInTime(ClientData.ServerNow);

        /// <summary>Whether the unit may go on the journey.</summary>
        public bool UnitIsMatchCondition(UnitObject? uo) =>
            uo is not null && journey.teamCondition?.UnitIsCandidate(uo.id) != false && uo.GetLv() >= journey.levelLowerBound;

        /// <summary>Whether the unit gives any bonus.</summary>
        public bool UnitIsMatchBonus(UnitObject? uo) =>
            uo?.AsMember() is { } member && journey.BonusesFor([member]).Exists(static bonus => bonus.IsEarned);
    }

    extension(TeamCondition condition)
    {
        public bool UnitIsMatchCondition(int unitID) => condition.UnitIsMatchCondition(ClientData.instance.GetUnit(unitID));

        /// <summary>Whether the unit has the required rarity, if the condition is about that of single units.</summary>
        public bool UnitIsMatchCondition(UnitObject? uo) => uo?.AsMember() is { } member && condition.Admits(member);

        /// <summary>Whether the unit helps to meet the condition, or at least does not break it.</summary>
        public bool UnitIsCandidate(int unitID)
        {
            if (ClientData.instance.GetUnit(unitID)?.AsMember() is not { } member || !condition.Admits(member))
                return false;
            if (condition.IsAboutNumbers)
                return condition.type != "level" || condition.specify <= 0 || member.Level <= condition.specify;
            return condition.has?.Any(wanted => condition.Matches(member, wanted.id)) == true;
        }

        /// <summary>Whether the whole party meets the condition.</summary>
        public bool IsMatchCondition(List<int> unitIDList) => condition.IsMetBy(PartyOf(unitIDList));

        /// <summary>Whether the party has enough of one of the required members.</summary>
        public bool IsMatchHasIdx(List<int> unitIDList, int idx) => condition.HasEnough(PartyOf(unitIDList), idx);
    }

    /// <summary>The units as party members; units that are not owned are left out.</summary>
    public static List<ExpeditionMember> PartyOf(IEnumerable<int> ids) =>
        [.. ids.Select(ClientData.instance.GetUnit).Select(static unit => unit?.AsMember()).OfType<ExpeditionMember>()];

    public static ExpeditionMember? AsMember(this UnitObject unit) => ClientData.instance.userData?.MemberOf(unit, ClientData.Tables.World);
}
