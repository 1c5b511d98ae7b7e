using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// The buffs that a skill gives and removes, before or after its damage. Odds up to 1000 act before it, higher ones after it, less 1000.
/// </summary>
public sealed partial class BattleLogic
{
    private const int Certain = 1000;

    private readonly BattleInfo scratchInfo = new();

    /// <summary>Gives the skill's buffs, and those of the jewels in A's weapon, to the target. Jewels that harm spare friends.</summary>
    public void handleApplyBuff(Unit A, Unit B, Skill skill, BattleInfo info, bool isCombo)
    {
        int index = 0;
        for (; index < skill.buffIDs.Length; index++)
            TryBuff(A, B, skill, info, index, skill.buffIDs[index], OddsAt(skill.buffProb, index), Skill.AffectType.buff);

        if (isCombo || A.Arms is null)
            return;
        foreach (JewelryDataObject jewel in A.Arms.Jewels)
        {
            for (int i = 0; i < jewel.buffIDs?.Length; i++, index++)
            {
                if (!A.IsFriendly(B) || Tables.GetBuff(jewel.buffIDs[i]) is not { effectType: Buff.EffectType.debuff })
                    TryBuff(A, B, skill, info, index, jewel.buffIDs[i], OddsAt(jewel.buffProbs, i), Skill.AffectType.buff);
            }
        }
    }

    /// <summary>Gives the skill's buffs for its user. In a chase that is the unit in front of the partner.</summary>
    public void handleApplySBuff(Unit A, Skill skill, BattleInfo info, bool beforeCalc, bool isCombo, bool isChase)
    {
        if ((isChase ? A.frontUnit : A) is not { } user)
            return;
        int index = 0;
        for (; index < skill.sBuffIDs.Length; index++)
            TryInPhase(index, skill.sBuffIDs[index], OddsAt(skill.sBuffProb, index));

        if (isCombo || isChase || A.Arms is null)
            return;
        foreach (JewelryDataObject jewel in A.Arms.Jewels)
        {
            for (int i = 0; i < jewel.sBuffIDs?.Length; i++, index++)
                TryInPhase(index, jewel.sBuffIDs[i], OddsAt(jewel.sBuffProbs, i));
        }

        void TryInPhase(int place, int buff, int odds)
        {
            // Immunity is checked, and rolls, in both phases.
            if (!isPassiveImmuneBuff(user.passiveSkills, buff, info) && odds <= Certain == beforeCalc)
                GiveBuff(A, user, user, skill, place, buff, odds <= Certain ? odds : odds - Certain, Skill.AffectType.sbuff);
        }
    }

    public void handleRemoveBuff(Unit B, Skill skill, bool beforeCalc) =>
        RemoveBuffs(B, skill.canRemoveBuffIDs, skill.canRemoveBuffProb, beforeCalc);

    public void handleRemoveSBuff(Unit A, Skill skill, bool beforeCalc, bool isChase)
    {
        if ((isChase ? A.frontUnit : A) is { } user)
            RemoveBuffs(user, skill.canRemoveSBuffIDs, skill.canRemoveSBuffProb, beforeCalc);
    }

    /// <summary>How often a listed buff is tried: once, unless the skill ties it to a property of the user.</summary>
    public static int GetSkillBuffCount(Unit user, Skill skill, int buffIndex, Skill.AffectType affectType)
    {
        if (affectType == Skill.AffectType.None || skill.affectType.Length == 0)
            return 1;
        if (buffIndex >= skill.affectType.Length)
        {
            Log.Warning($"skillID:{skill.id} affectType.Count:{skill.affectType.Length} buffIndex:{buffIndex}");
            return 1;
        }
        Skill.AffectType entry = skill.affectType[buffIndex];
        if (entry != affectType && entry != Skill.AffectType.both)
            return 1;
        if (skill.affectProperty.Length == 0 || skill.affectValue.Length == 0)
        {
            Log.Warning($"skillID:{skill.id} affectProperty or affectValue is null");
            return 1;
        }
        if (buffIndex >= skill.affectProperty.Length || buffIndex >= skill.affectValue.Length)
        {
            Log.Warning($"skillID:{skill.id} affectProperty.Count:{skill.affectProperty.Length} buffIndex:{buffIndex}");
            Log.Warning($"skillID:{skill.id} affectValue.Count:{skill.affectValue.Length} buffIndex:{buffIndex}");
            return 1;
        }
        int value = user.GetProperty(skill.affectProperty[buffIndex]);
        if (value >= 0)
            return (int)(skill.affectValue[buffIndex] / (float)PerMille * value);
        Log.Warning($"skillID:{skill.id} affectProperty is all");
        return 1;
    }

    /// <summary>Whether a passive skill prevents a buff: the buff itself, or any that raises or lowers a property.</summary>
    public bool isPassiveImmuneBuff(PassiveSkill passive, int buffId, BattleInfo info) => IsImmune(passive, buffId, info, Dice);

    private bool IsImmune(PassiveSkill passive, int buffId, BattleInfo info, Dice dice)
    {
        foreach (PassiveSkill.Effect effect in passive.getPSEffects(
            Faction.Enemy, PassiveSkill.TriggerTime.Attacked, PassiveSkill.Type.Buff, PassiveSkill.TypeEffect.Immune))
        {
            if (!Occurs(effect, dice))
                continue;
            if (effect.propList is { Length: > 0 } ? KeepsOff(effect, Tables.GetBuff(buffId)) : effect.hasTargetID(buffId))
            {
                info.BPassiveSkillId = passive.id;
                return true;
            }
        }
        return false;
    }

    /// <summary>Gives one buff, unless the subject's passive skill prevents it.</summary>
    public void HandleBuff(
        Unit? caster,
        Unit subject,
        int buffID,
        int fromPassiveSkill = EquippedBuff.NoSource,
        int fromComponent = EquippedBuff.NoSource)
    {
        if (isPassiveImmuneBuff(subject.passiveSkills, buffID, scratchInfo) || Tables.GetBuff(buffID) is not { } buff)
            return;
        int health = handleBuffValue(caster, subject, buff).HPEffect;
        subject.ApplyBuff(caster, buffID, health, Unit.AddBuffType.Normal, 0, fromPassiveSkill, fromComponent);
    }

    /// <summary>Removes one instance of a buff.</summary>
    public void HandleRemoveBuff(
        Unit? caster,
        Unit? subject,
        int buffID,
        int fromPassiveSkill = EquippedBuff.NoSource,
        int fromComponent = EquippedBuff.NoSource) =>
        subject?.RemoveOneBuff(buffID, fromPassiveSkill, fromComponent, caster?.UniqueBattleFieldID ?? 0);

    /// <summary>Of the buffs of a skill, those on properties that a unit is certain to get before the blow.</summary>
    private List<EquippedBuff> FindCertainBuffs(Unit unit, int[] buffs, int[]? odds)
    {
        List<EquippedBuff> found = [];
        for (int i = 0; i < buffs.Length; i++)
        {
            if (OddsAt(odds, i) == Certain && Tables.GetBuff(buffs[i]) is { type: Buff.Type.ModifyProperty } buff
                && unit.GetBuffStack(buff.id) < buff.maxStackCount && !IsImmune(unit.passiveSkills, buff.id, scratchInfo, Dice.OnlyCertain))
                found.Add(new EquippedBuff(buff));
        }
        return found;
    }

    private static int OddsAt(int[]? odds, int index) => index < odds?.Length ? odds[index] : Certain;

    private void TryBuff(Unit A, Unit B, Skill skill, BattleInfo info, int place, int buff, int odds, Skill.AffectType affectType)
    {
        if (!isPassiveImmuneBuff(B.passiveSkills, buff, info))
            GiveBuff(A, B, A, skill, place, buff, odds, affectType);
    }

    private void GiveBuff(Unit A, Unit subject, Unit user, Skill skill, int place, int buffID, int odds, Skill.AffectType affectType)
    {
        for (int tries = GetSkillBuffCount(user, skill, place, affectType); tries > 0; tries--)
        {
            if (!Dice.Succeeds(odds))
                continue;
            int health = Tables.GetBuff(buffID) is { } buff ? handleBuffValue(A, subject, buff).HPEffect : 0;
            subject.ApplyBuff(A, buffID, health, Unit.AddBuffType.Normal);
        }
    }

    private void RemoveBuffs(Unit unit, int[] ids, int[] odds, bool beforeCalc)
    {
        for (int i = 0; i < ids.Length; i++)
        {
            // Without odds the buff is always removed, after the damage.
            if (i >= odds.Length)
            {
                if (!beforeCalc)
                    unit.RemoveBuff(ids[i]);
                continue;
            }
            int chance = Math.Abs(odds[i]);
            if (chance <= Certain != beforeCalc || !Dice.Succeeds(chance <= Certain ? chance : chance - Certain))
                continue;
            // A negative number removes one instance, any other all of them.
            if (odds[i] >= 0)
                unit.RemoveBuff(ids[i]);
            else
                unit.RemoveOneBuff(ids[i], EquippedBuff.NoSource, EquippedBuff.NoSource, 0);
        }
    }

    /// <summary>Whether the effect prevents buffs on this property that raise it (0), lower it (1) or do either (2).</summary>
    private static bool KeepsOff(PassiveSkill.Effect effect, Buff? buff)
    {
        if (buff is null || !effect.hasUnitProp(buff.affectedProperty))
            return false;
        bool raises = buff.propertyMultiplier > 100 || buff.propertyAdder > 0;
        bool lowers = buff.propertyMultiplier < 100 || buff.propertyAdder < 0;
        return (raises || lowers) && (effect.hasTargetID(raises ? 0 : 1) || effect.hasTargetID(2));
    }
}
