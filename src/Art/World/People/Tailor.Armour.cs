using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>Iron in unusual forms.</summary>
public sealed partial class Tailor
{
    /// <summary>An oven worn as armour, with a glowing door.</summary>
    public Tailor Oven()
    {
        Paint iron = new(Color.Hex("5A5872"), Gloss: 0.5f);
        Solid oven = new Solid()
            .Add(Form.Tower(14, Cut.At(0.335f, 0.15f, 0.14f), Cut.At(0.345f, 0.195f, 0.180f), Cut.At(0.43f, 0.208f, 0.192f),
                Cut.At(0.53f, 0.200f, 0.185f), Cut.At(0.605f, 0.150f, 0.135f), Cut.At(0.625f, 0.07f, 0.07f)).Paint(iron))
            .Add(Form.Ring(14, Cut.At(0.355f, 0.19f, 0.175f), Cut.At(0.360f, 0.212f, 0.196f), Cut.At(0.385f, 0.214f, 0.198f),
                Cut.At(0.390f, 0.19f, 0.175f)).Paint(Brass))
            .Add(Form.Box(0.165f, 0.125f, 0.050f, 0.014f).Move(0, 0.475f, 0.180f).Paint(iron.Lighter(0.15f)))
            .Add(Form.Box(0.118f, 0.080f, 0.056f, 0.010f).Move(0, 0.478f, 0.182f).Paint(new Paint(Color.Hex("FF9A38"), Glow: 1))
                .Outline(0.5f))
            .Add(Form.Ball(0.014f, 4, 6).Move(0.068f, 0.478f, 0.212f).Paint(Brass));
        for (int i = -1; i <= 1; i++)
            oven.Add(Form.Box(0.010f, 0.084f, 0.060f, 0.003f).Move(i * 0.032f, 0.478f, 0.184f).Paint(iron));
        oven.Add(Form.Tower(8, Cut.At(0.58f, 0.034f, 0.034f), Cut.At(0.74f, 0.034f, 0.034f), Cut.At(0.745f, 0.046f, 0.046f),
            Cut.At(0.775f, 0.046f, 0.046f)).Turn(-14, 0, -8).Move(-0.135f, 0, -0.075f).Paint(iron));
        return Add(oven.Tie(body.TrunkSkin)).Smoke(new Vector3(-0.235f, 0.83f, -0.30f));
    }

    /// <summary>Plates that never belonged together, round as a barrel.</summary>
    public Tailor BarrelArmour(Paint one, Paint other)
    {
        for (int i = 0; i < 4; i++)
        {
            float low = 0.285f + i * 0.080f, grow = 0.185f + 0.026f * MathF.Sin(MathF.PI * (i + 0.7f) / 4);
            clothes.Add(Form.Ring(14, Cut.At(low, grow * 0.90f, grow * 0.85f), Cut.At(low + 0.006f, grow, grow * 0.94f),
                Cut.At(low + 0.080f, grow * (i == 3 ? 0.72f : 0.97f), grow * (i == 3 ? 0.68f : 0.91f)),
                Cut.At(low + 0.086f, grow * 0.6f, grow * 0.6f))
                .Paint(i % 2 == 0 ? one : other).Tie(body.TrunkSkin));
        }
        for (int i = 0; i < 10; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 10);
            clothes.Add(Form.Ball(0.012f, 4, 6).Move(sin * 0.208f, 0.405f, cos * 0.196f).Paint(Brass).Outline(0.4f).Tie(body.TrunkSkin));
        }
        return this;
    }

    /// <summary>A bucket as a helmet. Only the eyes and a tuft of hair look out.</summary>
    public Tailor BucketHelm(Paint metal, Paint rim)
    {
        Cover(0.16f);
        clothes.Add(Skull.Shell(0.13f, around => Curve.Mix(20, -34, Curve.Between(40, 66, MathF.Abs(around)))).Paint(metal).Tie(Bone.Head));
        clothes.Add(Skull.Band(20, 31, 0.165f).Paint(rim).Tie(Bone.Head));
        // The lower half covers mouth and chin.
        Vector3[][] rings = new Vector3[4][];
        const int Points = 13;
        ReadOnlySpan<float> heights = [-20, -24, -52, -58];
        for (int row = 0; row < 4; row++)
        {
            rings[row] = new Vector3[Points * 2];
            for (int i = 0; i < Points; i++)
            {
                float around = Curve.Mix(-78, 78, (float)i / (Points - 1));
                rings[row][i] = Skull.At(around, heights[row], row is 0 or 3 ? 0.06f : 0.15f);
                rings[row][Points * 2 - 1 - i] = Skull.At(around, heights[row], 0.02f);
            }
        }
        clothes.Add(Form.Wrap(rings, closed: false).Paint(metal.Darker(0.1f)).Tie(Bone.Head));
        for (int i = -2; i <= 2; i++)
            clothes.Add(Form.Ball(0.013f, 4, 6).Move(Skull.At(i * 16, -38, 0.17f)).Paint(Hue.Night).Outline(0).Tie(Bone.Head));
        return this;
    }

    /// <summary>Shoulders at a right angle.</summary>
    public Tailor SquareShoulders(Paint paint, Paint edge) => Pair(new Solid().Add(Form.Box(0.125f, 0.045f, 0.15f, 0.008f).Paint(paint))
        .Add(Form.Box(0.129f, 0.012f, 0.154f, 0.003f).Move(0, -0.014f, 0).Paint(edge))
        .Move(body.Anatomy[Bone.UpperArmR] + new Vector3(0.016f, 0.042f, 0)).Tie(_ => Ties.Between(Bone.Chest, Bone.UpperArmR, 0.35f)));

    public Tailor IronCollar() =>
        Add(Form.Ring(4, Cut.At(0.600f, 0.07f, 0.07f), Cut.At(0.604f, 0.118f, 0.108f), Cut.At(0.668f, 0.118f, 0.108f),
            Cut.At(0.670f, 0.09f, 0.08f)).Turn(0, 45, 0).Paint(new Paint(Color.Hex("5E6280"), Gloss: 0.7f)).Tie(Bone.Chest));
}
