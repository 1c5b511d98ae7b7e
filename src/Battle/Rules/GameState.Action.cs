namespace Vellmarch.Battle.Rules;

public sealed partial class GameState
{
    /// <summary>For <see cref="playerActionRemain"/>: the number of actions is not limited.</summary>
    public const int NoLimit = -1;

    /// <summary>Actions that the player may still take.</summary>
    public int playerActionRemain { get; private set; } = NoLimit;

    /// <summary>Actions restored at the start of each of the player's turns.</summary>
    public int playerActionRestorePerTurn { get; private set; } = NoLimit;

    /// <summary>The units hit by the current action, each once, in the order of the first hit.</summary>
    public List<int> CurrentTargetUniqueBattleFieldIDs { get; private set; } = [];

    /// <summary>What each target has lost (or, below 0, gained) during the current action.</summary>
    public List<UnitTotalDamage> CurrentTotalDamage { get; private set; } = [];

    public void SetPlayerActionData(int remain, int restore)
    {
        playerActionRemain = remain;
        playerActionRestorePerTurn = restore;
    }

    /// <summary>Spends one of the player's actions.</summary>
    public void DoPlayerAction()
    {
        if (playerActionRemain > 0)
            playerActionRemain--;
    }

    public bool CheckPlayerAction() => playerActionRemain != 0;

    public void RestorePlayerAction()
    {
        if (playerActionRemain >= 0 && playerActionRestorePerTurn > 0)
            playerActionRemain += playerActionRestorePerTurn;
    }

    public void ResetCurrentTarget() => CurrentTargetUniqueBattleFieldIDs.Clear();

    public void ResetTotalDamage() => CurrentTotalDamage.Clear();

    public void AddTarget(int uniqueID)
    {
        if (!CurrentTargetUniqueBattleFieldIDs.Contains(uniqueID))
            CurrentTargetUniqueBattleFieldIDs.Add(uniqueID);
    }

    public void AddTotalDamage(int uniqueID, int damage)
    {
        for (int i = 0; i < CurrentTotalDamage.Count; i++)
        {
            if (CurrentTotalDamage[i].uniqueBattleFieldID != uniqueID)
                continue;
            CurrentTotalDamage[i] = new UnitTotalDamage(uniqueID, CurrentTotalDamage[i].totalDamage + damage);
            return;
        }
        CurrentTotalDamage.Add(new UnitTotalDamage(uniqueID, damage));
    }

    public readonly record struct UnitTotalDamage(int uniqueBattleFieldID, int totalDamage);
}
