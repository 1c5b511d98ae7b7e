using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>Plaits, manes and other styles that are more than a cut.</summary>
public static partial class HairStyles
{
    /// <summary>One long plait down the back, with a lead weight at its end that keeps it straight.</summary>
    private static Hair Plait(this Hair hair)
    {
        Vector3[] path = [Side(0, 0.860f, -0.215f), Side(0, 0.700f, -0.225f), Side(0, 0.500f, -0.190f), Side(0, 0.300f, -0.180f)];
        const int Strands = 10;
        for (int i = 0; i < Strands; i++)
        {
            float t = (i + 0.5f) / Strands;
            hair.Strand(Curve.Along(path, t), 0.056f - 0.018f * t, i % 2 == 0 ? 34 : -34, Bone.HairBack);
        }
        return hair.Band(path[3] + Side(0, -0.030f, 0), Side(0, 1, 0), 0.034f, Hue.DarkSteel, Bone.HairBack)
            .Band(path[3] + Side(0, -0.056f, 0), Side(0, 1, 0), 0.026f, Hue.DarkSteel, Bone.HairBack);
    }

    /// <summary>Short stiff bunches at the sides.</summary>
    private static Hair Bunches(this Hair hair, Paint ribbon)
    {
        hair.Band(Side(0.226f, 0.930f, -0.050f), Side(1, 0.1f, -0.2f), 0.050f, ribbon)
            .Band(Side(-0.226f, 0.930f, -0.050f), Side(-1, 0.1f, -0.2f), 0.050f, ribbon);
        foreach ((float up, float back) in (ReadOnlySpan<(float, float)>)[(0.070f, 0), (-0.015f, 0.045f), (-0.020f, -0.050f), (-0.090f, 0)])
            hair.Locks(0.046f, 0.040f, Bone.HairR, Side(0.215f, 0.930f, -0.050f), Side(0.290f, 0.935f + up * 0.5f, -0.055f + back * 0.6f),
                Side(0.372f, 0.900f + up, -0.060f + back));
        return hair;
    }

    /// <summary>A crest from the brow to the neck; the sides are shaved.</summary>
    private static Hair Mane(this Hair hair)
    {
        const int Tufts = 7;
        for (int i = 0; i < Tufts; i++)
        {
            float up = 46 + i * 26;
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                Vector3 aside = Side(side * 0.030f, 0, 0);
                hair.Spike(0.070f, Skull.At(0, up, -0.02f) + aside, Skull.At(0, up + 8, 0.20f) + aside,
                    Skull.At(0, up + 26, 0.42f - 0.02f * i) + aside * (1.4f + 0.4f * Noise.Chance(i, side + 3)));
            }
        }
        return hair;
    }

    private static Hair WildBack(this Hair hair)
    {
        for (int i = 0; i < 5; i++)
        {
            float around = 100 + i * 20, aside = 0.26f - 0.055f * i, low = 0.36f + 0.05f * (i % 2);
            hair.Locks(0.096f, 0.056f, Bone.HairBack, Skull.At(around, 76, 0.08f), Skull.At(around, 30, 0.28f), Skull.At(around, -8, 0.38f),
                Side(aside + 0.03f, 0.620f, -0.150f - 0.022f * i), Side(aside + (i % 2 == 0 ? 0.05f : 0.01f), low, -0.170f - 0.030f * i));
        }
        foreach ((float around, float up) in (ReadOnlySpan<(float, float)>)[(70, 58), (120, 62), (158, 54)])
        {
            Vector3 root = Skull.At(around, up, 0), bend = Skull.At(around, up + 2, 0.24f), tip = Skull.At(around + 8, up - 14, 0.56f),
                other = new(-1, 1, 1);
            hair.Spike(0.080f, root, bend, tip).Spike(0.080f, root * other, bend * other, tip * other);
        }
        return hair;
    }

    private static Hair ShortTail(this Hair hair, Paint ribbon) => hair.Band(Side(0, 0.850f, -0.232f), Side(0, -0.3f, -1), 0.036f, ribbon)
        .Lock(0.052f, 0.044f, Bone.HairBack, Side(0, 0.855f, -0.215f), Side(0, 0.820f, -0.290f), Side(0, 0.730f, -0.310f),
            Side(0, 0.620f, -0.285f));

    /// <summary>A plait laid round the head like a crown.</summary>
    private static Hair CrownBraid(this Hair hair)
    {
        const int Strands = 18;
        for (int i = 0; i < Strands; i++)
            hair.Strand(Skull.At(360f * i / Strands, 46, 0.20f), 0.050f, i % 2 == 0 ? 40 : -40, Bone.Head);
        return hair;
    }

    /// <summary>Always blown to the figure's left.</summary>
    private static Hair Windblown(this Hair hair)
    {
        ReadOnlySpan<(float Around, float Up, float Length, float Rise)> locks =
        [
            (30, 60, 0.30f, 0.13f), (0, 66, 0.34f, 0.05f), (62, 68, 0.36f, 0.19f), (110, 62, 0.40f, 0.11f), (150, 52, 0.40f, 0.01f),
            (-170, 40, 0.38f, -0.08f),
            (-140, 24, 0.33f, -0.17f), (-110, 8, 0.26f, -0.22f), (180, 6, 0.30f, -0.26f), (-60, 50, 0.30f, -0.04f),
        ];
        foreach ((float around, float up, float length, float rise) in locks)
        {
            // The wind comes from the right, and always did.
            Vector3 root = Skull.At(around, up, 0.05f), lift = Vector3.Lerp(root, Skull.At(-90, 34 + rise * 160, 0.30f), 0.55f)
                + new Vector3(0, 0.04f, 0);
            Vector3 tip = new(-0.20f - length, 0.985f + rise * 1.25f, root.Z * 0.6f - 0.03f);
            hair.Lock(0.074f, 0.044f, Bone.HairL, root, lift, Vector3.Lerp(lift, tip, 0.5f) - new Vector3(0, 0.025f, 0), tip);
        }
        return hair.Locks(0.046f, 0.026f, Bone.Head, Skull.At(78, 46, 0.05f), Skull.At(80, 8, 0.12f), Skull.At(74, -24, 0.08f))
            .Lock(0.060f, 0.028f, Bone.Head, Skull.At(36, 66, 0.06f), Skull.At(-6, 42, 0.17f), Skull.At(-44, 10, 0.15f))
            .Lock(0.052f, 0.028f, Bone.Head, Skull.At(40, 60, 0.06f), Skull.At(26, 38, 0.16f), Skull.At(4, 12, 0.12f));
    }

    /// <summary>Two plaits that hang over the shoulders.</summary>
    private static Hair TwoPlaits(this Hair hair, Paint ribbon)
    {
        const int Strands = 8;
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            Vector3[] path = [Side(side * 0.205f, 0.820f, -0.040f), Side(side * 0.225f, 0.710f, 0.010f),
                Side(side * 0.170f, 0.580f, 0.080f), Side(side * 0.150f, 0.430f, 0.085f)];
            for (int i = 0; i < Strands; i++)
            {
                float t = (i + 0.5f) / Strands;
                hair.Strand(Curve.Along(path, t), 0.050f - 0.014f * t, (i % 2 == 0 ? 34 : -34) * side,
                    i < 2 ? Bone.Head : side > 0 ? Bone.HairR : Bone.HairL);
            }
            hair.Band(path[3], Side(0, 1, 0), 0.030f, ribbon, side > 0 ? Bone.HairR : Bone.HairL)
                .Lock(0.030f, 0.026f, side > 0 ? Bone.HairR : Bone.HairL, path[3], path[3] + Side(0, -0.045f, 0.004f),
                    path[3] + Side(0, -0.080f, 0));
        }
        return hair;
    }
}
