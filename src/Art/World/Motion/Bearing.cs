using System.Numerics;

namespace Vellmarch.Art.World.Motion;

/// <summary>How a person carries what they fight with. It shapes every clip, from standing to cheering.</summary>
public enum Bearing
{
    Bare, Sword, GreatSword, Pole, Axe, Bow, Crossbow, Daggers, Staff, Tome, Harp, Rider, Ward, Throw, Fans,
}

/// <summary>The stance that each bearing starts from and comes back to.</summary>
public static class Guards
{
    /// <summary>Left foot ahead, knees soft, weapon side drawn back a little.</summary>
    private static readonly Stance Ready = new()
    {
        Hips = new(0, -0.10f, 0), HipsTurn = new(0, 18, 0), ChestTurn = new(4, 6, 0), HeadTurn = new(0, 4, 0),
        FootR = new(0.10f, 0, -0.30f), FootL = new(0.10f, 0, 0.26f), ToeR = new(0, 34), ToeL = new(0, 4),
        Wings = new(10, 20, 0),
    };

    public static Stance Of(Bearing bearing) => bearing switch
    {
        Bearing.Sword => Ready with
        {
            HandR = new(0.42f, -0.52f, 0.42f), AimR = new(-0.06f, 0.62f, 0.78f), EdgeR = new(0, -0.8f, 0.6f),
            HandL = new(0.22f, -0.42f, 0.52f), AimL = new(0, 1, 0.1f), EdgeL = new(-0.05f, 0, 1),
        },
        Bearing.GreatSword => Ready with
        {
            HandR = new(-0.10f, -0.55f, 0.55f), AimR = new(0.46f, 0.80f, -0.30f), EdgeR = new(0.8f, -0.3f, 0.3f), SecondGrip = -0.075f,
        },
        Bearing.Pole => Ready with
        {
            HandR = new(0.52f, -0.42f, 0.36f), AimR = new(0.19f, 0.97f, 0.09f), EdgeR = new(1, 0, 0.2f), HandL = new(0.46f, -0.66f, 0.06f),
        },
        Bearing.Axe => Ready with
        {
            HandR = new(0.25f, -0.55f, 0.45f), AimR = new(0.34f, 0.90f, -0.06f), EdgeR = new(0.4f, 0, 1),
            HandL = new(0.40f, -0.55f, 0.40f), AimL = new(0, 1, 0.1f), EdgeL = new(-0.05f, 0, 1),
        },
        Bearing.Ward => Ready with
        {
            HandR = new(0.50f, -0.40f, 0.20f), AimR = new(0.10f, 0.90f, 0.42f), EdgeR = new(1, 0, 0.2f),
            HandL = new(0.12f, -0.42f, 0.60f), AimL = new(0, 1, 0.1f), EdgeL = new(-0.02f, 0, 1),
        },
        Bearing.Throw => Ready with
        {
            HandR = new(0.40f, -0.46f, 0.40f), AimR = new(0, 0.95f, 0.30f), EdgeR = new(0, -0.3f, 1), HandL = new(0.26f, -0.50f, 0.48f),
        },
        Bearing.Fans => Ready with
        {
            HandR = new(0.48f, -0.30f, 0.44f), AimR = new(0.30f, 0.90f, 0.20f), EdgeR = new(-0.3f, 0, 1),
                HandL = new(0.34f, -0.52f, 0.46f), AimL = new(-0.40f, 0.80f, 0.30f), EdgeL = new(0.3f, 0, 1),
        },
        Bearing.Bow => Ready with
        {
            HandL = new(0.42f, -0.58f, 0.42f), AimL = new(-0.12f, 0.95f, 0.27f), EdgeL = new(0, 0, 1),
            HandR = new(0.30f, -0.78f, 0.20f), HeldR = 0,
        },
        Bearing.Crossbow => Ready with
        {
            HandR = new(-0.05f, -0.62f, 0.42f), AimR = new(0.03f, 0.42f, 0.92f), EdgeR = new(0, -1, 0.4f), SecondGrip = 0.13f,
        },
        Bearing.Daggers => Ready with
        {
            Hips = new(0, -0.22f, 0), ChestTurn = new(16, 6, 0),
            HandR = new(0.45f, -0.50f, 0.42f), AimR = new(-0.20f, 0.35f, 0.91f), EdgeR = new(0, -1, 0.4f),
            HandL = new(0.30f, -0.38f, 0.62f), AimL = new(0.85f, 0.35f, 0.35f), EdgeL = new(0, -1, 0.4f),
        },
        Bearing.Staff => Ready with
        {
            Hips = new(0, -0.03f, 0), ChestTurn = Vector3.Zero, HandR = new(0.48f, -0.50f, 0.42f), AimR = new(0.04f, 1, 0.06f),
                EdgeR = new(0, 0, 1),
            HandL = new(0.12f, -0.72f, 0.42f),
        },
        Bearing.Tome => Ready with
        {
            Hips = new(0, -0.03f, 0), ChestTurn = Vector3.Zero, HandL = new(0.02f, -0.45f, 0.66f), AimL = new(0.18f, 0.80f, 0.57f),
            EdgeL = new(0.28f, -0.5f, 0.86f),
            HandR = new(0.15f, -0.55f, 0.55f),
        },
        Bearing.Harp => Ready with
        {
            Hips = new(0, -0.03f, 0), ChestTurn = Vector3.Zero, HandL = new(0.16f, -0.62f, 0.50f), AimL = new(0.12f, 1, 0.10f),
            EdgeL = new(-0.95f, 0, 0.3f), HandR = new(0.05f, -0.42f, 0.62f),
        },
        Bearing.Rider => Ready with
        {
            Hips = Vector3.Zero, HipsTurn = Vector3.Zero, ChestTurn = new(2, 0, 0), HeadTurn = Vector3.Zero,
            FootR = new(0.62f, 0.34f, 0.20f), FootL = new(0.62f, 0.34f, 0.20f), ToeR = new(0, 16), ToeL = new(0, 16),
            HandR = new(0.62f, -0.48f, 0.30f), AimR = new(0.14f, 0.93f, 0.34f), EdgeR = new(1, 0, 0.2f),
            HandL = new(-0.05f, -0.62f, 0.55f), AimL = new(0, 1, 0.1f), EdgeL = new(-0.6f, 0, 1),
        },
        _ => Ready with { HandR = new(0.32f, -0.75f, 0.28f), HandL = new(0.32f, -0.72f, 0.34f) },
    };

    /// <summary>For pictures: standing at ease, turned a little, with the weapon near the face.</summary>
    public static Stance Portrait(Bearing bearing)
    {
        Stance ease = Of(bearing) with
        {
            Hips = Vector3.Zero, HipsTurn = new(0, 22, 0), ChestTurn = new(0, 8, 0), HeadTurn = new(2, 16, 7), SecondGrip = 0,
            HandR = new(0.46f, -0.16f, 0.56f), AimR = new(0.10f, 1, -0.25f), EdgeR = new(0.7f, 0, 0.7f),
            HandL = new(0.26f, -0.80f, 0.20f), AimL = Vector3.Zero,
        };
        return bearing switch
        {
            Bearing.Sword or Bearing.Axe or Bearing.Rider or Bearing.Ward =>
                ease with { HandL = new(0.10f, -0.62f, 0.50f), AimL = new(0, 1, 0.1f),
                EdgeL = new(0.05f, 0, 1) },
            Bearing.Bow => ease with { HandL = new(0.35f, -0.25f, 0.60f), AimL = new(-0.12f, 1, -0.1f), EdgeL = new(1, 0, 0.5f),
                HandR = new(0.26f, -0.80f, 0.20f), AimR = Vector3.Zero, HeldR = 0 },
            Bearing.Harp => ease with
            {
                HandL = new(0.10f, -0.74f, 0.52f), AimL = new(0.10f, 1, 0), EdgeL = new(-1, 0, 0.2f), HandR = new(0.12f, -0.42f, 0.62f),
                AimR = Vector3.Zero,
            },
            Bearing.Tome => ease with { HandL = new(0.12f, -0.30f, 0.62f), AimL = new(0, 1, 0.4f), EdgeL = new(-0.2f, 0, 1),
                HandR = new(0.20f, -0.45f, 0.55f), AimR = Vector3.Zero },
            Bearing.Bare => ease with { HandR = new(0.35f, 0.05f, 0.55f), AimR = Vector3.Zero },
            _ => ease,
        };
    }
}
