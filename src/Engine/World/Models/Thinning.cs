using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>Works out coarser triangles over the corners that a surface has.</summary>
internal static class Thinning
{
    private const int Passes = 6;

    /// <summary>How much a triangle may tilt when one of its corners moves, as a cosine.</summary>
    private const float MostTilt = 0.94f;

    /// <summary>A rough shape: corners within one small cube become one, and what collapses is left out.</summary>
    public static List<int> Merge(MeshData mesh, float cube)
    {
        Dictionary<(int, int, int), int> known = [];
        int[] corners = new int[mesh.Vertices.Length];
        for (int i = 0; i < corners.Length; i++)
        {
            Vector3 p = mesh.Vertices[i].Position / cube;
            (int, int, int) key = ((int)MathF.Round(p.X), (int)MathF.Round(p.Y), (int)MathF.Round(p.Z));
            if (!known.TryGetValue(key, out corners[i]))
                known[key] = corners[i] = i;
        }
        List<int> rough = [];
        HashSet<(int, int, int)> seen = [];
        for (int i = 0; i < mesh.Triangles.Length; i += 3)
        {
            int a = corners[mesh.Triangles[i]], b = corners[mesh.Triangles[i + 1]], c = corners[mesh.Triangles[i + 2]];
            if (a != b && b != c && c != a && seen.Add((a, b, c)))
                rough.AddRange([a, b, c]);
        }
        return rough;
    }

    /// <summary>
    /// Fewer triangles that look almost the same: corners that lie nearly flat are drawn into a neighbour. Hard edges, borders
    /// between colours and open rims stay untouched, so nothing tears.
    /// </summary>
    /// <param name="share">How many of the triangles should be left, if the form allows it.</param>
    public static List<int> Thin(MeshData mesh, float share)
    {
        List<int> triangles = [.. mesh.Triangles];
        int goal = (int)(triangles.Count / 3 * share);
        bool[] isFixed = FindFixed(mesh);
        for (int pass = 0; pass < Passes && triangles.Count / 3 > goal; pass++)
            triangles = Thin(mesh.Vertices, triangles, isFixed, goal);
        return triangles;
    }

    private static List<int> Thin(MeshVertex[] vertices, List<int> triangles, bool[] isFixed, int goal)
    {
        List<int>?[] around = new List<int>?[vertices.Length];
        List<(float Cost, int From, int To)> ways = [];
        for (int i = 0; i < triangles.Count; i++)
        {
            int from = triangles[i], to = triangles[i % 3 == 2 ? i - 2 : i + 1];
            (around[from] ??= []).Add(i / 3);
            Offer(from, to);
            Offer(to, from);
        }
        ways.Sort(static (a, b) => a.Cost.CompareTo(b.Cost));

        bool[] touched = new bool[vertices.Length];
        HashSet<int> gone = [];
        foreach ((_, int from, int to) in ways)
        {
            if (triangles.Count / 3 - gone.Count <= goal)
                break;
            if (touched[from] || touched[to] || around[from]!.Exists(triangle => Tilts(triangle, from, to)))
                continue;
            foreach (int triangle in around[from]!)
            {
                for (int k = triangle * 3; k < triangle * 3 + 3; k++)
                {
                    touched[triangles[k]] = true;
                    if (triangles[k] == to)
                        gone.Add(triangle);
                }
            }
            foreach (int triangle in around[from]!)
                triangles[triangles.IndexOf(from, triangle * 3, 3)] = to;
        }
        return [.. triangles.Where((_, i) => !gone.Contains(i / 3))];

        void Offer(int from, int to)
        {
            if (isFixed[from])
                return;
            float length = Vector3.Distance(vertices[from].Position, vertices[to].Position);
            ways.Add((length * (1.04f - Vector3.Dot(vertices[from].Normal, vertices[to].Normal)), from, to));
        }

        bool Tilts(int triangle, int from, int to)
        {
            Span<Vector3> before = stackalloc Vector3[3], after = stackalloc Vector3[3];
            for (int k = 0; k < 3; k++)
            {
                int corner = triangles[triangle * 3 + k];
                if (corner == to)
                    return false;
                before[k] = vertices[corner].Position;
                after[k] = vertices[corner == from ? to : corner].Position;
            }
            Vector3 old = Vector3.Cross(before[1] - before[0], before[2] - before[0]),
                now = Vector3.Cross(after[1] - after[0], after[2] - after[0]);
            return Vector3.Dot(old, now) < MostTilt * old.Length() * now.Length() || now.LengthSquared() < 1e-14f;
        }
    }

    /// <summary>A corner is fixed if it carries a painted face, if another vertex shares its place, or if it lies on an open rim.</summary>
    private static bool[] FindFixed(MeshData mesh)
    {
        Dictionary<Vector3, int> sharing = [];
        foreach (MeshVertex vertex in mesh.Vertices)
            sharing[vertex.Position] = sharing.GetValueOrDefault(vertex.Position) + 1;
        bool[] isFixed = [.. mesh.Vertices.Select(vertex => vertex.HasFace || sharing[vertex.Position] > 1)];
        HashSet<(int, int)> edges = [];
        for (int i = 0; i < mesh.Triangles.Length; i++)
            edges.Add((mesh.Triangles[i], mesh.Triangles[i % 3 == 2 ? i - 2 : i + 1]));
        foreach ((int from, int to) in edges)
        {
            if (!edges.Contains((to, from)))
                isFixed[from] = isFixed[to] = true;
        }
        return isFixed;
    }
}
