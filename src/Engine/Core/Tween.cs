using System.Numerics;

namespace Vellmarch.Engine;

/// <summary>
/// Moves a value to another over time. A new tween of the same value of the same thing takes the old one's place; tweens of
/// something that is destroyed end quietly.
/// </summary>
public sealed class Tween : IOperation
{
    private static readonly Dictionary<(object, string), Tween> Current = [];
    private static readonly List<Tween> All = [];

    private readonly object target;
    private readonly string property;
    private readonly float seconds;
    private readonly Action<float> apply;
    private float passed;
    private Action? completed;

    private Tween(object target, string property, float seconds, Action<float> apply)
    {
        this.target = target;
        this.property = property;
        this.seconds = seconds;
        this.apply = apply;
    }

    public bool IsDone { get; private set; }

    /// <summary>Calls a setter with the eased progress, from 0 to 1.</summary>
    /// <param name="property">Names the value, so that the next tween of it replaces this one.</param>
    public static Tween Run(object target, string property, float seconds, Action<float> apply)
    {
        Tween tween = new(target, property, seconds, apply);
        if (Current.TryGetValue((target, property), out Tween? old))
            old.Stop();
        Current[(target, property)] = tween;
        All.Add(tween);
        return tween;
    }

    public static Tween Value(object target, string property, float from, float to, float seconds, Action<float> set) =>
        Run(target, property, seconds, part => set(from + (to - from) * part));

    public static Tween Value(object target, string property, Vector2 from, Vector2 to, float seconds, Action<Vector2> set) =>
        Run(target, property, seconds, part => set(from + (to - from) * part));

    public static Tween Value(object target, string property, Vector3 from, Vector3 to, float seconds, Action<Vector3> set) =>
        Run(target, property, seconds, part => set(from + (to - from) * part));

    public static Tween Value(object target, string property, Color from, Color to, float seconds, Action<Color> set) =>
        Run(target, property, seconds, part => set(Color.Lerp(from, to, part)));

    /// <summary>Calls something after a while, unless the thing is destroyed before.</summary>
    public static Tween After(object target, string property, float seconds, Action action) =>
        Run(target, property, seconds, static _ => { }).Then(action);

    public Ease Ease { get; set; } = Ease.Linear;

    public float Delay { get; set; }

    /// <summary>Follows real time, whatever the speed of the game.</summary>
    public bool InRealTime { get; set; }

    /// <summary>Begins again at its end, until it is stopped or replaced.</summary>
    public bool Loops { get; set; }

    /// <summary>Goes back the same way at its end; with <see cref="Loops"/> to and fro.</summary>
    public bool Returns { get; set; }

    public Tween With(Ease ease, float delay = 0)
    {
        Ease = ease;
        Delay = delay;
        return this;
    }

    /// <summary>Calls something when the way is done; not when the tween is stopped or replaced.</summary>
    public Tween Then(Action action)
    {
        completed += action;
        return this;
    }

    /// <summary>Stops the tween and leaves the value where it is now.</summary>
    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        if (Current.GetValueOrDefault((target, property)) == this)
            Current.Remove((target, property));
    }

    /// <summary>Stops the tweens of a thing: of one value, or all.</summary>
    public static void Stop(object target, string? property = null)
    {
        foreach (Tween tween in All)
        {
            if (!tween.IsDone && ReferenceEquals(tween.target, target) && (property is null || property == tween.property))
                tween.Stop();
        }
    }

    internal static void AdvanceAll()
    {
        // Tweens that begin meanwhile take their first step with the next frame.
        int count = All.Count;
        for (int i = 0; i < count; i++)
        {
            Tween tween = All[i];
            try
            {
                tween.Advance();
            }
            catch (Exception error)
            {
                Log.Error($"The tween of '{tween.property}' failed and has ended", error);
                tween.Stop();
            }
        }
        All.RemoveAll(static tween => tween.IsDone);
    }

    internal static void Reset()
    {
        Current.Clear();
        All.Clear();
    }

    private void Advance()
    {
        if (!IsDone && target is EngineObject { IsAlive: false })
            Stop();
        if (IsDone)
            return;
        passed += InRealTime ? Clock.RealDelta : Clock.Delta;
        if (passed < Delay)
            return;
        float whole = Returns ? seconds * 2 : seconds, now = passed - Delay;
        if (Loops && whole > 0)
            now %= whole;
        bool ended = !Loops && now >= whole;
        float part = ended ? (Returns ? 0 : 1) : Returns && now > seconds ? 2 - now / seconds : now / seconds;
        Apply(part);
        if (ended)
            Complete();
    }

    private void Apply(float part) => apply(part is 0 or 1 ? part : Ease.At(part));

    private void Complete()
    {
        Stop();
        completed?.Invoke();
    }
}
