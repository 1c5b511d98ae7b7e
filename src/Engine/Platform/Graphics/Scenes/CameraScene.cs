using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics.Scenes;

/// <summary>What a camera keeps in graphics memory from frame to frame, and what it sees in this one.</summary>
internal sealed class CameraScene(Camera camera) : IDisposable
{
    /// <summary>Width of outlines in pixels for a picture of 720 rows, and the least width: thinner lines have gaps.</summary>
    private const float LineWidth = 1.15f, LeastWidth = 1.3f;

    private RenderTarget? target;
    private ShadowMap? shadows;
    private (Vector3 ToSun, Vector3 Middle, float Radius, int Lands) stillKey;
    private double seenAt = Clock.RealTime;

    public Camera Camera => camera;

    public Lens Lens { get; private set; }

    /// <summary>The camera's light as it is right now, dimmed with everything else.</summary>
    public Light Light => camera.Light;

    public ShadowMap Shadows => shadows!;

    public List<ModelRenderer> Models { get; } = [];

    public List<LandRenderer> Lands { get; } = [];

    /// <summary>How far outlines stand out at a distance of 1.</summary>
    public float Line =>
        MathF.Max(Lens.PixelSize(1, MathF.Min(camera.Size.Y, 720)) * LineWidth, Lens.PixelSize(1, target!.Height) * LeastWidth);

    /// <summary>Pixels across the largest face in the picture.</summary>
    public float LargestFace
    {
        get
        {
            // The size of a face as a share of the ball that holds the model in every pose.
            const float Share = 0.32f, Nearest = 0.5f;
            float largest = 0;
            foreach (ModelRenderer model in Models)
            {
                (Vector3 middle, float radius) = model.Reach;
                float distance = MathF.Max(Vector3.Dot(middle - Lens.Place, Lens.Forward), Nearest);
                largest = MathF.Max(largest, Share * radius / Lens.PixelSize(distance, target!.Height));
            }
            return largest;
        }
    }

    /// <summary>Releases its memory when the camera has not been drawn for a while, as when pages cover it.</summary>
    public void Rest()
    {
        const double Patience = 2;
        if (target is null || Clock.RealTime - seenAt < Patience)
            return;
        Dispose();
        (target, shadows) = (null, null);
    }

    /// <summary>Finds the things that are in the picture.</summary>
    public void Look()
    {
        seenAt = Clock.RealTime;
        Lens = camera.Lens;
        Models.Clear();
        Lands.Clear();
        foreach (ModelRenderer model in Shown<ModelRenderer>.All)
        {
            // One that is about to be destroyed has lost its joints already.
            if (model && model.Surfaces.Count > 0 && camera.SeesLayer(model.Object.Layer) && model.Reach is var (middle, radius)
                && Lens.Sees(middle, radius))
                Models.Add(model);
        }
        Lands.AddRange(Shown<LandRenderer>.All.Where(
            land => camera.SeesLayer(land.Object.Layer) && WorldExtent(land) is var extent && Lens.Sees(extent.Middle, extent.Radius)));
    }

    /// <summary>Draws what never moves into the shadow map, if that has changed, and begins this frame's map.</summary>
    public void BeginShadows(int size, Action<ShadowMap> drawStill)
    {
        if (shadows?.Size != size)
        {
            shadows?.Dispose();
            shadows = new ShadowMap(size);
            stillKey = default;
        }
        (Vector3 middle, float radius) = ShadowedBall();
        int lands = 0;
        foreach (LandRenderer land in Lands)
            lands = HashCode.Combine(lands, land.Ground, land.Object.PlaceVersion);
        if (stillKey != (Light.ToSun, middle, radius, lands))
        {
            stillKey = (Light.ToSun, middle, radius, lands);
            shadows.BeginStill(Light.ToSun, middle, radius);
            drawStill(shadows);
        }
        shadows.BeginMoving(hasStill: Lands.Count > 0);
    }

    /// <summary>Everything is drawn into the camera's own picture from now on.</summary>
    public void Begin(float scale)
    {
        (int width, int height) = ((int)MathF.Max(camera.Size.X * scale, 1), (int)MathF.Max(camera.Size.Y * scale, 1));
        if (target?.Width != width || target.Height != height)
        {
            target?.Dispose();
            target = new RenderTarget(width, height, withDepth: true);
        }
        target.Begin();
        Color behind = camera.Background ?? Color.Black;
        RenderTarget.Clear(behind * new Color(behind.A, behind.A, behind.A));
        Gpu.SetBlend(Blend.None);
        Gpu.SetDepth(test: true, write: true);
    }

    /// <summary>Ends the scene and lays it, graded, over the window or the camera's texture.</summary>
    public void End(GpuProgram finish)
    {
        target!.End();
        Gpu.SetDepth(test: false, write: true);
        if (camera.Target is null)
        {
            Fill(finish, upsideDown: 0);
            return;
        }
        RenderTarget picture = RenderTarget.Of(camera.Target);
        picture.Begin();
        Fill(finish, upsideDown: 1);
        picture.End();
    }

    public void Dispose()
    {
        target?.Dispose();
        shadows?.Dispose();
    }

    private void Fill(GpuProgram finish, float upsideDown)
    {
        bool covers = camera.Background is not { A: < 1 };
        Gpu.SetBlend(covers || camera.Target != null ? Blend.None : Blend.Premultiplied);
        finish.Use().Set("depth", 0f).Set("vignette", camera.Target is null ? 0.35f : 0).Set("upsideDown", upsideDown)
            .Bind("picture", target!.Texture, 0);
        Gpu.FillTarget();
    }

    private (Vector3 Middle, float Radius) ShadowedBall()
    {
        if (Lands.Count > 0)
        {
            Extent all = Lands.Select(land => WorldExtent(land)).Aggregate(static (all, one) => all.With(one));
            return (all.Middle, all.Radius);
        }
        const float Step = 0.5f;
        Vector3 middle = Vector3.Zero;
        foreach (ModelRenderer model in Models)
            middle += model.Reach.Middle / Models.Count;
        float radius = Models.Select(model => Vector3.Distance(model.Reach.Middle, middle) + model.Reach.Radius).DefaultIfEmpty(1).Max();
        // Steps keep the shadows calm while things move.
        return (Vector3.Round(middle / Step) * Step, MathF.Ceiling(radius / Step + 0.9f) * Step);
    }

    private static Extent WorldExtent(LandRenderer land)
    {
        Extent own = land.Shadowed ?? land.Ground.Extent;
        Matrix4x4 world = land.Object.World;
        return Extent.Around(Enumerable.Range(0, 8).Select(corner => Vector3.Transform(new Vector3(
            (corner & 1) == 0 ? own.Low.X : own.High.X, (corner & 2) == 0 ? own.Low.Y : own.High.Y, (corner & 4) == 0
                ? own.Low.Z : own.High.Z), world)));
    }
}
