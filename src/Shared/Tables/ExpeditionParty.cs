using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Tables;

/// <summary>The data of a party member that journeys check.</summary>
/// <param name="Cluster">The cluster of the unit's class; -1 for none.</param>
/// <param name="Skills">All skills of the unit: its own, the learned ones, and that of its weapon.</param>
public sealed record ExpeditionMember(int ID, int Level, int Rare, int Element, int Cluster, int[] Race, IReadOnlyCollection<int> Skills);

public enum ExpeditionBonusKind
{
    Level = 0,
    Cluster = 1,
    Element = 2,
    Unit = 3,
    Skill = 4,
}

/// <param name="ID">The required level, or the id of the required unit, skill or the like.</param>
/// <param name="Seconds">Added to the time; below 0 makes it shorter.</param>
/// <param name="Success">In tenths of a percent.</param>
/// <param name="Great">Added to the chance that a success is a great one, in thousandths.</param>
public readonly record struct ExpeditionBonus(ExpeditionBonusKind Kind, int ID, int Seconds, int Success, int Great, bool IsEarned)
{
    /// <summary>Whether the bonus is an advantage; some are not.</summary>
    public bool IsGood => Success > 0 || (Success == 0 && Seconds <= 0);
}

/// <summary>The chances of a party on a journey. Client and server both use it, so that the page shows the real ones.</summary>
public static class ExpeditionParty
{
    private const int NoSkill = -1, Sure = 1000;

    extension(UserDataObject account)
    {
        /// <summary>A unit of the account as a party member; null for a kind that the world no longer has.</summary>
        public ExpeditionMember? MemberOf(UnitObject unit, WorldTables world)
        {
            if (world.Find<UnitDataObject>(unit.id) is not { } kind)
                return null;
            // Learned skills only help while some copies are left.
            IEnumerable<int> learned = unit.SkillIds.Where(skill => account.GetSkillCount(skill) != 0);
            List<WeaponObject>? carried = account.GetEquipments(unit.id);
            WeaponObject? weapon = carried?.Find(one => one.uuid == unit.weapon) ?? carried?.FirstOrDefault();
            return new ExpeditionMember(
                unit.id, world.UnitExperience.GetLevel(kind.curveExp, unit.exp, UnitObject.HighestLevel), kind.rare, kind.element,
                world.Find<ClassObject>(kind._class)?.cluster ?? -1, kind.race ?? [],
                [.. kind.fixedSkill ?? [], .. learned, weapon?.SkillWith(world.Find<JewelryDataObject>) ?? NoSkill]);
        }
    }

    extension(ExpeditionInfoObject journey)
    {
        /// <summary>Every bonus of the journey, and whether the party earns it.</summary>
        public List<ExpeditionBonus> BonusesFor(IReadOnlyCollection<ExpeditionMember> party)
        {
            int level = party.Count == 0 ? 0 : party.Sum(static member => member.Level) / party.Count;
            return
            [
                .. Each(ExpeditionBonusKind.Level, journey.bonusLvAvg, null, journey.bonusLvIncreaseSuccess, id => level >= id),
                .. Each(ExpeditionBonusKind.Cluster, journey.bonusClusterID, journey.bonusClusterReduceTime,
                    journey.bonusClusterIncreaseSuccess,
                    id => party.Any(member => member.Cluster == id)),
                .. Each(
                    ExpeditionBonusKind.Element, journey.bonusElement, journey.bonusElementReduceTime, journey.bonusElementIncreaseSuccess,
                    id => party.Any(member => member.Element == id)),
                .. Each(ExpeditionBonusKind.Unit, journey.bonusCharaID, journey.bonusCharaReduceTime, journey.bonusCharaIncreaseSuccess,
                    id => party.Any(member => member.ID == id)),
                .. Each(ExpeditionBonusKind.Skill, journey.bonusSkillID, journey.bonusSkillReduceTime, journey.bonusSkillIncreaseSuccess,
                    id => id != NoSkill && party.Any(member => member.Skills.Contains(id))),
            ];

            IEnumerable<ExpeditionBonus> Each(
                ExpeditionBonusKind kind, int[]? ids, int[]? seconds, int[]? success, Predicate<int> isEarned) =>
                (ids ?? []).Select((id, i) => new ExpeditionBonus(kind, id, seconds.At(i), success.At(i),
                    kind == ExpeditionBonusKind.Level ? journey.bonusLvIncreaseThresold.At(i) : 0, isEarned(id)));
        }

        /// <summary>In percent, with two decimals at most.</summary>
        public double SuccessRateFor(IReadOnlyCollection<ExpeditionMember> party)
        {
            double share = (double)journey.baseSuccessRate / Math.Max(1, journey.partyNumReq) * party.Count;
            int earned = journey.BonusesFor(party).Where(static bonus => bonus.IsEarned).Sum(static bonus => bonus.Success);
            return Math.Clamp(Math.Round((share + earned) / 10, 2, MidpointRounding.ToEven), 0, 100);
        }

        public int SecondsFor(IReadOnlyCollection<ExpeditionMember> party) => Math.Max(0,
            journey.expeditionTime + journey.BonusesFor(party).Where(static bonus => bonus.IsEarned).Sum(static bonus => bonus.Seconds));

        /// <summary>The chance that a success is a great one, in thousandths.</summary>
        public int GreatRateFor(IReadOnlyCollection<ExpeditionMember> party) => Math.Clamp(
            journey.bonusThreshold + journey.BonusesFor(party).Where(static bonus => bonus.IsEarned)
                .Sum(static bonus => bonus.Great), 0, Sure);

        public Goods RewardAt(int reward) =>
            Goods.Of(journey.rewardType![reward], journey.rewardID.At(reward), journey.rewardNum.At(reward));

        /// <summary>Whether only a great success can bring this reward.</summary>
        /// <param name="reward">Its place in the lists of rewards.</param>
        public bool IsForGreatSuccess(int reward) => journey.rewardLevel.At(reward) > 0;

        /// <summary>Whether every success brings this reward.</summary>
        public bool IsCertain(int reward) => !journey.IsForGreatSuccess(reward) && journey.rewardProb.At(reward) >= Sure;

        /// <summary>The chance that the party comes back with a reward, in percent.</summary>
        public double ChanceOf(int reward, IReadOnlyCollection<ExpeditionMember> party) =>
            journey.SuccessRateFor(party) * (journey.IsForGreatSuccess(reward) ? journey.GreatRateFor(party) : Sure) / Sure
                * Math.Min(Sure, journey.rewardProb.At(reward)) / Sure;
    }

    extension(TeamCondition condition)
    {
        public bool IsAboutNumbers => condition.type is "rare" or "level";

        /// <summary>Whether a member has the required rarity, if the condition is about each member.</summary>
        public bool Admits(ExpeditionMember member)
        {
            if (condition.type != "rare" || condition.specify <= 0)
                return true;
            return condition.mustEqual ? member.Rare == condition.specify : member.Rare <= condition.specify;
        }

        /// <summary>Whether the whole party meets the condition.</summary>
        public bool IsMetBy(IReadOnlyCollection<ExpeditionMember> party)
        {
            if (!condition.IsAboutNumbers)
                return condition.has is not null && Enumerable.Range(0, condition.has.Length)
                    .All(place => condition.HasEnough(party, place));

            int[] values = [.. party.Select(member => condition.type == "rare" ? member.Rare : member.Level)];
            int sum = values.Sum();
            if (condition.avg > 0)
                return (values.Length == 0 ? 0 : sum / values.Length) <= condition.avg;
            if (condition.specify > 0)
                return values.All(
                    value => condition is { type: "rare", mustEqual: true } ? value == condition.specify : value <= condition.specify);
            return condition.summary > 0 && sum <= condition.summary;
        }

        /// <summary>Whether the party has enough of one of the required kinds.</summary>
        public bool HasEnough(IReadOnlyCollection<ExpeditionMember> party, int place) =>
            condition.has?.ElementAtOrDefault(place) is { } wanted
                && party.Count(member => condition.Matches(member, wanted.id)) >= wanted.amount;

        public bool Matches(ExpeditionMember member, int wanted) => condition.type switch
        {
            "class" or "cluster" => member.Cluster == wanted,
            "element" => member.Element == wanted,
            "race" => member.Race.Contains(wanted),
            "unit" => member.ID == wanted,
            _ => false,
        };
    }
}
