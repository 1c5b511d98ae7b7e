using Vellmarch.Engine.World;
using Vellmarch.Skin.Land.Props;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land;

/// <summary>A whole map as two surfaces: everything solid in one, everything that flows in the other.</summary>
public sealed record Landscape(MapPlan Plan, Solid Firm, Solid Liquid)
{
    /// <param name="alone">Leaves out the small islands around the map.</param>
    public static Landscape Make(MapPlan plan, IEnumerable<PropSpot> props, bool alone = false)
    {
        Solid firm = new Solid().Add(Ground.Make(plan));
        if (!alone)
            firm.Add(Islets.Make(plan));
        var taken = new HashSet<(int, int)>();
        int seed = 1;
        foreach (PropSpot spot in props)
        {
            int x = (int)spot.X, z = (int)spot.Z;
            taken.Add((x, z));
            firm.Add(PropMaker.Make(spot.Prop, seed++).Turn(0, spot.Turn, 0).Move(spot.X, plan.Height(x, z), spot.Z));
        }
        for (int x = 0; x < plan.Width; x++)
        {
            for (int z = 0; z < plan.Depth; z++)
            {
                if (plan.Has(x, z) && !taken.Contains((x, z)))
                    Grow(firm, plan, x, z);
            }
        }
        return new Landscape(plan, firm, Liquids.Make(plan));
    }

    /// <summary>Grass, flowers and pebbles, mostly near the corners of a cell, where no unit hides them.</summary>
    private static void Grow(Solid firm, MapPlan plan, int x, int z)
    {
        Tile tile = plan[x, z];
        if (tile.Bridge)
        {
            bool alongZ = plan.CanStand(x, z - 1) || plan.CanStand(x, z + 1);
            firm.Add(Things.Bridge().Turn(0, alongZ ? 90 : 0, 0).Move(x + 0.5f, plan.Height(x, z), z + 0.5f));
        }
        const int Tries = 5;
        for (int i = 0; i < Tries; i++)
        {
            int seed = (x * 31 + z) * Tries + i;
            float angle = MathF.Tau * Noise.Chance(seed, 1), far = 0.36f + 0.08f * Noise.Chance(seed, 2), chance = Noise.Chance(seed, 3);
            Solid? plant = chance < tile.Growth * 0.55f ? Plants.Tuft(seed, tile.Top)
                : chance < tile.Growth * 0.68f ? Plants.Flower(seed)
                : tile.Grain == Grain.Earth && chance > 0.88f ? Stones.Pebble(seed).Outline(0)
                : null;
            if (plant is not null)
                firm.Add(plant.Move(x + 0.5f + far * MathF.Sin(angle), plan.Height(x, z), z + 0.5f + far * MathF.Cos(angle)));
        }
    }
}
