using Vellmarch.Art.World.Rig;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>Further cuts.</summary>
public static partial class HairStyles
{
    /// <summary>Wetted and combed straight back.</summary>
    private static Hair Combed(this Hair hair)
    {
        for (int i = -2; i <= 2; i++)
            hair.Lock(0.060f, 0.024f, Bone.Head, Skull.At(i * 20, 42, 0.06f), Skull.At(i * 34, 74, 0.15f),
                Skull.At(180 - i * 18, 52, 0.12f));
        return hair.Locks(0.046f, 0.024f, Bone.Head, Skull.At(60, 34, 0.05f), Skull.At(88, 18, 0.11f), Skull.At(124, -10, 0.10f));
    }

    private static Hair SideLock(this Hair hair, Paint ribbon) => hair
        .Lock(0.040f, 0.034f, Bone.HairR, Skull.At(66, 10, 0.16f), Side(0.225f, 0.760f, 0.070f), Side(0.200f, 0.620f, 0.095f),
            Side(0.190f, 0.480f, 0.085f)).Band(Side(0.215f, 0.660f, 0.090f), Side(0, 1, 0), 0.030f, ribbon, Bone.HairR);

    /// <summary>Stands up like a flame.</summary>
    private static Hair Fluff(this Hair hair)
    {
        for (int i = 0; i < 9; i++)
        {
            float around = i * 40, up = 62 + 8 * (i % 2);
            hair.Spike(0.070f, Skull.At(around, up, -0.02f), Skull.At(around, up + 4, 0.20f), Skull.At(around + 14, up + 16, 0.46f));
        }
        return hair.Spike(0.078f, Skull.At(0, 88, 0), Skull.At(0, 88, 0.26f), Skull.At(20, 84, 0.66f));
    }

    /// <summary>A fringe over the eyebrows and half of the eyes.</summary>
    private static Hair Mop(this Hair hair)
    {
        foreach (float around in (ReadOnlySpan<float>)[-60, -36, -12, 12, 36, 60])
            hair.Lock(0.062f, 0.034f, Bone.Head, Skull.At(around * 0.4f, 78, 0.05f), Skull.At(around * 0.8f, 40, 0.20f),
                Skull.At(around, -1, 0.13f));
        return hair;
    }

    private static Hair MiddleParting(this Hair hair) => hair
        .Locks(0.070f, 0.030f, Bone.Head, Skull.At(3, 76, 0.06f), Skull.At(30, 50, 0.16f), Skull.At(56, 14, 0.14f))
        .Locks(0.066f, 0.030f, Bone.Head, Skull.At(10, 82, 0.06f), Skull.At(56, 52, 0.17f), Skull.At(74, 6, 0.15f));

    /// <summary>Cut along straight lines.</summary>
    private static Hair Square(this Hair hair)
    {
        foreach (float around in (ReadOnlySpan<float>)[-50, -25, 0, 25, 50])
            hair.Block(0.052f, Skull.At(around * 0.5f, 70, 0.08f), Skull.At(around, 40, 0.15f), Skull.At(around, 16, 0.12f));
        for (int i = 0; i < 9; i++)
        {
            float around = 76 + 26 * i;
            hair.Block(0.064f, Skull.At(around, 66, 0.08f), Skull.At(around, 20, 0.17f), Skull.At(around, -20, 0.19f),
                Skull.At(around, -20, 0.19f) + Side(0, -0.075f, 0));
        }
        return hair;
    }

    private static Hair Tuft(this Hair hair)
    {
        for (int i = 0; i < 5; i++)
            hair.Spike(0.050f, Skull.At(i * 72, 84, 0.05f), Skull.At(i * 72, 80, 0.34f),
                Skull.At(i * 72 + 20, 62 + 10 * Noise.Chance(i, 3), 0.62f));
        return hair;
    }
}
