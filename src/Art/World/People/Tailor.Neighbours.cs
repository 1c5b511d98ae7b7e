using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>Clothes and things of people who are met on the way.</summary>
public sealed partial class Tailor
{
    /// <summary>A three-legged stool, for sitting down in the middle of fights.</summary>
    public Tailor Stool()
    {
        Solid stool = new Solid()
            .Add(Form.Tower(12, Cut.At(-0.016f, 0.12f, 0.12f), Cut.At(-0.010f, 0.135f, 0.135f), Cut.At(0.010f, 0.135f, 0.135f),
                Cut.At(0.016f, 0.12f, 0.12f)).Paint(Hue.Wood.Lighter(0.1f)));
        for (int i = 0; i < 3; i++)
            stool.Add(Form.Limb(6, new Cut(new(0, -0.010f, 0.070f), 0.016f, 0.016f), new Cut(new(0, -0.210f, 0.125f), 0.013f, 0.013f))
                .Turn(0, 120 * i + 60, 0).Paint(Hue.Wood));
        return OnBack(stool.Turn(66, 0, 0), 0.02f, 0.07f).Sash(Hue.DarkLeather);
    }

    /// <summary>Violet skin down to the brows, and a crest of leaves.</summary>
    public Tailor TurnipTop()
    {
        Color violet = Color.Hex("A2559A"), leaf = Color.Hex("6DB150");
        clothes.Add(Skull.Shell(0.045f, around => 34 + 7 * MathF.Cos(Angles.Radians(around * 9)))
            .Paint(p => violet.Lighter(0.2f * Curve.Between(0.96f, 1.08f, p.Y))).Tie(Bone.Head));
        for (int i = 0; i < 7; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 7);
            float high = 0.230f + 0.060f * (i % 2), wide = 0.150f - 0.050f * (i % 2);
            Vector3 root = new(sin * 0.020f, 1.100f, cos * 0.020f), tip = new(sin * wide, 1.100f + high, cos * wide);
            clothes.Add(Form.Loft(6, Vector3.Cross(Vector3.UnitY, tip - root), new Cut(root, 0.022f, 0.018f),
                new Cut(Vector3.Lerp(root, tip, 0.5f), 0.046f, 0.020f), new Cut(tip, 0, 0)).Paint(leaf.Darker(0.12f * (i % 2)))
                .Tie(Bone.HairBack));
        }
        return this;
    }

    /// <summary>Straw in place of hands and feet.</summary>
    public Tailor StrawEnds()
    {
        Paint straw = Color.Hex("F0D072");
        foreach ((Bone bone, float wide) in (ReadOnlySpan<(Bone, float)>)[(Bone.HandR, 0.030f), (Bone.FootR, 0.038f)])
        {
            Vector3 root = body.Anatomy[bone],
                way = bone == Bone.HandR ? Vector3.Normalize(body.Anatomy[Bone.HandR] - body.Anatomy[Bone.ForearmR]) : -Vector3.UnitY;
            Solid bundle = new();
            for (int i = 0; i < 9; i++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 9);
                Vector3 aside = new Vector3(sin, 0.3f * cos, cos) * wide;
                bundle.Add(Form.Loft(5, Vector3.UnitZ, new Cut(root + aside * 0.6f - way * 0.030f, 0.014f, 0.014f),
                    new Cut(root + aside * 1.5f + way * (0.066f + 0.012f * (i % 3)), 0.006f, 0.006f)).Paint(straw.Darker(0.12f * (i % 2))));
            }
            Pair(bundle.Outline(0.7f).Tie(bone));
        }
        // Sackcloth gloves and boots hold the rest together.
        return Pair(body.Hand(Color.Hex("D9B06A"))).Pair(body.Foot(Color.Hex("8D6E55")));
    }

    /// <summary>The cap of the Office: white, level, with a ruled line.</summary>
    public Tailor OfficeCap()
    {
        Cover(0.105f);
        Paint line = Hue.Night;
        Solid cap = new Solid()
            .Add(Form.Tower(14, Cut.At(-0.010f, 0.21f, 0.20f), Cut.At(-0.006f, 0.228f, 0.218f), Cut.At(0.060f, 0.232f, 0.222f),
                Cut.At(0.085f, 0.258f, 0.246f), Cut.At(0.100f, 0.250f, 0.238f), Cut.At(0.112f, 0.16f, 0.15f), Cut.At(0.114f, 0, 0))
                .Paint(Hue.Cream.Lighter(0.3f)))
            .Add(Form.Ring(14, Cut.At(0.010f, 0.20f, 0.19f), Cut.At(0.012f, 0.236f, 0.226f), Cut.At(0.034f, 0.238f, 0.228f),
                Cut.At(0.036f, 0.20f, 0.19f)).Paint(line))
            .Add(Form.Sheet(8, 2, 0.014f, (u, v) =>
            {
                (float sin, float cos) = MathF.SinCos((u - 0.5f) * 1.9f);
                float reach = 0.215f + 0.075f * v;
                return new Vector3(sin * reach, 0.004f - 0.026f * v, cos * reach);
            }).Paint(line)).Add(Form.Box(0.030f, 0.030f, 0.012f, 0.004f).Move(0, 0.062f, 0.226f).Paint(Hue.Gold));
        return Add(cap.Move(Skull.Middle + new Vector3(0, 0.112f, -0.006f)).Tie(Bone.Head));
    }

    /// <summary>A teal tabard with the lamp badge and a makeshift belt.</summary>
    public Tailor Tabard()
    {
        Paint cloth = Hue.Teal;
        Layer(cloth, 0.425f, 0.606f, 0.016f).Apron(cloth, Hue.Cream, 0.235f, 0.175f);
        Solid back = Form.Sheet(2, 4, 0.012f, (u, v) => new Vector3((u - 0.5f) * 0.175f * (1 + 0.35f * v), Curve.Mix(0.43f, 0.235f, v),
            -body.Girth(0.43f, 0.014f).Deep - 0.030f * MathF.Sqrt(MathF.Max(v, 0))));
        Add(back.PaintFaces(p => p.Y < 0.26f ? Hue.Cream : cloth).Tie(Bone.Hips)).Belt(Hue.Leather, Hue.Wood)
            .Collar(Hue.Cream, 0.010f, 0.024f);
        float z = Ahead(0.530f, 0.020f, 0);
        return Add(new Solid().Add(Form.Box(0.056f, 0.064f, 0.010f, 0.004f).Paint(Hue.Cream))
            .Add(Form.Ball(0.019f, 0.025f, 0.010f, 5, 8).Move(0, -0.002f, 0.005f).Paint(Hue.Flame)).Move(0, 0.530f, z).Outline(0.5f)
            .Tie(Bone.Chest));
    }

    /// <summary>A hen under the left arm.</summary>
    public Tailor Hen()
    {
        Solid hen = new Solid()
            .Add(Form.Ball(0.085f, 0.075f, 0.105f, 7, 10).Paint(p => Hue.Cream.Darker(0.10f * Curve.Between(0, -0.06f, p.Y))))
            .Add(Form.Ball(0.044f, 0.052f, 0.046f, 6, 9).Move(0, 0.085f, 0.085f).Paint(Hue.Cream))
            .Add(Form.Tower(5, Cut.At(0, 0.014f, 0.014f), Cut.At(0.036f, 0, 0)).Turn(90, 0, 0).Move(0, 0.080f, 0.125f).Paint(Hue.Amber))
            .Add(Form.Ball(0.010f, 0.022f, 0.030f, 5, 7).Move(0, 0.142f, 0.085f).Paint(Hue.Crimson))
            .AddPair(Form.Ball(0.006f, 4, 6).Move(0.032f, 0.095f, 0.115f).Paint(Hue.Ink).Outline(0))
            .Add(Form.Loft(5, Vector3.UnitX, Cut.Round(0, 0.020f, -0.080f, 0.040f), Cut.Round(0, 0.090f, -0.150f, 0.034f),
                Cut.Round(0, 0.130f, -0.170f, 0)).Paint(Hue.Cream.Darker(0.1f)));
        return Add(hen.Outline(0.8f).Move(body.Anatomy[Bone.HandL] + new Vector3(-0.020f, 0.010f, 0.050f)).Tie(Bone.HandL));
    }

    /// <summary>Two socks of different pairs.</summary>
    public Tailor OddSocks()
    {
        Pair(body.Foot(Hue.DarkLeather));
        clothes.Add(Sock(Hue.Crimson, Hue.Cream)).Add(Mirrored(Sock(Hue.Azure, Hue.Amber)));
        return this;

        Solid Sock(Paint one, Paint other)
        {
            Solid sock = new();
            for (int i = 0; i < 4; i++)
                sock.Add(body.Leg(i % 2 == 0 ? one : other, 1.15f + 0.2f * i, 1.36f + 0.2f * i, 0.010f + 0.001f * i));
            return sock;
        }

        static Solid Mirrored(Solid right) => right.Mirror()
            .Edit(static (ref MeshVertex v) => v.Skin = v.Skin with { X = (byte)Bones.Mirror((Bone)v.Skin.X),
                Y = (byte)Bones.Mirror((Bone)v.Skin.Y) });
    }
}
