using Vellmarch.Shared.Wire;

namespace Vellmarch.Shared.Account;

/// <summary>The rewards of a raid.</summary>
public sealed class RaidDataObject
{
    /// <summary>The raid's stage.</summary>
    public int id { get; set; }

    public int basePoint { get; set; }

    /// <summary>The bonus for the host, in thousandths.</summary>
    public int hostBonus { get; set; }

    public int GetPoint(bool isHost) => isHost ? basePoint * hostBonus / 1000 : basePoint;
}

public sealed class RaidPoint
{
    public int point { get; set; }
    public int rank { get; set; }
}

/// <summary>A buff that a player has bought.</summary>
public sealed class RaidBuff
{
    public int id { get; set; }
    public DateTime endTime { get; set; }
}

/// <summary>The buffs of one member of a room.</summary>
public sealed class RaidBuffCache
{
    public string? UID { get; set; }
    public List<RaidBuff>? raidBuffs { get; set; }
}

/// <summary>Whether a raid can start.</summary>
public sealed class RaidStart
{
    /// <summary>The member who cannot go; empty when all can.</summary>
    public string UID { get; set; } = "";

    /// <summary>The key of the reason; empty when all can go.</summary>
    public string msg { get; set; } = "";
}

/// <summary>The reply to a payment for helpers.</summary>
public sealed class RaidBuffsBought
{
    public List<RaidBuff>? raidBuffs { get; set; }

    /// <summary>The gems that the player has left.</summary>
    public int gem { get; set; }

    /// <summary>The key of the reason when nothing was bought; otherwise empty.</summary>
    public string msg { get; set; } = "";
}

/// <summary>The reply to a payment for another try.</summary>
public sealed class ContinueRaidResult
{
    /// <summary>The gems that the player has left.</summary>
    public int gem { get; set; }

    /// <summary>The key of the reason when there is no other try; otherwise empty.</summary>
    public string msg { get; set; } = "";

    public RoomObject? roomData { get; set; }
}

/// <summary>How a raid ended for a member who was not there any more.</summary>
public sealed class RaidEnd
{
    /// <summary>The kind of event with which the lobby tells the outcome later.</summary>
    public const string News = "raidEnded";

    public const string Won = "won", Lost = "lost", GoesOn = "goesOn", CutOff = "cutOff";

    /// <summary>One of the words above; empty if the player was in no raid.</summary>
    public string outcome { get; set; } = "";

    /// <summary>The lamp oil that the player has back.</summary>
    public int oil { get; set; }

    /// <summary>The raid, when the lobby tells of it later: its area and its stage.</summary>
    public int areaID { get; set; } = -1;

    public int questID { get; set; } = -1;
}
