using Vellmarch.Shared;

namespace Vellmarch.Battle.Rules;

/// <summary>The start of an action: what it hits is settled here, and then the stage plays it.</summary>
public sealed partial class Unit
{
    /// <summary>Called when an action of the player's unit has ended.</summary>
    public Action? actionEndingCallback { get; set; }

    /// <summary>Aims the current skill at a cell and lights the cells that it will hit, again and again while the player aims.</summary>
    public void PrepareAttack(Point target)
    {
        var state = Stage.gameState;
        if (state.CurrentSkill?.GetAffectSkill(this, target) is { } skill)
            Stage.LightUpEffectCells(this, target, skill);
        TakeLitCells(state);
        if (HasEffectCells(state))
            Stage.LookAtAction(this, state.CurrentEffectedGrids[0]);
    }

    /// <summary>Carries out the prepared skill; without a cell to hit nothing happens and nothing is spent.</summary>
    public void UseSkill()
    {
        // A battle resumed at this very moment has its cells already, though none is lit.
        var state = Stage.gameState;
        if (Stage.saveState != SaveState.UseSkill)
            TakeLitCells(state);
        if (!HasEffectCells(state))
            return;

        if (Stage.SavesAnyTime)
            Stage.SaveBattleStatus(SaveState.UseSkill);
        Stage.LookAtAction(this, state.CurrentEffectedGrids[0]);
        BeginAction();
        Stage.PlayAction(this);
    }

    /// <summary>Carries out the unit's change into its other form.</summary>
    public void UseUnitChange()
    {
        Stage.LookAtAction(this, gridPos);
        BeginAction();
        Stage.PlayUnitChange(this);
    }

    /// <summary>The end of the unit's action. One that felling a foe has earned does not count.</summary>
    public void FinishAction()
    {
        if (godOfWarActivated && HP > 0)
            lastGridPos = gridPos;
        else
            IsActived = true;
        godOfWarActivated = false;
    }

    private static bool HasEffectCells(GameState state)
    {
        if (state.CurrentEffectedGrids.Count > 0)
            return true;

        Log.Error("No effect cells!!");
        return false;
    }

    private void TakeLitCells(GameState state)
    {
        state.CurrentEffectedGrids.Clear();
        Stage.GetEffectCells(state.CurrentEffectedGrids);
    }

    private void BeginAction()
    {
        Stage.DisableInput();
        actionEndingCallback = Stage.ResetInput;
        if (Team == (int)GameState.Turn.Player)
            Stage.gameState.DoPlayerAction();
    }
}
