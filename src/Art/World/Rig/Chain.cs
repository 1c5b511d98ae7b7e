using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.World.Rig;

/// <summary>
/// Builds a pose from the hips outward, with places and turns measured from the ground instead of from the parent,
/// as reaching for something needs it.
/// </summary>
public sealed class Chain(Anatomy anatomy, Pose pose)
{
    private readonly Vector3[] places = new Vector3[Bones.Count];
    private readonly Quaternion[] turns = new Quaternion[Bones.Count];

    public Anatomy Anatomy => anatomy;

    public Quaternion Turns(Bone bone) => turns[(int)bone];

    /// <summary>Where a joint is while its parent is already placed.</summary>
    public Vector3 Reach(Bone bone)
    {
        int parent = (int)Bones.Parent(bone);
        return places[parent] + Vector3.Transform(anatomy[bone] - anatomy[(Bone)parent], turns[parent]);
    }

    /// <summary>Places a joint freely; meant for the first of the chain.</summary>
    public void Put(Bone bone, Vector3 place, Quaternion turn)
    {
        places[(int)bone] = place;
        turns[(int)bone] = turn;
        pose.At(bone) = JointPose.Rest with { Shift = place - anatomy[bone], Turn = turn };
    }

    /// <summary>Lets a joint hang on its parent and gives it a turn measured from the ground.</summary>
    public void Follow(Bone bone, Quaternion turn)
    {
        places[(int)bone] = Reach(bone);
        turns[(int)bone] = turn;
        pose.At(bone) = JointPose.Rest with { Turn = Quaternion.Inverse(turns[(int)Bones.Parent(bone)]) * turn };
    }

    /// <summary>Bends a limb of two bones so that its end comes to the goal, or as near as it reaches.</summary>
    /// <param name="knee">The side to which the middle joint gives way.</param>
    public void Bend(Bone upper, Vector3 goal, Vector3 knee)
    {
        Bone lower = upper + 1, end = upper + 2;
        Vector3 start = Reach(upper);
        float a = anatomy.Length(upper, lower), b = anatomy.Length(lower, end);
        Vector3 way = goal - start;
        float far = Math.Clamp(way.Length(), MathF.Abs(a - b) + 0.01f, (a + b) * 0.999f);
        way = Vector3.Normalize(way);
        Vector3 aside = Vector3.Normalize(knee - way * Vector3.Dot(knee, way));
        float along = (a * a + far * far - b * b) / (2 * far);
        Vector3 middle = start + way * along + aside * MathF.Sqrt(MathF.Max(0, a * a - along * along));

        // At rest the limb is almost straight; its hinge lies across the resting direction.
        Vector3 hinge = Vector3.Cross(way, aside);
        Vector3 restAside = Bones.Parent(upper) == Bone.Hips ? Vector3.UnitZ : -Vector3.UnitZ;
        Follow(upper, Aligned(anatomy[lower] - anatomy[upper], middle - start));
        Follow(lower, Aligned(anatomy[end] - anatomy[lower], start + way * far - middle));

        Quaternion Aligned(Vector3 rest, Vector3 posed) =>
            Aim.Between(rest, Vector3.Cross(rest, restAside), posed, hinge);
    }
}
