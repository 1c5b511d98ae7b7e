using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>The light of a place: where the sun stands, how it colours things, and what lies in the distance.</summary>
public sealed record Light
{
    public static readonly Light Day = new();

    public static readonly Light Dusk = new()
    {
        ToSun = From(0.35f, 0.9f, -0.75f),
        Sun = Color.Hex("FFD9B0"),
        Shade = Color.Hex("7F6DB0"),
        Rim = Color.Hex("FFB27A"),
        Haze = Color.Hex("A57BB4"),
        SkyHigh = Color.Hex("F4A58A"),
        SkyLow = Color.Hex("6A5A9E"),
        Cloud = Color.Hex("FFD0B5"),
    };

    public static readonly Light Night = new()
    {
        ToSun = From(-0.5f, 1, -0.3f),
        Sun = Color.Hex("A9B8F2"),
        Shade = Color.Hex("4C4A86"),
        Rim = Color.Hex("BFD4FF"),
        Haze = Color.Hex("2E3C6E"),
        SkyHigh = Color.Hex("39498A"),
        SkyLow = Color.Hex("1B2450"),
        Cloud = Color.Hex("7C8CC8"),
    };

    public static readonly Light Snow = new()
    {
        Sun = Color.Hex("FFF6EA"),
        Shade = Color.Hex("9A9CD8"),
        Rim = Color.Hex("FFFFFF"),
        Haze = Color.Hex("D3E2F4"),
        SkyHigh = Color.Hex("DCE8F6"),
        SkyLow = Color.Hex("A9C3E4"),
        Cloud = Color.Hex("FFFFFF"),
    };

    /// <summary>For rooms and portraits: the lamp stands at the viewer's left shoulder.</summary>
    public static readonly Light Room = new()
    {
        ToSun = From(-0.55f, 0.80f, -0.90f),
        Sun = Color.Hex("FFF6E4"),
        Shade = Color.Hex("A99AD0"),
        Rim = Color.Hex("FFF0D0"),
        Haze = Color.Hex("4A3B57"),
        SkyHigh = Color.Hex("6B5670"),
        SkyLow = Color.Hex("3C2F4C"),
        Cloud = Color.Hex("7D6680"),
    };

    static Light() => Loop.AddReset(static () => Ambient = Color.White);

    /// <summary>Dims or brightens all scenes at once: their light is multiplied by it.</summary>
    public static Color Ambient { get; set; } = Color.White;

    /// <summary>Direction of length 1.</summary>
    public Vector3 ToSun { get; init; } = From(-0.42f, 1, -0.72f);

    public Color Sun { get; init; } = Color.Hex("FFF1D2");

    /// <summary>Multiplies what lies in shade; a cool violet keeps shade colourful.</summary>
    public Color Shade { get; init; } = Color.Hex("8F86C4");

    public Color Rim { get; init; } = Color.Hex("FFE9C0");

    /// <summary>Colour of the far distance, and of the clouds below the map.</summary>
    public Color Haze { get; init; } = Color.Hex("B4DCF6");

    public Color SkyHigh { get; init; } = Color.Hex("BFE3FB");

    public Color SkyLow { get; init; } = Color.Hex("6DB2EA");

    public Color Cloud { get; init; } = Color.Hex("FDFAF4");

    private static Vector3 From(float x, float y, float z) => Vector3.Normalize(new Vector3(x, y, z));
}
