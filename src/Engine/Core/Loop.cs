using System.Collections.Concurrent;
using Vellmarch.Engine.Audio;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;

namespace Vellmarch.Engine;

/// <summary>
/// Runs the program frame by frame. A window calls <see cref="Step"/> with the time that passed; a test calls it with any time
/// it likes.
/// </summary>
public static class Loop
{
    private static readonly List<Action> Resets = [];
    private static readonly List<Component> Starting = [];
    private static readonly FrameList Updates = new(), Animations = new(), LateUpdates = new();
    private static readonly List<SceneObject> Doomed = [];
    private static readonly ConcurrentQueue<Action> Posted = new();

    internal static RoutineRunner Routines { get; } = new();

    /// <summary>Draws a frame; null without a window.</summary>
    public static Action? Draw { get; set; }

    /// <summary>Whether the program has been asked to end.</summary>
    public static bool QuitAsked { get; private set; }

    public static void Quit() => QuitAsked = true;

    /// <summary>What happens when the window is closed: the program ends, unless somebody has work to save and asks first.</summary>
    public static Action Closing { get; set; } = Quit;

    /// <summary>Runs something at the start of the next frame; for answers that arrive on other threads.</summary>
    public static void Post(Action action) => Posted.Enqueue(action);

    /// <summary>Adds a call by which a part of the engine forgets its state when everything starts afresh.</summary>
    public static void AddReset(Action forget) => Resets.Add(forget);

    public static void Step(float seconds)
    {
        Clock.Advance(seconds);
        RunPosted();
        Scenes.SwitchIfAsked();
        // The pointer comes first: a player who clicks into a field and types at once means that field.
        Guarded.Call("Reading the pointer failed", Pointer.Advance);
        Guarded.Call("Reading the keys failed", Keys.Advance);
        StartAll();
        Updates.Run(FrameStep.Update);
        Routines.Resume(endOfFrame: false);
        Tween.AdvanceAll();
        // Components that were shown meanwhile are started before they are animated.
        StartAll();
        Animations.Run(FrameStep.Animate);
        StartAll();
        LateUpdates.Run(FrameStep.LateUpdate);
        Guarded.Call("Layouts could not be settled", Layouts.Settle);
        Guarded.Call("Widgets could not follow the world", WorldAnchor.FollowAll);
        Guarded.Call("The focus of the keys could not be found", KeyFocus.Follow);
        Guarded.Call("Sounds could not go on", Listener.Advance);
        Draw?.Invoke();
        Routines.Resume(endOfFrame: true);
        DestroyDoomed();
    }

    /// <summary>Ends everything and starts afresh; for tests that follow each other in one process.</summary>
    public static void Reset()
    {
        Routines.Clear();
        Scenes.Reset();
        DestroyDoomed();
        Starting.Clear();
        Posted.Clear();
        Tween.Reset();
        Clock.Reset();
        Host.Reset();
        Resets.ForEach(static forget => forget());
        (QuitAsked, Closing) = (false, Quit);
    }

    internal static void Join(Component component)
    {
        if (!component.HasStarted)
            Starting.Add(component);
        if (FrameList.Overrides(component, "OnUpdate"))
            Updates.Add(component);
        if (FrameList.Overrides(component, "OnAnimate"))
            Animations.Add(component);
        if (FrameList.Overrides(component, "OnLateUpdate"))
            LateUpdates.Add(component);
    }

    internal static void Leave(Component component)
    {
        Updates.Remove(component);
        Animations.Remove(component);
        LateUpdates.Remove(component);
    }

    internal static void DestroyLater(SceneObject thing) => Doomed.Add(thing);

    private static void RunPosted()
    {
        for (int count = Posted.Count; count > 0 && Posted.TryDequeue(out Action? action); count--)
            Guarded.Call("An answer from another thread could not be handled", action);
    }

    private static void StartAll()
    {
        for (int i = 0; i < Starting.Count; i++)
            Starting[i].Start();
        Starting.Clear();
    }

    private static void DestroyDoomed()
    {
        for (int i = 0; i < Doomed.Count; i++)
            Doomed[i].Tear();
        Doomed.Clear();
    }
}
