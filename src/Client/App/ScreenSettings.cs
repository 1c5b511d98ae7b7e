namespace Vellmarch.Client.App;

/// <summary>The size of the window, saved with all other settings and restored at the next start.</summary>
public static class ScreenSettings
{
    /// <summary>Seconds without a change before the size is saved, since dragging the window's edge changes it all the time.</summary>
    private const float Settling = 0.5f;

    private static SystemSetting Settings => ClientData.instance.systemSetting;

    /// <summary>The size of the last window, or nothing before there was one.</summary>
    public static (int Width, int Height)? Window =>
        Settings is { WindowWidth: > 0, WindowHeight: > 0 } kept ? (kept.WindowWidth, kept.WindowHeight) : null;

    /// <summary>Restores the saved size, and saves every later change.</summary>
    /// <param name="opensWindow">Whether the player has asked for a window, whatever the last game had.</param>
    public static void Follow(bool opensWindow)
    {
        Host.IsFullScreen = Settings.isFullScreen && !opensWindow;
        Host.FullScreenChanged += KeepSoon;
        Engine.Interface.Screen.Resized += KeepSoon;
    }

    /// <summary>Saves the current size.</summary>
    public static void Keep()
    {
        (int width, int height) = Host.IsFullScreen ? (Settings.WindowWidth, Settings.WindowHeight) : Host.WindowSize;
        if ((width, height, Host.IsFullScreen) == (Settings.WindowWidth, Settings.WindowHeight, Settings.isFullScreen))
            return;
        (Settings.WindowWidth, Settings.WindowHeight, Settings.isFullScreen) = (width, height, Host.IsFullScreen);
        ClientData.instance.SaveSystemSetting();
    }

    private static void KeepSoon() => Tween.After(CoroutineHub.GetInstance(), "window", Settling, Keep);
}
