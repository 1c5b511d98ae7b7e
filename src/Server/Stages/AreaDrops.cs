using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>The loot in the stages of an area; a row of the table Server/Drops.json.</summary>
public sealed class AreaDrops
{
    /// <summary>The most chests or other finds of a stage.</summary>
    public const int Most = 100;

    public int area;

    /// <summary>The stages that it applies to; if empty, all stages that no other row names.</summary>
    public List<int> stages = [];

    /// <summary>The number of chests on the map.</summary>
    public int chests = 1;

    /// <summary>The number of goods that the enemies drop.</summary>
    public int rewards = 1;

    /// <summary>The number of goods that each wave of a chain adds to the final reward.</summary>
    public int hidden;

    /// <summary>The goods that are always found.</summary>
    public List<Certain> always = [];

    /// <summary>Random goods, each found in proportion to its probability.</summary>
    public List<DropItem> drops = [];

    /// <param name="amounts">The amounts, by difficulty.</param>
    public sealed record Certain(string type, int value, int[] amounts);

    public static AreaDrops Of(Call call, int area, int stage)
    {
        List<AreaDrops> rows = call.Tables.OwnRows<AreaDrops>().FindAll(row => row.area == area);
        return rows.Find(row => row.stages.Contains(stage))
            ?? rows.Find(static row => row.stages.Count == 0)
            ?? new AreaDrops { chests = 0, rewards = 0 };
    }

    /// <summary>Draws the goods that the enemies drop.</summary>
    public List<DropItem> Rewards(int difficulty)
    {
        List<DropItem> found =
            always.ConvertAll(drop => new DropItem { type = drop.type, value = drop.value, amount = drop.amounts.At(difficulty) });
        found.RemoveAll(static drop => drop.amount == 0);
        found.AddRange(Roll(rewards));
        return found;
    }

    public List<DropItem> Roll(int count) =>
        [.. Enumerable.Range(0, drops.Count == 0 ? 0 : Math.Clamp(count, 0, Most)).Select(_ => Roll())];

    private DropItem Roll()
    {
        DropItem found = Chance.Pick(drops, static drop => drop.C_probability);
        return new DropItem { type = found.type, value = found.value, amount = Math.Max(1, found.amount) };
    }
}
