using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>
/// A picture in memory that areas of colour are laid onto, for sheets whose channels mean something else than colour. Values
/// are kept multiplied by their cover.
/// </summary>
public sealed class Canvas(int width, int height)
{
    private readonly Vector4[] pixels = new Vector4[width * height];
    private Vector2 origin, low = Vector2.Zero, high = new(width, height);
    private float unit = 1;

    public int Width => width;

    public int Height => height;

    /// <summary>From now on 0, 0 lies at this pixel, one unit is this many pixels, and nothing leaves the window.</summary>
    public Canvas Window(float x, float y, float pixelsPerUnit, float halfWidth, float halfHeight)
    {
        origin = new Vector2(x, y);
        unit = pixelsPerUnit;
        low = Vector2.Max(Vector2.Zero, origin - new Vector2(halfWidth, halfHeight));
        high = Vector2.Min(new Vector2(width, height), origin + new Vector2(halfWidth, halfHeight));
        return this;
    }

    public Canvas Fill(Area area, Vector4 paint) => Fill(area, _ => paint);

    /// <summary>Lays paint over an area; it may change from place to place, w is its cover.</summary>
    /// <param name="blur">How far the edge is smeared, in units.</param>
    public Canvas Fill(Area area, Func<Vector2, Vector4> paintAt, float blur = 0)
    {
        Vector2 from = Vector2.Max(low, origin + (area.Min - new Vector2(blur)) * unit - Vector2.One);
        Vector2 to = Vector2.Min(high, origin + (area.Max + new Vector2(blur)) * unit + Vector2.One);
        float edge = MathF.Max(1, blur * 2 * unit);
        Parallel.For((int)from.Y, Math.Max((int)from.Y, (int)MathF.Ceiling(to.Y)), y =>
        {
            for (int x = (int)from.X; x < to.X; x++)
            {
                Vector2 point = (new Vector2(x + 0.5f, y + 0.5f) - origin) / unit;
                float cover = Math.Clamp(0.5f - area.Distance(point) * unit / edge, 0, 1);
                if (cover <= 0)
                    continue;
                Vector4 paint = paintAt(point);
                paint.W *= blur > 0 ? Curve.Smooth(cover) : cover;
                ref Vector4 pixel = ref pixels[y * width + x];
                pixel = pixel * (1 - paint.W) + new Vector4(paint.X, paint.Y, paint.Z, 1) * paint.W;
            }
        });
        return this;
    }

    /// <summary>Sets every pixel by a rule; places run from 0 to 1.</summary>
    public Canvas Cover(Func<float, float, Vector4> paintAt)
    {
        Parallel.For(0, height, y =>
        {
            for (int x = 0; x < width; x++)
                pixels[y * width + x] = paintAt((x + 0.5f) / width, (y + 0.5f) / height);
        });
        return this;
    }

    /// <summary>Brightness at a place from 0 to 1.</summary>
    public float Grey(float x, float y) => pixels[(int)(y * height) * width + (int)(x * width)].X;

    /// <summary>Four bytes a pixel, row by row from the top.</summary>
    public byte[] ToBytes()
    {
        byte[] bytes = new byte[pixels.Length * 4];
        for (int i = 0; i < pixels.Length; i++)
        {
            for (int part = 0; part < 4; part++)
                bytes[i * 4 + part] = (byte)(Math.Clamp(pixels[i][part], 0, 1) * 255 + 0.5f);
        }
        return bytes;
    }
}
