using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Vellmarch.Engine.Platform;

/// <summary>An invisible screen, for pictures and tests on machines without a real one.</summary>
public sealed partial class VirtualScreen : IDisposable
{
    private readonly Process server;

    private VirtualScreen(Process server)
    {
        this.server = server;
        AppDomain.CurrentDomain.ProcessExit += End;
    }

    /// <summary>Whether a window can be opened as things are.</summary>
    public static bool HasRealScreen => !OperatingSystem.IsLinux()
        || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"))
        || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"));

    /// <summary>Whether Xvfb is installed.</summary>
    public static bool CanStart => FindProgram() != null;

    /// <summary>Starts a virtual screen and makes it the one for new windows; null when Xvfb is not installed.</summary>
    public static VirtualScreen? Start(int width, int height)
    {
        if (FindProgram() is not { } program)
            return null;
        // Xvfb chooses a free number itself and writes it to its standard output.
        ProcessStartInfo start = new(program, ["-displayfd", "1", "-screen", "0", $"{width}x{height}x24", "-nolisten", "tcp"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        Process? server = Process.Start(start);
        server?.BeginErrorReadLine();
        if (server?.StandardOutput.ReadLine() is not { Length: > 0 } number)
        {
            server?.Dispose();
            return null;
        }
        SetScreen(":" + number.Trim());
        return new VirtualScreen(server);
    }

    public void Dispose()
    {
        AppDomain.CurrentDomain.ProcessExit -= End;
        End(this, EventArgs.Empty);
        server.Dispose();
        SetScreen("");
    }

    /// <summary>Ends Xvfb, which must not outlive the program, however that ends.</summary>
    private void End(object? sender, EventArgs arguments)
    {
        if (!server.HasExited)
            server.Kill();
        server.WaitForExit();
    }

    /// <summary>Sets the screen for new windows; empty for none.</summary>
    private static void SetScreen(string display)
    {
        Environment.SetEnvironmentVariable("DISPLAY", display);
        // The window library reads the process's own variables, which the runtime does not change.
        SetVariable("DISPLAY", display, 1);
    }

    private static string? FindProgram() => (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
        .Select(folder => Path.Combine(folder, "Xvfb")).FirstOrDefault(File.Exists);

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrite);
}
