using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;

namespace Vellmarch.Art.World.Motion;

/// <summary>Finds the turns of all joints for a stance: trunk first, then arms and legs reach for their goals.</summary>
public static class StanceSolver
{
    private static readonly Vector3 HeldAim = Vector3.UnitZ;
    private static readonly Vector3 HeldEdge = -Vector3.UnitY;

    /// <summary>What a cape lies on, and how far it stands out from its joint.</summary>
    private static readonly (Bone Part, float Thick)[] Behind =
    [
        (Bone.Chest, 0.125f), (Bone.Spine, 0.140f), (Bone.Hips, 0.165f), (Bone.ThighR, 0.160f), (Bone.ThighL, 0.160f),
        (Bone.ShinR, 0.135f), (Bone.ShinL, 0.135f), (Bone.FootR, 0.130f), (Bone.FootL, 0.130f),
    ];

    private const float MostLean = 1.2f;

    public static void Solve(in Stance stance, Anatomy anatomy, Pose pose)
    {
        float leg = anatomy.Length(Bone.ThighR, Bone.ShinR) + anatomy.Length(Bone.ShinR, Bone.FootR);
        Chain body = new(anatomy, pose);

        pose.At(Bone.Root).Turn = Turn(stance.Tumble);
        body.Put(Bone.Hips, anatomy[Bone.Hips] + stance.Hips * leg, Turn(stance.HipsTurn));
        Quaternion half = Quaternion.Slerp(Quaternion.Identity, Turn(stance.ChestTurn), 0.5f);
        body.Follow(Bone.Spine, body.Turns(Bone.Hips) * half);
        body.Follow(Bone.Chest, body.Turns(Bone.Spine) * half);
        Quaternion gaze = Turn(stance.HeadTurn);
        body.Follow(Bone.Neck, Quaternion.Slerp(body.Turns(Bone.Chest), gaze, 0.5f));
        body.Follow(Bone.Head, gaze);

        Arm(body, stance, 1, stance.HandR, stance.AimR, stance.EdgeR, Bone.UpperArmR);
        Arm(body, stance, -1, stance.HandL, stance.AimL, stance.EdgeL, Bone.UpperArmL);
        pose.At(Bone.GripR).Stretch = new Vector3(MathF.Max(stance.HeldR, 0));
        pose.At(Bone.GripL).Stretch = new Vector3(MathF.Max(stance.HeldL, 0));

        Leg(body, 1, stance.FootR * leg, stance.ToeR, Bone.ThighR);
        Leg(body, -1, stance.FootL * leg, stance.ToeL, Bone.ThighL);

        Hang(body, Bone.Cape);
        Hang(body, Bone.CapeEnd);

        pose.At(Bone.WingR).Turn = Turn(new Vector3(0, stance.Wings.Y, stance.Wings.X));
        pose.At(Bone.WingL).Turn = Turn(new Vector3(0, -stance.Wings.Y, -stance.Wings.X));
        pose.At(Bone.WingTipR).Turn = Turn(new Vector3(0, 0, stance.Wings.Z));
        pose.At(Bone.WingTipL).Turn = Turn(new Vector3(0, 0, -stance.Wings.Z));
    }

    private static void Arm(Chain body, in Stance stance, int side, Vector3 hand, Vector3 aim, Vector3 edge, Bone upperArm)
    {
        Bone foreArm = upperArm + 1, palm = upperArm + 2;
        Quaternion chest = body.Turns(Bone.Chest);
        Vector3 shoulder = body.Reach(upperArm);
        float length = body.Anatomy.Length(upperArm, foreArm) + body.Anatomy.Length(foreArm, palm);
        Vector3 goal = shoulder + Vector3.Transform(Outward(hand, side) * length, chest);
        if (side < 0 && stance.SecondGrip != 0)
        {
            Quaternion held = body.Turns(Bone.HandR);
            Vector3 grip = body.Reach(Bone.GripR) + Vector3.Transform(HeldAim * stance.SecondGrip, held);
            grip -= Vector3.Transform(body.Anatomy[Bone.GripL] - body.Anatomy[Bone.HandL], held);
            goal = Vector3.Lerp(goal, grip, Curve.Smooth(MathF.Abs(stance.SecondGrip) / 0.05f));
        }
        // Elbows point out and down, and further out the higher the hand is.
        Vector3 elbow = Vector3.Transform(Outward(new Vector3(0.7f + MathF.Max(hand.Y, 0), -0.7f, -0.6f), side), chest);
        body.Bend(upperArm, goal, elbow);
        body.Follow(palm, aim == Vector3.Zero
            ? body.Turns(foreArm)
            : Aim.Between(HeldAim, HeldEdge, aim, edge));
    }

    private static void Leg(Chain body, int side, Vector3 offset, Vector2 toe, Bone thigh)
    {
        Bone foot = thigh + 2;
        Vector3 goal = body.Anatomy[foot] + Outward(offset, side);
        body.Bend(thigh, goal, Vector3.Transform(new Vector3(side * 0.25f, 0, 1), body.Turns(Bone.Hips)));
        body.Follow(foot, Angles.FromDegrees(toe.X, toe.Y * side, 0));
    }

    /// <summary>Lets a part of the cape hang down, over whatever of the body sticks out behind.</summary>
    private static void Hang(Chain body, Bone bone)
    {
        Anatomy anatomy = body.Anatomy;
        Vector3 from = body.Reach(bone), rest = anatomy[Bone.CapeEnd] - anatomy[Bone.Cape];
        if (rest.LengthSquared() < 1e-6f)
            return;
        Vector3 back = Vector3.Transform(-Vector3.UnitZ, body.Turns(Bone.Chest));
        back = Vector3.Normalize(back with { Y = 0 });
        float lean = MathF.Atan2(-rest.Z, -rest.Y);
        foreach ((Bone part, float thick) in Behind)
        {
            Vector3 at = body.Reach(part) - from;
            // What is level with the joint, or above it, is not covered.
            float down = MathF.Max(-at.Y, 0.02f), reach = Vector3.Dot(at, back) + thick;
            if (-at.Y > 0.02f)
                lean = MathF.Max(lean, MathF.Atan2(reach, down) * Curve.Between(0.02f, 0.10f, down));
        }
        (float sin, float cos) = MathF.SinCos(MathF.Min(lean, MostLean));
        body.Follow(bone, Aim.Between(rest, Vector3.UnitX, back * sin - Vector3.UnitY * cos, Vector3.Cross(-Vector3.UnitY, back)));
    }

    private static Vector3 Outward(Vector3 v, int side) => v with { X = v.X * side };

    private static Quaternion Turn(Vector3 degrees) => Angles.FromDegrees(degrees.X, degrees.Y, -degrees.Z);
}
