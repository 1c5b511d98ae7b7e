namespace Vellmarch.Engine.World;

/// <summary>Shows ground with everything that stands on it for good, and the liquids in it.</summary>
public sealed class LandRenderer : Component
{
    /// <summary>The most parts that can be veiled one by one.</summary>
    public const int MostParts = 255;

    /// <summary>Everything solid.</summary>
    public MeshData Ground { get; set; } = MeshData.Empty;

    /// <summary>Everything that flows. The alpha of its colours is the distance from the shore, 1 for six cells.</summary>
    public MeshData Liquids { get; set; } = MeshData.Empty;

    /// <summary>The part that needs shadows, in the object's own space; null for all of it.</summary>
    public Extent? Shadowed { get; set; }

    /// <summary>How strong the lines between cells are, from 0 to 1.</summary>
    public float Grid { get; set; } = 0.14f;

    /// <summary>How much of each part one looks through, from 0 to 1; part 0 is everything that always stays.</summary>
    public float[] Veils { get; } = new float[MostParts + 1];

    protected override void OnEnabled() => Shown<LandRenderer>.Set(this, true);

    protected override void OnDisabled() => Shown<LandRenderer>.Set(this, false);
}
