using System.Numerics;
using Vellmarch.Engine;

namespace Vellmarch.Art.Darkroom;

/// <summary>How a picture looks at the world: from so far away that nothing grows towards the viewer.</summary>
public sealed class Sight
{
    private readonly Vector3 right, up;

    /// <param name="middle">The place in the middle of the picture.</param>
    /// <param name="heading">Degrees around the place; 0 looks along +z.</param>
    /// <param name="tilt">Degrees that the view looks down.</param>
    /// <param name="high">How much the picture shows from top to bottom.</param>
    public Sight(Vector3 middle, float heading, float tilt, float high)
    {
        (Middle, High) = (middle, high);
        Quaternion turn = Angles.FromDegrees(tilt, heading, 0);
        (right, up, Forward) = (Vector3.Transform(Vector3.UnitX, turn), Vector3.Transform(Vector3.UnitY, turn),
            Vector3.Transform(Vector3.UnitZ, turn));
    }

    public Vector3 Middle { get; }

    public float High { get; }

    public Vector3 Forward { get; }

    /// <summary>Right, up and away from the middle, in units of the world.</summary>
    public Vector3 Seen(Vector3 place)
    {
        Vector3 from = place - Middle;
        return new Vector3(Vector3.Dot(from, right), Vector3.Dot(from, up), Vector3.Dot(from, Forward));
    }
}
