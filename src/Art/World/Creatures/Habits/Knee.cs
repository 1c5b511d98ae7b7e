using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using static Vellmarch.Art.World.Motion.JointMovement;

namespace Vellmarch.Art.World.Creatures.Habits;

/// <summary>A pair of legs that fold while their feet stay on the ground.</summary>
/// <param name="upper">The first of the leg's three joints.</param>
internal sealed class Knee(Anatomy bones, Bone upper)
{
    private readonly Vector2 thigh = Flat(bones[upper + 1] - bones[upper]), shin = Flat(bones[upper + 2] - bones[upper + 1]);

    /// <param name="drop">How far the hips come down, in cells.</param>
    public Posture Fold(Posture posture, float drop)
    {
        Vector2 goal = thigh + shin - new Vector2(0, drop);
        float a = thigh.Length(), b = shin.Length(), far = Math.Clamp(goal.Length(), MathF.Abs(a - b) + 0.01f, (a + b) * 0.999f);
        float lean = MathF.Acos(Math.Clamp((a * a + far * far - b * b) / (2 * a * far), -1, 1));
        float side = MathF.Sign(Heading(thigh) - Heading(thigh + shin));
        float newThigh = Heading(goal) + side * lean;
        Vector2 end = Vector2.Normalize(goal) * far - new Vector2(MathF.Cos(newThigh), -MathF.Sin(newThigh)) * a;
        float first = Angles.Degrees(newThigh - Heading(thigh)), second = Angles.Degrees(Heading(end) - Heading(shin)) - first;
        return posture.TurnPair(upper, first).TurnPair(upper + 1, second).TurnPair(upper + 2, -first - second);
    }

    /// <summary>The direction as seen from the side, the plane in which the joints turn.</summary>
    private static Vector2 Flat(Vector3 way) => new(way.Z, way.Y);

    private static float Heading(Vector2 way) => MathF.Atan2(-way.Y, way.X);
}
