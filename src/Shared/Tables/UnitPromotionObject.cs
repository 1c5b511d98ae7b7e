namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/UnitPromotion.txt: the price of promoting a kind of unit to a better one.</summary>
public sealed class UnitPromotionObject
{
    /// <summary>The inks, a plain one and one for each element, for which the entries of <see cref="breakThrough"/> stand.</summary>
    public static readonly int[] BreakThroughItems = [17, 3, 4, 5, 6, 7, 8];

    /// <summary>The kind before the promotion.</summary>
    public int id { get; set; }

    /// <summary>The required number of each of the <see cref="BreakThroughItems"/>.</summary>
    public int[]? breakThrough { get; set; }

    public UnitPromotionItem[]? newItem { get; set; }

    /// <summary>The kind after the promotion.</summary>
    public int promote { get; set; }

    public int gold { get; set; }
    public int gem { get; set; }
    public int kp { get; set; }

    /// <summary>Whether it is an awakening: the unit keeps its progress, and the player cannot own the new kind yet.</summary>
    public bool isAwaken { get; set; }

    public int awakenType { get; set; }
    public bool invisable { get; set; }

    /// <summary>All items that are needed.</summary>
    public IEnumerable<UnitPromotionItem> GetItems()
    {
        foreach (UnitPromotionItem item in newItem ?? [])
            yield return item;
        for (int i = 0; i < BreakThroughItems.Length; i++)
        {
            if (breakThrough.At(i) is not 0 and int amount)
                yield return new UnitPromotionItem { id = BreakThroughItems[i], amount = amount };
        }
    }
}

public sealed class UnitPromotionItem
{
    public int id { get; set; }
    public int amount { get; set; }
}
