using Vellmarch.Engine;

namespace Vellmarch.Skin.Land;

/// <summary>Grey patterns that give surfaces their grain; see <see cref="Engine.World.GrainSheet"/>.</summary>
public enum Grain : byte
{
    None, Meadow, Stone, Earth, Wood,
}

/// <summary>How the upper edge of a step looks.</summary>
public enum Edge
{
    Plain, Turf, Snow,
}

/// <summary>One kind of ground.</summary>
/// <param name="Light">Top colour in the lighter patches.</param>
/// <param name="Top">Top colour in the darker patches.</param>
/// <param name="Side">Colour of the steps and cliffs below it.</param>
public sealed record Tile(Color Light, Color Top, Grain Grain, Color Side, Grain SideGrain, Edge Edge = Edge.Plain)
{
    /// <summary>How uneven the ground is; built floors are flat.</summary>
    public float Bumps { get; init; } = 1;

    /// <summary>Fills the cell instead of ground.</summary>
    public Liquid? Liquid { get; init; }

    /// <summary>How densely blades and flowers grow, from 0 to 1.</summary>
    public float Growth { get; init; }

    /// <summary>Pebbles lie about.</summary>
    public bool Pebbles { get; init; }
}

/// <param name="Shore">Colour at the edge.</param>
/// <param name="Deep">Colour away from it.</param>
public sealed record Liquid(Color Shore, Color Deep, float Glow = 0);
