using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Weapons;

/// <summary>Weapons that shoot or throw, instruments, and the parts of shields.</summary>
public sealed partial class Smith
{
    /// <param name="tall">1 reaches from the knee to the brow.</param>
    private Solid Bow(float tall, Color? wood = null)
    {
        Paint limb = wood ?? (rank < 3 ? Hue.Wood : Hue.Wood.Mix(Hue.Amber, 0.25f));
        Solid bow = new();
        Vector3[] path = [new(0, 0.05f, 0), new(0, 0.15f, 0.012f), new(0, 0.26f, -0.050f), new(0, 0.335f, -0.115f),
            new(0, 0.375f, rank < 3 ? -0.150f : -0.105f)];
        foreach (int end in (ReadOnlySpan<int>)[1, -1])
        {
            Cut[] cuts = new Cut[8];
            for (int i = 0; i < cuts.Length; i++)
            {
                float t = i / 7f;
                cuts[i] = new Cut(Curve.Along(path, t) * new Vector3(1, end * tall, 1), Curve.Mix(0.020f, 0.008f, t),
                    Curve.Mix(0.015f, 0.008f, t));
            }
            bow.Add(Form.Loft(5, Vector3.UnitX, cuts).Paint(limb))
                .Add(Ball(0.017f, 0, end * 0.150f * tall, 0.012f, rank < 4 ? Trim : Jewel));
            if (rank == 5)
                bow.Add(Edgewise(Form.Slab(new Vector2(0.03f, 0.02f), 0.014f, 0.004f, new(0, 0), new(0.07f, 0.03f), new(0.08f, 0.075f),
                    new(0.02f, 0.045f))).Scale(1, end, 1).Move(0, end * 0.20f, 0).Paint(Trim));
        }
        return bow.Add(Rod(-0.06f, 0.06f, 0.020f, Grip)).Add(String(new(0, -0.340f * tall, -0.113f), new(0, 0.340f * tall, -0.113f)));
    }

    private static Solid String(Vector3 from, Vector3 to) =>
        Form.Loft(3, Vector3.UnitX, new Cut(from, 0.003f, 0.003f), new Cut(to, 0.003f, 0.003f)).Paint(Hue.Cream).Outline(0.3f);

    private Solid Arrow()
    {
        Solid arrow = new Solid().Add(Rod(-0.10f, 0.28f, 0.006f, Hue.Wood))
            .Add(Form.Tower(4, Cut.At(0.27f, 0.017f, 0.017f), Cut.At(0.33f, 0, 0)).Paint(Metal));
        for (int i = 0; i < 3; i++)
        {
            arrow.Add(Form.Slab(new Vector2(0.014f, -0.06f), 0.006f, 0.002f, new(0, -0.03f), new(0, -0.10f), new(0.030f, -0.115f),
                new(0.030f, -0.06f))
                .Turn(0, i * 120, 0).Paint(accent));
        }
        return arrow;
    }

    private Solid Crossbow()
    {
        Solid bow = new Solid()
            .Add(Form.Box(0.036f, 0.36f, 0.046f, 0.010f).Move(0, 0.12f, 0).Paint(Shaft))
            .Add(Form.Box(0.030f, 0.10f, 0.060f, 0.010f).Move(0, -0.09f, 0.020f).Paint(Grip))
            .Add(Form.Box(0.050f, 0.040f, 0.056f, 0.010f).Move(0, 0.27f, 0).Paint(Trim))
            .Add(Form.Tower(4, Cut.At(0.05f, 0.008f, 0.008f, -0.032f), Cut.At(0.33f, 0.008f, 0.008f, -0.032f), Cut.At(0.37f, 0, 0, -0.032f))
                .Paint(Metal));
        float wide = Size * (rank > 3 ? 1.15f : 1);
        foreach (int end in (ReadOnlySpan<int>)[1, -1])
        {
            bow.Add(Form.Loft(6, Vector3.UnitZ, Cut.Round(end * 0.01f, 0.275f, 0, 0.016f),
                Cut.Round(end * 0.09f * wide, 0.270f, 0, 0.014f), Cut.Round(end * 0.155f * wide, 0.215f, 0, 0.008f)).Paint(Hue.DarkSteel));
            bow.Add(String(new(end * 0.155f * wide, 0.215f, -0.005f), new(0, 0.08f, -0.030f)));
        }
        return bow.Add(Ball(0.018f, 0, 0.06f, 0.032f, Jewel));
    }

    /// <summary>A sling with a flask in it.</summary>
    private Solid Sling()
    {
        Solid sling = new Solid().Add(Rod(-0.05f, 0.06f, 0.014f, Grip)).Add(Ball(0.016f, 0, -0.056f, 0, Trim));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            sling.Add(Form.Loft(4, Vector3.UnitX, Cut.Round(0, 0.055f, side * 0.006f, 0.006f), Cut.Round(0, 0.13f, side * 0.045f, 0.006f),
                Cut.Round(0, 0.19f, side * 0.040f, 0.006f)).Paint(Hue.Leather));
        return sling.Add(Flask(accent, 1.1f * Size).Move(0, 0.165f, 0)).Add(Form.Ball(0.050f, 0.024f, 0.050f, 5, 8).Move(0, 0.165f, 0)
            .Paint(Hue.Leather));
    }

    private static Solid Flask(Color content, float size) => new Solid()
        .Add(Form.Ball(0.042f, 6, 9).Move(0, 0.035f, 0).Paint(new Paint(content, Gloss: 1, Glow: 0.45f)))
        .Add(Form.Tower(7, Cut.At(0.064f, 0.020f, 0.020f), Cut.At(0.076f, 0.013f, 0.013f), Cut.At(0.108f, 0.013f, 0.013f),
            Cut.At(0.114f, 0.018f, 0.018f), Cut.At(0.120f, 0.016f, 0.016f)).Paint(new Paint(content.Lighter(0.5f), Gloss: 1)))
        .Add(Form.Tower(6, Cut.At(0.112f, 0.011f, 0.011f), Cut.At(0.136f, 0.014f, 0.014f)).Paint(Hue.Wood)).Scale(size);

    private Solid Harp()
    {
        Solid harp = new();
        Vector3[] frame = [new(0, -0.06f, 0), new(0, -0.02f, 0.11f), new(0, 0.12f, 0.17f), new(0, 0.25f, 0.11f), new(0, 0.22f, 0.03f),
            new(0, 0.27f, -0.05f), new(0, 0.10f, -0.03f), new(0, -0.06f, 0)];
        Cut[] cuts = new Cut[22];
        for (int i = 0; i < cuts.Length; i++)
            cuts[i] = new Cut(Curve.Along(frame, i / 21f), 0.017f, 0.015f);
        harp.Add(Form.Loft(6, Vector3.UnitX, cuts).Paint(rank < 3 ? Hue.Wood : Hue.Gold));
        for (int i = 0; i < 4; i++)
            harp.Add(String(new(0, -0.02f + i * 0.015f, 0.03f + i * 0.032f), new(0, 0.22f, 0.03f + i * 0.028f)));
        return harp.Add(Ball(0.026f, 0, 0.265f, -0.05f, Jewel));
    }

    /// <summary>A round plate that bulges towards +z.</summary>
    private static Solid Disc(float radius, float thick, float bulge) =>
        Form.Loft(14, Vector3.UnitX, new Cut(new(0, 0, -thick), radius * 0.97f, radius * 0.97f), new Cut(new(0, 0, 0), radius, radius),
            new Cut(new(0, 0, bulge * 0.6f), radius * 0.75f, radius * 0.75f), new Cut(new(0, 0, bulge), radius * 0.35f, radius * 0.35f),
            new Cut(new(0, 0, bulge * 1.1f), 0, 0)).Smooth(60);

    private static Solid Rim(float radius, float thick)
    {
        const int Points = 16;
        Cut[] cuts = new Cut[Points + 1];
        for (int i = 0; i <= Points; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Points);
            cuts[i] = new Cut(new Vector3(sin * radius, cos * radius, 0), thick, thick);
        }
        return Form.Tube(5, Vector3.UnitZ, cuts);
    }

    private static Solid Star(float size, float ahead)
    {
        Vector2[] outline = new Vector2[8];
        for (int i = 0; i < 8; i++)
        {
            (float sin, float cos) = MathF.SinCos(-MathF.Tau * i / 8);
            outline[i] = new Vector2(sin, cos) * size * (i % 2 == 0 ? 1 : 0.32f);
        }
        return Form.Slab(Vector2.Zero, 0.020f, 0.010f, outline).Move(0, 0, ahead);
    }
}
