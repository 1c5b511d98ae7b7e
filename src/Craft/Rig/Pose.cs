using System.Numerics;

namespace Vellmarch.Craft.Rig;

/// <summary>How one joint differs from its rest: turned, shifted, stretched. Children follow.</summary>
public record struct JointPose(Quaternion Turn, Vector3 Shift, Vector3 Stretch)
{
    public static readonly JointPose Rest = new(Quaternion.Identity, Vector3.Zero, Vector3.One);

    public static JointPose Blend(in JointPose from, in JointPose to, float amount) => new(
        Quaternion.Slerp(from.Turn, to.Turn, amount),
        Vector3.Lerp(from.Shift, to.Shift, amount),
        Vector3.Lerp(from.Stretch, to.Stretch, amount));
}

/// <summary>A posture of the whole body.</summary>
public sealed class Pose
{
    private readonly JointPose[] joints = new JointPose[Joints.Count];

    public Pose() => Rest();

    public ref JointPose this[Joint joint] => ref joints[(int)joint];

    public void Rest() => Array.Fill(joints, JointPose.Rest);

    public void CopyFrom(Pose other) => other.joints.CopyTo(joints, 0);

    /// <summary>Sets this pose between two others.</summary>
    public void Blend(Pose from, Pose to, float amount)
    {
        for (int i = 0; i < joints.Length; i++)
        {
            joints[i] = JointPose.Blend(from.joints[i], to.joints[i], amount);
        }
    }

    /// <summary>Where each joint of a body is, as matrices from the joint's own space to the space that <paramref name="root"/> leads to.</summary>
    public void Solve(Skeleton skeleton, Matrix4x4 root, Span<Matrix4x4> places)
    {
        for (int i = 0; i < Joints.Count; i++)
        {
            var joint = (Joint)i;
            Joint parent = Joints.Parent(joint);
            Vector3 offset = i == 0 ? skeleton[joint] : skeleton[joint] - skeleton[parent];
            JointPose pose = joints[i];
            places[i] = Matrix4x4.CreateScale(pose.Stretch)
                * Matrix4x4.CreateFromQuaternion(pose.Turn)
                * Matrix4x4.CreateTranslation(offset + pose.Shift)
                * (i == 0 ? root : places[(int)parent]);
        }
    }
}
