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
        List<(Unit, Skill)> joining = [];
        if (Dice.isOccurrenceBySumProp(B.passiveSkills.getSpecialEffects(PassiveSkill.Special.Analysis), Stage.mode))
        {
            Stage.ShowPassiveSkill(B);
            return joining;
        }
        if (!canJoin)
            return joining;
        foreach (bool isShooting in (bool[])[false, true])
        {
            foreach (Unit unit in Stage.Units)
            {
                if (unit != A && unit.IsFriendly(A) && unit.ComboTrigger?.skill.IgnoreGeoLimit == isShooting
                    && CanStrike(unit, B.lastGridPos)
                    && GetComboSkill(unit, isShooting, Dice) is { } skill)
                    joining.Add((unit, skill));
            }
        }
        return joining;
    }

    /// <summary>Whether one of the unit's skills that can be part of a joint attack reaches a cell.</summary>
    private bool CanStrike(Unit unit, Point cell)
    {
        foreach (EquipSkill own in unit.Skills)
        {
            if (own.skill.CanTriggerCombo && Stage.IsInReach(unit, own.skill, cell))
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
