using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>The rolls of a hit: hit or miss, critical, block and counter.</summary>
public sealed partial class BattleLogic
{
    /// <summary>The chance per mille that an attack hits between equals.</summary>
    private const int UsualHits = 950;

    /// <summary>How much higher than itself a unit can counter without shooting.</summary>
    private const float CounterReachUp = 0.51f;

    /// <summary>The hit roll. A skill that always works does not roll.</summary>
    public bool isOccurrence(Unit A, Unit B, Skill skill)
    {
        int odds = GetOccurrence(A, skill);
        if (odds == PerMille)
            return true;
        if (odds != 0)
            return Dice.Succeeds(odds);
        int roll = Dice.GetRandRange(0, PerMille);
        return roll < AimAgainstDodge(A, B, Dice);
    }

    /// <summary>The chance to hit for panels, per mille. It can lie outside 0 to 1000.</summary>
    public int ProbeEvasion(Unit A, Unit B, Skill skill)
    {
        int odds = GetOccurrence(A, skill);
        return odds != 0 ? odds : AimAgainstDodge(A, B, Dice.OnlyCertain);
    }

    /// <summary>The chance for panels that an attack does damage, in percent: it must hit, and the target must not block it.</summary>
    public int ProbeHitRate(Unit A, Unit B, Skill skill)
    {
        int block = isNonBlockSkill(skill) ? 0 : Math.Clamp(Defending(null, A, B, Property.Block, Dice.OnlyCertain), 0, PerMille);
        return Math.Clamp(ProbeEvasion(A, B, skill), 0, PerMille) * (PerMille - block) / (PerMille * 10);
    }

    /// <summary>The chance for panels that B counters a hit, in percent.</summary>
    /// <param name="Apos">The cell from which A would attack.</param>
    public int ProbeCounterRate(Unit A, Point Apos, Unit B, Skill skill) =>
        isNonBlockSkill(skill) || !skill.CanTriggerCounter || B.ClassRow is null || CounterTriggered(B, A, Apos) == CounterReach.None
            ? 0
            : Math.Clamp(Defending(null, A, B, Property.Counter, Dice.OnlyCertain) / 10, 0, 100);

    public bool isCritical(Unit A, Unit B, Skill skill, BattleInfo info) =>
        CanBeCritical(skill) && Dice.Succeeds(GetCriticalRate(A, B, skill, info, Dice));

    /// <summary>The chance of a critical hit for panels, in percent.</summary>
    public int ProbeCriticalRate(Unit A, Unit B, Skill skill, BattleInfo info) =>
        CanBeCritical(skill) ? Math.Clamp(GetCriticalRate(A, B, skill, info, Dice.OnlyCertain) / 10, 0, 100) : 0;

    /// <summary>Whether a skill cannot be blocked, and so not countered either: magic, songs and attacks that move a unit.</summary>
    public static bool isNonBlockSkill(Skill skill) =>
        skill.SelfMove > 0 || skill.TargetMove != 0 || skill.IsMagic || skill.IsSong;

    public bool isBlock(BattleInfo info, Unit A, Unit B)
    {
        int roll = Dice.GetRandRange(0, PerMille);
        return roll < Defending(info, A, B, Property.Block, Dice);
    }

    /// <summary>Whether a unit could counter an attacker on a cell. Of a big one, the nearest part counts.</summary>
    public CounterReach CounterTriggered(Unit counter, Unit attacker, Point target)
    {
        int distance = attacker.DistanceTo(target, counter.gridPos);
        foreach (EquipSkill equipped in counter.Skills)
        {
            Skill skill = equipped.skill;
            if (!skill.CanTriggerCombo)
                continue;
            Point range = skill.GetRange();
            int reach = counter.CalculatePropertyWithSong(
                counter.CalcBuffAndPSkill(range.Max, Property.CounterRange), Property.CounterRange);
            if (distance > reach || distance < range.Min)
                continue;
            if (skill.IgnoreGeoLimit)
                return CounterReach.AnyHeight;
            if (Battle.GetGridHeight(target) - Battle.GetGridHeight(counter.lastGridPos) <= CounterReachUp)
                return CounterReach.Level;
        }
        return CounterReach.None;
    }

    /// <summary>Whether B counters A. It rolls only when a counter is possible.</summary>
    public bool isCounterAttack(BattleInfo info, Unit A, Unit B, Skill skill)
    {
        if (B.ClassRow is null || isCounterBattle || CounterTriggered(B, A, A.gridPos) == CounterReach.None || !skill.CanTriggerCounter)
            return false;
        int roll = Dice.GetRandRange(0, PerMille);
        return roll < Defending(info, A, B, Property.Counter, Dice);
    }

    /// <summary>Whether the counter comes before the attack that caused it. Two rolls must succeed.</summary>
    public bool isSpecialCounter(Unit B) =>
        B.passiveSkills.getSpecialEffect(PassiveSkill.Special.Sente) is { } effect && Occurs(effect) && Occurs(effect);

    private static bool CanBeCritical(Skill skill) => !skill.IsMagic && !skill.IsSong;

    private int AimAgainstDodge(Unit A, Unit B, Dice dice)
    {
        int hit = Attacking(null, A, B, Property.SS_HitRate, dice);
        return hit - Defending(null, A, B, Property.SS_DodgeRate, dice) + UsualHits;
    }

    private int GetCriticalRate(Unit A, Unit B, Skill skill, BattleInfo info, Dice dice)
    {
        int rate = Attacking(info, A, B, Property.SS_CriRate, dice);
        int guard = getReduceBonus(info, B, A, B.GetProperty(Property.SS_CriRate), false, Property.SS_CriRate, dice);
        foreach (PassiveSkill.Effect effect in A.passiveSkills.getPSEffects(
            Faction.Player, PassiveSkill.TriggerTime.UsingSkill, PassiveSkill.Type.Property, PassiveSkill.TypeEffect.Increase))
        {
            if (!effect.hasUnitProp(Property.Critical) || !effect.hasSkillType(skill) || !Occurs(effect, dice))
                continue;
            info.APassiveSkillId = A.passiveSkills.id;
            rate += effect.propertyAdder;
        }
        return rate - (int)(B.CalcCriticalRateFactor() * guard);
    }

    /// <summary>The odds of the skill. Real chances grow with its level; on the player's side that is the player's own.</summary>
    private int GetOccurrence(Unit A, Skill skill)
    {
        if (skill.Occurrence is <= 0 or >= PerMille)
            return skill.Occurrence;
        bool isOnPlayersSide = A.Side is GameState.Turn.Player or GameState.Turn.Guest;
        return skill.GetOccurrenceByLv(isOnPlayersSide ? Battle.GetSkillLv(A, skill.id) : 1);
    }

    public enum CounterReach
    {
        None = 0,
        Level = 1,
        AnyHeight = 2,
    }
}
