using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics.Scenes;

/// <summary>Draws the signs that lie on the ground, under the models: zones, rings, ways and the circles of effects.</summary>
internal sealed class MarkPainter : IDisposable
{
    /// <summary>Pulls signs towards the viewer, so that uneven ground does not swallow them.</summary>
    private const float Nearer = 0.07f;

    /// <summary>How much of a sign shows through what hides it.</summary>
    private const float BehindThings = 0.45f;

    private readonly GpuProgram cellProgram = new("quad.vert", "cell.frag"), signProgram = new("quad.vert", "mark.frag");
    private readonly QuadStream cells = new(), signs = new(), hidden = new();

    public void Draw(CameraScene scene)
    {
        Camera camera = scene.Camera;
        foreach (CellOverlay overlay in Shown<CellOverlay>.All.Where(overlay => camera.SeesLayer(overlay.Object.Layer)))
            Add(overlay);
        foreach (GroundMark mark in Shown<GroundMark>.All.Where(mark => camera.SeesLayer(mark.Object.Layer)))
        {
            Lay(signs, mark, mark.Color);
            if (mark.ShinesThrough)
                Lay(hidden, mark, mark.Color.WithAlpha(mark.Color.A * BehindThings));
        }
        foreach (PathArrow arrow in Shown<PathArrow>.All.Where(arrow => camera.SeesLayer(arrow.Object.Layer)))
            Add(arrow);

        Gpu.SetBlend(Blend.Premultiplied);
        Gpu.SetDepth(test: true, write: false);
        Flush(cells, cellProgram);
        Flush(signs, signProgram);
        Gpu.SetDepth(test: false, write: false);
        Flush(hidden, signProgram);
        Gpu.SetDepth(test: true, write: true);
        Gpu.SetBlend(Blend.None);

        void Flush(QuadStream quads, GpuProgram program)
        {
            program.Use().Set("camera", scene.Lens.Matrix).Set("nearer", -scene.Lens.Forward * Nearer).Set("time", Clock.FlowingTime);
            quads.Flush();
        }
    }

    /// <summary>Lays a sign flat onto the ground.</summary>
    public void Lay(MarkShape shape, Vector3 middle, float size, Color color, Vector3 forward) =>
        Lay(signs, middle, size, color, forward, new Bytes4((byte)shape, 0, 0, 0));

    private static void Lay(QuadStream quads, GroundMark mark, Color color) =>
        Lay(quads, mark.Object.Position + new Vector3(0, GroundMark.Lift, 0), mark.Size * mark.Object.World.GetScale(), color,
            mark.Object.Forward, new Bytes4((byte)mark.Shape, 0, 0, 0));

    private static void Lay(QuadStream quads, Vector3 middle, float size, Color color, Vector3 forward, Bytes4 extra)
    {
        Vector3 ahead = forward with { Y = 0 };
        ahead = (ahead.LengthSquared() > 1e-6f ? Vector3.Normalize(ahead) : Vector3.UnitZ) * (size / 2);
        Vector3 right = new(ahead.Z, 0, -ahead.X);
        Bytes4 dye = Bytes4.From(color);
        quads.Add(new(middle - right - ahead, new(0, 0), dye, extra), new(middle + right - ahead, new(1, 0), dye, extra),
            new(middle + right + ahead, new(1, 1), dye, extra), new(middle - right + ahead, new(0, 1), dye, extra));
    }

    public void Dispose()
    {
        cellProgram.Dispose();
        signProgram.Dispose();
        cells.Dispose();
        signs.Dispose();
        hidden.Dispose();
    }

    private void Add(CellOverlay overlay)
    {
        SceneObject thing = overlay.Object;
        // Zones light up the night a little, but never outshine what is watched in it.
        float light = MathF.Sqrt(Light.Ambient.R);
        for (int x = 0; x < overlay.Width; x++)
        {
            for (int z = 0; z < overlay.Depth; z++)
            {
                int style = overlay[x, z];
                if (style == 0 || style > overlay.Styles.Count)
                    continue;
                Vector3 middle = thing.ToWorld(new Vector3(x, overlay.Heights[x * overlay.Depth + z] + GroundMark.Lift, z));
                (Color color, bool running, CellSign sign) = overlay.Styles[style - 1];
                Lay(cells, middle, 1, color with { A = color.A * light }, Vector3.UnitZ,
                    new Bytes4(0, (byte)overlay.Rim(x, z), (byte)(running ? 255 : 0), (byte)sign));
            }
        }
    }

    private void Add(PathArrow arrow)
    {
        Bytes4 dye = Bytes4.From(arrow.Color), extra = new((byte)MarkShape.Path, 0, 0, 0);
        Matrix4x4 world = arrow.Object.World;
        PathArrow.Rung? before = null;
        foreach (PathArrow.Rung rung in arrow.Rungs())
        {
            PathArrow.Rung now = rung with { Left = Vector3.Transform(rung.Left, world), Right = Vector3.Transform(rung.Right, world) };
            if (before is { } last)
                signs.Add(new(last.Left, new(last.Along, 0), dye, extra), new(now.Left, new(now.Along, 0), dye, extra),
                    new(now.Right, new(now.Along, 1), dye, extra), new(last.Right, new(last.Along, 1), dye, extra));
            before = now;
        }
    }
}
