using System.Numerics;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>Machines that were built for one task and never stopped.</summary>
internal static class Engines
{
    private static readonly Paint Iron = new(Color.Hex("69708F"), Gloss: 0.7f), White = new Paint(Color.Hex("F7F1E4")),
        Line = new Paint(Hue.Night);

    /// <summary>A milelamp that left its post. It is too shy to knock.</summary>
    public static Figure StrayLamp()
    {
        Anatomy bones = Tripod(0.380f, 0.060f, 0.440f);
        Paint post = Hue.Teal.Darker(0.35f);
        Solid lamp = new Solid()
            .Add(Form.Tower(8, Cut.At(0.330f, 0.05f, 0.05f), Cut.At(0.350f, 0.078f, 0.078f), Cut.At(0.400f, 0.070f, 0.070f),
                Cut.At(0.420f, 0.046f, 0.046f), Cut.At(0.600f, 0.042f, 0.042f)).Paint(post).Tie(Bone.Hips))
            .Add(Form.Tower(8, Cut.At(0.440f, 0.044f, 0.044f), Cut.At(0.452f, 0.058f, 0.058f), Cut.At(0.476f, 0.046f, 0.046f))
                .Paint(Parts.Brass).Tie(Bone.Hips))
            // A sign with the name of a lost place.
            .Add(new Solid().Add(Form.Box(0.190f, 0.086f, 0.022f, 0.007f).Paint(Hue.Cream))
                .Add(Form.Box(0.110f, 0.012f, 0.026f, 0.002f).Paint(Hue.Slate).Outline(0)).Turn(0, 0, -13).Move(0.010f, 0.520f, 0.060f)
                .Tie(Bone.Hips))
            .Add(Parts.Lantern(Parts.Brass, Color.Hex("7FC8F4"), 1.15f).Move(0, 0.590f, 0).Tie(Bone.Head))
            .Add(Parts.ThreeLegs(bones, Parts.Brass, 0.017f, 0.185f));
        return new Figure(lamp, bones);
    }

    /// <summary>A walking lamp as large as a cat, with a red crest.</summary>
    public static Figure Lampling()
    {
        Anatomy bones = Tripod(0.150f, 0.050f, 0.150f);
        Solid lamp = new Solid().Add(Parts.Lantern(Parts.Brass, Color.Hex("FFA23A"), 1.25f).Move(0, 0.130f, 0).Tie(Bone.Head))
            .AddPair(Form.Box(0.056f, 0.013f, 0.012f, 0.004f).Turn(0, 18, 18).Move(0.052f, 0.395f, 0.146f).Paint(Hue.Ink).Outline(0)
                .Tie(Bone.Head))
            .Add(Parts.Tuft(new(0, 0.610f, 0), new(0.010f, 0.745f, -0.040f), 0.026f).Paint(Hue.Crimson).Tie(Bone.Head))
            .Add(Parts.Tuft(new(0, 0.610f, 0), new(-0.040f, 0.710f, 0.010f), 0.020f).Paint(Hue.Crimson.Lighter(0.15f)).Tie(Bone.Head))
            .Add(Parts.ThreeLegs(bones, Parts.Brass, 0.017f, 0.150f));
        return new Figure(lamp, bones);
    }

    /// <summary>A machine that watches people and takes notes.</summary>
    public static Figure SightingEngine()
    {
        Anatomy bones = Tripod(0.560f, 0.060f, 0.640f);
        Solid eye = new Solid()
            .Add(Form.Tower(8, Cut.At(0.520f, 0.06f, 0.06f), Cut.At(0.535f, 0.100f, 0.100f), Cut.At(0.590f, 0.095f, 0.095f),
                Cut.At(0.600f, 0.05f, 0.05f)).Paint(Iron).Tie(Bone.Hips))
            .Add(Form.Tower(8, Cut.At(0.590f, 0.034f, 0.034f), Cut.At(0.660f, 0.034f, 0.034f)).Paint(Parts.Brass).Tie(Bone.Head))
            .Add(Barrel().Move(0, 0.800f, 0).Tie(Bone.Head)).Add(Parts.ThreeLegs(bones, Line, 0.022f, 0.250f))
            // A strip of paper on which it keeps its notes.
            .Add(Form.Sheet(2, 8, 0.008f, (u, v) => new Vector3(0.150f + 0.030f * MathF.Sin(v * 7), 0.840f - 0.330f * v,
                -0.060f + 0.060f * u - 0.050f * v)).Paint(White).Tie(Bone.Head))
            .Add(Form.Box(0.060f, 0.070f, 0.080f, 0.012f).Move(0.148f, 0.850f, -0.035f).Paint(Iron).Tie(Bone.Head));
        // A plumb line, to know which way down is.
        eye.Add(Form.Tower(4, Cut.At(0.260f, 0.006f, 0.006f), Cut.At(0.530f, 0.006f, 0.006f)).Paint(White).Outline(0.6f).Tie(Bone.Hips))
            .Add(Form.Tower(8, Cut.At(0.120f, 0, 0), Cut.At(0.200f, 0.040f, 0.040f), Cut.At(0.240f, 0.040f, 0.040f),
                Cut.At(0.270f, 0.014f, 0.014f)).Paint(Parts.Brass).Tie(Bone.Hips));
        return new Figure(eye, bones);

        static Solid Barrel()
        {
            Solid barrel = new Solid()
                .Add(Form.Tower(12, Cut.At(-0.200f, 0.05f, 0.05f), Cut.At(-0.190f, 0.085f, 0.085f), Cut.At(-0.120f, 0.100f, 0.100f),
                    Cut.At(0.090f, 0.135f, 0.135f), Cut.At(0.180f, 0.165f, 0.165f), Cut.At(0.200f, 0.165f, 0.165f),
                    Cut.At(0.200f, 0.120f, 0.120f)).Paint(Parts.Brass))
                .Add(Form.Tower(12, Cut.At(-0.020f, 0.10f, 0.10f), Cut.At(-0.016f, 0.126f, 0.126f), Cut.At(0.020f, 0.131f, 0.131f),
                    Cut.At(0.024f, 0.10f, 0.10f)).Paint(White))
                .Add(Form.Ball(0.138f, 0.040f, 0.138f, 6, 14).Move(0, 0.186f, 0).Paint(new Paint(Color.Hex("8FD8F0"), Gloss: 1, Glow: 0.6f))
                    .Outline(0))
                .Add(Form.Ball(0.060f, 0.016f, 0.060f, 5, 12).Move(0, 0.218f, 0).Paint(Hue.Ink).Outline(0))
                .Add(Form.Ball(0.020f, 0.010f, 0.020f, 4, 8).Move(0.040f, 0.226f, -0.040f).Paint(new Paint(Hue.Cream, Glow: 1)).Outline(0));
            return barrel.Turn(90, 0, 0);
        }
    }

    /// <summary>An iron box on rollers. It puts things where the map says they are.</summary>
    public static Figure PinEngine()
    {
        Anatomy bones = new((Bone.Hips, 0, 0.200f, 0), (Bone.Chest, 0, 0.300f, 0), (Bone.Head, 0, 0.560f, -0.120f),
            (Bone.Tail, 0, 0.560f, 0.200f), (Bone.ThighR, 0.150f, 0.100f, 0.180f), (Bone.UpperArmR, 0.150f, 0.100f, -0.180f));
        Solid engine = new Solid()
            .Add(Form.Box(0.620f, 0.420f, 0.560f, 0.040f).Move(0, 0.380f, 0).Paint(White).Tie(Bone.Chest))
            .Add(Form.Box(0.650f, 0.060f, 0.590f, 0.012f).Move(0, 0.215f, 0).Paint(Line).Tie(Bone.Chest))
            .Add(Form.Box(0.640f, 0.030f, 0.580f, 0.010f).Move(0, 0.520f, 0).Paint(Line).Tie(Bone.Chest))
            // A round window with two eyes behind it.
            .Add(Form.Tower(14, Cut.At(0, 0.10f, 0.10f), Cut.At(0.004f, 0.135f, 0.135f), Cut.At(0.034f, 0.130f, 0.130f),
                Cut.At(0.036f, 0.10f, 0.10f)).Turn(90, 0, 0).Move(0, 0.375f, 0.262f).Paint(Parts.Brass).Tie(Bone.Chest))
            .Add(Form.Ball(0.104f, 0.104f, 0.024f, 6, 14).Move(0, 0.375f, 0.288f).Paint(new Paint(Color.Hex("FFD77A"), Glow: 0.9f))
                .Outline(0).Tie(Bone.Chest))
            .AddPair(Form.Ball(0.015f, 0.026f, 0.010f, 5, 7).Move(0.034f, 0.385f, 0.310f).Paint(Hue.Ink).Outline(0).Tie(Bone.Chest))
            // The pin.
            .Add(Form.Tower(8, Cut.At(0.500f, 0.055f, 0.055f), Cut.At(1.500f, 0.060f, 0.060f)).Move(0, 0, -0.120f).Paint(Iron)
                .Tie(Bone.Head)).Add(Form.Ball(0.150f, 0.150f, 0.150f, 8, 12).Move(0, 1.600f, -0.120f)
                    .Paint(new Paint(Hue.Crimson, Gloss: 1))
                    .Tie(Bone.Head))
            .Add(Form.Tower(8, Cut.At(0.520f, 0.10f, 0.10f), Cut.At(0.540f, 0.130f, 0.130f), Cut.At(0.590f, 0.120f, 0.120f),
                Cut.At(0.610f, 0.06f, 0.06f)).Move(0, 0, -0.120f).Paint(Parts.Brass).Tie(Bone.Chest))
            .AddPair(Form.Box(0.020f, 0.300f, 0.020f, 0.005f).Turn(0, 0, 0).Move(0.240f, 0.690f, -0.180f).Paint(Line).Tie(Bone.Chest));
        foreach (Bone bone in (ReadOnlySpan<Bone>)[Bone.ThighR, Bone.UpperArmR])
            engine.AddPair(Roller().Move(bones[bone]).Tie(bone));
        for (int i = 0; i < 4; i++)
            engine.AddPair(Form.Ball(0.016f, 4, 6).Move(0.272f, 0.260f + 0.073f * i, 0.276f).Paint(Parts.Brass).Outline(0.5f)
                .Tie(Bone.Chest));
        return new Figure(engine, bones);

        static Solid Roller()
        {
            Solid roller = Form.Tower(12, Cut.At(-0.145f, 0.06f, 0.06f), Cut.At(-0.140f, 0.100f, 0.100f), Cut.At(0.140f, 0.100f, 0.100f),
                Cut.At(0.145f, 0.06f, 0.06f)).Paint(Iron);
            for (int i = 0; i < 6; i++)
                roller.Add(Form.Box(0.022f, 0.270f, 0.020f, 0.004f).Move(0, 0, 0.102f).Turn(0, 60 * i, 0).Paint(Line).Outline(0));
            return roller.Turn(0, 0, 90);
        }
    }

    private static Anatomy Tripod(float hips, float aside, float head) => new((Bone.Hips, 0, hips, 0), (Bone.Head, 0, head, 0),
        (Bone.ThighR, aside, hips, aside * 0.6f), (Bone.Tail, 0, hips, -aside));
}
