namespace Vellmarch.Battle.Rules;

/// <summary>A number that a unit keeps for a skill: turns until it is ready, or uses this turn.</summary>
public readonly record struct SkillCount(int skill_id, int Value);

/// <summary>The numbers of a unit's skills; only few skills have one.</summary>
public sealed class SkillCounts
{
    private readonly List<SkillCount> counts = [];

    /// <summary>All numbers, for the save.</summary>
    public IReadOnlyList<SkillCount> All => counts;

    public int this[int skill]
    {
        get
        {
            int place = Find(skill);
            return place < 0 ? 0 : counts[place].Value;
        }
        set
        {
            int place = Find(skill);
            if (place < 0)
                counts.Add(new SkillCount(skill, value));
            else
                counts[place] = new SkillCount(skill, value);
        }
    }

    public void Clear() => counts.Clear();

    /// <summary>Lowers every number by one, but not below 0.</summary>
    public void Tick()
    {
        for (int i = 0; i < counts.Count; i++)
            counts[i] = counts[i] with { Value = Math.Max(0, counts[i].Value - 1) };
    }

    private int Find(int skill)
    {
        for (int i = 0; i < counts.Count; i++)
        {
            if (counts[i].skill_id == skill)
                return i;
        }
        return -1;
    }
}
