using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics.Scenes;

/// <summary>Draws models: themselves, then their outlines.</summary>
internal sealed class ModelPainter : IDisposable
{
    /// <summary>How near things may be without shading a model: none shades itself, which keeps faces clean.</summary>
    private const float Unshaded = 0.45f;

    /// <summary>How much farther away than a model its outline lies.</summary>
    private const float Behind = 0.02f;

    private readonly GpuProgram solid = new("unit.vert", "unit.frag"), texturedSolid = new("unit.vert", "unit.frag", "TEXTURED");
    private readonly GpuProgram veiledSolid = new("unit.vert", "unit.frag", "VEILED"),
        veiledTexturedSolid = new("unit.vert", "unit.frag", "TEXTURED", "VEILED"),
        veiledInk = new("unit.vert", "ink.frag", "OUTLINED", "VEILED");
    private readonly GpuProgram clear = new("unit.vert", "unit.frag", "SEE_THROUGH"),
        texturedClear = new("unit.vert", "unit.frag", "SEE_THROUGH", "TEXTURED");
    private readonly GpuProgram ink = new("unit.vert", "ink.frag", "OUTLINED"), shadow = new("unit.vert", "depth.frag");

    public ModelBatch Batch { get; } = new();

    public void DrawShadows(ShadowMap map)
    {
        Gpu.SetCull(Cull.Inside);
        Batch.Draw(BatchGroup.Shadow, shadow, shadow, program => program.Set("camera", map.Matrix));
    }

    public void Draw(CameraScene scene)
    {
        bool isVeiled = scene.Models.Exists(static model => model.Materials.Any(static material => material.Veil > 0));
        Gpu.SetCull(Cull.Inside);
        Batch.Draw(
            BatchGroup.Solid, isVeiled ? veiledSolid : solid, isVeiled ? veiledTexturedSolid : texturedSolid,
            program => Prepare(program, scene));

        // Drawn again, a little thicker and turned inside out, the models show only as outlines around themselves.
        Gpu.SetCull(Cull.Outside);
        GpuProgram line = isVeiled ? veiledInk : ink;
        Batch.Draw(BatchGroup.Outlined, line, line, program => program
            .Set("camera", scene.Lens.Matrix).Set("ink", Inks.Dark).Set("outline", scene.Line)
            .Set("behind", scene.Lens.Forward * Behind));
    }

    public void DrawSeeThrough(CameraScene scene)
    {
        Gpu.SetCull(Cull.Inside);
        Gpu.SetBlend(Blend.Premultiplied);
        Gpu.SetDepth(test: true, write: false);
        Batch.Draw(BatchGroup.SeeThrough, clear, texturedClear, program => Prepare(program, scene));
        Gpu.SetDepth(test: true, write: true);
        Gpu.SetBlend(Blend.None);
    }

    public void Dispose()
    {
        foreach (GpuProgram program in (ReadOnlySpan<GpuProgram>)[
            solid, texturedSolid, veiledSolid, veiledTexturedSolid, veiledInk, clear, texturedClear, ink, shadow,
        ])
            program.Dispose();
        Batch.Dispose();
    }

    private static void Prepare(GpuProgram program, CameraScene scene)
    {
        // Never coarser than half, since a unit may come closer at any moment.
        const float LeastScale = 0.5f;
        FaceSheet sheet = FaceSheet.Current;
        float scale = MathF.Max(scene.LargestFace * sheet.Columns / sheet.Texture.Width, LeastScale);
        program.Set("camera", scene.Lens.Matrix).Set("sunView", scene.Shadows.Lookup)
            .Set("shadowLift", scene.Shadows.Depth(Unshaded))
            .Set("toViewer", -scene.Lens.Forward).Set("ink", Inks.Dark)
            .Set("faceCells", new Vector2(sheet.Columns, sheet.Rows))
            .Bind("shadowMap", scene.Shadows.Texture, 1).Bind("faces", PictureCopies.Of(sheet.Texture, scale), 2);
        Inks.Send(program, scene.Light, Matrix4x4.Identity);
    }
}
