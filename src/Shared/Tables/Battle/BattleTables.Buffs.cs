namespace Vellmarch.Shared.Tables.Battle;

public sealed partial class BattleTables
{
    /// <summary>All buffs that a skill can give, directly or through the skills that may replace it.</summary>
    public List<int> GetSkillProvideBuffIDList(Skill skill)
    {
        List<int> found = [];
        HashSet<int> visited = [];
        Collect(skill);
        return found;

        void Collect(Skill? from)
        {
            if (from is null || !visited.Add(from.id))
                return;
            if (from.IsSwitchSkill)
                CollectAll(from.sBuffIDs);
            else
                Add(from.sBuffIDs, from.canRemoveSBuffIDs);
            Add(BuffsOf(from), from.canRemoveBuffIDs);

            if (from.triggerSkill > 0)
                Collect(GetSkill(from.triggerSkill));
            CollectAll(from.triggerSkillArray);
        }

        void CollectAll(int[] others) => Array.ForEach(others, id => Collect(GetSkill(id)));

        void Add(int[] given, int[] removed) =>
            found.AddRange(given.Where(id => id >= 1 && !removed.Contains(id)).Except(found));
    }

    /// <summary>The buffs that a skill gives. Ground skills list a zone in their place, and the zone lists the buffs.</summary>
    public int[] BuffsOf(Skill skill) => !skill.IsBuffZone ? skill.buffIDs
        : skill.buffIDs is [var zone, ..] ? GetPlaceZoneBuff(zone)?.buffs ?? [] : [];
}
