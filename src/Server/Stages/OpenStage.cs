using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>What the server remembers of the stage that a player is in, beside what the client is told.</summary>
public sealed class OpenStage
{
    /// <summary>Every stage that is opened gets the next number, so that an old battle is never taken for a new one.</summary>
    public int lastID;

    public BattleKind kind;

    /// <summary>What the battle costs was taken.</summary>
    public bool isPaid;

    /// <summary>Goods that it costs.</summary>
    public List<DropItem> price = [];

    /// <summary>
    /// What was settled for stages that were opened and not paid for, by area, stage and difficulty: opening them again changes
    /// nothing.
    /// </summary>
    public Dictionary<string, Roll> rolls = [];

    public sealed class Roll
    {
        public List<DropItem> reward = [];
        public List<DropItem> chest = [];
    }

    /// <summary>Who has lent a unit.</summary>
    public string allyUID = "";

    /// <summary>The player whose units stand on the other side.</summary>
    public string opponentUID = "";

    /// <summary>The player had opened the room of the raid.</summary>
    public bool isHost;

    // A battle of legions.
    public LegionMissionType legionType;
    public int legion;

    /// <summary>Forgets the former stage.</summary>
    public void Begin(BattleKind newKind)
    {
        (kind, isPaid, price, allyUID, opponentUID) = (newKind, false, [], "", "");
        (isHost, legionType, legion) = (false, LegionMissionType.Drill, 0);
    }
}
