using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Effects;

/// <summary>
/// Joins everything that its object and those below show into one surface for each material, so that many small things cost no
/// more than one.
/// </summary>
[FixedName]
public sealed class CombineChildren : Component
{
    private const string CombinedName = "Combined mesh";

    public int frameToWait { get; set; }

    public bool combineOnStart { get; set; }

    /// <summary>Whether to destroy the joined parts; otherwise they are only switched off.</summary>
    public bool destroyAfterOptimized { get; set; } = true;

    public bool castShadow { get; set; } = true;

    /// <summary>Puts the joined surfaces on this object's layer.</summary>
    public bool keepLayer { get; set; } = true;

    /// <summary>Whether the pointer can touch the joined object.</summary>
    public bool addMeshCollider { get; set; }

    /// <summary>The properties that two surfaces must share to be joined.</summary>
    private readonly record struct Paint(string Name, MaterialLook Look, Color Color, Texture? Texture, Texture? DyeMask)
    {
        public Paint(ModelMaterial material) : this(material.Name, material.Look, material.Color, material.Texture, material.DyeMask)
        {
        }
    }

    private readonly record struct Piece(MeshData Mesh, Matrix4x4 Place, ModelMaterial Material);

    public IEnumerator CombineLate()
    {
        for (int frame = 0; frame < frameToWait; frame++)
            yield return null;
        Combine();
    }

    public void Combine()
    {
        if (!Matrix4x4.Invert(Object.World, out Matrix4x4 toOwn))
            return;
        ModelRenderer[] parts =
            [.. Object.GetAllBelow<ModelRenderer>().Where(static part => part.IsRunning && part.Surfaces.Count > 0 && part.Rig is null)];
        IGrouping<Paint, Piece>[] groups =
            [.. parts.SelectMany(part => PiecesOf(part, toOwn)).GroupBy(static piece => new Paint(piece.Material))];
        foreach (ModelRenderer part in parts)
            PutAside(part);
        foreach (IGrouping<Paint, Piece> group in groups)
        {
            ModelMaterial material = group.First().Material;
            Show(new ModelSurface(Join([.. group]), material.Name, material.Texture), material, alone: groups.Length == 1);
        }
    }

    /// <summary>Undoes a combination whose parts were only switched off.</summary>
    public void Resotre()
    {
        Object.Get<ModelRenderer>()?.Remove();
        Object.Get<HitBox>()?.Remove();
        foreach (SceneObject combined in Object.Children.Where(static child => child.Name == CombinedName).ToArray())
            combined.DestroyNow();
        foreach (ModelRenderer part in Object.GetAllBelow<ModelRenderer>(hiddenToo: true))
            part.Enabled = true;
    }

    protected override void OnStarted()
    {
        if (combineOnStart)
            StartRoutine(CombineLate());
    }

    private static IEnumerable<Piece> PiecesOf(ModelRenderer part, Matrix4x4 toOwn) => part.Surfaces.Select((surface, i) =>
        new Piece(surface.Mesh, part.Object.World * toOwn, part.Materials[Math.Min(i, part.Materials.Count - 1)]));

    private void PutAside(ModelRenderer part)
    {
        if (!destroyAfterOptimized)
            part.Enabled = false;
        else if (combineOnStart && part.Object != Object)
            part.Object.Destroy();
        else
            part.Remove();
    }

    private void Show(ModelSurface surface, ModelMaterial material, bool alone)
    {
        SceneObject holder = Object;
        if (!alone)
        {
            holder = new SceneObject(CombinedName) { Layer = keepLayer ? Object.Layer : 0 };
            holder.Parent = Object;
        }
        holder.Add(new ModelRenderer { Surfaces = [surface], Materials = [material], CastsShadow = castShadow });
        if (addMeshCollider)
            holder.Add(new HitBox { Box = surface.Mesh.Extent });
    }

    private static MeshData Join(Piece[] pieces)
    {
        MeshVertex[] vertices = [.. pieces.SelectMany(piece => piece.Mesh.Vertices.Select(vertex => vertex with
        {
            Position = Vector3.Transform(vertex.Position, piece.Place),
            Normal = Turn(vertex.Normal, piece.Place),
            Hull = Turn(vertex.Hull, piece.Place),
        }))];
        List<int> triangles = [];
        int first = 0;
        foreach (Piece piece in pieces)
        {
            triangles.AddRange(piece.Mesh.Triangles.Select(corner => corner + first));
            first += piece.Mesh.Vertices.Length;
        }
        return new MeshData(vertices, [.. triangles]);
    }

    private static Vector3 Turn(Vector3 direction, in Matrix4x4 place)
    {
        Vector3 turned = Vector3.TransformNormal(direction, place);
        return turned == Vector3.Zero ? turned : Vector3.Normalize(turned) * direction.Length();
    }
}
