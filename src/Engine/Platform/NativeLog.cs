using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vellmarch.Engine.Platform;

/// <summary>Takes messages of native libraries into the game's log.</summary>
internal static unsafe partial class NativeLog
{
    /// <summary>The message for a window that cannot be opened. The library would crash after it.</summary>
    private const string NoWindow = "GLFW: Failed to initialize";

    /// <summary>The same for a driver that has no OpenGL, an older one, or no suitable pixels.</summary>
    private static readonly string[] TooOld = ["GLFW: Error: 65542 ", "GLFW: Error: 65543 ", "GLFW: Error: 65545 "];

    /// <summary>The beginning of the line that names the graphics card or driver.</summary>
    private const string RendererLine = "    > Renderer: ";

    private static Action? refused;

    /// <summary>The graphics card, or the driver that draws on the processor for want of one. Known when a window is open.</summary>
    public static string Renderer { get; private set; } = "";

    /// <param name="windowRefused">Called when no window can be opened. It must not return.</param>
    public static void ListenToWindow(Action windowRefused)
    {
        refused = windowRefused;
        Raylib.SetTraceLogLevel(TraceLogLevel.Info);
        Raylib.SetTraceLogCallback(&HearWindow);
    }

    /// <summary>Without a sound card, ALSA would write dozens of lines into the player's terminal.</summary>
    public static void QuietenAlsa()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libasound.so.2", out nint library))
            return;
        if (NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out nint setHandler))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<sbyte*, int, sbyte*, int, sbyte*, void>, int>)setHandler)(&IgnoreAlsa);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void HearWindow(int level, sbyte* format, sbyte* arguments)
    {
        string line = Logging.GetLogMessage((nint)format, (nint)arguments);
        bool isOpen = Renderer != "";
        if (line.StartsWith(NoWindow, StringComparison.Ordinal)
            || (!isOpen && TooOld.Any(start => line.StartsWith(start, StringComparison.Ordinal))))
        {
            Log.Warning(line);
            refused?.Invoke();
        }
        else if (level >= (int)TraceLogLevel.Error)
            Log.Warning(line);
        else if (level >= (int)TraceLogLevel.Warning)
            Log.Info(line);
        else if (line.StartsWith(RendererLine, StringComparison.Ordinal))
            HearRenderer(line[RendererLine.Length..]);
    }

    private static void HearRenderer(string name)
    {
        Renderer = name;
        Log.Info($"The pictures are drawn by {name}.");
        // Nothing else at this level is of interest.
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
    }

    /// <summary>Ignores a message of ALSA. Its further arguments are not needed.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void IgnoreAlsa(sbyte* file, int line, sbyte* function, int error, sbyte* format)
    {
    }
}
