using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics.Scenes;

/// <summary>Draws the ground with everything that stands on it, its liquids, and the sky behind.</summary>
internal sealed class LandPainter : IDisposable
{
    /// <summary>Keeps the ground out of its own shadow.</summary>
    private const float Lift = 0.06f;

    private readonly ConditionalWeakTable<MeshData, GpuMesh> meshes = [];
    private readonly GpuProgram land = new("land.vert", "land.frag"), line = new("land.vert", "line.frag", "OUTLINED"),
        shadow = new("land.vert", "depth.frag");
    private readonly GpuProgram veiledLand = new("land.vert", "land.frag", "VEILED"),
        veiledLine = new("land.vert", "line.frag", "OUTLINED", "VEILED");
    private readonly GpuProgram liquid = new("land.vert", "liquid.frag"), sky = new("screen.vert", "sky.frag");
    private readonly GpuTexture grains = Load(PaintedSheets.Grains, PixelParts.All);
    private readonly GpuTexture ripples = Load(PaintedSheets.Ripples, PixelParts.RedAndAlpha),
        clouds = Load(PaintedSheets.Clouds, PixelParts.RedAndAlpha);

    public void DrawShadows(CameraScene scene, ShadowMap map, bool plain)
    {
        Gpu.SetCull(Cull.Inside);
        foreach (LandRenderer renderer in scene.Lands)
        {
            shadow.Use().Set("camera", renderer.Object.World * map.Matrix);
            MeshOf(renderer.Ground).Draw(null, plain);
        }
    }

    public void Draw(CameraScene scene, bool plain)
    {
        foreach (LandRenderer renderer in scene.Lands)
        {
            Matrix4x4 world = renderer.Object.World, camera = world * scene.Lens.Matrix;
            Matrix4x4.Invert(world, out Matrix4x4 toLocal);
            float size = world.GetScale();
            // Leaving pixels out costs something even where nothing is left out.
            bool isVeiled = Array.Exists(renderer.Veils, static veil => veil > 0);
            bool IsSeen(Extent extent) => scene.Lens.Sees(Vector3.Transform(extent.Middle, world), extent.Radius * size);

            Gpu.SetCull(Cull.Inside);
            Veil(Prepare(isVeiled ? veiledLand : land, scene, camera, world, toLocal)).Set("grid", renderer.Grid).Bind("grains", grains, 2);
            MeshOf(renderer.Ground).Draw(IsSeen, plain);

            if (!renderer.Liquids.IsEmpty)
            {
                Prepare(liquid, scene, camera, world, toLocal).Bind("ripples", ripples, 2);
                MeshOf(renderer.Liquids).Draw(IsSeen, plain: false);
            }
            if (!plain)
            {
                Gpu.SetCull(Cull.Outside);
                Veil((isVeiled ? veiledLine : line).Use()).Set("camera", camera).Set("time", Clock.FlowingTime).Set("outline", scene.Line)
                    .Set("ink", Inks.Dark)
                    .Set("hazeColor", scene.Light.Haze * Light.Ambient);
                MeshOf(renderer.Ground).Draw(IsSeen, plain, onlyOutlined: true);
            }

            GpuProgram Veil(GpuProgram program) => isVeiled
                ? program.Set("veils", MemoryMarshal.Cast<float, Vector4>(renderer.Veils)) : program;
        }
    }

    /// <summary>Fills whatever is still empty; draw it last, so that hidden sky costs nothing.</summary>
    public void DrawSky(CameraScene scene)
    {
        (Light light, Color dim, Lens lens) = (scene.Light, Light.Ambient, scene.Lens);
        sky.Use().Set("depth", 1f).Set("high", light.SkyHigh * dim).Set("low", light.SkyLow * dim).Set("cloud", light.Cloud * dim)
            .Set("haze", light.Haze * dim).Set("aspect", scene.Camera.Size.X / scene.Camera.Size.Y).Set("time", Clock.FlowingTime)
            .Set("shift", new Vector2(Vector3.Dot(lens.Place, lens.Right), -Vector3.Dot(lens.Place, lens.Up))).Bind("clouds", clouds, 2);
        Gpu.FillTarget();
    }

    public void Dispose()
    {
        foreach (GpuProgram program in (ReadOnlySpan<GpuProgram>)[land, line, shadow, veiledLand, veiledLine, liquid, sky])
            program.Dispose();
        foreach ((_, GpuMesh mesh) in meshes)
            mesh.Dispose();
        grains.Dispose();
        ripples.Dispose();
        clouds.Dispose();
    }

    private static GpuTexture Load(Texture sheet, PixelParts parts) =>
        new(sheet.Pixels, sheet.Width, sheet.Height, TextureEdge.Repeat, copies: SmallCopies.Nearest, parts: parts);

    private static GpuProgram Prepare(GpuProgram program, CameraScene scene, in Matrix4x4 camera, in Matrix4x4 world, in Matrix4x4 toLocal)
    {
        program.Use().Set("camera", camera).Set("sunView", world * scene.Shadows.Lookup).Set("time", Clock.FlowingTime)
            .Set("shadowLift", scene.Shadows.Depth(Lift)).Bind("shadowMap", scene.Shadows.Texture, 1);
        Inks.Send(program, scene.Light, toLocal);
        return program;
    }

    private GpuMesh MeshOf(MeshData mesh) => meshes.GetValue(mesh, static mesh =>
    {
        GpuMesh loaded = new(mesh);
        mesh.LetGo();
        return loaded;
    });
}
