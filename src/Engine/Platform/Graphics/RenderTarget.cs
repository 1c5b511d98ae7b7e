using Raylib_cs;

namespace Vellmarch.Engine.Platform.Graphics;

/// <summary>A picture that is drawn into instead of the window. Targets may be used inside each other.</summary>
public sealed unsafe class RenderTarget : IDisposable
{
    private static readonly Stack<RenderTarget> Open = new();

    private readonly uint frame;
    private readonly int window = Gpu.Window;

    /// <param name="withDepth">Keeps how far away each pixel is, as scenes need it.</param>
    public RenderTarget(int width, int height, bool withDepth)
    {
        Texture = new GpuTexture([], Math.Max(width, 1), Math.Max(height, 1));
        frame = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(frame, Texture.Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        if (withDepth)
        {
            uint depth = Gpu.LoadDepth(Width, Height);
            Rlgl.FramebufferAttach(frame, depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        }
        if (!Rlgl.FramebufferComplete(frame))
            Log.Error($"The graphics driver refuses a {Width} x {Height} picture to draw into.");
    }

    public GpuTexture Texture { get; }

    public int Width => Texture.Width;

    public int Height => Texture.Height;

    /// <summary>Size in pixels of what is being drawn into right now.</summary>
    public static (int Width, int Height) Current =>
        Open.TryPeek(out RenderTarget? target) ? (target.Width, target.Height) : (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    /// <summary>The picture behind a texture that cameras draw.</summary>
    public static RenderTarget Of(Texture texture)
    {
        if (texture.Loaded is GpuTexture { IsUsable: true, Target: { } known })
            return known;
        RenderTarget target = new(texture.Width, texture.Height, withDepth: false);
        texture.Loaded = target.Texture;
        target.Texture.Target = target;
        return target;
    }

    /// <summary>Everything is drawn here from now on, until <see cref="End"/>.</summary>
    public void Begin()
    {
        Open.Push(this);
        Bind();
    }

    /// <summary>Goes back to what was drawn into before.</summary>
    public void End()
    {
        if (!Open.TryPop(out RenderTarget? last) || last != this)
            throw new InvalidOperationException("Another picture is still being drawn.");
        BindCurrent();
    }

    /// <summary>Shows the picture in the window, which must have its size.</summary>
    public void CopyToWindow()
    {
        Gpu.Copy(FramePart.Color, frame, 0, Width, Height);
        BindCurrent();
    }

    /// <summary>Fills the current target, with colours already multiplied by their cover, and forgets how far away things were.</summary>
    public static void Clear(Color color)
    {
        Rlgl.EnableDepthMask();
        Rlgl.ClearColor(Part(color.R), Part(color.G), Part(color.B), Part(color.A));
        Rlgl.ClearScreenBuffers();

        static byte Part(float value) => (byte)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
    }

    /// <summary>The pixels as four bytes each, row by row in the order of drawing: a scene's lowest row comes first.</summary>
    public byte[] Read()
    {
        byte* pixels = (byte*)Rlgl.ReadTexturePixels(Texture.Id, Width, Height, PixelFormat.UncompressedR8G8B8A8);
        try
        {
            return new ReadOnlySpan<byte>(pixels, Width * Height * 4).ToArray();
        }
        finally
        {
            Raylib.MemFree(pixels);
        }
    }

    ~RenderTarget()
    {
        Gpu.ReleaseLater(window, () => Release(frame));
    }

    public void Dispose()
    {
        if (window == Gpu.Window)
            Release(frame);
        Texture.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Goes back to the window, also when drawing has failed and left targets open.</summary>
    internal static void LeaveAll()
    {
        Open.Clear();
        BindCurrent();
    }

    /// <summary>Sends drawing back to the innermost open target, or to the window.</summary>
    internal static void BindCurrent()
    {
        if (Open.TryPeek(out RenderTarget? target))
        {
            target.Bind();
            return;
        }
        Gpu.DrawInto(0);
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    private static void Release(uint frame)
    {
        // The library gives the depth back along with the frame, and leaves the window chosen.
        Rlgl.UnloadFramebuffer(frame);
        BindCurrent();
    }

    private void Bind()
    {
        Gpu.DrawInto(frame);
        Rlgl.Viewport(0, 0, Width, Height);
    }
}
