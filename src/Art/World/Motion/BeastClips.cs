using Vellmarch.Art.World.Faces;
using Vellmarch.Craft.Rig;
using static Vellmarch.Art.World.Motion.JointClip;

namespace Vellmarch.Art.World.Motion;

/// <summary>For beings on four legs. Front legs are the arms of the skeleton, hind legs its legs.</summary>
public static class BeastClips
{
    public static readonly Clip[] All =
    [
        new Script("Idle", loops: true).Key(0, Stand()).Key(1.0f, Stand(-0.012f, neck: 5, tail: 14)).Key(0.5f, Stand(-0.006f, neck: 2, tail: -6))
            .Key(0.9f, Stand()).End(),
        Run(),
        new Script("Jump").Key(0, Stand()).Key(0.12f, Stand(-0.07f, neck: 10)).Cue(Cue.Jump).Key(0.14f, Leap(-24, -46, 40))
            .Key(0.18f, Leap(-4, -30, 30)).Key(0.12f, Stand(-0.07f, neck: 14)).Cue(Cue.Landing).Key(0.22f, Stand()).End(),
        new Script("Wound").Key(0, Stand()).Mood(Mood.Hurt).Key(0.08f, Rear(-16, back: 0.10f).Turn(Joint.Neck, -26, 16, 10))
            .Key(0.20f, Stand(-0.05f, neck: 24)).Key(0.34f, Stand()).End(),
        new Script("Block").Key(0, Stand()).Mood(Mood.Grim).Key(0.10f, Stand(-0.07f, neck: 34)).Cue(Cue.Hit).Key(0.16f, Stand(-0.08f, neck: 30))
            .Key(0.24f, Stand()).End(),
        new Script("Dodge").Key(0, Stand()).Key(0.08f, Stand(-0.06f)).Cue(Cue.Jump)
            .Key(0.12f, Leap(-18, -20, 20).Shift(Joint.Root, 0, 0.10f, -0.26f)).Key(0.12f, Stand(-0.06f).Shift(Joint.Root, 0, 0, -0.30f))
        .Cue(Cue.Landing).Key(0.26f, Stand()).End(),
        new Script("Dead").Key(0, Stand()).Mood(Mood.Hurt).Key(0.12f, Rear(-18)).Mood(Mood.Faint).Key(0.34f, Fallen(70)).Cue(Cue.Landing)
            .Key(0.08f, Fallen(64)).Key(0.12f, Fallen(70)).End(),
        new Script("Atk_0").Key(0, Stand()).Mood(Mood.Grim).Key(0.20f, Stand(-0.08f, neck: 16).Shift(Joint.Root, 0, 0, -0.12f))
            .Key(0.10f, Stand(-0.09f, neck: 18).Shift(Joint.Root, 0, 0, -0.14f)).Cue(Cue.Whoop).Mood(Mood.Shout)
            .Key(0.10f, Leap(-14, -58, 30).Turn(Joint.Neck, -16).Turn(Joint.Jaw, 30).Shift(Joint.Root, 0, 0.10f, 0.34f)).Cue(Cue.Hit)
            .Key(0.14f, Stand(-0.06f, neck: 22).Shift(Joint.Root, 0, 0, 0.26f)).Mood(Mood.Calm).Key(0.36f, Stand()).End(),
        new Script("Victory").Key(0, Stand()).Mood(Mood.Joy).Key(0.22f, Rear(-34)).Key(0.30f, Rear(-38)).Key(0.24f, Stand(-0.04f))
            .Key(0.24f, Stand()).End(),
    ];

    private static Posture Stand(float drop = 0, float neck = 0, float tail = 0)
    {
        // Bent knees take up what the trunk sinks.
        float bend = MathF.Sqrt(MathF.Max(-drop, 0)) * 130;
        return new Posture().Shift(Joint.Hips, 0, drop, 0).Turn(Joint.Neck, neck).Turn(Joint.Tail, 0, tail)
            .TurnPair(Joint.UpperArmR, bend * 0.5f).TurnPair(Joint.ForearmR, -bend).TurnPair(Joint.ThighR, -bend * 0.5f).TurnPair(Joint.ShinR, bend);
    }

    private static Posture Leap(float pitch, float front, float hind) => new Posture().Turn(Joint.Hips, pitch).Turn(Joint.Neck, -pitch * 0.5f)
        .Turn(Joint.Tail, -20)
        .TurnPair(Joint.UpperArmR, front).TurnPair(Joint.ForearmR, 30).TurnPair(Joint.ThighR, hind).TurnPair(Joint.ShinR, 20);

    /// <summary>Up on the hind legs.</summary>
    private static Posture Rear(float pitch, float back = 0) => new Posture().Turn(Joint.Root, pitch).Shift(Joint.Root, 0, -pitch * 0.002f, -back)
        .Turn(Joint.Neck, -pitch * 0.6f).TurnPair(Joint.UpperArmR, pitch * 1.6f).TurnPair(Joint.ForearmR, 50).TurnPair(Joint.ThighR, -pitch);

    private static Posture Fallen(float roll) => new Posture().Turn(Joint.Root, 0, 0, roll).Shift(Joint.Root, 0.20f, 0.10f, 0)
        .Turn(Joint.Neck, 10, 0, -18).TurnPair(Joint.UpperArmR, -24).TurnPair(Joint.ThighR, 20).TurnPair(Joint.ForearmR, 30)
        .TurnPair(Joint.ShinR, 20);

    /// <summary>A gallop: hind legs push, front legs reach, the trunk rocks between them.</summary>
    private static Clip Run()
    {
        const int Phases = 8;
        var script = new Script("Run", loops: true);
        for (int i = 0; i <= Phases; i++)
        {
            float turn = MathF.Tau * i / Phases, rock = MathF.Sin(turn);
            script.Key(0.46f / Phases, new Posture()
                .Shift(Joint.Hips, 0, 0.035f * MathF.Cos(turn), 0).Turn(Joint.Hips, 9 * rock).Turn(Joint.Neck, -10 * rock + 4)
                .Turn(Joint.Tail, -24 + 16 * rock)
                .Turn(Joint.UpperArmR, 44 * MathF.Sin(turn + 0.3f)).Turn(Joint.UpperArmL, 44 * MathF.Sin(turn - 0.5f))
                .Turn(Joint.ForearmR, 34 * (1 + MathF.Cos(turn + 0.3f))).Turn(Joint.ForearmL, 34 * (1 + MathF.Cos(turn - 0.5f)))
                .Turn(Joint.ThighR, -44 * MathF.Sin(turn + 0.2f)).Turn(Joint.ThighL, -44 * MathF.Sin(turn - 0.6f))
                .Turn(Joint.ShinR, 30 * (1 - MathF.Cos(turn + 0.2f))).Turn(Joint.ShinL, 30 * (1 - MathF.Cos(turn - 0.6f))));
            if (i is 2 or 6)
            {
                script.Cue(Cue.Step);
            }
        }
        return script.End();
    }
}
