using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vellmarch.Engine.Platform;

/// <summary>
/// Finds clicks whose press and release came together, as taps on many touch pads do. The window library only compares the buttons
/// between two looks, so it misses them; the system itself has counted them.
/// </summary>
internal sealed partial class QuickClicks
{
    private const int Buttons = 2;

    /// <summary>The number by which Windows tells whether the buttons are exchanged.</summary>
    private const int ExchangedButtons = 23;

    /// <summary>Checks of the library to wait for, as it may still report the same click.</summary>
    private const int LooksToWait = 3;

    /// <summary>
    /// Seconds after a change of the window's size in which no click is looked for. Such a click was meant for the frame, though the
    /// pointer may lie over the game afterwards, and the system may count it late.
    /// </summary>
    private const double Settles = 0.3;

    private readonly int[] waits = new int[Buttons];
    private readonly RawButtons? raw = OperatingSystem.IsLinux() ? RawButtons.Open() : null;
    private double resizedAt = double.NegativeInfinity;

    /// <summary>Whether the library has missed a click. Call it once after each check of the library.</summary>
    /// <param name="button">The left or the right one.</param>
    public bool WasMissed(MouseButton button)
    {
        int i = (int)button;
        if (i == 0)
            raw?.Listen();
        bool wasClicked = raw?.TakeClick(i) ?? (OperatingSystem.IsWindows() && WasPressed(i) && IsPointerInside());
        if (wasClicked)
            waits[i] = LooksToWait;
        if (Raylib.IsWindowResized())
            resizedAt = Raylib.GetTime();
        if (Raylib.IsMouseButtonPressed(button) || Raylib.IsMouseButtonDown(button) || Raylib.IsMouseButtonReleased(button)
            || !Raylib.IsWindowFocused() || Raylib.GetTime() - resizedAt < Settles)
            waits[i] = 0;
        return waits[i] > 0 && --waits[i] == 0 && Raylib.IsCursorOnScreen();
    }

    /// <summary>Windows counts the real buttons here, which a left-handed player may have exchanged.</summary>
    private static bool WasPressed(int button)
    {
        bool areExchanged = GetMetric(ExchangedButtons) != 0;
        return (GetKeyState((areExchanged ? 1 - button : button) + 1) & 1) != 0;
    }

    /// <summary>
    /// Whether the pointer is over the game, and not on its frame. Windows counts clicks everywhere, and the library may notice late that
    /// the pointer has left.
    /// </summary>
    private static unsafe bool IsPointerInside()
    {
        int* place = stackalloc int[2];
        if (!GetPointer(place))
            return false;
        Vector2 inside = new Vector2(place[0], place[1]) - Raylib.GetWindowPosition();
        return inside is { X: >= 0, Y: >= 0 } && inside.X < Raylib.GetRenderWidth() && inside.Y < Raylib.GetRenderHeight();
    }

    [LibraryImport("user32.dll", EntryPoint = "GetCursorPos")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static unsafe partial bool GetPointer(int* place);

    [LibraryImport("user32.dll", EntryPoint = "GetSystemMetrics")]
    private static partial int GetMetric(int number);

    /// <summary>Gets the state of a key. The lowest bit says whether it was pressed since the last call.</summary>
    [LibraryImport("user32.dll", EntryPoint = "GetAsyncKeyState")]
    private static partial short GetKeyState(int key);

    /// <summary>Reads the mouse button events that the X server sends to all programs.</summary>
    private sealed unsafe partial class RawButtons
    {
        private const int AllMasterDevices = 1, RawPress = 15, RawRelease = 16, GenericEvent = 35;

        /// <summary>The buttons that a player may have exchanged: left, middle and right.</summary>
        private const int Known = 3;

        // Where the parts lie in the events, which the library declares as C structures.
        private const int KindAt = 36, DataAt = 48, DetailAt = 56, LargestEvent = 192;

        private readonly nint display;
        private readonly bool[] isDown = new bool[Buttons], wasClicked = new bool[Buttons];

        private RawButtons(nint display) => this.display = display;

        public static RawButtons? Open()
        {
            try
            {
                if (OpenDisplay(0) is not (not 0 and nint display))
                    return null;
                // Older versions send these events only to the window that was clicked.
                int major = 2, minor = 2;
                if (AgreeOnVersion(display, &major, &minor) != 0)
                    return null;
                byte* kinds = stackalloc byte[3];
                kinds[RawPress >> 3] |= 1 << (RawPress & 7);
                kinds[RawRelease >> 3] |= 1 << (RawRelease & 7);
                EventMask mask = new() { Device = AllMasterDevices, Length = 3, Kinds = kinds };
                _ = SelectEvents(display, GetRoot(display), &mask, 1);
                return new RawButtons(display);
            }
            catch (DllNotFoundException)
            {
                return null;
            }
        }

        public void Listen()
        {
            byte* told = stackalloc byte[LargestEvent], meanings = stackalloc byte[Known];
            while (CountEvents(display) > 0)
            {
                _ = NextEvent(display, told);
                if (*(int*)told != GenericEvent || GetData(display, told) == 0)
                    continue;
                int pressed = *(int*)(*(byte**)(told + DataAt) + DetailAt);
                if (pressed > 0 && pressed <= Math.Min(GetMeanings(display, meanings, Known), Known))
                    pressed = meanings[pressed - 1];
                int button = pressed switch { 1 => 0, 3 => 1, _ => -1 };
                if (button >= 0)
                {
                    bool isPress = *(int*)(told + KindAt) == RawPress;
                    wasClicked[button] |= !isPress && isDown[button];
                    isDown[button] = isPress;
                }
                FreeData(display, told);
            }
        }

        public bool TakeClick(int button)
        {
            bool clicked = wasClicked[button];
            wasClicked[button] = false;
            return clicked;
        }

        private struct EventMask
        {
            public int Device, Length;
            public byte* Kinds;
        }

        [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay")]
        private static partial nint OpenDisplay(nint name);

        [LibraryImport("libX11.so.6", EntryPoint = "XDefaultRootWindow")]
        private static partial nint GetRoot(nint display);

        [LibraryImport("libXi.so.6", EntryPoint = "XIQueryVersion")]
        private static partial int AgreeOnVersion(nint display, int* major, int* minor);

        [LibraryImport("libXi.so.6", EntryPoint = "XISelectEvents")]
        private static partial int SelectEvents(nint display, nint window, EventMask* masks, int count);

        /// <summary>Gets what the real buttons mean: the first three may have been exchanged by the player.</summary>
        [LibraryImport("libX11.so.6", EntryPoint = "XGetPointerMapping")]
        private static partial int GetMeanings(nint display, byte* meanings, int room);

        [LibraryImport("libX11.so.6", EntryPoint = "XPending")]
        private static partial int CountEvents(nint display);

        [LibraryImport("libX11.so.6", EntryPoint = "XNextEvent")]
        private static partial int NextEvent(nint display, byte* told);

        [LibraryImport("libX11.so.6", EntryPoint = "XGetEventData")]
        private static partial int GetData(nint display, byte* told);

        [LibraryImport("libX11.so.6", EntryPoint = "XFreeEventData")]
        private static partial void FreeData(nint display, byte* told);
    }
}
