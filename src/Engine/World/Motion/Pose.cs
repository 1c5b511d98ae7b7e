using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>How one joint differs from its rest: turned in its own space, shifted in its parent's, stretched. Children follow.</summary>
public record struct JointPose(Quaternion Turn, Vector3 Shift, Vector3 Stretch)
{
    public static readonly JointPose Rest = new(Quaternion.Identity, Vector3.Zero, Vector3.One);

    public static JointPose Blend(in JointPose from, in JointPose to, float amount) => new(
        Quaternion.Lerp(from.Turn, to.Turn, amount),
        Vector3.Lerp(from.Shift, to.Shift, amount),
        Vector3.Lerp(from.Stretch, to.Stretch, amount));
}

/// <summary>A posture of a whole skeleton.</summary>
public sealed class Pose
{
    private readonly JointPose[] joints;

    public Pose(int count)
    {
        joints = new JointPose[count];
        Rest();
    }

    public int Count => joints.Length;

    public ref JointPose this[int joint] => ref joints[joint];

    public void Rest() => Array.Fill(joints, JointPose.Rest);

    public void CopyFrom(Pose other) => other.joints.CopyTo(joints, 0);

    /// <summary>Sets this posture between two others.</summary>
    public void Blend(Pose from, Pose to, float amount)
    {
        for (int i = 0; i < joints.Length; i++)
            joints[i] = JointPose.Blend(from.joints[i], to.joints[i], amount);
    }
}
