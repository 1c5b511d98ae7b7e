using System.Numerics;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Land.Props;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land;

/// <summary>Something that stands on a map beyond what its grid says.</summary>
/// <param name="Turn">Degrees from +z towards +x.</param>
/// <param name="Height">Where it stands; null for the ground of its cell.</param>
public readonly record struct Decoration(Thing Thing, int X, int Z, float Turn = 0, float? Height = null);

/// <summary>A whole map as two surfaces: everything solid in one, everything that flows in the other.</summary>
/// <remarks>
/// Cells reach from one whole number to the next here, while units stand on whole numbers: what shows the land has to lie half
/// a cell back, at <see cref="Corner"/>.
/// </remarks>
public sealed record Landscape(MapPlan Plan, Solid Firm, Solid Liquid)
{
    /// <summary>Things lower than this hide no unit.</summary>
    private const float Tall = 0.7f;

    /// <summary>Height of the space above the map that needs shadows.</summary>
    private const float Headroom = 4;

    public static readonly Vector3 Corner = new(-0.5f, 0, -0.5f);

    /// <summary>The sides of a cell: towards +x, +z, -x and -z.</summary>
    private static readonly (int X, int Z)[] Sides = [(1, 0), (0, 1), (-1, 0), (0, -1)];

    /// <summary>The tall things, each as a part of the surface that can be veiled: the first one is part 1.</summary>
    public IReadOnlyList<Extent> Tops { get; private init; } = [];

    /// <param name="alone">Leaves out the small islands around the map.</param>
    public static Landscape Make(MapPlan plan, bool alone = false)
    {
        Solid firm = new Solid().Add(Ground.Make(plan));
        if (!alone)
            firm.Add(Islets.Make(plan));
        HashSet<(int, int)> built = [];
        List<Extent> tops = [];
        for (int x = 0; x < plan.Width; x++)
        {
            for (int z = 0; z < plan.Depth; z++)
            {
                if (plan.IsFirm(x, z) && !built.Contains((x, z)))
                    AddThing(firm, plan, x, z, built, tops);
                if (plan[x, z] is { } tile && !plan.IsBridge(x, z) && plan.ThingAt(x, z) < Thing.Tree)
                    Grow(firm, plan, tile, x, z);
            }
        }
        foreach (Decoration item in plan.Decorations)
        {
            if (ThingMaker.Make(item.Thing, new Site(plan.Region, Seed(item.X, item.Z) + 5)) is { } thing)
                firm.Add(thing.Turn(0, item.Turn, 0)
                    .Move(plan.Middle(item.X, item.Z) with { Y = item.Height ?? plan.Height(item.X, item.Z) }));
        }
        return new Landscape(plan, firm, Liquids.Make(plan)) { Tops = tops };
    }

    /// <summary>Shows the map in a scene, so that whatever stands on whole numbers stands in the middle of a cell.</summary>
    public LandRenderer Lay()
    {
        LandRenderer ground = new()
        {
            Name = "land", Ground = Firm.ToMesh(), Liquids = Liquid.ToMesh(),
            Shadowed = new Extent(Vector3.Zero, new Vector3(Plan.Width, Headroom, Plan.Depth)),
        };
        ground.Object.LocalPosition = Corner;
        return ground;
    }

    private static int Seed(int x, int z) => x * 31 + z * 7 + 1;

    private static void AddThing(Solid firm, MapPlan plan, int x, int z, HashSet<(int, int)> built, List<Extent> tops)
    {
        Thing thing = plan.ThingAt(x, z);
        Site site = new(plan.Region, Seed(x, z));
        Vector3 middle = plan.Middle(x, z);
        float turn = 0;
        if (thing == Thing.House)
        {
            // Two neighbours share a longer house.
            int next = Array.FindIndex(Sides, 0, 2, side => plan.ThingAt(x + side.X, z + side.Z) == Thing.House
                && plan.Height(x + side.X, z + side.Z) == plan.Height(x, z) && !built.Contains((x + side.X, z + side.Z)));
            if (next >= 0)
            {
                built.Add((x + Sides[next].X, z + Sides[next].Z));
                middle += new Vector3(Sides[next].X, 0, Sides[next].Z) / 2;
                site = site with { Cells = 2 };
            }
            turn = DoorTurn(plan, x, z, next);
        }
        else if (thing is Thing.Fence or Thing.Wall)
        {
            bool[] goesOn = [.. Sides.Select(side => plan.ThingAt(x + side.X, z + side.Z) is Thing.Fence or Thing.Wall or Thing.House)];
            site = goesOn.Contains(true) ? site with { GoesOn = goesOn } : site;
        }
        else if (thing == Thing.Planks)
        {
            site = site with { Falls = [.. Sides.Select(side => !plan.IsFirm(x + side.X, z + side.Z))] };
        }
        if (ThingMaker.Make(thing, site) is not { } made)
            return;
        made.Turn(0, turn, 0).Move(middle);
        Extent extent = Extent.Around(made.Vertices.Select(static vertex => vertex.Position));
        // A lamp is too thin to hide anybody, and is often what a battle is about.
        if (thing is >= Thing.Tree and not (Thing.Milelamp or Thing.DarkMilelamp)
            && extent.Size.Y >= Tall && tops.Count < LandRenderer.MostParts)
        {
            tops.Add(extent);
            byte part = (byte)tops.Count;
            made.Edit((ref MeshVertex vertex) => vertex.Skin = vertex.Skin with { X = part });
        }
        firm.Add(made);
    }

    /// <summary>Doors look at a road if there is one, else at the side that players see.</summary>
    /// <param name="along">The side towards which the house is longer; -1 for none.</param>
    private static float DoorTurn(MapPlan plan, int x, int z, int along)
    {
        ReadOnlySpan<float> turns = [90, 0, 270, 180];
        int best = along == 0 ? 3 : 0, most = -1;
        for (int side = 0; side < Sides.Length; side++)
        {
            if (along >= 0 && side % 2 == along % 2)
                continue;
            Thing front = plan.ThingAt(x + Sides[side].X, z + Sides[side].Z);
            int worth = !plan.IsFirm(x + Sides[side].X, z + Sides[side].Z) || front >= Thing.Tree ? 0 : (front == Thing.Road ? 4 : 2)
                + (side is 0 or 3 ? 1 : 0);
            if (worth > most)
                (best, most) = (side, worth);
        }
        return turns[best];
    }

    /// <summary>Grass, flowers and pebbles, mostly near the corners of a cell, where no unit hides them.</summary>
    private static void Grow(Solid firm, MapPlan plan, Tile tile, int x, int z)
    {
        const int Tries = 5;
        for (int i = 0; i < Tries; i++)
        {
            int seed = Seed(x, z) * Tries + i;
            float angle = MathF.Tau * Noise.Chance(seed, 1), far = 0.36f + 0.08f * Noise.Chance(seed, 2), chance = Noise.Chance(seed, 3);
            Solid? plant = chance < tile.Growth * 0.55f ? Herbs.Tuft(seed, plan.Region.Herb)
                : chance < tile.Growth * 0.66f ? Herbs.Flower(seed)
                : tile.Pebbles && chance > 0.88f ? Stones.Pebble(plan.Region, seed)
                : null;
            if (plant != null)
                firm.Add(plant.Move(x + 0.5f + far * MathF.Sin(angle), plan.Floor(x, z), z + 0.5f + far * MathF.Cos(angle)));
        }
    }
}
