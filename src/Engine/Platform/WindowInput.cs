using System.Numerics;
using Raylib_cs;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Engine.Platform;

/// <summary>Hands what mouse and keyboard do to the engine, which numbers keys and buttons as the window library does.</summary>
internal sealed class WindowInput
{
    private static readonly (MouseButton Native, PointerButton Ours)[] Buttons =
    [
        (MouseButton.Left, PointerButton.Main), (MouseButton.Right, PointerButton.Second), (MouseButton.Middle, PointerButton.Middle),
    ];

    private readonly QuickClicks quickClicks = new();
    private readonly List<int> held = [];
    private Vector2 place = new(float.NaN);

    /// <summary>Whether the player has done anything since the last call.</summary>
    public bool HasHeard { get; private set; }

    /// <returns>Whether the player wants to change between full screen and window: F11, or Alt and Enter together.</returns>
    public bool Tell()
    {
        HasHeard = false;
        TellMouse();
        return TellKeys();
    }

    private void TellMouse()
    {
        Vector2 now = Raylib.GetMousePosition() * Interface.Screen.PixelWidth / Math.Max(1, Raylib.GetScreenWidth());
        if (now != place)
        {
            place = now;
            HasHeard = true;
            Pointer.MoveTo(Interface.Screen.ToUnits(now));
        }
        foreach ((MouseButton native, PointerButton ours) in Buttons)
        {
            if (Raylib.IsMouseButtonPressed(native))
                Pointer.Press(ours);
            if (Raylib.IsMouseButtonReleased(native))
                Pointer.Release(ours);
            HasHeard |= Raylib.IsMouseButtonPressed(native) || Raylib.IsMouseButtonReleased(native);
            if (native == MouseButton.Middle || !quickClicks.WasMissed(native))
                continue;
            Pointer.Press(ours);
            Pointer.Release(ours);
            HasHeard = true;
        }
        float turns = Raylib.GetMouseWheelMove();
        if (turns != 0)
            Pointer.Wheel(turns);
        HasHeard |= turns != 0;
    }

    private bool TellKeys()
    {
        bool changesScreen = false;
        for (int key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
        {
            if ((Key)key == Key.F11 || ((Key)key == Key.Enter && (held.Contains((int)Key.LeftAlt) || held.Contains((int)Key.RightAlt))))
            {
                changesScreen = true;
                continue;
            }
            held.Add(key);
            HasHeard = true;
            Keys.Press((Key)key);
        }
        for (int i = held.Count - 1; i >= 0; i--)
        {
            if (Raylib.IsKeyPressedRepeat((KeyboardKey)held[i]))
                Keys.Press((Key)held[i]);
            if (Raylib.IsKeyDown((KeyboardKey)held[i]))
                continue;
            Keys.Release((Key)held[i]);
            held.RemoveAt(i);
        }
        for (int letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
            Keys.Type(char.ConvertFromUtf32(letter));
        return changesScreen;
    }
}
