using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Battle.Happening;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;

namespace Vellmarch.Battle;

/// <summary>Carries out what units do. The order of the steps is the order of the dice.</summary>
public partial class StageBattle
{
    private const int MostHits = 50;

    private void Move(Unit unit, Point cell)
    {
        if (cell == unit.gridPos)
            return;
        if (unit.gridPos != unit.lastGridPos)
            throw new InvalidOperationException($"Unit {unit.initIdx} has walked already.");
        field.Place(Units);
        field.LightUpCells(unit.gridPos, new Point(0, IsSinging(unit) ? 0 : unit.MOV), unit.Team, unit.GetMoveOptionFlag(), null, cells);
        if (!cells.Contains(cell) || field.WillCollide(cell, unit) || ways.Search(unit.gridPos, cell, unit.GetFaction(), unit) is not { } way)
            throw new InvalidOperationException($"Unit {unit.initIdx} cannot go to {cell}.");
        unit.gridPos = cell;
        unit.IsMoved = true;
        Tell(new Moved(unit.UniqueBattleFieldID, way[1..].ToArray()));
    }

    private bool IsSinging(Unit unit) => AliveTactics.isSinging && AliveTactics.UseUnit == unit;

    private void Use(Unit unit, EquipSkill equipped, Point target)
    {
        if (!Board.IsInside(target) || !equipped.IsAvailable || !unit.CanSkillCast(equipped.skill, false) || unit.SkillIsBanned(equipped.skill)
            || (!equipped.skill.IsSong && !IsInReach(unit, equipped.skill, target)))
            throw new InvalidOperationException($"Unit {unit.initIdx} cannot use skill {equipped.skill.id} at {target}.");
        isKnockEnemy = false;
        (gameState.CurrentUnit, gameState.CurrentSkill, gameState.CurrentTargetGrid) = (unit, equipped, target);
        gameState.ResetTotalDamage();
        gameState.ResetCurrentTarget();
        if (unit.Team == (int)GameState.Turn.Player)
            gameState.DoPlayerAction();
        unit.CountSkillUse(equipped.skill);
        SetMorale(unit.Team, GetMorale(unit.Team) - equipped.skill.MoraleCost);
        unit.ConsumeSkill(equipped.skill.id);
        var skill = equipped.GetAffectSkill(unit, target);
        gameState.CurrentAffectSkill = skill;
        Tell(new Acted(unit.UniqueBattleFieldID, skill.id, equipped.Lv, target, Role.Own));
        if (Rules.CalculateSkillUseHP(skill, unit) is > 0 and var cost)
        {
            unit.HP = Math.Clamp(unit.HP - cost, 1, unit.MaxHP);
            Tell(new HealthChanged(unit.UniqueBattleFieldID, -cost, unit.HP, skill.id, IsBuff: false));
        }

        unit.CheckPlaceBuff();
        LightUpEffectCells(unit, target, skill);
        if (Rules.ActWithoutHits(unit, skill, target, gameState.CurrentEffectedGrids.ToArray()))
            TellDeed(unit, skill, equipped.Lv, target);
        else if (skill.IsMagic || skill.skillType == Skill.Type.Alchemy || BattleLogic.isHealing(skill))
            MagicAttack(unit, skill, equipped.Lv, Targets(unit, skill, gameState.CurrentEffectedGrids));
        else
            MeleeAttack(unit, skill, equipped.Lv, target);

        foreach (var (struck, info) in Rules.DefenderBuffAct(unit, skill))
            Wound(info, unit.supporterUnit ?? unit, struck, skill, 0);
        LetFall();
        Rules.HandleEffectAtEnd();
        Rules.UpdateBuff();
    }

    private void TellDeed(Unit unit, Skill skill, int level, Point target)
    {
        if (skill.IsSong)
            Tell(new SongBegan(unit.UniqueBattleFieldID, skill.id, level));
        else if (skill.IsBuffZone)
            Tell(new ZoneLaid(skill.buffIDs.Length > 0 ? skill.buffIDs[0] : 0, target));
    }

    private static bool CanHit(Unit unit, Unit other, Skill skill) => skill.Has(unit.IsFriendly(other) ? Skill.Usage.Teammate : Skill.Usage.Enemy);

    private List<Unit> Targets(Unit unit, Skill skill, List<Point> cells)
    {
        List<Unit> targets = [];
        foreach (var cell in cells)
        {
            if (GetUnit(cell) is { } other && CanHit(unit, other, skill) && !targets.Contains(other))
                targets.Add(other);
        }

        return targets;
    }

    private void MeleeAttack(Unit unit, Skill skill, int level, Point cell)
    {
        var targets = Targets(unit, skill, gameState.CurrentEffectedGrids);
        var centre = CentreOfPush(skill, unit, cell, null);
        // Who is pushed away must not be in the way of the next one.
        targets = [.. skill.TargetMove > 0 ? targets.OrderByDescending(other => other.gridPos.ManhattanDistance(centre)) : targets.OrderBy(other => other.gridPos.ManhattanDistance(centre))];
        PhysicalAttackAct(unit, skill, level, targets, cell, isCounter: false);
        _ = targets.Exists(other => Rules.CheckGodOfWar(unit, other));
    }

    private static Point CentreOfPush(Skill skill, Unit unit, Point cell, Unit? target) =>
        skill.TargetMove != 0 && skill.Pattern is Skill.AttackPattern.BombAE or Skill.AttackPattern.BombXAE && skill.EffectedRange > 0 && target?.gridPos != cell
            ? cell
            : unit.gridPos;

    private void PhysicalAttackAct(Unit attacker, Skill skill, int level, List<Unit> targets, Point cell, bool isCounter)
    {
        targets = targets.FindAll(static target => target.HP > 0);
        if (attacker.HP < 1 || targets.Count == 0)
            return;

        // Everything is decided before anything is shown, hit by hit and target by target.
        var hits = Math.Clamp(skill.multiHit, 1, MostHits);
        var cannotBeAnswered = skill.id == Rules.Tables.CounterSkillIndex || skill.id == Rules.Tables.ComboSkillIndex || skill.id == Rules.Tables.ComboShootSkillIndex;
        var results = new List<BattleInfo>();
        var totals = new int[targets.Count];
        List<Unit> counters = [], specialCounters = [];
        List<(Unit Unit, BattleInfo Info)> skillCounters = [];
        for (var hit = 0; hit < hits; hit++)
        {
            for (var i = 0; i < targets.Count; i++)
            {
                var flags = (isCounter ? HitFlags.Counter : HitFlags.None) | (hit > 0 || cannotBeAnswered ? HitFlags.CannotCounter : HitFlags.None);
                var info = Rules.GetResult(attacker, targets[i], level, skill, flags, totals[i]);
                if (info.Result == BattleResult.Damage)
                    totals[i] += info.Damage;
                else if (info.Result == BattleResult.Counter)
                    counters.Add(targets[i]);
                else if (info.Result == BattleResult.SpecialCounter)
                    specialCounters.Add(targets[i]);
                if (info.skillCounterBuffID >= 0)
                    skillCounters.Add((targets[i], info));
                results.Add(info);
            }
        }

        foreach (var unit in specialCounters)
            StrikeBack(unit, attacker, Role.SpecialCounter);
        if (attacker.HP < 1)
            return;

        if (skill.SelfMove > 0)
            Push(attacker, Rules.KnockOrAssult(attacker, targets[^1].gridPos - attacker.gridPos, skill.Range, isAssult: true), isCharge: true);

        List<(Unit Unit, Skill Skill)> joining = [];
        List<Unit> chased = [];
        var hasMorale = false;
        for (var hit = 0; hit < hits; hit++)
        {
            for (var i = 0; i < targets.Count; i++)
            {
                var (target, info) = (targets[i], results[hit * targets.Count + i]);
                if (info.isKnockback)
                    Push(target, Rules.KnockOrAssult(target, target.gridPos - CentreOfPush(skill, attacker, cell, target), info.targetMove, isAssult: false), isCharge: false);
                if (hit == 0 && targets.Count == 1 && info.isComboable)
                    joining = Rules.GetComboAttackers(attacker, target, !cannotBeAnswered && skill.CanTriggerCombo);
                if (!hasMorale)
                    Rules.CaleMorale(info, attacker, target);
                hasMorale |= info.Damage > 0;
                if (hit == 0 && info.Result != BattleResult.Flee && attacker.AddChasePointToOtherAndCheckBeChased(target, info.TargetChasePoint))
                    chased.Add(target);
                Wound(info, attacker, target, skill, hit);
            }
        }

        if (joining.Count > 0)
            ComboAttackAct(joining, targets[0], totals[0]);
        LetFall();
        if (chased.Count > 0)
            ChaseAttackAct(attacker, chased);
        foreach (var target in targets)
            Rules.CheckKillingBlowPassive(attacker, target);
        foreach (var (unit, info) in skillCounters)
        {
            if (attacker.HP > 0)
                SkillCounterAttackAct(unit, attacker, skill, info);
        }

        foreach (var unit in counters)
            StrikeBack(unit, attacker, Role.Counter);
    }

    private void StrikeBack(Unit unit, Unit attacker, Role role)
    {
        if (unit.HP < 1 || attacker.HP < 1 || Rules.GetCounterSkill(unit) is not { } skill)
            return;
        Tell(new Acted(unit.UniqueBattleFieldID, skill.id, EquipSkill.Unlearned, attacker.gridPos, role));
        if (skill.IsMagic || skill.skillType == Skill.Type.Alchemy)
            MagicAttack(unit, skill, EquipSkill.Unlearned, [attacker]);
        else
            PhysicalAttackAct(unit, skill, EquipSkill.Unlearned, [attacker], attacker.gridPos, isCounter: true);
        LetFall();
    }

    private void ComboAttackAct(List<(Unit Unit, Skill Skill)> joining, Unit target, int total)
    {
        foreach (var (friend, skill) in joining)
        {
            Tell(new Acted(friend.UniqueBattleFieldID, skill.id, EquipSkill.Unlearned, target.gridPos, Role.Combo));
            var goesOn = true;
            var isChasePointTaken = false;
            for (var hit = 0; hit < Math.Clamp(skill.multiHit, 1, MostHits); hit++)
            {
                var info = Rules.GetResult(friend, target, EquipSkill.Unlearned, skill, HitFlags.Combo | HitFlags.CannotCounter, total);
                Wound(info, friend, target, skill, hit);
                if (info.Result == BattleResult.Damage)
                    total += info.Damage;
                goesOn &= info.isComboable;
                if (hit == 0)
                    Rules.CaleMorale(info, friend, target);
                if (!isChasePointTaken && info.Result != BattleResult.Flee && info.TargetChasePoint != 0)
                {
                    isChasePointTaken = true;
                    friend.AddChasePointToOtherAndCheckBeChased(target, info.TargetChasePoint);
                }
            }

            if (!goesOn)
                break;
        }
    }

    private void ChaseAttackAct(Unit unit, List<Unit> targets)
    {
        if (unit.supporterUnit is not { } supporter || Rules.Tables.GetSkill(supporter.supportSkill) is not { } skill)
            return;
        Tell(new Acted(supporter.UniqueBattleFieldID, skill.id, 1, targets[0].gridPos, Role.Chase));
        var hasMorale = false;
        for (var hit = 0; hit < Math.Clamp(skill.multiHit, 1, MostHits); hit++)
        {
            foreach (var target in targets)
            {
                target.ResetChasePoint();
                var info = Rules.GetResult(supporter, target, 1, skill, HitFlags.Chase | HitFlags.CannotCounter);
                if (info.isKnockback)
                    Push(target, Rules.KnockOrAssult(target, target.gridPos - unit.gridPos, info.targetMove, isAssult: false), isCharge: false);
                if (!hasMorale)
                    Rules.CaleMorale(info, supporter, target);
                hasMorale |= info.Damage > 0;
                Wound(info, supporter, target, skill, hit);
            }
        }

        LetFall();
        unit.OpenSupportBuffButton();
    }

    /// <summary>A target throws the skill back; that may be thrown back again.</summary>
    private void SkillCounterAttackAct(Unit unit, Unit target, Skill skill, BattleInfo answered)
    {
        for (var depth = 0; depth < MostHits && unit.HP > 0; depth++)
        {
            Tell(new Acted(unit.UniqueBattleFieldID, skill.id, 1, target.gridPos, Role.SkillCounter));
            answered = Rules.GetSkillCounterResult(unit, target, skill, answered.skillCounterValue);
            Rules.CheckKillingBlowPassive(unit, target);
            Wound(answered, unit, target, skill, 0);
            LetFall();
            if (answered.skillCounterBuffID < 0)
                return;
            (unit, target) = (target, unit);
        }
    }

    /// <summary>Each target is decided when the effect reaches it, which is in the order of the cells.</summary>
    private void MagicAttack(Unit unit, Skill skill, int level, List<Unit> targets)
    {
        List<Unit> chased = [];
        var hasEarned = false;
        foreach (var target in targets)
        {
            var info = Rules.GetResult(unit, target, level, skill);
            Wound(info, unit, target, skill, 0);
            Rules.CaleMorale(info, unit, target);
            if (info.Result != BattleResult.Flee && unit.AddChasePointToOtherAndCheckBeChased(target, info.TargetChasePoint))
                chased.Add(target);
            if (info.skillCounterBuffID >= 0 && unit.HP > 0)
                SkillCounterAttackAct(target, unit, skill, info);
            hasEarned = hasEarned || Rules.CheckGodOfWar(unit, target);
            Rules.CheckKillingBlowPassive(unit, target);
        }

        LetFall();
        if (chased.Count > 0)
            ChaseAttackAct(unit, chased);
    }

    private void Push(Unit unit, Point cell, bool isCharge)
    {
        if (cell == unit.gridPos)
            return;
        unit.lastGridPos = unit.gridPos = cell;
        unit.CheckPlaceBuff();
        Tell(new Pushed(unit.UniqueBattleFieldID, cell, isCharge));
    }

    /// <summary>Health changes now; who has none left falls when the blows are over.</summary>
    private void Wound(BattleInfo info, Unit by, Unit unit, Skill skill, int hit)
    {
        if (info.isDealingDamage)
        {
            if (IsSinging(unit))
                AliveTactics.StopSinging();
            if (info.isSuddenDeath)
                info.Damage = unit.MaxHP + 1;
            unit.HP = Math.Max(0, unit.HP - info.Damage);
        }
        else if (info.Result == BattleResult.Heal)
        {
            unit.HP = Math.Min(unit.MaxHP, unit.HP + info.Damage);
        }

        Tell(new Struck(by.UniqueBattleFieldID, unit.UniqueBattleFieldID, info.triggerSkill?.id ?? skill.id, info.Result, info.Damage, unit.HP, info.IsCriticalHit, hit, info.extraFXName));
        if (info.isLifeSteal && info.isDealingDamage && gameState.CurrentUnit is { HP: > 0 } thief)
        {
            var gain = Rules.HealCalculator(info.Damage * 0.5f, thief.GetSympathyPropertyValue(Property.SS_Recover), thief, false);
            thief.HP = Math.Min(thief.MaxHP, thief.HP + gain);
            Tell(new HealthChanged(thief.UniqueBattleFieldID, gain, thief.HP, skill.id, IsBuff: false));
        }

        if (unit.HP < 1 && !unit.dying)
        {
            isKnockEnemy |= !unit.IsFriendly(by);
            dying.Add(unit);
        }
    }

    private readonly List<Unit> dying = [];

    protected void LetFall()
    {
        foreach (var unit in Units)
        {
            if (unit.HP < 1 && !dying.Contains(unit))
                dying.Add(unit);
        }

        for (var i = 0; i < dying.Count; i++)
        {
            if (dying[i] is { HP: < 1, isDead: false } unit)
                unit.Death();
        }

        dying.Clear();
    }
}
