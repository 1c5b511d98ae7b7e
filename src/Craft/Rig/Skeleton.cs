using System.Numerics;

namespace Vellmarch.Craft.Rig;

/// <summary>Where the joints of one body lie at rest. A joint that a body does not use rests on its parent.</summary>
public sealed class Skeleton
{
    private readonly Vector3[] places = new Vector3[Joints.Count];

    public Skeleton(params ReadOnlySpan<(Joint Joint, float X, float Y, float Z)> places)
    {
        var given = new bool[Joints.Count];
        foreach ((Joint joint, float x, float y, float z) in places)
        {
            Put(joint, new Vector3(x, y, z));
            Joint mirror = Joints.Mirror(joint);
            if (mirror != joint)
            {
                Put(mirror, new Vector3(-x, y, z));
            }
        }
        for (int i = 1; i < Joints.Count; i++)
        {
            if (!given[i])
            {
                this.places[i] = this.places[(int)Joints.Parent((Joint)i)];
            }
        }

        void Put(Joint joint, Vector3 place)
        {
            this.places[(int)joint] = place;
            given[(int)joint] = true;
        }
    }

    public Vector3 this[Joint joint] => this.places[(int)joint];

    public float Length(Joint from, Joint to) => Vector3.Distance(this[from], this[to]);
}
