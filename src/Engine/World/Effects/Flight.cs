using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>
/// Carries its object to a goal, which may move on meanwhile: arrows, and spells that follow their target. Its front points along
/// the way.
/// </summary>
public sealed class Flight : Component, IOperation
{
    private Vector3 start;
    private float passed;

    /// <summary>The object that it flies to; without one <see cref="Goal"/> counts.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>A place in the world, or from the target's place.</summary>
    public Vector3 Goal { get; set; }

    public float Seconds { get; set; } = 0.5f;

    /// <summary>How far the way bends upwards in its middle, as a part of its length.</summary>
    public float Arc { get; set; } = 0.1f;

    /// <summary>How far it bends to the side, as a part of its length.</summary>
    public float Aside { get; set; }

    public Ease Ease { get; set; } = Ease.Linear;

    public bool IsDone { get; private set; }

    /// <summary>Called when it arrives.</summary>
    public event Action? Arrived;

    protected override void OnStarted() => start = Object.Position;

    protected override void OnAnimate()
    {
        if (IsDone)
            return;
        passed += Clock.Delta;
        float part = Seconds > 0 ? Math.Clamp(passed / Seconds, 0, 1) : 1;
        Object.Position = At(Ease.At(part));
        Vector3 ahead = At(Ease.At(part) + 0.02f) - At(Ease.At(part) - 0.02f);
        if (ahead != Vector3.Zero)
            Object.Rotation = Angles.Facing(ahead);
        if (part < 1)
            return;
        IsDone = true;
        Arrived?.Invoke();
    }

    private Vector3 At(float part)
    {
        Vector3 goal = Target ? Target.Position + Goal : Goal, way = goal - start;
        Vector3 side = Vector3.Cross(Vector3.UnitY, way);
        float bend = 4 * part * (1 - part);
        return start + way * part + Vector3.UnitY * (Arc * way.Length() * bend) + side * (Aside * bend);
    }
}
