using System.Numerics;
using Raylib_cs;

namespace Vellmarch.Engine.Platform;

/// <summary>The place and size of one of the machine's screens. A system that does not tell them gives no size.</summary>
internal readonly record struct ScreenArea(Vector2 Corner, Vector2 Size)
{
    /// <summary>The screen on which most of the window lies, or the nearest one.</summary>
    public static ScreenArea OfWindow
    {
        get
        {
            int monitor = Raylib.GetCurrentMonitor();
            return new(Raylib.GetMonitorPosition(monitor), new(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)));
        }
    }

    public bool IsKnown => Size is { X: > 0, Y: > 0 };

    /// <summary>Whether the screen has room for a window with its own title bar and the system's bars.</summary>
    public bool HasRoomFor(Vector2 window) => ShareOf(window) >= 1;

    /// <summary>
    /// Puts the window into the middle of the screen, smaller where it would leave no room for the bars. A title bar above the screen can't
    /// be reached, and the system itself would put it there.
    /// </summary>
    public void Hold(Vector2 window)
    {
        const float Room = 0.9f;
        if (!HasRoomFor(window))
            window *= ShareOf(window) * Room;
        Raylib.SetWindowSize((int)window.X, (int)window.Y);
        Vector2 corner = Corner + (Size - window) / 2;
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
    }

    private float ShareOf(Vector2 window)
    {
        const float PointsOfBars = 80;
        float bars = PointsOfBars * (OperatingSystem.IsMacOS() ? 1 : Raylib.GetWindowScaleDPI().Y);
        return Math.Min(Size.X / window.X, (Size.Y - bars) / window.Y);
    }
}
