using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.World;

/// <summary>
/// Looks along +z of its object. Cameras that are switched on draw one after the other, into the window or into a texture that
/// a page shows.
/// </summary>
public sealed class Camera : Component
{
    private static readonly List<Camera> Running = [];

    private int order;

    /// <summary>All cameras that are switched on, in the order in which they draw.</summary>
    public static IReadOnlyList<Camera> All => Running;

    /// <summary>Those whose pictures can be seen: only those that draw for pages while a page hides the world.</summary>
    internal static IEnumerable<Camera> Seen => Running.Where(static camera => camera.Target != null || !Composition.HidesWorld);

    /// <summary>Height of the picture in degrees. Small angles give the calm look of a toy landscape.</summary>
    public float Angle { get; set; } = 15;

    /// <summary>Half the height of what it sees, in units of the world, for an <see cref="Angle"/> of 0.</summary>
    public float HalfHeight { get; set; } = 1;

    /// <summary>Width by height of what it sees; null follows the window or its texture.</summary>
    public float? Aspect { get; set; }

    /// <summary>What it draws into; null is the window.</summary>
    public Texture? Target { get; set; }

    /// <summary>One bit for each layer that it sees.</summary>
    public int Layers { get; set; } = -1;

    /// <summary>Cameras of a lower order draw first.</summary>
    public int Order
    {
        get => order;
        set
        {
            order = value;
            if (Running.Remove(this))
                Join();
        }
    }

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 300;

    public Light Light { get; set; } = Light.Day;

    /// <summary>What lies behind everything: null for the sky of the light, a clear colour for nothing at all.</summary>
    public Color? Background { get; set; }

    /// <summary>Whether units only stand and breathe in front of it. Machines without a graphics card may draw that less often.</summary>
    public bool IsCalm { get; init; }

    /// <summary>The lens with its present place and settings.</summary>
    public Lens Lens => new(Object.Position, Object.Rotation, Angle, HalfHeight, Aspect ?? Size.X / Size.Y, Near, Far);

    /// <summary>Size in pixels of what it draws into.</summary>
    public Vector2 Size => Target is null ? new Vector2(Screen.PixelWidth, Screen.PixelHeight) : new Vector2(Target.Width, Target.Height);

    /// <summary>Where a point of the world appears, in pixels from the upper left; z is its distance, below 0 behind the camera.</summary>
    public Vector3 ToScreen(Vector3 point)
    {
        Vector3 seen = Lens.ToPicture(point);
        return new Vector3(seen.X * Size.X, (1 - seen.Y) * Size.Y, seen.Z);
    }

    /// <summary>The point of the world that appears at a pixel and lies at a distance.</summary>
    public Vector3 ToWorld(Vector3 screen) => Lens.ToWorld(new Vector3(ToPicture(new Vector2(screen.X, screen.Y)), screen.Z));

    /// <summary>From the camera through a pixel into the world.</summary>
    public Ray RayAt(Vector2 pixel) => Lens.RayAt(ToPicture(pixel));

    /// <summary>Where a pixel lies in its picture, from 0, 0 at the lower left to 1, 1.</summary>
    public Vector2 ToPicture(Vector2 pixel) => new(pixel.X / Size.X, 1 - pixel.Y / Size.Y);

    /// <summary>Whether a pixel lies in its picture.</summary>
    public bool Contains(Vector2 pixel) => ToPicture(pixel) is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };

    public bool SeesLayer(int layer) => (Layers >> layer & 1) != 0;

    protected override void OnEnabled() => Join();

    protected override void OnDisabled() => Running.Remove(this);

    private void Join()
    {
        int place = Running.FindIndex(other => other.Order > Order);
        Running.Insert(place < 0 ? Running.Count : place, this);
    }
}
