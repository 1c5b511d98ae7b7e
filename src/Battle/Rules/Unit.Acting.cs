using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>Whether a unit may still act this turn. Its model and its thumbnail follow <see cref="IsActived"/>.</summary>
public sealed partial class Unit
{
    /// <summary>Actions left this turn.</summary>
    public int activeTimes { get; set; }

    /// <summary>Whether the unit has moved in its current action.</summary>
    public bool IsMoved { get; set; }

    /// <summary>Whether the unit has acted this turn, and has no action left.</summary>
    public bool IsActived { get; private set; }

    /// <summary>Sets only the flag, as when a saved battle is restored.</summary>
    public void BypassSetIsActived(bool value) => IsActived = value;

    /// <summary>Gives a unit that has acted all its actions again. One that has not keeps those that it has left.</summary>
    public void GetReady()
    {
        IsMoved = false;
        if (!IsActived)
            return;
        IsActived = false;
        activeTimes = RollActions();
    }

    /// <summary>Gives the unit one more action this turn.</summary>
    public void BeingLead()
    {
        int left = Math.Max(0, activeTimes);
        GetReady();
        activeTimes = left + 1;
    }

    /// <summary>Ends an action where the unit stands. It is ready again while it has others left.</summary>
    public void SpendAction()
    {
        activeTimes--;
        IsActived = activeTimes < 1 || HP < 1;
        lastGridPos = gridPos;
        Battle.UnitActed(this);
        // Who acts again by nature says so before the last action.
        if (!IsActived && activeTimes == 1 && passiveSkills.getSpecialEffect(PassiveSkill.Special.TimeBackTrack) is not null)
            Battle.ShowPassiveSkill(this);
    }

    /// <summary>Takes the unit's turn away, without any action.</summary>
    public void Rest() => (IsActived, activeTimes) = (true, 0);

    /// <summary>Ends the unit's action. A unit that earned another one by a kill stays ready.</summary>
    public void FinishAction()
    {
        if (godOfWarActivated && HP > 0)
        {
            lastGridPos = gridPos;
            Battle.UnitActed(this);
        }
        else
        {
            SpendAction();
        }
        godOfWarActivated = false;
    }

    private int RollActions()
    {
        int actions = 1;
        foreach (PassiveSkill.Effect effect in passiveSkills.getSpecialEffects(PassiveSkill.Special.TimeBackTrack))
        {
            if (Rules.Occurs(effect))
                actions += effect.power - 1;
        }
        return actions;
    }
}
