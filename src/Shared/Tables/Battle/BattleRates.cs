namespace Vellmarch.Shared.Tables.Battle;

/// <summary>The factors for advantages in an attack, with the values that StaticData/BattleRate.txt may change.</summary>
public sealed class BattleRates
{
    public BattleRates(IReadOnlyDictionary<string, int>? table = null)
    {
        ClassesBonusRatio = Percent("classBonus", 150);
        ClassesPenaltyRatio = Percent("classPenalty", 100);
        LegionClassesBonusRatio = Percent("legionClassBonus", 130);
        LegionClassesPenaltyRatio = Percent("legionClassPenalty", 100);
        ElementBonusRatio = Percent("elemBonus", 150);
        ElementPenaltyRatio = Percent("elemPenalty", 80);
        TerrainBonusRatio = Percent("heightBonus", 150);
        TerrainPenaltyRatio = Percent("heightPenalty", 100);
        NeutralRatio = Percent("neutralBonus", 100);
        CastBonusRatio = Percent("castBonus", 125);
        CastPenaltyRatio = Percent("castPenalty", 80);
        CriticalRatio = Percent("criticalRatio", 200);
        CriticalReduceFactor = Percent("CriticalReduceFactor", 30);
        LegionCorpsAttackRatio = Value("legionCorpsAttackRatio", 100);
        LegionCorpsDefenceRatio = Value("legionCorpsDefenceRatio", 100);
        LegionCorpsBuffRatio = Value("legionCorpsBuffRatio", 200);
        LegionCorpsAttackCutSceneProbability = Value("LegionCorpsAttackCutSceneProbability", 500);
        LegionCorpsAttackCutSceneMorale = Value("LegionCorpsAttackCutSceneMorale", 5);

        float Percent(string key, int usual) => Value(key, usual) / 100f;

        // -1 in the table means the same as a missing entry.
        int Value(string key, int usual) => table is not null && table.TryGetValue(key, out int value) && value != -1 ? value : usual;
    }

    public float ClassesBonusRatio { get; }

    public float ClassesPenaltyRatio { get; }

    public float LegionClassesBonusRatio { get; }

    public float LegionClassesPenaltyRatio { get; }

    public float ElementBonusRatio { get; }

    public float ElementPenaltyRatio { get; }

    public float TerrainBonusRatio { get; }

    public float TerrainPenaltyRatio { get; }

    public float NeutralRatio { get; }

    /// <summary>For a skill of the user's own element.</summary>
    public float CastBonusRatio { get; }

    public float CastPenaltyRatio { get; }

    public float CriticalRatio { get; }

    /// <summary>How much of the target's own critical rate protects it.</summary>
    public float CriticalReduceFactor { get; }

    public float LegionCorpsAttackRatio { get; }

    public float LegionCorpsDefenceRatio { get; }

    public float LegionCorpsBuffRatio { get; }

    /// <summary>Per mille.</summary>
    public int LegionCorpsAttackCutSceneProbability { get; }

    public int LegionCorpsAttackCutSceneMorale { get; }
}
