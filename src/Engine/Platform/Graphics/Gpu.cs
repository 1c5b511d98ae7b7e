using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Raylib_cs;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform.Graphics;

public enum Blend
{
    /// <summary>Covers what is there.</summary>
    None,

    /// <summary>Colours come multiplied by their cover; one with a cover of 0 adds light.</summary>
    Premultiplied,
}

/// <summary>Which side of a triangle is left out.</summary>
public enum Cull
{
    None,
    Inside,
    Outside,
}

/// <summary>What a frame to draw into holds for each pixel, by the library's numbers.</summary>
internal enum FramePart
{
    Depth = 0x100,
    Color = 0x4000,
}

/// <summary>Settings that the graphics library keeps between draw calls, and counters of what has been drawn.</summary>
public static partial class Gpu
{
    private const int FrontFaces = 0, BackFaces = 1;
    private const uint ReadTarget = 0x8CA8, DrawTarget = 0x8CA9;

    private static readonly ConcurrentQueue<(int Window, Action Release)> Forgotten = new();

    private static readonly Queue<nint> KeptFences = new();

    private static uint emptyArray;

    /// <summary>Draw calls since the counter was last set back.</summary>
    public static int DrawCalls { get; set; }

    public static void SetBlend(Blend blend)
    {
        if (blend == Blend.None)
        {
            Rlgl.DisableColorBlend();
            return;
        }
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    public static void SetDepth(bool test, bool write)
    {
        if (test)
            Rlgl.EnableDepthTest();
        else
            Rlgl.DisableDepthTest();
        if (write)
            Rlgl.EnableDepthMask();
        else
            Rlgl.DisableDepthMask();
    }

    /// <summary>Surfaces run clockwise in the game's left-handed space, which the library takes for their back.</summary>
    public static void SetCull(Cull cull)
    {
        if (cull == Cull.None)
        {
            Rlgl.DisableBackfaceCulling();
            return;
        }
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(cull == Cull.Inside ? FrontFaces : BackFaces);
    }

    /// <summary>Runs the current program once for every pixel of the current target; see screen.vert.</summary>
    public static void FillTarget()
    {
        emptyArray = emptyArray == 0 ? Rlgl.LoadVertexArray() : emptyArray;
        SetCull(Cull.None);
        Rlgl.EnableVertexArray(emptyArray);
        Rlgl.DrawVertexArray(0, 3);
        Rlgl.DisableVertexArray();
        DrawCalls++;
    }

    /// <summary>Copies what one frame holds to another, which is drawn into afterwards. The window's own frame is 0.</summary>
    internal static void Copy(FramePart part, uint from, uint to, int width, int height)
    {
        Rlgl.BindFramebuffer(ReadTarget, from);
        Rlgl.BindFramebuffer(DrawTarget, to);
        Blit(0, 0, width, height, 0, 0, width, height, (int)part);
        DrawInto(to);
    }

    /// <summary>Sends drawing to a frame. The window's own is 0.</summary>
    internal static void DrawInto(uint frame)
    {
        KeepFence();
        Rlgl.EnableFramebuffer(frame);
    }

    /// <summary>
    /// Loads a texture for how far away things are. The library leaves its precision to the driver; with 16 bits, outlines would cover what
    /// they surround.
    /// </summary>
    internal static unsafe uint LoadDepth(int width, int height)
    {
        const int Texture2D = 0x0DE1, Depth24Bits = 0x81A6, Depth = 0x1902, Numbers = 0x1405;
        uint depth = Rlgl.LoadTextureDepth(width, height, false);
        Rlgl.EnableTexture(depth);
        ((delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)NativeLibrary.GetExport(Library, "glTexImage2D"))(
            Texture2D, 0, Depth24Bits, width, height, 0, Depth, Numbers, null);
        Rlgl.DisableTexture();
        return depth;
    }

    /// <summary>Says that a frame holds no colours. OpenGL 3.3 refuses to draw into one that has none and does not say so.</summary>
    internal static unsafe void LeaveOutColor(uint frame)
    {
        Rlgl.EnableFramebuffer(frame);
        ((delegate* unmanaged<uint, void>)NativeLibrary.GetExport(Library, "glDrawBuffer"))(0);
        ((delegate* unmanaged<uint, void>)NativeLibrary.GetExport(Library, "glReadBuffer"))(0);
        Rlgl.DisableFramebuffer();
    }

    private static nint Library => NativeLibrary.Load(OperatingSystem.IsWindows() ? "opengl32.dll"
        : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL" : "libGL.so.1");

    /// <summary>The number of the program's current window. What was loaded for an earlier one is lost.</summary>
    internal static int Window { get; private set; }

    /// <summary>Called when the window is closed, with which everything in graphics memory is lost.</summary>
    internal static void Lose()
    {
        Window++;
        emptyArray = 0;
        KeptFences.Clear();
    }

    /// <summary>Releases something from any thread; the drawing thread does the work.</summary>
    /// <param name="window">The window for which it was loaded.</param>
    internal static void ReleaseLater(int window, Action release) => Forgotten.Enqueue((window, release));

    internal static void ReleaseForgotten()
    {
        while (Forgotten.TryDequeue(out (int Window, Action Release) forgotten))
        {
            if (forgotten.Window == Window)
                forgotten.Release();
        }
    }

    /// <summary>
    /// Keeps the fence behind what was drawn last, with which the driver's threads tell that they are done. Without a graphics card, Mesa
    /// releases it as soon as the last of them is counted, although that thread still uses it; on a busy machine the game would crash.
    /// </summary>
    private static void KeepFence()
    {
        const uint Done = 0x9117;
        const int Enough = 64;
        if (!QualityGuide.DrawsOnProcessor || !OperatingSystem.IsLinux())
            return;
        KeptFences.Enqueue(AddFence(Done, 0));
        if (KeptFences.Count > Enough)
            ReleaseFence(KeptFences.Dequeue());
    }

    [LibraryImport("libGL.so.1", EntryPoint = "glFenceSync")]
    private static partial nint AddFence(uint condition, uint options);

    [LibraryImport("libGL.so.1", EntryPoint = "glDeleteSync")]
    private static partial void ReleaseFence(nint fence);

    /// <summary>The package declares this call without its parameters, so it is declared again here.</summary>
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void Blit(
        int fromX, int fromY, int fromWidth, int fromHeight, int toX, int toY, int toWidth, int toHeight, int parts);
}
