using System.Numerics;
using Raylib_cs;

namespace Vellmarch.Engine.Platform;

/// <summary>
/// Lets the window fill the screen while the player wants it, also when that screen changes, as it does when a laptop leaves its monitor.
/// The library only looks at the screen once, and parts of the game would lie outside of a smaller one.
/// </summary>
internal sealed class FullScreen
{
    /// <summary>Seconds between two looks at the screen, since each asks the system.</summary>
    private const double BetweenLooks = 1;

    private (Vector2 Corner, int Width, int Height) filled;
    private double lookedAt;

    public void Follow()
    {
        if (Host.IsFullScreen != Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode))
        {
            if (OperatingSystem.IsMacOS())
                MacBars.Hide(Host.IsFullScreen);
            filled = FindScreen();
            Raylib.ToggleBorderlessWindowed();
            // Otherwise the game would cover the programs to which the player changes.
            Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
        }
        if (Host.IsFullScreen && Raylib.GetTime() - lookedAt > BetweenLooks)
            FillAnew();
    }

    private void FillAnew()
    {
        lookedAt = Raylib.GetTime();
        (Vector2 Corner, int Width, int Height) screen = FindScreen();
        if (screen == filled || screen.Width <= 0)
            return;
        filled = screen;
        Raylib.SetWindowPosition((int)screen.Corner.X, (int)screen.Corner.Y);
        Raylib.SetWindowSize(screen.Width, screen.Height);
    }

    /// <summary>The screen on which most of the window lies.</summary>
    private static (Vector2 Corner, int Width, int Height) FindScreen()
    {
        int monitor = Raylib.GetCurrentMonitor();
        return (Raylib.GetMonitorPosition(monitor), Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
    }
}
