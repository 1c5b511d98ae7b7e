using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Lobby.Yard;

/// <summary>
/// Lets the player look around in a scene: dragging the ground or the keys for the map move the view, which glides there and slides along
/// its limits.
/// </summary>
public sealed class YardView(LobbySceneRoot place) : Component, IDragged
{
    private const float PerUnit = 0.01414f, KeySpeed = 7, Glide = 9, Far = 60;

    /// <summary>The area that reacts to dragging. It is low, so that units on it are hit first.</summary>
    private static readonly Extent Ground = new(new Vector3(-Far), new Vector3(Far, 1, Far));

    private Vector3 goal = place.View;

    /// <summary>Called when the player moves the view.</summary>
    public Action? Moved { get; init; }

    /// <param name="movement">The movement in units of the interface; the ground follows the pointer.</param>
    public void OnDrag(Vector2 movement)
    {
        SceneObject eye = place.sceneCam.Object;
        goal -= (Level(eye.Right) * movement.X + Level(eye.Forward) * movement.Y) * PerUnit;
        (Vector2 least, Vector2 most) = place.Reach;
        goal = goal with { X = Math.Clamp(goal.X, least.X, most.X), Z = Math.Clamp(goal.Z, least.Y, most.Y) };
        Moved?.Invoke();
    }

    protected override void OnCreated() => Object.Add(new HitBox { Box = Ground });

    protected override void OnUpdate()
    {
        Vector2 keys = new(Held(Key.D) - Held(Key.A), Held(Key.W) - Held(Key.S));
        if (keys != Vector2.Zero)
            OnDrag(-keys * KeySpeed * Clock.RealDelta / PerUnit);
        place.View = Vector3.Lerp(place.View, goal, Math.Min(1, Clock.RealDelta * Glide));
    }

    private static float Held(Key key) => Keys.IsDown(key) ? 1 : 0;

    private static Vector3 Level(Vector3 way) => Vector3.Normalize(way with { Y = 0 });
}
