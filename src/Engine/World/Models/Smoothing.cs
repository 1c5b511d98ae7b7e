using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>Works out what a surface from another tool does not bring along.</summary>
internal static class Smoothing
{
    public static void AddNormals(MeshVertex[] vertices, int[] triangles)
    {
        for (int i = 0; i < triangles.Length; i += 3)
        {
            ref MeshVertex a = ref vertices[triangles[i]], b = ref vertices[triangles[i + 1]], c = ref vertices[triangles[i + 2]];
            Vector3 normal = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
            a.Normal += normal;
            b.Normal += normal;
            c.Normal += normal;
        }
        foreach (ref MeshVertex vertex in vertices.AsSpan())
            vertex.Normal = vertex.Normal.LengthSquared() > 0 ? Vector3.Normalize(vertex.Normal) : Vector3.UnitY;
    }

    /// <summary>All corners at one place move outwards together, so that the outline stays closed over hard edges.</summary>
    public static void AddHulls(MeshVertex[] vertices)
    {
        Dictionary<Vector3, Vector3> sums = [];
        foreach (MeshVertex vertex in vertices)
            sums[vertex.Position] = sums.GetValueOrDefault(vertex.Position) + vertex.Normal;
        foreach (ref MeshVertex vertex in vertices.AsSpan())
        {
            Vector3 sum = sums[vertex.Position];
            vertex.Hull = sum.LengthSquared() > 1e-6f ? Vector3.Normalize(sum) : vertex.Normal;
        }
    }
}
