namespace Vellmarch.Shared;

/// <summary>How a unit's values grow from level 1 to their final value at level 90.</summary>
public static class UnitNumericalData
{
    private const int KneeLevel = 60;
    private const int FinalLevel = 90;

    public enum TalentType
    {
        TYPE_A = 0,
        TYPE_B = 1,
        TYPE_C = 2,
    }

    public static float getValueFromType(int finalValue, TalentType type, int level)
    {
        if (type is < TalentType.TYPE_A or > TalentType.TYPE_C)
            return 0;
        (float first, float knee) = type switch
        {
            TalentType.TYPE_A => (0.15f, 0.6f),
            TalentType.TYPE_B => (0.25f, 0.7f),
            _ => (0.4f, 0.8f),
        };
        float final = finalValue;
        float atStart = final * first;
        float atKnee = final * knee;
        return level <= KneeLevel
            ? atStart + (atKnee - atStart) * level / KneeLevel
            : atKnee + (final - atKnee) * (level - KneeLevel) / (FinalLevel - KneeLevel);
    }

    /// <summary>The value of a stat at a level, as the game shows and uses it.</summary>
    public static int GetValue(int finalValue, int type, int level) => (int)getValueFromType(finalValue, (TalentType)type, level);
}
