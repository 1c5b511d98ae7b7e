using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>Whether a unit may still act this turn. Its model and its thumbnail follow <see cref="IsActived"/>.</summary>
public sealed partial class Unit
{
    private bool isActived;

    /// <summary>Actions left this turn.</summary>
    public int activeTimes { get; set; }

    /// <summary>Whether the unit has moved in its current action.</summary>
    public bool IsMoved { get; set; }

    /// <summary>
    /// Whether the unit has acted this turn. Setting it spends one action, and the unit stays ready while it has more; clearing it makes
    /// the unit ready with all its actions.
    /// </summary>
    public bool IsActived
    {
        get => isActived;
        set
        {
            if (value == isActived)
                return;
            isActived = value;
            if (value)
                EndAction();
            else
                activeTimes = RollActions();
        }
    }

    /// <summary>Sets only the flag, as when a saved battle is restored.</summary>
    public void BypassSetIsActived(bool value) => isActived = value;

    /// <summary>Gives the unit one more action this turn.</summary>
    public void BeingLead()
    {
        int left = Math.Max(0, activeTimes);
        IsActived = false;
        activeTimes = left + 1;
        IsMoved = false;
    }

    /// <summary>Ends the unit's action. A unit that earned another one by a kill stays ready.</summary>
    public void FinishAction()
    {
        if (godOfWarActivated && HP > 0)
            lastGridPos = gridPos;
        else
            IsActived = true;
        godOfWarActivated = false;
    }

    private void EndAction()
    {
        activeTimes--;
        if (activeTimes >= 1 && HP >= 1)
            isActived = false;

        lastGridPos = gridPos;
        Stage.UnitActed(this);
    }

    private int RollActions()
    {
        int actions = 1;
        foreach (PassiveSkill.Effect effect in passiveSkills.getSpecialEffects(PassiveSkill.Special.TimeBackTrack))
        {
            if (Battle.Occurs(effect))
                actions += effect.power - 1;
        }
        return actions;
    }
}
