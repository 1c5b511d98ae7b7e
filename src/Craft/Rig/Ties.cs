using System.Numerics;
using Vellmarch.Craft.Shapes;
using Vellmarch.Engine.World;

namespace Vellmarch.Craft.Rig;

/// <summary>Ties surfaces to joints: at most two per vertex, which is enough for sturdy little bodies.</summary>
public static class Ties
{
    public static Bytes4 On(Joint joint) => new((byte)joint, (byte)joint, 0, 0);

    public static Bytes4 Between(Joint first, Joint second, float weight) =>
        new((byte)first, (byte)second, (byte)(Math.Clamp(weight, 0, 1) * 255 + 0.5f), 0);

    /// <summary>Blends along a chain of joints: near each joint the surface follows both neighbours.</summary>
    /// <param name="softness">How far the blend reaches to either side of a joint.</param>
    public static Func<Vector3, Bytes4> Along(Skeleton skeleton, float softness, params Joint[] chain)
    {
        return point =>
        {
            for (int i = chain.Length - 1; i > 0; i--)
            {
                Vector3 joint = skeleton[chain[i]];
                Vector3 before = Vector3.Normalize(joint - skeleton[chain[i - 1]]);
                Vector3 after = i + 1 < chain.Length ? Vector3.Normalize(skeleton[chain[i + 1]] - joint) : before;
                float past = Vector3.Dot(point - joint, Vector3.Normalize(before + after));
                if (past > -softness)
                {
                    return Between(chain[i - 1], chain[i], Ease.Smooth((past + softness) / (2 * softness)));
                }
            }
            return On(chain[0]);
        };
    }
}
