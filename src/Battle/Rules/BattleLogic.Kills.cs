using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Battle.Rules;

/// <summary>Allies who join in an attack, and the rewards for a kill.</summary>
public sealed partial class BattleLogic
{
    /// <summary>
    /// The allies who join in when A has hit B, each with its skill for it: first those nearby, then those who shoot. The target's passive
    /// skill may prevent all of them.
    /// </summary>
    public List<(Unit Unit, Skill Skill)> GetComboAttackers(Unit A, Unit B, bool canJoin = true)
    {
        if (Dice.isOccurrenceBySumProp(B.passiveSkills.getSpecialEffects(PassiveSkill.Special.Analysis), Battle.mode))
        {
            Battle.ShowPassiveSkill(B);
            return [];
        }
        return canJoin ? FindComboAttackers(A, B, B.lastGridPos, Dice) : [];
    }

    /// <summary>The allies who are certain to join in, for panels. A push takes the target out of the reach of some.</summary>
    /// <param name="Apos">The cell from which A would attack.</param>
    public List<(Unit Unit, Skill Skill)> ProbeComboAttackers(Unit A, Point Apos, Unit B, Skill skill)
    {
        if (!skill.CanTriggerCombo || IsCertain(PassiveSkill.Special.Analysis))
            return [];
        Point cell = skill.TargetMove == 0 || IsCertain(PassiveSkill.Special.NoKnockBack)
            ? B.gridPos
            : KnockOrAssult(B, B.gridPos - Apos, skill.TargetMove, isAssult: false);
        return FindComboAttackers(A, B, cell, Dice.OnlyCertain);

        bool IsCertain(PassiveSkill.Special special) =>
            Dice.OnlyCertain.isOccurrenceBySumProp(B.passiveSkills.getSpecialEffects(special), Battle.mode);
    }

    /// <summary>The allies of A who could strike B on a cell.</summary>
    private List<(Unit Unit, Skill Skill)> FindComboAttackers(Unit A, Unit B, Point cell, Dice dice)
    {
        List<(Unit, Skill)> joining = [];
        foreach (bool isShooting in (bool[])[false, true])
        {
            foreach (Unit unit in Battle.Units)
            {
                if (unit != A && unit.IsFriendly(A) && unit.ComboTrigger?.skill.IgnoreGeoLimit == isShooting
                    && CanStrike(unit, B, cell)
                    && GetComboSkill(unit, isShooting, dice) is { } skill)
                    joining.Add((unit, skill));
            }
        }
        return joining;
    }

    /// <summary>Whether one of the unit's skills that can be part of a joint attack reaches the target on a cell.</summary>
    private bool CanStrike(Unit unit, Unit target, Point cell)
    {
        foreach (EquipSkill own in unit.Skills)
        {
            if (own.skill.CanTriggerCombo && Battle.IsInReach(unit, own.skill, target, cell))
                return true;
        }
        return false;
    }

    /// <summary>Applies the passive skill of a unit that has killed the target: it gives buffs or shortens cool-downs.</summary>
    public bool CheckKillingBlowPassive(Unit unit, Unit target)
    {
        bool hasFired = false;
        PassiveSkill passive = unit.passiveSkills;
        foreach (PassiveSkill.Effect effect in passive.getPSEffects(
            Faction.Player, TriggerTime.KillingBlow, PassiveSkill.Type.Buff, TypeEffect.Giving))
        {
            if (!Occurs(effect) || !IsFelled(target))
                continue;
            if (effect.getParam is not { } changes)
                return false;
            GiveAndTake(unit, unit, changes);
            hasFired = true;
        }
        foreach (PassiveSkill.Effect effect in passive.getPSEffects(Faction.Player, TriggerTime.KillingBlow, PassiveSkill.Type.Property))
        {
            if (!Occurs(effect) || !IsFelled(target))
                continue;
            if (unit.Skills.Count == 0)
                return false;
            ChangeCoolDowns(unit, effect);
            hasFired = true;
        }
        return ShowReaction(unit, hasFired, show: true);
    }

    /// <summary>Gives the unit another action for killing the target, at most once in an action.</summary>
    public bool CheckGodOfWar(Unit unit, Unit target)
    {
        if (unit.passiveSkills.getSpecialEffect(PassiveSkill.Special.GodOfWar) is not { } effect
            || !Occurs(effect) || !IsFelled(target) || !unit.CanTriggerGodOfWar() || unit.HP < 1)
            return false;

        unit.TriggerGodOfWar();
        return ShowReaction(unit, hasFired: true, show: true);
    }

    /// <summary>Whether somebody has fallen; a broken crate is no kill.</summary>
    private static bool IsFelled(Unit target) => target is { HP: < 1, isProp: false };
}
