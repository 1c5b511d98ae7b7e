using Vellmarch.Art.World.Rig;

namespace Vellmarch.Art.World.People;

/// <summary>
/// The proportions of a person, in cells of the map. A person is about two and a half heads high;
/// only widths differ much, so that all can wear the same clothes and play the same clips.
/// </summary>
public sealed record Build
{
    public float Shoulders { get; init; } = 0.100f;

    public float Chest { get; init; } = 0.086f;

    public float Waist { get; init; } = 0.066f;

    public float Hips { get; init; } = 0.090f;

    /// <summary>Thickness of arms and legs; 1 is slender.</summary>
    public float Limbs { get; init; } = 1;

    /// <summary>Length of the arms; 1 reaches to the thighs.</summary>
    public float Reach { get; init; } = 1;

    public static readonly Build Female = new();

    public static readonly Build Male = new() { Shoulders = 0.116f, Chest = 0.098f, Waist = 0.082f, Hips = 0.088f, Limbs = 1.14f };

    /// <summary>A strong woman.</summary>
    public static readonly Build Strong = Female with { Shoulders = 0.118f, Chest = 0.100f, Waist = 0.080f, Hips = 0.098f, Limbs = 1.22f };

    public static readonly Build Broad = Male with { Shoulders = 0.148f, Chest = 0.126f, Waist = 0.108f, Hips = 0.106f, Limbs = 1.50f };

    public static readonly Build Round = Male with { Shoulders = 0.128f, Chest = 0.122f, Waist = 0.128f, Hips = 0.116f, Limbs = 1.30f };

    public static readonly Build Soft = Female with { Shoulders = 0.112f, Chest = 0.112f, Waist = 0.104f, Hips = 0.112f, Limbs = 1.16f };

    /// <summary>Almost as wide as tall.</summary>
    public static readonly Build Wide = Male with { Shoulders = 0.165f, Chest = 0.160f, Waist = 0.168f, Hips = 0.140f, Limbs = 1.45f };

    /// <summary>Cairnfolk.</summary>
    public static readonly Build Stone = Male with { Shoulders = 0.205f, Chest = 0.170f, Waist = 0.140f, Hips = 0.130f, Limbs = 1.7f,
        Reach = 1.25f };

    public static readonly Build Slight = Male with { Shoulders = 0.102f, Chest = 0.084f, Waist = 0.068f, Hips = 0.080f, Limbs = 0.92f };

    public Anatomy MakeAnatomy()
    {
        // The arms rest half lowered: halfway to wherever a clip will take them.
        const float ArmX = 0.74f, ArmY = -0.67f, ShoulderY = 0.592f;
        float elbow = 0.115f * Reach, wrist = elbow + 0.108f * Reach, grip = wrist + 0.034f;
        return new Anatomy(
            (Bone.Hips, 0, 0.375f, 0),
            (Bone.Spine, 0, 0.430f, 0),
            (Bone.Chest, 0, 0.510f, 0),
            (Bone.Neck, 0, 0.630f, 0),
            (Bone.Head, 0, 0.670f, 0),
            (Bone.UpperArmR, Shoulders, ShoulderY, 0),
            (Bone.ForearmR, Shoulders + elbow * ArmX, ShoulderY + elbow * ArmY, 0),
            (Bone.HandR, Shoulders + wrist * ArmX, ShoulderY + wrist * ArmY, 0),
            (Bone.GripR, Shoulders + grip * ArmX, ShoulderY + grip * ArmY, 0),
            (Bone.ThighR, 0.054f, 0.350f, 0),
            (Bone.ShinR, 0.058f, 0.210f, 0.004f),
            (Bone.FootR, 0.060f, 0.070f, -0.008f),
            (Bone.Back, 0, 0.540f, -Chest - 0.01f),
            (Bone.Cape, 0, 0.605f, -0.070f),
            (Bone.CapeEnd, 0, 0.400f, -0.120f),
            (Bone.HairR, 0.185f, 0.980f, -0.070f),
            (Bone.HairBack, 0, 0.990f, -0.190f),
            (Bone.WingR, 0.045f, 0.570f, -0.085f),
            (Bone.WingTipR, 0.270f, 0.690f, -0.140f));
    }
}
