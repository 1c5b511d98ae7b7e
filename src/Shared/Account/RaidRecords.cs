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
