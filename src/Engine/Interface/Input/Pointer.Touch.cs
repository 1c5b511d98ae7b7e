using System.Numerics;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Interface;

/// <summary>How presses, drags and clicks reach the components of what is touched.</summary>
public static partial class Pointer
{
    /// <summary>A press that moves farther than this is a drag, if anything there can be dragged.</summary>
    private const float DragBegins = 8;

    /// <summary>Seconds of real time in which a slow double click has ended.</summary>
    public const double DoubleClick = 0.5;

    /// <summary>Seconds in which a hand reaches another place.</summary>
    private const double Moment = 0.35;

    /// <summary>Seconds in which a player sees what a press would do now, and holds back one that was meant for something else.</summary>
    public const double Glance = 0.6;

    /// <summary>
    /// Seconds that a player needs to see what has come by itself, and in which whatever comes answers the last click. No rest takes longer
    /// than the first, whoever asks for it, and no press that is lost may begin another: the game would seem to hang.
    /// </summary>
    private const double Surprise = 1, Answer = 2;

    /// <summary>Seconds within which another press goes on with the last one. Whoever waits longer has seen what they press.</summary>
    public const double GoesOn = 0.7;

    /// <summary>A press within this distance of the last one may be the second of a double click.</summary>
    private const float SamePlace = 24;

    private static Vector2 pressedAt, draggedTo;
    private static Pause rest = Pause.None, restHere = Pause.None, goingOn = Pause.None;
    private static double clickedAt = double.NegativeInfinity, goesOnWithin;
    private static IDragged? dragged;
    private static bool dragChecked, clickCancelled, hasCounted, isSecondPress;

    /// <summary>The layers that can be touched, one bit each; 0 stops all input of the interface.</summary>
    public static int Layers { get; set; } = -1;

    /// <summary>Finds the thing in the world at a point where no widget lies. It is then told of presses like a widget.</summary>
    public static Func<Vector2, SceneObject?>? Behind { get; set; }

    /// <summary>The widget's object that the pointer is over; while something is held, only that can be it.</summary>
    public static SceneObject? Hovered { get; private set; }

    /// <summary>What the running press began on.</summary>
    public static SceneObject? Pressed { get; private set; }

    /// <summary>
    /// Whether the running or last press began where no widget lay, and while presses counted. One that began on a cover is not meant for
    /// what its end uncovers.
    /// </summary>
    public static bool BeganInWorld { get; private set; }

    /// <summary>The real time at which the last press began, whatever it was meant for.</summary>
    public static double LastPress { get; private set; } = double.NegativeInfinity;

    /// <summary>Whether the player has pressed no key since then.</summary>
    public static bool WasLast => LastPress > Keys.LastPress;

    /// <summary>Whether the running press has become a drag.</summary>
    public static bool IsDragging => dragged != null;

    /// <summary>
    /// Whether what runs now answers the second click of a double click. Whoever makes one means it once: a button that would undo the
    /// first click, or do the same for somebody else, leaves it alone.
    /// </summary>
    public static bool IsSecondClick { get; private set; }

    /// <summary>The object that the pointer carries; it never counts as what lies under the pointer.</summary>
    public static SceneObject? Carried { get; set; }

    /// <summary>What lies under the pointer, leaving out what it carries: a widget's object, or the thing in the world.</summary>
    public static SceneObject? Target => DrawOrder.Find(Position, Layers, Carried)?.Object ?? Behind?.Invoke(Position);

    /// <summary>Whether presses don't count at the moment where the pointer is.</summary>
    public static bool IsResting => rest.IsOn || IsRestingHere;

    private static bool IsRestingHere => IsPlaceResting && Vector2.Distance(Position, pressedAt) < SamePlace;

    private static bool IsPlaceResting =>
        restHere.IsOn || (goingOn.IsOn && Clock.RealTime - Clock.FrameLength - AnyPress.LastTime < goesOnWithin);

    /// <summary>The same for the keys that stand for presses. They have no place, so none counts where a page has just changed.</summary>
    public static bool AreKeysResting => rest.IsOn || IsPlaceResting;

    /// <summary>
    /// Lets no press count for a moment. What has just come, or has been uncovered, was not what the hand aimed at.
    /// </summary>
    public static void Rest(double seconds = Moment) => rest = Pause.Of(Math.Max(rest.Until - Clock.SeenTime, seconds));

    /// <summary>
    /// The same only where the pointer has pressed last, for pages that change under it: whoever knows them by heart presses elsewhere
    /// at once.
    /// </summary>
    public static void RestHere() => RestHere(DoubleClick);

    private static void RestHere(double seconds) => restHere = Pause.Of(Math.Max(restHere.Until - Clock.SeenTime, seconds));

    /// <summary>
    /// The same for up to a second as long as presses follow each other: they go on with something that has ended, such as a story, and
    /// whoever makes them has not seen yet what lies there now.
    /// </summary>
    public static void RestWhileGoingOn()
    {
        RestHere(Glance);
        (goingOn, goesOnWithin) = (Pause.Of(Surprise), GoesOn);
    }

    /// <summary>
    /// The same for what comes at once where something else was pressed, such as the next companion's keys. Whoever lets as long pass as a
    /// slow double click takes means them.
    /// </summary>
    public static void RestInSeries() => (goingOn, goesOnWithin) = (Pause.Of(Surprise), DoubleClick);

    /// <summary>
    /// The same for what covers the window, such as a message. One that nobody has called comes under a hand that is busy elsewhere, as
    /// in a battle, and takes longer to be seen.
    /// </summary>
    internal static void RestForCover()
    {
        Rest(Keys.HasNews || Clock.RealTime - clickedAt < Answer ? Moment : Surprise);
        RestHere();
    }

    /// <summary>The same for as long as possible, for what comes by itself however much was clicked before, such as a defeat.</summary>
    public static void RestForSurprise() => Rest(Surprise);

    /// <summary>Lets presses count again where the pointer is: they are meant for what has come, such as another story.</summary>
    public static void GoOn() => restHere = goingOn = Pause.None;

    /// <summary>Says that what covers the window next answers a click in the world.</summary>
    public static void ExpectCover() => clickedAt = Clock.RealTime;

    /// <summary>Keeps the running press from ending in a click.</summary>
    public static void CancelClick() => clickCancelled = true;

    /// <summary>Passes a click to an object that lies elsewhere or behind something: one from the keyboard, or through a lesson.</summary>
    public static void Click(SceneObject thing)
    {
        GoOn();
        clickedAt = Clock.RealTime;
        // It is the first click there, whatever the pointer did.
        (bool isSecond, IsSecondClick) = (IsSecondClick, false);
        Tell<IPressed>(thing, static component => component.OnPress(true));
        Tell<IPressed>(thing, static component => component.OnPress(false));
        Tell<IClicked>(thing, static component => component.OnClick());
        IsSecondClick = isSecond;
    }

    /// <summary>Marks the running or last press of the second button as used, so that it takes no step back.</summary>
    public static void UseSecondClick() => (secondPressedAt, wantsBack) = (new Vector2(float.NaN), false);

    private static void FindOver()
    {
        Over = DrawOrder.Find(Position, Layers, Carried);
        // While something is held, nothing else answers to the pointer.
        Hovered = Pressed && Over?.Object != Pressed ? null : Over?.Object;
    }

    private static void BeginPress()
    {
        // Whoever presses elsewhere, or after a wait, knows the page.
        if (!IsRestingHere)
            GoOn();
        bool counts = !IsResting;
        Pressed = counts ? Target : null;
        BeganInWorld = counts && !Over;
        isSecondPress = hasCounted && !isSecondPress && Clock.RealTime - LastPress < DoubleClick
            && Vector2.Distance(Position, pressedAt) < SamePlace;
        hasCounted = counts;
        LastPress = Clock.RealTime;
        pressedAt = draggedTo = Position;
        dragged = null;
        dragChecked = clickCancelled = false;
        // A press elsewhere takes the focus from a text field, so that a window which it opens gets Escape and Enter.
        if (counts && !isSecondPress)
            Keys.LeaveField(Pressed);
        Tell<IPressed>(Pressed, static component => component.OnPress(true));
    }

    private static void FollowPress()
    {
        if (!Pressed)
            return;
        if (!dragChecked && Vector2.Distance(Position, pressedAt) > DragBegins)
        {
            dragChecked = true;
            dragged = FindAbove(Pressed, static (IDragged component, Vector2 way) => component.TakesDrag(way), Position - pressedAt);
            if (dragged != null)
                Guard(dragged, static component => component.OnDragStart());
        }
        if (dragged is null)
            return;
        Vector2 movement = Position - draggedTo;
        draggedTo = Position;
        if (movement != Vector2.Zero)
            Guard(dragged, component => component.OnDrag(movement));
    }

    private static void EndPress()
    {
        FollowPress();
        SceneObject? pressed = Pressed;
        bool wasDrag = dragged != null;
        if (dragged != null)
            Guard(dragged, static component => component.OnDragEnd());
        Tell<IPressed>(pressed, static component => component.OnPress(false));
        if (pressed && !wasDrag && !clickCancelled && Target == pressed)
        {
            clickedAt = Clock.RealTime;
            IsSecondClick = isSecondPress;
            Tell<IClicked>(pressed, static component => component.OnClick());
            IsSecondClick = false;
        }
        Forget();
    }

    private static bool TurnWheel(float turns) =>
        FindAbove(Over?.Object, static (IWheeled component, float turns) => component.OnWheel(turns), turns) != null;

    private static void Forget()
    {
        Pressed = Carried = null;
        dragged = null;
    }

    private static void Tell<T>(SceneObject? thing, Action<T> call) where T : class
    {
        if (!thing)
            return;
        foreach (Component component in thing.Components.ToArray())
        {
            if (component is T listener && component.IsRunning)
                Guard(listener, call);
        }
    }

    /// <summary>The first component, from an object upwards, that answers yes.</summary>
    private static T? FindAbove<T, TArgument>(SceneObject? thing, Func<T, TArgument, bool> ask, TArgument argument) where T : class
    {
        for (SceneObject? part = thing; part != null; part = part.Parent)
        {
            foreach (Component component in part.Components.ToArray())
            {
                bool taken = false;
                if (component is T listener && component.IsRunning)
                    Guard(listener, found => taken = ask(found, argument));
                if (taken)
                    return component as T;
            }
        }
        return null;
    }

    /// <summary>Calls a component. Its error is written to the log and does not stop the others.</summary>
    private static void Guard<T>(T listener, Action<T> call) where T : class
    {
        if (listener is Component { IsAlive: false })
            return;
        try
        {
            call(listener);
        }
        catch (Exception error)
        {
            Log.Error($"{listener.GetType().Name} on '{(listener as Component)?.Name}' failed when it was touched", error);
        }
    }

    /// <summary>A time in which presses don't count.</summary>
    /// <remarks>
    /// Presses that arrive with a frame were made before it was seen, however long it took. Nor does the time run out in a stall, as before
    /// the first picture of a page.
    /// </remarks>
    private readonly record struct Pause(double Until, int Frame)
    {
        public static readonly Pause None = new(0, -1);

        public bool IsOn => Clock.SeenTime < Until || Clock.Frame <= Frame;

        public static Pause Of(double seconds) => new(Clock.SeenTime + Math.Min(seconds, Surprise), Clock.Frame + 1);
    }
}
