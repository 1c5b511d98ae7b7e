using System.Numerics;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>Creatures that are left of forgotten things.</summary>
internal static class Hushlings
{
    private const string Stamp = "OVERDUE";

    private static readonly Dictionary<char, string> Letters = new()
    {
        ['O'] = "111101101101111", ['V'] = "101101101101010", ['E'] = "111100110100111", ['R'] = "110101110101101",
            ['D'] = "110101101101110", ['U'] = "101101101101111",
    };

    /// <summary>An egg of mist around one clear thing.</summary>
    public static Figure Hushling()
    {
        Anatomy bones = new((Bone.Hips, 0, 0, 0), (Bone.Chest, 0, 0.18f, 0), (Bone.Head, 0, 0.34f, 0));
        Color mist = Color.Hex("A9A6C4"), pale = Color.Hex("E4E4F2");
        Solid egg = new Solid()
            .Add(Form.Tower(16, Cut.At(0.010f, 0.12f, 0.12f), Cut.At(0.040f, 0.210f, 0.200f), Cut.At(0.130f, 0.245f, 0.230f),
                Cut.At(0.240f, 0.232f, 0.218f), Cut.At(0.350f, 0.185f, 0.176f),
                Cut.At(0.440f, 0.118f, 0.114f), Cut.At(0.500f, 0.052f, 0.050f, -0.012f), Cut.At(0.560f, 0, 0, -0.060f))
                .Smooth(Form.RoundCrease)
                .Paint(p => new Paint(mist.Mix(pale, 0.8f * Curve.Between(0.16f, 0, p.Y))
                    .Lighter(0.2f * Curve.Between(0.2f, 0.5f, p.Y)),
                    Glow: 0.14f)))
            .AddPair(Form.Ball(0.042f, 0.050f, 0.016f, 6, 10).Turn(-12, 22, 0).Move(0.078f, 0.330f, 0.172f)
                .Paint(new Paint(Color.Hex("FFFFFF"), Glow: 1)).Outline(0.7f))
            // A window in the mist.
            .Add(Form.Ball(0.104f, 0.098f, 0.020f, 6, 14).Turn(4, 0, 0).Move(0, 0.170f, 0.222f).Paint(Color.Hex("5B5480")).Outline(0))
            .Add(Key(new Paint(Hue.Gold.Color, Gloss: 1, Glow: 0.5f)).Turn(0, 0, 50).Move(0.012f, 0.150f, 0.256f));
        for (int i = 0; i < 7; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 7 + 0.3f);
            float size = 0.056f + 0.026f * Noise.Chance(i, 7);
            egg.Add(Form.Ball(size * 1.3f, size * 0.8f, size * 1.2f, 5, 8).Move(sin * 0.200f, size * 0.5f, cos * 0.190f)
                .Paint(new Paint(pale, Glow: 0.2f)).Outline(0.6f));
        }
        return new Figure(egg.Tie(Ties.Along(bones, 0.10f, Bone.Hips, Bone.Chest, Bone.Head)), bones);
    }

    public static Solid Key(Paint metal)
    {
        const int Sides = 10;
        Cut[] ring = new Cut[Sides + 1];
        for (int i = 0; i <= Sides; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Sides);
            ring[i] = new Cut(new Vector3(sin * 0.026f, 0.060f + cos * 0.026f, 0), 0.008f, 0.008f);
        }
        return new Solid().Add(Form.Tube(5, Vector3.UnitZ, ring)).Add(Form.Box(0.014f, 0.100f, 0.012f, 0.003f).Move(0, -0.015f, 0))
            .Add(Form.Box(0.030f, 0.014f, 0.012f, 0.003f).Move(0.016f, -0.056f, 0))
            .Add(Form.Box(0.024f, 0.012f, 0.012f, 0.003f).Move(0.014f, -0.034f, 0)).Paint(metal).Outline(0.5f);
    }

    /// <summary>A bird of folded paper with a stamp across both wings.</summary>
    public static Figure UnpaidBill()
    {
        Anatomy bones = new((Bone.Hips, 0, 0.560f, 0), (Bone.Head, 0, 0.640f, 0.150f), (Bone.Jaw, 0, 0.720f, 0.250f),
            (Bone.Tail, 0, 0.560f, -0.140f), (Bone.WingR, 0.030f, 0.590f, 0), (Bone.WingTipR, 0.270f, 0.590f, 0));
        Paint paper = Color.Hex("FFF6E2"), fold = Color.Hex("E9D9BE");
        Solid bird = new Solid()
            // The body is a boat, the neck and the tail are its ends, pulled up.
            .Add(Fold(new(0, 0.590f, -0.190f), new(0, 0.640f, 0), new(0, 0.590f, 0.190f), new(0, 0.440f, 0), 0.075f)
                .PaintFaces(p => p.X > 0 ? paper : fold).Tie(Bone.Hips))
            .Add(Fold(new(0, 0.560f, 0.110f), new(0, 0.700f, 0.190f), new(0, 0.845f, 0.275f), new(0, 0.660f, 0.270f), 0.034f)
                .PaintFaces(p => p.X > 0 ? paper : fold).Tie(Bone.Head))
            .Add(Fold(new(0, 0.860f, 0.255f), new(0, 0.850f, 0.330f), new(0, 0.775f, 0.430f), new(0, 0.800f, 0.290f), 0.030f)
                .PaintFaces(p => p.Z > 0.36f ? Hue.Crimson : paper).Tie(Bone.Head))
            .AddPair(Form.Ball(0.010f, 0.022f, 0.018f, 5, 7).Move(0.022f, 0.825f, 0.310f).Paint(Hue.Ink).Outline(0).Tie(Bone.Head))
            .Add(Fold(new(0, 0.560f, -0.110f), new(0, 0.690f, -0.200f), new(0, 0.850f, -0.330f), new(0, 0.620f, -0.260f), 0.034f)
                .PaintFaces(p => p.X > 0 ? paper : fold).Tie(Bone.Tail));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            bird.Add(Wing(side, paper, bones));
        return new Figure(bird, bones);
    }

    /// <summary>Four corners of a folded sheet, spread a little at its middle.</summary>
    private static Solid Fold(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float thick)
    {
        Vector3 middle = (a + b + c + d) / 4;
        Vector3[] corners = [a, b, c, d];
        Solid fold = new();
        for (int i = 0; i < 4; i++)
        {
            foreach (int side in (ReadOnlySpan<int>)[1, -1])
            {
                int first = fold.Vertices.Count;
                Vector3 one = corners[i], two = corners[(i + 1) % 4], ridge = middle + new Vector3(side * thick, 0, 0);
                foreach (Vector3 corner in (ReadOnlySpan<Vector3>)[one, two, ridge])
                    fold.Vertices.Add(new MeshVertex { Position = corner });
                bool turned = Vector3.Dot(Vector3.Cross(two - one, ridge - one), new Vector3(side, 0, 0)) < 0;
                fold.Triangles.AddRange(turned ? [first, first + 2, first + 1] : [first, first + 1, first + 2]);
            }
        }
        return fold;
    }

    private static Solid Wing(int side, Paint paper, Anatomy bones)
    {
        const int Columns = 33, Rows = 9;
        Paint ink = Color.Hex("D8434B");
        Solid wing = Form.Sheet(Columns, Rows, 0.012f, (u, v) =>
        {
            // Wide at the body, running out to a tip that points back.
            float reach = 0.030f + 0.520f * u, deep = 0.270f * (1 - 0.55f * u);
            return new Vector3(side * reach, 0.600f + 0.05f * u * u, Curve.Mix(deep, -deep, v) * side - 0.10f * u);
        });
        return wing.PaintFaces(p => IsInk((side * p.X - 0.030f) / 0.520f, p.Z) ? ink : paper).Smooth(20)
            .Tie(p => Ties.Between(side > 0 ? Bone.WingR : Bone.WingL, side > 0 ? Bone.WingTipR : Bone.WingTipL,
                Curve.Between(bones[Bone.WingTipR].X - 0.05f, bones[Bone.WingTipR].X + 0.05f, MathF.Abs(p.X))));

        bool IsInk(float u, float z)
        {
            float deep = 0.270f * (1 - 0.55f * u), v = (z + 0.10f * u + deep) / (2 * deep);
            int column = (int)(u * Columns), row = (int)(v * Rows);
            // Seen from the front, the stamp runs from the tip of one wing over the body to the other tip.
            int at = side > 0 ? Columns - 4 - column : column - 3;
            int letter = at / 4, x = at % 4, y = row - 2;
            bool isLetter = at >= 0 && letter < Stamp.Length && x < 3 && y is >= 0 and < 5 && Letters[Stamp[letter]][y * 3 + x] == '1';
            return row is >= 1 and <= 7 && column is >= 1 and <= 31 && !isLetter;
        }
    }
}
