using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Vellmarch.Engine.Platform;

/// <summary>Asks the system not to darken the screen. Where it cannot be asked, nothing happens.</summary>
internal static partial class ScreenRest
{
    private const uint Lasting = 0x80000000, DisplayNeeded = 0x2;

    /// <summary>On systems other than Windows, the program that keeps the screen on while it runs; it ends with the game.</summary>
    private static Process? keeper;

    public static void Prevent(bool prevent)
    {
        if (OperatingSystem.IsWindows())
        {
            _ = SetThreadExecutionState(prevent ? Lasting | DisplayNeeded : Lasting);
            return;
        }
        try
        {
            if (keeper is { HasExited: false })
                keeper.Kill(entireProcessTree: true);
            keeper?.Dispose();
            keeper = prevent ? Start() : null;
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException)
        {
            keeper = null;
            Log.Info($"The screen may go dark meanwhile: {error.Message}");
        }
    }

    private static Process? Start()
    {
        string game = Environment.ProcessId.ToString(), name = AppDomain.CurrentDomain.FriendlyName;
        ProcessStartInfo start = OperatingSystem.IsMacOS()
            ? new("caffeinate", ["-d", "-w", game])
            : new("systemd-inhibit",
                ["--what=idle", $"--who={name}", "--why=Somebody is watching", "tail", $"--pid={game}", "-f", "/dev/null"]);
        start.RedirectStandardError = true;
        Process? process = Process.Start(start);
        process?.BeginErrorReadLine();
        return process;
    }

    [LibraryImport("kernel32.dll")]
    private static partial uint SetThreadExecutionState(uint state);
}
