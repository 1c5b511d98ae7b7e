using System.Numerics;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>A handcart with a tent of patched cloth, lit from within. Stages ask the player to bring it home.</summary>
internal static class LampCart
{
    public static Figure Make()
    {
        Anatomy bones = new((Bone.Hips, 0, 0.250f, 0), (Bone.Chest, 0, 0.340f, 0), (Bone.Head, 0, 0.480f, 0),
            (Bone.Tail, 0, 0.800f, 0.240f), (Bone.ThighR, 0.330f, 0.200f, -0.040f));
        Solid cart = new Solid()
            .Add(Form.Box(0.540f, 0.050f, 0.780f, 0.012f).Move(0, 0.280f, -0.020f).Paint(Hue.Wood).Tie(Bone.Chest))
            .AddPair(Form.Box(0.030f, 0.150f, 0.780f, 0.010f).Move(0.270f, 0.360f, -0.020f).Paint(Hue.Leather).Tie(Bone.Chest))
            .Add(Form.Box(0.560f, 0.150f, 0.030f, 0.010f).Move(0, 0.360f, 0.370f).Paint(Hue.Leather).Tie(Bone.Chest))
            .Add(Form.Box(0.560f, 0.150f, 0.030f, 0.010f).Move(0, 0.360f, -0.410f).Paint(Hue.Leather).Tie(Bone.Chest))
            .AddPair(Parts.Wheel(0.200f, 0.040f, Hue.DarkLeather, Hue.Wood).Move(bones[Bone.ThighR]).Tie(Bone.ThighR))
            .AddPair(Form.Limb(6, new Cut(new(0.220f, 0.290f, -0.400f), 0.020f, 0.020f),
                new Cut(new(0.200f, 0.470f, -0.700f), 0.018f, 0.018f)).Paint(Hue.Wood).Tie(Bone.Chest))
            .Add(Form.Box(0.460f, 0.030f, 0.030f, 0.008f).Move(0, 0.480f, -0.700f).Paint(Hue.DarkLeather).Tie(Bone.Chest))
            .AddPair(Form.Tower(5, Cut.At(0.010f, 0.020f, 0.020f), Cut.At(0.280f, 0.020f, 0.020f)).Move(0.200f, 0, 0.330f).Paint(Hue.Wood)
                .Tie(Bone.Hips))
            .Add(Tent().Tie(Ties.Along(bones, 0.10f, Bone.Chest, Bone.Head)));

        // Wicks on a washing line.
        cart.Add(Parts.Pipe(4, 8, _ => 0.006f, new(-0.300f, 0.790f, 0.400f), new(-0.120f, 0.745f, 0.420f), new(0.120f, 0.745f, 0.420f),
            new(0.300f, 0.790f, 0.400f)).Paint(Hue.DarkLeather).Outline(0.5f).Tie(Bone.Tail))
            .AddPair(Form.Tower(5, Cut.At(0.360f, 0.014f, 0.014f), Cut.At(0.810f, 0.011f, 0.011f)).Move(0.300f, 0, 0.395f).Paint(Hue.Wood)
                .Tie(Bone.Chest));
        for (int i = 0; i < 6; i++)
        {
            float x = -0.210f + 0.084f * i, long_ = 0.110f + 0.040f * (i % 3);
            cart.Add(Form.Box(0.030f, long_, 0.014f, 0.005f).Move(x, 0.752f - long_ / 2 + 0.25f * x * x, 0.418f)
                .Paint(i % 2 == 0 ? Hue.Cream : Color.Hex("F3D9A0")).Outline(0.7f).Tie(Bone.Tail));
        }
        cart.Add(Parts.Lantern(Parts.Brass, Color.Hex("FFB545"), 0.62f).Move(0, 0.395f, 0.440f).Tie(Bone.Chest));
        return new Figure(cart, bones);
    }

    /// <summary>Cloth over two hoops; every patch has another colour, and the light behind it warms them all.</summary>
    private static Solid Tent()
    {
        ReadOnlySpan<Color> cloths = [Color.Hex("F4C46E"), Color.Hex("EE9D5A"), Color.Hex("6FB9A8"), Color.Hex("F7E3B4"),
            Color.Hex("D9705E"), Color.Hex("8FA6D6")];
        Color[] patches = cloths.ToArray();
        Solid tent = Form.Sheet(8, 6, 0.018f, (u, v) =>
        {
            float z = Curve.Mix(-0.390f, 0.350f, v), side = (u - 0.5f) * 2,
                sag = 0.035f * MathF.Sin(v * MathF.PI * 2) * MathF.Sin(v * MathF.PI * 2);
            float turn = side * 1.57f;
            return new Vector3(MathF.Sin(turn) * 0.285f, 0.420f + MathF.Cos(turn) * (0.500f - sag), z);
        }).PaintFaces(p =>
            new Paint(patches[(int)(Noise.Chance((int)((p.X + 3) * 6.5f), (int)((p.Z + 3) * 5.5f),
                (int)(p.Y * 5)) * patches.Length * 0.999f)], Glow: 0.38f));
        Solid all = new Solid().Add(tent);
        foreach (float z in (ReadOnlySpan<float>)[-0.372f, 0.332f])
        {
            Solid wall = Form.Slab(new Vector2(0, 0.60f), 0.02f, 0.012f, new(-0.27f, 0.40f), new(0.27f, 0.40f), new(0.27f, 0.62f),
                new(0.18f, 0.80f), new(0, 0.895f), new(-0.18f, 0.80f), new(-0.27f, 0.62f));
            all.Add(wall.Move(0, 0, z).Paint(new Paint(Color.Hex("FFE0A0"), Glow: 0.75f)));
        }
        return all.AddPair(Form.Slab(new Vector2(0.17f, 0.60f), 0.02f, 0.012f, new(0.05f, 0.40f), new(0.29f, 0.40f), new(0.29f, 0.62f),
            new(0.20f, 0.81f), new(0.02f, 0.91f)).Move(0, 0, 0.352f).Paint(new Paint(Color.Hex("EE9D5A"), Glow: 0.2f)));
    }
}
