using System.Numerics;
using Vellmarch.Craft.Shapes;

namespace Vellmarch.Craft.Rig;

/// <summary>
/// Builds a pose from the hips outward, with places and turns measured from the ground instead of from the parent,
/// as reaching for something needs it.
/// </summary>
public readonly ref struct Chain(Skeleton skeleton, Pose pose)
{
    private readonly Vector3[] places = new Vector3[Joints.Count];
    private readonly Quaternion[] turns = new Quaternion[Joints.Count];

    public Skeleton Skeleton => skeleton;

    public Quaternion Turns(Joint joint) => this.turns[(int)joint];

    /// <summary>Where a joint is while its parent is already placed.</summary>
    public Vector3 Reach(Joint joint)
    {
        int parent = (int)Joints.Parent(joint);
        return this.places[parent] + Vector3.Transform(skeleton[joint] - skeleton[(Joint)parent], this.turns[parent]);
    }

    /// <summary>Places a joint freely; meant for the first of the chain.</summary>
    public void Put(Joint joint, Vector3 place, Quaternion turn)
    {
        this.places[(int)joint] = place;
        this.turns[(int)joint] = turn;
        pose[joint] = JointPose.Rest with { Shift = place - skeleton[joint], Turn = turn };
    }

    /// <summary>Lets a joint hang on its parent and gives it a turn measured from the ground.</summary>
    public void Follow(Joint joint, Quaternion turn)
    {
        this.places[(int)joint] = Reach(joint);
        this.turns[(int)joint] = turn;
        pose[joint] = JointPose.Rest with { Turn = Quaternion.Inverse(this.turns[(int)Joints.Parent(joint)]) * turn };
    }

    /// <summary>Bends a limb of two bones so that its end comes to the goal, or as near as it reaches.</summary>
    /// <param name="knee">The side to which the middle joint gives way.</param>
    public void Bend(Joint upper, Vector3 goal, Vector3 knee)
    {
        Joint lower = upper + 1, end = upper + 2;
        Vector3 start = Reach(upper);
        float a = skeleton.Length(upper, lower), b = skeleton.Length(lower, end);
        Vector3 way = goal - start;
        float far = Math.Clamp(way.Length(), MathF.Abs(a - b) + 0.01f, (a + b) * 0.999f);
        way = Vector3.Normalize(way);
        Vector3 aside = Vector3.Normalize(knee - way * Vector3.Dot(knee, way));
        float along = (a * a + far * far - b * b) / (2 * far);
        Vector3 middle = start + way * along + aside * MathF.Sqrt(MathF.Max(0, a * a - along * along));

        // At rest the limb is almost straight; its hinge lies across the resting direction.
        Vector3 hinge = Vector3.Cross(way, aside);
        Vector3 restAside = Joints.Parent(upper) == Joint.Hips ? Vector3.UnitZ : -Vector3.UnitZ;
        Follow(upper, Aligned(skeleton[lower] - skeleton[upper], middle - start));
        Follow(lower, Aligned(skeleton[end] - skeleton[lower], start + way * far - middle));

        Quaternion Aligned(Vector3 rest, Vector3 posed) =>
            Angles.Between(rest, Vector3.Cross(rest, restAside), posed, hinge);
    }
}
