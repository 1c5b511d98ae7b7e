using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.Rig;
using static Vellmarch.Art.World.Motion.JointMovement;

namespace Vellmarch.Art.World.Motion;

/// <summary>For beings that hover: the body rises with every beat of the wings.</summary>
public static class WingClips
{
    public static readonly Movement[] All =
    [
        Beats("Idle", 0.56f, 2, lean: 0, wide: 1),
        Beats("Run", 0.36f, 2, lean: 24, wide: 1.2f),
        new Script("Jump").Key(0, Hover(0)).Key(0.12f, Hover(40, -0.06f)).Cue(Cue.Jump).Key(0.14f, Hover(-50, 0.14f))
            .Key(0.16f, Hover(30, 0.10f))
            .Cue(Cue.Landing).Key(0.22f, Hover(0)).End(),
        new Script("Wound").Key(0, Hover(0)).Mood(Mood.Hurt).Key(0.08f, Hover(50, 0.02f, -0.18f, -34))
            .Key(0.20f, Hover(-30, -0.10f, -0.12f, 10))
            .Key(0.30f, Hover(0)).End(),
        new Script("Block").Key(0, Hover(0)).Mood(Mood.Grim).Key(0.10f, Hover(-20, 0, -0.04f, 10).TurnPair(Bone.WingR, 0, -70, 10))
            .Cue(Cue.Hit)
            .Key(0.18f, Hover(-20, 0, -0.08f, 10).TurnPair(Bone.WingR, 0, -66, 10)).Key(0.24f, Hover(0)).End(),
        new Script("Dodge").Key(0, Hover(0)).Key(0.08f, Hover(40, -0.05f)).Cue(Cue.Jump).Key(0.14f, Hover(-50, 0.16f, -0.30f, -26))
            .Key(0.16f, Hover(20, 0.06f, -0.22f)).Cue(Cue.Landing).Key(0.24f, Hover(0)).End(),
        new Script("Dead").Key(0, Hover(0)).Mood(Mood.Hurt).Key(0.12f, Hover(60, 0.06f, -0.10f, -30)).Mood(Mood.Faint)
            .Key(0.28f, Grounded(0.02f))
            .Cue(Cue.Landing).Key(0.08f, Grounded(0.05f)).Key(0.10f, Grounded(0.02f)).End(),
        new Script("Atk_0").Key(0, Hover(0)).Mood(Mood.Grim).Key(0.22f, Hover(56, 0.14f, -0.16f, -24))
            .Key(0.10f, Hover(60, 0.16f, -0.20f, -28))
            .Cue(Cue.Whoop).Mood(Mood.Shout)
            .Key(0.10f, Hover(-46, -0.10f, 0.46f, 46).Turn(Bone.Jaw, 34)).Cue(Cue.Hit).Key(0.16f, Hover(30, 0.04f, 0.26f, -8))
            .Mood(Mood.Calm)
            .Key(0.32f, Hover(0)).End(),
        new Script("Cast").Key(0, Hover(0)).Mood(Mood.Grim).Key(0.30f, Hover(50, 0.10f, -0.10f, -20)).Cue(Cue.Cast)
            .Key(0.20f, Hover(56, 0.12f, -0.12f, -24)).Mood(Mood.Shout).Key(0.10f, Hover(-30, 0, 0.16f, 20).Turn(Bone.Jaw, 36)).Cue(Cue.Hit)
        .Key(0.30f, Hover(-10, 0, 0.10f, 14).Turn(Bone.Jaw, 30)).Mood(Mood.Calm).Key(0.30f, Hover(0)).End(),
        new Script("Victory").Key(0, Hover(0)).Mood(Mood.Joy).Key(0.16f, Hover(50, -0.04f)).Key(0.16f, Hover(-50, 0.18f))
            .Key(0.20f, Hover(50, 0.06f)).Key(0.16f, Hover(-50, 0.18f)).Key(0.26f, Hover(0)).End(),
    ];

    private static Posture Hover(float beat, float lift = 0, float ahead = 0, float lean = 0) => new Posture()
        .Shift(Bone.Hips, 0, lift, ahead).Turn(Bone.Hips, lean).Turn(Bone.Head, -lean * 0.6f).Turn(Bone.Tail, -lean * 0.5f + lift * 60)
        .TurnPair(Bone.WingR, 0, 0, beat).TurnPair(Bone.WingTipR, 0, 0, beat * 0.6f).TurnPair(Bone.ThighR, 10 + lean * 0.4f);

    /// <summary>Sunk to the ground with the wings spread flat.</summary>
    private static Posture Grounded(float lift) => new Posture().Shift(Bone.Root, 0, lift, 0).Turn(Bone.Hips, 10, 0, 24)
        .Turn(Bone.Head, 14, 0, 10)
        .TurnPair(Bone.WingR, 0, 20, -34).TurnPair(Bone.WingTipR, 0, 0, -20).TurnPair(Bone.ThighR, 60)
        .Shift(Bone.Hips, 0, -0.24f, 0);

    private static Movement Beats(string name, float length, int beats, float lean, float wide)
    {
        const int Phases = 4;
        var script = new Script(name, loops: true);
        for (int i = 0; i <= Phases * beats; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Phases);
            script.Key(length / Phases, Hover(38 * wide * cos, -0.030f * sin, 0, lean).TurnPair(Bone.WingTipR, 0, 0, 30 * wide * sin));
        }
        return script.End();
    }
}
