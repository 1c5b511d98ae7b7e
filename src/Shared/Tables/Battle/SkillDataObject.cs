namespace Vellmarch.Shared.Tables.Battle;

/// <summary>
/// A row of StaticData/Skill.txt as written there. <see cref="Skill"/> is the form that the game uses. A missing key is 0, so every row
/// states its power, range and occurrence.
/// </summary>
public sealed class SkillDataObject
{
    public int id { get; set; }

    /// <summary>Internal name. Some names carry meaning: see <see cref="Skill"/> and <see cref="BattleTables"/>.</summary>
    public string? name { get; set; }

    public int rare { get; set; }

    public int maxLevel { get; set; }

    public Skill.Type type { get; set; }

    public Skill.AttackPattern pattern { get; set; }

    /// <summary>In tenths of a percent; for a summoning skill the unit to summon.</summary>
    public int power { get; set; }

    public int range { get; set; }

    public int effectedRange { get; set; }

    public Element element { get; set; }

    public Skill.Usage usage { get; set; }

    /// <summary>In milliseconds.</summary>
    public int delay { get; set; }

    /// <summary>Per mille; 0 means that aim is rolled against dodge, 1000 always works.</summary>
    public int occurrence { get; set; }

    public int selfMove { get; set; }

    public int targetMove { get; set; }

    public string? hitFX { get; set; }

    public string? targetFX { get; set; }

    public string? songFX { get; set; }

    public string? songBGM { get; set; }

    public string? animName { get; set; }

    public string? cutscene { get; set; }

    /// <summary>Buffs for the user; -7 removes buff 7. For a switch skill the skills it stands for.</summary>
    public int[]? sbuffIDs { get; set; }

    public int[]? sbuffProb { get; set; }

    /// <summary>Buffs for the target; -7 removes buff 7. For ground skills the zone.</summary>
    public int[]? buffIDs { get; set; }

    public int[]? buffProb { get; set; }

    /// <summary>The buff that the trigger skill requires: on the target, or on the user when negative.</summary>
    public int stackBuff { get; set; }

    public int requireStack { get; set; }

    public int[] requireStackArray { get; set; } = [];

    public int triggerSkill { get; set; }

    public int[] triggerSkillArray { get; set; } = [];

    /// <summary>0 switches the trigger off; the stack is used up at once below 2000, after the action from 2000 on.</summary>
    public int triggerSkillProbe { get; set; }

    public int[]? equipedUnits { get; set; }

    public int multiHit { get; set; }

    public Skill.AffectType[] affectType { get; set; } = [];

    public Property[] affectProperty { get; set; } = [];

    public int[] affectValue { get; set; } = [];

    public int CDTime { get; set; }

    public int CastRestrictions { get; set; }

    public int AICastRestrictions { get; set; }

    public int MoraleCost { get; set; }

    public int MoraleAdd { get; set; } = 1;

    public int TargetMoraleDesc { get; set; }

    public int TargetChaseDesc { get; set; } = 1;

    public string[]? hitFXList { get; set; }

    public string[]? targetFXList { get; set; }

    public string[]? songFXList { get; set; }

    public int uniqueFXAnimationTime { get; set; }

    public bool isReduceMelee { get; set; }

    public bool isReduceSelf { get; set; }

    public bool isReverseDamage { get; set; }

    public Skill.PropertyAdditionType propertyAddType { get; set; }

    public Property[] refProperty { get; set; } = [];

    /// <summary>In thousandths, one for each <see cref="refProperty"/>.</summary>
    public int[] propertyRatio { get; set; } = [];

    public float[] extra { get; set; } = [];

    public int[] affectRace { get; set; } = [];

    public int[] affectRaceProb { get; set; } = [];

    public float[] affectRaceMultiplier { get; set; } = [];

    public int[] affectRaceAdder { get; set; } = [];

    public bool invisible { get; set; }

    public string beforeInvisibleFX { get; set; } = "";

    public string afterInvisibleFX { get; set; } = "";

    public int afterInvisibleFXTime { get; set; }

    public Skill.SkillBehaviour behaviour { get; set; }

    public int alchemyPoint { get; set; }
}
