using Vellmarch.Shared.Tables.Battle;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;
using BuffStatus = Vellmarch.Battle.Rules.BattleInfo.BuffStatus;

namespace Vellmarch.Battle.Rules;

/// <summary>One hit of one skill, from the first roll to the record that the stage plays.</summary>
public sealed partial class BattleLogic
{
    private const int SuddenDeathDamage = 99999;

    /// <summary>
    /// Decides a hit and applies its side effects: buffs are given and removed, passive skills react. Health is left to the caller.
    /// </summary>
    /// <param name="A">The acting unit.</param>
    /// <param name="B">The target.</param>
    /// <param name="skillLV">The level of the skill; below 0 for the first.</param>
    /// <param name="skill">The skill aimed at B.</param>
    /// <param name="flags">How the hit came about.</param>
    /// <param name="totalDamage">What B has taken from earlier hits of the same action.</param>
    /// <param name="info">A record to fill; null for a new one.</param>
    public BattleInfo GetResult(
        Unit A, Unit B, int skillLV, Skill skill, HitFlags flags = HitFlags.None, int totalDamage = 0, BattleInfo? info = null)
    {
        info ??= new BattleInfo();
        info.Reset();
        isCounterBattle = (flags & HitFlags.Counter) != 0;
        NoteUnits(info, A, B);

        Skill chosen = skill;
        bool isTriggered = GetTriggerSkillByBuff(ref skill, A, B);
        info.triggerSkill = skill;
        info.triggerSkillLV = skillLV;

        if (isOccurrence(A, B, skill))
        {
            HandleBuffs(A, B, skill, info, flags, beforeCalc: true);
            DecideOutcome(new Strike(A, B, skillLV, skill, info, A.gridPos, B.gridPos, Dice), flags);
        }
        else
        {
            info.Result = BattleResult.Flee;
        }
        AnswerDamage(A, B, skill, info, Dice, flags);
        handleFinalDamage(A, B, info, totalDamage, Dice);
        NoteInTurn(A, B, info);

        info.TargetMorale = skill.TargetMoraleDesc;
        info.OwnMorale = skill.MoraleAdd;
        info.TargetChasePoint = skill.TargetChaseDesc;

        HandleBuffs(A, B, skill, info, flags, beforeCalc: false);
        if (isTriggered)
            ConsumeStack(A, B, chosen);
        return info;
    }

    private void NoteUnits(BattleInfo info, Unit A, Unit B)
    {
        info.SubjectUnitUniqueID = A.UniqueBattleFieldID;
        info.SubjectUnitIdx = Battle.Units.IndexOf(A);
        info.ObjectUnitUniqueID = B.UniqueBattleFieldID;
        info.ObjectUnitIdx = Battle.Units.IndexOf(B);
    }

    private void DecideOutcome(in Strike strike, HitFlags flags)
    {
        (Unit A, Unit B, Skill skill, BattleInfo info) = (strike.A, strike.B, strike.Skill, strike.Info);
        if (isHealing(skill))
        {
            info.Damage = HealCalculator(strike);
            if (isHealGiveDamage(B.passiveSkills, Dice))
            {
                info.BPassiveSkillId = B.passiveSkills.id;
                HandleAttackedPassiveBuff(A, B, skill, true);
            }
            else
            {
                info.Result = BattleResult.Heal;
                HandleHealedPassiveBuff(A, B, skill, true);
            }
        }
        else if (skill.Has(Skill.Usage.ProbDeath))
        {
            info.Damage = SuddenDeathDamage;
            info.Result = BattleResult.SuddenDeath;
        }
        else if (skill.Has(Skill.Usage.ClearDebuff))
        {
            ClearDebuffs(B, info);
        }
        else if (isPureBuff(skill))
        {
            info.Result = BattleResult.NoDamage;
            info.BuffResult = BuffStatus.Buff;
        }
        else if (skill.IsSong)
        {
            info.Result = BattleResult.Song;
        }
        else
        {
            DecideDamage(strike, flags);
            HandleAttackedPassiveBuff(A, B, skill, true);
        }
    }

    private void DecideDamage(in Strike strike, HitFlags flags)
    {
        (Unit A, Unit B, Skill skill, BattleInfo info) = (strike.A, strike.B, strike.Skill, strike.Info);
        int damage = Battle.IsLegion ? LegionCalculator(strike) : UsesMagic(skill) ? MagicCalculator(strike) : ValueCalculator(strike);

        info.IsCombo = (flags & HitFlags.Combo) != 0;
        info.IsCriticalHit = isCritical(A, B, skill, info);
        if (info.IsCriticalHit)
            damage = (int)(damage * Data.Rates.CriticalRatio);

        if (isNonBlockSkill(skill))
        {
            DecideMoves(B, skill, info, damage);
            return;
        }
        if (isBlock(info, A, B))
        {
            info.Result = BattleResult.Block;
            return;
        }
        info.Damage = damage;
        info.isLifeSteal = isLifeSteal(skill);
        if ((flags & HitFlags.CannotCounter) != 0 || !isCounterAttack(info, A, B, skill))
            return;
        info.Result = BattleResult.Counter;
        if (isSpecialCounter(B))
        {
            info.Result = BattleResult.SpecialCounter;
            info.BPassiveSkillId = B.passiveSkills.id;
        }
    }

    private void DecideMoves(Unit B, Skill skill, BattleInfo info, int damage)
    {
        info.Damage = damage;
        info.isLifeSteal = isLifeSteal(skill);
        info.Result = (skill.SelfMove >= 1, skill.TargetMove != 0) switch
        {
            (true, true) => BattleResult.AssaultAndKnock,
            (true, false) => BattleResult.Assault,
            (false, true) => BattleResult.Knockback,
            _ => BattleResult.Damage,
        };
        info.selfMove = skill.SelfMove;
        info.targetMove = skill.TargetMove;
        info.moveOrder = BattleInfo.TriggerOrder.Self;

        if (!Dice.isOccurrenceBySumProp(B.passiveSkills.getSpecialEffects(PassiveSkill.Special.NoKnockBack), Battle.mode))
            return;
        info.targetMove = 0;
        info.Result = info.isAssult ? BattleResult.Assault : BattleResult.Damage;
        info.BPassiveSkillId = B.passiveSkills.id;
    }

    private static void ClearDebuffs(Unit B, BattleInfo info)
    {
        B.RemoveAllDebuff();
        info.Result = BattleResult.NoDamage;
        info.BuffResult = BuffStatus.CancelBuff;
    }

    private void NoteInTurn(Unit A, Unit B, BattleInfo info)
    {
        GameState turn = Battle.gameState;
        if (turn.CurrentUnit != A)
            return;
        turn.AddTarget(B.UniqueBattleFieldID);
        if (info.isDealingDamage)
            turn.AddTotalDamage(B.UniqueBattleFieldID, info.Damage);
        else if (info.Result == BattleResult.Heal)
            turn.AddTotalDamage(B.UniqueBattleFieldID, -info.Damage);
    }

    private static bool UsesMagic(Skill skill) => skill.IsMagic || skill.skillType == Skill.Type.Alchemy;
}
