using System.Numerics;

namespace Vellmarch.Craft.Shapes;

internal static class Simplified
{
    /// <summary>A rough copy for shadows: corners within one small cube become one, and what collapses is left out.</summary>
    public static Solid Make(Solid solid, float cube)
    {
        var rough = new Solid();
        var known = new Dictionary<(int, int, int), int>();
        var corners = new int[solid.Vertices.Count];
        for (int i = 0; i < corners.Length; i++)
        {
            Vector3 p = solid.Vertices[i].Position / cube;
            var key = ((int)MathF.Round(p.X), (int)MathF.Round(p.Y), (int)MathF.Round(p.Z));
            if (!known.TryGetValue(key, out corners[i]))
            {
                known[key] = corners[i] = rough.Vertices.Count;
                rough.Vertices.Add(solid.Vertices[i]);
            }
        }
        var seen = new HashSet<(int, int, int)>();
        for (int i = 0; i < solid.Triangles.Count; i += 3)
        {
            int a = corners[solid.Triangles[i]], b = corners[solid.Triangles[i + 1]], c = corners[solid.Triangles[i + 2]];
            if (a != b && b != c && c != a && seen.Add((a, b, c)))
            {
                rough.Triangles.AddRange([a, b, c]);
            }
        }
        return rough;
    }
}
