using System.Numerics;
using Raylib_cs;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>
/// The scene's depth as the sun sees it. What never moves is drawn once and kept; each frame starts with a copy of it and only
/// adds what moves.
/// </summary>
internal sealed class ShadowMap : IDisposable
{
    private readonly (uint Frame, uint Depth) still, moving;
    private float radius = 1;

    public ShadowMap(int size)
    {
        Size = size;
        still = Load(size);
        moving = Load(size);
    }

    /// <summary>Pixels along an edge.</summary>
    public int Size { get; }

    public uint Texture => moving.Depth;

    /// <summary>From the world to the map, -1 to 1, as drawing into it needs it.</summary>
    public Matrix4x4 Matrix { get; private set; }

    /// <summary>From the world to the map, 0 to 1, as reading it needs it.</summary>
    public Matrix4x4 Lookup => Matrix * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);

    /// <summary>How much of the map's depth a distance in the world is.</summary>
    public float Depth(float distance) => distance / (2 * radius);

    /// <summary>Aims the map at a ball of the world and clears it; draw the things that never move next.</summary>
    public void BeginStill(Vector3 toSun, Vector3 middle, float ballRadius)
    {
        radius = ballRadius;
        Matrix4x4 look = Matrix4x4.CreateLookAtLeftHanded(middle + toSun * radius, middle, Vector3.UnitZ);
        Matrix = look * Matrix4x4.CreateTranslation(0, 0, -radius) * Matrix4x4.CreateScale(1 / radius);
        Begin(still.Frame);
        Rlgl.ClearScreenBuffers();
    }

    /// <summary>Starts a frame's map from the kept one; draw what moves next.</summary>
    /// <param name="hasStill">Whether anything was drawn that never moves.</param>
    public void BeginMoving(bool hasStill)
    {
        Begin(moving.Frame);
        if (!hasStill)
        {
            Rlgl.ClearScreenBuffers();
            return;
        }
        Gpu.Copy(FramePart.Depth, still.Frame, moving.Frame, Size, Size);
    }

    public static void End() => RenderTarget.BindCurrent();

    public void Dispose()
    {
        // Unloading a frame also releases its depth.
        Rlgl.UnloadFramebuffer(still.Frame);
        Rlgl.UnloadFramebuffer(moving.Frame);
        RenderTarget.BindCurrent();
    }

    private void Begin(uint frame)
    {
        Gpu.DrawInto(frame);
        Rlgl.Viewport(0, 0, Size, Size);
        Gpu.SetBlend(Blend.None);
        Gpu.SetDepth(test: true, write: true);
    }

    private static (uint Frame, uint Depth) Load(int size)
    {
        uint frame = Rlgl.LoadFramebuffer(), depth = Gpu.LoadDepth(size, size);
        Rlgl.FramebufferAttach(frame, depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        Gpu.LeaveOutColor(frame);
        return (frame, depth);
    }
}
