using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Vellmarch.Art.World.Motion;

/// <summary>
/// A posture as an animator thinks of it: where hands and feet are, where the weapon points, how the trunk bends.
/// The joints follow from it (see <see cref="StanceSolver"/>), so one stance fits every build.
/// Turns are degrees (forward lean, turn to the right, tilt to the right... as x, y, z). Hands and feet are given
/// as (outward, up, forward), which makes both sides alike.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Stance()
{
    /// <summary>Shift of the hips in leg lengths: (right, up, forward).</summary>
    public Vector3 Hips;

    public Vector3 HipsTurn;

    /// <summary>Bend of the trunk above the hips.</summary>
    public Vector3 ChestTurn;

    /// <summary>Where the head looks. It ignores the trunk, so that eyes stay on the enemy.</summary>
    public Vector3 HeadTurn;

    /// <summary>From shoulder to hand in arm lengths, carried along by the chest.</summary>
    public Vector3 HandR = new(0.20f, -0.90f, 0.12f);

    public Vector3 HandL = new(0.20f, -0.90f, 0.12f);

    /// <summary>Where the held thing points, whatever the trunk does: (right, up, ahead). Zero leaves it in line with the arm.</summary>
    public Vector3 AimR;

    public Vector3 AimL;

    /// <summary>Where the cutting edge, the belly of the bow or the face of the shield points.</summary>
    public Vector3 EdgeR = new(0, -1, 0.2f);

    public Vector3 EdgeL = new(0, -1, 0.2f);

    /// <summary>From the foot's rest to the foot in leg lengths, planted on the ground whatever the hips do.</summary>
    public Vector3 FootR;

    public Vector3 FootL;

    /// <summary>Degrees: toes down, toes outward.</summary>
    public Vector2 ToeR;

    public Vector2 ToeL;

    /// <summary>Where the left hand also holds the right hand's weapon, in cells along it; 0 means that it does not.</summary>
    public float SecondGrip;

    /// <summary>Size of what the hands hold; 0 hides it.</summary>
    public float HeldR = 1;

    public float HeldL = 1;

    /// <summary>Turn of the whole body about the ground, for spins, falls and flips.</summary>
    public Vector3 Tumble;

    /// <summary>Spread of the wings, if there are any: (up, back, fold) in degrees.</summary>
    public Vector3 Wings;

    /// <summary>A stance is nothing but numbers, so curves may treat it as a row of them.</summary>
    public static Span<float> Numbers(ref Stance stance) =>
        MemoryMarshal.CreateSpan(ref Unsafe.As<Stance, float>(ref stance), Unsafe.SizeOf<Stance>() / sizeof(float));
}
