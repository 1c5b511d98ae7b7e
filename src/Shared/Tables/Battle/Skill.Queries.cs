namespace Vellmarch.Shared.Tables.Battle;

public sealed partial class Skill
{
    public const int MostHits = 50;

    private const int HighestLevel = 10;

    private static readonly SkillBehaviour[] Priorities =
    [
        SkillBehaviour.Priority1, SkillBehaviour.Priority2, SkillBehaviour.Priority3, SkillBehaviour.Priority4, SkillBehaviour.Priority5,
    ];

    /// <summary>Whether a kind of unit can learn it: some skills are for certain units, the others for classes.</summary>
    /// <param name="passive">The kind's passive skill, which may allow more skills.</param>
    public bool CanBeLearnedBy(UnitDataObject kind, ClassObject ownClass, PassiveSkill? passive)
    {
        if (equipedUnits.Length > 0)
            return equipedUnits.Holds(kind.id);
        return ownClass.skill.Holds((int)skillType)
            || passive?.getEffectByTypes(PassiveSkill.Type.EquipSkill)
                .Any(effect => effect.hasSkillType(this) || effect.hasTargetID(id)) == true;
    }

    /// <summary>Whether its power is a strength: a summoning skill names its unit there, and a switch skill has no use for it.</summary>
    public bool HasStrength => Power > 0 && skillType != Type.Summon && !IsSwitchSkill;

    /// <summary>Whether it gets better with its level, which also counts for those that it stands for.</summary>
    public bool CanGrow => HasStrength || HasOdds || IsSwitchSkill;

    /// <summary>The turns in which it cannot be used after a use, whose own turn counts towards its rest.</summary>
    public int TurnsOfRest => Math.Max(0, CDTime - 1);

    public bool IsSwitchSkill => IDName.Contains(SwitchMark, StringComparison.Ordinal);

    /// <summary>Whether it only gives others another action.</summary>
    public bool IsLead => IDName == "Lead";

    /// <summary>Whether it has a cost but no effect.</summary>
    public bool IsIdle => IDName is "Blink" or "Teleport";

    /// <summary>Whether the user may act once more after it.</summary>
    public bool LeadsUser => IDName.Contains("LeadlikeS_", StringComparison.Ordinal);

    /// <summary>Whether its targets may act once more.</summary>
    public bool LeadsTarget => IDName.Contains("Leadlike_", StringComparison.Ordinal);

    public bool IsMagic => skillType is Type.BlackMagic or Type.WhiteMagic or Type.UltimateMagic;

    public bool IsSong => skillType == Type.Song;

    public bool IsBuffZone => skillType == Type.BuffZone;

    public bool IsAOE => Pattern != AttackPattern.Circle && EffectedRange > 0;

    /// <summary>Whether heights and obstacles do not matter, as for shots and throws.</summary>
    public bool IgnoreGeoLimit =>
        skillType is Type.Archery or Type.BlackMagic or Type.WhiteMagic or Type.UltimateMagic or Type.Alchemy;

    /// <summary>Whether the target may counter, as for ordinary attacks.</summary>
    public bool CanTriggerCounter =>
        skillType is Type.Common or Type.BattleTech or Type.SpearTech or Type.Archery or Type.Sneak or Type.Martial or Type.SwordUpanishad;

    /// <summary>How often the skill hits each target.</summary>
    public int Hits => Math.Clamp(multiHit, 1, MostHits);

    /// <summary>Whether allies may join in: only for ordinary attacks on one target.</summary>
    public bool CanTriggerCombo => Pattern == AttackPattern.Circle && Has(Usage.Damage) && CanTriggerCounter;

    /// <summary>The filter group of the skill's type: magic or physical.</summary>
    public Type Group =>
        skillType is Type.BlackMagic or Type.WhiteMagic or Type.UltimateMagic or Type.Alchemy ? Type.MagicDamage : Type.PhysicalDamage;

    public bool Has(Usage flags) => (usage & flags) != 0;

    public bool HasBehaviour(SkillBehaviour flags) => (behaviour & flags) != 0;

    /// <summary>1 when the computer player prefers this skill, -1 when it prefers the other, 0 for no preference.</summary>
    public int ComparePriority(Skill other)
    {
        foreach (SkillBehaviour priority in Priorities)
        {
            if (HasBehaviour(priority) != other.HasBehaviour(priority))
                return HasBehaviour(priority) ? 1 : -1;
        }
        return 0;
    }

    /// <summary>Smallest and largest distance to the target cell.</summary>
    public Point GetRange() => new(IsReduceMelee ? 2 : IsReduceSelf ? 1 : 0, Range);

    /// <summary>Smallest and largest distance from the target cell to the cells that are hit.</summary>
    public Point GetEffectRange() => Pattern switch
    {
        AttackPattern.Circle => new Point(0, 0),
        AttackPattern.LineAE or AttackPattern.ExtendAE or AttackPattern.SlashAE => new Point(0, Math.Max(EffectedRange, 1)),
        AttackPattern.FlashAE => GetRange(),
        _ => new Point(0, EffectedRange),
    };

    /// <summary>How the cells in reach are searched.</summary>
    public GridSelectionFlag GetOptionFlag()
    {
        GridSelectionFlag flags = GridSelectionFlag.Ordinary;
        if (IgnoreGeoLimit)
            flags |= GridSelectionFlag.IgnoreGeoLimit | GridSelectionFlag.IgnoreObstacle;
        else if (IsSong)
            flags |= GridSelectionFlag.IsPropBlockable;

        if (Has(Usage.Enemy))
            flags |= GridSelectionFlag.IgnoreEnemy;

        if (Pattern is AttackPattern.LineAE or AttackPattern.ExtendAE or AttackPattern.LineVAE)
            flags |= GridSelectionFlag.IsLine;
        else if (Pattern == AttackPattern.SlashAE)
            flags |= GridSelectionFlag.IsSlash;

        // A user who moves along the line stops at the first unit in the way.
        if ((flags & (GridSelectionFlag.IsLine | GridSelectionFlag.IsSlash)) != 0 && SelfMove > 0)
            flags |= GridSelectionFlag.IsUnitBlockable | GridSelectionFlag.IncludeEndPoint;

        if (!Has(Usage.Teammate))
            flags |= GridSelectionFlag.ExcludeFriendly;
        return flags;
    }

    public float GetOriPower() => Power * 0.1f;

    /// <summary>Power in percent at a skill level.</summary>
    public int GetPowerByLv(int level) => AtLevel(powerByLevel, level);

    /// <summary>
    /// The chance at a skill level; only real chances grow, the special values for "always" and "aim against dodge" do not.
    /// </summary>
    public int GetOccurrenceByLv(int level) => AtLevel(occurrenceByLevel, level);

    public string GetHitFX(int level) => EffectAtLevel(hitFXList, HitFXName, level);

    public string GetTargetFX(int level) => EffectAtLevel(targetFXList, TargetFXName, level);

    public string GetSongFX(int level) => EffectAtLevel(songFXList, SongFXName, level);

    /// <summary>A value by the keyword that lists sort by; -1 for an unknown word.</summary>
    public int GetPropertyByStr(string word) => word switch
    {
        "SkillType" => (int)skillType,
        "Rare" => Rare,
        "ID" => id,
        _ => -1,
    };

    private static int AtLevel(int[] values, int level) => values[Math.Clamp(level, 1, values.Length) - 1];

    private static string EffectAtLevel(string[] names, string usual, int level)
    {
        for (int i = Math.Min(level, names.Length) - 1; i >= 0; i--)
        {
            if (!string.IsNullOrEmpty(names[i]))
                return names[i];
        }
        return usual;
    }
}
