using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session.Data;

/// <summary>Which units may go on a journey, and which do it good.</summary>
public static class Expeditions
{
    private const int NoSkill = -1;

    extension(ExpeditionInfoObject journey)
    {
        public bool IsInTime() => journey.IsInTime(ClientData.ServerNow);

        /// <summary>The unit may go.</summary>
        public bool UnitIsMatchCondition(UnitObject? uo) =>
            uo is not null && journey.teamCondition?.UnitIsCandidate(uo.id) != false && uo.GetLv() >= journey.levelLowerBound;

        /// <summary>The unit brings some bonus.</summary>
        public bool UnitIsMatchBonus(UnitObject? uo)
        {
            if (uo?.Kind is not { } kind)
                return false;
            int levelBonuses = Math.Min(journey.bonusLvAvg?.Length ?? 0, journey.bonusLvIncreaseSuccess?.Length ?? 0);
            return journey.bonusLvAvg?.Take(levelBonuses).Any(level => uo.lv >= level) == true
                || (ClientData.instance.GetClassData(kind._class) is { } ownClass && journey.bonusClusterID.Holds(ownClass.cluster))
                || journey.bonusElement.Holds(kind.element)
                || journey.bonusCharaID.Holds(kind.id)
                || journey.bonusSkillID?.Any(skill => skill != NoSkill && uo.HasSkill(kind, skill)) == true;
        }
    }

    extension(TeamCondition condition)
    {
        public bool UnitIsMatchCondition(int unitID) => condition.UnitIsMatchCondition(ClientData.instance.GetUnit(unitID));

        /// <summary>The unit's rarity, where the condition is about that of single units.</summary>
        public bool UnitIsMatchCondition(UnitObject? uo)
        {
            if (uo?.Kind is not { } kind)
                return false;
            if (condition.type != "rare" || condition.specify <= 0)
                return true;
            return condition.mustEqual ? kind.rare == condition.specify : kind.rare <= condition.specify;
        }

        /// <summary>The unit helps to meet the condition, or at least does not break it.</summary>
        public bool UnitIsCandidate(int unitID)
        {
            UnitObject? unit = ClientData.instance.GetUnit(unitID);
            if (!condition.UnitIsMatchCondition(unit))
                return false;
            if (condition.IsAboutNumbers)
                return condition.type != "level" || condition.specify <= 0 || unit!.GetLv() <= condition.specify;
            return condition.has?.Any(wanted => condition.Matches(unit!, wanted.id)) == true;
        }

        /// <summary>The whole party meets the condition.</summary>
        public bool IsMatchCondition(List<int> unitIDList)
        {
            if (!condition.IsAboutNumbers)
                return condition.has is not null && Enumerable.Range(0, condition.has.Length).All(idx => condition.IsMatchHasIdx(unitIDList, idx));

            List<UnitObject> party = Party(unitIDList);
            List<int> values = [.. party.Select(unit => condition.type == "rare" ? unit.Kind?.rare ?? 0 : unit.GetLv())];
            int sum = values.Sum();
            if (condition.avg > 0)
                return (values.Count == 0 ? 0 : sum / values.Count) <= condition.avg;
            if (condition.specify > 0)
                return values.TrueForAll(value => condition is { type: "rare", mustEqual: true } ? value == condition.specify : value <= condition.specify);
            return condition.summary > 0 && sum <= condition.summary;
        }

        /// <summary>The party has enough of one of the things it must contain.</summary>
        public bool IsMatchHasIdx(List<int> unitIDList, int idx) =>
            condition.has?.ElementAtOrDefault(idx) is { } wanted
            && Party(unitIDList).Count(unit => condition.Matches(unit, wanted.id)) >= wanted.amount;

        private bool IsAboutNumbers => condition.type is "rare" or "level";

        private bool Matches(UnitObject unit, int wanted) => unit.Kind is { } kind && condition.type switch
        {
            "class" or "cluster" => kind.GetCluster() == wanted,
            "element" => kind.element == wanted,
            "race" => kind.race.Holds(wanted),
            "unit" => kind.id == wanted,
            _ => false,
        };
    }

    private static List<UnitObject> Party(List<int> ids) => [.. ids.Select(ClientData.instance.GetUnit).OfType<UnitObject>()];

    /// <summary>A skill that the unit always has, one in its slots that is in stock, or that of its weapon.</summary>
    private static bool HasSkill(this UnitObject unit, UnitDataObject kind, int skill)
    {
        if (kind.fixedSkill.Holds(skill))
            return true;
        if ((unit.skill1 == skill || unit.skill2 == skill || unit.skill3 == skill) && ClientData.instance.GetSkillNum(skill) >= 1)
            return true;
        return ClientData.instance.weaponSystem.GetEquipment(unit.weapon, unit.id)?.skill == skill;
    }
}
