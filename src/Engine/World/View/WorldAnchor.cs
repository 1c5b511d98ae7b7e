using System.Numerics;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Engine.World;

/// <summary>
/// Keeps a widget over a place in the world as a camera sees it. It is moved when everything else in the frame has come to
/// rest, so it never trails behind.
/// </summary>
public sealed class WorldAnchor : Component
{
    /// <summary>The place of the target, or the last one of a target that is gone.</summary>
    private Vector3 from;

    /// <summary>The object that the widget stays over; without one <see cref="Place"/> counts from the origin of the world.</summary>
    public SceneObject? Target { get; set; }

    /// <summary>In the world, from the target's place.</summary>
    public Vector3 Place { get; set; }

    /// <summary>In the interface, from where the place appears.</summary>
    public Vector2 Aside { get; set; }

    /// <summary>How much room it needs around its place, so that it never hangs over the edge of the window.</summary>
    public Box Room { get; set; }

    /// <summary>Null takes the first camera that draws into the window.</summary>
    public Camera? Camera { get; set; }

    /// <summary>Whether the place lies before the camera right now.</summary>
    public bool IsAhead { get; private set; }

    /// <summary>Where a place in the world appears in the interface.</summary>
    public static Vector2 ToInterface(Camera camera, Vector3 place)
    {
        Vector3 pixel = camera.ToScreen(place);
        return Screen.ToUnits(new Vector2(pixel.X, pixel.Y));
    }

    /// <summary>The nearest place in the interface with this much room around it.</summary>
    public static Vector2 KeepInWindow(Vector2 place, Box room)
    {
        Box window = Screen.Visible;
        return Vector2.Max(
            new Vector2(window.Left - room.Left, window.Bottom - room.Bottom),
            Vector2.Min(place, new Vector2(window.Right - room.Right, window.Top - room.Top)));
    }

    internal static void FollowAll()
    {
        foreach (WorldAnchor anchor in Shown<WorldAnchor>.All)
            anchor.Follow();
    }

    protected override void OnEnabled()
    {
        Shown<WorldAnchor>.Set(this, true);
        Follow();
    }

    protected override void OnDisabled() => Shown<WorldAnchor>.Set(this, false);

    private void Follow()
    {
        if ((Camera ?? Camera.All.FirstOrDefault(static camera => camera.Target is null)) is not { } camera || !camera)
            return;
        if (Target)
            from = Target.Position;
        Vector3 place = from + Place;
        IsAhead = camera.ToScreen(place).Z > 0;
        if (!IsAhead)
            return;
        Vector2 seen = ToInterface(camera, place) + Aside;
        if (Room != default)
            seen = KeepInWindow(seen, Room);
        Object.Position = new Vector3(seen, Object.Position.Z);
    }
}
