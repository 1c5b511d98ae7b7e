using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>A joint of a skeleton.</summary>
/// <param name="Parent">Index of the joint it hangs on, which always comes before it; -1 for a root.</param>
/// <param name="Place">Where it rests in its parent's space.</param>
/// <param name="FromSurface">Leads from the model's space, in which its surface lies, to the joint's own.</param>
public readonly record struct Joint(string Name, int Parent, Vector3 Place, Quaternion Turn, Vector3 Scale, Matrix4x4 FromSurface);

/// <summary>The joints of a model. Clips find them by name, so models of different build share their clips.</summary>
public sealed class Skeleton
{
    private readonly Joint[] joints;
    private readonly Dictionary<string, int> places = [];

    public Skeleton(IEnumerable<Joint> joints)
    {
        this.joints = [.. joints];
        for (int i = 0; i < this.joints.Length; i++)
        {
            if (this.joints[i].Parent >= i)
                throw new ArgumentException($"The joint '{this.joints[i].Name}' comes before its parent.", nameof(joints));
            places.TryAdd(this.joints[i].Name, i);
        }
    }

    public int Count => joints.Length;

    public ref readonly Joint this[int joint] => ref joints[joint];

    /// <summary>The joint of that name, or -1.</summary>
    public int Find(string name) => places.GetValueOrDefault(name, -1);

    /// <summary>Where a joint rests, in the model's own space.</summary>
    public Vector3 PlaceOf(int joint)
    {
        Vector3 place = Vector3.Zero;
        for (; joint >= 0; joint = joints[joint].Parent)
            place = Vector3.Transform(place * joints[joint].Scale, joints[joint].Turn) + joints[joint].Place;
        return place;
    }

    /// <summary>Where each joint is in a posture, in the model's own space.</summary>
    public void Solve(Pose pose, Span<Matrix4x4> places)
    {
        for (int i = 0; i < joints.Length; i++)
        {
            ref readonly Joint joint = ref joints[i];
            ref readonly JointPose posed = ref pose[i];
            Matrix4x4 own = Matrix4x4.CreateFromQuaternion(joint.Turn * posed.Turn);
            Vector3 scale = joint.Scale * posed.Stretch, place = joint.Place + posed.Shift;
            own = new Matrix4x4(
                own.M11 * scale.X, own.M12 * scale.X, own.M13 * scale.X, 0,
                own.M21 * scale.Y, own.M22 * scale.Y, own.M23 * scale.Y, 0,
                own.M31 * scale.Z, own.M32 * scale.Z, own.M33 * scale.Z, 0,
                place.X, place.Y, place.Z, 1);
            places[i] = joint.Parent < 0 ? own : own * places[joint.Parent];
        }
    }
}
