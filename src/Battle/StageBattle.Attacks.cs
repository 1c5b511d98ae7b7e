using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Battle.Happening;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;

namespace Vellmarch.Battle;

/// <summary>Physical attacks and magic, and all that follows from them.</summary>
public partial class StageBattle
{
    private void MeleeAttack(Unit unit, EquipSkill equipped, Skill skill, Point target, Point[] cells)
    {
        List<Unit> targets = SubjectsOn(cells, unit, skill);
        foreach (Point cell in skill.LeadsTarget ? cells : [])
        {
            if (GetUnit(cell) is { } led && targets.Contains(led))
                led.BeingLead();
        }
        // A pushed target must not be in the way of the next one.
        Point centre = CentreOfPush(skill, unit, target, null);
        targets = skill.TargetMove > 0
            ? FarthestFirst(targets, centre)
            : [.. targets.OrderBy(subject => subject.gridPos.ManhattanDistance(centre))];
        PhysicalAttackAct(unit, skill, equipped, targets, target);
        foreach (Unit subject in targets)
        {
            if (Rules.CheckGodOfWar(unit, subject))
                break;
        }
    }

    private static List<Unit> FarthestFirst(List<Unit> targets, Point centre) =>
        [.. targets.OrderByDescending(subject => subject.gridPos.ManhattanDistance(centre))];

    /// <summary>The origin of a push: targets of a bomb fly away from its middle, all others from the attacker.</summary>
    private static Point CentreOfPush(Skill skill, Unit unit, Point cell, Unit? target)
    {
        bool isBomb =
            skill is { TargetMove: not 0, EffectedRange: > 0, Pattern: Skill.AttackPattern.BombAE or Skill.AttackPattern.BombXAE };
        return isBomb && target?.gridPos != cell ? cell : unit.gridPos;
    }

    private void PushBack(BattleInfo info, Skill skill, Unit unit, Point cell, Unit target)
    {
        Point way = target.gridPos - CentreOfPush(skill, unit, cell, target);
        if (info.isKnockback)
            Push(target, Rules.KnockOrAssult(target, way, info.targetMove, isAssult: false), isCharge: false);
    }

    /// <param name="attacker">The attacking unit.</param>
    /// <param name="skill">The skill that takes effect.</param>
    /// <param name="equipped">The chosen skill, which may be returned by the target.</param>
    /// <param name="targets">In the order in which they are hit.</param>
    /// <param name="cell">What it is aimed at.</param>
    /// <param name="depth">How many attacks in a row have countered each other before this one.</param>
    private void PhysicalAttackAct(Unit attacker, Skill skill, EquipSkill equipped, List<Unit> targets, Point cell, int depth = 0)
    {
        targets = targets.FindAll(static target => target.HP > 0);
        if (attacker.HP < 1 || targets.Count == 0)
            return;
        BattleTables tables = Rules.Tables;
        bool isCounter = skill.id == tables.CounterSkillIndex;
        bool isCombo = skill.id == tables.ComboSkillIndex || skill.id == tables.ComboShootSkillIndex;
        bool cannotBeAnswered = isCounter || isCombo || depth >= Skill.MostHits;
        int[] totals = new int[targets.Count];
        HitFlags flags = (isCounter ? HitFlags.Counter : HitFlags.None) | (cannotBeAnswered ? HitFlags.CannotCounter : HitFlags.None);
        List<BattleInfo> results = DecideHits(attacker, skill, equipped.Lv, targets, flags, totals);

        StrikeBack(BattleResult.SpecialCounter, Role.SpecialCounter);
        if (attacker.HP < 1)
            return;
        if (results.Exists(static info => info.Result == BattleResult.SpecialCounter))
            Tell(new Strikes(attacker.UniqueBattleFieldID));
        if (skill.SelfMove > 0)
        {
            // The middle of a big target may lie off the line of the charge.
            Point way = cell - attacker.gridPos;
            Push(attacker, Rules.KnockOrAssult(attacker, way, skill.Range, isAssult: true), isCharge: true);
        }
        (List<(Unit Unit, Skill Skill)> joining, List<Unit> chased) = LandBlows(
            attacker, skill, targets, cell, results, !cannotBeAnswered && skill.CanTriggerCombo);
        if (joining.Count > 0)
            ComboAttackAct(joining, targets[0], totals[0]);
        LetFall();
        ChaseAttackAct(attacker, chased);
        foreach (Unit target in targets)
            Rules.CheckKillingBlowPassive(attacker, target);
        for (int i = 0; i < results.Count; i++)
        {
            if (results[i].skillCounterBuffID >= 0)
                SkillCounterAttackAct(targets[i % targets.Count], attacker, equipped, results[i]);
        }
        StrikeBack(BattleResult.Counter, Role.Counter);

        void StrikeBack(BattleResult result, Role role)
        {
            for (int i = 0; i < results.Count; i++)
            {
                if (results[i].Result == result)
                    CounterAttack(targets[i % targets.Count], attacker, role, depth + 1);
            }
        }
    }

    /// <summary>
    /// Decides all hits before the first one lands, hit by hit and target by target. Only the first of a target can be countered.
    /// </summary>
    /// <param name="totals">Takes the damage to each target.</param>
    private List<BattleInfo> DecideHits(Unit attacker, Skill skill, int level, List<Unit> targets, HitFlags flags, int[] totals)
    {
        List<BattleInfo> results = new(skill.Hits * targets.Count);
        for (int hit = 0; hit < skill.Hits; hit++)
        {
            for (int i = 0; i < targets.Count; i++)
            {
                BattleInfo info = Rules.GetResult(
                    attacker, targets[i], level, skill, hit > 0 ? flags | HitFlags.CannotCounter : flags, totals[i]);
                if (info.Result == BattleResult.Damage)
                    totals[i] += info.Damage;
                results.Add(info);
            }
        }
        return results;
    }

    /// <summary>Applies the decided hits one after the other.</summary>
    private (List<(Unit Unit, Skill Skill)> Joining, List<Unit> Chased) LandBlows(
        Unit attacker, Skill skill, List<Unit> targets, Point cell, List<BattleInfo> results, bool canJoin)
    {
        List<(Unit, Skill)> joining = [];
        List<Unit> chased = [];
        bool hasMorale = false;
        for (int i = 0; i < results.Count; i++)
        {
            (Unit target, BattleInfo info, int hit) = (targets[i % targets.Count], results[i], i / targets.Count);
            PushBack(info, skill, attacker, cell, target);

            // Allies join in when an attack has a single target, and only after the first hit.
            if (i == 0 && targets.Count == 1 && info.isComboable)
                joining = Rules.GetComboAttackers(attacker, target, canJoin);
            if (!hasMorale)
                Rules.CaleMorale(info, attacker, target);
            hasMorale |= info.Damage > 0;
            if (hit == 0 && CalcChasePoint(info, attacker, target))
                chased.Add(target);
            Wounding(info, attacker, target, skill, hit);
        }
        return (joining, chased);
    }

    /// <summary>Lets a target counter, if both units are still alive.</summary>
    private void CounterAttack(Unit unit, Unit attacker, Role role, int depth)
    {
        if (unit.HP < 1 || attacker.HP < 1 || Rules.GetCounterSkill(unit, Rules.Dice) is not { } named)
            return;
        Skill skill = Rules.GetSwitchSkill(named, unit, unit.gridPos, attacker.gridPos);
        EquipSkill equipped = new(skill);
        TellFollowUp(unit, skill, attacker, role);
        if (skill.IsMagic || skill.skillType == Skill.Type.Tactical)
            MagicAttack(unit, skill, attacker.gridPos, [attacker]);
        else
            PhysicalAttackAct(unit, skill, equipped, [attacker], attacker.gridPos, depth);
    }

    /// <summary>
    /// Decides each target when the magic reaches it, in the order of the cells. Magic that counters a skill has that skill's level.
    /// </summary>
    private void MagicAttack(Unit unit, Skill skill, Point cell, List<Unit> targets)
    {
        if (skill.TargetMove > 0)
            targets = FarthestFirst(targets, CentreOfPush(skill, unit, cell, null));
        EquipSkill chosen = gameState.CurrentSkill!;
        List<Unit> chased = [];
        bool hasEarned = false;
        foreach (Unit target in targets)
        {
            BattleInfo info = Rules.GetResult(unit, target, chosen.Lv, skill);
            PushBack(info, skill, unit, cell, target);
            Rules.CaleMorale(info, unit, target);
            if (CalcChasePoint(info, unit, target))
                chased.Add(target);
            Wounding(info, unit, target, skill);
            SkillCounterAttackAct(target, unit, chosen, info);
            if (skill.LeadsTarget)
                target.BeingLead();
            hasEarned = hasEarned || Rules.CheckGodOfWar(unit, target);
            Rules.CheckKillingBlowPassive(unit, target);
        }
        LetFall();
        ChaseAttackAct(unit, chased);
    }

    /// <summary>Allies attack a target one after the other; it falls only after the last attack.</summary>
    private void ComboAttackAct(List<(Unit Unit, Skill Skill)> joining, Unit target, int total)
    {
        foreach ((Unit friend, Skill skill) in joining)
        {
            TellFollowUp(friend, skill, target, Role.Combo);
            bool goesOn = true;
            bool isWornDown = false;
            for (int hit = 0; hit < skill.Hits; hit++)
            {
                BattleInfo info = Rules.GetResult(
                    friend, target, EquipSkill.Unlearned, skill, HitFlags.Combo | HitFlags.CannotCounter, total);
                if (info.Result == BattleResult.Damage)
                    total += info.Damage;
                goesOn &= info.isComboable;
                if (hit == 0)
                    Rules.CaleMorale(info, friend, target);
                if (!isWornDown && info.Result != BattleResult.Flee && info.TargetChasePoint != 0)
                {
                    isWornDown = true;
                    CalcChasePoint(info, friend, target);
                }
                Wounding(info, friend, target, skill, hit);
            }
            if (!goesOn)
                return;
        }
    }

    /// <summary>
    /// The partner behind a unit attacks the targets whose chase points are used up, and then offers a blessing, also if all of them have
    /// fallen before.
    /// </summary>
    private void ChaseAttackAct(Unit unit, List<Unit> targets)
    {
        if (targets.Count == 0 || unit.supporterUnit is not { } supporter || Rules.Tables.GetSkill(supporter.supportSkill) is not { } skill)
            return;
        targets.RemoveAll(static target => target.HP < 1);
        if (targets.Count > 0)
            Chase(unit, supporter, skill, targets);
        if (unit.OpenSupportBuffButton())
            Tell(new SupportOffered(unit.UniqueBattleFieldID));
    }

    private void Chase(Unit unit, Unit supporter, Skill skill, List<Unit> targets)
    {
        // The partner attacks from where its unit stands now, so that heights count from there.
        supporter.gridPos = supporter.lastGridPos = unit.gridPos;
        TellFollowUp(supporter, skill, targets[0], Role.Chase);
        bool hasMorale = false;
        for (int hit = 0; hit < skill.Hits; hit++)
        {
            foreach (Unit target in targets)
            {
                target.ResetChasePoint();
                BattleInfo info = Rules.GetResult(supporter, target, 1, skill, HitFlags.Chase | HitFlags.CannotCounter);
                PushBack(info, skill, unit, gameState.CurrentTargetGrid, target);
                if (!hasMorale)
                    Rules.CaleMorale(info, supporter, target);
                hasMorale |= info.Damage > 0;
                Wounding(info, supporter, target, skill, hit);
            }
        }
        LetFall();
    }

    /// <summary>A target returns the skill that hit it; that may be returned again.</summary>
    private void SkillCounterAttackAct(Unit unit, Unit target, EquipSkill equipped, BattleInfo answered)
    {
        for (int depth = 0; depth < Skill.MostHits && answered.skillCounterBuffID >= 0 && unit.HP > 0 && target.HP > 0; depth++)
        {
            Skill skill = equipped.GetAffectSkill(unit, target.gridPos);
            TellFollowUp(unit, skill, target, Role.SkillCounter);
            answered = Rules.GetSkillCounterResult(unit, target, skill, answered.skillCounterValue);
            Rules.CheckKillingBlowPassive(unit, target);
            Wounding(answered, unit, target, skill);
            LetFall();
            (unit, target) = (target, unit);
        }
    }

    private void TellFollowUp(Unit unit, Skill skill, Unit target, Role role)
    {
        unit.LookAt(unit.gridPos, target.gridPos);
        Tell(new Acted(unit.UniqueBattleFieldID, skill.id, skill.id, EquipSkill.Unlearned, target.gridPos, [target.gridPos], role));
    }
}
