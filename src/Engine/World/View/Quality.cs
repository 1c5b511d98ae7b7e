using System.Collections.Immutable;

namespace Vellmarch.Engine.World;

/// <summary>How much work a picture of the world may be.</summary>
/// <param name="Scale">Size of the drawn scene by that of its target. Twice the size gives the cleanest lines.</param>
/// <param name="ShadowSize">Pixels along an edge of the shadow map.</param>
/// <param name="Plain">Leaves out triangles that hardly show, and the outlines of the ground.</param>
public sealed record Quality(string Name, float Scale, int ShadowSize, bool Plain)
{
    /// <summary>For weak machines without a graphics card. Lines show steps.</summary>
    public static readonly Quality Light = new("light", 0.75f, 1024, true);

    /// <summary>The best that machines without a graphics card are asked for.</summary>
    public static readonly Quality Simple = new("simple", 1, 1024, true);

    public static readonly Quality Good = new("good", 1, 2048, false);

    /// <summary>For every machine with a graphics card.</summary>
    public static readonly Quality Fine = new("fine", 2, 3072, false);

    /// <summary>From the least work to the most.</summary>
    public static readonly ImmutableArray<Quality> All = [Light, Simple, Good, Fine];

    /// <summary>What the player has chosen; null lets the measured frames decide.</summary>
    public static Quality? Chosen { get; set; }

    /// <summary>What is drawn with now.</summary>
    public static Quality Current => Chosen ?? QualityGuide.Quality;
}
