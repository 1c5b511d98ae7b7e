using System.Numerics;

namespace Vellmarch.Art.World.Rig;

public static class Aim
{
    /// <summary>The turn that carries one pair of directions onto another; the second ones only set the twist.</summary>
    public static Quaternion Between(Vector3 fromAim, Vector3 fromSide, Vector3 toAim, Vector3 toSide) =>
        Quaternion.Normalize(Frame(toAim, toSide) * Quaternion.Inverse(Frame(fromAim, fromSide)));

    private static Quaternion Frame(Vector3 aim, Vector3 side)
    {
        Vector3 z = Vector3.Normalize(aim);
        Vector3 x = Vector3.Normalize(side - z * Vector3.Dot(side, z));
        Vector3 y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0,
            y.X, y.Y, y.Z, 0,
            z.X, z.Y, z.Z, 0,
            0, 0, 0, 1));
    }
}
