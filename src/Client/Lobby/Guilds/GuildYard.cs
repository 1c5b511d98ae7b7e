using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The land around the guild's house, drawn with the letters of <see cref="MapSketch"/>. It fills up as buildings grow.</summary>
public static class GuildYard
{
    private static readonly string[] Heights =
    [
        "222222222222",
        "222222222222",
        "222222222222",
        "111111111111",
        "111111111111",
        "111111111111",
        "111111111011",
        "111111110011",
        "111111111111",
        "111111111111",
    ];

    private static readonly string[] Things =
    [
        "....T..T...T",
        ".HH..=.....T",
        "u.====......",
        ".....=..*..u",
        ".======..\"..",
        ".=...=......",
        "*=...===....",
        ".=.....=...\"",
        "T..*...=..u.",
        "F.FF.FF=FF.F",
    ];

    /// <summary>The things that each level of a building adds, with their columns from the left and rows from the far end.</summary>
    private static readonly Dictionary<int, (char Thing, int X, int Row)[]> Growth = new()
    {
        [1] = [('t', 3, 6), ('t', 4, 6), ('b', 3, 7), ('b', 4, 7), ('t', 2, 6)],
        [2] = [('H', 10, 2), ('L', 9, 2), ('L', 10, 3), ('H', 10, 1), ('L', 9, 1)],
        [3] = [('B', 10, 5), ('B', 11, 5), ('B', 10, 4), ('P', 11, 4), ('B', 9, 4)],
        [4] = [('H', 7, 1), ('X', 8, 1), ('Y', 7, 2), ('S', 8, 2), ('X', 6, 1)],
        [5] = [('p', 8, 8), ('*', 9, 8), ('b', 8, 7), ('*', 9, 7), ('S', 10, 8)],
    };

    /// <summary>The places and directions of the members who are online.</summary>
    private static readonly (float X, float Z, float Turn)[] Spots =
        [(5.4f, 3, 200), (2.8f, 4.2f, 150), (6.6f, 5, 250), (7.4f, 2, 120), (4, 7, 170)];

    /// <param name="levelOf">The level of each kind of building; 0 for an empty plot.</param>
    public static MapPlan Plan(Func<int, int> levelOf, string region = "Village")
    {
        char[][] rows = [.. Things.Select(static row => row.ToCharArray())];
        foreach ((int building, (char Thing, int X, int Row)[] steps) in Growth)
        {
            foreach ((char thing, int x, int row) in steps.Take(levelOf(building)))
                rows[row][x] = thing;
        }
        return MapSketch.Read(region, Heights, [.. rows.Select(static row => new string(row))]);
    }

    /// <summary>Places units in the yard, as many as there are spots for.</summary>
    public static LandFigure[] Place(IEnumerable<int> units) =>
        [.. units.Zip(Spots, static (unit, spot) => new LandFigure(unit, spot.X, spot.Z, spot.Turn))];

    /// <summary>The cell below the sign of a building.</summary>
    public static (int X, int Z) PlaceOf(int building) => (Growth[building][0].X, Things.Length - 1 - Growth[building][0].Row);
}
