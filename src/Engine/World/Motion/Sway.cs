using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>
/// Lets capes, hair and tails trail behind the body. Each loose joint has a weight at its end that wants to hang where the
/// pose puts it, but arrives there late and swings past it.
/// </summary>
internal sealed class Sway
{
    private const float Stiffness = 90, Damping = 9, MostTurn = 55, LongestStep = 1 / 30f;

    /// <summary>A body that moves farther than this in one frame was put somewhere else, so nothing trails behind it.</summary>
    private const float Jump = 1;

    /// <summary>Loose joints by their name, and how far their end lies from them at rest.</summary>
    private static readonly (string Joint, Vector3 End)[] Loose =
    [
        ("Cape", new(0, -0.20f, -0.05f)), ("CapeEnd", new(0, -0.20f, -0.02f)),
        ("HairBack", new(0, -0.30f, -0.10f)), ("HairR", new(0.06f, -0.30f, 0)), ("HairL", new(-0.06f, -0.30f, 0)),
        ("Tail", new(0, 0.05f, -0.20f)), ("TailEnd", new(0, 0.05f, -0.20f)),
    ];

    private Skeleton? known;
    private Weight[] weights = [];

    /// <summary>Adds the swing to a posture, and tells whether there is anything loose.</summary>
    /// <param name="root">From the body's own space to the world, so that walking and turning count too.</param>
    /// <param name="seconds">Since the last time; 0 lets everything hang still.</param>
    public bool Apply(Skeleton skeleton, Pose pose, in Matrix4x4 root, ReadOnlySpan<Matrix4x4> places, float seconds)
    {
        if (known != skeleton)
        {
            known = skeleton;
            weights = [.. Loose.Where(loose => skeleton.Find(loose.Joint) >= 0)
                .Select(loose => new Weight(skeleton.Find(loose.Joint), loose.End))];
            seconds = 0;
        }
        foreach (Weight weight in weights)
        {
            Matrix4x4 place = places[weight.Joint] * root;
            Vector3 goal = Vector3.Transform(weight.End, place);
            if (seconds <= 0 || Vector3.DistanceSquared(goal, weight.Place) > Jump * Jump)
                (weight.Place, weight.Speed) = (goal, Vector3.Zero);
            // Short steps keep the spring calm however long the frame was.
            for (float left = seconds; left > 0; left -= LongestStep)
            {
                float step = MathF.Min(left, LongestStep);
                weight.Speed += ((goal - weight.Place) * Stiffness - weight.Speed * Damping) * step;
                weight.Place += weight.Speed * step;
            }
            if (seconds > 0 && Matrix4x4.Invert(place, out Matrix4x4 back))
                pose[weight.Joint].Turn *= Towards(Vector3.Normalize(weight.End), Vector3.Normalize(Vector3.Transform(weight.Place, back)));
        }
        return weights.Length > 0 && seconds > 0;
    }

    private static Quaternion Towards(Vector3 from, Vector3 to)
    {
        Vector3 axis = Vector3.Cross(from, to);
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(from, to), -1, 1));
        return axis.LengthSquared() < 1e-8f ? Quaternion.Identity
            : Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), MathF.Min(angle, Angles.Radians(MostTurn)));
    }

    private sealed class Weight(int joint, Vector3 end)
    {
        public int Joint => joint;

        public Vector3 End => end;

        public Vector3 Place { get; set; }

        public Vector3 Speed { get; set; }
    }
}
