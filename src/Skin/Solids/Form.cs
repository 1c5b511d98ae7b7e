using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Skin.Solids;

/// <summary>One cross-cut of a lofted form: its middle, and how far it reaches sideways and in depth.</summary>
public readonly record struct Cut(Vector3 Middle, float Wide, float Deep)
{
    /// <summary>A level cut at a height, as bodies and clothes need it.</summary>
    public static Cut At(float y, float wide, float deep, float forward = 0) => new(new Vector3(0, y, forward), wide, deep);

    public static Cut Round(float x, float y, float z, float radius) => new(new Vector3(x, y, z), radius, radius);
}

/// <summary>The few basic forms that everything is made of.</summary>
public static class Form
{
    /// <summary>Round things with few sides must not show them.</summary>
    public const float RoundCrease = 80;

    /// <summary>A skin over cross-cuts. Ends with a radius are closed flat, ends without one run to a point.</summary>
    /// <param name="side">The direction in which the cuts are "wide".</param>
    public static Solid Loft(int sides, Vector3 side, params ReadOnlySpan<Cut> cuts) => Wrap(Rings(sides, side, cuts), closed: true);

    /// <summary>A loft whose ends stay open, as something else hides them.</summary>
    public static Solid Tube(int sides, Vector3 side, params ReadOnlySpan<Cut> cuts) => Wrap(Rings(sides, side, cuts), closed: false);

    /// <summary>A skin over rings of points. Seen along the path, the rings run with the clock.</summary>
    public static Solid Wrap(ReadOnlySpan<Vector3[]> rings, bool closed)
    {
        Solid solid = new();
        int sides = rings[0].Length;
        foreach (Vector3[] ring in rings)
        {
            foreach (Vector3 point in ring)
                solid.Vertices.Add(new MeshVertex { Position = point });
        }
        for (int i = 0; i + 1 < rings.Length; i++)
        {
            for (int k = 0; k < sides; k++)
            {
                int a = i * sides + k, b = i * sides + (k + 1) % sides;
                solid.Triangles.AddRange([a, a + sides, b, b, a + sides, b + sides]);
            }
        }
        if (closed)
        {
            Close(0, outward: false);
            Close((rings.Length - 1) * sides, outward: true);
        }
        return solid;

        void Close(int first, bool outward)
        {
            Vector3 middle = default;
            for (int k = 0; k < sides; k++)
                middle += solid.Vertices[first + k].Position / sides;
            int centre = solid.Vertices.Count;
            solid.Vertices.Add(new MeshVertex { Position = middle });
            for (int k = 0; k < sides; k++)
            {
                int a = first + k, b = first + (k + 1) % sides;
                solid.Triangles.AddRange(outward ? [centre, b, a] : [centre, a, b]);
            }
        }
    }

    /// <summary>A loft that stands upright and is widest along x.</summary>
    public static Solid Tower(int sides, params ReadOnlySpan<Cut> cuts) => Loft(sides, Vector3.UnitX, cuts);

    /// <summary>An upright loft with open ends.</summary>
    public static Solid Ring(int sides, params ReadOnlySpan<Cut> cuts) => Tube(sides, Vector3.UnitX, cuts);

    public static Solid Ball(float wide, float high, float deep, int rows = 8, int columns = 12)
    {
        Cut[] cuts = new Cut[rows + 1];
        for (int i = 0; i <= rows; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.PI * i / rows);
            cuts[i] = Cut.At(-cos * high, i % rows == 0 ? 0 : sin * wide, i % rows == 0 ? 0 : sin * deep);
        }
        return Tower(columns, cuts);
    }

    public static Solid Ball(float radius, int rows = 8, int columns = 12) => Ball(radius, radius, radius, rows, columns);

    /// <summary>A limb: a tapered tube with rounded ends, which show when it is lifted.</summary>
    public static Solid Limb(int sides, params ReadOnlySpan<Cut> cuts)
    {
        Vector3 along = Vector3.Abs(Vector3.Normalize(cuts[^1].Middle - cuts[0].Middle));
        return Tube(sides, along.X > 0.8f ? Vector3.UnitZ : Vector3.UnitX,
            [Cap(cuts[0], cuts[1], 0), Cap(cuts[0], cuts[1], 0.62f), .. cuts, Cap(cuts[^1], cuts[^2], 0.62f), Cap(cuts[^1], cuts[^2], 0)])
            .Smooth(RoundCrease);

        static Cut Cap(Cut end, Cut inner, float size)
        {
            Vector3 outward = Vector3.Normalize(end.Middle - inner.Middle);
            return new Cut(end.Middle + outward * ((0.90f - 0.45f * size) * MathF.Min(end.Wide, end.Deep)), end.Wide * size,
                end.Deep * size);
        }
    }

    /// <summary>A box with broken edges: nothing in this world is razor-sharp.</summary>
    public static Solid Box(float wide, float high, float deep, float bevel)
    {
        float x = wide / 2, y = high / 2, z = deep / 2;
        return Wrap([Level(-y, bevel), Level(bevel - y, 0), Level(y - bevel, 0), Level(y, bevel)], closed: true);

        Vector3[] Level(float at, float inset)
        {
            float cut = bevel - inset;
            return
            [
                new(x - inset, at, cut + inset - z), new(x - inset, at, z - cut - inset),
                new(x - cut - inset, at, z - inset), new(cut + inset - x, at, z - inset),
                new(inset - x, at, z - cut - inset), new(inset - x, at, cut + inset - z),
                new(cut + inset - x, at, inset - z), new(x - cut - inset, at, inset - z),
            ];
        }
    }

    /// <summary>
    /// A flat thing with a ridge: blades, leaves, feathers, axe heads, shields. The outline lies in the xy plane,
    /// runs against the clock and must be visible from the middle.
    /// </summary>
    public static Solid Slab(Vector2 middle, float thickness, float rim, params ReadOnlySpan<Vector2> outline)
    {
        Solid solid = new();
        int count = outline.Length;
        foreach (Vector2 point in outline)
        {
            solid.Vertices.Add(new MeshVertex { Position = new Vector3(point, rim / 2) });
            solid.Vertices.Add(new MeshVertex { Position = new Vector3(point, -rim / 2) });
        }
        int front = solid.Vertices.Count, back = front + 1;
        solid.Vertices.Add(new MeshVertex { Position = new Vector3(middle, thickness / 2) });
        solid.Vertices.Add(new MeshVertex { Position = new Vector3(middle, -thickness / 2) });
        for (int i = 0; i < count; i++)
        {
            int a = 2 * i, b = 2 * ((i + 1) % count);
            solid.Triangles.AddRange([front, a, b, back, b + 1, a + 1, a, a + 1, b, b, a + 1, b + 1]);
        }
        return solid;
    }

    /// <summary>A sheet of cloth with a little thickness. The surface is given for u and v from 0 to 1.</summary>
    public static Solid Sheet(int columns, int rows, float thickness, Func<float, float, Vector3> surface)
    {
        Solid solid = new();
        for (int side = 0; side < 2; side++)
        {
            for (int j = 0; j <= rows; j++)
            {
                for (int i = 0; i <= columns; i++)
                {
                    float u = (float)i / columns, v = (float)j / rows;
                    const float Step = 0.01f;
                    Vector3 du = surface(u + Step, v) - surface(u - Step, v);
                    Vector3 dv = surface(u, v + Step) - surface(u, v - Step);
                    Vector3 normal = Vector3.Normalize(Vector3.Cross(du, dv));
                    bool edge = i == 0 || j == 0 || i == columns || j == rows;
                    float depth = edge ? 0 : thickness / 2 * (1 - 2 * side);
                    solid.Vertices.Add(new MeshVertex { Position = surface(u, v) + normal * depth });
                }
            }
        }
        int back = (columns + 1) * (rows + 1);
        for (int j = 0; j < rows; j++)
        {
            for (int i = 0; i < columns; i++)
            {
                int a = j * (columns + 1) + i, b = a + 1, c = a + columns + 1, d = c + 1;
                solid.Triangles.AddRange([a, b, c, b, d, c, back + a, back + c, back + b, back + b, back + c, back + d]);
            }
        }
        return solid;
    }

    private static Vector3[][] Rings(int sides, Vector3 side, ReadOnlySpan<Cut> cuts)
    {
        Vector3[][] rings = new Vector3[cuts.Length][];
        for (int i = 0; i < cuts.Length; i++)
        {
            Cut cut = cuts[i];
            Vector3 along = Direction(cuts, i);
            Vector3 wide = Vector3.Normalize(side - along * Vector3.Dot(side, along));
            Vector3 deep = Vector3.Cross(wide, along);
            rings[i] = new Vector3[sides];
            for (int k = 0; k < sides; k++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.Tau * k / sides);
                rings[i][k] = cut.Middle + wide * (cos * cut.Wide) + deep * (sin * cut.Deep);
            }
        }
        return rings;
    }

    /// <summary>Where the path runs at a cut. Cuts may share a place, so it looks further until there is a way.</summary>
    private static Vector3 Direction(ReadOnlySpan<Cut> cuts, int at)
    {
        int from = at, to = at;
        while (cuts[from].Middle == cuts[to].Middle && (from > 0 || to < cuts.Length - 1))
        {
            from = Math.Max(from - 1, 0);
            to = Math.Min(to + 1, cuts.Length - 1);
        }
        return Vector3.Normalize(cuts[to].Middle - cuts[from].Middle);
    }
}
