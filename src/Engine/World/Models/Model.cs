namespace Vellmarch.Engine.World;

/// <summary>A part of a model's surface that is painted alike.</summary>
/// <param name="Material">Name under which its material is found.</param>
public sealed record ModelSurface(MeshData Mesh, string Material, Texture? Texture = null)
{
    /// <summary>The material's first dye as the model was made: on a face, the colour of the eyes.</summary>
    public Color Dye { get; init; } = Color.White;
}

/// <summary>A part of a model that is shown, hidden and swapped by itself.</summary>
public sealed record ModelPart(string Name, IReadOnlyList<ModelSurface> Surfaces);

/// <summary>A loaded model, shared by its objects. <see cref="ModelExtensions.Build"/> puts one into a scene.</summary>
public sealed class Model(string name, IReadOnlyList<ModelPart> parts, Skeleton? skeleton = null)
{
    private Extent? extent;

    public string Name => name;

    public IReadOnlyList<ModelPart> Parts => parts;

    /// <summary>Null for things that do not move by themselves.</summary>
    public Skeleton? Skeleton => skeleton;

    /// <summary>The row of the face sheet that it uses.</summary>
    public string Face { get; init; } = "";

    /// <summary>The folder of the clips that suit it.</summary>
    public string Clips { get; init; } = "";

    /// <summary>The path of the model that it sits on, such as a horse; empty for none.</summary>
    public string Carrier { get; init; } = "";

    /// <summary>The number of the table row that describes it further.</summary>
    public int Row { get; init; }

    /// <summary>How tall it stands, for what floats over its head.</summary>
    public float Height => GivenHeight ?? Extent.High.Y;

    public float? GivenHeight { get; init; }

    public Extent Extent => extent ??= parts.SelectMany(part => part.Surfaces).Select(surface => surface.Mesh.Extent)
        .DefaultIfEmpty().Aggregate(static (all, one) => all.With(one));

    public override string ToString() => name;
}
