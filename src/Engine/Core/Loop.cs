using System.Collections.Concurrent;

namespace Vellmarch.Engine;

/// <summary>The moments of a frame to which other parts of the engine add their work.</summary>
public enum FramePhase
{
    /// <summary>Pointer and keys are read and passed to widgets and the game.</summary>
    Input,

    /// <summary>After all late updates, right before the frame is drawn.</summary>
    Settle,
}

/// <summary>
/// Runs the program frame by frame. A window calls <see cref="Step"/> with the time that passed; a test calls it with any time
/// it likes.
/// </summary>
public static class Loop
{
    private static readonly Dictionary<FramePhase, List<Action>> Work = [];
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

    /// <summary>Adds the frame work of a part of the engine; it stays until the program ends.</summary>
    public static void Add(FramePhase phase, Action work)
    {
        if (!Work.TryGetValue(phase, out List<Action>? list))
            Work[phase] = list = [];
        list.Add(work);
    }

    /// <summary>Runs something at the start of the next frame; for answers that arrive on other threads.</summary>
    public static void Post(Action action) => Posted.Enqueue(action);

    /// <summary>Adds a call by which a part of the engine forgets its state when everything starts afresh.</summary>
    public static void AddReset(Action forget) => Resets.Add(forget);

    public static void Step(float seconds)
    {
        Clock.Advance(seconds);
        RunPosted();
        Scenes.SwitchIfAsked();
        Run(FramePhase.Input);
        StartAll();
        Updates.Run(FrameStep.Update);
        Routines.Resume(endOfFrame: false);
        Tween.AdvanceAll();
        // Components that were shown meanwhile are started before they are animated.
        StartAll();
        Animations.Run(FrameStep.Animate);
        StartAll();
        LateUpdates.Run(FrameStep.LateUpdate);
        Run(FramePhase.Settle);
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
        QuitAsked = false;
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

    private static void Run(FramePhase phase)
    {
        if (!Work.TryGetValue(phase, out List<Action>? list))
            return;
        string what = phase == FramePhase.Input ? "Reading pointer and keys failed" : "Settling the frame failed";
        foreach (Action work in list)
            Guarded.Call(what, work);
    }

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
