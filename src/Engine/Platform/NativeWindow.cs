using System.Diagnostics;
using System.Numerics;
using Raylib_cs;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Platform.Graphics;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine.Platform;

/// <summary>The native window: it runs the loop, shows what is drawn, and tells the engine what the player does.</summary>
public sealed class NativeWindow : IDisposable
{
    /// <summary>The most seconds by which the game moves on in a frame. A longer stall of the machine only makes it wait.</summary>
    private const float LongestFrame = 0.1f;

    /// <summary>Names of the drivers that draw on the processor.</summary>
    private static readonly string[] SoftwareDrivers =
        ["llvmpipe", "softpipe", "swrast", "SwiftShader", "Microsoft Basic Render", "Software Rasterizer", "Apple Software"];

    /// <summary>Time between two checks of the input. It is short, since the library would miss a quick click in between.</summary>
    private static readonly TimeSpan BetweenLooks = TimeSpan.FromMilliseconds(4);

    private readonly KeptPicture kept = new();
    private readonly PicturePace pace = new();
    private readonly WindowInput input = new();
    private readonly FullScreen fullScreen = new();
    private readonly HashSet<string> toldFaults = [];

    /// <summary>Tells the player why no window can be opened. The program ends afterwards.</summary>
    public static Action<string> Refused { get; set; } = Console.Error.WriteLine;

    public NativeWindow(string title, int width, int height, bool hidden = false)
    {
        NativeLog.ListenToWindow(static () =>
        {
            Refused("No window can be opened: there is no screen, or its graphics are too old (OpenGL 3.3 is needed).");
            Environment.Exit(1);
        });
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.HighDpiWindow | ConfigFlags.AlwaysRunWindow
            | ConfigFlags.HiddenWindow | (hidden ? 0 : ConfigFlags.VSyncHint));
        Raylib.InitWindow(width, height, title);
        CountInPixels();
        QualityGuide.DrawsOnProcessor = SoftwareDrivers.Any(
            static driver => NativeLog.Renderer.Contains(driver, StringComparison.OrdinalIgnoreCase));
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(640, 360);
        Clock.LongestFrame = LongestFrame;
        Loop.Draw = DrawPicture;
        Host.OpenAddress = SystemBrowser.Open;
        if (!hidden)
            Host.KeepScreenOn = ScreenRest.Prevent;
        Host.Notify = text => Raylib.SetWindowTitle($"{text} - {title}");
        Host.FocusChanged += focused =>
        {
            if (!focused)
                return;
            Raylib.SetWindowTitle(title);
            pace.Lose();
        };
        Keys.Clipboard = (Raylib.GetClipboardText_, Raylib.SetClipboardText);
        if (!hidden)
            Open();
        FitScreen();
    }

    /// <summary>Draws what lies behind the interface.</summary>
    public Action? PaintWorld { get; set; }

    public Action? PaintInterface { get; set; }

    /// <summary>Shows a picture file's content as the window's sign in the task bar.</summary>
    public void SetIcon(Texture picture)
    {
        unsafe
        {
            fixed (byte* pixels = picture.Pixels)
            {
                Raylib.SetWindowIcon(new Image
                {
                    Data = pixels, Width = picture.Width, Height = picture.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
                });
            }
        }
    }

    /// <summary>Runs the game until the player or the game itself ends it.</summary>
    public void Run() => RunWhile(static () => true);

    /// <summary>Runs the game for as long as a condition holds.</summary>
    public void RunWhile(Func<bool> goesOn)
    {
        FrameTimer timer = new(TimeProvider.System);
        while (!Loop.QuitAsked && goesOn())
        {
            long now = Stopwatch.GetTimestamp();
            FitScreen();
            Host.HasFocus = Raylib.IsWindowFocused();
            Loop.Step(timer.Next());
            Listen();
            TimeSpan length = TimeSpan.FromSeconds(1.0 / PicturesPerSecond());
            // Where few frames are drawn on purpose, the game goes on in time all the same.
            Clock.LongestFrame = (float)Math.Max(LongestFrame, 2 * length.TotalSeconds);
            for (TimeSpan left; (left = length - Stopwatch.GetElapsedTime(now)) > TimeSpan.Zero;)
            {
                TimeSpan nap = pace.IsSlow ? 4 * BetweenLooks : BetweenLooks;
                Thread.Sleep(left < nap ? left : nap);
                Raylib.PollInputEvents();
                Listen();
                if (pace.IsSlow && input.HasHeard)
                    break;
            }
            NativeMemory.TidyUpIfGrown(isAtRest: pace.IsSlow);
        }
    }

    /// <summary>Moves the game on by a time of its own, as a picture or a test needs it.</summary>
    public void Step(float seconds)
    {
        FitScreen();
        Loop.Step(seconds);
    }

    /// <summary>Saves what the window shows now.</summary>
    public void Save(string file)
    {
        Image picture = Look();
        string folder = Path.GetDirectoryName(Path.GetFullPath(file))!;
        Directory.CreateDirectory(folder);
        bool saved = Raylib.ExportImage(picture, file);
        Raylib.UnloadImage(picture);
        if (!saved)
            throw new IOException($"The picture could not be saved as '{file}'.");
    }

    /// <summary>The pixels that the window shows now, four bytes each, row by row from the top.</summary>
    public uint[] Read()
    {
        Image picture = Look();
        uint[] pixels;
        unsafe
        {
            pixels = new ReadOnlySpan<uint>(picture.Data, picture.Width * picture.Height).ToArray();
        }
        Raylib.UnloadImage(picture);
        return pixels;
    }

    /// <summary>
    /// Draws the window's picture once more and takes it before it is shown, since a graphics card may keep anything afterwards. The
    /// library's own function takes pixels for points here.
    /// </summary>
    private unsafe Image Look()
    {
        (int width, int height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        byte* pixels = null;
        Paint(Composition.Build);
        Draw(Composition.FindChanges(), [.. Camera.Seen], () => pixels = Rlgl.ReadScreenPixels(width, height));
        return new Image
        {
            Data = pixels, Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
        };
    }

    public void Dispose()
    {
        Loop.Draw = null;
        QualityGuide.DrawsOnProcessor = false;
        Raylib.CloseWindow();
        Gpu.Lose();
    }

    private double PicturesPerSecond()
    {
        double rate = pace.FramesPerSecond(Raylib.IsWindowMinimized());
        // Where the screen itself keeps that rate, a second limit would skip a frame now and then. Some screens name no rate.
        int ofScreen = Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor());
        return ofScreen > 0 && Math.Abs(ofScreen - rate) <= 2 ? rate + 5 : rate;
    }

    /// <summary>Takes over what the player has done since the last look.</summary>
    private void Listen()
    {
        if (Raylib.WindowShouldClose())
            Loop.Closing();
        if (input.Tell())
            Host.IsFullScreen = !Host.IsFullScreen;
        if (input.HasHeard)
            pace.Hear();
        fullScreen.Follow();
        if (Raylib.IsWindowMinimized() || Raylib.IsWindowMaximized())
            return;
        // The next window is given this size, in points.
        Vector2 density = Raylib.GetWindowScaleDPI();
        Host.WindowSize = ((int)MathF.Round(Raylib.GetRenderWidth() / density.X), (int)MathF.Round(Raylib.GetRenderHeight() / density.Y));
    }

    /// <summary>
    /// On dense screens, the library counts in points until the window first changes its size, and in pixels from then on. On a Mac it
    /// keeps to points.
    /// </summary>
    private static void CountInPixels()
    {
        if (OperatingSystem.IsMacOS())
            return;
        Raylib.SetWindowSize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Raylib.SetMouseScale(1, 1);
    }

    /// <summary>
    /// Shows the window in the size that it keeps: smaller where its screen has no room, or as large as the screen. A first picture of
    /// another size would have to be drawn again.
    /// </summary>
    private void Open()
    {
        (ScreenArea screen, Vector2 window) = (ScreenArea.OfWindow, new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()));
        if (screen.IsKnown && !screen.HasRoomFor(window))
            screen.Hold(window);
        fullScreen.Follow();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        Raylib.PollInputEvents();
    }

    /// <summary>Fits the interface to the window. On Windows, a minimized one has no size, for which nothing is laid out.</summary>
    private static void FitScreen()
    {
        if (Raylib.GetRenderWidth() > 1 && !Raylib.IsWindowMinimized())
            Interface.Screen.Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    private void DrawPicture()
    {
        Gpu.ReleaseForgotten();
        if (Raylib.IsWindowMinimized())
        {
            pace.Lose();
            Raylib.PollInputEvents();
            return;
        }
        // A page may leave nothing of the world to be seen, so what it shows is known first.
        Paint(Composition.Build);
        Camera[] seen = [.. Camera.Seen];
        PixelRect news = Composition.FindChanges();
        if (!pace.Look(news, RenderTarget.Current, seen))
        {
            Raylib.PollInputEvents();
            return;
        }
        Draw(news, seen);
    }

    /// <param name="look">Called when everything is drawn and not yet shown.</param>
    private void Draw(PixelRect news, Camera[] seen, Action? look = null)
    {
        Raylib.BeginDrawing();
        // On a Mac, a window that changes to a denser screen keeps its size in points, and the library its old limits.
        RenderTarget.BindCurrent();
        Raylib.ClearBackground(Raylib_cs.Color.Black);
        Paint(PaintWorld);
        if (QualityGuide.DrawsOnProcessor && Composition.HidesWorld)
            kept.Renew(news, [.. seen.Select(static camera => camera.Target)], () => Paint(PaintInterface));
        else
        {
            kept.Forget();
            Paint(PaintInterface);
        }
        look?.Invoke();
        Raylib.EndDrawing();
    }

    /// <summary>Calls a painter. Its error is logged only once, since it would repeat in every frame.</summary>
    private void Paint(Action? paint)
    {
        try
        {
            paint?.Invoke();
        }
        catch (Exception error)
        {
            RenderTarget.LeaveAll();
            if (toldFaults.Add(error.Message))
                Log.Error("A part of the picture could not be drawn", error);
        }
    }
}
