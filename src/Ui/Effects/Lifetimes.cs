namespace Vellmarch.Ui.Effects;

/// <summary>Destroys its object some seconds after it was shown.</summary>
public sealed class SelfDestruct : Component
{
    private double shownAt;

    public float selfdestruct_in { get; set; } = 4;

    /// <summary>Whether to hide the object instead, so that it can be shown again.</summary>
    public bool JustDisable { get; set; }

    /// <summary>Whether to count real time, whatever the speed of the game.</summary>
    public bool useUnscaleTime { get; set; }

    private double Now => useUnscaleTime ? Clock.RealTime : Clock.Time;

    protected override void OnEnabled() => shownAt = Now;

    protected override void OnUpdate()
    {
        if (Now - shownAt < selfdestruct_in)
            return;
        if (JustDisable)
            Object.Hide();
        else
            Object.Destroy();
    }
}

/// <summary>Destroys its object some seconds after its first frame.</summary>
public sealed class DestroyThisTimed : Component
{
    public float destroyTime { get; set; } = 5;

    protected override void OnStarted() => Object.Destroy(destroyTime);
}

/// <summary>Hides its object after a while, and shows another one instead.</summary>
[FixedName]
public sealed class ActiveTimer : Component
{
    private float passed;

    public float Time { get; set; }

    /// <summary>The object that is shown then.</summary>
    public SceneObject? GO { get; set; }

    protected override void OnEnabled() => passed = 0;

    protected override void OnUpdate()
    {
        passed += Clock.Delta;
        if (passed <= Time)
            return;
        passed = 0;
        Object.Hide();
        GO?.Show();
    }
}

/// <summary>Destroys its object if another one has this component already.</summary>
public sealed class FXUniqueObject : Component
{
    private static FXUniqueObject? first;

    protected override void OnCreated()
    {
        if (first && first != this)
            Object.Destroy();
        else
            first = this;
    }
}
