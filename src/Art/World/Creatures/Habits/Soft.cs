using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Rig;
using static Vellmarch.Art.World.Motion.JointMovement;

namespace Vellmarch.Art.World.Creatures.Habits;

/// <summary>Squashes, stretches and hops. The volume stays about the same.</summary>
internal sealed class HopperMoves : Repertoire
{
    protected override Posture Low(float much) => Squash(-0.36f * much);

    protected override Posture High(float much) => Squash(0.40f * much, 0.10f * much);

    protected override Posture Struck(float much) => Squash(-0.26f * much, 0, -0.14f * much, -24 * much, -16 * much);

    protected override Posture Strike(float much) => Squash(0.42f * much, 0.14f * much, 0.42f * much, 48 * much, -14 * much)
        .Turn(Bone.Jaw, 42 * much);

    /// <summary>Comes down from above.</summary>
    protected override Posture Second(float much) => Squash(-0.44f * much, 0, 0.40f * much);

    protected override Posture Fallen(float bounce) => Squash(-0.62f + 0.1f * bounce);

    protected override Movement Idle() =>
        new Script("Idle", loops: true).Key(0, Squash(0)).Key(0.55f, Squash(-0.10f)).Key(0.65f, Squash(0.07f)).Key(0.50f, Squash(0)).End();

    protected override Movement Gait(string name, float haste) => new Script(name, loops: true).Key(0, Squash(-0.26f * haste))
        .Key(0.12f / haste, Squash(0.30f * haste, 0.04f, lean: 14, lag: -16))
        .Cue(Cue.Jump).Key(0.14f / haste, Squash(0.10f, 0.26f * haste * haste, lean: 6, lag: 4))
        .Key(0.14f / haste, Squash(0.16f * haste, 0.04f, lean: -10, lag: 14)).Cue(Cue.Step)
        .Key(0.10f / haste, Squash(-0.26f * haste)).End();

    private static Posture Squash(float high, float lift = 0, float ahead = 0, float lean = 0, float lag = 0)
    {
        float wide = 1 / MathF.Sqrt(1 + high) - 1;
        return new Posture().Stretch(Bone.Hips, wide, high, wide).Shift(Bone.Hips, 0, lift, ahead).Turn(Bone.Hips, lean)
            .Turn(Bone.Head, lag).Turn(Bone.Chest, lag * 0.5f)
            .Turn(Bone.Tail, -lag);
    }
}

/// <summary>Hangs in the air; long sleeves follow late.</summary>
internal class DrifterMoves : Repertoire
{
    protected override Posture Low(float much) => Float(-0.10f * much, 0, 12 * much, 14 + 20 * much);

    protected override Posture High(float much) => Float(0.16f * much, 0, -14 * much, 14 + 100 * much);

    protected override Posture Struck(float much) => Float(0.04f, -0.20f * much, -34 * much, 60 * much);

    protected override Posture Drawn(float much) => Float(0.08f * much, -0.16f * much, -22 * much, 14 + 60 * much)
        .TurnPair(Bone.UpperArmR, 30 * much, 0, 14 + 50 * much);

    protected override Posture Strike(float much) => Float(-0.02f, 0.40f * much, 30 * much, 20).TurnPair(Bone.UpperArmR, -86 * much, 0, 8)
        .TurnPair(Bone.ForearmR, -20 * much).Turn(Bone.Jaw, 30 * much);

    protected override Posture Second(float much) => Float(0, 0.34f * much, 10, 20).Turn(Bone.Hips, 0, 150 * much)
        .TurnPair(Bone.UpperArmR, 0, 0, 80 * much);

    protected override Posture Fallen(float bounce) => Float(-0.26f + 0.05f * bounce, -0.05f, 60, 40).Stretch(Bone.Hips, 0.2f, -0.4f, 0.2f)
        .Turn(Bone.Head, 30);

    protected override Movement Idle() => Sway("Idle", 2.2f, 0, 1);

    protected override Movement Gait(string name, float haste) => Sway(name, 0.9f / haste, 20 * haste, 1.4f);

    private static Movement Sway(string name, float length, float lean, float wide)
    {
        const int Phases = 8;
        Script script = new(name, loops: true);
        for (int i = 0; i <= Phases; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Phases);
            script.Key(length / Phases, Float(0.035f * sin, 0, lean, 14 + 8 * wide * cos).Turn(Bone.Chest, 0, 0, 4 * wide * cos)
                .Turn(Bone.Head, -lean * 0.4f, 0, -5 * wide * sin)
                .TurnPair(Bone.ForearmR, lean * 0.6f + 8 * wide * sin).Turn(Bone.Tail, lean + 10 * cos)
                .Turn(Bone.Cape, lean * 0.8f + 6 * sin).Turn(Bone.CapeEnd, 8 * cos));
        }
        return script.End();
    }

    /// <param name="spread">How far the sleeves stand off the sides.</param>
    private static Posture Float(float lift, float ahead, float lean, float spread) => new Posture().Shift(Bone.Hips, 0, lift, ahead)
        .Turn(Bone.Hips, lean).Turn(Bone.Head, -lean * 0.5f)
        .TurnPair(Bone.UpperArmR, 0, 0, spread).Turn(Bone.Tail, lean * 0.6f);
}

/// <summary>The body rises with every beat of the wings.</summary>
internal sealed class FlapperMoves : Repertoire
{
    protected override Posture Low(float much) => Hover(40 * much, -0.08f * much, 0, 8 * much);

    protected override Posture High(float much) => Hover(-50 * much, 0.18f * much, 0, -12 * much);

    protected override Posture Struck(float much) => Hover(50 * much, 0.02f, -0.18f * much, -34 * much);

    protected override Posture Drawn(float much) => Hover(58 * much, 0.16f * much, -0.20f * much, -26 * much);

    protected override Posture Strike(float much) => Hover(-46 * much, -0.12f * much, 0.46f * much, 46 * much).Turn(Bone.Jaw, 34 * much);

    /// <summary>A gust.</summary>
    protected override Posture Second(float much) => Hover(-60 * much, 0.04f, 0.16f * much, -20 * much)
        .TurnPair(Bone.WingR, 0, -40 * much, -50 * much);

    protected override Posture Fallen(float bounce) => new Posture().Shift(Bone.Root, 0, 0.02f + 0.03f * bounce, 0)
        .Turn(Bone.Hips, 10, 0, 24).Turn(Bone.Head, 14, 0, 10)
        .TurnPair(Bone.WingR, 0, 20, -34).TurnPair(Bone.WingTipR, 0, 0, -20).TurnPair(Bone.ThighR, 60).Shift(Bone.Hips, 0, -0.30f, 0);

    protected override Movement Idle() => Beats("Idle", 0.64f, 0, 1);

    protected override Movement Gait(string name, float haste) => Beats(name, 0.36f / haste, 24 * haste, 1.2f);

    private static Posture Hover(float beat, float lift = 0, float ahead = 0, float lean = 0) => new Posture()
        .Shift(Bone.Hips, 0, lift, ahead).Turn(Bone.Hips, lean).Turn(Bone.Head, -lean * 0.6f).Turn(Bone.Tail, -lean * 0.5f + lift * 60)
        .TurnPair(Bone.WingR, 0, 0, beat).TurnPair(Bone.WingTipR, 0, 0, beat * 0.6f).TurnPair(Bone.ThighR, 10 + lean * 0.4f);

    private static Movement Beats(string name, float length, float lean, float wide)
    {
        const int Phases = 4, Count = 2;
        Script script = new(name, loops: true);
        for (int i = 0; i <= Phases * Count; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Phases);
            script.Key(length / Phases, Hover(38 * wide * cos, -0.030f * sin, 0, lean).TurnPair(Bone.WingTipR, 0, 0, 30 * wide * sin));
        }
        return script.End();
    }
}
