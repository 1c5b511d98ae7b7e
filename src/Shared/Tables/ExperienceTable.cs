namespace Vellmarch.Shared.Tables;

/// <summary>
/// The experience that levels require, one column for each curve or rarity. Beyond the last row each level requires as much as the last
/// one.
/// </summary>
public sealed class ExperienceTable
{
    private const int MostLevels = 100;

    /// <summary>The total experience for each level, by column, then level.</summary>
    private readonly int[][] totals;

    /// <param name="steps">For each level from 1 on: the experience to the next level, by column.</param>
    public ExperienceTable(IReadOnlyList<int[]?> steps)
    {
        int columns = steps.Count == 0 ? 0 : steps.Max(row => row?.Length ?? 0);
        totals = new int[columns][];
        for (int column = 0; column < columns; column++)
        {
            int[] total = totals[column] = new int[MostLevels + 1];
            for (int level = 2; level <= MostLevels; level++)
                total[level] = total[level - 1] + steps[Math.Min(level - 2, steps.Count - 1)].At(column);
        }
    }

    public static ExperienceTable OfUnits(IEnumerable<LevelInfoObject> rows) => new([.. rows.Select(row => row.expType)]);

    public static ExperienceTable OfSkills(IEnumerable<SkillLevelInfoObj> rows) => new([.. rows.Select(row => row.expType)]);

    /// <summary>The experience at which a level begins.</summary>
    public int GetLevelExp(int column, int level) =>
        column >= 0 && column < totals.Length ? totals[column][Math.Clamp(level, 0, MostLevels)] : 0;

    /// <summary>The highest level, up to a cap, that the experience reaches; 0 for negative experience.</summary>
    public int GetLevel(int column, int exp, int cap)
    {
        int level = 0;
        while (level < cap && exp >= GetLevelExp(column, level + 1))
            level++;
        return level;
    }
}
