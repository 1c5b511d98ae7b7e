using Vellmarch.Battle.Rules;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;

namespace Vellmarch.Battle;

/// <summary>
/// The turns: the player's side, guests, neutral units, the enemy. Steps that a stage has no use for do nothing; other kinds of battle
/// override them.
/// </summary>
public partial class StageBattle
{
    /// <summary>The steps before the first order.</summary>
    protected virtual void StageStart()
    {
        CheckEvent(Turn.Player);
        if (CheckWinLoseCondition())
            return;
        gameState.SetPlayerActionData(quest.playerAction > 0 ? quest.playerAction : GameState.NoLimit, quest.actionRestorePerTurn);
        gameState.BeginTurn();
        PSkillActive();
        HandleServerEffectWhenStartOfTurn();
        if (Settings.isNotFirstWave)
        {
            CQStartUnitChange();
            HandleBuffAndPassive();
            RemoveFallen();
        }
    }

    /// <summary>Continues until a unit needs an order, or the battle is over.</summary>
    protected virtual void GoOn()
    {
        while (!CheckWinLoseCondition() && !IsAnybodyReady())
        {
            if (gameState.CurrentTurn != Turn.Player)
                SetTeamMemberActive(gameState.CurrentTurn);
            if (gameState.CurrentTurn == Turn.Enemy)
            {
                BeginNextTurn();
                continue;
            }
            // The player's units become ready when the guests have moved.
            if (gameState.CurrentTurn == Turn.Guest)
                SetTeamMemberActive(Turn.Player);
            BeginPhase(gameState.CurrentTurn + 1);
        }
    }

    /// <summary>Begins the phase of a side that is not the player's; it is skipped without units that can act.</summary>
    private void BeginPhase(Turn side)
    {
        CheckEvent(side);
        gameState.CurrentTurn = side;
        if (!IsAnybodyReady())
            return;
        CurrentTurnDeadUnits.Clear();
        gameState.BeginTurn();
        RevertUnitChange(side);
    }

    private void BeginNextTurn()
    {
        gameState.TurnCount++;
        CurrentTurnDeadUnits.Clear();
        if (CheckWinLoseCondition())
            return;
        gameState.ChangeTurn(Turn.Player);
        foreach (Unit unit in Units)
        {
            unit.lastGridPos = unit.gridPos;
            unit.hadAddChase = false;
            if (unit.chasePoint < 1)
                unit.ResetChasePoint();
            CoolDown(unit);
        }
        foreach (Unit unit in OtherForms)
            CoolDown(unit);
        HandleServerEffectWhenStartOfTurn();
        HandleBuffAndPassive();
        RemoveFallen();
        if (CheckWinLoseCondition())
            return;
        RevertUnitChange(Turn.Player);
        CheckEvent(Turn.Player);
    }

    /// <summary>Runs the upkeep of a turn.</summary>
    protected void HandleBuffAndPassive()
    {
        HandleLegionSkillStartOfTurn();
        foreach (BattleLogic.HealthChange change in Rules.HandleBuffAndPassive(Settings.isNotFirstWave && gameState.TurnCount == 1))
            Tell(change);
    }

    protected void Tell(BattleLogic.HealthChange change)
    {
        Happening.Cause why = change.IsBuff ? Happening.Cause.Buff : Happening.Cause.PassiveSkill;
        Tell(new Happening.HealthChanged(change.Unit.UniqueBattleFieldID, change.Amount, change.Unit.HP, change.Source, why));
    }

    /// <summary>Removes the units that died in the upkeep, the last first.</summary>
    private void RemoveFallen()
    {
        for (int i = Units.Count - 1; i >= 0; i--)
        {
            if (i < Units.Count && Units[i].HP < 1)
                Units[i].Death();
        }
    }

    /// <summary>Makes all units of a side ready again.</summary>
    protected void SetTeamMemberActive(Turn side)
    {
        foreach (Unit unit in Units)
        {
            if (unit.Team == (int)side)
                unit.GetReady();
        }
    }

    /// <summary>Applies the skills of legion commanders in the upkeep.</summary>
    protected virtual void HandleLegionSkillStartOfTurn()
    {
    }

    private static void CoolDown(Unit unit)
    {
        unit.ClearCastRestrictionsTimeAll();
        unit.ExcuteCD();
    }
}
