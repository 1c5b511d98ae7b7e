using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.Darkroom;

/// <summary>Finds out which places the sun reaches and which lie in the shade.</summary>
public sealed class Shade
{
    private const float Far = 1e9f;

    private readonly float[] depths;
    private readonly int size;
    private readonly Sight sun;

    /// <param name="middle">The middle of the part that needs shade.</param>
    /// <param name="reach">How wide that part is.</param>
    public Shade(IEnumerable<Solid> solids, Vector3 toSun, Vector3 middle, float reach, int size = 1024)
    {
        this.size = size;
        depths = new float[size * size];
        Array.Fill(depths, Far);
        float heading = Angles.Degrees(MathF.Atan2(-toSun.X, -toSun.Z)), tilt = Engine.Angles.Degrees(MathF.Asin(toSun.Y));
        sun = new Sight(middle, heading, tilt, reach);
        foreach (Solid solid in solids)
        {
            // A painted face is shaded by what is worn around it, not by its own cheeks.
            float thin = solid.Vertices.Exists(vertex => vertex.Finish.W > 0) ? 0.05f : 0;
            Vector3[] corners = [.. solid.Vertices.Select(vertex => Seen(vertex.Position - vertex.Normal * thin))];
            for (int i = 0; i < solid.Triangles.Count; i += 3)
            {
                // Glowing surfaces throw no shadow.
                if (solid.Vertices[solid.Triangles[i]].Finish.Y == 0)
                    Lay(corners[solid.Triangles[i]], corners[solid.Triangles[i + 1]], corners[solid.Triangles[i + 2]]);
            }
        }
    }

    /// <summary>1 in the open, 0 where something stands before the sun; soft over one pixel.</summary>
    /// <param name="lift">How near things may be without shading; keeps a surface out of its own shadow.</param>
    public float Open(Vector3 place, float lift)
    {
        Vector3 at = Seen(place) - new Vector3(0.5f, 0.5f, lift);
        int x = (int)MathF.Floor(at.X), y = (int)MathF.Floor(at.Y);
        float u = at.X - x, v = at.Y - y;
        return (Lit(x, y) * (1 - u) + Lit(x + 1, y) * u) * (1 - v) + (Lit(x, y + 1) * (1 - u) + Lit(x + 1, y + 1) * u) * v;

        float Lit(int x, int y) => x < 0 || y < 0 || x >= size || y >= size || depths[y * size + x] >= at.Z ? 1 : 0;
    }

    /// <summary>Pixels on the map, and how far away from the sun.</summary>
    private Vector3 Seen(Vector3 place)
    {
        Vector3 at = sun.Seen(place);
        return new Vector3(size * (0.5f + at.X / sun.High), size * (0.5f + at.Y / sun.High), at.Z);
    }

    private void Lay(Vector3 a, Vector3 b, Vector3 c)
    {
        float area = (b.X - a.X) * (c.Y - a.Y) - (c.X - a.X) * (b.Y - a.Y);
        if (area == 0)
            return;
        int left = Math.Max(0, (int)MathF.Min(a.X, MathF.Min(b.X, c.X))),
            right = Math.Min(size - 1, (int)MathF.Max(a.X, MathF.Max(b.X, c.X)));
        int low = Math.Max(0, (int)MathF.Min(a.Y, MathF.Min(b.Y, c.Y))),
            high = Math.Min(size - 1, (int)MathF.Max(a.Y, MathF.Max(b.Y, c.Y)));
        for (int y = low; y <= high; y++)
        {
            for (int x = left; x <= right; x++)
            {
                float px = x + 0.5f - a.X, py = y + 0.5f - a.Y;
                float v = (px * (c.Y - a.Y) - (c.X - a.X) * py) / area, w = ((b.X - a.X) * py - px * (b.Y - a.Y)) / area;
                if (v < 0 || w < 0 || v + w > 1)
                    continue;
                ref float depth = ref depths[y * size + x];
                depth = MathF.Min(depth, a.Z + (b.Z - a.Z) * v + (c.Z - a.Z) * w);
            }
        }
    }
}
