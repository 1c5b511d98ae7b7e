using System.Numerics;

namespace Vellmarch.Engine.World;

internal static class MeshCutter
{
    /// <summary>As many corners as the indices in graphics memory can name.</summary>
    public const int MostVertices = ushort.MaxValue + 1;

    /// <summary>Cuts a surface into pieces that can be drawn at once.</summary>
    /// <param name="cell">Side of the squares by which the surface is cut, so that pieces out of sight can be skipped; 0 for none.</param>
    public static IEnumerable<MeshData> Cut(MeshData mesh, float cell)
    {
        if (cell <= 0 && mesh.Vertices.Length <= MostVertices)
            return [mesh];
        return Enumerable.Range(0, mesh.Triangles.Length / 3).GroupBy(PlaceOf)
            .SelectMany(group => group.Chunk(MostVertices / 3)).Select(triangles => Take(mesh, triangles));

        (float, float) PlaceOf(int triangle)
        {
            if (cell <= 0)
                return default;
            Vector3 corner = mesh.Vertices[mesh.Triangles[triangle * 3]].Position;
            return (MathF.Floor(corner.X / cell + 0.5f), MathF.Floor(corner.Z / cell + 0.5f));
        }
    }

    private static MeshData Take(MeshData mesh, int[] triangles)
    {
        List<MeshVertex> vertices = [];
        List<int> corners = [];
        Dictionary<int, int> known = [];
        foreach (int triangle in triangles)
        {
            for (int corner = triangle * 3; corner < triangle * 3 + 3; corner++)
            {
                int index = mesh.Triangles[corner];
                if (!known.TryGetValue(index, out int place))
                {
                    known[index] = place = vertices.Count;
                    vertices.Add(mesh.Vertices[index]);
                }
                corners.Add(place);
            }
        }
        return new MeshData([.. vertices], [.. corners]);
    }
}
