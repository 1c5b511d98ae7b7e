using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Battle.Happening;

namespace Vellmarch.Battle;

/// <summary>Carries out the actions of units. The order of the steps is the order of the rolls.</summary>
public partial class StageBattle
{
    /// <summary>The number of the next zone.</summary>
    private int unitPlaceBuffId;

    /// <summary>A unit uses a skill: it pays the cost, acts, and ends its action.</summary>
    private void UseSkill(Unit unit, EquipSkill equipped, Point target)
    {
        (gameState.CurrentUnit, gameState.CurrentSkill, gameState.CurrentTargetGrid) = (unit, equipped, target);
        gameState.ResetTotalDamage();
        gameState.ResetCurrentTarget();
        unit.CountSkillUse(equipped.skill);
        SetMorale(unit.Team, GetMorale(unit.Team) - equipped.skill.MoraleCost);
        if (!equipped.IsGift)
            unit.ConsumeSkill(equipped.skill.id);
        else if (unit._naturalSkill is { } natural)
            Take(itemStocks, PayerOf(unit), natural.itemID, natural.itemNum);

        Skill skill = equipped.GetAffectSkill(unit, target);
        gameState.CurrentAffectSkill = skill;
        Point[] cells = GetEffectCells(unit, target, skill);
        unit.LookAt(unit.gridPos, target);
        // Where the target's or the user's buffs call another skill, that one is named.
        Skill named = skill;
        if (cells.Length == 1)
            Rules.GetTriggerSkillByBuff(ref named, unit, GetUnit(target));
        Tell(new Acted(unit.UniqueBattleFieldID, named.id, equipped.skill.id, equipped.Lv, target, cells, Role.Own));
        if (Rules.CalculateSkillUseHP(skill, unit) is > 0 and var cost)
            ChangeHealth(unit, -cost, skill.id, Cause.Price, least: 1);

        unit.CheckPlaceBuff();
        if (skill.LeadsUser)
            unit.BeingLead();
        if (AliveTactics.EndsWith(unit, skill))
            AliveTactics.StopSinging();

        Act(unit, equipped, skill, target, cells);
        DefenderBuffAct(unit, skill);
        Rules.HandleEffectAtEnd();
        unit.FinishAction();
        Rules.UpdateBuff();
    }

    /// <summary>Runs the action for the kind of skill; the first that fits is taken.</summary>
    private void Act(Unit unit, EquipSkill equipped, Skill skill, Point target, Point[] cells)
    {
        if (skill.IsSong)
            SongAction(unit, equipped, skill);
        else if (BattleLogic.isHealing(skill))
            HealAction(unit, equipped, skill, cells);
        else if (skill.IsLead)
            LeadAction(cells);
        else if (skill.IsIdle)
            return;
        else if (skill.IsMagic)
            MagicAttack(unit, skill, target, SubjectsOn(cells, unit, equipped.skill));
        else if (skill.skillType == Skill.Type.Summon)
            SummonAction(unit, skill, cells);
        else if (skill.IsBuffZone)
            BuffZone(skill, target, cells);
        else if (skill.skillType == Skill.Type.Tactical)
            MagicAttack(unit, skill, target, SubjectsOn(cells, unit, equipped.skill));
        else
            MeleeAttack(unit, equipped, skill, target, cells);
    }

    /// <summary>The valid targets of a skill on the given cells, props included, each once.</summary>
    private List<Unit> SubjectsOn(Point[] cells, Unit unit, Skill skill)
    {
        List<Unit> subjects = [];
        foreach (Point cell in cells)
        {
            if ((GetUnit(cell) ?? GetProp(cell)) is { } subject && IsMeantFor(skill, unit, subject) && !subjects.Contains(subject))
                subjects.Add(subject);
        }
        return subjects;
    }

    /// <summary>Whether a skill can have an effect on another unit, which may be a friend or not.</summary>
    public static bool IsMeantFor(Skill skill, Unit unit, Unit subject) =>
        skill.Has(unit.IsFriendly(subject) ? Skill.Usage.Teammate : Skill.Usage.Enemy);

    private void SongAction(Unit singer, EquipSkill equipped, Skill skill)
    {
        AliveTactics.StartSinging(skill, singer, singer.gridPos, gameState.Now);
        Tell(new SongBegan(singer.UniqueBattleFieldID, skill.id, equipped.Lv));
    }

    /// <summary>Gives all units on the cells another action, whatever side they are on.</summary>
    private void LeadAction(Point[] cells)
    {
        foreach (Unit unit in cells.Select(GetUnit).OfType<Unit>().Distinct())
            unit.BeingLead();
    }

    /// <summary>Heals all units on the cells. Counters follow when the last one has been healed.</summary>
    private void HealAction(Unit caster, EquipSkill equipped, Skill skill, Point[] cells)
    {
        List<(Unit Unit, BattleInfo Info)> answers = [];
        bool hasEarned = false;
        foreach (Unit subject in cells.Select(GetUnit).OfType<Unit>().Distinct().ToArray())
        {
            BattleInfo info = Rules.GetResult(caster, subject, equipped.Lv, skill);
            if (info.skillCounterBuffID >= 0)
                answers.Add((subject, info));
            else
                Wounding(info, caster, subject, skill);
            if (skill.LeadsTarget)
                subject.BeingLead();
            Rules.CaleMorale(info, caster, subject);
            CalcChasePoint(info, caster, subject);
            if (!info.isDealingDamage)
                continue;
            hasEarned = hasEarned || Rules.CheckGodOfWar(caster, subject);
            Rules.CheckKillingBlowPassive(caster, subject);
        }
        LetFall();
        foreach ((Unit subject, BattleInfo info) in answers)
            SkillCounterAttackAct(subject, caster, equipped, info);
    }

    private void SummonAction(Unit caster, Skill skill, Point[] cells)
    {
        BattleInfo info = new() { OwnMorale = skill.MoraleAdd };
        Rules.handleApplySBuff(caster, skill, info, beforeCalc: true, isCombo: false, isChase: false);
        Rules.handleRemoveSBuff(caster, skill, beforeCalc: true, isChase: false);
        foreach (Point cell in cells)
        {
            if (GetUnit(cell) is null)
                SummonUnit(caster, skill, cell);
        }
        Rules.handleApplySBuff(caster, skill, info, beforeCalc: false, isCombo: false, isChase: false);
        Rules.handleRemoveSBuff(caster, skill, beforeCalc: false, isChase: false);
        Rules.CaleMorale(info, caster, null);
    }

    private void BuffZone(Skill skill, Point target, Point[] cells)
    {
        if (skill.buffIDs is [var id, ..] && Rules.Tables.GetPlaceZoneBuff(id) is { } zone)
            LayZone(zone, target, cells, zone.during);
    }

    private void LayZone(PlaceZoneBuff zone, Point middle, Point[] cells, int turns)
    {
        int id = ++unitPlaceBuffId;
        Zones.Lay(new GroundZones.GridBuff(zone, middle, cells) { unitPlaceId = id, buffTurn = turns });
        Tell(new ZoneLaid(id, zone.id, middle, cells, turns));
        foreach (Unit unit in Units)
            unit.CheckPlaceBuff();
    }

    /// <summary>A unit turns into its other form.</summary>
    private void UseUnitChange(Unit unit)
    {
        if (unit._change is { } change)
            Take(itemStocks, PayerOf(unit), change.itemID, change.itemNum);
        unit.SetUnitChangeCDTime(false);
        bool isBack = unit.BeforeUnit is { } earlier && earlier.UnitID == unit._change?.unitID;
        if (ChangeUnit(isBack, unit) is { } form)
            (form.lastGridPos, form.godOfWarActivated) = (form.gridPos, false);
    }

    /// <summary>After the action, the partner affects all units once more that the action has hurt or healed.</summary>
    private void DefenderBuffAct(Unit unit, Skill skill)
    {
        bool isTold = false;
        foreach ((Unit struck, BattleInfo info) in Rules.DefenderBuffAct(unit, skill))
        {
            Unit partner = unit.supporterUnit ?? unit;
            if (!isTold)
                Tell(new Acted(partner.UniqueBattleFieldID, skill.id, skill.id, EquipSkill.Unlearned, unit.gridPos, [], Role.Partner));
            isTold = true;
            Wounding(info, partner, struck, skill);
        }
        LetFall();
    }
}
