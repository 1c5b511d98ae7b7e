namespace Vellmarch.Shared.Tables.Battle;

/// <summary>The conditions of a stage: goals and prohibitions.</summary>
public enum QuestConditionType
{
    /// <summary>[turns]</summary>
    WipeEnemyInTurns = 0,

    /// <summary>Unit ids that must all be defeated.</summary>
    Assassinate = 1,

    /// <summary>Cells as x, y pairs that must all be held.</summary>
    OccupySpot = 2,

    /// <summary>Unit ids of which none may fall.</summary>
    DefendVIP = 3,

    /// <summary>Cells as x, y pairs that no enemy may reach.</summary>
    DefendSpot = 4,

    /// <summary>[turns]</summary>
    SurviveTurns = 5,

    Invalid = 6,
}

/// <summary>The numbers of one condition; their meaning is described at its type.</summary>
public sealed class QuestConditionContent
{
    public int[] list { get; set; } = [];
}
