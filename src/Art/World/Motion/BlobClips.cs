using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.Rig;
using static Vellmarch.Art.World.Motion.JointMovement;

namespace Vellmarch.Art.World.Motion;

/// <summary>For beings without limbs: they squash, stretch and hop. The volume stays about the same.</summary>
public static class BlobClips
{
    private static Posture Squash(float high, float lift = 0, float ahead = 0, float lean = 0, float headLag = 0)
    {
        float wide = 1 / MathF.Sqrt(1 + high) - 1;
        return new Posture().Stretch(Bone.Hips, wide, high, wide).Shift(Bone.Hips, 0, lift, ahead).Turn(Bone.Hips, lean)
            .Turn(Bone.Head, headLag).Turn(Bone.Chest, headLag * 0.5f);
    }

    public static readonly Movement[] All =
    [
        new Script("Idle", loops: true).Key(0, Squash(0)).Key(0.55f, Squash(-0.10f)).Key(0.65f, Squash(0.07f)).Key(0.50f, Squash(0)).End(),
        new Script("Run", loops: true).Key(0, Squash(-0.26f)).Key(0.12f, Squash(0.30f, 0.04f, lean: 14, headLag: -16)).Cue(Cue.Jump)
            .Key(0.14f, Squash(0.10f, 0.26f, lean: 6, headLag: 4)).Key(0.14f, Squash(0.16f, 0.04f, lean: -10, headLag: 14)).Cue(Cue.Step)
            .Key(0.10f, Squash(-0.26f)).End(),
        new Script("Jump").Key(0, Squash(0)).Key(0.14f, Squash(-0.36f)).Cue(Cue.Jump).Key(0.12f, Squash(0.42f, 0.10f))
            .Key(0.20f, Squash(0.05f, 0.16f)).Key(0.14f, Squash(-0.34f)).Cue(Cue.Landing).Key(0.14f, Squash(0.12f)).Key(0.14f, Squash(0))
            .End(),
        new Script("Wound").Key(0, Squash(0)).Mood(Mood.Hurt).Key(0.07f, Squash(-0.30f, 0, -0.14f, -24, -20))
            .Key(0.14f, Squash(0.20f, 0, -0.10f, 10, 14)).Key(0.14f, Squash(-0.10f, 0, -0.04f)).Key(0.16f, Squash(0)).End(),
        new Script("Block").Key(0, Squash(0)).Mood(Mood.Grim).Key(0.09f, Squash(-0.32f)).Cue(Cue.Hit).Key(0.10f, Squash(-0.38f, 0, -0.06f))
            .Key(0.20f, Squash(0.08f)).Key(0.14f, Squash(0)).End(),
        new Script("Dodge").Key(0, Squash(0)).Key(0.08f, Squash(-0.30f)).Cue(Cue.Jump).Key(0.14f, Squash(0.34f, 0.16f, -0.30f, -20))
            .Key(0.12f, Squash(-0.28f, 0, -0.34f)).Cue(Cue.Landing).Key(0.16f, Squash(0.10f, 0.08f, -0.14f)).Key(0.14f, Squash(0)).End(),
        new Script("Dead").Key(0, Squash(0)).Mood(Mood.Hurt).Key(0.10f, Squash(0.36f, 0.04f, 0, -10)).Mood(Mood.Faint)
            .Key(0.22f, Squash(-0.50f))
            .Key(0.20f, Squash(-0.62f)).Cue(Cue.Landing).Key(0.30f, Squash(-0.66f)).End(),
        new Script("Atk_0").Key(0, Squash(0)).Mood(Mood.Grim).Key(0.22f, Squash(-0.36f, 0, -0.10f, -16, -8))
            .Key(0.10f, Squash(-0.40f, 0, -0.14f, -18, -8)).Cue(Cue.Whoop).Mood(Mood.Shout)
            .Key(0.10f, Squash(0.46f, 0.16f, 0.42f, 50, -14)).Cue(Cue.Hit).Key(0.12f, Squash(-0.20f, 0.06f, 0.30f, 10, 20)).Mood(Mood.Calm)
            .Key(0.16f, Squash(0.14f, 0.10f, 0.12f)).Key(0.16f, Squash(-0.10f)).Key(0.12f, Squash(0)).End(),
        new Script("Cast").Key(0, Squash(0)).Mood(Mood.Blink).Key(0.30f, Squash(-0.30f)).Key(0.30f, Squash(0.36f, 0, 0, 0, -10))
            .Cue(Cue.Cast)
            .Mood(Mood.Shout).Key(0.14f, Squash(-0.16f)).Cue(Cue.Hit).Mood(Mood.Calm).Key(0.20f, Squash(0.08f)).Key(0.20f, Squash(0)).End(),
        new Script("Victory").Key(0, Squash(0)).Mood(Mood.Joy).Key(0.12f, Squash(-0.30f)).Key(0.14f, Squash(0.34f, 0.20f))
            .Key(0.14f, Squash(-0.28f)).Key(0.14f, Squash(0.30f, 0.16f)).Key(0.14f, Squash(-0.20f)).Key(0.20f, Squash(0)).End(),
    ];
}
