using System.Numerics;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Engine.World;

/// <summary>
/// Lets the pointer touch an object in the world where no widget lies before it: the other components of the object then hear
/// of presses and clicks as those of a widget do.
/// </summary>
public sealed class HitBox : Component
{
    /// <summary>In the object's own space.</summary>
    public Extent Box { get; set; } = new(new Vector3(-0.5f), new Vector3(0.5f));

    /// <summary>The object under a point of the interface, as the cameras of the window see it; the last one drawn comes first.</summary>
    public static SceneObject? Find(Vector2 point)
    {
        Vector2 pixel = Screen.ToPixels(point);
        foreach (Camera camera in Camera.All.Where(camera => camera.Target is null && camera.Contains(pixel)).Reverse())
        {
            Ray ray = camera.RayAt(pixel);
            (float distance, HitBox? found) = (float.PositiveInfinity, null);
            foreach (HitBox box in Shown<HitBox>.All)
            {
                if (camera.SeesLayer(box.Object.Layer) && box.Hit(ray) is { } hit && hit < distance)
                    (distance, found) = (hit, box);
            }
            if (found != null)
                return found.Object;
        }
        return null;
    }

    /// <summary>How far along a ray it is hit, or null.</summary>
    public float? Hit(in Ray ray)
    {
        if (!Matrix4x4.Invert(Object.World, out Matrix4x4 back))
            return null;
        // The direction keeps its changed length, so distances stay those of the world.
        Vector3 start = Vector3.Transform(ray.Start, back), way = Vector3.TransformNormal(ray.Direction, back);
        (float enter, float leave) = (0, float.PositiveInfinity);
        for (int axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(way[axis]) < 1e-9f)
            {
                if (start[axis] < Box.Low[axis] || start[axis] > Box.High[axis])
                    return null;
                continue;
            }
            float one = (Box.Low[axis] - start[axis]) / way[axis], other = (Box.High[axis] - start[axis]) / way[axis];
            enter = MathF.Max(enter, MathF.Min(one, other));
            leave = MathF.Min(leave, MathF.Max(one, other));
        }
        return enter <= leave ? enter : null;
    }

    protected override void OnEnabled()
    {
        Shown<HitBox>.Set(this, true);
        Pointer.Behind ??= Find;
    }

    protected override void OnDisabled() => Shown<HitBox>.Set(this, false);
}
