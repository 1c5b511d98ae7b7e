using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>What can be found in the stages of an area; a row of the table Server/Drops.json.</summary>
public sealed class AreaDrops
{
    public int area;

    /// <summary>The stages it is about; without any, all that no other row names.</summary>
    public List<int> stages = [];

    /// <summary>How many chests stand on the map.</summary>
    public int chests = 1;

    /// <summary>How many things the enemies leave behind.</summary>
    public int rewards = 1;

    /// <summary>How many things each wave of a chain adds to what is given at the end.</summary>
    public int hidden;

    /// <summary>What is found every time.</summary>
    public List<Certain> always = [];

    /// <summary>The higher its probability beside the others, the more often a thing is found.</summary>
    public List<DropItem> drops = [];

    /// <param name="amounts">By difficulty.</param>
    public sealed record Certain(string type, int value, int[] amounts);

    public static AreaDrops Of(Call call, int area, int stage)
    {
        List<AreaDrops> rows = call.Tables.OwnRows<AreaDrops>("Drops.json").FindAll(row => row.area == area);
        return rows.Find(row => row.stages.Contains(stage))
            ?? rows.Find(static row => row.stages.Count == 0)
            ?? new AreaDrops { chests = 0, rewards = 0 };
    }

    /// <summary>What the enemies leave behind this time.</summary>
    public List<DropItem> Rewards(int difficulty)
    {
        List<DropItem> found =
            always.ConvertAll(drop => new DropItem { type = drop.type, value = drop.value, amount = drop.amounts.At(difficulty) });
        found.RemoveAll(static drop => drop.amount == 0);
        found.AddRange(Roll(rewards));
        return found;
    }

    public List<DropItem> Roll(int count) => [.. Enumerable.Range(0, drops.Count == 0 ? 0 : count).Select(_ => Roll())];

    private DropItem Roll()
    {
        DropItem found = Chance.Pick(drops, static drop => drop.C_probability);
        return new DropItem { type = found.type, value = found.value, amount = Math.Max(1, found.amount) };
    }
}
