using System.Numerics;
using Vellmarch.Art.World.Painting;

namespace Vellmarch.Art.World.Motion;

/// <summary>Clips that people have with every weapon. Each clip starts from the guard and returns to it.</summary>
public static class PeopleClips
{
    public static StanceMovement Idle(Stance guard)
    {
        Stance breath = guard with
        {
            Hips = guard.Hips + new Vector3(0, -0.035f, 0),
            ChestTurn = guard.ChestTurn + new Vector3(3.5f, 0, 0),
            HeadTurn = guard.HeadTurn + new Vector3(1.5f, 0, 0),
            HandR = guard.HandR + new Vector3(0.02f, -0.05f, 0),
            HandL = guard.HandL + new Vector3(0.02f, -0.05f, 0),
            Wings = guard.Wings + new Vector3(-12, 0, 0),
        };
        return new StanceMovement.Script("Idle", loops: true)
            .Key(0, guard).Key(0.95f, breath).Key(1.05f, guard).End();
    }

    /// <summary>Waiting people look about and scratch their heads.</summary>
    public static StanceMovement Wait(Stance guard)
    {
        Stance look = guard with { Hips = guard.Hips + new Vector3(0.05f, -0.02f, 0), ChestTurn = new(0, 14, -3),
            HeadTurn = new(-4, 34, 4) };
        Stance scratch = guard with
        {
            Hips = guard.Hips + new Vector3(-0.04f, -0.02f, 0), ChestTurn = new(2, -6, 3), HeadTurn = new(8, -6, -9), SecondGrip = 0,
            HandL = new(0.40f, 0.52f, 0.26f), AimL = Vector3.Zero,
        };
        return new StanceMovement.Script("Idle1", loops: true)
            .Key(0, guard).Key(0.50f, look).Key(0.80f, look).Key(0.45f, scratch).Mood(Mood.Blink)
            .Key(0.14f, scratch with { HandL = new(0.36f, 0.58f, 0.20f) })
            .Key(0.14f, scratch).Key(0.14f, scratch with { HandL = new(0.36f, 0.58f, 0.20f) }).Key(0.30f, scratch).Mood(Mood.Calm)
            .Key(0.45f, guard).End();
    }

    /// <summary>Leaning into it, with big steps.</summary>
    public static StanceMovement Run(Stance guard) => Stride("Run", guard, seconds: 0.58f, effort: 1);

    public static StanceMovement Walk(Stance guard) => Stride("Walk", guard, seconds: 0.96f, effort: 0.45f);

    /// <summary>Two steps. The weapon trails, so that it never hides the face.</summary>
    /// <param name="effort">Scales steps, lean and swing of the arms; 1 is a run.</param>
    private static StanceMovement Stride(string name, Stance guard, float seconds, float effort)
    {
        const int Phases = 8;
        StanceMovement.Script script = new(name, loops: true);
        for (int i = 0; i <= Phases; i++)
        {
            float phase = (float)i / Phases;
            (Vector3 right, float toeRight) = Step(phase);
            (Vector3 left, float toeLeft) = Step(phase + 0.5f);
            float swing = effort * MathF.Cos(phase * MathF.Tau), bounce = effort * MathF.Cos(phase * 2 * MathF.Tau - 0.9f);
            // Runners take steps that would topple a walker, and sink into them.
            Vector3 reach = new(1, effort, 0.05f + 1.25f * effort);
            script.Key(seconds / Phases, guard with
            {
                Hips = new Vector3(0, -0.01f - 0.11f * effort - 0.07f * bounce, 0),
                HipsTurn = new Vector3(10 * effort, -9 * swing, 0),
                ChestTurn = new Vector3(12 * effort, 20 * swing, 0),
                HeadTurn = new Vector3(4 * effort, 0, 0),
                HandR = Vector3.Lerp(guard.HandR, new Vector3(0.42f, -0.50f, -0.15f), 0.7f) + new Vector3(0, 0.05f * bounce,
                    -0.30f * swing),
                HandL = Vector3.Lerp(guard.HandL, new Vector3(0.30f, -0.55f, 0.10f), 0.6f) + new Vector3(0, 0.05f * bounce, 0.40f * swing),
                FootR = right * reach, FootL = left * reach, ToeR = new Vector2(toeRight * effort, 0),
                    ToeL = new Vector2(toeLeft * effort, 0),
                Wings = new Vector3(10 + 14 * bounce, 34, 0),
            });
            if (i is 1 or 5)
                script.Cue(Cue.Step);
        }
        return script.End();
    }

    /// <summary>One foot through a stride: heel down ahead, under the body, pushed off behind, swung forward.</summary>
    private static (Vector3 Place, float Toe) Step(float phase)
    {
        ReadOnlySpan<(float Up, float Ahead, float Toe)> way =
        [
            (0.10f, 0.62f, -22), (0, 0.34f, 0), (0, -0.06f, 0), (0.05f, -0.46f, 24),
            (0.24f, -0.74f, 62), (0.50f, -0.52f, 74), (0.48f, 0.02f, 44), (0.30f, 0.48f, 0),
        ];
        (float up, float ahead, float toe) = way[(int)MathF.Round(phase * way.Length) % way.Length];
        return (new Vector3(-0.04f, up, ahead), toe);
    }

    /// <summary>Sits on something as high as the knees, hands in the lap.</summary>
    public static StanceMovement Sit(Stance guard)
    {
        Stance seat = guard with
        {
            Hips = new(0, -0.50f, -0.30f), HipsTurn = new(-6, 0, 0), ChestTurn = new(8, 0, 0), HeadTurn = new(0, 0, 0), SecondGrip = 0,
            HandR = new(-0.15f, -0.72f, 0.42f), HandL = new(-0.10f, -0.74f, 0.40f), HeldR = 0, HeldL = 0, AimR = default, AimL = default,
            FootR = new(0.04f, 0, 0.42f), FootL = new(0.04f, 0, 0.48f), ToeR = new(-6, 8), ToeL = new(-6, 8), Wings = new(-20, 30, 0),
        };
        Stance breath = seat with { ChestTurn = new(5, 0, 0), HeadTurn = new(3, 8, 3) };
        return new StanceMovement.Script("Sit", loops: true).Key(0, seat).Key(1.3f, breath).Key(1.5f, seat).End();
    }

    public static StanceMovement Jump(Stance guard)
    {
        Stance crouch = guard with
        {
            Hips = new(0, -0.38f, 0), HipsTurn = new(16, 0, 0), ChestTurn = new(18, 0, 0), HeadTurn = new(-8, 0, 0),
            HandR = new(0.45f, -0.65f, -0.40f), HandL = new(0.45f, -0.65f, -0.40f), Wings = new(40, 30, 0),
        };
        Stance flight = guard with
        {
            Hips = new(0, 0.10f, 0), HipsTurn = new(4, 0, 0), ChestTurn = new(-8, 0, 0), HeadTurn = new(6, 0, 0),
            HandR = new(0.75f, 0.35f, 0.25f), HandL = new(0.75f, 0.45f, 0.25f),
            FootR = new(0.04f, 0.20f, -0.34f), FootL = new(0.04f, 0.46f, 0.22f), ToeR = new(55, 0), ToeL = new(28, 0),
                Wings = new(-30, 10, 0),
        };
        return new StanceMovement.Script("Jump")
            .Key(0, guard).Key(0.12f, crouch).Cue(Cue.Jump).Key(0.14f, flight)
            .Key(0.20f, flight with { HandR = new(0.75f, 0.10f, 0.30f), HandL = new(0.75f, 0.20f, 0.30f) })
            .Key(0.12f, crouch).Cue(Cue.Landing).Key(0.24f, guard).End();
    }

    public static StanceMovement Wound(Stance guard)
    {
        Stance struck = guard with
        {
            Hips = new(0, -0.10f, -0.34f), HipsTurn = new(-16, 0, 0), ChestTurn = new(-22, -16, 8), HeadTurn = new(-26, -14, 12),
            HandR = new(0.85f, -0.10f, 0.30f), HandL = new(0.80f, 0.05f, 0.45f),
            FootR = new(0.10f, 0, -0.62f), FootL = new(0.08f, 0.14f, 0.06f), ToeL = new(-24, 0), Wings = new(50, 0, 0),
        };
        Stance bent = guard with
        {
            Hips = new(0, -0.26f, -0.24f), HipsTurn = new(12, 6, 0), ChestTurn = new(26, 6, 0), HeadTurn = new(18, 0, 4),
            HandR = new(0.40f, -0.70f, 0.35f), HandL = new(-0.10f, -0.55f, 0.42f), FootR = new(0.12f, 0, -0.56f),
                FootL = new(0.10f, 0, 0.10f),
        };
        return new StanceMovement.Script("Wound")
            .Key(0, guard).Mood(Mood.Hurt).Key(0.08f, struck).Key(0.20f, bent).Key(0.16f, bent).Mood(Mood.Grim).Key(0.28f, guard).End();
    }

    public static StanceMovement Block(Stance guard)
    {
        Stance brace = guard with
        {
            Hips = new(0, -0.30f, -0.08f), HipsTurn = new(8, -12, 0), ChestTurn = new(8, -14, 0), HeadTurn = new(8, 0, 0),
            HandR = new(-0.05f, -0.05f, 0.72f), AimR = new(-0.75f, 0.66f, 0.10f), EdgeR = new(0, 0, 1),
            HandL = new(0.02f, -0.10f, 0.80f), AimL = new(0.1f, 1, 0), EdgeL = new(0, 0, 1), SecondGrip = 0,
            FootR = new(0.14f, 0, -0.50f), FootL = new(0.12f, 0, 0.34f),
        };
        Stance pushed = brace with { Hips = new(0, -0.36f, -0.22f), ChestTurn = new(2, -14, 0), HandR = new(0, -0.05f, 0.56f),
            HandL = new(0.04f, -0.10f, 0.62f) };
        return new StanceMovement.Script("Block")
            .Key(0, guard).Mood(Mood.Grim).Key(0.10f, brace).Key(0.07f, pushed).Key(0.16f, brace).Key(0.26f, guard).End();
    }

    /// <summary>A hop aside with the trunk drawn away from the blow.</summary>
    public static StanceMovement Dodge(Stance guard)
    {
        const float Aside = 1.05f;
        Stance load = guard with { Hips = new(0.12f, -0.30f, 0), ChestTurn = new(14, 0, 10) };
        Stance hop = guard with
        {
            Hips = new(Aside * 0.62f, 0.02f, -0.14f), HipsTurn = new(-6, -10, 20), ChestTurn = new(-12, -18, 16), HeadTurn = new(0, 0, 8),
            HandR = new(0.80f, 0.10f, 0.10f), HandL = new(0.85f, -0.10f, 0.30f),
            FootR = new(Aside * 0.9f, 0.24f, -0.20f), FootL = new(-Aside * 0.36f, 0.30f, 0.06f), ToeR = new(20, 0), ToeL = new(40, 0),
            Wings = new(-20, 0, 0),
        };
        Stance land = guard with
        {
            Hips = new(Aside, -0.30f, -0.06f), ChestTurn = new(16, 8, -10), HeadTurn = new(4, -8, 0),
            FootR = new(Aside + 0.24f, 0, -0.26f), FootL = new(-Aside + 0.10f, 0, 0.22f),
        };
        return new StanceMovement.Script("Dodge")
            .Key(0, guard).Key(0.07f, load).Cue(Cue.Jump).Key(0.11f, hop).Key(0.11f, land).Cue(Cue.Landing)
            .Key(0.14f, land).Key(0.13f, guard with { Hips = new(Aside * 0.4f, 0, 0), FootR = new(Aside * 0.5f, 0.16f, -0.24f),
                FootL = new(-Aside * 0.3f, 0.16f, 0.2f) })
            .Key(0.13f, guard).End();
    }

    /// <summary>Struck, down on the knees, then over onto the side; the last pose holds.</summary>
    public static StanceMovement Dead(Stance guard)
    {
        Stance struck = guard with
        {
            Hips = new(0, -0.08f, -0.20f), HipsTurn = new(-14, 0, 0), ChestTurn = new(-26, 0, 0), HeadTurn = new(-30, 10, 0),
            HandR = new(0.85f, 0.10f, 0.10f), HandL = new(0.85f, 0.20f, 0.20f), SecondGrip = 0, Wings = new(40, 0, 0),
        };
        Stance knees = guard with
        {
            Hips = new(0, -0.56f, -0.10f), HipsTurn = new(6, 0, 0), ChestTurn = new(24, 0, 0), HeadTurn = new(34, 0, 8),
            HandR = new(0.30f, -0.90f, 0.10f), HandL = new(0.30f, -0.90f, 0.10f), AimR = new(0.6f, -0.2f, 0.8f), HeldR = 1, SecondGrip = 0,
            FootR = new(0.06f, 0.16f, -0.55f), FootL = new(0.06f, 0.16f, -0.55f), ToeR = new(80, 0), ToeL = new(80, 0),
                Wings = new(-30, 0, 20),
        };
        Stance lying = knees with
        {
            Tumble = new(0, 0, -84), Hips = new(0.34f, -0.40f, 0.10f), HipsTurn = new(10, 0, 0), ChestTurn = new(16, 0, 0),
                HeadTurn = new(16, 0, 6),
            HandR = new(0.10f, -0.50f, 0.80f), HandL = new(0.05f, -0.60f, 0.60f), AimR = new(0.2f, 0.5f, 0.9f),
            FootR = new(0.34f, 0.10f, -0.30f), FootL = new(-0.20f, 0.04f, -0.46f), Wings = new(-30, 0, 0),
        };
        return new StanceMovement.Script("Dead")
            .Key(0, guard).Mood(Mood.Hurt).Key(0.09f, struck).Key(0.30f, knees).Mood(Mood.Faint)
            .Key(0.14f, knees with { HeadTurn = new(40, 0, 10) })
            .Key(0.26f, lying).Cue(Cue.Landing).Key(0.08f, lying with { Tumble = new(0, 0, -78) }).Key(0.10f, lying).End();
    }

    public static StanceMovement Victory(Stance guard)
    {
        Stance crouch = guard with { Hips = new(0, -0.34f, 0), ChestTurn = new(14, 0, 0), HandR = new(0.50f, -0.60f, -0.10f),
            HandL = new(0.40f, -0.60f, 0.10f) };
        Stance cheer = guard with
        {
            Hips = new(0, 0.32f, 0), HipsTurn = new(0, -14, 0), ChestTurn = new(-12, -10, -6), HeadTurn = new(-12, 0, -6), SecondGrip = 0,
            HandR = new(0.35f, 0.92f, 0.10f), AimR = new(0.15f, 1, 0.1f), HandL = new(0.45f, -0.20f, 0.45f), EdgeR = new(0, 0, 1),
            FootR = new(0.08f, 0.30f, -0.10f), FootL = new(0.04f, 0.62f, -0.20f), ToeR = new(45, 0), ToeL = new(70, 0),
                Wings = new(30, 0, 0),
        };
        Stance proud = guard with
        {
            Hips = new(0, -0.05f, 0), HipsTurn = new(0, -10, 0), ChestTurn = new(-6, -8, -4), HeadTurn = new(-8, 0, -8), SecondGrip = 0,
            HandR = new(0.32f, 0.90f, 0.10f), AimR = new(0.12f, 1, 0), EdgeR = new(0, 0, 1), HandL = new(0.62f, -0.42f, -0.05f),
                AimL = Vector3.Zero,
            FootR = new(0.10f, 0, -0.06f), FootL = new(0.14f, 0, 0.10f),
        };
        return new StanceMovement.Script("Victory")
            .Key(0, guard).Mood(Mood.Joy).Key(0.16f, crouch).Cue(Cue.Jump).Key(0.20f, cheer)
            .Key(0.20f, crouch with { HandR = new(0.40f, 0.60f, 0.20f) }).Cue(Cue.Landing)
            .Key(0.22f, proud).Key(0.60f, proud with { Hips = new(0, -0.08f, 0) }).Key(0.60f, proud).End();
    }
}
