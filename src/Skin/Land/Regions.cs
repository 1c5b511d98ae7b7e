using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land;

/// <summary>All parts of the world. A new one is a new entry here.</summary>
public static class Regions
{
    private static readonly Color Soil = Hex("B27A52"), Rock = Hex("A39CB3");

    private static readonly Liquid Stream = new(Hex("7FDCD6"), Hex("3593CF"));

    /// <summary>Terraced villages in late sun.</summary>
    private static readonly Region Kettlefold = new("Village")
    {
        Ground = new Tile(Hex("BBD85A"), Hex("8FC150"), Grain.Meadow, Soil, Grain.Earth, Edge.Turf) { Growth = 0.6f },
        Road = new Tile(Hex("F2D3A0"), Hex("DFB680"), Grain.Earth, Soil, Grain.Earth) { Pebbles = true },
        Field = new Tile(Hex("A9714C"), Hex("8E5B40"), Grain.Earth, Soil, Grain.Earth),
        Gap = new Tile(default, default, Grain.None, Soil, Grain.Earth) { Liquid = Stream },
        Light = new Light { Sun = Hex("FFEFCB"), Rim = Hex("FFE2AE") },
        Trees = [TreeKind.Oak, TreeKind.Apple, TreeKind.Oak, TreeKind.Autumn],
        Houses = new HouseStyle(Hex("FBECD2"), Hex("8A573F"), RoofKind.Tiles, Hue.Crimson, Hex("D8743C"), Hue.Crimson.Darker(0.12f),
            Hex("C2583F")),
    };

    /// <summary>The villages after dusk, and the wood where forgotten ones stand. The only warm colour is lamplight.</summary>
    private static readonly Region Hush = new("VillageNight")
    {
        Ground = new Tile(Hex("ABC9AE"), Hex("88AFA6"), Grain.Meadow, Hex("97809A"), Grain.Earth, Edge.Turf) { Growth = 0.5f },
        Road = new Tile(Hex("DCCDD6"), Hex("C3B3C8"), Grain.Earth, Hex("97809A"), Grain.Earth) { Pebbles = true },
        Field = new Tile(Hex("9C8194"), Hex("836A86"), Grain.Earth, Hex("97809A"), Grain.Earth),
        Gap = new Tile(default, default, Grain.None, Hex("97809A"), Grain.Earth) { Liquid = new Liquid(Hex("7C97C8"), Hex("3C4C8E")) },
        Light = Light.Night,
        Trees = [TreeKind.Ghost, TreeKind.Ghost, TreeKind.Fir],
        Houses = new HouseStyle(Hex("C9C2D6"), Hex("5E4D6B"), RoofKind.Slate, Hex("5C5C8E"), Hex("6B5A86"), Hex("4F5F86"))
        {
            Window = new Paint(Hex("FFC765"), Glow: 0.9f),
        },
        Rock = Hex("A5A1BE"), Cover = Hex("8FB4A3"), Herb = Hex("8DB6A4"), Closed = Thing.Door,
    };

    /// <summary>Boardwalks, reeds and silver mist.</summary>
    private static readonly Region Fen = new("Fen")
    {
        Ground = new Tile(Hex("B5CF7C"), Hex("7DB277"), Grain.Meadow, Hex("8C7A5C"), Grain.Earth, Edge.Turf) { Growth = 1 },
        Road = new Tile(Hex("D9CDA6"), Hex("BFAE86"), Grain.Earth, Hex("8C7A5C"), Grain.Earth),
        Field = new Tile(Hex("8E7656"), Hex("74614B"), Grain.Earth, Hex("8C7A5C"), Grain.Earth),
        Gap = new Tile(default, default, Grain.None, Hex("7A6E58"), Grain.Earth) { Liquid = new Liquid(Hex("8ED9C0"), Hex("2F8E93")) },
        Light = new Light
        {
            ToSun = From(-0.6f, 0.85f, -0.6f), Sun = Hex("F4F7D8"), Shade = Hex("7F93B8"), Rim = Hex("E4F6D2"), Haze = Hex("C4DDD6"),
            SkyHigh = Hex("D6E8DE"), SkyLow = Hex("8DBEBB"), Cloud = Hex("EFF6EE"),
        },
        Trees = [TreeKind.Willow],
        Houses = new HouseStyle(Hex("D8C7A0"), Hex("6F5646"), RoofKind.Thatch, Hex("D9B45E"), Hex("C7A257"),
            Hex("B9AA6A")) { Stilts = true },
        Rock = Hex("9DA6A4"), Cover = Hex("7FB56B"), Herb = Hex("7DB277"), Closed = Thing.Boat,
    };

    /// <summary>The works of the Plumb Office: pale stone, steps and rows of iron pins at hard noon.</summary>
    private static readonly Region Pinfield = new("Quarry")
    {
        Ground = new Tile(Hex("EDE4D6"), Hex("D9CCC4"), Grain.Stone, Hex("B5A9B4"), Grain.Stone) { Bumps = 0.15f },
        Road = new Tile(Hex("C9BFC9"), Hex("B1A7B8"), Grain.Stone, Hex("B5A9B4"), Grain.Stone) { Bumps = 0 },
        Field = new Tile(Hex("C9B49A"), Hex("B39C88"), Grain.Earth, Hex("B5A9B4"), Grain.Stone) { Pebbles = true },
        Gap = new Tile(Hex("A79A9E"), Hex("8E8292"), Grain.Earth, Hex("8F8596"), Grain.Stone) { Pebbles = true, Bumps = 0.6f },
        Light = new Light { ToSun = From(-0.15f, 1, -0.35f), Sun = Hex("FFFBEA"), Shade = Hex("8A84B8"), SkyHigh = Hex("D7EAF6"),
            SkyLow = Hex("9CC3E4") },
        Trees = [TreeKind.Poplar],
        Houses = new HouseStyle(Hex("FBF4E6"), Hex("4A4560"), RoofKind.Flat, Hex("6F6A86")) { Ruled = true },
        Rock = Hex("C9C0C8"), Cover = Hex("E6DDD2"), Herb = Hex("B9BD8A"), Closed = Thing.Pin,
    };

    /// <summary>Mountain stairs in thin bright air; below the bridges there is nothing.</summary>
    private static readonly Region Treads = new("Snow")
    {
        Ground = new Tile(Hex("FBFDFF"), Hex("E3ECFB"), Grain.None, Hex("98A3C4"), Grain.Stone, Edge.Snow),
        Road = new Tile(Hex("D5D8EA"), Hex("BEC4DE"), Grain.Stone, Hex("98A3C4"), Grain.Stone) { Bumps = 0.1f },
        Field = new Tile(Hex("C5CBE0"), Hex("AEB5D0"), Grain.Earth, Hex("98A3C4"), Grain.Stone),
        Light = Light.Snow,
        Trees = [TreeKind.SnowFir],
        Houses = new HouseStyle(Hex("B98A66"), Hex("6A4743"), RoofKind.Snow, Hex("6C7FB6"),
            Hex("7D6FAE")) { Window = new Paint(Hex("FFB648"), Glow: 0.9f) },
        Rock = Hex("A9B2CE"), Cover = Hex("F6FAFF"), Herb = Hex("9DB4A8"), Closed = Thing.WashingLine,
    };

    /// <summary>Sea cliffs in a sunset that takes all day.</summary>
    private static readonly Region Rim = new("Rim")
    {
        Ground = new Tile(Hex("E9CE84"), Hex("CDB069"), Grain.Meadow, Hex("6A6799"), Grain.Stone, Edge.Turf) { Growth = 0.8f },
        Road = new Tile(Hex("EBD0B4"), Hex("D1AE9C"), Grain.Earth, Hex("6A6799"), Grain.Stone) { Pebbles = true },
        Field = new Tile(Hex("A67C6E"), Hex("8C6466"), Grain.Earth, Hex("6A6799"), Grain.Stone),
        Light = Light.Dusk,
        Trees = [TreeKind.Bent],
        Houses = new HouseStyle(Hex("E3D3CE"), Hex("5B4C72"), RoofKind.Slate, Hex("4F5C96"), Hex("6A5794")),
        Rock = Hex("8D88AE"), Cover = Hex("D9B96C"), Herb = Hex("C9B060"), Closed = Thing.Rock,
    };

    /// <summary>Under a roof: old stone, a long red rug and candles.</summary>
    private static readonly Region Church = new("Church")
    {
        Ground = new Tile(Hex("DAD2DA"), Hex("C0B7C8"), Grain.Stone, Rock, Grain.Stone) { Bumps = 0 },
        Road = new Tile(Hex("C4434E"), Hex("AE3847"), Grain.None, Rock, Grain.Stone) { Bumps = 0 },
        Field = new Tile(Hex("B5ABBE"), Hex("9F95AE"), Grain.Stone, Rock, Grain.Stone) { Bumps = 0 },
        Light = Light.Room,
        Trees = [TreeKind.Candles],
        Houses = new HouseStyle(Hex("CFC5CF"), Hex("6A5468"), RoofKind.Slate, Hex("6B5A86")),
        Rock = Hex("BDB4C6"), Cover = Hex("D8D0DA"), Closed = Thing.Pillar,
    };

    public static readonly Region[] All = [Kettlefold, Fen, Pinfield, Treads, Hush, Rim, Church];

    private static Color Hex(string code) => Color.Hex(code);

    private static Vector3 From(float x, float y, float z) => Vector3.Normalize(new Vector3(x, y, z));
}
