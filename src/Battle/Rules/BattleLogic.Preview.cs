using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;
using BuffStatus = Vellmarch.Battle.Rules.BattleInfo.BuffStatus;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// Previews of actions, for panels and for the computer player. Nothing changes and nothing rolls. Misses, criticals, blocks, counters and
/// all other uncertain effects are left out.
/// </summary>
public sealed partial class BattleLogic
{
    /// <summary>Previews one hit and gives its damage or heal.</summary>
    /// <param name="A">The acting unit.</param>
    /// <param name="Apos">The cell that it would act from.</param>
    /// <param name="B">The target.</param>
    /// <param name="Bpos">The target's cell.</param>
    /// <param name="skillLV">The level of a skill that A has not equipped.</param>
    /// <param name="skill">The skill used on B.</param>
    /// <param name="isAI">The preview is for the computer player, which taunts attract.</param>
    /// <param name="info">A record to fill; callers that ask often keep one.</param>
    public int ProbeResultValue(Unit A, Point Apos, Unit B, Point Bpos, int skillLV, Skill skill, bool isAI, BattleInfo info)
    {
        info.Reset();
        NoteUnits(info, A, B);

        int cost = CalculateSkillUseHP(skill, A);
        if (cost > 0)
        {
            A = A.CloneData();
            A.HP -= cost;
        }
        GetTriggerSkillByBuff(ref skill, A, B);
        Strike strike = new(A, B, skillLV, skill, info, Apos, Bpos, Dice.OnlyCertain, isAI);
        if (isHealing(skill))
        {
            info.Damage = HealCalculator(strike);
            if (isHealGiveDamage(B.passiveSkills, Dice.OnlyCertain))
                info.BPassiveSkillId = B.passiveSkills.id;
            else
                info.Result = BattleResult.Heal;
        }
        else if (skill.Has(Skill.Usage.ProbDeath))
        {
            info.Result = BattleResult.SuddenDeath;
        }
        else if (skill.Has(Skill.Usage.ClearDebuff))
        {
            info.Result = BattleResult.NoDamage;
            info.BuffResult = BuffStatus.CancelBuff;
        }
        else if (isPureBuff(skill) || skill.IsBuffZone)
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
            info.Damage = UsesMagic(skill) ? MagicCalculator(strike) : ValueCalculator(strike);
            info.isLifeSteal = isLifeSteal(skill);
        }
        // Nothing lessens what draws the computer player to a taunter.
        if (!isAI || !info.isDealingDamage || PullOn(A, B) == 0)
            handleFinalDamage(A, B, info, 0, Dice.OnlyCertain);
        return info.Damage;
    }

    /// <summary>
    /// Previews one hit for the player who aims it: both units already have the buffs that the skill is certain to give before the blow,
    /// and the target those that throw damage back or drink it.
    /// </summary>
    public Foretold Foretell(Unit A, Point Apos, Unit B, int skillLV, Skill skill, BattleInfo info)
    {
        GetTriggerSkillByBuff(ref skill, A, B);
        bool endsSong = Battle.AliveTactics.EndsWith(A, skill);
        Unit actor = A.Imagine(endsSong), target = A == B ? actor : B.Imagine(endsSong);
        int hits = ProbeHitRate(actor, target, skill);
        List<EquippedBuff> coming = FindCertainBuffs(target, skill.buffIDs, skill.buffProb);
        List<EquippedBuff> own = skill.affectType.Length > 0 ? [] : FindCertainBuffs(actor, skill.sBuffIDs, skill.sBuffProb);
        coming.ForEach(target.AddBuff);
        own.ForEach(actor.AddBuff);
        ProbeResultValue(actor, Apos, target, A == B ? Apos : B.gridPos, skillLV, skill, false, info);
        AnswerDamage(actor, target, skill, info, Dice.OnlyCertain);
        int criticals = ProbeCriticalRate(actor, target, skill, info), counters = ProbeCounterRate(actor, Apos, target, skill);
        // Whoever is hit stops singing before it strikes back.
        actor.HearsNoSong = target.HearsNoSong = endsSong || Battle.AliveTactics.IsSungBy(B);
        return new Foretold(
            info.Damage, hits, criticals, counters, counters > 0 ? ForetellCounter(target, actor, Apos, skillLV) : 0);
    }

    /// <summary>Previews the damage with which A strikes back, all its hits together.</summary>
    /// <param name="Bpos">The cell from which B would attack.</param>
    /// <param name="skillLV">The level of B's skill; magic that answers it has the same.</param>
    private int ForetellCounter(Unit A, Unit B, Point Bpos, int skillLV)
    {
        if (GetCounterSkill(A, Dice.OnlyCertain) is not { } named)
            return 0;
        Skill skill = GetSwitchSkill(named, A, A.gridPos, Bpos);
        int level = skill.IsMagic ? skillLV : EquipSkill.Unlearned;
        BattleInfo info = new();
        Strike strike = new(A, B, level, skill, info, A.gridPos, Bpos, Dice.OnlyCertain);
        info.Damage = UsesMagic(skill) ? MagicCalculator(strike) : ValueCalculator(strike);
        AnswerDamage(A, B, skill, info, Dice.OnlyCertain);
        if (skill.id == Tables.CounterSkillIndex)
            StrengthenCounter(A, info, Dice.OnlyCertain);
        handleFinalDamage(A, B, info, 0, Dice.OnlyCertain);
        return info.isDealingDamage ? info.Damage * (skill.IsMagic ? 1 : skill.Hits) : 0;
    }

    /// <summary>
    /// Previews what the allies who join in add to an attack. Each attack takes chase points, and once the last is gone, the target is
    /// broken for all who follow.
    /// </summary>
    /// <param name="A">The unit that they join.</param>
    /// <param name="first">The skill that they follow.</param>
    public int ForetellJoint(Unit A, IEnumerable<(Unit Unit, Skill Skill)> joining, Unit B, Skill first, BattleInfo info)
    {
        bool endsSong = Battle.AliveTactics.EndsWith(A, first);
        Unit target = B.Imagine(endsSong);
        int left = B.chasePoint, damage = 0;
        Wear(first);
        foreach ((Unit friend, Skill skill) in joining)
        {
            damage += ProbeResultValue(
                friend.Imagine(endsSong), friend.gridPos, target, B.gridPos, EquipSkill.Unlearned, skill, false, info);
            Wear(skill);
        }
        return damage;

        void Wear(Skill skill)
        {
            if (left > 0 && left <= skill.TargetChaseDesc)
                FindCertainBuffs(target, B.breakBuff, odds: null).ForEach(target.AddBuff);
            left -= skill.TargetChaseDesc;
        }
    }

    /// <summary>The health that a skill costs its user; at least one point remains.</summary>
    public int CalculateSkillUseHP(Skill skill, Unit user)
    {
        if (!skill.Has(Skill.Usage.UseHP))
            return 0;
        float share = skill.extra.Length > 0 ? Math.Max(0, skill.extra[0]) : 0;
        int flat = skill.extra.Length > 1 ? (int)skill.extra[1] : 0;
        int cost = GetDamageInStage(flat + (int)(share * user.HP));
        return user.HP - Math.Max(1, Math.Min(user.HP - cost, user.MaxHP));
    }

    /// <summary>A hit as the player who aims it is told beforehand.</summary>
    /// <param name="Value">The damage, or the health that it gives back.</param>
    /// <param name="Hits">The chance that it does damage, in percent; the next two are chances as well.</param>
    /// <param name="Critical">That it is critical.</param>
    /// <param name="Counters">That the target strikes back.</param>
    /// <param name="Answer">The damage that it does then.</param>
    public readonly record struct Foretold(int Value, int Hits, int Critical, int Counters, int Answer);
}
