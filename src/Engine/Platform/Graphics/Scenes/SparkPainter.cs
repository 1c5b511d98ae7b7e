using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics.Scenes;

/// <summary>Draws the sparks of all effects, trails and lines in one call.</summary>
internal sealed class SparkPainter : IDisposable
{
    private static readonly Bytes4 Covering = new(255, 0, 0, 0), Glowing = default;

    /// <summary>Ribbons are half light, half paint: they show on bright ground too.</summary>
    private static readonly Bytes4 Shining = new(215, 0, 0, 0);

    private readonly GpuProgram program = new("quad.vert", "spark.frag");
    private readonly GpuTexture pictures = Load();
    private readonly QuadStream quads = new();

    /// <param name="marks">Takes the signs that effects lay onto the ground.</param>
    public void Collect(CameraScene scene, MarkPainter marks)
    {
        Camera camera = scene.Camera;
        foreach (Effect effect in Shown<Effect>.All.Where(effect => camera.SeesLayer(effect.Object.Layer)))
        {
            foreach ((Emitter emitter, Spark spark) in effect.Sparks())
            {
                if (emitter.Mark is { } shape)
                    marks.Lay(shape, spark.Place + new Vector3(0, GroundMark.Lift, 0), spark.Size, spark.Color, effect.Object.Forward);
                else
                    Add(scene.Lens, spark);
            }
        }
        foreach (Trail trail in Shown<Trail>.All.Where(trail => camera.SeesLayer(trail.Object.Layer)))
            Add(trail);
        foreach (LineRenderer line in Shown<LineRenderer>.All.Where(line => camera.SeesLayer(line.Object.Layer)))
            Add(scene.Lens, line);
    }

    public void Draw(CameraScene scene)
    {
        Gpu.SetBlend(Blend.Premultiplied);
        Gpu.SetDepth(test: true, write: false);
        program.Use().Set("camera", scene.Lens.Matrix).Set("nearer", Vector3.Zero).Set("ink", Inks.Dark).Bind("pictures", pictures, 2);
        quads.Flush();
        Gpu.SetDepth(test: true, write: true);
        Gpu.SetBlend(Blend.None);
    }

    public void Dispose()
    {
        program.Dispose();
        pictures.Dispose();
        quads.Dispose();
    }

    private static GpuTexture Load()
    {
        Texture sheet = PaintedSheets.Sparks;
        return new GpuTexture(sheet.Pixels, sheet.Width, sheet.Height, copies: SmallCopies.Nearest);
    }

    private static (Vector2 Low, Vector2 High) Cell(int picture)
    {
        const float Size = 1f / SparkSheet.CellsPerSide, Inset = Size * 0.02f;
        Vector2 corner = new Vector2(picture % SparkSheet.CellsPerSide, picture / SparkSheet.CellsPerSide) * Size;
        return (corner + new Vector2(Inset), corner + new Vector2(Size - Inset));
    }

    private void Add(in Lens lens, in Spark spark)
    {
        (float sin, float cos) = MathF.SinCos(Angles.Radians(spark.Turn));
        Vector3 right = (lens.Right * cos + lens.Up * sin) * (spark.Size / 2 * spark.Stretch),
            up = (lens.Up * cos - lens.Right * sin) * (spark.Size / 2);
        Vector3 middle = spark.Place + lens.Right * spark.Aside.X + lens.Up * spark.Aside.Y;
        (Vector2 low, Vector2 high) = Cell(spark.Picture);
        Bytes4 dye = Bytes4.From(spark.Color), cover = spark.Glows ? Glowing : Covering;
        quads.Add(new(middle - right + up, low, dye, cover), new(middle + right + up, new(high.X, low.Y), dye, cover),
            new(middle + right - up, high, dye, cover), new(middle - right - up, new(low.X, high.Y), dye, cover));
    }

    /// <summary>Bright along the far edge, fading towards the near one and towards the older end.</summary>
    private void Add(Trail trail)
    {
        // Half of a soft glow, cut through its middle, fades the right way.
        (Vector2 low, Vector2 high) = Cell(SparkSheet.Find("glow"));
        Vector2 bright = (low + high) / 2, dark = new(bright.X, Curve.Mix(bright.Y, high.Y, 0.66f));
        (Vector3 Near, Vector3 Far, Bytes4 Dye)? before = null;
        foreach ((Vector3 near, Vector3 far, float left) in trail.Marks)
        {
            Bytes4 dye = Bytes4.From(trail.Color with { A = trail.Color.A * Curve.Smooth(left) });
            if (before is { } last)
                quads.Add(new(last.Near, dark, last.Dye, Shining), new(last.Far, bright, last.Dye, Shining), new(far, bright, dye, Shining),
                    new(near, dark, dye, Shining));
            before = (near, far, dye);
        }
    }

    private void Add(in Lens lens, LineRenderer line)
    {
        Vector3[] points = line.Points;
        (Vector2 low, Vector2 high) = Cell(SparkSheet.Find("glow"));
        Vector2 upper = new((low.X + high.X) / 2, low.Y), lower = upper with { Y = high.Y };
        Matrix4x4 world = line.Object.World;
        (Vector3 Upper, Vector3 Lower, Bytes4 Dye)? before = null;
        for (int i = 0; i < points.Length; i++)
        {
            float part = points.Length > 1 ? i / (points.Length - 1f) : 0;
            Vector3 place = Vector3.Transform(points[i], world);
            Vector3 way = Vector3.Transform(points[Math.Min(i + 1, points.Length - 1)], world) - Vector3.Transform(
                points[Math.Max(i - 1, 0)], world);
            Vector3 side = Vector3.Cross(way, lens.Flat ? lens.Forward : place - lens.Place);
            side = side.LengthSquared() > 1e-12f ? Vector3.Normalize(side) * (Curve.Mix(line.StartWidth, line.EndWidth, part) / 2)
                : Vector3.Zero;
            Bytes4 dye = Bytes4.From(Color.Lerp(line.StartColor, line.EndColor, part));
            if (before is { } last)
                quads.Add(new(last.Upper, upper, last.Dye, Shining), new(place + side, upper, dye, Shining),
                    new(place - side, lower, dye, Shining),
                    new(last.Lower, lower, last.Dye, Shining));
            before = (place + side, place - side, dye);
        }
    }
}
