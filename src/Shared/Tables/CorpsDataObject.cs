namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/Corps.txt: one kind of troops at one level.</summary>
public sealed class CorpsDataObject
{
    public int id { get; set; }

    /// <summary>The kind of unit of its soldiers.</summary>
    public int unitID { get; set; }

    public int level { get; set; }

    /// <summary>The cost of one of them in a legion.</summary>
    public int cost { get; set; }

    public int extraSkill { get; set; } = -1;

    /// <summary>The price of the next level.</summary>
    public CorpsUpgradeCost? upgrade { get; set; }

    /// <summary>Prices by the number hired before, the lowest counter first.</summary>
    public CorpsHireCost[]? hire { get; set; }

    public CorpsUpgradeCost? unlockItem { get; set; }

    // Troops that must be owned first, and their levels.
    public int[]? unlockID { get; set; }
    public int[]? unlockLevel { get; set; }

    /// <summary>Not used: troops have the face of their unit.</summary>
    public int iconID { get; set; }

    /// <summary>The price of the next hire after this many.</summary>
    public CorpsHireCost? GetHireCost(int currentCount)
    {
        CorpsHireCost? price = hire?.FirstOrDefault();
        foreach (CorpsHireCost step in hire ?? [])
        {
            if (step.counter > currentCount + 1)
                break;
            price = step;
        }
        return price;
    }
}

public sealed class CorpsUpgradeCost
{
    public string? type { get; set; }
    public int id { get; set; }
    public int amount { get; set; }
}

public sealed class CorpsHireCost
{
    /// <summary>The number of hires from which the price applies.</summary>
    public int counter { get; set; }

    public string? type { get; set; }
    public int id { get; set; }
    public int amount { get; set; }
}
