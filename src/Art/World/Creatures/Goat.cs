using System.Numerics;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>A goat, half as high as people. It only ever stands about, so it has no joints.</summary>
internal static class Goat
{
    private static readonly Color[] Coats =
        [Color.Hex("F6F1E6"), Color.Hex("B98A5E"), Color.Hex("EFE2CB"), Color.Hex("8C7A6B"), Color.Hex("D9C3A0")];

    /// <param name="seed">Neighbours have other coats and sizes.</param>
    public static Solid Make(int seed)
    {
        Color coat = Coats[seed % Coats.Length], dark = coat.Darker(0.25f);
        return new Solid()
            .Add(Form.Loft(12, Vector3.UnitX, new Cut(new(0, 0.530f, -0.430f), 0.080f, 0.080f),
                new Cut(new(0, 0.530f, -0.360f), 0.165f, 0.170f), new Cut(new(0, 0.510f, -0.080f), 0.190f, 0.195f),
                new Cut(new(0, 0.530f, 0.180f), 0.165f, 0.180f), new Cut(new(0, 0.680f, 0.300f), 0.110f, 0.120f),
                new Cut(new(0, 0.860f, 0.360f), 0.090f, 0.090f)).Paint(coat))
            .Add(Form.Loft(11, Vector3.UnitX, new Cut(new(0, 0.950f, 0.270f), 0.070f, 0.060f),
                new Cut(new(0, 0.940f, 0.330f), 0.115f, 0.110f), new Cut(new(0, 0.890f, 0.450f), 0.100f, 0.095f),
                new Cut(new(0, 0.810f, 0.590f), 0.070f, 0.065f), new Cut(new(0, 0.790f, 0.630f), 0.040f, 0.035f))
                .PaintFaces(place => place.Z > 0.54f ? dark : coat))
            .AddPair(Form.Ball(0.020f, 0.034f, 0.030f, 6, 9).Move(0.098f, 0.930f, 0.430f).Paint(new Paint(Hue.Ink, Gloss: 1)).Outline(0))
            .AddPair(Form.Ball(0.100f, 0.030f, 0.045f, 5, 8).Turn(0, 0, -22).Move(0.180f, 0.930f, 0.310f).Paint(dark))
            .AddPair(Parts.Pipe(7, 7, static along => 0.036f * (1 - 0.8f * along), new(0.050f, 1.020f, 0.350f), new(0.070f, 1.190f, 0.300f),
                new(0.100f, 1.250f, 0.140f)).Paint(HornHue.Bone.Darker(0.2f)))
            .AddPair(Parts.Leg(Stable.HorseBones, Bone.UpperArmR, 0.070f, 0.038f, coat, dark))
            .AddPair(Parts.Leg(Stable.HorseBones, Bone.ThighR, 0.085f, 0.040f, coat, dark))
            .Add(Parts.Tuft(new(0, 0.790f, 0.560f), new(0, 0.620f, 0.580f), 0.050f).Paint(coat))
            .Add(Form.Ball(0.050f, 0.090f, 0.050f, 5, 8).Turn(30, 0, 0).Move(0, 0.680f, -0.440f).Paint(coat))
            .Scale(0.52f + 0.03f * (seed % 3));
    }
}
