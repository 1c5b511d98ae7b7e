using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

public enum HairStyle
{
    Tousled, Bob, Long, Ponytail, TwinTails, Braid, Spiky, Curls, Swept, Pixie, Topknot,
    Plait, Bunches, Mane, WildMane, LowBun, ShortTail, CrownBraid, Windblown,
    TwoPlaits, Combed, SideLock, Fluffy, Mop, Parted, HighBun, Square, Tuft,
}

/// <summary>Each style is a fringe, something at the sides and something at the back.</summary>
public static partial class HairStyles
{
    /// <param name="ribbon">Colour of bands and ribbons, usually that of the clothes.</param>
    public static Solid Make(HairStyle style, Color colour, Paint ribbon)
    {
        Hair hair = new Hair(colour).Cap(0.08f);
        _ = style switch
        {
            HairStyle.Tousled => hair.TousledFringe().ShortSides().ShortBack(),
            HairStyle.Bob => hair.StraightFringe().BobSides().BobBack(),
            HairStyle.Long => hair.PartedFringe().LongSides().LongBack(),
            HairStyle.Ponytail => hair.SweptFringe().LongSides().Ponytail(ribbon),
            HairStyle.TwinTails => hair.StraightFringe().ShortSides().CombedBack().TwinTails(ribbon),
            HairStyle.Braid => hair.PartedFringe().ShortSides().ShortBack().Braid(ribbon),
            HairStyle.Spiky => hair.TousledFringe().ShortSides().Spikes(),
            HairStyle.Curls => hair.Curls(),
            HairStyle.Swept => hair.SweptFringe().ShortSides().ShortBack(),
            HairStyle.Pixie => hair.SweptFringe().BobSides().ShortBack(),
            HairStyle.Topknot => hair.PartedFringe().ShortSides().Topknot(ribbon),
            HairStyle.Plait => hair.PartedFringe().ShortSides().CombedBack().Plait(),
            HairStyle.Bunches => hair.StraightFringe().ShortSides().CombedBack().Bunches(ribbon),
            HairStyle.Mane => hair.Mane(),
            HairStyle.WildMane => hair.TousledFringe().LongSides().WildBack(),
            HairStyle.LowBun => hair.PartedFringe().ShortSides().CombedBack().Knot(Side(0, 0.820f, -0.245f), 0.082f),
            HairStyle.ShortTail => hair.SweptFringe().ShortSides().CombedBack().ShortTail(ribbon),
            HairStyle.CrownBraid => hair.PartedFringe().ShortSides().CombedBack().CrownBraid(),
            HairStyle.Windblown => hair.Windblown(),
            HairStyle.TwoPlaits => hair.StraightFringe().ShortSides().CombedBack().TwoPlaits(ribbon),
            HairStyle.Combed => hair.CombedBack().Combed(),
            HairStyle.SideLock => hair.SweptFringe().BobSides().ShortBack().SideLock(ribbon),
            HairStyle.Fluffy => hair.TousledFringe().ShortSides().ShortBack().Fluff(),
            HairStyle.Mop => hair.Mop().BobSides().ShortBack(),
            HairStyle.Parted => hair.MiddleParting().ShortSides().ShortBack(),
            HairStyle.HighBun => hair.MiddleParting().CombedBack().Knot(Side(0, 1.160f, -0.100f), 0.096f)
                .Band(Side(0, 1.100f, -0.080f), Side(0, 1, -0.3f), 0.056f, ribbon),
            HairStyle.Square => hair.Square(),
            _ => hair.Tuft(),
        };
        return hair.Finish();
    }

    private static Hair StraightFringe(this Hair hair)
    {
        foreach (float a in (ReadOnlySpan<float>)[-56, -30, 30, 56, 0])
            hair.Lock(0.066f, 0.030f, Bone.Head, Skull.At(a * 0.5f, 74, 0.04f), Skull.At(a * 0.85f, 42, 0.15f), Skull.At(a, 7, 0.11f));
        return hair;
    }

    private static Hair PartedFringe(this Hair hair) => hair
        .Locks(0.066f, 0.030f, Bone.Head, Skull.At(4, 72, 0.06f), Skull.At(24, 46, 0.17f), Skull.At(36, 8, 0.13f))
        .Locks(0.070f, 0.032f, Bone.Head, Skull.At(14, 78, 0.05f), Skull.At(50, 48, 0.17f), Skull.At(64, -4, 0.15f));

    private static Hair SweptFringe(this Hair hair) => hair
        .Lock(0.056f, 0.028f, Bone.Head, Skull.At(44, 66, 0.06f), Skull.At(58, 36, 0.15f), Skull.At(60, 0, 0.12f))
        .Lock(0.070f, 0.030f, Bone.Head, Skull.At(40, 70, 0.06f), Skull.At(-24, 48, 0.17f), Skull.At(-58, 0, 0.14f))
        .Lock(0.066f, 0.030f, Bone.Head, Skull.At(40, 64, 0.07f), Skull.At(2, 42, 0.17f), Skull.At(-30, 7, 0.12f))
        .Lock(0.052f, 0.028f, Bone.Head, Skull.At(40, 60, 0.08f), Skull.At(24, 38, 0.17f), Skull.At(6, 10, 0.12f));

    private static Hair TousledFringe(this Hair hair) => hair
        .Lock(0.056f, 0.030f, Bone.Head, Skull.At(-40, 70, 0.05f), Skull.At(-56, 40, 0.16f), Skull.At(-66, 6, 0.18f))
        .Lock(0.058f, 0.030f, Bone.Head, Skull.At(30, 74, 0.05f), Skull.At(52, 42, 0.16f), Skull.At(60, 4, 0.17f))
        .Lock(0.056f, 0.030f, Bone.Head, Skull.At(-10, 74, 0.06f), Skull.At(-30, 42, 0.17f), Skull.At(-36, 8, 0.16f))
        .Lock(0.056f, 0.030f, Bone.Head, Skull.At(10, 74, 0.06f), Skull.At(24, 42, 0.18f), Skull.At(20, 10, 0.16f))
        .Lock(0.046f, 0.028f, Bone.Head, Skull.At(0, 72, 0.08f), Skull.At(-4, 44, 0.20f), Skull.At(-12, 14, 0.17f));

    private static Hair ShortSides(this Hair hair) => hair
        .Locks(0.050f, 0.026f, Bone.Head, Skull.At(78, 46, 0.05f), Skull.At(80, 8, 0.12f), Skull.At(70, -28, 0.08f));

    private static Hair BobSides(this Hair hair) => hair
        .Locks(0.062f, 0.034f, Bone.Head, Skull.At(74, 46, 0.06f), Skull.At(78, 0, 0.18f), Skull.At(60, -46, 0.20f));

    private static Hair LongSides(this Hair hair) => hair
        .Locks(0.046f, 0.028f, Bone.Head, Skull.At(70, 46, 0.06f), Skull.At(74, -4, 0.15f), Skull.At(62, -46, 0.22f),
            Side(0.165f, 0.600f, 0.060f));

    private static Hair ShortBack(this Hair hair)
    {
        hair.Locks(0.070f, 0.034f, Bone.Head, Skull.At(104, 74, 0.07f), Skull.At(112, 30, 0.17f), Skull.At(114, 0, 0.17f),
            Skull.At(116, -40, 0.12f));
        hair.Locks(0.070f, 0.034f, Bone.Head, Skull.At(140, 76, 0.07f), Skull.At(148, 30, 0.18f), Skull.At(148, -4, 0.18f),
            Skull.At(156, -46, 0.14f));
        return hair.Lock(0.060f, 0.034f, Bone.Head, Skull.At(180, 78, 0.07f), Skull.At(180, 30, 0.18f), Skull.At(180, -4, 0.19f),
            Skull.At(180, -48, 0.18f));
    }

    private static Hair BobBack(this Hair hair)
    {
        hair.Locks(0.086f, 0.048f, Bone.Head, Skull.At(98, 74, 0.07f), Skull.At(104, 30, 0.20f), Skull.At(106, -4, 0.25f),
            Skull.At(102, -52, 0.22f));
        hair.Locks(0.086f, 0.050f, Bone.Head, Skull.At(136, 76, 0.07f), Skull.At(140, 30, 0.21f), Skull.At(140, -6, 0.27f),
            Skull.At(142, -56, 0.24f));
        return hair.Lock(0.086f, 0.050f, Bone.Head, Skull.At(180, 78, 0.07f), Skull.At(180, 30, 0.22f), Skull.At(180, -6, 0.28f),
            Skull.At(180, -58, 0.25f));
    }

    private static Hair LongBack(this Hair hair)
    {
        hair.Locks(0.078f, 0.044f, Bone.HairBack, Skull.At(100, 74, 0.07f), Skull.At(106, 30, 0.18f), Skull.At(110, -4, 0.22f),
            Side(0.170f, 0.640f, -0.110f), Side(0.175f, 0.460f, -0.150f));
        hair.Locks(0.084f, 0.046f, Bone.HairBack, Skull.At(140, 76, 0.07f), Skull.At(146, 30, 0.19f), Skull.At(146, -4, 0.23f),
            Side(0.096f, 0.600f, -0.185f), Side(0.100f, 0.380f, -0.215f));
        return hair.Lock(0.084f, 0.048f, Bone.HairBack, Skull.At(180, 78, 0.07f), Skull.At(180, 30, 0.20f), Skull.At(180, -4, 0.24f),
            Side(0, 0.600f, -0.205f), Side(0, 0.360f, -0.245f));
    }

    /// <summary>Hair combed to a knot at the back of the head.</summary>
    private static Hair CombedBack(this Hair hair)
    {
        hair.Locks(0.070f, 0.026f, Bone.Head, Skull.At(172, 54, 0.10f), Skull.At(130, 30, 0.13f), Skull.At(96, -16, 0.06f));
        hair.Locks(0.070f, 0.026f, Bone.Head, Skull.At(176, 50, 0.10f), Skull.At(150, 10, 0.14f), Skull.At(132, -38, 0.06f));
        return hair.Lock(0.066f, 0.026f, Bone.Head, Skull.At(180, 48, 0.10f), Skull.At(180, 6, 0.14f), Skull.At(180, -44, 0.06f));
    }

    private static Hair Ponytail(this Hair hair, Paint ribbon)
    {
        hair.CombedBack().Band(Side(0, 1.090f, -0.215f), Side(0, 0.7f, -1), 0.050f, ribbon);
        hair.Lock(0.085f, 0.075f, Bone.HairBack, Side(0, 1.070f, -0.180f), Side(0, 1.160f, -0.300f), Side(0, 1.010f, -0.400f),
            Side(0, 0.760f, -0.360f), Side(0, 0.540f, -0.330f));
        return hair.Locks(0.060f, 0.050f, Bone.HairBack, Side(0.010f, 1.080f, -0.200f), Side(0.050f, 1.110f, -0.310f),
            Side(0.085f, 0.940f, -0.370f), Side(0.090f, 0.740f, -0.340f), Side(0.120f, 0.600f, -0.330f));
    }

    private static Hair TwinTails(this Hair hair, Paint ribbon)
    {
        hair.Band(Side(0.225f, 0.985f, -0.085f), Side(1, 0.35f, -0.2f), 0.060f, ribbon, Bone.Head)
            .Band(Side(-0.225f, 0.985f, -0.085f), Side(-1, 0.35f, -0.2f), 0.060f, ribbon);
        hair.Locks(0.078f, 0.066f, Bone.HairR, Side(0.200f, 0.975f, -0.080f), Side(0.315f, 1.020f, -0.090f), Side(0.385f, 0.860f, -0.100f),
            Side(0.350f, 0.620f, -0.090f), Side(0.290f, 0.440f, -0.060f));
        return hair.Locks(0.056f, 0.050f, Bone.HairR, Side(0.200f, 0.970f, -0.090f), Side(0.310f, 0.960f, -0.140f),
            Side(0.345f, 0.800f, -0.160f), Side(0.340f, 0.640f, -0.150f), Side(0.390f, 0.530f, -0.150f));
    }

    private static Hair Braid(this Hair hair, Paint ribbon)
    {
        Vector3[] path = [Side(0.150f, 0.760f, -0.060f), Side(0.175f, 0.680f, 0.050f), Side(0.135f, 0.570f, 0.125f),
            Side(0.110f, 0.440f, 0.130f)];
        const int Strands = 7;
        for (int i = 0; i < Strands; i++)
        {
            float t = (i + 0.5f) / Strands, size = 0.050f - 0.016f * t;
            hair.Strand(Curve.Along(path, t), size, i % 2 == 0 ? 34 : -34);
        }
        hair.Band(path[3], Side(0, 1, 0), 0.026f, ribbon, Bone.Chest);
        return hair.Lock(0.032f, 0.028f, Bone.Chest, path[3], path[3] + Side(0, -0.045f, 0.004f), path[3] + Side(0, -0.085f, 0));
    }

    private static Hair Spikes(this Hair hair)
    {
        foreach ((float around, float up, float reach) in (ReadOnlySpan<(float, float, float)>)
            [(48, 58, 0.52f), (96, 44, 0.60f), (140, 58, 0.62f), (92, 8, 0.44f), (126, 14, 0.58f), (158, 22, 0.62f), (112, -24, 0.36f),
                (148, -22, 0.46f)])
        {
            Vector3 root = Skull.At(around, up, -0.06f), bend = Skull.At(around, up + 3, 0.24f), tip = Skull.At(around + 5, up - 9, reach);
            Vector3 other = new(-1, 1, 1);
            hair.Spike(0.088f, root, bend, tip).Spike(0.088f, root * other, bend * other, tip * other);
        }
        return hair.Spike(0.090f, Skull.At(0, 78, -0.05f), Skull.At(0, 80, 0.24f), Skull.At(180, 86, 0.62f));
    }

    private static Hair Curls(this Hair hair)
    {
        foreach ((float up, int count, float radius) in (ReadOnlySpan<(float, int, float)>)[(-30, 7, 0.074f), (4, 10, 0.084f),
            (38, 9, 0.092f),
            (68, 5, 0.096f)])
        {
            for (int i = 0; i < count; i++)
            {
                // The lower rows leave the face free.
                float free = up < 30 ? 62 : 0;
                float around = free + (360 - 2 * free) * (i + (free > 0 ? 0.5f : 0)) / count;
                hair.Knot(Skull.At(around, up + (i % 2 * 8 - 4), 0.12f), radius);
            }
        }
        return hair;
    }

    private static Hair Topknot(this Hair hair, Paint ribbon)
    {
        hair.CombedBack().Band(Side(0, 1.120f, -0.090f), Side(0, 1, -0.4f), 0.048f, ribbon).Knot(Side(0, 1.165f, -0.110f), 0.066f);
        return hair.Spike(0.040f, Side(0, 1.170f, -0.110f), Side(0.02f, 1.230f, -0.150f), Side(0.03f, 1.260f, -0.230f));
    }

    private static Vector3 Side(float x, float y, float z) => new(x, y, z);
}
