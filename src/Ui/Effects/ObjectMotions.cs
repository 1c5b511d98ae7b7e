namespace Vellmarch.Ui.Effects;

/// <summary>Makes its object grow and shrink around its first size.</summary>
public sealed class ScalingBump : Component
{
    private Vector3 scale;

    public float Speed { get; set; }

    public Vector3 XYZ { get; set; }

    protected override void OnStarted() => scale = Object.LocalScale;

    protected override void OnUpdate() => Object.LocalScale = scale + XYZ * MathF.Sin(Clock.FlowingTime * Speed);
}

/// <summary>Makes its object float around its first place.</summary>
[FixedName]
public sealed class SineWave : Component
{
    private Vector3 place;

    public float Speed { get; set; }

    public Vector3 XYZ { get; set; }

    protected override void OnStarted() => place = Object.LocalPosition;

    protected override void OnUpdate() => Object.LocalPosition = place + XYZ * MathF.Sin(Clock.FlowingTime * Speed);
}

/// <summary>Slides its object to the left, and back by the width of a tile, so that a row of tiles never ends.</summary>
[FixedName]
public sealed class ShiftTile : Component
{
    private const float Pace = -3, Tile = 9;

    private float start;

    protected override void OnStarted() => start = Object.LocalPosition.X;

    protected override void OnUpdate() => Object.LocalPosition = Object.LocalPosition with { X = start + Clock.FlowingTime * Pace % Tile };
}

/// <summary>Turns its object by chance whenever it is shown, so that copies do not look alike. In degrees.</summary>
[FixedName]
public sealed class RandomRotation : Component
{
    public float rotationMaxX { get; set; }

    public float rotationMaxY { get; set; } = 360;

    public float rotationMaxZ { get; set; }

    protected override void OnEnabled() =>
        Object.LocalRotation *= Angles.FromDegrees(new Vector3(Chance(rotationMaxX), Chance(rotationMaxY), Chance(rotationMaxZ)));

    private static float Chance(float most) => (Random.Shared.NextSingle() * 2 - 1) * most;
}

/// <summary>Shakes its object: with full force for three quarters of the time, then fading.</summary>
public sealed class RandomShake : Component
{
    private Vector3 home;
    private float passed = float.PositiveInfinity;

    public float duration { get; set; } = 0.5f;

    public float magnitude { get; set; } = 0.1f;

    public float delay { get; set; }

    /// <summary>Begins a shake with the next frame.</summary>
    public bool test { get; set; }

    public void PlayShake()
    {
        // A shake that begins during another one must not take the shaken place for the object's own.
        Settle();
        (home, passed) = (Object.LocalPosition, -delay);
    }

    protected override void OnUpdate()
    {
        if (test)
        {
            test = false;
            PlayShake();
        }
        if (passed >= duration)
            return;
        passed += Clock.Delta;
        if (passed >= duration)
        {
            Object.LocalPosition = home;
            return;
        }
        if (passed <= 0)
            return;
        float force = magnitude * Math.Clamp(4 - passed / duration * 4, 0, 1);
        Object.LocalPosition = home + new Vector3(Chance() * force, Chance() * force, 0);
    }

    protected override void OnDisabled() => Settle();

    private void Settle()
    {
        if (passed < duration)
            Object.LocalPosition = home;
        passed = float.PositiveInfinity;
    }

    private static float Chance() => Random.Shared.NextSingle() * 2 - 1;
}
