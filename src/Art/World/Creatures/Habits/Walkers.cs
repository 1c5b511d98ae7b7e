using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Rig;
using static Vellmarch.Art.World.Motion.JointMovement;

namespace Vellmarch.Art.World.Creatures.Habits;

/// <summary>On four legs: the front ones are the arms of the anatomy.</summary>
internal class BeastMoves : Repertoire
{
    private static readonly Knee Front = new(Stable.HorseBones, Bone.UpperArmR), Hind = new(Stable.HorseBones, Bone.ThighR);

    protected override Posture Low(float much) => Hind.Fold(Front.Fold(new Posture(), 0.075f * much), 0.075f * much)
        .Shift(Bone.Hips, 0, -0.075f * much, 0).Turn(Bone.Neck, 16 * much).Turn(Bone.Tail, -8 * much);

    /// <summary>Up on the hind legs.</summary>
    protected override Posture High(float much) => new Posture().Turn(Bone.Root, -34 * much)
        .Shift(Bone.Root, 0, 0.06f * much, -0.04f * much).Turn(Bone.Neck, 20 * much)
        .Turn(Bone.Tail, 24 * much).TurnPair(Bone.UpperArmR, -50 * much).TurnPair(Bone.ForearmR, 50 * much)
        .TurnPair(Bone.ThighR, 34 * much);

    protected override Posture Struck(float much) => new Posture().Turn(Bone.Root, -14 * much).Shift(Bone.Root, 0, 0.02f, -0.12f * much)
        .Turn(Bone.Neck, -20 * much, 16 * much, 10 * much)
        .TurnPair(Bone.UpperArmR, -26 * much).TurnPair(Bone.ForearmR, 30 * much).TurnPair(Bone.ThighR, 14 * much);

    protected override Posture Strike(float much) => Leap(-14 * much, -56 * much, 30 * much).Turn(Bone.Neck, -14 * much)
        .Turn(Bone.Jaw, 30 * much).Shift(Bone.Root, 0, 0.09f * much, 0.36f * much);

    /// <summary>Head down and through.</summary>
    protected override Posture Second(float much) => Leap(12 * much, -30 * much, 40 * much).Turn(Bone.Neck, 34 * much)
        .Shift(Bone.Root, 0, 0, 0.40f * much);

    protected override Posture Fallen(float bounce) => new Posture().Turn(Bone.Root, 0, 0, 72 - 6 * bounce)
        .Shift(Bone.Root, 0.20f, 0.10f + 0.03f * bounce, 0)
        .Turn(Bone.Neck, 10, 0, -18).TurnPair(Bone.UpperArmR, -24).TurnPair(Bone.ThighR, 20).TurnPair(Bone.ForearmR, 30)
        .TurnPair(Bone.ShinR, 20);

    protected override Movement Idle() => new Script("Idle", loops: true).Key(0, Low(0))
        .Key(1.0f, Low(0.16f).Turn(Bone.Neck, 5).Turn(Bone.Tail, 0, 14))
        .Key(0.5f, Low(0.08f).Turn(Bone.Neck, 2, 6).Turn(Bone.Tail, 0, -6)).Key(0.9f, Low(0)).End();

    protected override Movement Gait(string name, float haste)
    {
        const int Phases = 8;
        Script script = new(name, loops: true);
        bool walks = haste < 1;
        float wide = walks ? 24 : 44, length = walks ? 0.92f : 0.46f;
        for (int i = 0; i <= Phases; i++)
        {
            // Walking legs take turns across the body; in a gallop the hind ones push and the front ones reach.
            float turn = MathF.Tau * i / Phases, rock = MathF.Sin(turn) * (walks ? 0.25f : 1), other = walks ? MathF.PI : -0.8f;
            script.Key(length / Phases, new Posture()
                .Shift(Bone.Hips, 0, 0.035f * MathF.Cos(turn * (walks ? 2 : 1)) * haste * haste, 0).Turn(Bone.Hips, 9 * rock)
                .Turn(Bone.Neck, -10 * rock + 4).Turn(Bone.Tail, -24 * haste + 16 * rock)
                .Turn(Bone.UpperArmR, wide * MathF.Sin(turn + 0.3f)).Turn(Bone.UpperArmL, wide * MathF.Sin(turn + 0.3f + other))
                .Turn(Bone.ForearmR, wide * 0.8f * (1 + MathF.Cos(turn + 0.3f)))
                .Turn(Bone.ForearmL, wide * 0.8f * (1 + MathF.Cos(turn + 0.3f + other)))
                .Turn(Bone.ThighR, -wide * MathF.Sin(turn + 0.2f)).Turn(Bone.ThighL, -wide * MathF.Sin(turn + 0.2f + other))
                .Turn(Bone.ShinR, wide * 0.7f * (1 - MathF.Cos(turn + 0.2f)))
                .Turn(Bone.ShinL, wide * 0.7f * (1 - MathF.Cos(turn + 0.2f + other))));
            if (i is 2 or 6)
                script.Cue(Cue.Step);
        }
        return script.End();
    }

    protected static Posture Leap(float pitch, float front, float hind) => new Posture().Turn(Bone.Hips, pitch)
        .Turn(Bone.Neck, -pitch * 0.5f).Turn(Bone.Tail, -20)
        .TurnPair(Bone.UpperArmR, front).TurnPair(Bone.ForearmR, 30).TurnPair(Bone.ThighR, hind).TurnPair(Bone.ShinR, 20);
}

/// <summary>Moves of a mount with a rider: it rears less and stays on its feet when the rider falls.</summary>
internal sealed class HorseMoves : BeastMoves
{
    protected override float Evades => 0.5f;

    protected override Posture High(float much) => base.High(much * 0.6f);

    protected override Posture Strike(float much) => Leap(-8 * much, -40 * much, 26 * much).Shift(Bone.Root, 0, 0.05f * much, 0.34f * much);

    protected override Posture Fallen(float bounce) => Low(0.9f - 0.2f * bounce).Turn(Bone.Neck, 46).Turn(Bone.Tail, 10);
}

/// <summary>Runs on two long legs and balances with its neck.</summary>
internal sealed class BirdMoves : Repertoire
{
    private static readonly Knee Legs = new(Stable.BirdBones, Bone.ThighR);

    protected override float Evades => 0.5f;

    protected override Posture Low(float much) => Legs.Fold(new Posture().Shift(Bone.Hips, 0, -0.12f * much, 0), 0.12f * much)
        .Turn(Bone.Neck, 14 * much).Turn(Bone.Head, -10 * much).TurnPair(Bone.WingR, 0, 0, 8 * much);

    protected override Posture High(float much) => new Posture().Turn(Bone.Hips, -14 * much).Turn(Bone.Neck, -10 * much)
        .Turn(Bone.Head, 16 * much).Turn(Bone.Tail, -30 * much)
        .TurnPair(Bone.WingR, 0, 0, 74 * much).TurnPair(Bone.ThighR, 14 * much);

    protected override Posture Struck(float much) => new Posture().Turn(Bone.Hips, -18 * much).Shift(Bone.Root, 0, 0, -0.14f * much)
        .Turn(Bone.Neck, -24 * much, 14 * much).TurnPair(Bone.WingR, 0, 0, 50 * much)
        .TurnPair(Bone.ThighR, 18 * much);

    protected override Posture Strike(float much) => new Posture().Turn(Bone.Hips, 26 * much).Shift(Bone.Root, 0, 0, 0.30f * much)
        .Turn(Bone.Neck, 40 * much).Turn(Bone.Head, -46 * much).Turn(Bone.Jaw, 24 * much)
        .TurnPair(Bone.WingR, 0, 0, 40 * much).Turn(Bone.ThighR, -50 * much).Turn(Bone.ThighL, 10 * much);

    protected override Posture Fallen(float bounce) => Low(1.6f).Turn(Bone.Neck, 60).Turn(Bone.Head, 20)
        .TurnPair(Bone.WingR, 0, 0, 14 + 10 * bounce);

    protected override Movement Idle() => new Script("Idle", loops: true).Key(0, Low(0)).Key(0.8f, Low(0.1f).Turn(Bone.Head, 0, 24))
        .Key(0.2f, Low(0.1f).Turn(Bone.Head, 0, 26, 10))
        .Key(0.7f, Low(0.05f).Turn(Bone.Head, 0, -14)).Key(0.8f, Low(0)).End();

    protected override Movement Gait(string name, float haste)
    {
        const int Phases = 8;
        Script script = new(name, loops: true);
        for (int i = 0; i <= Phases; i++)
        {
            float turn = MathF.Tau * i / Phases, wide = 52 * haste;
            script.Key((haste < 1 ? 0.8f : 0.44f) / Phases, new Posture().Shift(Bone.Hips, 0, -0.02f + 0.03f * MathF.Cos(turn * 2), 0)
                .Turn(Bone.Hips, 8 * haste, 6 * MathF.Sin(turn))
                .Turn(Bone.Neck, 8 * MathF.Cos(turn * 2) * haste).Turn(Bone.Head, -6 * MathF.Cos(turn * 2))
                .TurnPair(Bone.WingR, 0, 0, 12 * haste * (1 + MathF.Cos(turn * 2)))
                .Turn(Bone.ThighR, -wide * MathF.Sin(turn)).Turn(Bone.ThighL, wide * MathF.Sin(turn))
                .Turn(Bone.ShinR, wide * (0.3f + MathF.Max(0, MathF.Cos(turn))))
                .Turn(Bone.ShinL, wide * (0.3f + MathF.Max(0, -MathF.Cos(turn)))));
            if (i is 2 or 6)
                script.Cue(Cue.Step);
        }
        return script.End();
    }
}
