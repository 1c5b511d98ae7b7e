namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/SkillLevelInfo.txt: the factors of one skill level, by the rarity of the skill.</summary>
public sealed class SkillLevelInfoObj
{
    public int Level { get; set; }

    /// <summary>Experience from this level to the next.</summary>
    public int[]? expType { get; set; }

    /// <summary>In thousandths, like <see cref="occurrence"/>.</summary>
    public int[]? power { get; set; }

    public int[]? occurrence { get; set; }

    public float GetPower(int rare) => FactorOf(power, rare);

    public float GetOccurrence(int rare) => FactorOf(occurrence, rare);

    private static float FactorOf(int[]? thousandths, int rare) =>
        thousandths is not null && rare >= 1 && rare <= thousandths.Length ? thousandths[rare - 1] / 1000f : 1;
}
