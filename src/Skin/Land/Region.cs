using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Skin.Land;

/// <summary>How a part of the world looks: its ground, its buildings, its trees and its light. Stages name it as their theme.</summary>
public sealed record Region(string Theme)
{
    public required Tile Ground { get; init; }

    public required Tile Road { get; init; }

    public required Tile Field { get; init; }

    /// <summary>What lies in the gaps of a map; null for nothing but the sky.</summary>
    public Tile? Gap { get; init; }

    public required Light Light { get; init; }

    public required TreeKind[] Trees { get; init; }

    public required HouseStyle Houses { get; init; }

    /// <summary>Colours of loose rocks.</summary>
    public Color Rock { get; init; } = Color.Hex("B3ABC0");

    /// <summary>What grows on rocks and walls, or lies on them.</summary>
    public Color Cover { get; init; } = Color.Hex("9DC25A");

    /// <summary>Grass and reeds.</summary>
    public Color Herb { get; init; } = Color.Hex("86BD52");

    /// <summary>What stands on a cell that is only said to be closed.</summary>
    public Thing Closed { get; init; } = Thing.Haystack;

    /// <summary>The region of a theme; an unknown theme looks like the first one.</summary>
    public static Region Of(string theme)
    {
        if (Array.Find(Regions.All, region => region.Theme.Equals(theme, StringComparison.OrdinalIgnoreCase)) is { } known)
            return known;
        if (theme != "")
            Log.Warning($"There is no region '{theme}'.");
        return Regions.All[0];
    }
}

public enum TreeKind
{
    Oak, Apple, Autumn, Willow, Poplar, Fir, SnowFir, Ghost, Bent, Candles,
}

public enum RoofKind
{
    Tiles, Thatch, Slate, Snow, Flat,
}

/// <param name="Roofs">Houses take one of these colours each.</param>
public sealed record HouseStyle(Color Wall, Color Beam, RoofKind Roof, params Color[] Roofs)
{
    /// <summary>The light behind the windows.</summary>
    public Paint Window { get; init; } = new(Color.Hex("FFD98A"), Glow: 0.55f);

    /// <summary>Stands on poles.</summary>
    public bool Stilts { get; init; }

    /// <summary>Drawn with a ruler: straight lines on the walls, and no flowers.</summary>
    public bool Ruled { get; init; }
}
