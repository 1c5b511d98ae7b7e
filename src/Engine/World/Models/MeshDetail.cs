using System.Numerics;
using System.Runtime.CompilerServices;

namespace Vellmarch.Engine.World;

/// <summary>
/// The triangles of a surface in the forms in which it is drawn. All use the same corners. The coarser forms are worked out
/// aside; until they are ready the full one takes their place.
/// </summary>
internal sealed class MeshDetail
{
    /// <summary>Edge of the cubes in which corners become one for shadows.</summary>
    private const float ShadowCube = 0.1f;

    /// <summary>The share of triangles that is left for weak machines, as far as the form allows it.</summary>
    private const float PlainShare = 0.4f;

    private static readonly ConditionalWeakTable<MeshData, MeshDetail> Known = [];

    private readonly MeshData mesh;
    private Task<Triangles>? plain;
    private Task<ushort[]>? shadow;

    private MeshDetail(MeshData mesh)
    {
        this.mesh = mesh;
        Full = Sort(mesh, mesh.Triangles);
    }

    /// <param name="Outlined">Those that stand out to an outline.</param>
    public sealed record Triangles(ushort[] Outlined, ushort[] Others);

    public Triangles Full { get; }

    public Triangles Plain => Ready(ref plain, () => Sort(mesh, Thinning.Thin(mesh, PlainShare))) ?? Full;

    /// <summary>A rough shape that casts the shadow; null while it is being worked out.</summary>
    public ushort[]? Shadow => Ready(ref shadow, () => Pack(Thinning.Merge(mesh, ShadowCube)));

    public static MeshDetail Of(MeshData mesh) => Known.GetValue(mesh, static mesh => new MeshDetail(mesh));

    /// <summary>The result of some work, which begins when it is first asked for; null until it is done.</summary>
    private static T? Ready<T>(ref Task<T>? work, Func<T> make) where T : class
    {
        work ??= Task.Run(make);
        return work.IsCompletedSuccessfully ? work.Result : null;
    }

    private static Triangles Sort(MeshData mesh, IReadOnlyList<int> corners)
    {
        List<int> outlined = [], others = [];
        for (int i = 0; i < corners.Count; i += 3)
            (mesh.Vertices[corners[i]].Hull == Vector3.Zero ? others : outlined).AddRange([corners[i], corners[i + 1], corners[i + 2]]);
        return new Triangles(Pack(outlined), Pack(others));
    }

    private static ushort[] Pack(IReadOnlyList<int> corners)
    {
        ushort[] packed = new ushort[corners.Count];
        for (int i = 0; i < packed.Length; i++)
            packed[i] = (ushort)corners[i];
        return packed;
    }
}
