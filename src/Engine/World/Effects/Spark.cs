using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>One little picture in the air, turned towards the viewer.</summary>
/// <param name="Picture">Its cell on the <see cref="SparkSheet"/>.</param>
public record struct Spark(int Picture, Vector3 Place, float Size, Color Color)
{
    /// <summary>Degrees against the clock.</summary>
    public float Turn { get; init; }

    /// <summary>Width by height.</summary>
    public float Stretch { get; init; } = 1;

    /// <summary>Adds light instead of covering what is behind it.</summary>
    public bool Glows { get; init; }

    /// <summary>Shift in the picture, in units of the world: right and up.</summary>
    public Vector2 Aside { get; init; }
}
