using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics.Scenes;

/// <summary>Draws what all cameras see. It only reads the scenes; they live on without it.</summary>
public sealed class WorldPainter : IDisposable
{
    private readonly Dictionary<Camera, CameraScene> scenes = [];
    private readonly ModelPainter models = new();
    private readonly LandPainter lands = new();
    private readonly MarkPainter marks = new();
    private readonly SparkPainter sparks = new();
    private readonly GpuProgram finish = new("screen.vert", "finish.frag"), smoothFinish = new("screen.vert", "finish.frag", "SMOOTHED");

    /// <summary>Begins, on other threads, what making a painter would otherwise have to wait for.</summary>
    public static void Prepare() => PaintedSheets.Prepare();

    /// <summary>Draws every camera into its texture or into the window; the interface comes on top.</summary>
    public void Draw()
    {
        foreach (Camera gone in scenes.Keys.Where(static camera => !camera).ToArray())
        {
            scenes.Remove(gone, out CameraScene? scene);
            scene!.Dispose();
        }
        CameraScene[] seen = [.. Camera.Seen.Select(SceneOf)];
        foreach (CameraScene hidden in scenes.Values.Except(seen))
            hidden.Rest();
        if (seen.Length > 0)
            QualityGuide.Measure(Clock.FrameLength);
        models.Batch.Begin();
        foreach (CameraScene scene in seen)
        {
            scene.Look();
            scene.Models.ForEach(models.Batch.Write);
        }
        models.Batch.Send();
        foreach (CameraScene scene in seen)
            Draw(scene);
        GpuProgram.UseNone();
        Gpu.SetBlend(Blend.Premultiplied);
        Gpu.SetCull(Cull.None);
        Gpu.SetDepth(test: false, write: true);
    }

    public void Dispose()
    {
        foreach (CameraScene scene in scenes.Values)
            scene.Dispose();
        models.Dispose();
        lands.Dispose();
        marks.Dispose();
        sparks.Dispose();
        finish.Dispose();
        smoothFinish.Dispose();
    }

    private CameraScene SceneOf(Camera camera) =>
        scenes.TryGetValue(camera, out CameraScene? scene) ? scene : scenes[camera] = new CameraScene(camera);

    private void Draw(CameraScene scene)
    {
        Quality quality = Quality.Current;
        models.Batch.Choose(scene.Models, quality.Plain);
        scene.BeginShadows(
            scene.Lands.Count > 0 ? quality.ShadowSize : Math.Min(quality.ShadowSize / 2, 1024),
            map => lands.DrawShadows(scene, map, quality.Plain));
        models.DrawShadows(scene.Shadows);
        ShadowMap.End();

        scene.Begin(quality.Scale);
        models.Draw(scene);
        lands.Draw(scene, quality.Plain);
        if (scene.Camera.Background is null)
            lands.DrawSky(scene);
        sparks.Collect(scene, marks);
        marks.Draw(scene);
        models.DrawSeeThrough(scene);
        sparks.Draw(scene);
        // Pictures drawn larger or smaller than they are shown become soft by that alone.
        scene.End(quality.Scale == 1 ? smoothFinish : finish);
    }
}
