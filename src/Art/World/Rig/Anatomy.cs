using System.Numerics;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.World.Rig;

/// <summary>Where the joints of one body lie at rest. A joint that a body does not use rests on its parent.</summary>
public sealed class Anatomy
{
    private readonly Vector3[] places = new Vector3[Bones.Count];
    private readonly Lazy<Skeleton> skeleton;
    private readonly float body = 1, head = 1;

    /// <param name="places">Joints of the right side stand for those of the left, too.</param>
    public Anatomy(params ReadOnlySpan<(Bone Bone, float X, float Y, float Z)> places)
    {
        bool[] given = new bool[Bones.Count];
        foreach ((Bone bone, float x, float y, float z) in places)
        {
            Put(bone, new Vector3(x, y, z));
            Bone mirror = Bones.Mirror(bone);
            if (mirror != bone)
                Put(mirror, new Vector3(-x, y, z));
        }
        for (int i = 1; i < Bones.Count; i++)
        {
            if (!given[i])
                this.places[i] = this.places[(int)Bones.Parent((Bone)i)];
        }
        skeleton = new Lazy<Skeleton>(MakeSkeleton);

        void Put(Bone bone, Vector3 place)
        {
            this.places[(int)bone] = place;
            given[(int)bone] = true;
        }
    }

    private Anatomy(Anatomy other, float body, float head)
    {
        places = other.places;
        (this.body, this.head) = (body, head);
        skeleton = new Lazy<Skeleton>(MakeSkeleton);
    }

    /// <summary>The joints in the form that the game uses.</summary>
    public Skeleton Skeleton => skeleton.Value;

    public Vector3 this[Bone bone] => places[(int)bone];

    /// <summary>From the parent to the joint.</summary>
    public Vector3 Offset(Bone bone) => bone == Bone.Root ? this[bone] : this[bone] - this[Bones.Parent(bone)];

    public float Length(Bone from, Bone to) => Vector3.Distance(this[from], this[to]);

    /// <summary>How much a joint enlarges everything behind it: at rest only the whole body and the head do.</summary>
    public float Size(Bone bone) => bone switch { Bone.Root => body, Bone.Head => head, _ => 1 };

    /// <summary>The same body, larger or smaller as a whole, with a head of its own size on it.</summary>
    public Anatomy Sized(float body, float head = 1) => new(this, body, head);

    private Skeleton MakeSkeleton() => new(Enumerable.Range(0, Bones.Count).Select(i => new Joint(((Bone)i).ToString(),
        i == 0 ? -1 : (int)Bones.Parent((Bone)i), Offset((Bone)i), Quaternion.Identity, new Vector3(Size((Bone)i)),
        Matrix4x4.CreateTranslation(-places[i]))));
}

public static class PoseExtensions
{
    /// <summary>What a posture does with a joint.</summary>
    public static ref JointPose At(this Pose pose, Bone bone) => ref pose[(int)bone];
}
