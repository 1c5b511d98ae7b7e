using System.Numerics;
using Vellmarch.Craft.Rig;
using Vellmarch.Craft.Shapes;

namespace Vellmarch.Art.World.Motion;

/// <summary>Finds the turns of all joints for a stance: trunk first, then arms and legs reach for their goals.</summary>
public static class StanceSolver
{
    private static readonly Vector3 HeldAim = Vector3.UnitZ;
    private static readonly Vector3 HeldEdge = -Vector3.UnitY;

    public static void Solve(in Stance stance, Skeleton skeleton, Pose pose)
    {
        float leg = skeleton.Length(Joint.ThighR, Joint.ShinR) + skeleton.Length(Joint.ShinR, Joint.FootR);
        var body = new Chain(skeleton, pose);

        pose[Joint.Root].Turn = Turn(stance.Tumble);
        body.Put(Joint.Hips, skeleton[Joint.Hips] + stance.Hips * leg, Turn(stance.HipsTurn));
        Quaternion half = Quaternion.Slerp(Quaternion.Identity, Turn(stance.ChestTurn), 0.5f);
        body.Follow(Joint.Spine, body.Turns(Joint.Hips) * half);
        body.Follow(Joint.Chest, body.Turns(Joint.Spine) * half);
        Quaternion gaze = Turn(stance.HeadTurn);
        body.Follow(Joint.Neck, Quaternion.Slerp(body.Turns(Joint.Chest), gaze, 0.5f));
        body.Follow(Joint.Head, gaze);

        Arm(ref body, stance, 1, stance.HandR, stance.AimR, stance.EdgeR, Joint.UpperArmR);
        Arm(ref body, stance, -1, stance.HandL, stance.AimL, stance.EdgeL, Joint.UpperArmL);
        pose[Joint.GripR].Stretch = new Vector3(MathF.Max(stance.HeldR, 0));
        pose[Joint.GripL].Stretch = new Vector3(MathF.Max(stance.HeldL, 0));

        Leg(ref body, 1, stance.FootR * leg, stance.ToeR, Joint.ThighR);
        Leg(ref body, -1, stance.FootL * leg, stance.ToeL, Joint.ThighL);

        pose[Joint.WingR].Turn = Turn(new Vector3(0, stance.Wings.Y, stance.Wings.X));
        pose[Joint.WingL].Turn = Turn(new Vector3(0, -stance.Wings.Y, -stance.Wings.X));
        pose[Joint.WingTipR].Turn = Turn(new Vector3(0, 0, stance.Wings.Z));
        pose[Joint.WingTipL].Turn = Turn(new Vector3(0, 0, -stance.Wings.Z));
    }

    private static void Arm(ref Chain body, in Stance stance, int side, Vector3 hand, Vector3 aim, Vector3 edge, Joint upperArm)
    {
        Joint foreArm = upperArm + 1, palm = upperArm + 2;
        Quaternion chest = body.Turns(Joint.Chest);
        Vector3 shoulder = body.Reach(upperArm);
        float length = body.Skeleton.Length(upperArm, foreArm) + body.Skeleton.Length(foreArm, palm);
        Vector3 goal = shoulder + Vector3.Transform(Outward(hand, side) * length, chest);
        if (side < 0 && stance.SecondGrip != 0)
        {
            Quaternion held = body.Turns(Joint.HandR);
            Vector3 grip = body.Reach(Joint.GripR) + Vector3.Transform(HeldAim * stance.SecondGrip, held);
            grip -= Vector3.Transform(body.Skeleton[Joint.GripL] - body.Skeleton[Joint.HandL], held);
            goal = Vector3.Lerp(goal, grip, Ease.Smooth(MathF.Abs(stance.SecondGrip) / 0.05f));
        }
        // Elbows point out and down, and further out the higher the hand is.
        Vector3 elbow = Vector3.Transform(Outward(new Vector3(0.7f + MathF.Max(hand.Y, 0), -0.7f, -0.6f), side), chest);
        body.Bend(upperArm, goal, elbow);
        body.Follow(palm, aim == Vector3.Zero
            ? body.Turns(foreArm)
            : Angles.Between(HeldAim, HeldEdge, aim, edge));
    }

    private static void Leg(ref Chain body, int side, Vector3 offset, Vector2 toe, Joint thigh)
    {
        Joint foot = thigh + 2;
        Vector3 goal = body.Skeleton[foot] + Outward(offset, side);
        body.Bend(thigh, goal, Vector3.Transform(new Vector3(side * 0.25f, 0, 1), body.Turns(Joint.Hips)));
        body.Follow(foot, Angles.Turn(toe.X, toe.Y * side, 0));
    }

    private static Vector3 Outward(Vector3 v, int side) => v with { X = v.X * side };

    private static Quaternion Turn(Vector3 degrees) => Angles.Turn(degrees.X, degrees.Y, -degrees.Z);
}
