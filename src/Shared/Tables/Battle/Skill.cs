namespace Vellmarch.Shared.Tables.Battle;

/// <summary>An active skill as the battle uses it, made once from its row and never changed.</summary>
public sealed partial class Skill
{
    /// <summary>Part of the internal name of skills that stand for one of several others.</summary>
    public const string SwitchMark = "SwitchS_";

    private readonly int[] powerByLevel;
    private readonly int[] occurrenceByLevel;

    /// <param name="row">The row as written.</param>
    /// <param name="zone">For ground skills, the zone that they create: it sets the skill's range and shape.</param>
    /// <param name="levels">Factors per skill level; without them a skill does not grow.</param>
    public Skill(SkillDataObject row, PlaceZoneBuff? zone = null, IReadOnlyList<SkillLevelInfoObj>? levels = null)
    {
        id = row.id;
        IDName = row.name ?? "";
        Name = IDName;
        Rare = row.rare;
        MaxLevel = row.maxLevel;
        skillType = row.type;
        Power = row.power;
        Occurrence = row.occurrence;
        Element = row.element;
        usage = row.usage;
        behaviour = row.behaviour;

        if (IsBuffZone)
        {
            Range = zone?.range ?? 2;
            Pattern = zone?.pattern ?? AttackPattern.Circle;
        }
        else
        {
            Range = row.range;
            Pattern = row.pattern;
            IsReduceSelf = row.isReduceSelf;
            IsReverseDamage = row.isReverseDamage;
        }
        IsReduceMelee = row.isReduceMelee;
        EffectedRange = Pattern == AttackPattern.Circle ? 0 : row.effectedRange;
        // A line that sweeps two cells or more hits them all from where the user stands.
        SelfMove = Pattern == AttackPattern.LineAE && EffectedRange >= 2 ? 0 : row.selfMove;
        TargetMove = row.targetMove;
        multiHit = row.multiHit;

        CDTime = row.CDTime;
        CastRestrictions = row.CastRestrictions;
        AICastRestrictions = row.AICastRestrictions;
        MoraleCost = row.MoraleCost;
        MoraleAdd = row.MoraleAdd;
        TargetMoraleDesc = row.TargetMoraleDesc;
        TargetChaseDesc = row.TargetChaseDesc;
        equipedUnits = row.equipedUnits ?? [];
        alchemyPoint = row.alchemyPoint;

        (sBuffIDs, sBuffProb, canRemoveSBuffIDs, canRemoveSBuffProb) = SplitBuffs(row.sbuffIDs, row.sbuffProb);
        (buffIDs, buffProb, canRemoveBuffIDs, canRemoveBuffProb) = SplitBuffs(row.buffIDs, row.buffProb);
        stackBuff = row.stackBuff < 0 ? -1 : row.stackBuff;
        sStackBuff = row.stackBuff < 0 ? -row.stackBuff : -1;
        requireStack = row.requireStack;
        requireStackArray = row.requireStackArray;
        triggerSkill = row.triggerSkill;
        triggerSkillArray = row.triggerSkillArray;
        triggerSkillProbe = row.triggerSkillProbe;

        affectType = row.affectType;
        affectProperty = row.affectProperty;
        affectValue = row.affectValue;
        affectRace = row.affectRace;
        affectRaceProb = row.affectRaceProb;
        affectRaceMultiplier = row.affectRaceMultiplier;
        affectRaceAdder = row.affectRaceAdder;
        extra = row.extra;
        propertyAddType = row.propertyAddType;
        if (propertyAddType != PropertyAdditionType.None)
        {
            foreach ((Property property, int ratio) in row.refProperty.Zip(row.propertyRatio))
                refPropertyAndRatio[property] = ratio / 1000f;
        }
        HitFXName = row.hitFX ?? "FX/Hit/Hit1";
        TargetFXName = row.targetFX ?? "";
        SongFXName = row.songFX ?? "";
        hitFXList = row.hitFXList ?? [];
        targetFXList = row.targetFXList ?? [];
        songFXList = row.songFXList ?? [];
        SongBGMName = row.songBGM ?? "";
        animName = string.IsNullOrEmpty(row.animName) ? "Atk_0" : row.animName;
        cutscene = row.cutscene ?? "";
        delay = row.delay / 1000f;
        UniqueFXAnimationTime = row.uniqueFXAnimationTime;
        invisible = row.invisible;
        beforeInvisibleFX = row.beforeInvisibleFX;
        afterInvisibleFX = row.afterInvisibleFX;
        afterInvisibleFXTime = row.afterInvisibleFXTime;

        powerByLevel = ScaleByLevel(levels, level => level.GetPower(Rare), GetOriPower());
        occurrenceByLevel = HasOdds ? ScaleByLevel(levels, level => level.GetOccurrence(Rare), Occurrence) : [Occurrence];
    }

    public int id { get; }

    /// <summary>The internal name; the displayed one is <see cref="Name"/>.</summary>
    public string IDName { get; }

    public string Name { get; internal set; }

    public int Rare { get; }

    public int MaxLevel { get; }

    public Type skillType { get; }

    public int Power { get; }

    public int Occurrence { get; }

    /// <summary>Whether its effects may fail to come; others come always or never.</summary>
    public bool HasOdds => Occurrence is > 0 and < 1000;

    public Element Element { get; }

    public Usage usage { get; }

    public SkillBehaviour behaviour { get; }

    public AttackPattern Pattern { get; }

    public int Range { get; }

    public int EffectedRange { get; }

    /// <summary>Whether the cells next to the user are out of reach.</summary>
    public bool IsReduceMelee { get; }

    /// <summary>Whether the user's own cell is out of reach.</summary>
    public bool IsReduceSelf { get; }

    /// <summary>Whether the other kind of defence counts; for summoning skills, whether the unit joins the player's own team.</summary>
    public bool IsReverseDamage { get; }

    public int SelfMove { get; }

    public int TargetMove { get; }

    public int multiHit { get; }

    public int CDTime { get; }

    public int CastRestrictions { get; }

    public int AICastRestrictions { get; }

    public int MoraleCost { get; }

    public int MoraleAdd { get; }

    public int TargetMoraleDesc { get; }

    public int TargetChaseDesc { get; }

    public int[] equipedUnits { get; }

    public int alchemyPoint { get; }

    public int[] sBuffIDs { get; }

    public int[] sBuffProb { get; }

    public int[] canRemoveSBuffIDs { get; }

    public int[] canRemoveSBuffProb { get; }

    public int[] buffIDs { get; }

    public int[] buffProb { get; }

    public int[] canRemoveBuffIDs { get; }

    public int[] canRemoveBuffProb { get; }

    /// <summary>The buff (or <see cref="Condition"/>) that the trigger skill requires on the target; -1 for none.</summary>
    public int stackBuff { get; }

    /// <summary>The buff that the trigger skill requires on the user; -1 for none.</summary>
    public int sStackBuff { get; }

    public int requireStack { get; }

    public int[] requireStackArray { get; }

    public int triggerSkill { get; }

    public int[] triggerSkillArray { get; }

    public int triggerSkillProbe { get; }

    public AffectType[] affectType { get; }

    public Property[] affectProperty { get; }

    public int[] affectValue { get; }

    public int[] affectRace { get; }

    public int[] affectRaceProb { get; }

    public float[] affectRaceMultiplier { get; }

    public int[] affectRaceAdder { get; }

    /// <summary>Further numbers; with the usage UseHP, the share of health that the skill costs and a flat amount.</summary>
    public float[] extra { get; }

    public PropertyAdditionType propertyAddType { get; }

    /// <summary>Properties of which a share is added to the power, in the order of the row.</summary>
    public Dictionary<Property, float> refPropertyAndRatio { get; } = [];

    public string HitFXName { get; }

    public string TargetFXName { get; }

    public string SongFXName { get; }

    public string[] hitFXList { get; }

    public string[] targetFXList { get; }

    public string[] songFXList { get; }

    public string SongBGMName { get; }

    public string animName { get; }

    public string cutscene { get; }

    /// <summary>In seconds.</summary>
    public float delay { get; }

    public int UniqueFXAnimationTime { get; }

    public bool invisible { get; }

    public string beforeInvisibleFX { get; }

    public string afterInvisibleFX { get; }

    public int afterInvisibleFXTime { get; }

    private static (int[] Given, int[] GivenProb, int[] Removed, int[] RemovedProb) SplitBuffs(int[]? ids, int[]? odds)
    {
        ids ??= [];
        odds ??= [];
        return (
            [.. ids.Where(id => id >= 0)],
            [.. odds.Where((_, i) => i >= ids.Length || ids[i] >= 0)],
            [.. ids.Where(id => id < 0).Select(id => -id)],
            [.. odds.Where((_, i) => i < ids.Length && ids[i] < 0)]);
    }

    private static int[] ScaleByLevel(IReadOnlyList<SkillLevelInfoObj>? levels, Func<SkillLevelInfoObj, float> factor, float value)
    {
        int[] scaled = new int[HighestLevel];
        for (int i = 0; i < scaled.Length; i++)
            scaled[i] = (int)(i < levels?.Count ? factor(levels[i]) * value : value);
        return scaled;
    }
}
