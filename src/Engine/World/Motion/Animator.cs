namespace Vellmarch.Engine.World;

/// <summary>A clip on one animator: how fast it runs there, and where it is.</summary>
public sealed class ClipState(string name, Clip clip)
{
    public string Name => name;

    public Clip Clip => clip;

    public float Speed { get; set; } = 1;

    /// <summary>Seconds from the start of the clip.</summary>
    public float Time { get; set; }

    /// <summary>The time as a part of the clip, from 0 to 1.</summary>
    public float Part
    {
        get => clip.Length > 0 ? Time / clip.Length : 0;
        set => Time = value * clip.Length;
    }

    public bool Loops { get; set; } = clip.Loops;

    public bool Ended => !Loops && Time >= clip.Length;

    internal int[]? Joints { get; set; }
}

/// <summary>
/// Plays clips by name. Its clips run and raise their events whether or not they are seen; a <see cref="Rig"/> on the
/// same object takes on the posture.
/// </summary>
public sealed class Animator : Component
{
    private readonly Dictionary<string, ClipState> clips = [];
    private Pose? before, current;
    private float fade, fadeLength;
    private int frame = -1;

    /// <summary>Called for each event of the clips. It needs no listeners.</summary>
    public event Action<string>? Heard;

    /// <summary>The clip that begins by itself when the object is first shown; null for none.</summary>
    public string? StartClip { get; set; }

    /// <summary>The clip that is running or has ended last.</summary>
    public ClipState? State { get; private set; }

    public bool IsPlaying { get; private set; }

    /// <summary>The face that the clip pulls right now; empty for the usual one.</summary>
    public string Mood => State?.Clip.MoodAt(State.Time) ?? "";

    /// <summary>The clip under a name, or null.</summary>
    public ClipState? this[string name] => clips.GetValueOrDefault(name);

    public IEnumerable<string> Names => clips.Keys;

    public bool Has(string name) => clips.ContainsKey(name);

    public bool Plays(string name) => IsPlaying && State!.Name == name;

    /// <summary>Puts a clip under a name, in the place of an earlier one.</summary>
    public void Add(string name, Clip clip)
    {
        bool running = Plays(name);
        clips[name] = new ClipState(name, clip);
        if (running)
            Play(name);
    }

    /// <summary>Starts a clip at once; a name that it lacks changes nothing.</summary>
    public void Play(string name) => Play(name, 0);

    /// <summary>Starts a clip, gliding there from the posture of now. A loop that runs already just goes on.</summary>
    public void Play(string name, float fadeSeconds)
    {
        if (!clips.TryGetValue(name, out ClipState? next) || (Plays(name) && next.Loops))
            return;
        if (fadeSeconds > 0 && State != null && current != null)
        {
            before ??= new Pose(current.Count);
            before.CopyFrom(current);
            fadeLength = fadeSeconds;
        }
        else
        {
            fadeLength = 0;
        }
        fade = 0;
        State = next;
        State.Time = 0;
        IsPlaying = true;
        Changed();
    }

    /// <summary>Shows a moment of a clip without playing it.</summary>
    public void ShowStill(string name, float time = 0)
    {
        Play(name);
        if (State?.Name != name)
            return;
        State.Time = time;
        IsPlaying = false;
        Changed();
    }

    /// <summary>Stops the clip and keeps the present posture.</summary>
    public void Stop() => IsPlaying = false;

    protected override void OnEnabled()
    {
        if (State is null && StartClip != null)
            Play(StartClip);
    }

    protected override void OnAnimate()
    {
        Advance();
        Object.Get<Rig>()?.Follow();
    }

    /// <summary>Moves on by this frame's time, once a frame however often it is called.</summary>
    internal void Advance()
    {
        if (frame == Clock.Frame)
            return;
        frame = Clock.Frame;
        fade += Clock.Delta;
        if (IsPlaying)
            Move(State!, Clock.Delta * State!.Speed);
    }

    /// <summary>Sets a posture to that of now.</summary>
    internal void Apply(Skeleton skeleton, Pose pose)
    {
        if (State is null)
            return;
        if (current is null || current.Count != pose.Count)
        {
            current = new Pose(pose.Count);
            fadeLength = 0;
        }
        State.Joints ??= State.Clip.JointsOn(skeleton);
        State.Clip.Apply(State.Time, State.Joints, current);
        if (fade < fadeLength)
        {
            float part = fade / fadeLength;
            current.Blend(before!, current, part * part * (3 - 2 * part));
        }
        pose.CopyFrom(current);
    }

    /// <summary>Sets a posture to that of some seconds ago, if the running clip had begun by then.</summary>
    internal bool ApplyAgo(float seconds, Skeleton skeleton, Pose pose)
    {
        if (State is null || fade < fadeLength || State.Time < seconds * State.Speed)
            return false;
        State.Joints ??= State.Clip.JointsOn(skeleton);
        State.Clip.Apply(State.Time - seconds * State.Speed, State.Joints, pose);
        return true;
    }

    /// <summary>Called when the skeleton has been replaced, so that its joints are found again.</summary>
    internal void Rigged()
    {
        foreach (ClipState state in clips.Values)
            state.Joints = null;
        current = null;
        fadeLength = 0;
    }

    private void Changed() => Object.Get<Rig>()?.Refresh();

    private void Move(ClipState state, float seconds)
    {
        float length = state.Clip.Length, from = state.Time, to = from + seconds;
        if (!state.Loops || length <= 0)
        {
            state.Time = Math.Clamp(to, 0, length);
            IsPlaying = to < length;
            Tell(state, from, IsPlaying ? to : float.PositiveInfinity);
            return;
        }
        state.Time = to % length;
        if (state.Time < 0)
            state.Time += length;
        for (; to >= length && State == state && seconds > 0; to -= length, from = 0)
            Tell(state, from, float.PositiveInfinity);
        Tell(state, from, to);
    }

    /// <summary>Raises the events in a stretch of time. If a listener starts another clip, the rest is left out.</summary>
    private void Tell(ClipState state, float from, float to)
    {
        foreach (ClipMark mark in state.Clip.Events)
        {
            if (mark.Time >= from && mark.Time < to && State == state)
                Heard?.Invoke(mark.Name);
        }
    }
}
