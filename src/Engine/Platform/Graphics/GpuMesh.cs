using System.Numerics;
using System.Runtime.InteropServices;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>
/// A surface that stands in the world as it was made. Large ones are cut into pieces by place, so that those out of sight
/// can be skipped; that also keeps each piece below the 65536 vertices that its indices can reach.
/// </summary>
public sealed class GpuMesh : IDisposable
{
    /// <summary>Edge of a piece in units of the world.</summary>
    private const float PieceSize = 6;

    private readonly List<Piece> pieces = [];

    public GpuMesh(MeshData mesh)
    {
        foreach (IGrouping<(float, float), int> group in Enumerable.Range(0, mesh.Triangles.Length / 3).GroupBy(PlaceOf))
        {
            // Triangles without an outline come last, so that drawing outlines can stop before them.
            foreach (int[] part in group.OrderBy(triangle => HullOf(triangle) == default).Chunk(ushort.MaxValue / 3))
                pieces.Add(Load(mesh, part, part.Count(triangle => HullOf(triangle) != default)));
        }

        Vector3 HullOf(int triangle) => mesh.Vertices[mesh.Triangles[triangle * 3]].Hull;

        (float, float) PlaceOf(int triangle)
        {
            Vector3 corner = mesh.Vertices[mesh.Triangles[triangle * 3]].Position;
            return (MathF.Floor(corner.X / PieceSize + 0.5f), MathF.Floor(corner.Z / PieceSize + 0.5f));
        }
    }

    /// <summary>How the shaders see a vertex.</summary>
    internal static VertexPart[] Layout { get; } =
    [
        Part(0, nameof(MeshVertex.Position), 3, false),
        Part(1, nameof(MeshVertex.Normal), 3, false),
        Part(2, nameof(MeshVertex.Hull), 3, false),
        Part(3, nameof(MeshVertex.Color), 4, true),
        Part(4, nameof(MeshVertex.Finish), 4, true),
        Part(5, nameof(MeshVertex.Skin), 4, true),
        Part(6, nameof(MeshVertex.Uv), 2, false),
    ];

    /// <param name="isSeen">Tells whether any part of a ball may be in the picture; null draws everything.</param>
    public void Draw(Func<Vector3, float, bool>? isSeen = null, bool onlyOutlined = false)
    {
        foreach (Piece piece in pieces)
        {
            if (isSeen?.Invoke(piece.Bounds.Middle, piece.Bounds.Radius) != false)
                piece.Vertices.Draw(0, onlyOutlined ? piece.OutlinedCount : piece.IndexCount);
        }
    }

    public void Dispose()
    {
        foreach (Piece piece in pieces)
            piece.Vertices.Dispose();
        pieces.Clear();
    }

    private static Piece Load(MeshData mesh, int[] triangles, int outlined)
    {
        List<MeshVertex> vertices = [];
        List<ushort> indices = [];
        Dictionary<int, ushort> known = [];
        foreach (int triangle in triangles)
        {
            for (int corner = triangle * 3; corner < triangle * 3 + 3; corner++)
            {
                int index = mesh.Triangles[corner];
                if (!known.TryGetValue(index, out ushort local))
                {
                    known[index] = local = (ushort)vertices.Count;
                    vertices.Add(mesh.Vertices[index]);
                }
                indices.Add(local);
            }
        }
        GpuVertices<MeshVertex> loaded = new(CollectionsMarshal.AsSpan(vertices), CollectionsMarshal.AsSpan(indices), Layout, changes: false);
        return new Piece(loaded, indices.Count, outlined * 3, Bounds.Around(vertices.Select(vertex => vertex.Position)));
    }

    private static VertexPart Part(uint place, string field, int parts, bool asBytes) =>
        new(place, (int)Marshal.OffsetOf<MeshVertex>(field), parts, asBytes);

    private readonly record struct Piece(GpuVertices<MeshVertex> Vertices, int IndexCount, int OutlinedCount, Bounds Bounds);
}
