using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Rig;

/// <summary>Ties surfaces to joints: at most two for a corner, which is enough for sturdy little bodies.</summary>
public static class Ties
{
    public static Bytes4 On(Bone bone) => new((byte)bone, (byte)bone, 0, 0);

    public static Bytes4 Between(Bone first, Bone second, float weight) =>
        new((byte)first, (byte)second, (byte)(Math.Clamp(weight, 0, 1) * 255 + 0.5f), 0);

    /// <summary>Blends along a chain of joints: near each joint the surface follows both neighbours.</summary>
    /// <param name="softness">How far the blend reaches to either side of a joint.</param>
    public static Func<Vector3, Bytes4> Along(Anatomy anatomy, float softness, params Bone[] chain) => point =>
    {
        for (int i = chain.Length - 1; i > 0; i--)
        {
            Vector3 joint = anatomy[chain[i]];
            Vector3 before = Vector3.Normalize(joint - anatomy[chain[i - 1]]);
            Vector3 after = i + 1 < chain.Length ? Vector3.Normalize(anatomy[chain[i + 1]] - joint) : before;
            float past = Vector3.Dot(point - joint, Vector3.Normalize(before + after));
            if (past > -softness)
                return Between(chain[i - 1], chain[i], Curve.Smooth((past + softness) / (2 * softness)));
        }
        return On(chain[0]);
    };

    public static Solid Tie(this Solid solid, Bone bone) => solid.Tie(_ => On(bone));

    public static Solid Tie(this Solid solid, Func<Vector3, Bytes4> tieAt) =>
        solid.Edit((ref MeshVertex v) => v.Skin = tieAt(v.Position) with { W = v.Skin.W });

    /// <summary>Joins a part and its mirror image on the other side of the body.</summary>
    public static Solid AddPair(this Solid solid, Solid right)
    {
        right.Smooth();
        return solid.Add(right).Add(right.Copy().Mirror().Edit(static (ref MeshVertex v) => v.Skin = v.Skin with
        {
            X = (byte)Bones.Mirror((Bone)v.Skin.X), Y = (byte)Bones.Mirror((Bone)v.Skin.Y),
        }));
    }
}
