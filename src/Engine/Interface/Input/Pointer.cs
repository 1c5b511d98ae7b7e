using System.Numerics;

namespace Vellmarch.Engine.Interface;

public enum PointerButton
{
    Main,
    Second,
    Middle,
}

/// <summary>
/// The mouse or the finger. A window or a test reports what it does; the next frame passes that to what lies under
/// it: the widget in front, else the thing in the world. Positions are in units of the interface.
/// </summary>
public static partial class Pointer
{
    private const int ButtonCount = 3;

    private static readonly Queue<PointerEvent> Told = new();
    private static readonly bool[] Down = new bool[ButtonCount], Went = new bool[ButtonCount], Came = new bool[ButtonCount];
    private static Vector2 toldPosition, secondPressedAt;
    private static bool wantsBack;

    private enum PointerChange
    {
        Move,
        Press,
        Release,
        Wheel,
    }

    private readonly record struct PointerEvent(PointerChange Change, Vector2 Place, PointerButton Button, float Turns);

    static Pointer() => Loop.AddReset(Reset);

    // ---- Told by the window or a test

    public static void MoveTo(Vector2 position)
    {
        toldPosition = position;
        Told.Enqueue(new(PointerChange.Move, position, default, 0));
    }

    public static void MoveTo(float x, float y) => MoveTo(new Vector2(x, y));

    /// <summary>Moves onto the middle of a widget.</summary>
    public static void MoveTo(Widget widget) => MoveTo(widget.TouchPoint);

    public static void Press(PointerButton button = PointerButton.Main) => Told.Enqueue(new(PointerChange.Press, toldPosition, button, 0));

    public static void Release(PointerButton button = PointerButton.Main) =>
        Told.Enqueue(new(PointerChange.Release, toldPosition, button, 0));

    /// <param name="turns">Positive when the wheel turns away from the hand.</param>
    public static void Wheel(float turns) => Told.Enqueue(new(PointerChange.Wheel, toldPosition, default, turns));

    /// <summary>Moves to a widget, presses and releases, all with the next frame.</summary>
    public static void Click(Widget widget)
    {
        MoveTo(widget);
        Press();
        Release();
    }

    // ---- What it does in this frame

    public static Vector2 Position { get; private set; }

    /// <summary>Since the last frame.</summary>
    public static Vector2 Movement { get; private set; }

    /// <summary>Turns of the wheel over the world in this frame.</summary>
    public static float WheelTurns { get; private set; }

    public static bool IsDown(PointerButton button = PointerButton.Main) => Down[(int)button];

    public static bool WentDown(PointerButton button = PointerButton.Main) => Went[(int)button];

    public static bool WentUp(PointerButton button = PointerButton.Main) => Came[(int)button];

    /// <summary>The widget in front under the pointer.</summary>
    public static Widget? Over { get; private set; }

    internal static void Advance()
    {
        Array.Clear(Went);
        Array.Clear(Came);
        WheelTurns = 0;
        // By now, code that uses this click has marked it.
        if (wantsBack)
            Keys.Tap(Keys.Back);
        wantsBack = false;
        Vector2 before = Position;
        while (Told.TryDequeue(out PointerEvent told))
        {
            Position = told.Place;
            int button = (int)told.Button;
            switch (told.Change)
            {
                case PointerChange.Press when !Down[button]:
                    Down[button] = Went[button] = true;
                    FindOver();
                    if (told.Button == PointerButton.Main)
                        BeginPress();
                    else if (told.Button == PointerButton.Second)
                        secondPressedAt = Position;
                    AnyPress.Note();
                    break;
                case PointerChange.Release when Down[button]:
                    Down[button] = false;
                    Came[button] = true;
                    if (told.Button == PointerButton.Main)
                        EndPress();
                    else if (told.Button == PointerButton.Second && Over is not TextInput
                        && Vector2.Distance(Position, secondPressedAt) <= DragBegins)
                        wantsBack = true;
                    break;
                case PointerChange.Wheel:
                    FindOver();
                    if (!TurnWheel(told.Turns) && !Over)
                        WheelTurns += told.Turns;
                    break;
                case PointerChange.Move:
                    FollowPress();
                    break;
            }
        }
        Movement = Position - before;
        FindOver();
    }

    private static void Reset()
    {
        Told.Clear();
        Array.Clear(Down);
        Position = Movement = toldPosition = Vector2.Zero;
        wantsBack = false;
        (rest, restHere, goingOn, hasCounted, isSecondPress) = (Pause.None, Pause.None, Pause.None, false, false);
        LastPress = clickedAt = double.NegativeInfinity;
        Over = null;
        Hovered = null;
        Layers = -1;
        Behind = null;
        Forget();
    }
}
