using System.Numerics;
using Vellmarch.Art.World.Painting;

namespace Vellmarch.Art.World.Motion;

/// <summary>Blows without a blade, and things that leave the hand.</summary>
public static class CloseClips
{
    /// <summary>What a unit does when it uses fists, tricks or tools.</summary>
    public const string Second = "Atk_1";

    /// <summary>Left, then right.</summary>
    public static StanceMovement Punch(Stance guard, string name)
    {
        Stance ready = guard with
        {
            Hips = new(0, -0.20f, -0.10f), HipsTurn = new(4, 26, 0), ChestTurn = new(8, 18, 0), HeadTurn = new(4, 0, 0),
            HandR = new(0.30f, 0.04f, 0.28f), HandL = new(0.16f, 0.02f, 0.52f), AimR = Vector3.Zero, AimL = Vector3.Zero, SecondGrip = 0,
                FootR = new(0.14f, 0, -0.40f), FootL = new(0.08f, 0, 0.26f),
        };
        Stance jab = ready with { Hips = new(0, -0.24f, 0.12f), HipsTurn = new(8, 40, 0), ChestTurn = new(10, 32, 0),
            HandL = new(-0.02f, 0.06f, 0.98f), HandR = new(0.34f, 0.02f, 0.14f) };
        Stance cross = ready with
        {
            Hips = new(0, -0.30f, 0.44f), HipsTurn = new(14, -28, 0), ChestTurn = new(16, -34, 0), HeadTurn = new(8, 0, 0),
            HandR = new(-0.10f, 0.08f, 1.0f), HandL = new(0.40f, -0.10f, 0.10f), FootR = new(0.12f, 0, -0.42f),
                FootL = new(0.08f, 0, 0.74f), ToeR = new(34, 16),
        };
        return new StanceMovement.Script(name)
            .Key(0, guard).Mood(Mood.Grim).Key(0.18f, ready).Key(0.08f, jab).Key(0.09f, ready).Cue(Cue.Whoop).Mood(Mood.Shout)
            .Key(0.09f, cross).Cue(Cue.Hit)
            .Key(0.16f, cross with { Hips = new(0, -0.32f, 0.40f) }).Mood(Mood.Calm).Key(0.30f, guard).End();
    }

    /// <summary>Overarm, with a step.</summary>
    public static StanceMovement Throw(Stance guard, string name)
    {
        Stance drawn = guard with
        {
            Hips = new(0, -0.10f, -0.26f), HipsTurn = new(-8, 44, 0), ChestTurn = new(-12, 34, -6), HeadTurn = new(2, 4, 0),
            HandR = new(0.46f, 0.56f, -0.52f), AimR = new(0.10f, 0.80f, -0.60f), HandL = new(0.12f, 0.10f, 0.86f), SecondGrip = 0,
                FootR = new(0.14f, 0, -0.42f), FootL = new(0.06f, 0.18f, 0.30f), ToeL = new(14, 0),
        };
        Stance thrown = guard with
        {
            Hips = new(0, -0.26f, 0.40f), HipsTurn = new(18, -26, 0), ChestTurn = new(24, -34, 0), HeadTurn = new(8, 0, 0),
            HandR = new(0.02f, 0.16f, 0.96f), AimR = new(0, 0.30f, 1), HandL = new(0.56f, -0.50f, -0.30f), SecondGrip = 0, HeldR = 0,
                FootR = new(0.12f, 0, -0.42f), FootL = new(0.08f, 0, 0.74f), ToeR = new(38, 16),
        };
        return new StanceMovement.Script(name)
            .Key(0, guard).Mood(Mood.Grim).Key(0.26f, drawn).Cue(Cue.Whoop).Key(0.10f, drawn with { HandR = new(0.44f, 0.60f, -0.58f) })
            .Mood(Mood.Joy).Key(0.09f, thrown).Cue(Cue.Hit)
            .Key(0.10f, thrown with { HandR = new(-0.40f, -0.50f, 0.60f) }).Key(0.20f, thrown with { HandR = new(-0.44f, -0.60f, 0.50f) })
            .Mood(Mood.Calm).Key(0.34f, guard).End();
    }

    /// <summary>A trick with the free hand; the weapon stays where it is.</summary>
    public static StanceMovement Trick(Stance guard, string name)
    {
        Stance drawn = guard with
        {
            Hips = new(0, -0.22f, -0.18f), HipsTurn = new(2, -26, 0), ChestTurn = new(6, -22, 0), HeadTurn = new(4, 4, 0),
                HandL = new(0.34f, -0.20f, -0.34f), SecondGrip = 0,
            FootR = new(0.12f, 0, -0.34f), FootL = new(0.10f, 0, 0.20f),
        };
        Stance done = guard with
        {
            Hips = new(0, -0.28f, 0.36f), HipsTurn = new(12, 34, 0), ChestTurn = new(16, 30, 0), HeadTurn = new(6, 0, 0),
                HandL = new(-0.04f, 0, 0.98f), SecondGrip = 0,
            FootR = new(0.12f, 0, -0.42f), FootL = new(0.08f, 0, 0.66f), ToeR = new(32, 18),
        };
        return new StanceMovement.Script(name)
            .Key(0, guard).Mood(Mood.Grim).Key(0.20f, drawn).Cue(Cue.Whoop).Key(0.08f, drawn).Mood(Mood.Joy).Key(0.09f, done).Cue(Cue.Hit)
            .Key(0.20f, done with { Hips = new(0, -0.30f, 0.32f) }).Mood(Mood.Calm).Key(0.30f, guard).End();
    }
}
