using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Rig;
using static Vellmarch.Art.World.Motion.JointMovement;

namespace Vellmarch.Art.World.Creatures.Habits;

/// <summary>Waddles on three stiff legs: the third one is the tail of the anatomy.</summary>
internal sealed class TripodMoves : Repertoire
{
    protected override Posture Low(float much) => new Posture().Shift(Bone.Hips, 0, -0.09f * much, 0)
        .TurnPair(Bone.ThighR, -16 * much, 0, 20 * much).Turn(Bone.Tail, 24 * much).Turn(Bone.Head, 8 * much);

    protected override Posture High(float much) => new Posture().Shift(Bone.Hips, 0, 0.06f * much, 0).Turn(Bone.Head, -20 * much)
        .Stretch(Bone.Head, 0.08f * much, 0.14f * much, 0.08f * much)
        .TurnPair(Bone.ThighR, 4 * much, 0, -8 * much).Turn(Bone.Tail, -8 * much);

    protected override Posture Struck(float much) => new Posture().Turn(Bone.Root, -20 * much).Shift(Bone.Root, 0, 0, -0.12f * much)
        .Turn(Bone.Head, -26 * much, 20 * much);

    protected override Posture Strike(float much) => new Posture().Turn(Bone.Root, 20 * much).Shift(Bone.Root, 0, 0.05f, 0.26f * much)
        .Turn(Bone.Head, 26 * much).Stretch(Bone.Head, 0.12f * much, 0.12f * much, 0.12f * much);

    protected override Posture Second(float much) => new Posture().Turn(Bone.Head, 0, 180 * much).Shift(Bone.Root, 0, 0.04f, 0.20f * much);

    protected override Posture Fallen(float bounce) => new Posture().Turn(Bone.Root, 0, 0, 80 - 8 * bounce)
        .Shift(Bone.Root, 0.16f, 0.10f, 0).TurnPair(Bone.ThighR, -20, 0, 14).Turn(Bone.Tail, 20).Turn(Bone.Head, 16, 0, 10);

    protected override Movement Idle() => new Script("Idle", loops: true).Key(0, Low(0)).Key(0.9f, Low(0.12f).Turn(Bone.Head, 0, 30))
        .Key(0.5f, Low(0.12f).Turn(Bone.Head, 0, 32))
        .Key(0.9f, Low(0.05f).Turn(Bone.Head, 0, -26)).Key(0.5f, Low(0.05f).Turn(Bone.Head, 0, -28)).Key(0.7f, Low(0)).End();

    protected override Movement Gait(string name, float haste)
    {
        const int Phases = 6;
        Script script = new(name, loops: true);
        for (int i = 0; i <= Phases; i++)
        {
            float turn = MathF.Tau * i / Phases, wide = 26 * haste;
            script.Key(0.5f / haste / Phases, new Posture().Turn(Bone.Root, 0, 0, 9 * haste * MathF.Sin(turn))
                .Shift(Bone.Hips, 0, 0.02f * MathF.Cos(turn * 2), 0)
                .Turn(Bone.ThighR, -wide * MathF.Sin(turn)).Turn(Bone.ThighL, wide * MathF.Sin(turn))
                .Turn(Bone.Tail, wide * MathF.Cos(turn)).Turn(Bone.Head, 4, 0, -7 * MathF.Sin(turn)));
            if (i is 2 or 5)
                script.Cue(Cue.Step);
        }
        return script.End();
    }
}

/// <summary>Rolls: the right and left "legs" are its wheels.</summary>
internal sealed class CartMoves : Repertoire
{
    protected override float Pace => 1.2f;

    protected override Posture Low(float much) => new Posture().Shift(Bone.Chest, 0, -0.03f * much, 0).Turn(Bone.Hips, 4 * much)
        .Turn(Bone.Head, 4 * much).Turn(Bone.Tail, 10 * much);

    protected override Posture High(float much) => new Posture().Turn(Bone.Root, -16 * much).Shift(Bone.Root, 0, 0.02f, 0)
        .Turn(Bone.Head, -8 * much).Turn(Bone.Tail, -14 * much).Stretch(Bone.Chest, 0, 0.08f * much, 0);

    protected override Posture Struck(float much) => new Posture().Turn(Bone.Root, -12 * much).Shift(Bone.Root, 0, 0, -0.16f * much)
        .Turn(Bone.Head, -14 * much).Turn(Bone.Tail, 24 * much).TurnPair(Bone.ThighR, -60 * much);

    protected override Posture Strike(float much) => new Posture().Turn(Bone.Root, 12 * much).Shift(Bone.Root, 0, 0, 0.40f * much)
        .Turn(Bone.Head, 62 * much).Turn(Bone.Tail, -24 * much).TurnPair(Bone.ThighR, 150 * much);

    protected override Posture Second(float much) => new Posture().Shift(Bone.Root, 0, 0, 0.46f * much).Turn(Bone.Head, 10 * much)
        .TurnPair(Bone.ThighR, 170 * much);

    protected override Posture Fallen(float bounce) => new Posture().Turn(Bone.Root, 16, 0, 14 - 4 * bounce).Shift(Bone.Root, 0, -0.03f, 0)
        .Turn(Bone.Head, 20, 0, 12).Turn(Bone.Tail, 30);

    protected override Movement Idle() => new Script("Idle", loops: true).Key(0, Low(0)).Key(0.7f, Low(0.4f).Turn(Bone.Tail, 0, 0, 6))
        .Key(0.7f, Low(0).Turn(Bone.Tail, 0, 0, -6)).Key(0.7f, Low(0)).End();

    protected override Movement Gait(string name, float haste)
    {
        const int Phases = 8;
        Script script = new(name, loops: true);
        for (int i = 0; i <= Phases; i++)
        {
            float turn = MathF.Tau * i / Phases;
            script.Key(0.8f / haste / Phases, new Posture().TurnPair(Bone.ThighR, 360f * i / Phases)
                .Turn(Bone.Hips, 2 * MathF.Sin(turn * 2), 0, 2 * MathF.Sin(turn)).Shift(Bone.Chest, 0, 0.008f * MathF.Cos(turn * 2), 0)
                .Turn(Bone.Head, -4, 0, 3 * MathF.Cos(turn)).Turn(Bone.Tail, -10 * haste, 0, 8 * MathF.Sin(turn)));
            if (i is 2 or 6)
                script.Cue(Cue.Step);
        }
        return script.End();
    }
}
