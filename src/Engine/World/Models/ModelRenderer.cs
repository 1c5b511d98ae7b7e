using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>
/// Shows surfaces. Directly below a <see cref="Rig"/> they bend with its joints, elsewhere they follow their object. Switched off, it
/// leaves the object and all its other components at work.
/// </summary>
public sealed class ModelRenderer : Component
{
    private IReadOnlyList<ModelSurface> surfaces = [];
    private ModelMaterial[] materials = [];
    private Extent extent;

    /// <summary>Changes whenever the surfaces or their materials are replaced, so that the renderer notices.</summary>
    internal int Version { get; private set; }

    /// <summary>What it shows; a part of a model can be swapped for another at any time. The materials stay.</summary>
    public IReadOnlyList<ModelSurface> Surfaces
    {
        get => surfaces;
        set
        {
            surfaces = value;
            extent = value.Select(static surface => surface.Mesh.Extent).DefaultIfEmpty().Aggregate(static (all, one) => all.With(one));
            Version++;
            if (materials.Length < value.Count)
                Materials = [.. materials, .. value.Skip(materials.Length).Select(MaterialOf)];
        }
    }

    /// <summary>
    /// One for each surface; if there are fewer, the last one serves the rest. They belong to this object alone until they are
    /// set, so keeping the old list and setting it again later undoes a swap.
    /// </summary>
    public IReadOnlyList<ModelMaterial> Materials
    {
        get => materials;
        set
        {
            materials = [.. value];
            Version++;
        }
    }

    /// <summary>The first material; most things have no other.</summary>
    public ModelMaterial Material => materials.Length > 0 ? materials[0] : (materials = [new ModelMaterial("")])[0];

    /// <summary>The row of the face sheet.</summary>
    public string Face { get; set; } = "";

    public bool CastsShadow { get; set; } = true;

    /// <summary>The joints that bend it. What hangs on a joint, such as a sword in a hand, follows that one as it is.</summary>
    public Rig? Rig => Object.Get<Rig>() ?? Object.Parent?.Get<Rig>();

    /// <summary>The ball in the world that holds the model in every pose.</summary>
    internal (Vector3 Middle, float Radius) Reach
    {
        get
        {
            Rig? rig = Rig;
            Matrix4x4 world = rig is null ? Object.World : rig.Carried * rig.Object.World;
            // Arms, weapons and leaps reach farther out than the body at rest.
            float radius = extent.Radius * (rig is null ? 1 : 1.8f);
            return (Vector3.Transform(extent.Middle, world), radius * world.GetScale());
        }
    }

    protected override void OnEnabled() => Shown<ModelRenderer>.Set(this, true);

    protected override void OnDisabled() => Shown<ModelRenderer>.Set(this, false);

    internal ModelMaterial MaterialFor(int surface) => materials[Math.Min(surface, materials.Length - 1)];

    private static ModelMaterial MaterialOf(ModelSurface surface) => new(surface.Material)
    {
        Texture = surface.Texture, Dye1 = surface.Dye,
    };
}
