using System.Numerics;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.Darkroom;

/// <summary>What a pixel shows of a surface.</summary>
public record struct Spot
{
    public Vector3 Place;

    public Vector3 Normal;

    /// <summary>Colour and how open the place is to the sky.</summary>
    public Vector4 Color;

    public Vector4 Finish;

    public Vector2 Uv;
}

/// <summary>
/// Finds out what every pixel of a picture sees, without any graphics card. Surfaces are laid on one after the other; what is
/// nearest stays.
/// </summary>
public sealed class Film(int width, int height, Sight sight)
{
    private readonly float[] depths = Filled(width * height);
    private readonly int[] seen = new int[width * height];
    private readonly Vector2[] shares = new Vector2[width * height];
    private readonly List<(MeshVertex[] Corners, int[] Triangles, int Layer)> surfaces = [];
    private readonly List<int> firsts = [1];

    public int Width => width;

    public int Height => height;

    /// <summary>The pixel that is a part of a larger one, which consists of several a side.</summary>
    public int PartOf(int x, int y, int part, int fineness) =>
        (y * fineness + part / fineness) * width + x * fineness + part % fineness;

    /// <summary>Size of a pixel in units of the world.</summary>
    public float Pixel => sight.High / height;

    /// <param name="layer">Returned for every pixel that sees the solid.</param>
    /// <param name="line">Shows not the solid but a line of this width around it, in units of the world.</param>
    public void Add(Solid solid, int layer, float line = 0)
    {
        if (solid.Triangles.Count == 0)
            return;
        Vector3[] corners = new Vector3[solid.Vertices.Count];
        for (int i = 0; i < corners.Length; i++)
        {
            Vector3 at = sight.Seen(solid.Vertices[i].Position + solid.Vertices[i].Hull * line) / Pixel;
            corners[i] = new Vector3(width / 2f + at.X, height / 2f - at.Y, at.Z);
        }
        for (int i = 0; i < solid.Triangles.Count; i += 3)
        {
            if (line > 0 && solid.Vertices[solid.Triangles[i]].Hull == Vector3.Zero)
                continue;
            Vector3 a = corners[solid.Triangles[i]], b = corners[solid.Triangles[i + 1]], c = corners[solid.Triangles[i + 2]];
            float area = (b.X - a.X) * (c.Y - a.Y) - (c.X - a.X) * (b.Y - a.Y);
            // The side towards the viewer runs with the clock; lines are seen from within.
            if (line > 0 ? area < 0 : area > 0)
                Lay(a, b, c, area, firsts[^1] + i / 3);
        }
        surfaces.Add(([.. solid.Vertices], [.. solid.Triangles], layer));
        firsts.Add(firsts[^1] + solid.Triangles.Count / 3);
    }

    /// <summary>Which triangle a pixel sees, counted over all solids; 0 for none.</summary>
    public int this[int pixel] => seen[pixel];

    /// <summary>What a pixel sees, and on which layer. It must see something.</summary>
    public int Look(int pixel, out Spot spot)
    {
        int triangle = seen[pixel], index = firsts.BinarySearch(triangle);
        if (index < 0)
            index = ~index - 1;
        (MeshVertex[] corners, int[] triangles, int layer) = surfaces[index];
        int first = (triangle - firsts[index]) * 3;
        ref readonly MeshVertex a = ref corners[triangles[first]], b = ref corners[triangles[first + 1]],
            c = ref corners[triangles[first + 2]];
        float v = shares[pixel].X, w = shares[pixel].Y, u = 1 - v - w;
        spot = new Spot
        {
            Place = a.Position * u + b.Position * v + c.Position * w,
            Normal = a.Normal * u + b.Normal * v + c.Normal * w,
            Color = Parts(a.Color) * u + Parts(b.Color) * v + Parts(c.Color) * w,
            Finish = Parts(a.Finish) * u + Parts(b.Finish) * v + Parts(c.Finish) * w,
            Uv = a.Uv * u + b.Uv * v + c.Uv * w,
        };
        return layer;
    }

    private static float[] Filled(int count)
    {
        float[] depths = new float[count];
        Array.Fill(depths, float.MaxValue);
        return depths;
    }

    private static Vector4 Parts(Bytes4 bytes) => new Vector4(bytes.X, bytes.Y, bytes.Z, bytes.W) / 255;

    private void Lay(Vector3 a, Vector3 b, Vector3 c, float area, int triangle)
    {
        int left = Math.Max(0, (int)MathF.Min(a.X, MathF.Min(b.X, c.X))),
            right = Math.Min(width - 1, (int)MathF.Max(a.X, MathF.Max(b.X, c.X)));
        int top = Math.Max(0, (int)MathF.Min(a.Y, MathF.Min(b.Y, c.Y))),
            bottom = Math.Min(height - 1, (int)MathF.Max(a.Y, MathF.Max(b.Y, c.Y)));
        float scale = 1 / area, stepV = (c.Y - a.Y) * scale, stepW = (a.Y - b.Y) * scale;
        for (int y = top; y <= bottom; y++)
        {
            float px = left + 0.5f - a.X, py = y + 0.5f - a.Y;
            float v = (px * (c.Y - a.Y) - (c.X - a.X) * py) * scale, w = ((b.X - a.X) * py - px * (b.Y - a.Y)) * scale;
            for (int x = left, pixel = y * width + left; x <= right; x++, pixel++, v += stepV, w += stepW)
            {
                if (v < 0 || w < 0 || v + w > 1)
                    continue;
                float depth = a.Z + (b.Z - a.Z) * v + (c.Z - a.Z) * w;
                if (depth >= depths[pixel])
                    continue;
                depths[pixel] = depth;
                seen[pixel] = triangle;
                shares[pixel] = new Vector2(v, w);
            }
        }
    }
}
