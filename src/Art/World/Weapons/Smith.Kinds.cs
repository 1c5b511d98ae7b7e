using System.Numerics;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Weapons;

/// <summary>The kinds of weapons that players can buy.</summary>
public sealed partial class Smith
{
    private Solid Sword(float length, float width)
    {
        float guard = width * 2.1f * Size;
        Solid sword = new Solid()
            .Add(Blade(0.055f, length * Size, width, width * 0.62f))
            .Add(Form.Box(0.034f, 0.026f, guard * 2, 0.008f).Move(0, 0.050f, 0).Paint(Trim))
            .Add(Ball(0.021f, 0, 0.050f, 0, Jewel))
            .Add(Rod(-0.055f, 0.05f, 0.014f, Grip))
            .Add(Ball(0.022f, 0, -0.066f, 0, Trim));
        if (rank < 4)
            return sword;
        // Good swords have a guard that sweeps up like wings.
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            sword.Add(Form.Loft(6, Vector3.UnitX, Cut.Round(0, 0.050f, side * guard * 0.8f, 0.013f),
                Cut.Round(0, 0.085f, side * guard * 1.1f, 0.012f), Cut.Round(0, 0.125f, side * guard * 1.0f, 0)).Paint(Trim));
        return sword;
    }

    /// <summary>The lid of a large pot, as a shield.</summary>
    private Solid Lid()
    {
        Solid lid = new Solid()
            .Add(Disc(0.165f * Size, 0.018f, 0.030f).Paint(rank < 3 ? Metal : accent))
            .Add(Rim(0.165f * Size, 0.018f).Paint(rank < 3 ? Hue.DarkSteel : Trim))
            .Add(Ball(0.032f, 0, 0, 0.062f, Trim));
        return (rank < 4 ? lid : lid.Add(Star(0.085f, 0.056f).Paint(Trim))).Move(0, 0, 0.045f);
    }

    private Solid Spear()
    {
        Solid spear = new Solid().Add(Rod(-0.34f, 0.48f, 0.014f, Shaft)).Add(Blade(0.48f, 0.19f * Size, 0.040f, 0.034f))
            .Add(Form.Tower(6, Cut.At(0.455f, 0.022f, 0.022f), Cut.At(0.475f, 0.030f, 0.030f), Cut.At(0.50f, 0.022f, 0.022f)).Paint(Trim))
            .Add(Form.Tower(5, Cut.At(-0.40f, 0, 0), Cut.At(-0.34f, 0.018f, 0.018f)).Paint(Hue.DarkSteel));
        if (rank >= 3)
            spear.Add(Streamer(0.45f, accent));
        if (rank >= 4)
            spear.Add(Edgewise(Form.Slab(new Vector2(0, 0.52f), 0.03f, 0.006f, new(-0.085f, 0.56f), new(-0.03f, 0.49f), new(0.03f, 0.49f),
                new(0.085f, 0.56f), new(0.025f, 0.535f), new(-0.025f, 0.535f))).Paint(Trim));
        return spear;
    }

    /// <summary>A house door, as a shield.</summary>
    private Solid DoorShield()
    {
        Solid door = new Solid()
            .Add(Form.Box(0.25f * Size, 0.38f * Size, 0.034f, 0.010f).Paint(rank < 3 ? Hue.Wood : accent.Darker(0.1f)))
            .Add(Form.Box(0.265f * Size, 0.030f, 0.044f, 0.008f).Move(0, 0.115f, 0).Paint(Trim))
            .Add(Form.Box(0.265f * Size, 0.030f, 0.044f, 0.008f).Move(0, -0.115f, 0).Paint(Trim))
            .Add(Ball(0.018f, 0.080f, 0, 0.030f, Hue.Gold));
        return (rank < 4 ? door : door.Add(Star(0.065f, 0.026f).Paint(Trim))).Move(0, 0, 0.050f);
    }

    private Solid Hammer()
    {
        Solid hammer = new Solid().Add(Rod(-0.20f, 0.40f, 0.018f, Shaft)).Add(Rod(-0.06f, 0.06f, 0.022f, Grip))
            .Add(Form.Box(0.13f * Size, 0.13f * Size, 0.25f * Size, 0.022f).Move(0, 0.42f, 0).Paint(Metal));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            hammer.Add(Form.Box(0.145f * Size, 0.145f * Size, 0.035f, 0.012f).Move(0, 0.42f, side * 0.088f * Size).Paint(Trim));
        return hammer.Add(Ball(0.030f, 0, 0.42f + 0.068f * Size, 0, Jewel));
    }

    private Solid Axe()
    {
        Solid head = Form.Slab(new Vector2(0.07f, 0), 0.040f, 0.006f,
            new(0.015f, -0.040f), new(0.075f, -0.070f), new(0.150f, -0.125f), new(0.178f, -0.060f), new(0.186f, 0), new(0.178f, 0.060f),
            new(0.150f, 0.125f), new(0.075f, 0.070f), new(0.015f, 0.040f), new(-0.020f, 0.026f), new(-0.062f, 0.010f),
            new(-0.062f, -0.010f), new(-0.020f, -0.026f));
        Solid axe = new Solid().Add(Rod(-0.20f, 0.44f, 0.016f, Shaft))
            .Add(Edgewise(head.Copy()).Scale(Size).Move(0, 0.36f, 0).Paint(p => p.Z > 0.135f * Size ? Metal.Lighter(0.4f) : Metal))
            .Add(Ball(0.026f, 0, 0.36f, 0, Jewel)).Add(Form.Tower(6, Cut.At(0.435f, 0.018f, 0.018f), Cut.At(0.47f, 0, 0)).Paint(Trim))
            .Add(Rod(-0.05f, 0.06f, 0.020f, Grip));
        return rank < 5 ? axe : axe.Add(Edgewise(head).Turn(0, 180, 0).Scale(0.8f).Move(0, 0.36f, 0).Paint(Metal));
    }

    /// <summary>Three darts, held like a hand of cards.</summary>
    private Solid Darts()
    {
        Solid darts = new();
        for (int i = -1; i <= 1; i++)
        {
            darts.Add(new Solid().Add(Rod(-0.03f, 0.07f, 0.008f, Shaft))
                .Add(Form.Tower(4, Cut.At(0.065f, 0.016f, 0.016f), Cut.At(0.15f * Size, 0, 0)).Paint(Metal))
                .Add(Edgewise(Form.Slab(new Vector2(0, -0.04f), 0.008f, 0.003f, new(0, -0.02f), new(-0.024f, -0.05f),
                    new(-0.020f, -0.075f), new(0, -0.055f), new(0.020f, -0.075f), new(0.024f, -0.05f))).Paint(accent))
                .Turn(i * 26, 0, 0));
        }
        return darts;
    }

    private Solid Dagger() => new Solid().Add(Blade(0.040f, 0.19f * Size, 0.026f, 0.020f))
        .Add(Form.Box(0.024f, 0.018f, 0.078f, 0.006f).Move(0, 0.038f, 0).Paint(Trim))
        .Add(Rod(-0.045f, 0.035f, 0.012f, Grip)).Add(Ball(0.015f, 0, -0.052f, 0, Jewel));

    private Solid Staff()
    {
        Solid staff = new Solid().Add(Rod(-0.34f, 0.36f, 0.014f, Shaft))
            .Add(Form.Tower(7, Cut.At(0.335f, 0.016f, 0.016f), Cut.At(0.355f, 0.030f, 0.030f), Cut.At(0.385f, 0.018f, 0.018f)).Paint(Trim))
            .Add(Form.Ball(0.046f * Size, 6, 9).Move(0, 0.440f, 0)
                .Paint(rank < 2 ? Hue.Wood : new Paint(accent, Gloss: 1, Glow: 0.15f + 0.1f * rank)));
        int claws = rank < 3 ? 0 : rank < 5 ? 2 : 4;
        for (int i = 0; i < claws; i++)
        {
            staff.Add(Form.Loft(6, Vector3.UnitX, Cut.Round(0, 0.37f, 0.016f, 0.012f), Cut.Round(0, 0.41f, 0.066f, 0.013f),
                Cut.Round(0, 0.475f, 0.066f, 0.010f), Cut.Round(0, 0.525f, 0.030f, 0))
                .Turn(0, i * 360f / claws, 0).Paint(Trim));
        }
        return staff;
    }

    private Solid Scimitar() => new Solid()
        .Add(Edgewise(Form.Slab(new Vector2(0.012f, 0.22f), 0.026f, 0.004f, new(-0.016f, 0.05f), new(0.018f, 0.05f), new(0.040f, 0.16f),
            new(0.066f, 0.27f), new(0.052f, 0.36f * Size), new(-0.010f, 0.44f * Size), new(0.004f, 0.33f), new(-0.004f, 0.22f)))
            .Paint(Metal)
            .Smooth(20))
        .Add(Form.Box(0.026f, 0.020f, 0.090f, 0.007f).Move(0, 0.042f, 0).Paint(Trim)).Add(Rod(-0.050f, 0.04f, 0.013f, Grip))
        .Add(Ball(0.019f, 0, -0.060f, 0.006f, Jewel));

    /// <summary>Strips of cloth round the fist, with something hard in them from the second quality on.</summary>
    private Solid Wraps()
    {
        Paint cloth = rank < 4 ? Hue.Cream.Darker(0.06f) : accent.Lighter(0.2f);
        Solid wraps = new Solid().Add(Form.Ball(0.054f, 0.056f, 0.054f, 6, 9).Paint(cloth).Smooth(Form.RoundCrease));
        foreach (float y in (ReadOnlySpan<float>)[-0.026f, 0.002f, 0.030f])
            wraps.Add(Form.Ring(10, Cut.At(y - 0.008f, 0.046f, 0.046f),
                Cut.At(y, 0.060f - MathF.Abs(y) * 0.35f, 0.060f - MathF.Abs(y) * 0.35f), Cut.At(y + 0.008f, 0.046f, 0.046f)).Turn(14, 0, 8)
                .Paint(cloth.Darker(0.14f)).Outline(0.3f));
        for (int i = 0; rank > 1 && i < 4; i++)
            wraps.Add(Ball(0.015f + 0.002f * rank, (i - 1.5f) * 0.024f, 0.044f, 0.026f, i % 2 == 0 || rank < 4 ? Trim : Jewel));
        return wraps;
    }

    /// <summary>A blade that goes on where the knuckles end.</summary>
    private Solid Katar()
    {
        Solid katar = Wraps().Add(Blade(0.040f, 0.24f * Size, 0.036f, 0.036f))
            .Add(Form.Box(0.05f, 0.022f, 0.105f, 0.008f).Move(0, 0.046f, 0).Paint(Trim));
        return rank < 4 ? katar : katar.Add(Ball(0.018f, 0, 0.075f, 0, Jewel));
    }
}
