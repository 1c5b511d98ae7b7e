using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Craft.Shapes;

/// <summary>Finds the normals of a raw surface and splits its vertices along hard edges.</summary>
internal static class Smoothing
{
    public static void Apply(Solid solid, float crease)
    {
        List<(int Corner, Vector3 Normal)>[] around = Corners(solid, out int[] spots, out Vector3[] faces);
        float limit = MathF.Cos(Angles.Radians(crease));

        var vertices = new List<MeshVertex>();
        var triangles = new List<int>();
        var known = new Dictionary<MeshVertex, int>();
        for (int corner = 0; corner < solid.Triangles.Count; corner++)
        {
            Vector3 face = faces[corner / 3];
            if (face == Vector3.Zero)
            {
                continue;
            }
            Vector3 own = Vector3.Normalize(face);
            Vector3 normal = default, hull = default;
            foreach ((_, Vector3 other) in around[spots[solid.Triangles[corner]]])
            {
                hull += other;
                normal += Vector3.Dot(own, Vector3.Normalize(other)) >= limit ? other : default;
            }
            MeshVertex vertex = solid.Vertices[solid.Triangles[corner]];
            vertex.Normal = Vector3.Normalize(normal);
            vertex.Hull = hull.LengthSquared() > 1e-16f ? Vector3.Normalize(hull) : vertex.Normal;
            if (!known.TryGetValue(vertex, out int index))
            {
                known[vertex] = index = vertices.Count;
                vertices.Add(vertex);
            }
            triangles.Add(index);
        }

        solid.Vertices.Clear();
        solid.Vertices.AddRange(vertices);
        solid.Triangles.Clear();
        solid.Triangles.AddRange(triangles);
    }

    /// <summary>Gathers the faces around every spot; vertices at the same place share a spot. Collapsed faces count as zero.</summary>
    private static List<(int Corner, Vector3 Normal)>[] Corners(Solid solid, out int[] spots, out Vector3[] faces)
    {
        var bySpot = new Dictionary<(int, int, int), int>();
        spots = new int[solid.Vertices.Count];
        for (int i = 0; i < spots.Length; i++)
        {
            Vector3 p = solid.Vertices[i].Position * 20000;
            var key = ((int)MathF.Round(p.X), (int)MathF.Round(p.Y), (int)MathF.Round(p.Z));
            if (!bySpot.TryGetValue(key, out spots[i]))
            {
                bySpot[key] = spots[i] = bySpot.Count;
            }
        }

        var around = new List<(int, Vector3)>[bySpot.Count];
        for (int i = 0; i < around.Length; i++)
        {
            around[i] = [];
        }
        faces = new Vector3[solid.Triangles.Count / 3];
        for (int corner = 0; corner < solid.Triangles.Count; corner += 3)
        {
            Vector3 a = solid.Vertices[solid.Triangles[corner]].Position;
            Vector3 b = solid.Vertices[solid.Triangles[corner + 1]].Position;
            Vector3 c = solid.Vertices[solid.Triangles[corner + 2]].Position;
            Vector3 normal = Vector3.Cross(b - a, c - a);
            if (normal.LengthSquared() < 1e-14f)
            {
                continue;
            }
            faces[corner / 3] = normal;
            around[spots[solid.Triangles[corner]]].Add((corner, normal));
            around[spots[solid.Triangles[corner + 1]]].Add((corner + 1, normal));
            around[spots[solid.Triangles[corner + 2]]].Add((corner + 2, normal));
        }
        return around;
    }
}
