using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>Things, animals and clouds by which players recognise one person from afar.</summary>
public sealed partial class Tailor
{
    /// <summary>Letters that trail behind a rider.</summary>
    public Tailor Letters()
    {
        ReadOnlySpan<Vector3> places = [new(0.20f, 0.46f, -0.16f), new(0.27f, 0.60f, -0.26f), new(0.14f, 0.66f, -0.34f),
            new(0.33f, 0.44f, -0.36f)];
        for (int i = 0; i < places.Length; i++)
            Add(new Solid().Add(Form.Box(0.070f, 0.046f, 0.008f, 0.003f).Paint(Hue.Cream))
                .Add(Form.Ball(0.009f, 4, 6).Move(0, 0, 0.005f).Paint(Hue.Crimson)).Outline(0.5f).Turn(i * 31, i * 57, i * 23 - 20)
                .Move(places[i]).Tie(Bone.CapeEnd));
        return this;
    }

    /// <summary>Small green shoots in a beard.</summary>
    public Tailor Sprigs()
    {
        for (int i = 0; i < 6; i++)
            Add(Form.Slab(new Vector2(0, 0.02f), 0.008f, 0.003f, new(0, 0), new(0.013f, 0.018f), new(0, 0.046f), new(-0.013f, 0.018f))
                .Turn(40, i * 70, 0).Move((i % 2 == 0 ? 1 : -1) * 0.018f * (1 + i % 3), 0.665f - i * 0.026f, 0.165f - 0.006f * i)
                .Paint(Hue.Moss.Lighter(0.25f)).Outline(0.4f).Tie(Bone.Head));
        return this;
    }

    /// <summary>A trail of smoke.</summary>
    public Tailor Smoke(Vector3? from = null)
    {
        Vector3 root = from ?? new Vector3(0.10f, 0.74f, -0.17f);
        for (int i = 0; i < 4; i++)
            Add(Form.Ball(0.024f + 0.010f * i, 6, 8)
                .Move(root + new Vector3(0.014f * (i % 2 == 0 ? 1 : -1) + 0.010f * i, 0.050f * i, -0.020f * i))
                .Paint(new Paint(Color.Hex("B9B3C8").Lighter(0.12f * i), Glow: 0.25f)).Outline(0.5f).Tie(Bone.Chest));
        return this;
    }

    /// <summary>An arm of brass that hands things over.</summary>
    public Tailor ThirdArm()
    {
        Vector3[] joints = [new(0.030f, 0.560f, -0.110f), new(0.160f, 0.780f, -0.210f), new(0.300f, 0.860f, -0.060f),
            new(0.335f, 0.800f, 0.060f)];
        Solid arm = new Solid().Add(Form.Box(0.110f, 0.120f, 0.050f, 0.012f).Move(0, 0.545f, -0.112f).Paint(Hue.DarkLeather));
        for (int i = 0; i + 1 < joints.Length; i++)
        {
            arm.Add(Form.Loft(6, Vector3.UnitX, new Cut(joints[i], 0.016f, 0.016f), new Cut(joints[i + 1], 0.014f, 0.014f))
                .Paint(i % 2 == 0 ? Brass : Hue.DarkSteel));
            arm.Add(Form.Ball(0.028f, 5, 8).Move(joints[i]).Paint(Hue.DarkSteel));
        }
        arm.Add(Form.Ball(0.026f, 5, 8).Move(joints[3]).Paint(Brass));
        foreach (int finger in (ReadOnlySpan<int>)[-1, 0, 1])
            arm.Add(Form.Loft(4, Vector3.UnitX, Cut.Round(0.335f, 0.795f, 0.070f, 0.009f),
                Cut.Round(0.335f + finger * 0.032f, 0.775f, 0.108f, 0.008f), Cut.Round(0.335f + finger * 0.020f, 0.745f, 0.128f, 0.005f))
                .Paint(Brass));
        arm.Add(Form.Box(0.012f, 0.070f, 0.012f, 0.003f).Move(0.335f, 0.735f, 0.122f).Paint(Hue.Steel));
        return Add(arm.Tie(Bone.Back));
    }

    /// <summary>A furnace with a clock in it.</summary>
    public static Solid Clockwork()
    {
        Paint iron = new(Color.Hex("5A5872"), Gloss: 0.6f);
        Solid clock = new Solid()
            .Add(Form.Box(0.24f, 0.26f, 0.11f, 0.022f).Paint(iron))
            .Add(Form.Loft(16, Vector3.UnitX, new Cut(new(0, 0.13f, -0.05f), 0.175f, 0.175f),
                new Cut(new(0, 0.13f, 0.045f), 0.175f, 0.175f)).Paint(Brass))
            .Add(Form.Loft(16, Vector3.UnitX, new Cut(new(0, 0.13f, -0.06f), 0.148f, 0.148f),
                new Cut(new(0, 0.13f, 0.055f), 0.148f, 0.148f)).Paint(new Paint(Hue.Cream, Glow: 0.25f)));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            float z = side > 0 ? 0.060f : -0.066f;
            for (int hour = 0; hour < 12; hour++)
                clock.Add(Form.Box(0.010f, hour % 3 == 0 ? 0.030f : 0.016f, 0.008f, 0.002f).Move(0, 0.122f, 0).Turn(0, 0, hour * 30)
                    .Move(0, 0.13f, z).Paint(Hue.Night).Outline(0));
            clock.Add(Form.Box(0.014f, 0.090f, 0.010f, 0.003f).Move(0, 0.040f, 0).Turn(0, 0, -28).Move(0, 0.13f, z).Paint(Hue.Crimson)
                .Outline(0)).Add(Form.Box(0.016f, 0.064f, 0.010f, 0.003f).Move(0, 0.028f, 0).Turn(0, 0, 64).Move(0, 0.13f, z)
                    .Paint(Hue.Night).Outline(0));
        }
        return clock.Add(Form.Tower(7, Cut.At(0.10f, 0.030f, 0.030f), Cut.At(0.36f, 0.030f, 0.030f), Cut.At(0.365f, 0.042f, 0.042f),
            Cut.At(0.39f, 0.042f, 0.042f)).Move(0.135f, 0, -0.02f).Paint(iron));
    }

    /// <summary>A small cloud with a rainbow in it, over the head.</summary>
    public Tailor Rainbow()
    {
        ReadOnlySpan<Color> bands = [Hue.Crimson, Hue.Amber, Hue.Moss.Lighter(0.2f), Hue.Azure, Hue.Violet];
        for (int band = 0; band < bands.Length; band++)
        {
            Cut[] cuts = new Cut[9];
            for (int i = 0; i < cuts.Length; i++)
            {
                (float sin, float cos) = MathF.SinCos(MathF.PI * i / 8);
                float radius = 0.150f - band * 0.020f;
                cuts[i] = new Cut(new Vector3(cos * radius, 1.275f + sin * radius, 0), 0.012f, 0.012f);
            }
            Add(Form.Loft(5, Vector3.UnitZ, cuts).Paint(new Paint(bands[band], Glow: 0.35f)).Outline(band == 0 ? 0.6f : 0).Tie(Bone.Head));
        }
        return Cloud(new(0.125f, 1.275f, 0.01f), 0.62f, _ => new Paint(Hue.Cream, Glow: 0.3f), Bone.Head)
            .Cloud(new(-0.125f, 1.275f, 0.01f), 0.62f, _ => new Paint(Hue.Cream, Glow: 0.3f), Bone.Head);
    }

    /// <summary>A train of clouds that cannot settle on a colour.</summary>
    public Tailor RainClouds()
    {
        ReadOnlySpan<(Vector3 Place, float Size, Color Color)> clouds =
            [(new(0.06f, 0.34f, -0.30f), 1.05f, Hue.Slate.Lighter(0.45f)), (new(-0.14f, 0.24f, -0.42f), 0.85f, Hue.Azure.Lighter(0.55f)),
                (new(0.18f, 0.18f, -0.48f), 0.66f, Hue.Rose.Lighter(0.45f))];
        foreach ((Vector3 place, float size, Color color) in clouds)
        {
            Cloud(place, size, p => new Paint(color.Lighter(0.25f * Curve.Between(-0.04f, 0.05f, p.Y)), Glow: 0.25f), Bone.CapeEnd);
            for (int i = 0; i < 4; i++)
                Add(Form.Tower(4, Cut.At(-0.040f, 0.006f, 0.006f), Cut.At(0, 0, 0))
                    .Move(place + new Vector3((i - 1.5f) * 0.050f * size, -0.055f - 0.03f * (i % 2), 0))
                    .Paint(new Paint(Hue.Azure.Lighter(0.3f), Gloss: 1)).Outline(0).Tie(Bone.CapeEnd));
        }
        return this;
    }

    /// <summary>A string of coloured flags that trails behind.</summary>
    public Tailor Flags()
    {
        ReadOnlySpan<Color> colors = [Hue.Crimson, Hue.Amber, Hue.Teal, Hue.Cream, Hue.Violet, Hue.Azure];
        Vector3[] path = [new(0.02f, 0.52f, -0.11f), new(0.10f, 0.40f, -0.26f), new(-0.06f, 0.34f, -0.40f), new(0.06f, 0.30f, -0.56f)];
        for (int i = 0; i < 8; i++)
        {
            Vector3 place = Curve.Along(path, (i + 0.5f) / 8);
            Add(Form.Slab(new Vector2(0, -0.022f), 0.010f, 0.004f, new(-0.028f, 0), new(0, -0.062f), new(0.028f, 0)).Turn(0, 60 + i * 12, 0)
                .Move(place).Paint(colors[i % colors.Length]).Outline(0.5f).Tie(Bone.CapeEnd));
        }
        Cut[] cuts = new Cut[10];
        for (int i = 0; i < cuts.Length; i++)
            cuts[i] = new Cut(Curve.Along(path, i / 9f), 0.004f, 0.004f);
        return Add(Form.Loft(4, Vector3.UnitX, cuts).Paint(Hue.Cream).Outline(0.4f).Tie(Bone.CapeEnd));
    }

    /// <summary>Wisps of mist around a person who is only half there.</summary>
    public Tailor Mist(Color color)
    {
        for (int i = 0; i < 11; i++)
        {
            float around = i * 137.5f, y = 0.05f + 0.028f * i, away = 0.17f + 0.05f * Noise.Chance(i, 8);
            Add(Form.Ball(0.020f + 0.016f * Noise.Chance(i, 9), 5, 7).Scale(1.5f, 0.7f, 1.5f).Move(0, y, away).Turn(0, around, 0)
                .Paint(new Paint(color, Glow: 0.7f)).Outline(0).Tie(SkirtSkin(0.05f)));
        }
        return this;
    }

    /// <summary>A cat's tail that hangs from the belt.</summary>
    public Tailor CatTail(Color color) =>
        Add(Form.Loft(6, Vector3.UnitX, Cut.Round(0, 0.390f, -0.075f, 0.020f), Cut.Round(0.03f, 0.330f, -0.170f, 0.021f),
            Cut.Round(0.10f, 0.340f, -0.270f, 0.020f), Cut.Round(0.16f, 0.440f, -0.310f, 0.018f), Cut.Round(0.14f, 0.520f, -0.290f, 0.012f))
            .PaintFaces(p => p.Y > 0.47f ? Hue.Cream : color).Tie(Ties.Along(body.Anatomy, 0.08f, Bone.Hips, Bone.Tail)));

    /// <summary>A cauldron on wheels that follows a person.</summary>
    public Tailor Cauldron()
    {
        Paint iron = new(Color.Hex("4F4C66"), Gloss: 0.5f);
        Solid cauldron = new Solid()
            .Add(Form.Tower(14, Cut.At(0.075f, 0.07f, 0.07f), Cut.At(0.10f, 0.15f, 0.15f), Cut.At(0.21f, 0.215f, 0.215f),
                Cut.At(0.32f, 0.205f, 0.205f), Cut.At(0.36f, 0.180f, 0.180f), Cut.At(0.37f, 0.215f, 0.215f), Cut.At(0.40f, 0.215f, 0.215f),
                Cut.At(0.402f, 0.175f, 0.175f)).Paint(iron))
            .Add(Form.Tower(14, Cut.At(0.36f, 0.17f, 0.17f), Cut.At(0.385f, 0.178f, 0.178f), Cut.At(0.400f, 0, 0))
                .Paint(new Paint(Color.Hex("F59A45"), Gloss: 0.8f, Glow: 0.5f)).Outline(0));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            cauldron.Add(Form.Loft(10, Vector3.UnitY, new Cut(new(side * 0.20f, 0.085f, 0), 0.085f, 0.085f),
                new Cut(new(side * 0.235f, 0.085f, 0), 0.085f, 0.085f)).Paint(Hue.Wood));
        for (int i = 0; i < 3; i++)
            cauldron.Add(Form.Ball(0.036f + 0.012f * i, 6, 8).Move(0.03f * (i % 2 == 0 ? 1 : -1), 0.47f + 0.085f * i, 0)
                .Paint(new Paint(Hue.Cream, Glow: 0.35f)).Outline(0.5f));
        return Add(cauldron.Move(0.44f, 0, -0.14f).Tie(Bone.Root));
    }

    /// <summary>A kid goat in the backpack.</summary>
    public Tailor GoatInBag()
    {
        Paint fur = Hue.Cream.Lighter(0.3f);
        Solid head = new Solid()
            .Add(Form.Ball(0.070f, 0.062f, 0.075f, 6, 9).Paint(fur)).Add(Form.Ball(0.042f, 0.036f, 0.044f, 5, 8).Move(0, -0.018f, 0.058f)
                .Paint(Hue.Rose.Lighter(0.5f)))
            .Add(Form.Ball(0.010f, 4, 6).Move(0.034f, 0.012f, 0.062f).Paint(Hue.Ink).Outline(0))
            .Add(Form.Ball(0.010f, 4, 6).Move(-0.034f, 0.012f, 0.062f).Paint(Hue.Ink).Outline(0));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            head.Add(Form.Slab(new Vector2(0.05f, 0), 0.020f, 0.006f, new(0, -0.018f), new(0.070f, -0.026f), new(0.105f, 0),
                new(0.06f, 0.016f), new(0, 0.014f)).Scale(1, 1, 1).Turn(0, side > 0 ? 20 : 160, side * -14).Move(side * 0.055f, 0.014f, 0)
                .Paint(fur.Darker(0.12f)));
            head.Add(Form.Tower(5, Cut.At(0.045f, 0.014f, 0.014f), Cut.At(0.095f, 0, 0, -0.02f)).Move(side * 0.026f, 0, -0.01f)
                .Paint(HornHue.Bone));
        }
        return Add(Form.Box(0.17f, 0.19f, 0.12f, 0.035f).Move(0, 0.510f, -0.150f).Paint(Hue.Leather).Tie(Bone.Chest))
            .Add(head.Turn(4, 22, 0).Move(0.155f, 0.690f, -0.165f).Tie(Bone.Chest))
            .Add(Form.Tower(7, Cut.At(0.58f, 0.055f, 0.05f), Cut.At(0.66f, 0.048f, 0.045f)).Turn(0, 0, -38).Move(-0.28f, 0.14f, -0.150f)
                .Paint(fur).Tie(Bone.Chest));
    }

    /// <summary>Three small birds that follow a person.</summary>
    public Tailor Birds()
    {
        ReadOnlySpan<(Vector3 Place, Color Color, float Turn)> birds = [(new(0.27f, 0.99f, -0.05f), Hue.Azure, 30),
            (new(-0.29f, 1.10f, -0.02f), Hue.Crimson, -40), (new(0.05f, 1.27f, -0.06f), Hue.Amber, 10)];
        foreach ((Vector3 place, Color color, float turn) in birds)
        {
            Solid bird = new Solid().Add(Form.Ball(0.038f, 0.034f, 0.046f, 6, 8).Paint(p => p.Y < -0.008f ? color.Lighter(0.5f) : color))
                .Add(Form.Tower(4, Cut.At(0, 0.010f, 0.010f), Cut.At(0.026f, 0, 0)).Turn(90, 0, 0).Move(0, 0.004f, 0.042f).Paint(Hue.Amber))
                .Add(Form.Ball(0.006f, 4, 5).Move(0.022f, 0.010f, 0.034f).Paint(Hue.Ink).Outline(0))
                .Add(Form.Ball(0.006f, 4, 5).Move(-0.022f, 0.010f, 0.034f).Paint(Hue.Ink).Outline(0));
            foreach (int side in (ReadOnlySpan<int>)[1, -1])
                bird.Add(Form.Slab(new Vector2(0.03f, 0), 0.012f, 0.004f, new(0, -0.016f), new(0.045f, -0.010f), new(0.064f, 0.012f),
                    new(0, 0.016f)).Turn(-70, side > 0 ? 0 : 180, side * 34).Move(side * 0.026f, 0.012f, -0.004f)
                    .Paint(color.Darker(0.2f)));
            bird.Add(Form.Slab(new Vector2(0, 0.02f), 0.010f, 0.004f, new(-0.010f, 0), new(0.010f, 0), new(0.016f, 0.044f),
                new(-0.016f, 0.044f)).Turn(-110, 0, 0).Move(0, 0, -0.036f).Paint(color.Darker(0.2f)));
            Add(bird.Outline(0.7f).Turn(0, turn, 0).Move(place).Tie(Bone.Head));
        }
        return this;
    }
}
