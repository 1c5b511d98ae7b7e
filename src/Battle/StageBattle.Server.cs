using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>What comes from outside in the middle of a battle: effects that the server sends, and another try after a defeat.</summary>
public partial class StageBattle
{
    private List<CommitMidBattleEffect> serverEffects = [];

    /// <summary>The list acts again each turn until the server has sent another one.</summary>
    private void HandleServerEffect()
    {
        if (!quest.useServerEffect)
            return;
        for (var i = 0; i < serverEffects.Count; i++)
        {
            Tell(new Happening.ServerActed(i));
            if (serverEffects[i].effect is { } effect)
                Rules.HandleServerEffect(effect);
        }

        Tell(new Happening.AsksServer());
    }

    /// <summary>The player's side stands up again; its foes are as they were left.</summary>
    private void RestartQuest()
    {
        (gameState.TurnCount, IsOver, numNonEnemyDeath) = (1, false, 0);
        gameState.SetPlayerActionData(quest.playerAction > 0 ? quest.playerAction : GameState.NoLimit, quest.playerAction > 0 ? quest.actionRestorePerTurn : GameState.NoLimit);
        gameState.ChangeTurn(GameState.Turn.Player);
        foreach (var unit in fallen.FindAll(static unit => unit.GetFaction() == Faction.Player && !unit.isSummoned))
        {
            fallen.Remove(unit);
            (unit.isDead, unit.dying, unit.HP) = (false, false, unit.MaxHP);
            unit.gridPos = unit.lastGridPos = FindPlace(unit, unit.gridPos);
            Units.Add(unit);
            Tell(new Happening.Entered(unit.UniqueBattleFieldID, unit.UnitID, unit.Team, unit.Lv, unit.gridPos, unit.HP, unit.MaxHP, Happening.Arrival.AtStart));
        }

        Units.Sort(static (one, other) => one.initIdx.CompareTo(other.initIdx));
        foreach (var unit in Units)
        {
            unit.RemoveAllBuff();
            unit.ClearCDTimeAll();
            unit.IsActived = false;
            if (unit.Team != (int)GameState.Turn.Player)
                continue;
            unit.HP = unit.MaxHP;
            unit.ResetChasePoint();
        }

        StartPassives();
        Rules.HandleDebutPassive();
    }
}
