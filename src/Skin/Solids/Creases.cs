using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;

namespace Vellmarch.Skin.Solids;

/// <summary>Finds the normals of a raw surface and splits its corners along hard edges.</summary>
internal static class Creases
{
    public static void Apply(Solid solid, float crease)
    {
        int[] spots = FindSpots(solid, out int spotCount);
        Vector3[] faces = FindFaces(solid);
        (int[] starts, int[] around) = Gather(solid, spots, spotCount, faces);
        float limit = MathF.Cos(Angles.Radians(crease));

        List<MeshVertex> vertices = new(solid.Vertices.Count);
        List<int> triangles = new(solid.Triangles.Count), next = [];
        int[] first = new int[solid.Vertices.Count];
        Array.Fill(first, -1);
        for (int corner = 0; corner < solid.Triangles.Count; corner++)
        {
            Vector3 face = faces[corner / 3];
            if (face == Vector3.Zero)
                continue;
            int from = solid.Triangles[corner], spot = spots[from];
            float needed = limit * face.Length();
            Vector3 normal = default, hull = default;
            for (int i = starts[spot]; i < starts[spot + 1]; i++)
            {
                Vector3 other = faces[around[i]];
                hull += other;
                if (Vector3.Dot(face, other) >= needed * other.Length())
                    normal += other;
            }
            triangles.Add(Corner(from, Vector3.Normalize(normal), hull));
        }

        solid.Vertices.Clear();
        solid.Vertices.AddRange(vertices);
        solid.Triangles.Clear();
        solid.Triangles.AddRange(triangles);

        // The copies of one corner hang together as a chain, one for each side of a crease.
        int Corner(int from, Vector3 normal, Vector3 hull)
        {
            for (int known = first[from]; known >= 0; known = next[known])
            {
                if (vertices[known].Normal == normal)
                    return known;
            }
            vertices.Add(solid.Vertices[from] with
            {
                Normal = normal, Hull = hull.LengthSquared() > 1e-16f ? Vector3.Normalize(hull) : normal,
            });
            next.Add(first[from]);
            return first[from] = vertices.Count - 1;
        }
    }

    /// <summary>Corners at the same place share a spot.</summary>
    private static int[] FindSpots(Solid solid, out int count)
    {
        Dictionary<(int, int, int), int> known = new(solid.Vertices.Count);
        int[] spots = new int[solid.Vertices.Count];
        for (int i = 0; i < spots.Length; i++)
        {
            Vector3 p = solid.Vertices[i].Position * 20000;
            (int, int, int) key = ((int)MathF.Round(p.X), (int)MathF.Round(p.Y), (int)MathF.Round(p.Z));
            if (!known.TryGetValue(key, out spots[i]))
                known[key] = spots[i] = known.Count;
        }
        count = known.Count;
        return spots;
    }

    /// <summary>The normal of each triangle, as long as the triangle is large; zero for collapsed ones.</summary>
    private static Vector3[] FindFaces(Solid solid)
    {
        Vector3[] faces = new Vector3[solid.Triangles.Count / 3];
        for (int i = 0; i < faces.Length; i++)
        {
            Vector3 a = solid.Vertices[solid.Triangles[i * 3]].Position;
            Vector3 normal = Vector3.Cross(
                solid.Vertices[solid.Triangles[i * 3 + 1]].Position - a, solid.Vertices[solid.Triangles[i * 3 + 2]].Position - a);
            faces[i] = normal.LengthSquared() < 1e-14f ? default : normal;
        }
        return faces;
    }

    /// <summary>The triangles around each spot, one spot's after the other.</summary>
    private static (int[] Starts, int[] Around) Gather(Solid solid, int[] spots, int count, Vector3[] faces)
    {
        int[] starts = new int[count + 1], filled = new int[count];
        for (int corner = 0; corner < solid.Triangles.Count; corner++)
        {
            if (faces[corner / 3] != Vector3.Zero)
                starts[spots[solid.Triangles[corner]] + 1]++;
        }
        for (int i = 0; i < count; i++)
            starts[i + 1] += starts[i];
        int[] around = new int[starts[count]];
        for (int corner = 0; corner < solid.Triangles.Count; corner++)
        {
            int spot = spots[solid.Triangles[corner]];
            if (faces[corner / 3] != Vector3.Zero)
                around[starts[spot] + filled[spot]++] = corner / 3;
        }
        return (starts, around);
    }
}
