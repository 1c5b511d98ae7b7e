using Vellmarch.Art.World.Painting;

namespace Vellmarch.Art.World.Motion;

/// <summary>
/// The movements of attacks, spells and songs. All follow one rhythm: draw back and wait a breath, strike within a tenth of a
/// second, swing through, settle.
/// </summary>
public static class AttackClips
{
    /// <summary>The game asks for this name when a unit uses its plain attack.</summary>
    public const string Attack = "Atk_0";

    /// <summary>A one-handed cut from the upper right to the lower left.</summary>
    public static StanceMovement Slash(Stance guard)
    {
        Stance drawn = guard with
        {
            Hips = new(0.02f, -0.16f, -0.22f), HipsTurn = new(-4, 42, 0), ChestTurn = new(-10, 34, -6), HeadTurn = new(4, 6, 0),
            HandR = new(0.55f, 0.62f, -0.30f), AimR = new(0.62f, 0.66f, -0.45f), EdgeR = new(0.5f, 0, 0.8f),
            HandL = new(0.05f, -0.20f, 0.80f),
            FootR = new(0.14f, 0, -0.44f), FootL = new(0.06f, 0, 0.20f),
        };
        Stance struck = guard with
        {
            Hips = new(0, -0.30f, 0.42f), HipsTurn = new(10, -30, 0), ChestTurn = new(16, -34, 0), HeadTurn = new(10, 0, 0),
            HandR = new(0.05f, -0.25f, 0.92f), AimR = new(0.42f, 0.10f, 0.95f), EdgeR = new(-0.9f, -0.4f, 0.3f),
            HandL = new(0.60f, -0.50f, -0.30f),
            FootR = new(0.12f, 0, -0.40f), FootL = new(0.08f, 0, 0.78f), ToeR = new(30, 20),
        };
        Stance through = struck with
        {
            HipsTurn = new(12, -40, 0), ChestTurn = new(22, -44, 0), HandR = new(-0.62f, -0.70f, 0.35f), AimR = new(-0.90f, -0.16f, 0.36f),
            EdgeR = new(-0.4f, -0.3f, -0.9f),
        };
        return new StanceMovement.Script(Attack)
            .Key(0, guard).Mood(Mood.Grim).Key(0.22f, drawn).Cue(Cue.Whoop).Key(0.10f, drawn with { HandR = new(0.52f, 0.68f, -0.36f) })
            .Mood(Mood.Shout).Key(0.08f, struck).Cue(Cue.Hit).Key(0.07f, through)
            .Key(0.20f, through with { HandR = new(-0.66f, -0.74f, 0.28f) })
            .Mood(Mood.Calm).Key(0.32f, guard).End();
    }

    /// <summary>Both hands bring a heavy weapon down from over the head.</summary>
    public static StanceMovement Smash(Stance guard)
    {
        Stance drawn = guard with
        {
            Hips = new(0, 0.02f, -0.24f), HipsTurn = new(-10, 16, 0), ChestTurn = new(-20, 10, 0), HeadTurn = new(6, 0, 0),
            HandR = new(0.06f, 0.86f, -0.10f), AimR = new(0.10f, 0.15f, -1), EdgeR = new(0, 1, 0.2f), SecondGrip = -0.08f,
            FootR = new(0.12f, 0, -0.40f), FootL = new(0.08f, 0.16f, 0.16f), ToeL = new(20, 0),
        };
        Stance struck = guard with
        {
            Hips = new(0, -0.40f, 0.30f), HipsTurn = new(22, -6, 0), ChestTurn = new(34, -6, 0), HeadTurn = new(14, 0, 0),
            HandR = new(-0.22f, -0.40f, 0.90f), AimR = new(0, -0.12f, 1), EdgeR = new(0, -1, -0.2f), SecondGrip = -0.08f,
            FootR = new(0.14f, 0, -0.46f), FootL = new(0.10f, 0, 0.70f), ToeR = new(34, 20),
        };
        return new StanceMovement.Script(Attack)
            .Key(0, guard).Mood(Mood.Grim).Key(0.30f, drawn).Cue(Cue.Whoop).Key(0.14f, drawn with { HandR = new(0.06f, 0.88f, -0.18f) })
            .Mood(Mood.Shout).Key(0.10f, struck).Cue(Cue.Hit)
            .Key(0.06f, struck with { Hips = new(0, -0.48f, 0.32f), AimR = new(0, -0.26f, 1) })
            .Key(0.24f, struck).Mood(Mood.Calm).Key(0.36f, guard).End();
    }

    /// <param name="pole">A long weapon is led by the left hand too.</param>
    public static StanceMovement Thrust(Stance guard, bool pole)
    {
        float second = pole ? 0.16f : 0;
        Stance drawn = guard with
        {
            Hips = new(0, -0.26f, -0.34f), HipsTurn = new(4, 46, 0), ChestTurn = new(6, 26, 0), HeadTurn = new(4, 4, 0),
            HandR = new(0.40f, -0.42f, -0.50f), AimR = new(0, 0.05f, 1), EdgeR = new(0, -1, 0),
            HandL = new(0.10f, -0.35f, 0.62f), SecondGrip = second, FootR = new(0.14f, 0, -0.52f), FootL = new(0.06f, 0, 0.22f),
        };
        Stance struck = guard with
        {
            Hips = new(0, -0.34f, 0.56f), HipsTurn = new(14, -22, 0), ChestTurn = new(14, -22, 0), HeadTurn = new(8, 0, 0),
            HandR = new(0.02f, pole ? -0.42f : -0.12f, pole ? 0.76f : 0.98f), AimR = new(0, 0.04f, 1), EdgeR = new(0, -1, 0),
            HandL = new(0.60f, -0.50f, -0.45f), SecondGrip = second,
            FootR = new(0.12f, 0, -0.42f), FootL = new(0.08f, 0, 0.96f), ToeR = new(36, 16),
        };
        return new StanceMovement.Script(Attack)
            .Key(0, guard).Mood(Mood.Grim).Key(0.24f, drawn).Cue(Cue.Whoop).Key(0.10f, drawn with { Hips = new(0, -0.28f, -0.38f) })
            .Mood(Mood.Shout).Key(0.08f, struck).Cue(Cue.Hit).Key(0.22f, struck with { Hips = new(0, -0.32f, 0.50f) }).Mood(Mood.Calm)
            .Key(0.32f, guard).End();
    }

    /// <summary>Side-on to the target: the left arm holds the bow out, the right draws the arrow to the cheek.</summary>
    public static StanceMovement Shoot(Stance guard)
    {
        Stance side = guard with
        {
            Hips = new(0, -0.12f, 0), HipsTurn = new(0, 62, 0), ChestTurn = new(0, 14, 0), HeadTurn = new(0, 0, 0),
            FootR = new(0.12f, 0, -0.42f), FootL = new(0, 0, 0.40f), ToeR = new(0, 70), ToeL = new(0, 6),
        };
        // The chest looks to the side now, so the target is to the chest's left.
        Stance nock = side with
        {
            HandL = new(0.85f, -0.10f, 0.30f), AimL = new(0, 1, 0.1f), EdgeL = new(0, 0, 1),
            HandR = new(-0.85f, -0.05f, 0.42f), AimR = new(0, 0.02f, 1), EdgeR = new(0, -1, 0), HeldR = 1,
        };
        Stance drawn = nock with
        {
            Hips = new(0, -0.14f, -0.06f), ChestTurn = new(-4, 18, -4),
            HandL = new(0.97f, 0.05f, 0.24f), HandR = new(-0.02f, 0.16f, 0.42f),
        };
        Stance loosed = drawn with { HandR = new(0.62f, 0.30f, 0.10f), HeldR = 0, HandL = new(0.97f, 0, 0.20f), AimL = new(0, 1, 0.3f),
            ChestTurn = new(-6, 24, -4) };
        return new StanceMovement.Script(Attack)
            .Key(0, guard).Mood(Mood.Grim).Key(0.22f, nock).Key(0.26f, drawn).Key(0.18f, drawn with { HandR = new(0.02f, 0.17f, 0.42f) })
            .Cue(Cue.Whoop)
            .Key(0.05f, loosed).Cue(Cue.Hit).Key(0.24f, loosed).Mood(Mood.Calm).Key(0.30f, guard).End();
    }

    public static StanceMovement Fire(Stance guard)
    {
        Stance aim = guard with
        {
            Hips = new(0, -0.20f, -0.06f), HipsTurn = new(4, 30, 0), ChestTurn = new(4, 6, 0), HeadTurn = new(6, 0, 8),
            HandR = new(-0.05f, -0.16f, 0.50f), AimR = new(0, 0.02f, 1), EdgeR = new(0, -1, 0), SecondGrip = 0.15f,
            FootR = new(0.14f, 0, -0.48f), FootL = new(0.10f, 0, 0.36f),
        };
        Stance kick = aim with { Hips = new(0, -0.18f, -0.26f), ChestTurn = new(-14, 10, 0), AimR = new(0, 0.45f, 0.9f),
            HandR = new(-0.02f, -0.08f, 0.36f) };
        return new StanceMovement.Script(Attack)
            .Key(0, guard).Mood(Mood.Grim).Key(0.22f, aim).Key(0.22f, aim).Cue(Cue.Whoop).Key(0.05f, kick).Cue(Cue.Hit).Key(0.16f, aim)
            .Mood(Mood.Calm).Key(0.30f, guard).End();
    }

    /// <summary>Gathers power low, then throws it forward with the whole body.</summary>
    public static StanceMovement Cast(Stance guard, string name = "Cast")
    {
        Stance gather = guard with
        {
            Hips = new(0, -0.30f, -0.10f), HipsTurn = new(8, 22, 0), ChestTurn = new(16, 10, 0), HeadTurn = new(14, 0, 0),
            HandR = new(0.30f, -0.50f, 0.30f), HandL = new(0.05f, -0.50f, 0.60f), AimR = new(-0.15f, 1, 0.25f),
        };
        Stance raise = guard with
        {
            Hips = new(0, 0.06f, -0.06f), HipsTurn = new(-4, 10, 0), ChestTurn = new(-14, 6, 0), HeadTurn = new(-12, 0, 0),
            HandR = new(0.42f, 0.80f, 0.30f), AimR = new(-0.1f, 1, -0.2f), HandL = new(0.55f, 0.45f, 0.50f), FootR = new(0.12f, 0, -0.24f),
            ToeR = new(24, 20),
        };
        Stance release = guard with
        {
            Hips = new(0, -0.26f, 0.30f), HipsTurn = new(12, -18, 0), ChestTurn = new(16, -14, 0), HeadTurn = new(4, 0, 0),
            HandR = new(0.12f, 0.05f, 0.95f), AimR = new(0, 0.55f, 0.85f), HandL = new(0.30f, 0.02f, 0.92f),
            FootR = new(0.12f, 0, -0.40f), FootL = new(0.10f, 0, 0.62f), ToeR = new(24, 20),
        };
        return new StanceMovement.Script(name)
            .Key(0, guard).Mood(Mood.Grim).Key(0.26f, gather).Key(0.26f, raise).Cue(Cue.Cast).Key(0.18f, raise).Mood(Mood.Shout)
            .Key(0.10f, release).Cue(Cue.Hit).Key(0.30f, release with { Hips = new(0, -0.24f, 0.26f) }).Mood(Mood.Calm).Key(0.34f, guard)
            .End();
    }

    /// <summary>For healers and singers: arms open wide while the body sways.</summary>
    public static StanceMovement Song(Stance guard, string name = "Song")
    {
        Stance inward = guard with
        {
            Hips = new(0, -0.14f, 0), ChestTurn = new(14, 0, 0), HeadTurn = new(20, 0, 0), HandR = new(-0.05f, -0.30f, 0.52f),
            HandL = new(-0.05f, -0.30f, 0.52f),
            FootR = new(0.04f, 0, -0.10f), FootL = new(0.04f, 0, 0.08f),
        };
        Stance open = guard with
        {
            Hips = new(0, 0.04f, 0), HipsTurn = new(0, 6, 4), ChestTurn = new(-12, 8, 4), HeadTurn = new(-14, 6, 8),
            HandR = new(0.80f, 0.52f, 0.30f), HandL = new(0.80f, 0.42f, 0.34f), AimR = new(0.25f, 1, 0), FootR = new(0.04f, 0, -0.10f),
            FootL = new(0.04f, 0.05f, 0.08f), ToeL = new(26, 0), Wings = new(30, 0, 0),
        };
        Stance sway = open with { HipsTurn = new(0, -6, -4), ChestTurn = new(-12, -8, -4), HeadTurn = new(-14, -6, -8),
            HandR = new(0.80f, 0.42f, 0.34f), HandL = new(0.80f, 0.52f, 0.30f) };
        return new StanceMovement.Script(name)
            .Key(0, guard).Mood(Mood.Blink).Key(0.30f, inward).Key(0.34f, open).Mood(Mood.Sing).Cue(Cue.Cast).Key(0.36f, sway).Cue(Cue.Hit)
            .Key(0.36f, open).Mood(Mood.Calm).Key(0.34f, guard).End();
    }

    /// <summary>Two quick stabs, right and left.</summary>
    public static StanceMovement Stab(Stance guard)
    {
        Stance low = guard with { Hips = new(0, -0.42f, -0.16f), HipsTurn = new(10, 30, 0), ChestTurn = new(18, 20, 0),
            HandR = new(0.40f, -0.30f, -0.40f), HandL = new(0.10f, -0.20f, 0.60f) };
        Stance first = guard with
        {
            Hips = new(0, -0.28f, 0.50f), HipsTurn = new(14, -30, 0), ChestTurn = new(12, -30, 0), HeadTurn = new(6, 0, 0),
            HandR = new(0, 0, 0.98f), AimR = new(0, 0.05f, 1), HandL = new(0.55f, -0.20f, -0.40f), FootL = new(0.06f, 0, 0.80f),
            FootR = new(0.10f, 0.04f, -0.20f), ToeR = new(40, 0),
        };
        Stance second = first with
        {
            Hips = new(0, -0.30f, 0.62f), HipsTurn = new(14, 30, 0), ChestTurn = new(12, 30, 0),
            HandL = new(0, 0, 0.98f), AimL = new(0, 0.05f, 1), HandR = new(0.55f, -0.20f, -0.40f), AimR = new(-0.3f, 0.2f, 0.9f),
            FootR = new(0.06f, 0, 0.30f), ToeR = new(0, 20),
        };
        return new StanceMovement.Script(Attack)
            .Key(0, guard).Mood(Mood.Grim).Key(0.18f, low).Key(0.06f, low).Cue(Cue.Whoop).Key(0.07f, first).Key(0.06f, first)
            .Key(0.10f, second).Cue(Cue.Hit)
            .Key(0.16f, second).Mood(Mood.Calm).Key(0.28f, guard).End();
    }
}
