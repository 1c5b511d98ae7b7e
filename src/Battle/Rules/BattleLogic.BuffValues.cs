using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>The values of buffs, and buffs that change the damage of a hit.</summary>
public sealed partial class BattleLogic
{
    private const int PerMille = 1000;

    // How a buff that changes hits selects them; the values are in its list of skill types.
    private enum HitMatch
    {
        Usual = 0,
        SkillType = 1,
        Race = 2,
        Unit = 3,
        Skill = 4,
        Element = 5,
        Cluster = 6,
    }

    /// <summary>The values of a buff that A gives to B.</summary>
    public BuffValue handleBuffValue(Unit? A, Unit B, Buff buff)
    {
        BuffValue value = new(buff.propertyMultiplier, buff.propertyAdder, buff.HPEffectValue);
        switch (buff.type)
        {
            case Buff.Type.AffectHPOverTime or Buff.Type.Countdown:
                bool isHarm = buff.effectType == Buff.EffectType.debuff;
                int health = buff.HPEffectValue switch
                {
                    > PerMille => buff.HPEffectValue - PerMille,
                    > 0 => ShareOfHealth(isHarm ? A : null, B, buff),
                    _ => A is null ? 0 : HealthFromMagic(A, B, buff),
                };
                return value with { HPEffect = isHarm ? -health : health };

            case Buff.Type.Taunt when A is not null:
                foreach (EquippedBuff taunt in A.buffs)
                {
                    if (taunt.id != buff.id)
                        continue;
                    // Against any unit but the taunter, the addition is the share of damage that remains.
                    value = taunt.UniqueBattleFieldIDFrom == B.UniqueBattleFieldID
                        ? value with { Adder = 0 }
                        : value with { Multiplier = value.Adder, Adder = 0 };
                }
                return value;

            default:
                return value;
        }
    }

    /// <summary>
    /// The turns that a buff lasts on a unit; passive skills may make bad ones end sooner. Views ask with the dice of previews, or
    /// looking at a unit would change the battle.
    /// </summary>
    public int GetDuration(Unit holder, EquippedBuff buff, Dice dice)
    {
        int turns = buff.durationTurns;
        if (buff.IsDebuff)
        {
            foreach (PassiveSkill.Effect effect in holder.passiveSkills.getSpecialEffects(PassiveSkill.Special.Calm))
            {
                if (!Occurs(effect, dice))
                    continue;
                turns -= effect.propertyAdder;
                if (!dice.IsPreview)
                    Battle.ShowPassiveSkill(holder);
            }
        }
        return Math.Max(1, turns);
    }

    /// <summary>The turns until a buff ends; none when it ends with this turn's upkeep. Only for buffs that last some turns.</summary>
    public int TurnsLeft(Unit holder, EquippedBuff buff, Dice dice) =>
        GetDuration(holder, buff, dice) + buff.activationTurn - Battle.gameState.Now;

    /// <summary>The buffs of a unit as a list shows them, those of the song on the field last. Nothing rolls.</summary>
    public void GetShownBuffs(Unit unit, List<Happening.Buffed> shown)
    {
        shown.Clear();
        foreach (EquippedBuff buff in unit.buffs)
        {
            int turns = buff.durationTurns <= 0
                ? 0
                : Math.Max(1, TurnsLeft(unit, buff, Dice.OnlyCertain));
            Add(buff.id, buff.activationTimes <= 0 ? 1 : buff.getLeftTimes, turns);
        }
        LiveTactics song = Battle.AliveTactics;
        if (!song.Reaches(unit) || (song.SongSKill!.IsReduceSelf && song.UseUnit == unit))
            return;
        foreach (int id in song.SongSKill.buffIDs)
            Add(id, 1, 0);

        void Add(int id, int number, int turns)
        {
            for (int i = 0; i < shown.Count; i++)
            {
                if (shown[i].Buff != id)
                    continue;
                shown[i] = new Happening.Buffed(id, shown[i].Number + number, Math.Max(shown[i].Turns, turns));
                return;
            }
            shown.Add(new Happening.Buffed(id, number, turns));
        }
    }

    /// <summary>The health that a song's buff changes each turn.</summary>
    public int SongBuffHPEffect(Unit caster, Unit subject, int buffID) =>
        Tables.GetBuff(buffID) is { } buff ? handleBuffValue(caster, subject, buff).HPEffect : 0;

    /// <summary>
    /// The health that a buff from the ground changes each turn, without a giver; a loss can also be given in the row as plain points.
    /// </summary>
    internal int GetGroundHPEffect(Unit subject, int buffID) => Tables.GetBuff(buffID) switch
    {
        null => 0,
        { HPEffectValue: <= 0 } buff => buff.HPEffectValue,
        var buff => handleBuffValue(null, subject, buff).HPEffect,
    };

    /// <summary>Applies buffs of B that reduce certain hits; the last matching one decides. A preview uses up no buff.</summary>
    public float DamageCalculateSkillReduce(Unit A, Unit B, Skill skill, float damage, Dice dice)
    {
        BuffValue value = BuffValue.Neutral;
        for (int i = 0; i < B.buffs.Count; i++)
        {
            EquippedBuff buff = B.buffs[i];
            if (buff.type != Buff.Type.SkillReduce || !IsMeant(buff.Row, A, skill))
                continue;
            value = handleBuffValue(A, B, buff.Row);
            if (!dice.IsPreview && buff.activationTimes >= 1)
                buff.timesUsed++;
        }
        if (!dice.IsPreview)
            RemoveUsedUp(B, Buff.Type.SkillReduce);
        return value.ApplyTo(damage);
    }

    /// <summary>Reduces the damage that a taunted unit does to any unit but the taunter.</summary>
    public float DamageCalculateTuant(Unit A, Unit B, float damage, bool isAI)
    {
        if (isAI && PullOn(A, B) is not 0 and var pull)
            return pull;
        BuffValue value = BuffValue.Neutral;
        foreach (EquippedBuff taunt in A.buffs)
        {
            if (taunt.type == Buff.Type.Taunt)
                value = handleBuffValue(A, B, taunt.Row);
        }
        return value.ApplyTo(damage);
    }

    /// <summary>An artificial damage that draws the computer player to whoever has taunted a unit; 0 without any.</summary>
    private static int PullOn(Unit taunted, Unit taunter)
    {
        foreach (EquippedBuff buff in taunted.buffs)
        {
            if (buff.type == Buff.Type.Taunt && buff.UniqueBattleFieldIDFrom == taunter.UniqueBattleFieldID && buff.Row.param != 0)
                return buff.Row.param;
        }
        return 0;
    }

    /// <summary>Buffs of B that return part of a hit. The last matching one decides whether it happens.</summary>
    public bool DamageCalculateSkillCounter(Unit A, Unit B, Skill skill, BattleInfo info, Dice dice)
    {
        bool isMeant = UseBuffs(A, B, skill, Buff.Type.SkillCounter, dice, out BuffValue value, out EquippedBuff? used);
        if (used is not null)
            info.skillCounterBuffID = used.id;

        info.skillCounterValue = isMeant ? (int)(value.Multiplier * info.Damage / PerMille) : 0;
        if (isMeant)
            info.Damage = value.Adder * info.Damage / PerMille;
        return isMeant;
    }

    /// <summary>Buffs of B that turn a hit into a heal. The last matching one decides whether it happens.</summary>
    public bool DamageCalculateSkillAbsorb(Unit A, Unit B, Skill skill, float damage, Dice dice, out float healValue)
    {
        bool isMeant = UseBuffs(A, B, skill, Buff.Type.SkillAbsorb, dice, out BuffValue value, out _);
        healValue = isMeant ? value.ApplyTo(damage) : 0;
        return isMeant;
    }

    private bool UseBuffs(Unit A, Unit B, Skill skill, Buff.Type type, Dice dice, out BuffValue value, out EquippedBuff? used)
    {
        value = BuffValue.Neutral;
        used = null;
        bool isMeant = false;
        foreach (EquippedBuff buff in B.buffs)
        {
            if (buff.type != type)
                continue;
            isMeant = IsMeant(buff.Row, A, skill);
            if (!isMeant)
                continue;
            value = handleBuffValue(A, B, buff.Row);
            used = buff;
            if (!dice.IsPreview && buff.activationTimes >= 1)
                buff.timesUsed++;
        }
        return isMeant;
    }

    private static bool IsMeant(Buff buff, Unit A, Skill skill) =>
        (int)buff.affectedProperty == (int)skill.Element
        || Names(buff.invalidSkillType, (HitMatch)buff.HPEffectElement, A, skill)
        || buff.paramList.Holds(skill.id);

    /// <summary>Whether the values name the skill, or the unit that uses it.</summary>
    private static bool Names(int[]? values, HitMatch match, Unit A, Skill skill) => values is not null && match switch
    {
        HitMatch.Usual or HitMatch.SkillType => values.Contains((int)skill.skillType),
        HitMatch.Race => A.Races.ContainsAny(values),
        HitMatch.Unit => values.Contains(A.UnitID),
        HitMatch.Skill => values.Contains(skill.id),
        HitMatch.Element => values.Contains((int)skill.Element),
        HitMatch.Cluster => A.ClassRow is { } kind && values.Contains(kind.cluster),
        _ => false,
    };

    private static void RemoveUsedUp(Unit unit, Buff.Type type)
    {
        for (int i = unit.buffs.Count - 1; i >= 0; i--)
        {
            if (unit.buffs[i].type == type && unit.buffs[i].IsUsedUp)
                unit.RemoveBuffByIndex(i);
        }
    }

    /// <summary>A share of full health; of a giant's, no more than whoever harms it could do with a blow or a spell.</summary>
    private static int ShareOfHealth(Unit? A, Unit B, Buff buff)
    {
        int share = (int)(buff.HPEffectValue / (float)PerMille * B.MaxHP);
        return A is null ? share : Math.Min(share, Math.Max(A.GetProperty(Property.SS_PAtk), A.GetProperty(Property.SS_MagAtk)));
    }

    /// <summary>The health that a buff changes: the stronger the giver's magic is against the subject's, the more.</summary>
    private int HealthFromMagic(Unit A, Unit B, Buff buff)
    {
        float guard = Defending(null, A, B, Property.MagicPower, Dice) + 1;
        float share = Math.Min(
            buff.propertyMultiplier / PerMille * Math.Max(Attacking(null, A, B, Property.MagicPower, Dice) / guard, 1),
            buff.param / (float)PerMille);
        // The giver's magic is calculated again, rolls included.
        float flat = Math.Max(Attacking(null, A, B, Property.MagicPower, Dice) / guard, 1) * buff.propertyAdder;
        return (int)(share * B.MaxHP) + (int)flat;
    }

    /// <summary>A buff's numbers as they work on one unit. For buffs that change a hit, the multiplier is per mille of it.</summary>
    public readonly record struct BuffValue(float Multiplier, int Adder, int HPEffect)
    {
        public static BuffValue Neutral { get; } = new(PerMille, 0, 0);

        public float ApplyTo(float damage) => Multiplier * damage / PerMille + Adder;
    }
}
