namespace Vellmarch.Engine;

/// <summary>Services of the program around the game. Without a window they do as much as they can.</summary>
public static class Host
{
    private static bool hasFocus = true;

    /// <summary>Called when the player turns to another program (false) or comes back (true).</summary>
    public static event Action<bool>? FocusChanged;

    /// <summary>Whether the game's window has the focus; set by the window.</summary>
    public static bool HasFocus
    {
        get => hasFocus;
        set
        {
            if (hasFocus == value)
                return;
            hasFocus = value;
            Guarded.Tell("The change of the focus could not be handled", FocusChanged, listener => listener(value));
        }
    }

    /// <summary>Called when the game enters or leaves full screen.</summary>
    public static event Action? FullScreenChanged;

    /// <summary>Whether the game fills the screen; the player changes it with a key as well.</summary>
    public static bool IsFullScreen
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Guarded.Tell("The change to or from the full screen could not be handled", FullScreenChanged, static listener => listener());
        }
    }

    /// <summary>The size of the window in the units in which it is requested; set by the window.</summary>
    public static (int Width, int Height) WindowSize { get; set; }

    /// <summary>The most frames a second.</summary>
    public const int FrameRate = 60;

    /// <summary>Opens a web page outside of the game; returns false when the machine cannot.</summary>
    public static Func<string, bool> OpenAddress { get; set; } = static _ => false;

    /// <summary>Shows a notification to a player who uses another program; it stays until the player returns.</summary>
    public static Action<string> Notify { get; set; } = static _ => { };

    /// <summary>Keeps the screen from going dark, or lets it rest again; see <see cref="ScreenLight"/>.</summary>
    public static Action<bool> KeepScreenOn { get; set; } = static _ => { };

    /// <summary>When the game last went on by itself, in exact real time.</summary>
    internal static double StirredAt { get; private set; } = double.NegativeInfinity;

    /// <summary>
    /// Says that the game goes on by itself, as a battle does with every order. Otherwise nobody may be watching, and the world is hardly
    /// drawn any more once the player has done nothing for a minute.
    /// </summary>
    public static void Stir() => StirredAt = Clock.RealTime;

    /// <summary>Gives memory back that is no longer used. It takes a moment, so it is called while something covers the window.</summary>
    public static Action TidyUp { get; set; } = static () => { };

    internal static void Reset()
    {
        FocusChanged = null;
        FullScreenChanged = null;
        (IsFullScreen, WindowSize) = (false, default);
        hasFocus = true;
        StirredAt = double.NegativeInfinity;
        OpenAddress = static _ => false;
        Notify = static _ => { };
        KeepScreenOn = static _ => { };
        TidyUp = static () => { };
    }
}
