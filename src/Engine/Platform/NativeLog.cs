using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vellmarch.Engine.Platform;

/// <summary>What native libraries have to say, taken into our own log.</summary>
internal static unsafe partial class NativeLog
{
    /// <summary>The library would run on into a crash after this line.</summary>
    private const string NoWindow = "GLFW: Failed to initialize";

    private static Action? refused;

    /// <param name="windowRefused">Called when no window can be opened. It must not return.</param>
    public static void ListenToWindow(Action windowRefused)
    {
        refused = windowRefused;
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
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
        if (line.StartsWith(NoWindow, StringComparison.Ordinal))
            refused?.Invoke();
        else if (level >= (int)TraceLogLevel.Error)
            Log.Warning(line);
        else
            Log.Info(line);
    }

    /// <summary>More arguments follow, which nobody needs.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void IgnoreAlsa(sbyte* file, int line, sbyte* function, int error, sbyte* format)
    {
    }
}
