using System.Numerics;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>Quads that do not stand upright: they are cut along the edges of what clips them, corner by corner.</summary>
public static partial class Composition
{
    // A quad cut at four edges has at most eight corners.
    private const int MostCorners = 8;

    /// <param name="Down">From 0 at the quad's upper edge to 1 at its lower one.</param>
    private readonly record struct Corner(Vector2 Place, Vector2 Source, float Down);

    private static void AddTurned(in Quad quad, in Placement place, PixelRect clip, uint top, uint bottom)
    {
        PixelRect t = quad.Target, s = quad.Source;
        Span<Corner> shape = stackalloc Corner[MostCorners], next = stackalloc Corner[MostCorners];
        shape[0] = new Corner(place.Move(t.Left, t.Top), new Vector2(s.Left, s.Top), 0);
        shape[1] = new Corner(place.Move(t.Left, t.Bottom), new Vector2(s.Left, s.Bottom), 1);
        shape[2] = new Corner(place.Move(t.Right, t.Bottom), new Vector2(s.Right, s.Bottom), 1);
        shape[3] = new Corner(place.Move(t.Right, t.Top), new Vector2(s.Right, s.Top), 0);
        int count = 4;
        if (!clip.Contains(place.Move(t)))
        {
            count = Cut(shape, count, next, Vector2.UnitX, clip.Left);
            count = Cut(next, count, shape, -Vector2.UnitX, -clip.Right);
            count = Cut(shape, count, next, Vector2.UnitY, clip.Top);
            count = Cut(next, count, shape, -Vector2.UnitY, -clip.Bottom);
        }
        // A fan of quads around the first corner; the last one may be a triangle.
        for (int i = 1; i + 1 < count; i += 2)
        {
            Reserve();
            Add(shape[0], top, bottom);
            Add(shape[i], top, bottom);
            Add(shape[i + 1], top, bottom);
            Add(shape[Math.Min(i + 2, count - 1)], top, bottom);
        }
    }

    /// <summary>Keeps the part of a shape that lies at least so far along a direction.</summary>
    private static int Cut(ReadOnlySpan<Corner> shape, int count, Span<Corner> into, Vector2 direction, float least)
    {
        int kept = 0;
        for (int i = 0; i < count; i++)
        {
            Corner from = shape[i], to = shape[(i + 1) % count];
            float fromSide = Vector2.Dot(from.Place, direction) - least, toSide = Vector2.Dot(to.Place, direction) - least;
            if (fromSide >= 0)
                into[kept++] = from;
            if (fromSide * toSide >= 0)
                continue;
            float share = fromSide / (fromSide - toSide);
            into[kept++] = new Corner(
                Vector2.Lerp(from.Place, to.Place, share), Vector2.Lerp(from.Source, to.Source, share),
                    float.Lerp(from.Down, to.Down, share));
        }
        return kept;
    }

    private static void Add(in Corner corner, uint top, uint bottom) =>
        corners[used++] = new QuadCorner(corner.Place.X, corner.Place.Y, corner.Source.X, corner.Source.Y, Mix(top, bottom, corner.Down));

    private static uint Mix(uint a, uint b, float share)
    {
        if (a == b || share <= 0)
            return a;
        uint mixed = 0;
        for (int shift = 0; shift < 32; shift += 8)
            mixed |= (uint)float.Lerp(a >> shift & 255, b >> shift & 255, share) << shift;
        return mixed;
    }
}
