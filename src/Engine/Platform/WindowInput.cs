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

    /// <summary>Keys that make a shortcut of a letter.</summary>
    private static readonly int[] Shortcuts =
        [(int)Key.LeftControl, (int)Key.RightControl, (int)Key.LeftCommand, (int)Key.RightCommand];

    private readonly QuickClicks quickClicks = new();
    private readonly WordEntry words = new();

    /// <summary>Keys that are down, and what each was told as.</summary>
    private readonly Dictionary<int, Key> held = [];

    /// <summary>The letter that a key last wrote. The library numbers keys by their place on an American keyboard.</summary>
    private readonly Dictionary<int, Key> letters = [];
    private Vector2 place = new(float.NaN);

    /// <summary>Whether the player has done anything since the last call.</summary>
    public bool HasHeard { get; private set; }

    /// <returns>Whether the player wants to change between full screen and window: F11, or Alt and Enter together.</returns>
    public bool Tell()
    {
        HasHeard = false;
        words.Follow();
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
        List<int> pressed = [];
        for (int key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
        {
            if ((Key)key == Key.F11
                || ((Key)key == Key.Enter && (held.ContainsKey((int)Key.LeftAlt) || held.ContainsKey((int)Key.RightAlt))))
            {
                changesScreen = true;
                continue;
            }
            pressed.Add(key);
            held[key] = Meaning(key);
            HasHeard = true;
            if (!IsEnter(key))
                Keys.Press(held[key]);
        }
        for (int letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
        {
            if (pressed is [int key] && letter < 128 && char.IsAsciiLetter((char)letter))
                letters[key] = Key.A + (char.ToUpperInvariant((char)letter) - 'A');
            Keys.Type(char.ConvertFromUtf32(letter));
        }
        // In a long frame it comes together with the last letters, and must not send the words without them.
        foreach (int key in pressed.Where(IsEnter))
            Keys.Press(held[key]);
        foreach ((int key, Key told) in held)
        {
            if (Raylib.IsKeyPressedRepeat((KeyboardKey)key))
                Keys.Press(told);
            if (Raylib.IsKeyDown((KeyboardKey)key))
                continue;
            Keys.Release(told);
            held.Remove(key);
        }
        return changesScreen;
    }

    private static bool IsEnter(int key) => (Key)key is Key.Enter or Key.PadEnter;

    /// <summary>Shortcuts go by what is printed on a key, so that undoing is Z everywhere; all else goes by its place.</summary>
    private Key Meaning(int key) => Shortcuts.Any(held.ContainsKey) ? letters.GetValueOrDefault(key, (Key)key) : (Key)key;
}
