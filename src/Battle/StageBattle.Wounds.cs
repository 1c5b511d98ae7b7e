using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Battle.Happening;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;

namespace Vellmarch.Battle;

/// <summary>Applies the results of hits to units: health, places, deaths.</summary>
public partial class StageBattle
{
    /// <summary>The units killed by the current attacks. They fall when the attacks are over, in the same order.</summary>
    private readonly List<Unit> dying = [];

    /// <summary>Applies a decided result to a unit.</summary>
    private void Wounding(BattleInfo info, Unit by, Unit unit, Skill skill, int hit = 0)
    {
        if (info.Result == BattleResult.Heal)
        {
            unit.HP = Math.Clamp(unit.HP + info.Damage, 0, unit.MaxHP);
        }
        else if (info.isDealingDamage)
        {
            if (IsSinging(unit))
                AliveTactics.StopSinging();
            if (info.isSuddenDeath)
                info.Damage = unit.MaxHP + 1;
            unit.HP = Math.Clamp(unit.HP - info.Damage, 0, unit.MaxHP);
        }
        Tell(Blow(info, by, unit, skill, unit.HP, hit));
        if (info is { isLifeSteal: true, isDealingDamage: true } && gameState.CurrentUnit is { HP: > 0 } thief)
            Drain(thief, info.Damage, skill);
        if (unit.HP < 1 && !dying.Contains(unit))
            dying.Add(unit);
    }

    protected static Struck Blow(BattleInfo info, Unit by, Unit unit, Skill skill, int health, int hit = 0) =>
        new(by.UniqueBattleFieldID, unit.UniqueBattleFieldID, info.triggerSkill?.id ?? skill.id, info.Result, info.Damage, health)
        {
            Hit = hit, IsCritical = info.IsCriticalHit, ChasePoint = unit.chasePoint,
            Element = info.ElementResult, Class = info.ClassesResult, Terrain = info.TerrainResult,
            PassiveOfActor = info.APassiveSkillId, PassiveOfTarget = info.BPassiveSkillId,
            CounterBuff = info.skillCounterBuffID, ExtraFX = info.extraFXName,
        };

    /// <summary>Heals the acting unit with half of an attack's damage as heal points, which is about a quarter of it in health.</summary>
    private void Drain(Unit thief, int damage, Skill skill)
    {
        int health = Rules.HealCalculator(damage * 0.5f, thief.GetSympathyPropertyValue(Property.SS_Recover), thief, Rules.Dice);
        ChangeHealth(thief, Rules.isHealGiveDamage(thief.passiveSkills, Rules.Dice) ? -health : health, skill.id, Cause.Drain);
    }

    private void ChangeHealth(Unit unit, int change, int source, Cause why, int least = 0)
    {
        int former = unit.HP;
        unit.HP = Math.Clamp(unit.HP + change, least, unit.MaxHP);
        Tell(new HealthChanged(unit.UniqueBattleFieldID, unit.HP - former, unit.HP, source, why));
        if (unit.HP < 1 && !dying.Contains(unit))
            dying.Add(unit);
    }

    private void LetFall()
    {
        // One death may cause others.
        for (int i = 0; i < dying.Count; i++)
        {
            if (dying[i] is { HP: < 1, isDead: false } unit)
                unit.Death();
        }
        dying.Clear();
    }

    /// <summary>Takes chase points from a target; true when the attacker's partner may chase it.</summary>
    private static bool CalcChasePoint(BattleInfo info, Unit attacker, Unit target) =>
        info.Result != BattleResult.Flee && attacker.AddChasePointToOtherAndCheckBeChased(target, info.TargetChasePoint);

    private void Push(Unit unit, Point cell, bool isCharge)
    {
        field.Place(Units, props);
        // A big unit needs room for all its cells.
        if (cell == unit.gridPos || field.WillCollide(cell, unit))
            return;
        unit.lastGridPos = unit.gridPos = cell;
        Tell(new Pushed(unit.UniqueBattleFieldID, cell, isCharge));
    }

    public void RemoveUnit(Unit unit)
    {
        if (IsSinging(unit))
            AliveTactics.StopSinging();
        if (unit.isProp)
            props.Remove(unit);
        else if (Units.Remove(unit) && !DeadUnits.Contains(unit))
            DeadUnits.Add(unit);
    }

    public void PlayDeath(Unit unit) => Tell(new Fell(unit.UniqueBattleFieldID));

    public void ShowPassiveSkill(Unit owner) => Tell(new PassiveWorked(owner.UniqueBattleFieldID, owner.passiveSkills.id));

    public void SupportBuffUsed(Unit unit) => Tell(new SupportTaken(unit.UniqueBattleFieldID, unit.supporterUnit?.supportBuff ?? -1));

    public void LogBuff(Unit? caster, Unit subject, int buff) =>
        Tell(new GotBuff(caster?.UniqueBattleFieldID ?? 0, subject.UniqueBattleFieldID, buff, subject.GetBuffStack(buff) == 0));

    /// <summary>
    /// Called when a unit has acted. A chest under it is opened, or lost to an enemy, but not if the unit has just fallen.
    /// </summary>
    public void UnitActed(Unit unit)
    {
        Tell(new Finished(unit.UniqueBattleFieldID, unit.IsActived));
        if (looks.TryGetValue(unit.UniqueBattleFieldID, out Seen? last))
            looks[last.Unit] = last with { IsActived = unit.IsActived };
        if (unit.HP < 1 || GetProp(unit.gridPos) is not null || !Chests.Remove(unit.gridPos))
            return;
        bool isLost = unit.GetFaction() != Faction.Player;
        OpenedChest += isLost ? 0 : 1;
        Tell(new ChestFound(unit.UniqueBattleFieldID, unit.gridPos, isLost));
    }
}
