using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>Whose turn it is in a running battle, and the action in progress.</summary>
public sealed partial class GameState
{
    /// <summary>What the player is choosing; the battle itself does not use it.</summary>
    public enum State
    {
        SelectUnit = 0,
        SelectAction = 1,
        SelectActionTarget = 2,
        SelectGrid = 3,
        Moving = 4,
        MeleeAttacking = 5,
        RangedAttacking = 6,
        UnitChanging = 7,
    }

    /// <summary>The sides in the order in which they move. A unit's team is the same number.</summary>
    public enum Turn
    {
        Player = 0,
        Guest = 1,
        Neutral = 2,
        Enemy = 3,
    }

    /// <summary>Caption keys of what the player chooses, or of what goes on meanwhile, by <see cref="State"/>.</summary>
    public static IReadOnlyList<string> ActionCaptions { get; } =
    [
        "BattleChooseUnit", "BattleChooseAction", "BattleTargetUnit", "BattleTargetCell",
        "BattleMoving", "BattleInAction", "BattleInAction", "BattleUnitChanging",
    ];

    /// <summary>Caption keys of the hints beside them; empty while nothing can be chosen.</summary>
    public static IReadOnlyList<string> ActionTipCaptions { get; } =
    [
        "BattleChooseUnitDesc", "BattleChooseActionDesc", "BattleTargetUnitDesc", "BattleTargetCellDesc", "", "", "", "",
    ];

    /// <summary>Caption keys of the banner that opens a side's turn, by <see cref="Turn"/>.</summary>
    public static IReadOnlyList<string> TurnCaptions { get; } =
        ["BattlePlayerTurn", "BattleGuestTurn", "BattleNeutralTurn", "BattleEnemyTurn"];

    /// <summary>The turn of the current try.</summary>
    public int TurnCount { get; set; } = 1;

    /// <summary>The turns of earlier tries.</summary>
    public int earlierTurns { get; set; }

    /// <summary>The turn since the battle began. It never goes back, so all that lasts some turns counts by it.</summary>
    public int Now => earlierTurns + TurnCount;

    /// <summary>The last turn of the battle.</summary>
    public int TurnLimit { get; set; } = 6;

    /// <summary>The turn number to show: it stops at the limit.</summary>
    public int ShownTurn => Math.Min(TurnCount, TurnLimit);

    public Turn CurrentTurn { get; set; } = Turn.Player;

    /// <summary>The unit that is being commanded or acts.</summary>
    public Unit? CurrentUnit { get; set; }

    public EquipSkill? CurrentSkill { get; set; }

    /// <summary>The skill that takes effect in place of the chosen one.</summary>
    public Skill? CurrentAffectSkill { get; set; }

    public Point CurrentTargetGrid { get; set; } = Point.None;

    /// <summary>Called when a side's turn begins: the stage refreshes passive skills and shows the banner.</summary>
    public Action<Turn>? TurnBegun { get; set; }

    /// <summary>Begins another try with its first turn.</summary>
    public void StartAgain() => (earlierTurns, TurnCount) = (Now - 1, 1);

    /// <summary>Gives the turn to a side; nothing happens when it is already that side's turn.</summary>
    public void ChangeTurn(Turn turn)
    {
        if (turn == CurrentTurn)
            return;
        CurrentTurn = turn;
        BeginTurn();
    }

    /// <summary>Begins the turn of the current side, however it was set.</summary>
    public void BeginTurn()
    {
        if (CurrentTurn == Turn.Player)
            RestorePlayerAction();
        TurnBegun?.Invoke(CurrentTurn);
    }
}
