namespace Vellmarch.Shared.Account;

/// <summary>Troops of one kind that somebody owns.</summary>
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

    /// <summary>The kind of each.</summary>
    public List<int>? corps { get; set; }

    public int formation { get; set; }

    /// <summary>The health of each.</summary>
    public List<int>? corpsHP { get; set; }

    public bool isWar { get; set; }

    /// <summary>A copy with lists of its own, in a record of the caller's or a new one.</summary>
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
