using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Vellmarch.Engine;

/// <summary>
/// What makes an object do something. The engine calls, in this order: <see cref="OnCreated"/> once, when the object is
/// first shown; <see cref="OnEnabled"/> each time it is shown; <see cref="OnStarted"/> once, before its first frame;
/// <see cref="OnUpdate"/>, <see cref="OnAnimate"/> and <see cref="OnLateUpdate"/> each frame while it is shown;
/// <see cref="OnDisabled"/> each time it is hidden; <see cref="OnDestroyed"/> at the end, if it was ever created.
/// </summary>
/// <remarks>
/// A component made with <c>new</c> brings an object of its own, so that a page can be written as one tree of
/// initialisers; <see cref="SceneObject.Add{T}()"/> puts one on an object that is there already.
/// </remarks>
public abstract class Component : EngineObject
{
    private const int MostFailures = 60;

    [ThreadStatic] private static SceneObject? adopting;
    [ThreadStatic] private static Type? adopted;

    private bool enabled = true;
    private bool created, awake, started;

    /// <summary>For each call of a frame, how often it has failed in a row; null while none has.</summary>
    private int[]? failures;

    protected Component()
    {
        if (adopting != null && adopted == GetType())
        {
            Object = adopting;
            adopting = null;
        }
        else
        {
            Object = new SceneObject(GetType().Name);
        }
        Object.AddSilently(this);
    }

    /// <summary>The object that it sits on.</summary>
    public SceneObject Object { get; private set; }

    public string Name
    {
        get => Object.Name;
        set => Object.Name = value;
    }

    /// <summary>Which cameras see its object.</summary>
    public int Layer
    {
        get => Object.Layer;
        set => Object.Layer = value;
    }

    public SceneObject? Parent
    {
        get => Object.Parent;
        set => Object.Parent = value;
    }

    /// <summary>What lies below its object.</summary>
    public ChildList Children => new(Object);

    /// <summary>The components of its object, itself among them.</summary>
    public PartList Parts => new(Object);

    /// <summary>Whether the component is switched on. Its routines go on while it is off.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            OnSwitched();
            if (value && Object.ActiveInScene)
                Wake();
            else if (!value)
                Rest();
        }
    }

    /// <summary>Whether the component is switched on and its object is shown.</summary>
    public bool IsRunning => awake && IsAlive;

    /// <summary>Called when <see cref="Enabled"/> has changed, whether or not the object is shown.</summary>
    private protected virtual void OnSwitched()
    {
    }

    /// <summary>Called before <see cref="OnEnabled"/>, for what every kind of component does then.</summary>
    private protected virtual void BeforeEnabled()
    {
    }

    protected virtual void OnCreated()
    {
    }

    protected virtual void OnEnabled()
    {
    }

    protected virtual void OnStarted()
    {
    }

    protected virtual void OnUpdate()
    {
    }

    /// <summary>Called after all updates and before the first late update, for clips and sparks.</summary>
    protected virtual void OnAnimate()
    {
    }

    protected virtual void OnLateUpdate()
    {
    }

    protected virtual void OnDisabled()
    {
    }

    protected virtual void OnDestroyed()
    {
    }

    /// <summary>Destroys the whole object that it sits on.</summary>
    public void Destroy() => Object.Destroy();

    /// <summary>Removes only this component from its object, inside the call.</summary>
    public void Remove()
    {
        if (!IsAlive)
            return;
        IsAlive = false;
        Tear();
        Object.Forget(this);
    }

    // ---- Routines

    /// <summary>Runs a routine up to its first wait, and on from there with the frames. It ends when the object is hidden.</summary>
    public Routine StartRoutine(IEnumerator steps) => Loop.Routines.Start(this, null, steps);

    /// <summary>Runs a routine after stopping a running one of that name.</summary>
    public Routine StartRoutine(string name, IEnumerator steps)
    {
        StopRoutine(name);
        return Loop.Routines.Start(this, name, steps);
    }

    /// <summary>Runs a routine unless one of that name is running, so that a second press does nothing.</summary>
    public void StartOnce(string name, IEnumerator steps)
    {
        if (!Loop.Routines.IsRunning(this, name))
            Loop.Routines.Start(this, name, steps);
    }

    public void StopRoutine(string name) => Loop.Routines.Stop(this, name);

    // ---- Called by the object and the loop

    internal static T MakeOn<T>(SceneObject target) where T : Component, new()
    {
        adopting = target;
        adopted = typeof(T);
        try
        {
            return new T();
        }
        finally
        {
            adopting = null;
        }
    }

    internal void MoveTo(SceneObject target)
    {
        if (created || Object.Components.Count > 1 || Object.Children.Count > 0)
            throw new InvalidOperationException($"{GetType().Name} '{Name}' already has a life of its own.");
        Object.Forget(this);
        Object = target;
        target.AddSilently(this);
    }

    internal void Create()
    {
        if (created || !IsAlive)
            return;
        created = true;
        Guard(OnCreated, "created");
    }

    internal void Wake()
    {
        if (awake || !enabled || !IsAlive)
            return;
        Create();
        awake = true;
        Loop.Join(this);
        BeforeEnabled();
        Guard(OnEnabled, "enabled");
    }

    /// <summary>Called when the object is hidden: ends the routines and the calls of each frame.</summary>
    internal void Sleep()
    {
        Loop.Routines.StopAll(this);
        Rest();
    }

    internal void Start()
    {
        if (started || !awake || !IsAlive)
            return;
        started = true;
        Guard(OnStarted, "started");
    }

    /// <summary>Makes one of the calls of each frame. Passing the method itself would allocate memory every time.</summary>
    internal void Take(FrameStep step)
    {
        if (!awake || !IsAlive)
            return;
        try
        {
            if (step == FrameStep.Update)
                OnUpdate();
            else if (step == FrameStep.Animate)
                OnAnimate();
            else
                OnLateUpdate();
            failures?[(int)step] = 0;
        }
        catch (Exception error)
        {
            // A component may fail for a moment while something is still missing, so it is called again.
            failures ??= new int[Enum.GetValues<FrameStep>().Length];
            if (failures[(int)step]++ == 0)
                Log.Error($"{GetType().Name} on '{Name}' failed", error);
            if (failures[(int)step] < MostFailures)
                return;
            Log.Error($"{GetType().Name} on '{Name}' fails again and again and is switched off.");
            Enabled = false;
        }
    }

    internal void Tear()
    {
        IsAlive = false;
        Sleep();
        if (!created)
            return;
        created = false;
        Guard(OnDestroyed, "destroyed");
    }

    internal bool HasStarted => started;

    private void Rest()
    {
        if (!awake)
            return;
        awake = false;
        Loop.Leave(this);
        Guard(OnDisabled, "disabled");
    }

    [SuppressMessage("Design", "CA1031", Justification = "An error in one component must not reach the others.")]
    private void Guard(Action callback, string when)
    {
        try
        {
            callback();
        }
        catch (Exception error)
        {
            Log.Error($"{GetType().Name} on '{Name}' failed when {when}", error);
        }
    }
}
