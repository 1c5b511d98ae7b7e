using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.Rig;
using static Vellmarch.Art.World.Motion.JointMovement;

namespace Vellmarch.Art.World.Motion;

/// <summary>For beings on four legs. Front legs are the arms of the anatomy, hind legs its legs.</summary>
public static class BeastClips
{
    public static readonly Movement[] All =
    [
        new Script("Idle", loops: true).Key(0, Stand()).Key(1.0f, Stand(-0.012f, neck: 5, tail: 14))
            .Key(0.5f, Stand(-0.006f, neck: 2, tail: -6))
            .Key(0.9f, Stand()).End(),
        Run(),
        new Script("Jump").Key(0, Stand()).Key(0.12f, Stand(-0.07f, neck: 10)).Cue(Cue.Jump).Key(0.14f, Leap(-24, -46, 40))
            .Key(0.18f, Leap(-4, -30, 30)).Key(0.12f, Stand(-0.07f, neck: 14)).Cue(Cue.Landing).Key(0.22f, Stand()).End(),
        new Script("Wound").Key(0, Stand()).Mood(Mood.Hurt).Key(0.08f, Rear(-16, back: 0.10f).Turn(Bone.Neck, -26, 16, 10))
            .Key(0.20f, Stand(-0.05f, neck: 24)).Key(0.34f, Stand()).End(),
        new Script("Block").Key(0, Stand()).Mood(Mood.Grim).Key(0.10f, Stand(-0.07f, neck: 34)).Cue(Cue.Hit)
            .Key(0.16f, Stand(-0.08f, neck: 30))
            .Key(0.24f, Stand()).End(),
        new Script("Dodge").Key(0, Stand()).Key(0.08f, Stand(-0.06f)).Cue(Cue.Jump)
            .Key(0.12f, Leap(-18, -20, 20).Shift(Bone.Root, 0, 0.10f, -0.26f)).Key(0.12f, Stand(-0.06f).Shift(Bone.Root, 0, 0, -0.30f))
        .Cue(Cue.Landing).Key(0.26f, Stand()).End(),
        new Script("Dead").Key(0, Stand()).Mood(Mood.Hurt).Key(0.12f, Rear(-18)).Mood(Mood.Faint).Key(0.34f, Fallen(70)).Cue(Cue.Landing)
            .Key(0.08f, Fallen(64)).Key(0.12f, Fallen(70)).End(),
        new Script("Atk_0").Key(0, Stand()).Mood(Mood.Grim).Key(0.20f, Stand(-0.08f, neck: 16).Shift(Bone.Root, 0, 0, -0.12f))
            .Key(0.10f, Stand(-0.09f, neck: 18).Shift(Bone.Root, 0, 0, -0.14f)).Cue(Cue.Whoop).Mood(Mood.Shout)
            .Key(0.10f, Leap(-14, -58, 30).Turn(Bone.Neck, -16).Turn(Bone.Jaw, 30).Shift(Bone.Root, 0, 0.10f, 0.34f)).Cue(Cue.Hit)
            .Key(0.14f, Stand(-0.06f, neck: 22).Shift(Bone.Root, 0, 0, 0.26f)).Mood(Mood.Calm).Key(0.36f, Stand()).End(),
        new Script("Victory").Key(0, Stand()).Mood(Mood.Joy).Key(0.22f, Rear(-34)).Key(0.30f, Rear(-38)).Key(0.24f, Stand(-0.04f))
            .Key(0.24f, Stand()).End(),
    ];

    private static Posture Stand(float drop = 0, float neck = 0, float tail = 0)
    {
        // Bent knees take up what the trunk sinks.
        float bend = MathF.Sqrt(MathF.Max(-drop, 0)) * 130;
        return new Posture().Shift(Bone.Hips, 0, drop, 0).Turn(Bone.Neck, neck).Turn(Bone.Tail, 0, tail)
            .TurnPair(Bone.UpperArmR, bend * 0.5f).TurnPair(Bone.ForearmR, -bend).TurnPair(Bone.ThighR, -bend * 0.5f)
            .TurnPair(Bone.ShinR, bend);
    }

    private static Posture Leap(float pitch, float front, float hind) => new Posture().Turn(Bone.Hips, pitch).Turn(Bone.Neck, -pitch * 0.5f)
        .Turn(Bone.Tail, -20)
        .TurnPair(Bone.UpperArmR, front).TurnPair(Bone.ForearmR, 30).TurnPair(Bone.ThighR, hind).TurnPair(Bone.ShinR, 20);

    /// <summary>Up on the hind legs.</summary>
    private static Posture Rear(float pitch, float back = 0) => new Posture().Turn(Bone.Root, pitch)
        .Shift(Bone.Root, 0, -pitch * 0.002f, -back)
        .Turn(Bone.Neck, -pitch * 0.6f).TurnPair(Bone.UpperArmR, pitch * 1.6f).TurnPair(Bone.ForearmR, 50).TurnPair(Bone.ThighR, -pitch);

    private static Posture Fallen(float roll) => new Posture().Turn(Bone.Root, 0, 0, roll).Shift(Bone.Root, 0.20f, 0.10f, 0)
        .Turn(Bone.Neck, 10, 0, -18).TurnPair(Bone.UpperArmR, -24).TurnPair(Bone.ThighR, 20).TurnPair(Bone.ForearmR, 30)
        .TurnPair(Bone.ShinR, 20);

    /// <summary>A gallop: hind legs push, front legs reach, the trunk rocks between them.</summary>
    private static Movement Run()
    {
        const int Phases = 8;
        var script = new Script("Run", loops: true);
        for (int i = 0; i <= Phases; i++)
        {
            float turn = MathF.Tau * i / Phases, rock = MathF.Sin(turn);
            script.Key(0.46f / Phases, new Posture()
                .Shift(Bone.Hips, 0, 0.035f * MathF.Cos(turn), 0).Turn(Bone.Hips, 9 * rock).Turn(Bone.Neck, -10 * rock + 4)
                .Turn(Bone.Tail, -24 + 16 * rock)
                .Turn(Bone.UpperArmR, 44 * MathF.Sin(turn + 0.3f)).Turn(Bone.UpperArmL, 44 * MathF.Sin(turn - 0.5f))
                .Turn(Bone.ForearmR, 34 * (1 + MathF.Cos(turn + 0.3f))).Turn(Bone.ForearmL, 34 * (1 + MathF.Cos(turn - 0.5f)))
                .Turn(Bone.ThighR, -44 * MathF.Sin(turn + 0.2f)).Turn(Bone.ThighL, -44 * MathF.Sin(turn - 0.6f))
                .Turn(Bone.ShinR, 30 * (1 - MathF.Cos(turn + 0.2f))).Turn(Bone.ShinL, 30 * (1 - MathF.Cos(turn - 0.6f))));
            if (i is 2 or 6)
                script.Cue(Cue.Step);
        }
        return script.End();
    }
}
