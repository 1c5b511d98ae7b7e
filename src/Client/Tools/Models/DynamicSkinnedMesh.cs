using Vellmarch.Engine.World;

namespace Vellmarch.Client.Tools.Models;

/// <summary>
/// Makes one figure from parts of several people: the head of one, the hair of another, the clothes of a third. The parts bend as one
/// surface, with the joints of the one whose clothes it wears.
/// </summary>
public sealed class DynamicSkinnedMesh
{
    /// <summary>The places of the kinds in a configuration.</summary>
    public const int Head = 0, Hair = 1, Clothes = 5;

    /// <summary>
    /// The parts of a model that the kinds stand for, in the order of a configuration. Eyebrows, eyes and mouth are painted on the
    /// head, and trousers belong to the clothes, so these kinds have no variants.
    /// </summary>
    private static readonly string[] Kinds = ["Head", "Hair", "", "", "", "Body", ""];

    private readonly Model[][] elements;

    /// <param name="people">Those whose parts can be used; models without a head are left out.</param>
    public DynamicSkinnedMesh(IEnumerable<Model> people)
    {
        Model[] whole = [.. people.Where(static model => model.Skeleton is not null && PartOf(model, Kinds[Head]) is not null)];
        elements = [.. Kinds.Select(kind => whole.Where(model => PartOf(model, kind) is not null).ToArray())];
        config = new byte[Kinds.Length];
    }

    /// <summary>The chosen variant of each kind.</summary>
    public byte[] config { get; private set; }

    /// <summary>The number of variants of a kind.</summary>
    public byte GetElementLength(int index) => index >= 0 && index < elements.Length ? (byte)elements[index].Length : (byte)0;

    /// <summary>The person whose part a configuration uses; null for kinds without variants.</summary>
    public Model? VariantOf(int index) => elements[index].ElementAtOrDefault(config[index]);

    /// <summary>Chooses a variant of each kind by chance.</summary>
    public byte[] GenerateConfig() => config = [.. elements.Select(static variants => (byte)Random.Shared.Next(variants.Length))];

    /// <summary>Chooses the part of a person, if that person has one of this kind.</summary>
    public void Choose(int index, Model person) => config[index] = (byte)Math.Max(0, Array.IndexOf(elements[index], person));

    /// <summary>Chooses the next variant of a kind.</summary>
    public void ChooseNext(int index) => config[index] = (byte)((config[index] + 1) % Math.Max(1, (int)GetElementLength(index)));

    /// <summary>The whole figure.</summary>
    public Model GenerateWithConfig(byte[] config) => Merge(config, [Clothes, Head, Hair]);

    /// <summary>The head alone, with its hair.</summary>
    [FixedName]
    public Model GenerateProtraitWithConfig(byte[] config) => Merge(config, [Head, Hair]);

    private Model Merge(byte[] config, int[] kinds)
    {
        Model root = elements[Clothes][config[Clothes]], face = elements[Head][config[Head]];
        ModelSurface[] surfaces =
        [
            .. kinds.Where(kind => elements[kind].Length > 0).Select(kind => (Kind: kind, From: elements[kind][config[kind]]))
                .SelectMany(one => PartOf(one.From, Kinds[one.Kind])!.Surfaces
                    .Select(surface => surface with { Mesh = Rebind(surface.Mesh, one.From.Skeleton!, root.Skeleton!) })),
        ];
        // What is painted alike becomes one surface.
        IEnumerable<ModelSurface> merged = surfaces.GroupBy(static surface => (surface.Material, surface.Texture, surface.Dye))
            .Select(static alike => alike.First() with { Mesh = Join([.. alike.Select(static surface => surface.Mesh)]) });
        IEnumerable<ModelPart> held = kinds.Contains(Clothes) ? root.Parts.Where(static part => !Kinds.Contains(part.Name)) : [];
        return new Model(root.Name, [new ModelPart("Figure", [.. merged]), .. held], root.Skeleton)
        {
            Face = face.Face, Clips = root.Clips,
        };
    }

    private static ModelPart? PartOf(Model model, string name) => model.Parts.FirstOrDefault(part => part.Name == name);

    /// <summary>
    /// Hangs a surface on the joints of another skeleton. People are built differently, so it moves along with its joints.
    /// </summary>
    private static MeshData Rebind(MeshData mesh, Skeleton from, Skeleton to)
    {
        if (from == to)
            return mesh;
        (byte Joint, Matrix4x4 Way)[] joints = [.. Enumerable.Range(0, from.Count).Select(joint => Find(joint, from, to))];
        return new MeshData([.. mesh.Vertices.Select(Move)], mesh.Triangles);

        MeshVertex Move(MeshVertex vertex)
        {
            (byte first, Matrix4x4 way) = joints[vertex.Skin.X];
            (byte second, Matrix4x4 other) = joints[vertex.Skin.Y];
            return vertex with
            {
                Position = Vector3.Lerp(
                    Vector3.Transform(vertex.Position, way), Vector3.Transform(vertex.Position, other), vertex.Skin.Z / 255f),
                Skin = vertex.Skin with { X = first, Y = second },
            };
        }
    }

    /// <summary>The joint of the same name, or the nearest one above it that exists, and the way there from the old joint.</summary>
    private static (byte Joint, Matrix4x4 Way) Find(int joint, Skeleton from, Skeleton to)
    {
        int above = joint, found = to.Find(from[joint].Name);
        while (found < 0 && above >= 0)
        {
            Log.Warning($"The other skeleton has no joint {from[above].Name}.");
            above = from[above].Parent;
            found = above < 0 ? 0 : to.Find(from[above].Name);
        }
        return Matrix4x4.Invert(to[found].FromSurface, out Matrix4x4 back)
            ? ((byte)found, from[Math.Max(0, above)].FromSurface * back)
            : ((byte)found, Matrix4x4.Identity);
    }

    private static MeshData Join(MeshData[] meshes)
    {
        if (meshes.Length == 1)
            return meshes[0];
        List<int> triangles = [];
        int start = 0;
        foreach (MeshData mesh in meshes)
        {
            triangles.AddRange(mesh.Triangles.Select(corner => corner + start));
            start += mesh.Vertices.Length;
        }
        return new MeshData([.. meshes.SelectMany(static mesh => mesh.Vertices)], [.. triangles]);
    }
}
