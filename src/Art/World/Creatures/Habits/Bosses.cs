using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Rig;
using static Vellmarch.Art.World.Motion.JointMovement;

namespace Vellmarch.Art.World.Creatures.Habits;

/// <summary>A well on the legs of a frog. The bucket is its tail and swings after everything; the little roof is its hat.</summary>
internal sealed class WellMoves : Repertoire
{
    private static readonly Knee Legs = new(OldWell.Bones, Bone.ThighR);

    protected override float Pace => 1.5f;

    protected override float Evades => 0.8f;

    protected override Posture Low(float much) => Legs.Fold(new Posture().Shift(Bone.Hips, 0, -0.30f * much, 0), 0.30f * much)
        .Turn(Bone.Head, 6 * much).Turn(Bone.Tail, -16 * much);

    protected override Posture High(float much) => new Posture().Shift(Bone.Hips, 0, 0.34f * much, 0).Turn(Bone.Hips, -10 * much)
        .TurnPair(Bone.ThighR, 40 * much).TurnPair(Bone.ShinR, -44 * much).TurnPair(Bone.FootR, 40 * much)
        .Shift(Bone.Head, 0, 0.24f * much, 0).Turn(Bone.Head, -8 * much, 0, 8 * much).Turn(Bone.Tail, 30 * much);

    protected override Posture Struck(float much) => Low(0.3f * much).Turn(Bone.Hips, -14 * much, 0, 6 * much)
        .Shift(Bone.Head, 0, 0.16f * much, 0).Turn(Bone.Head, -16 * much).Turn(Bone.Tail, 50 * much);

    protected override Posture Strike(float much) => new Posture().Shift(Bone.Hips, 0, 0.06f * much, 0.7f * much).Turn(Bone.Hips, 50 * much)
        .TurnPair(Bone.ThighR, 12 * much).TurnPair(Bone.ShinR, 10 * much)
        .Shift(Bone.Head, 0, 0.30f * much, 0).Turn(Bone.Head, -34 * much).Turn(Bone.Tail, -70 * much);

    /// <summary>Sits down on the target.</summary>
    protected override Posture Second(float much) => Low(1.2f * much).Shift(Bone.Root, 0, 0, 0.7f * much)
        .Shift(Bone.Head, 0, 0.24f * much, 0);

    protected override Posture Fallen(float bounce) => Low(1.5f).Turn(Bone.Hips, 10, 0, 16 - 4 * bounce).Turn(Bone.Head, 24, 0, 26)
        .Shift(Bone.Head, 0.22f, 0.04f, 0.10f);

    protected override Movement Idle() => new Script("Idle", loops: true).Key(0, Low(0)).Key(1.0f, Low(0.22f).Turn(Bone.Tail, 10, 0, 10))
        .Key(0.3f, Low(0.20f).Turn(Bone.Tail, 0, 0, 6))
        .Key(1.1f, Low(0).Turn(Bone.Tail, -8, 0, -8)).Key(0.5f, Low(0)).End();

    protected override Movement Gait(string name, float haste) => new Script(name, loops: true).Key(0, Low(0.9f))
        .Key(0.20f / haste, High(0.6f).Turn(Bone.Hips, 10)).Cue(Cue.Jump)
        .Key(0.20f / haste, High(0.9f * haste)).Key(0.18f / haste, High(0.2f)).Key(0.12f / haste, Low(0.9f)).Cue(Cue.Step).End();
}

/// <summary>A hill from the chest up. It does not walk: the land closes behind it and opens before it.</summary>
internal sealed class HillMoves : Repertoire
{
    protected override float Pace => 1.7f;

    protected override float Evades => 0.4f;

    protected override Posture Low(float much) => new Posture().Shift(Bone.Hips, 0, -0.16f * much, 0).Turn(Bone.Spine, 10 * much)
        .Turn(Bone.Head, 14 * much).TurnPair(Bone.UpperArmR, -10 * much, 0, 4 * much);

    protected override Posture High(float much) => new Posture().Shift(Bone.Hips, 0, 0.20f * much, 0).Turn(Bone.Spine, -14 * much)
        .Turn(Bone.Head, -16 * much).TurnPair(Bone.UpperArmR, -20 * much, 0, 84 * much)
        .TurnPair(Bone.ForearmR, 0, 0, 40 * much);

    protected override Posture Struck(float much) => new Posture().Turn(Bone.Spine, -12 * much, 8 * much)
        .Turn(Bone.Head, -18 * much, 14 * much).TurnPair(Bone.UpperArmR, 14 * much, 0, 20 * much);

    /// <summary>Both fists come down.</summary>
    protected override Posture Strike(float much) => new Posture().Turn(Bone.Spine, 34 * much).Turn(Bone.Head, -10 * much)
        .TurnPair(Bone.UpperArmR, -66 * much, 0, -6 * much).TurnPair(Bone.ForearmR, -24 * much);

    protected override Posture Drawn(float much) => High(much).TurnPair(Bone.UpperArmR, -100 * much, 0, 50 * much)
        .TurnPair(Bone.ForearmR, -40 * much);

    /// <summary>A yawn that carries things away.</summary>
    protected override Posture Second(float much) => High(0.5f * much).Turn(Bone.Head, 10 * much).Turn(Bone.Jaw, 24 * much);

    protected override Posture Fallen(float bounce) => new Posture().Shift(Bone.Hips, 0, -0.62f + 0.05f * bounce, 0).Turn(Bone.Spine, 28)
        .Turn(Bone.Head, 34, 0, 16).TurnPair(Bone.UpperArmR, -34, 0, 20);

    protected override Movement Idle() => new Script("Idle", loops: true).Key(0, Low(0)).Key(1.7f, Low(0.4f))
        .Key(0.4f, Low(0.4f).Turn(Bone.Head, 10, 0, 4)).Key(1.9f, Low(0)).End();

    protected override Movement Gait(string name, float haste)
    {
        const int Phases = 8;
        Script script = new(name, loops: true);
        for (int i = 0; i <= Phases; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Phases);
            script.Key(1.6f / haste / Phases, new Posture().Shift(Bone.Hips, 0, -0.10f + 0.06f * cos, 0)
                .Turn(Bone.Spine, 12, 10 * sin, 4 * sin).Turn(Bone.Head, 0, -8 * sin)
                .Turn(Bone.UpperArmR, -50 * sin, 0, 10).Turn(Bone.UpperArmL, 50 * sin, 0, -10));
            if (i is 2 or 6)
                script.Cue(Cue.Step);
        }
        return script.End();
    }
}

/// <summary>A coat as large as a barn. It moves like the small ones, only slower.</summary>
internal sealed class EveningMoves : DrifterMoves
{
    protected override float Pace => 1.7f;

    protected override float Evades => 0.8f;
}
