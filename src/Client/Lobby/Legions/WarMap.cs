using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>A stronghold, by the number of its stage, or a building of the war, and the cell on which it stands.</summary>
public readonly record struct WarPlace(int ID, int X, int Z, bool IsFacility = false);

/// <summary>
/// The map of a war: its land as <see cref="MapSketch"/> reads it, its places, and the roads between strongholds.
/// </summary>
public sealed record WarMap(string Region, string[] Heights, string[] Things, WarPlace[] Places, (int A, int B)[] Roads)
{
    /// <summary>The map of the first war: a village country divided by a long hedge.</summary>
    private static readonly WarMap LongHedge = new(
        "Village",
        [
            "  1111222  1111 22222   ",
            " 111122221111112222222  ",
            "111111222111111222332221",
            "111111111111111122333221",
            "122211111122211112222211",
            "222221112222222111111111",
            "222211122332222111122211",
            "111111112222211111222221",
            "111001111111111112222211",
            "1110001111111111111111 1",
            " 11100011111111111111111",
            " 11110000111111 11111111",
            "  1111 00011111  111111 ",
        ],
        [
            "  T TT T   T TT T  T    ",
            " T   T  TuuuuuuuT  TuT  ",
            "T  \"    u=======u  u=T T",
            " H *   u==     ==uu==   ",
            "    uuu==u  *  u====   T",
            "   \"======u   u==       ",
            "T  *   ::==uuu==   \" H  ",
            "  \"  T    =====  T   *  ",
            "T    * \"     *    ::: T ",
            " H      H    T  * :::  T",
            " T  r  r  *    \"H  H    ",
            "  T  r    T H     T   T ",
            "  T T     H T     T T   ",
        ],
        [
            new(1, 4, 7), new(2, 9, 10), new(3, 10, 5), new(4, 16, 8), new(5, 20, 10),
            new(1, 10, 0, IsFacility: true), new(2, 16, 2, IsFacility: true),
        ],
        [(1, 2), (1, 3), (2, 4), (3, 4), (4, 5)]);

    private static readonly Dictionary<string, WarMap> All = new(StringComparer.OrdinalIgnoreCase) { ["LongHedge"] = LongHedge };

    /// <summary>Finds a map by its name; unknown names get the first one.</summary>
    public static WarMap Of(string? name) => All.GetValueOrDefault(name ?? "") ?? LongHedge;

    public MapPlan Plan() => MapSketch.Read(Region, Heights, Things);

    /// <summary>The cells from one stronghold to another.</summary>
    public IEnumerable<(int X, int Z)> Way(int a, int b)
    {
        WarPlace from = Stronghold(a), to = Stronghold(b);
        int steps = Math.Abs(to.X - from.X) + Math.Abs(to.Z - from.Z);
        (int x, int z) = (from.X, from.Z);
        for (int i = 0; i <= steps; i++)
        {
            yield return (x, z);
            // Goes along the axis with the longer rest, so that the road runs as straight as cells allow.
            if (Math.Abs(to.X - x) >= Math.Abs(to.Z - z))
                x += Math.Sign(to.X - x);
            else
                z += Math.Sign(to.Z - z);
        }
    }

    private WarPlace Stronghold(int id) => Array.Find(Places, place => place.ID == id && !place.IsFacility);
}
