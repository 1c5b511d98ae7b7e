using System.Numerics;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>Beings with arms and legs; they move like people.</summary>
internal static class Fiends
{
    public static Figure Anatomy()
    {
        Color bone = Color.Hex("efe6d2"), shadow = Color.Hex("3a2b4a");
        var body = new Body(Build.Male with { Limbs = 0.62f, Shoulders = 0.112f });
        Paint Ivory(Vector3 p) => bone.Darker(0.22f * Curve.Between(0.5f, 0.3f, p.Y));

        // The skull keeps to the shape of a head, but dark hollows take the place of eyes.
        var solid = new Solid().Add(Skull.Make(bone).Edit((ref MeshVertex v) => v.Finish = v.Finish with { W = 0 }))
            .AddPair(Form.Ball(0.064f, 0.070f, 0.034f, 6, 10).Turn(0, 22, 8).Move(0.086f, 0.846f, 0.170f).Paint(shadow).Outline(0).Tie(Bone.Head))
            .AddPair(Form.Ball(0.022f, 0.026f, 0.012f, 5, 8).Move(0.086f, 0.842f, 0.210f).Paint(new Paint(Color.Hex("ffb43c"), Glow: 1)).Outline(0)
                .Tie(Bone.Head))
            .Add(Form.Slab(new Vector2(0, 0.01f), 0.012f, 0.004f, new(-0.016f, -0.012f), new(0.016f, -0.012f), new(0, 0.030f))
                .Move(0, 0.782f, 0.203f).Paint(shadow).Outline(0).Tie(Bone.Head));
        for (int i = -2; i <= 2; i++)
        {
            solid.Add(Form.Box(0.026f, 0.044f, 0.020f, 0.006f).Move(i * 0.030f, 0.730f + 0.003f * MathF.Abs(i), 0.182f - 0.007f * i * i)
                .Paint(bone.Lighter(0.4f)).Tie(Bone.Head));
        }
        for (int i = 0; i < 4; i++)
        {
            Cut rib = body.Girth(0.470f + i * 0.034f, 0.004f);
            solid.Add(Form.Tower(10, rib with { Wide = rib.Wide * 0.5f, Deep = rib.Deep * 0.5f }, rib,
                rib with { Middle = rib.Middle + new Vector3(0, 0.016f, 0) },
                rib with { Middle = rib.Middle + new Vector3(0, 0.016f, 0), Wide = rib.Wide * 0.5f, Deep = rib.Deep * 0.5f }).Paint(Ivory)
                .Tie(body.TrunkSkin));
        }
        solid.Add(Form.Tower(6, Cut.At(0.340f, 0.030f, 0.030f), Cut.At(0.660f, 0.028f, 0.028f)).Paint(bone.Darker(0.3f)).Tie(body.TrunkSkin))
            .Add(Form.Ball(0.080f, 0.040f, 0.056f, 5, 9).Move(0, 0.360f, 0).Paint(Ivory).Tie(Bone.Hips))
            .AddPair(body.Arm(bone)).AddPair(body.Hand(bone)).AddPair(body.Leg(bone)).AddPair(body.Foot(bone.Darker(0.15f)));

        Color rag = Color.Hex("6a3f63");
        solid.Add(new Tailor(body).Cape(rag, rag.Darker(0.4f), 0.260f, 0.8f).Collar(rag, 0.03f, 0.030f)
            .Pauldrons(Hue.DarkSteel, Color.Hex("a5673f"), 1.0f, both: false).Apron(rag, rag.Darker(0.4f), 0.230f, 0.100f).Finish())
            .Add(Armory.Held(Weapon.Sword, rag, body.Anatomy, Bone.GripR)).Add(Armory.Held(Weapon.Shield, rag, body.Anatomy, Bone.GripL));
        return new Figure(solid, body.Anatomy) { Face = FaceKind.Man };
    }

    /// <summary>Big ears, big nose, big club.</summary>
    public static Figure Brute()
    {
        Color hide = Color.Hex("a7b84e"), pale = Color.Hex("dcd98a");
        var body = new Body(new Build { Shoulders = 0.150f, Chest = 0.140f, Waist = 0.142f, Hips = 0.128f, Limbs = 1.75f, Reach = 1.15f });
        var solid = new Solid().Add(Skull.Make(hide)).Add(body.Neck(hide))
            .Add(Form.Ball(0.046f, 0.040f, 0.056f, 6, 8).Move(0, 0.808f, 0.220f).Paint(hide.Mix(Hue.Rose, 0.35f)).Tie(Bone.Head))
            .AddPair(Form.Slab(new Vector2(0.09f, 0), 0.050f, 0.010f, new(0, -0.055f), new(0.120f, -0.045f), new(0.270f, 0.070f),
                new(0.120f, 0.070f), new(0, 0.060f)).Turn(0, 24, 6).Move(0.190f, 0.870f, 0).Paint(p => p.X > 0.30f ? hide.Darker(0.2f) : hide)
                .Tie(Bone.Head))
            .AddPair(Form.Tower(5, Cut.At(0, 0.020f, 0.016f), Cut.At(0.062f, 0, 0, 0.010f)).Move(0.062f, 0.722f, 0.188f).Paint(Hue.Cream)
                .Tie(Bone.Head))
            .Add(Form.Loft(7, Vector3.UnitX, new Cut(new(0, 1.080f, 0.020f), 0.040f, 0.050f), new Cut(new(0, 1.190f, -0.050f), 0.070f, 0.060f),
                new Cut(new(0, 1.230f, -0.200f), 0, 0)).Paint(Hue.DarkLeather).Tie(Bone.Head))
            .Add(body.Trunk(hide)).Add(Form.Ball(0.110f, 0.100f, 0.060f, 6, 10).Move(0, 0.440f, 0.045f).Paint(pale).Tie(Bone.Spine))
            .AddPair(body.Arm(hide)).AddPair(body.Hand(hide)).AddPair(body.Leg(hide));
        solid.Add(new Tailor(body).Boots(Hue.DarkLeather, Hue.Leather, 1.5f)
            .Skirt(Hue.Leather, Hue.DarkLeather, 0.260f, 0.045f, folds: 6).Belt(Hue.DarkLeather, Hue.Gold)
        .Pauldrons(Hue.DarkSteel, Hue.Leather, 1.25f, both: false).Fur(Color.Hex("8a6a5a")).Finish());

        var club = new Solid().Add(Form.Tower(8, Cut.At(-0.12f, 0.022f, 0.022f), Cut.At(0.10f, 0.028f, 0.028f), Cut.At(0.34f, 0.072f, 0.072f),
            Cut.At(0.46f, 0.078f, 0.078f), Cut.At(0.50f, 0.04f, 0.04f)).Paint(Hue.Wood));
        for (int i = 0; i < 7; i++)
        {
            club.Add(Form.Tower(4, Cut.At(0, 0.018f, 0.018f), Cut.At(0.050f, 0, 0)).Turn(90, 0, 0).Move(0, 0, 0.066f).Turn(0, i * 103, 0)
                .Move(0, 0.32f + i * 0.022f, 0).Paint(Hue.Steel));
        }
        solid.Add(club.Turn(90, 0, 0).Move(body.Anatomy[Bone.GripR]).Tie(Bone.GripR));
        return new Figure(solid, body.Anatomy) { Face = FaceKind.Man, Eyes = EyeHue.Red };
    }

    /// <summary>Stones held together by an old spell, whose light shows between them.</summary>
    public static Figure Golem()
    {
        Color stone = Color.Hex("9c93a8"), moss = Color.Hex("95bd57");
        var light = new Paint(Color.Hex("7df0e0"), Glow: 1);
        var body = new Body(new Build { Shoulders = 0.215f, Chest = 0.190f, Waist = 0.130f, Hips = 0.140f, Limbs = 2.0f, Reach = 1.45f });
        Anatomy bones = body.Anatomy;
        var solid = new Solid()
            .Add(Block(0.50f, 0.30f, 0.34f, 1).Move(0, 0.560f, 0).Tie(Bone.Chest))
            .Add(Block(0.30f, 0.16f, 0.26f, 2).Move(0, 0.380f, 0).Tie(Bone.Hips))
            .Add(Form.Tower(8, Cut.At(0.36f, 0.09f, 0.09f), Cut.At(0.48f, 0.09f, 0.09f)).Paint(light).Outline(0).Tie(Bone.Spine))
            .Add(Block(0.30f, 0.24f, 0.28f, 3).Move(0, 0.800f, 0.050f).Tie(Bone.Head))
            .Add(Form.Box(0.34f, 0.07f, 0.10f, 0.02f).Move(0, 0.865f, 0.180f).Paint(stone.Darker(0.1f)).Tie(Bone.Head))
            .AddPair(Form.Ball(0.034f, 0.028f, 0.014f, 5, 8).Move(0.070f, 0.795f, 0.192f).Paint(light).Outline(0).Tie(Bone.Head));

        // A rune on the chest: a ring with a spark in it.
        solid.Add(Form.Slab(Vector2.Zero, 0.014f, 0.010f, new(0, -0.075f), new(0.020f, -0.020f), new(0.075f, 0), new(0.020f, 0.020f),
            new(0, 0.075f), new(-0.020f, 0.020f), new(-0.075f, 0), new(-0.020f, -0.020f)).Move(0, 0.560f, 0.174f).Paint(light).Outline(0)
            .Tie(Bone.Chest));
        solid.AddPair(Block(0.22f, 0.20f, 0.24f, 4).Turn(0, 0, -14).Move(bones[Bone.UpperArmR] + new Vector3(0.030f, 0.040f, 0))
            .Tie(Bone.UpperArmR))
            .AddPair(Segment(Bone.UpperArmR, Bone.ForearmR, 0.060f).Paint(light).Outline(0).Tie(Bone.UpperArmR))
            .AddPair(Block(0.19f, 0.22f, 0.20f, 5).Turn(0, 0, 48).Move(Vector3.Lerp(bones[Bone.ForearmR], bones[Bone.HandR], 0.45f))
                .Tie(Bone.ForearmR))
            .AddPair(Block(0.21f, 0.19f, 0.22f, 6).Turn(0, 0, 48).Move(bones[Bone.GripR] + new Vector3(0.030f, -0.030f, 0)).Tie(Bone.HandR))
            .AddPair(Segment(Bone.ThighR, Bone.FootR, 0.050f).Move(0.03f, 0, 0).Paint(light).Outline(0).Tie(body.LegSkin))
            .AddPair(Block(0.17f, 0.15f, 0.19f, 7).Move(bones[Bone.ShinR] + new Vector3(0.030f, 0.010f, 0)).Tie(Bone.ShinR))
            .AddPair(Block(0.19f, 0.12f, 0.25f, 8).Move(bones[Bone.FootR] + new Vector3(0.030f, -0.010f, 0.030f)).Tie(Bone.FootR));
        return new Figure(solid, bones);

        Solid Segment(Bone from, Bone to, float radius) => Form.Limb(6, new Cut(bones[from], radius, radius), new Cut(bones[to], radius, radius));

        // A boulder that was once hewn: corners shifted by chance, moss on top.
        Solid Block(float wide, float high, float deep, int seed) => Form.Box(wide, high, deep, MathF.Min(wide, high) * 0.20f)
            .Bend(p => p + new Vector3(Noise.Chance((int)(p.X * 99), (int)(p.Y * 99), seed) - 0.5f,
                Noise.Chance((int)(p.Y * 99), (int)(p.Z * 99), seed) - 0.5f, Noise.Chance((int)(p.Z * 99), (int)(p.X * 99), seed) - 0.5f) * 0.030f)
            .PaintFaces(p => p.Y > high * 0.42f ? moss : stone.Darker(0.20f * Noise.Chance((int)(p.X * 50), (int)(p.Z * 50), seed))).Smooth(20);
    }
}
