using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>What a companion takes along into another kind. The server goes by it, and the question before it names the rest.</summary>
public static class Promotion
{
    private const int SkillPlaces = 3;

    /// <summary>
    /// The skills of the new kind, and then those that were taught, as far as it can learn them and has a place for them. What belonged to
    /// the former kind stays behind.
    /// </summary>
    public static int[] SkillsAfter(UnitObject unit, UnitDataObject before, UnitDataObject after, Func<int, bool> canLearn)
    {
        int[] always = after.fixedSkill ?? [];
        IEnumerable<int> taught = unit.SkillIds.Except([.. before.fixedSkill ?? [], .. always])
            .Where(skill => skill > 0 && canLearn(skill));
        return [.. always, .. taught.TakeLast(SkillPlaces - always.Length)];
    }
}
