using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>The effects of a unit's death.</summary>
public sealed partial class Unit
{
    /// <summary>Removes the unit from the field after its death, and triggers all passive skills that react to it.</summary>
    public void Death()
    {
        if (!Battle.CurrentTurnDeadUnits.Contains(this))
            Battle.CurrentTurnDeadUnits.Add(this);
        LeaveField();
        Battle.PlayDeath(this);
        RemoveAllBuff();

        // Reactions to a death run only once.
        if (isDead)
            return;
        HandleExitPassiveSkill();
        ChangeMoraleOfDeath();
        if (!ReactToDeath())
            return;
        Rules.HandleDebutPassive();
        isDead = true;
    }

    /// <summary>Removes the unit without a fight and without reactions.</summary>
    [FixedName]
    public void DeathNoAnim()
    {
        LeaveField();
        RemoveAllBuff();
    }

    private void LeaveField()
    {
        Battle.RemoveUnit(this);
        // Whoever was called for a while is no companion.
        if (Side == GameState.Turn.Player && !isSummoned)
            Battle.numNonEnemyDeath++;
    }

    private void ChangeMoraleOfDeath()
    {
        ChangeMorale(Faction.Neutral, isOwnSide: true);
        ChangeMorale(Faction.Enemy, isOwnSide: false);

        void ChangeMorale(Faction forWhom, bool isOwnSide)
        {
            foreach (PassiveSkill.Effect effect in passiveSkills.getPSEffects(
                forWhom, PassiveSkill.TriggerTime.FatallyWounded, PassiveSkill.Type.Morale, PassiveSkill.TypeEffect.Increase))
            {
                if (Rules.Occurs(effect))
                    Rules.AddMorale(this, isOwnSide, effect.propertyAdder);
            }
        }
    }

    /// <summary>Runs the reactions to the death. False when one of them names no buff: that ends all reactions.</summary>
    private bool ReactToDeath()
    {
        foreach (Unit unit in Battle.Units)
        {
            if (unit == this)
                continue;
            bool isMourned = unit.IsFriendly(this)
                ? unit.ReactToDeathOf(this, Faction.Player, PassiveSkill.TriggerTime.AllyDead)
                : unit.ReactToDeathOf(this, Faction.Player, PassiveSkill.TriggerTime.EnemyDead)
                    && unit.ReactToDeathOf(this, Faction.Enemy, PassiveSkill.TriggerTime.EnemyDead);
            if (!isMourned)
                return false;
        }
        return true;
    }

    private bool ReactToDeathOf(Unit fallen, Faction forWhom, PassiveSkill.TriggerTime timing)
    {
        foreach (PassiveSkill.Effect effect in passiveSkills.getPSEffects(
            forWhom, timing, PassiveSkill.Type.Buff, PassiveSkill.TypeEffect.Giving))
        {
            if (!Rules.Occurs(effect))
                continue;
            if (effect.getParam is not { } changes)
                return false;
            Battle.ShowPassiveSkill(this);
            List<Unit> subjects = forWhom == Faction.Player
                ? [this]
                : Battle.Units.FindAll(unit => unit != fallen && !IsFriendly(unit));
            GiveAndTake(subjects, changes);
        }
        return true;
    }

    /// <summary>Gives the buffs of a list, then removes those with a minus.</summary>
    private void GiveAndTake(List<Unit> subjects, int[] changes)
    {
        foreach (int buff in changes.Where(id => id >= 0))
            subjects.ForEach(subject => Rules.HandleBuff(this, subject, buff));
        foreach (int buff in changes.Where(id => id < 0))
            subjects.ForEach(subject => Rules.HandleRemoveBuff(this, subject, -buff));
    }
}
