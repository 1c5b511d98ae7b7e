namespace Vellmarch.Skin.Land;

/// <summary>Reads maps that were drawn with letters: one row for heights and one for what stands there, the farthest first.</summary>
public static class MapSketch
{
    private static readonly Dictionary<char, Thing> Signs = new()
    {
        ['='] = Thing.Road, ['"'] = Thing.TallGrass, ['*'] = Thing.Flowers, ['b'] = Thing.Bench, ['s'] = Thing.Stump, ['_'] = Thing.Planks,
        ['r'] = Thing.Reeds, [':'] = Thing.Crops, ['T'] = Thing.Tree, ['R'] = Thing.Rock, ['H'] = Thing.House, ['L'] = Thing.Milelamp,
        ['C'] = Thing.Cart, ['F'] = Thing.Fence, ['W'] = Thing.Wall, ['P'] = Thing.Pillar, ['B'] = Thing.Barrel, ['X'] = Thing.Crates,
        ['Y'] = Thing.Haystack, ['O'] = Thing.Boat, ['t'] = Thing.Table, ['A'] = Thing.Arch, ['u'] = Thing.Bush, ['S'] = Thing.Stall,
        ['p'] = Thing.Signpost, ['o'] = Thing.Pebbles, ['w'] = Thing.WashingLine,
    };

    /// <param name="heights">Digits: 0 is a gap, 1 the ground, each further number a step up. Where there is no digit, there is no
    /// land.</param>
    public static MapPlan Read(string region, string[] heights, string[] things)
    {
        int width = heights.Length == 0 ? 0 : heights.Max(static row => row.Length), depth = heights.Length;
        int[] ground = new int[width * depth], standing = new int[width * depth];
        for (int x = 0; x < width; x++)
        {
            for (int z = 0; z < depth; z++)
            {
                char height = SignAt(heights, x, z);
                ground[x * depth + z] = char.IsAsciiDigit(height) ? height - '0' : -1;
                standing[x * depth + z] = (int)Signs.GetValueOrDefault(SignAt(things, x, z));
            }
        }
        return new MapPlan(Region.Of(region), width, depth, ground, standing);

        char SignAt(string[] rows, int x, int z) => rows.ElementAtOrDefault(depth - 1 - z)?.ElementAtOrDefault(x) ?? ' ';
    }
}
