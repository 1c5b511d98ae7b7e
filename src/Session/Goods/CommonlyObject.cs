using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>One entry of a list that mixes goods of all kinds. It remembers the values by which the list is sorted.</summary>
public sealed class CommonlyObject
{
    private const int Unknown = -1;

    private int rareIdx = Unknown;

    public CommonlyObject()
    {
    }

    public CommonlyObject(Goods goods) : this(goods.Word, goods.Id, goods.Amount)
    {
    }

    public CommonlyObject(string type, int id, int amount) => (this.type, this.id, this.amount) = (type, id, amount);

    public string? uuid { get; set; }

    /// <summary>The type word of the goods.</summary>
    public string? type { get; set; }

    public int id { get; set; }
    public int amount { get; set; }

    /// <summary>The values by which it is sorted.</summary>
    public int[]? dataCache { get; private set; }

    /// <summary>For a jewel, the weapon that it sits in.</summary>
    [FixedName]
    public string ownerWeaponUUID { get; set; } = "";

    /// <summary>The unit that carries it; -1 for none.</summary>
    [FixedName]
    public int ownerUnit { get; set; } = Unknown;

    /// <param name="rareIdx">Which of the values is the rarity.</param>
    public void UpdateDataCache(int[] input, int rareIdx) => (dataCache, this.rareIdx) = (input, rareIdx);

    [FixedName]
    public int GetRare() => dataCache is not null && rareIdx >= 0 && rareIdx < dataCache.Length ? dataCache[rareIdx] : 1;

    [FixedName]
    public int GetRareIdx() => rareIdx;
}
