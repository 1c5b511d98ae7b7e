using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>What is worn on the head and on the back.</summary>
public sealed partial class Tailor
{
    public Tailor Headband(Paint paint, bool knot = true)
    {
        clothes.Add(Skull.Band(20, 32, 0.205f).Paint(paint).Tie(Bone.Head));
        return knot ? Ribbon(paint, 0.03f).Ribbon(paint, -0.03f) : this;
    }

    private Tailor Ribbon(Paint paint, float aside)
    {
        Vector3 knot = Skull.At(180, 26, 0.22f);
        clothes.Add(Form.Loft(5, Vector3.UnitX,
            new Cut(knot, 0.012f, 0.010f), new Cut(knot + new Vector3(aside, -0.05f, -0.06f), 0.024f, 0.007f),
            new Cut(knot + new Vector3(aside * 1.8f, -0.15f, -0.09f), 0.026f, 0.006f),
            new Cut(knot + new Vector3(aside * 2.4f, -0.25f, -0.10f), 0.018f, 0.005f))
            .Paint(paint.Darker(0.12f)).Tie(p => Ties.Between(Bone.Head, Bone.HairBack, Curve.Between(knot.Y, knot.Y - 0.15f, p.Y))));
        return this;
    }

    public Tailor Circlet(Paint metal, Paint jewel)
    {
        clothes.Add(Skull.Band(27, 32, 0.215f).Paint(metal).Tie(Bone.Head));
        clothes.Add(Form.Ball(0.022f, 0.028f, 0.014f, 5, 7).Move(Skull.At(0, 29, 0.235f)).Paint(jewel with { Gloss = 1, Glow = 0.2f })
            .Tie(Bone.Head));
        return this;
    }

    /// <summary>A steel helmet with a crest; the face stays open, as it has to show moods.</summary>
    public Tailor Helmet(Paint metal, Paint rim, Paint plume)
    {
        Cover(0.085f, 0.095f);
        clothes.Add(Skull.Shell(0.17f, 28, -40, -44).Paint(metal).Tie(Bone.Head));
        clothes.Add(Skull.Band(24, 36, 0.235f).Paint(rim).Tie(Bone.Head));
        const int Tufts = 7;
        for (int i = 0; i < Tufts; i++)
        {
            float up = 40 + i * 19;
            Vector3 root = Skull.At(0, up, 0.12f), tip = Skull.At(0, up + 16, 0.56f - 0.02f * i);
            clothes.Add(Form.Loft(6, Vector3.UnitX, new Cut(root, 0.018f, 0.040f), new Cut(Vector3.Lerp(root, tip, 0.6f), 0.030f, 0.046f),
                new Cut(tip, 0, 0)).Paint(plume).Tie(Bone.Head));
        }
        return this;
    }

    /// <summary>A soft cap pulled to one side, with a long feather that sweeps back.</summary>
    public Tailor FeatherCap(Paint paint, Paint band, Paint feather)
    {
        Cover(0.110f);
        Solid cap = new Solid()
            .Add(Form.Tower(14, Cut.At(-0.016f, 0.20f, 0.19f), Cut.At(-0.010f, 0.232f, 0.222f), Cut.At(0.026f, 0.232f, 0.222f),
                Cut.At(0.034f, 0.20f, 0.19f)).Paint(band))
            .Add(Form.Tower(14, Cut.At(0.010f, 0.21f, 0.20f), Cut.At(0.040f, 0.262f, 0.254f), Cut.At(0.082f, 0.278f, 0.268f),
                Cut.At(0.124f, 0.230f, 0.222f), Cut.At(0.148f, 0.120f, 0.116f), Cut.At(0.152f, 0, 0))
                .Bend(p => p + new Vector3(-0.055f, -0.10f * p.X, -0.030f) * Curve.Between(0.01f, 0.08f, p.Y)).Paint(paint))
            .Add(Feather(0.40f, feather).Turn(0, 90, 0).Turn(-52, 12, -12).Move(0.205f, 0.030f, 0.110f))
            .Add(Form.Ball(0.026f, 4, 7).Move(0.212f, 0.020f, 0.110f).Paint(Hue.Gold));
        clothes.Add(cap.Turn(-8, 0, 5).Move(Skull.Middle + new Vector3(0, 0.116f, -0.008f)).Tie(Bone.Head));
        return this;
    }

    /// <summary>Presses hair flat where headgear covers it, as hair does not grow through steel.</summary>
    public Solid Press(Solid hair) => pressed is null ? hair : hair.Bend(p =>
    {
        Vector3 from = p - Skull.Middle;
        float far = (from / Skull.Radii).Length();
        return pressed(from) && far > 1.06f ? Skull.Middle + from * (1.06f / far) : p;
    });

    /// <param name="top">How high above the middle of the head the cover begins.</param>
    /// <param name="back">Everything behind this is covered, too.</param>
    private void Cover(float top, float back = -1) => pressed = from => from.Y > top || from.Z < back;

    /// <summary>A cooking pot with a dent in it.</summary>
    public Tailor PotHelmet(Paint metal)
    {
        Cover(0.085f);
        Solid pot = new Solid()
            .Add(Form.Tower(14, Cut.At(-0.014f, 0.23f, 0.22f), Cut.At(-0.012f, 0.272f, 0.262f), Cut.At(0.010f, 0.272f, 0.262f),
                Cut.At(0.014f, 0.248f, 0.238f), Cut.At(0.110f, 0.244f, 0.234f), Cut.At(0.146f, 0.215f, 0.205f), Cut.At(0.152f, 0, 0))
                .Bend(p =>
                    p - new Vector3(1, 0.3f,
                        0.4f) * (0.055f * Curve.Between(0.16f, 0.02f, Vector3.Distance(p, new Vector3(0.17f, 0.11f, 0.13f))))).Paint(metal)
                .Smooth(60));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            pot.Add(Form.Loft(5, Vector3.UnitY, Cut.Round(side * 0.25f, 0.060f, 0.050f, 0.011f),
                Cut.Round(side * 0.305f, 0.064f, 0.030f, 0.011f), Cut.Round(side * 0.305f, 0.064f, -0.030f, 0.011f),
                Cut.Round(side * 0.25f, 0.060f, -0.050f, 0.011f)).Paint(Hue.DarkLeather));
        return Add(pot.Turn(-8, 0, 4).Move(Skull.Middle + new Vector3(0, 0.095f, -0.010f)).Tie(Bone.Head));
    }

    /// <summary>A tight cap with flaps over the ears.</summary>
    public Tailor LeatherCap(Paint paint)
    {
        Cover(0.070f, 0.060f);
        clothes.Add(Skull.Shell(0.10f, 30, -24, -34).Paint(paint).Tie(Bone.Head));
        return Add(Skull.Band(26, 34, 0.135f).Paint(paint.Darker(0.25f)).Tie(Bone.Head));
    }

    /// <summary>A leather cap with flaps and goggles, for flyers and post riders.</summary>
    public Tailor FlyingCap(Paint leather, Paint glass)
    {
        Cover(0.080f, 0.080f);
        clothes.Add(Skull.Shell(0.12f, 32, -30, -36).Paint(leather).Tie(Bone.Head));
        Pair(Form.Ball(0.030f, 0.060f, 0.050f, 5, 8).Move(Skull.At(88, -14, 0.10f)).Paint(leather.Darker(0.15f)).Tie(Bone.Head));
        return Goggles(leather.Darker(0.3f), glass);
    }

    /// <summary>A doctor's hat that looks like a heron.</summary>
    public Tailor HeronHat()
    {
        Cover(0.095f);
        Paint felt = Hue.Night.Lighter(0.06f);
        Solid hat = new Solid()
            .Add(Form.Tower(16, Cut.At(-0.012f, 0.20f, 0.19f), Cut.At(-0.010f, 0.300f, 0.280f), Cut.At(0.008f, 0.300f, 0.280f),
                Cut.At(0.014f, 0.21f, 0.20f)).Paint(felt))
            .Add(Form.Tower(14, Cut.At(0.010f, 0.222f, 0.212f), Cut.At(0.120f, 0.205f, 0.200f), Cut.At(0.190f, 0.130f, 0.140f, -0.010f),
                Cut.At(0.215f, 0, 0, -0.02f)).Paint(felt))
            .Add(Form.Tower(14, Cut.At(0.014f, 0.21f, 0.20f), Cut.At(0.018f, 0.232f, 0.222f), Cut.At(0.048f, 0.228f, 0.218f),
                Cut.At(0.052f, 0.20f, 0.19f)).Paint(Hue.Cream))
            .Add(Form.Loft(6, Vector3.UnitX, Cut.Round(0, 0.120f, 0.16f, 0.042f), Cut.Round(0, 0.105f, 0.27f, 0.022f),
                Cut.Round(0, 0.080f, 0.40f, 0)).Paint(Hue.Amber))
            .Add(Form.Ball(0.020f, 5, 7).Move(0.105f, 0.145f, 0.145f).Paint(Hue.Gold))
            .Add(Form.Ball(0.020f, 5, 7).Move(-0.105f, 0.145f, 0.145f).Paint(Hue.Gold))
            .Add(Feather(0.30f, Hue.Slate.Lighter(0.3f)).Turn(0, 90, 0).Turn(-104, 0, 0).Move(0, 0.19f, -0.06f))
            .Add(Feather(0.24f, Hue.Night).Turn(0, 90, 0).Turn(-118, 0, 0).Move(0.02f, 0.18f, -0.08f));
        return Add(hat.Turn(-8, 0, 3).Move(Skull.Middle + new Vector3(0, 0.105f, -0.012f)).Tie(Bone.Head));
    }

    /// <summary>A rain hat with a wide brim at the back.</summary>
    public Tailor SouWester(Color color)
    {
        Cover(0.075f);
        Solid hat = new Solid()
            .Add(Form.Tower(16, Cut.At(-0.032f, 0.21f, 0.20f), Cut.At(-0.030f, 0.295f, 0.300f), Cut.At(-0.012f, 0.300f, 0.305f),
                Cut.At(0.016f, 0.230f, 0.222f))
                .Bend(p => p - new Vector3(0, 0.16f * Curve.Between(-0.08f, -0.30f, p.Z), 0.03f * Curve.Between(0, 0.3f, -p.Z)))
                .Paint(color))
            .Add(Form.Tower(14, Cut.At(0.006f, 0.236f, 0.226f), Cut.At(0.080f, 0.222f, 0.214f), Cut.At(0.150f, 0.140f, 0.135f),
                Cut.At(0.170f, 0, 0)).Paint(color))
            .Add(Form.Tower(14, Cut.At(0.010f, 0.22f, 0.21f), Cut.At(0.014f, 0.242f, 0.232f), Cut.At(0.036f, 0.240f, 0.230f),
                Cut.At(0.040f, 0.21f, 0.20f)).Paint(Hue.Navy));
        return Add(hat.Turn(-6, 0, -3).Move(Skull.Middle + new Vector3(0, 0.098f, -0.008f)).Tie(Bone.Head));
    }

    /// <summary>An old hat with a brim.</summary>
    /// <param name="fits">Whether it sits down on the hair. Otherwise it is far too small, and only balances on top.</param>
    public Tailor OldHat(Color color, bool fits = true)
    {
        Cover(0.085f);
        Solid hat = new Solid()
            .Add(Form.Tower(14, Cut.At(-0.008f, 0.16f, 0.15f), Cut.At(-0.006f, 0.255f, 0.235f), Cut.At(0.010f, 0.250f, 0.230f),
                Cut.At(0.014f, 0.165f, 0.155f)).Bend(p => p + new Vector3(0, 0.05f * MathF.Abs(p.X) * 4 * MathF.Abs(p.X), 0)).Paint(color))
            .Add(Form.Tower(12, Cut.At(0.010f, 0.165f, 0.155f), Cut.At(0.110f, 0.140f, 0.132f), Cut.At(0.145f, 0.100f, 0.095f),
                Cut.At(0.132f, 0, 0)).Paint(color))
            .Add(Form.Tower(12, Cut.At(0.012f, 0.15f, 0.14f), Cut.At(0.016f, 0.172f, 0.162f), Cut.At(0.040f, 0.166f, 0.156f),
                Cut.At(0.044f, 0.14f, 0.13f)).Paint(Hue.Crimson));
        hat = fits
            ? hat.Scale(1.5f, 1.25f, 1.5f).Turn(-10, 0, -6).Move(Skull.Middle + new Vector3(0.013f, 0.100f, -0.015f))
            : hat.Turn(-10, 0, -11).Move(Skull.Middle + new Vector3(0.02f, 0.185f, -0.015f));
        return Add(hat.Tie(Bone.Head));
    }

    /// <summary>Knitting needles in a bun.</summary>
    public Tailor Needles()
    {
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            Add(new Solid().Add(Form.Tower(5, Cut.At(-0.16f, 0, 0), Cut.At(-0.13f, 0.009f, 0.009f), Cut.At(0.15f, 0.009f, 0.009f))
                .Paint(Hue.Wood)).Add(Form.Ball(0.018f, 5, 7).Move(0, 0.155f, 0).Paint(side > 0 ? Hue.Crimson : Hue.Teal))
                .Turn(0, 0, side * 42).Move(0, 1.165f, -0.100f).Outline(0.7f).Tie(Bone.Head));
        return this;
    }

    public Tailor Goggles(Paint strap, Paint glass)
    {
        clothes.Add(Skull.Band(24, 33, 0.195f).Paint(strap).Tie(Bone.Head));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            Vector3 place = Skull.At(side * 21, 29, 0.235f);
            clothes.Add(Form.Tower(10, Cut.At(-0.02f, 0.050f, 0.044f), Cut.At(0.012f, 0.056f, 0.049f), Cut.At(0.018f, 0.044f, 0.038f))
                .Turn(64, side * 21, 0).Move(place).Paint(Hue.Gold).Tie(Bone.Head));
            clothes.Add(Form.Ball(0.041f, 0.018f, 0.036f, 4, 10).Turn(64, side * 21, 0).Move(Skull.At(side * 21, 29, 0.315f))
                .Paint(glass with { Gloss = 1, Glow = 0.3f }).Tie(Bone.Head));
        }
        return this;
    }

    public Tailor Quiver(Paint leather, Paint feathers)
    {
        Solid quiver = new Solid()
            .Add(Form.Tower(8, Cut.At(-0.13f, 0.030f, 0.026f), Cut.At(0.10f, 0.044f, 0.038f), Cut.At(0.104f, 0.036f, 0.030f))
                .Paint(leather))
            .Add(Form.Tower(8, Cut.At(0.075f, 0.044f, 0.038f), Cut.At(0.086f, 0.050f, 0.044f), Cut.At(0.104f, 0.048f, 0.042f))
                .Paint(Hue.Gold));
        for (int i = 0; i < 4; i++)
        {
            quiver.Add(Form.Slab(new Vector2(0, 0.15f), 0.012f, 0.004f, new(0, 0.09f), new(0.018f, 0.13f), new(0.018f, 0.19f),
                new(0, 0.20f),
                new(-0.018f, 0.19f), new(-0.018f, 0.13f))
                .Turn(0, i * 45, 0).Move(i % 2 * 0.026f - 0.013f, i * 0.006f, i / 2 * 0.022f - 0.011f).Paint(feathers));
        }
        return Add(quiver.Turn(-6, 0, -26).Move(body.Anatomy[Bone.Back] + new Vector3(0.02f, 0.02f, -0.035f)).Tie(Bone.Back));
    }

    private static Solid Feather(float length, Paint paint) => Form.Slab(new Vector2(0, length * 0.55f), 0.016f, 0.004f,
        new(0, 0), new(length * 0.12f, length * 0.25f), new(length * 0.17f, length * 0.62f), new(length * 0.10f, length * 0.88f),
        new(0, length),
        new(-length * 0.13f, length * 0.82f), new(-length * 0.16f, length * 0.55f), new(-length * 0.10f, length * 0.25f)).Paint(paint);
}
