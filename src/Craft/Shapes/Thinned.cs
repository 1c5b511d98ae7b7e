using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Craft.Shapes;

/// <summary>
/// Copies with fewer triangles for machines that must draw on the processor. Corners that lie almost flat are drawn
/// into a neighbour; hard edges, borders between colours and open rims stay untouched, so nothing tears.
/// </summary>
public static class Thinned
{
    private const int Passes = 6;

    /// <summary>How much a triangle may tilt when one of its corners moves, as a cosine.</summary>
    private const float MostTilt = 0.70f;

    /// <param name="share">How many of the triangles should be left, if the form allows it.</param>
    public static Solid Make(Solid solid, float share)
    {
        Solid thin = solid.Copy();
        int goal = (int)(solid.Triangles.Count / 3 * share);
        bool[] fixedCorners = FindFixed(solid);
        for (int pass = 0; pass < Passes && thin.Triangles.Count / 3 > goal; pass++)
        {
            Thin(thin, fixedCorners, goal);
        }
        return thin;
    }

    private static void Thin(Solid solid, bool[] fixedCorners, int goal)
    {
        List<MeshVertex> vertices = solid.Vertices;
        List<int> triangles = solid.Triangles;
        var around = new List<int>[vertices.Count];
        var ways = new List<(float Cost, int From, int To)>();
        for (int i = 0; i < triangles.Count; i++)
        {
            int from = triangles[i], to = triangles[i % 3 == 2 ? i - 2 : i + 1];
            (around[from] ??= []).Add(i / 3);
            Offer(from, to);
            Offer(to, from);
        }
        ways.Sort((a, b) => a.Cost.CompareTo(b.Cost));

        var touched = new bool[vertices.Count];
        var gone = new HashSet<int>();
        foreach ((_, int from, int to) in ways)
        {
            if (triangles.Count / 3 - gone.Count <= goal)
            {
                break;
            }
            if (touched[from] || touched[to] || around[from].Any(triangle => Tilts(triangle, from, to)))
            {
                continue;
            }
            foreach (int triangle in around[from])
            {
                for (int k = triangle * 3; k < triangle * 3 + 3; k++)
                {
                    touched[triangles[k]] = true;
                    gone.UnionWith(triangles[k] == to ? [triangle] : []);
                }
            }
            foreach (int triangle in around[from])
            {
                triangles[triangles.IndexOf(from, triangle * 3, 3)] = to;
            }
        }
        int[] left = [.. triangles.Where((_, i) => !gone.Contains(i / 3))];
        triangles.Clear();
        triangles.AddRange(left);

        void Offer(int from, int to)
        {
            if (!fixedCorners[from])
            {
                float length = Vector3.Distance(vertices[from].Position, vertices[to].Position);
                ways.Add((length * (1.04f - Vector3.Dot(vertices[from].Normal, vertices[to].Normal)), from, to));
            }
        }

        bool Tilts(int triangle, int from, int to)
        {
            Span<Vector3> before = stackalloc Vector3[3], after = stackalloc Vector3[3];
            for (int k = 0; k < 3; k++)
            {
                int corner = triangles[triangle * 3 + k];
                if (corner == to)
                {
                    return false;
                }
                before[k] = vertices[corner].Position;
                after[k] = vertices[corner == from ? to : corner].Position;
            }
            Vector3 old = Vector3.Cross(before[1] - before[0], before[2] - before[0]), now = Vector3.Cross(after[1] - after[0], after[2] - after[0]);
            return Vector3.Dot(old, now) < MostTilt * old.Length() * now.Length() || now.LengthSquared() < 1e-14f;
        }
    }

    /// <summary>A corner is fixed if another vertex shares its place, or if it lies on an open rim.</summary>
    private static bool[] FindFixed(Solid solid)
    {
        var shared = solid.Vertices.GroupBy(vertex => vertex.Position).Where(group => group.Skip(1).Any()).Select(group => group.Key).ToHashSet();
        bool[] isFixed = [.. solid.Vertices.Select(vertex => shared.Contains(vertex.Position))];
        var edges = new HashSet<(int, int)>();
        for (int i = 0; i < solid.Triangles.Count; i++)
        {
            edges.Add((solid.Triangles[i], solid.Triangles[i % 3 == 2 ? i - 2 : i + 1]));
        }
        foreach ((int from, int to) in edges.Where(edge => !edges.Contains((edge.Item2, edge.Item1))))
        {
            isFixed[from] = isFixed[to] = true;
        }
        return isFixed;
    }
}
