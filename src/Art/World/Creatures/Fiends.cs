using System.Numerics;
using Vellmarch.Art.World.Faces;
using Vellmarch.Art.World.People;
using Vellmarch.Craft.Shapes;
using Vellmarch.Engine.World;
using Joint = Vellmarch.Craft.Rig.Joint;
using Noise = Vellmarch.Craft.Shapes.Noise;
using Skeleton = Vellmarch.Craft.Rig.Skeleton;

namespace Vellmarch.Art.World.Creatures;

/// <summary>Beings with arms and legs; they move like people.</summary>
internal static class Fiends
{
    public static Figure Skeleton()
    {
        Rgb bone = Rgb.Hex("efe6d2"), shadow = Rgb.Hex("3a2b4a");
        var body = new Body(Build.Male with { Limbs = 0.62f, Shoulders = 0.112f });
        Paint Bone(Vector3 p) => bone.Darker(0.22f * Ease.Between(0.5f, 0.3f, p.Y));

        // The skull keeps to the shape of a head, but dark hollows take the place of eyes.
        var solid = new Solid().Add(Skull.Make(bone).Edit((ref MeshVertex v) => v.Finish = v.Finish with { W = 0 }))
            .AddPair(Form.Ball(0.064f, 0.070f, 0.034f, 6, 10).Turn(0, 22, 8).Move(0.086f, 0.846f, 0.170f).Dye(shadow).Outline(0).Tie(Joint.Head))
            .AddPair(Form.Ball(0.022f, 0.026f, 0.012f, 5, 8).Move(0.086f, 0.842f, 0.210f).Dye(new Paint(Rgb.Hex("ffb43c"), Glow: 1)).Outline(0)
                .Tie(Joint.Head))
            .Add(Form.Slab(new Vector2(0, 0.01f), 0.012f, 0.004f, new(-0.016f, -0.012f), new(0.016f, -0.012f), new(0, 0.030f))
                .Move(0, 0.782f, 0.203f).Dye(shadow).Outline(0).Tie(Joint.Head));
        for (int i = -2; i <= 2; i++)
        {
            solid.Add(Form.Box(0.026f, 0.044f, 0.020f, 0.006f).Move(i * 0.030f, 0.730f + 0.003f * MathF.Abs(i), 0.182f - 0.007f * i * i)
                .Dye(bone.Lighter(0.4f)).Tie(Joint.Head));
        }
        for (int i = 0; i < 4; i++)
        {
            Cut rib = body.Girth(0.470f + i * 0.034f, 0.004f);
            solid.Add(Form.Tower(10, rib with { Wide = rib.Wide * 0.5f, Deep = rib.Deep * 0.5f }, rib,
                rib with { Middle = rib.Middle + new Vector3(0, 0.016f, 0) },
                rib with { Middle = rib.Middle + new Vector3(0, 0.016f, 0), Wide = rib.Wide * 0.5f, Deep = rib.Deep * 0.5f }).Dye(Bone)
                .Tie(body.TrunkSkin));
        }
        solid.Add(Form.Tower(6, Cut.At(0.340f, 0.030f, 0.030f), Cut.At(0.660f, 0.028f, 0.028f)).Dye(bone.Darker(0.3f)).Tie(body.TrunkSkin))
            .Add(Form.Ball(0.080f, 0.040f, 0.056f, 5, 9).Move(0, 0.360f, 0).Dye(Bone).Tie(Joint.Hips))
            .AddPair(body.Arm(bone)).AddPair(body.Hand(bone)).AddPair(body.Leg(bone)).AddPair(body.Foot(bone.Darker(0.15f)));

        Rgb rag = Rgb.Hex("6a3f63");
        solid.Add(new Tailor(body).Cape(rag, rag.Darker(0.4f), 0.260f, 0.8f).Collar(rag, 0.03f, 0.030f)
            .Pauldrons(Palette.DarkSteel, Rgb.Hex("a5673f"), 1.0f, both: false).Apron(rag, rag.Darker(0.4f), 0.230f, 0.100f).Finish())
            .Add(Armory.Held(Weapon.Sword, rag, body.Skeleton, Joint.GripR)).Add(Armory.Held(Weapon.Shield, rag, body.Skeleton, Joint.GripL));
        return new Figure(solid, body.Skeleton) { Face = FaceKind.Man };
    }

    /// <summary>Big ears, big nose, big club.</summary>
    public static Figure Brute()
    {
        Rgb hide = Rgb.Hex("a7b84e"), pale = Rgb.Hex("dcd98a");
        var body = new Body(new Build { Shoulders = 0.150f, Chest = 0.140f, Waist = 0.142f, Hips = 0.128f, Limbs = 1.75f, Reach = 1.15f });
        var solid = new Solid().Add(Skull.Make(hide)).Add(body.Neck(hide))
            .Add(Form.Ball(0.046f, 0.040f, 0.056f, 6, 8).Move(0, 0.808f, 0.220f).Dye(hide.Mix(Palette.Rose, 0.35f)).Tie(Joint.Head))
            .AddPair(Form.Slab(new Vector2(0.09f, 0), 0.050f, 0.010f, new(0, -0.055f), new(0.120f, -0.045f), new(0.270f, 0.070f),
                new(0.120f, 0.070f), new(0, 0.060f)).Turn(0, 24, 6).Move(0.190f, 0.870f, 0).Dye(p => p.X > 0.30f ? hide.Darker(0.2f) : hide)
                .Tie(Joint.Head))
            .AddPair(Form.Tower(5, Cut.At(0, 0.020f, 0.016f), Cut.At(0.062f, 0, 0, 0.010f)).Move(0.062f, 0.722f, 0.188f).Dye(Palette.Cream)
                .Tie(Joint.Head))
            .Add(Form.Loft(7, Vector3.UnitX, new Cut(new(0, 1.080f, 0.020f), 0.040f, 0.050f), new Cut(new(0, 1.190f, -0.050f), 0.070f, 0.060f),
                new Cut(new(0, 1.230f, -0.200f), 0, 0)).Dye(Palette.DarkLeather).Tie(Joint.Head))
            .Add(body.Trunk(hide)).Add(Form.Ball(0.110f, 0.100f, 0.060f, 6, 10).Move(0, 0.440f, 0.045f).Dye(pale).Tie(Joint.Spine))
            .AddPair(body.Arm(hide)).AddPair(body.Hand(hide)).AddPair(body.Leg(hide));
        solid.Add(new Tailor(body).Boots(Palette.DarkLeather, Palette.Leather, 1.5f)
            .Skirt(Palette.Leather, Palette.DarkLeather, 0.260f, 0.045f, folds: 6).Belt(Palette.DarkLeather, Palette.Gold)
        .Pauldrons(Palette.DarkSteel, Palette.Leather, 1.25f, both: false).Fur(Rgb.Hex("8a6a5a")).Finish());

        var club = new Solid().Add(Form.Tower(8, Cut.At(-0.12f, 0.022f, 0.022f), Cut.At(0.10f, 0.028f, 0.028f), Cut.At(0.34f, 0.072f, 0.072f),
            Cut.At(0.46f, 0.078f, 0.078f), Cut.At(0.50f, 0.04f, 0.04f)).Dye(Palette.Wood));
        for (int i = 0; i < 7; i++)
        {
            club.Add(Form.Tower(4, Cut.At(0, 0.018f, 0.018f), Cut.At(0.050f, 0, 0)).Turn(90, 0, 0).Move(0, 0, 0.066f).Turn(0, i * 103, 0)
                .Move(0, 0.32f + i * 0.022f, 0).Dye(Palette.Steel));
        }
        solid.Add(club.Turn(90, 0, 0).Move(body.Skeleton[Joint.GripR]).Tie(Joint.GripR));
        return new Figure(solid, body.Skeleton) { Face = FaceKind.Man, Eyes = Palette.Eyes[4] };
    }

    /// <summary>Stones held together by an old spell, whose light shows between them.</summary>
    public static Figure Golem()
    {
        Rgb stone = Rgb.Hex("9c93a8"), moss = Rgb.Hex("95bd57");
        var light = new Paint(Rgb.Hex("7df0e0"), Glow: 1);
        var body = new Body(new Build { Shoulders = 0.215f, Chest = 0.190f, Waist = 0.130f, Hips = 0.140f, Limbs = 2.0f, Reach = 1.45f });
        Skeleton bones = body.Skeleton;
        var solid = new Solid()
            .Add(Block(0.50f, 0.30f, 0.34f, 1).Move(0, 0.560f, 0).Tie(Joint.Chest))
            .Add(Block(0.30f, 0.16f, 0.26f, 2).Move(0, 0.380f, 0).Tie(Joint.Hips))
            .Add(Form.Tower(8, Cut.At(0.36f, 0.09f, 0.09f), Cut.At(0.48f, 0.09f, 0.09f)).Dye(light).Outline(0).Tie(Joint.Spine))
            .Add(Block(0.30f, 0.24f, 0.28f, 3).Move(0, 0.800f, 0.050f).Tie(Joint.Head))
            .Add(Form.Box(0.34f, 0.07f, 0.10f, 0.02f).Move(0, 0.865f, 0.180f).Dye(stone.Darker(0.1f)).Tie(Joint.Head))
            .AddPair(Form.Ball(0.034f, 0.028f, 0.014f, 5, 8).Move(0.070f, 0.795f, 0.192f).Dye(light).Outline(0).Tie(Joint.Head));

        // A rune on the chest: a ring with a spark in it.
        solid.Add(Form.Slab(Vector2.Zero, 0.014f, 0.010f, new(0, -0.075f), new(0.020f, -0.020f), new(0.075f, 0), new(0.020f, 0.020f),
            new(0, 0.075f), new(-0.020f, 0.020f), new(-0.075f, 0), new(-0.020f, -0.020f)).Move(0, 0.560f, 0.174f).Dye(light).Outline(0)
            .Tie(Joint.Chest));
        solid.AddPair(Block(0.22f, 0.20f, 0.24f, 4).Turn(0, 0, -14).Move(bones[Joint.UpperArmR] + new Vector3(0.030f, 0.040f, 0))
            .Tie(Joint.UpperArmR))
            .AddPair(Segment(Joint.UpperArmR, Joint.ForearmR, 0.060f).Dye(light).Outline(0).Tie(Joint.UpperArmR))
            .AddPair(Block(0.19f, 0.22f, 0.20f, 5).Turn(0, 0, 48).Move(Vector3.Lerp(bones[Joint.ForearmR], bones[Joint.HandR], 0.45f))
                .Tie(Joint.ForearmR))
            .AddPair(Block(0.21f, 0.19f, 0.22f, 6).Turn(0, 0, 48).Move(bones[Joint.GripR] + new Vector3(0.030f, -0.030f, 0)).Tie(Joint.HandR))
            .AddPair(Segment(Joint.ThighR, Joint.FootR, 0.050f).Move(0.03f, 0, 0).Dye(light).Outline(0).Tie(body.LegSkin))
            .AddPair(Block(0.17f, 0.15f, 0.19f, 7).Move(bones[Joint.ShinR] + new Vector3(0.030f, 0.010f, 0)).Tie(Joint.ShinR))
            .AddPair(Block(0.19f, 0.12f, 0.25f, 8).Move(bones[Joint.FootR] + new Vector3(0.030f, -0.010f, 0.030f)).Tie(Joint.FootR));
        return new Figure(solid, bones);

        Solid Segment(Joint from, Joint to, float radius) => Form.Limb(6, new Cut(bones[from], radius, radius), new Cut(bones[to], radius, radius));

        // A boulder that was once hewn: corners shifted by chance, moss on top.
        Solid Block(float wide, float high, float deep, int seed) => Form.Box(wide, high, deep, MathF.Min(wide, high) * 0.20f)
            .Bend(p => p + new Vector3(Noise.Chance((int)(p.X * 99), (int)(p.Y * 99), seed) - 0.5f,
                Noise.Chance((int)(p.Y * 99), (int)(p.Z * 99), seed) - 0.5f, Noise.Chance((int)(p.Z * 99), (int)(p.X * 99), seed) - 0.5f) * 0.030f)
            .DyeFaces(p => p.Y > high * 0.42f ? moss : stone.Darker(0.20f * Noise.Chance((int)(p.X * 50), (int)(p.Z * 50), seed))).Smooth(20);
    }
}
