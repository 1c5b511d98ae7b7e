namespace Vellmarch.Shared.Account;

/// <summary>A player's troops of one kind.</summary>
public sealed class CorpsData
{
    public int id { get; set; }
    public int level { get; set; }
    public int amount { get; set; }
    public int hireTimes { get; set; }
}

/// <summary>The troops of one legion.</summary>
public sealed class CorpsOfLegionData
{
    public int legion { get; set; }

    /// <summary>The kind of each unit of troops.</summary>
    public List<int>? corps { get; set; }

    public int formation { get; set; }

    /// <summary>The health of each unit of troops.</summary>
    public List<int>? corpsHP { get; set; }

    public bool isWar { get; set; }

    /// <summary>Copies the record with its lists, into the given record or a new one.</summary>
    public CorpsOfLegionData Clone(CorpsOfLegionData? target = null)
    {
        target ??= new CorpsOfLegionData();
        target.legion = legion;
        target.formation = formation;
        target.isWar = isWar;
        target.corps = [.. corps ?? []];
        target.corpsHP = [.. corpsHP ?? []];
        return target;
    }
}
