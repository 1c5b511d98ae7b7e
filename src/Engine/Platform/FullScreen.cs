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

    private ScreenArea filled;
    private double lookedAt;

    /// <summary>The window's size before it filled the screen, and the screen on which it was.</summary>
    private (Vector2 Window, ScreenArea Screen) former;

    public void Follow()
    {
        if (Host.IsFullScreen != Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode))
            Change();
        if (Host.IsFullScreen && Raylib.GetTime() - lookedAt > BetweenLooks)
            FillAnew();
    }

    private void Change()
    {
        if (OperatingSystem.IsMacOS())
            MacBars.Hide(Host.IsFullScreen);
        filled = ScreenArea.OfWindow;
        if (Host.IsFullScreen)
            former = (new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()), filled);
        Raylib.ToggleBorderlessWindowed();
        // Otherwise the game would cover the programs to which the player changes.
        Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
        // The library puts the window back to its former place, which nobody sees once that screen is gone.
        if (!Host.IsFullScreen && filled != former.Screen && filled.IsKnown)
            filled.Hold(former.Window);
    }

    private void FillAnew()
    {
        lookedAt = Raylib.GetTime();
        ScreenArea screen = ScreenArea.OfWindow;
        if (screen == filled || !screen.IsKnown)
            return;
        filled = screen;
        Raylib.SetWindowPosition((int)screen.Corner.X, (int)screen.Corner.Y);
        Raylib.SetWindowSize((int)screen.Size.X, (int)screen.Size.Y);
    }
}
