using Vellmarch.Shared.Tables.Battle;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;
using Relation = Vellmarch.Battle.Rules.BattleInfo.Relation;

namespace Vellmarch.Battle.Rules;

/// <summary>Buffs of the target that react to damage: they return it or turn it into a heal.</summary>
public sealed partial class BattleLogic
{
    private const string AbsorbFX = "FX/Skill/Heal4";

    private readonly List<EquippedBuff> usedUpBuffs = [];

    /// <summary>The damage that A's buff returns to B, the unit that made the hit.</summary>
    /// <param name="A">The unit whose buff reacted.</param>
    /// <param name="B">The unit that made the hit.</param>
    /// <param name="skill">The skill with which A reacts.</param>
    /// <param name="counterDamage">The damage to return, from the hit's record.</param>
    public BattleInfo GetSkillCounterResult(Unit A, Unit B, Skill skill, int counterDamage)
    {
        BattleInfo info = new() { triggerSkill = skill };
        NoteUnits(info, A, B);

        float damage = getElementReduceBonus(A, B, skill, info) * counterDamage;
        if (isDamageChange(B.passiveSkills, Faction.Enemy, skill, Dice, out float ratio))
        {
            info.BPassiveSkillId = B.passiveSkills.id;
            damage *= ratio;
        }
        damage = DamageCalculateSkillReduce(A, B, skill, damage, Dice);
        if (!(damage > 0))
        {
            damage = 1;
            info.ElementResult = Relation.Balance;
        }
        if (isImmuneEnemyDamage(B.passiveSkills, skill, Dice))
        {
            info.BPassiveSkillId = B.passiveSkills.id;
            damage = 0;
        }
        info.Damage = (int)damage;
        AnswerDamage(A, B, skill, info, Dice, isThrownBack: true);
        handleFinalDamage(A, B, info, 0, Dice);
        return info;
    }

    /// <param name="A">The acting unit.</param>
    /// <param name="B">The target.</param>
    /// <param name="skill">The skill that hit.</param>
    /// <param name="info">The hit; while it deals damage, B's buffs are checked one by one.</param>
    /// <param name="dice">A preview uses up no buff.</param>
    /// <param name="flags">Allies who join in do not trigger these buffs.</param>
    /// <param name="isThrownBack">Returned damage is not returned again.</param>
    private void AnswerDamage(
        Unit A, Unit B, Skill skill, BattleInfo info, Dice dice, HitFlags flags = HitFlags.None, bool isThrownBack = false)
    {
        usedUpBuffs.Clear();
        for (int i = 0; i < B.buffs.Count && info.isDealingDamage; i++)
        {
            EquippedBuff buff = B.buffs[i];
            if (buff.type == Buff.Type.SkillCounter)
            {
                if (isThrownBack)
                    continue;
                if ((flags & HitFlags.Combo) == 0)
                    DamageCalculateSkillCounter(A, B, skill, info, dice);
            }
            else if (buff.type == Buff.Type.SkillAbsorb)
            {
                Absorb(A, B, skill, info, dice);
            }
            if (buff.IsUsedUp)
                usedUpBuffs.Add(buff);
        }
        foreach (EquippedBuff buff in usedUpBuffs)
            B.RemoveBuff(buff);
    }

    private void Absorb(Unit A, Unit B, Skill skill, BattleInfo info, Dice dice)
    {
        if (!DamageCalculateSkillAbsorb(A, B, skill, info.Damage, dice, out float heal))
            return;
        info.Damage = (int)heal;
        info.extraFXName = AbsorbFX;
        if (isHealGiveDamage(B.passiveSkills, dice))
        {
            info.Result = BattleResult.Damage;
            info.BPassiveSkillId = B.passiveSkills.id;
        }
        else
        {
            info.Result = BattleResult.Heal;
        }
    }
}
