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

    /// <summary>What is drawn on its icon: a name of the package Material.Icons. Without one the icon is that of its kind.</summary>
    public string? sign { get; set; }

    public int rare { get; set; }

    /// <summary>How far it grows. 1 is enough for a skill that nobody learns.</summary>
    public int maxLevel { get; set; }

    /// <summary>Its kind. Classes learn some of them, and magic, shots, songs and calls go by rules of their own.</summary>
    public Skill.Type type { get; set; }

    /// <summary>Which cells it hits: one, or an area.</summary>
    public Skill.AttackPattern pattern { get; set; }

    /// <summary>In tenths of a percent; for a summoning skill the unit to summon.</summary>
    public int power { get; set; }

    /// <summary>The largest distance to the cell at which it is aimed.</summary>
    public int range { get; set; }

    /// <summary>How far the area reaches from that cell.</summary>
    public int effectedRange { get; set; }

    public Element element { get; set; }

    /// <summary>
    /// What it is for, added up: 9 harms enemies, 6 heals friends, 13 harms enemies and gives the user half of the damage as health.
    /// </summary>
    public Skill.Usage usage { get; set; }

    /// <summary>In milliseconds.</summary>
    public int delay { get; set; }

    /// <summary>Per mille; 0 means that aim is rolled against dodge, 1000 always works.</summary>
    public int occurrence { get; set; }

    /// <summary>Above 0 the user charges at the target, as far as the range allows.</summary>
    public int selfMove { get; set; }

    /// <summary>By how many cells it pushes the target away.</summary>
    public int targetMove { get; set; }

    public string? hitFX { get; set; }

    public string? targetFX { get; set; }

    public string? songFX { get; set; }

    public string? songBGM { get; set; }

    public string? animName { get; set; }

    /// <summary>The scene that is played before it, a file in <c>FX/Cutscene</c>.</summary>
    public string? cutscene { get; set; }

    /// <summary>Buffs for the user; -7 removes buff 7. For a switch skill the skills it stands for.</summary>
    public int[]? sbuffIDs { get; set; }

    /// <summary>The chance of each, per mille. 1300 is a chance of 300 as well, but after the damage instead of before it.</summary>
    public int[]? sbuffProb { get; set; }

    /// <summary>Buffs for the target; -7 removes buff 7. For ground skills the zone.</summary>
    public int[]? buffIDs { get; set; }

    /// <summary>The chance of each, per mille. All of them come before the damage.</summary>
    public int[]? buffProb { get; set; }

    /// <summary>The buff that the trigger skill requires: on the target, or on the user when negative.</summary>
    public int stackBuff { get; set; }

    public int requireStack { get; set; }

    public int[] requireStackArray { get; set; } = [];

    public int triggerSkill { get; set; }

    public int[] triggerSkillArray { get; set; } = [];

    /// <summary>0 switches the trigger off; the stack is used up at once below 2000, after the action from 2000 on.</summary>
    public int triggerSkillProbe { get; set; }

    /// <summary>The only units that can have it; without a list, it is all whose class can learn it.</summary>
    public int[]? equipedUnits { get; set; }

    /// <summary>How often it hits each target.</summary>
    public int multiHit { get; set; }

    public Skill.AffectType[] affectType { get; set; } = [];

    public Property[] affectProperty { get; set; } = [];

    public int[] affectValue { get; set; } = [];

    /// <summary>Turns until it can be used again.</summary>
    public int CDTime { get; set; }

    /// <summary>How often it can be used in a turn; 0 for no limit.</summary>
    public int CastRestrictions { get; set; }

    /// <summary>The same for the computer, which never uses it below 0.</summary>
    public int AICastRestrictions { get; set; }

    public int MoraleCost { get; set; }

    /// <summary>What an attack adds to the morale of the own side.</summary>
    public int MoraleAdd { get; set; } = 1;

    /// <summary>What it adds to the morale of the target's side.</summary>
    public int TargetMoraleDesc { get; set; }

    /// <summary>How much it wears the target down. Whoever is worn down can be chased by partners.</summary>
    public int TargetChaseDesc { get; set; } = 1;

    public string[]? hitFXList { get; set; }

    public string[]? targetFXList { get; set; }

    public string[]? songFXList { get; set; }

    public int uniqueFXAnimationTime { get; set; }

    public bool isReduceMelee { get; set; }

    public bool isReduceSelf { get; set; }

    public bool isReverseDamage { get; set; }

    /// <summary>Whose properties add to its power: the user's or the target's.</summary>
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

    /// <summary>The heat that its page gives in the furnace.</summary>
    public int alchemyPoint { get; set; }
}
