using System.Numerics;

namespace Vellmarch.Engine.Interface;

/// <summary>Lets an object glide to a place and slow down on the way, whatever the speed of the game.</summary>
public sealed class Spring : Component
{
    public Vector2 Target { get; set; }

    /// <summary>How fast it comes near: in a second the way left shrinks by this many powers of e.</summary>
    public float Strength { get; set; } = 10;

    /// <summary>Called once when the target is reached.</summary>
    public Action? Finished { get; set; }

    /// <summary>Sends an object to a place, counted from the one above it; a spring that is at work there changes its target.</summary>
    public static Spring Begin(SceneObject thing, Vector2 target, float strength = 10, Action? finished = null)
    {
        Spring spring = thing.GetOrAdd<Spring>();
        (spring.Target, spring.Strength, spring.Finished) = (target, strength, finished);
        spring.Enabled = true;
        return spring;
    }

    protected override void OnUpdate()
    {
        Vector2 place = new(Object.LocalPosition.X, Object.LocalPosition.Y), way = Target - place;
        Vector2 step = way * (1 - MathF.Exp(-Strength * Clock.RealDelta));
        bool arrives = (way - step).LengthSquared() < 0.01f;
        Move(arrives ? way : step);
        if (!arrives)
            return;
        Enabled = false;
        Finished?.Invoke();
    }

    /// <summary>A list is moved behind its frame, anything else as it is.</summary>
    private void Move(Vector2 by)
    {
        if (Object.Get<ScrollView>() is { } list)
            list.MoveRelative(by);
        else
            Object.LocalPosition += new Vector3(by, 0);
    }
}
