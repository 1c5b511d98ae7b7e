using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

public enum Weapon
{
    None, Sword, GreatSword, Lance, Axe, Bow, Crossbow, Dagger, Staff, Tome, Shield, Harp, Arrow,
}

/// <summary>
/// Weapons, a little too big, as toys are. Each is made around its grip: it points up (+y), and its edge, its face
/// or the belly of the bow looks ahead (+z).
/// </summary>
public static class Armory
{
    public static Solid Make(Weapon weapon, Paint accent) => weapon switch
    {
        Weapon.None => new Solid(),
        Weapon.Sword => Sword(accent, 0.42f, 0.034f),
        Weapon.GreatSword => Sword(accent, 0.66f, 0.062f),
        Weapon.Lance => Lance(accent),
        Weapon.Axe => Axe(accent),
        Weapon.Bow => Bow(accent),
        Weapon.Crossbow => Crossbow(accent),
        Weapon.Dagger => Dagger(accent),
        Weapon.Staff => Staff(accent),
        Weapon.Tome => Tome(accent),
        Weapon.Shield => Shield(accent),
        Weapon.Harp => Harp(accent),
        _ => Arrow(accent),
    };

    /// <summary>Puts a weapon into a hand of a resting body, pointing ahead with its edge down.</summary>
    public static Solid Held(Weapon weapon, Paint accent, Anatomy anatomy, Bone grip) =>
        Make(weapon, accent).Turn(90, 0, 0).Move(anatomy[grip]).Tie(grip);

    private static Solid Sword(Paint accent, float length, float width)
    {
        float guard = width * 2.1f, w = width;
        return new Solid()
            .Add(Blade(0.055f, length, w, w * 0.62f))
            .Add(Form.Box(0.034f, 0.026f, guard * 2, 0.008f).Move(0, 0.050f, 0).Paint(Hue.Gold))
            .Add(Form.Ball(0.020f, 3, 5).Move(0, 0.050f, 0).Paint(accent))
            .Add(Shaft(-0.055f, 0.05f, 0.014f, Hue.DarkLeather))
            .Add(Form.Ball(0.022f, 3, 5).Move(0, -0.066f, 0).Paint(Hue.Gold));
    }

    private static Solid Lance(Paint accent) => new Solid()
        .Add(Shaft(-0.34f, 0.48f, 0.014f, Hue.Wood))
        .Add(Blade(0.48f, 0.20f, 0.042f, 0.036f))
        .Add(Form.Tower(6, Cut.At(0.455f, 0.022f, 0.022f), Cut.At(0.475f, 0.030f, 0.030f), Cut.At(0.50f, 0.022f, 0.022f)).Paint(Hue.Gold))
        .Add(Streamer(0.45f, accent))
        .Add(Form.Tower(5, Cut.At(-0.40f, 0, 0), Cut.At(-0.34f, 0.018f, 0.018f)).Paint(Hue.DarkSteel));

    private static Solid Axe(Paint accent)
    {
        Solid head = Form.Slab(new Vector2(0.07f, 0), 0.040f, 0.006f,
            new(0.015f, -0.040f), new(0.075f, -0.070f), new(0.150f, -0.125f), new(0.178f, -0.060f), new(0.186f, 0), new(0.178f, 0.060f),
            new(0.150f, 0.125f), new(0.075f, 0.070f), new(0.015f, 0.040f), new(-0.020f, 0.026f), new(-0.062f, 0.010f), new(-0.062f, -0.010f),
                new(-0.020f, -0.026f));
        return new Solid()
            .Add(Shaft(-0.20f, 0.44f, 0.016f, Hue.Wood))
            .Add(Edgewise(head).Move(0, 0.36f, 0).Paint(p => p.Z > 0.135f ? Hue.Steel.Lighter(0.4f) : Hue.Steel))
            .Add(Form.Ball(0.026f, 3, 5).Move(0, 0.36f, 0).Paint(accent))
            .Add(Form.Tower(6, Cut.At(0.435f, 0.018f, 0.018f), Cut.At(0.47f, 0, 0)).Paint(Hue.Gold))
            .Add(Shaft(-0.05f, 0.06f, 0.020f, Hue.DarkLeather));
    }

    private static Solid Bow(Paint accent)
    {
        var bow = new Solid();
        Vector3[] limb = [new(0, 0.05f, 0), new(0, 0.15f, 0.012f), new(0, 0.26f, -0.050f), new(0, 0.335f, -0.115f), new(0, 0.375f, -0.105f)];
        foreach (int end in (ReadOnlySpan<int>)[1, -1])
        {
            var cuts = new Cut[8];
            for (int i = 0; i < cuts.Length; i++)
            {
                float t = i / 7f;
                cuts[i] = new Cut(Curve.Along(limb, t) * new Vector3(1, end, 1), Curve.Mix(0.020f, 0.008f, t), Curve.Mix(0.015f, 0.008f, t));
            }
            bow.Add(Form.Loft(5, Vector3.UnitX, cuts).Paint(Hue.Wood.Mix(Hue.Amber, 0.25f)));
            bow.Add(Form.Ball(0.017f, 3, 5).Move(0, end * 0.150f, 0.012f).Paint(Hue.Gold));
        }
        return bow
            .Add(Shaft(-0.06f, 0.06f, 0.020f, accent))
            .Add(Form.Tower(3, Cut.At(-0.340f, 0.003f, 0.003f, -0.113f), Cut.At(0.340f, 0.003f, 0.003f, -0.113f)).Paint(Hue.Cream).Outline(0.3f));
    }

    private static Solid Arrow(Paint accent)
    {
        var arrow = new Solid()
            .Add(Shaft(-0.10f, 0.28f, 0.006f, Hue.Wood))
            .Add(Form.Tower(4, Cut.At(0.27f, 0.017f, 0.017f), Cut.At(0.33f, 0, 0)).Paint(Hue.Steel));
        for (int i = 0; i < 3; i++)
        {
            arrow.Add(Form.Slab(new Vector2(0.014f, -0.06f), 0.006f, 0.002f, new(0, -0.03f), new(0, -0.10f), new(0.030f, -0.115f),
                new(0.030f, -0.06f))
                .Turn(0, i * 120, 0).Paint(accent));
        }
        return arrow;
    }

    private static Solid Crossbow(Paint accent)
    {
        var bow = new Solid()
            .Add(Form.Box(0.036f, 0.36f, 0.046f, 0.010f).Move(0, 0.12f, 0).Paint(Hue.Wood))
            .Add(Form.Box(0.030f, 0.10f, 0.060f, 0.010f).Move(0, -0.09f, 0.020f).Paint(Hue.DarkLeather))
            .Add(Form.Box(0.050f, 0.040f, 0.056f, 0.010f).Move(0, 0.27f, 0).Paint(Hue.Gold))
            .Add(Form.Tower(4, Cut.At(0.05f, 0.008f, 0.008f, -0.032f), Cut.At(0.33f, 0.008f, 0.008f, -0.032f), Cut.At(0.37f, 0, 0, -0.032f))
                .Paint(Hue.Steel));
        foreach (int end in (ReadOnlySpan<int>)[1, -1])
        {
            bow.Add(Form.Loft(6, Vector3.UnitZ, Cut.Round(end * 0.01f, 0.275f, 0, 0.016f), Cut.Round(end * 0.09f, 0.270f, 0, 0.014f),
                Cut.Round(end * 0.155f, 0.215f, 0, 0.008f)).Paint(Hue.DarkSteel));
            bow.Add(Form.Loft(3, Vector3.UnitZ, Cut.Round(end * 0.155f, 0.215f, -0.005f, 0.003f), Cut.Round(0, 0.08f, -0.030f, 0.003f))
                .Paint(Hue.Cream).Outline(0.3f));
        }
        return bow.Add(Form.Ball(0.016f, 4, 6).Move(0, 0.06f, 0.032f).Paint(accent));
    }

    private static Solid Dagger(Paint accent) => new Solid()
        .Add(Blade(0.040f, 0.19f, 0.026f, 0.020f))
        .Add(Form.Box(0.024f, 0.018f, 0.078f, 0.006f).Move(0, 0.038f, 0).Paint(Hue.DarkSteel))
        .Add(Shaft(-0.045f, 0.035f, 0.012f, accent));

    private static Solid Staff(Paint accent)
    {
        var staff = new Solid()
            .Add(Shaft(-0.34f, 0.36f, 0.014f, Hue.Wood))
            .Add(Form.Tower(7, Cut.At(0.335f, 0.016f, 0.016f), Cut.At(0.355f, 0.030f, 0.030f), Cut.At(0.385f, 0.018f, 0.018f)).Paint(Hue.Gold))
            .Add(Form.Ball(0.050f, 6, 9).Move(0, 0.440f, 0).Paint(accent with { Gloss = 1, Glow = 0.45f }));
        foreach (int end in (ReadOnlySpan<int>)[1, -1])
        {
            staff.Add(Form.Loft(6, Vector3.UnitX,
                Cut.Round(0, 0.37f, end * 0.016f, 0.012f), Cut.Round(0, 0.41f, end * 0.066f, 0.013f), Cut.Round(0, 0.475f, end * 0.066f, 0.010f),
                    Cut.Round(0, 0.525f, end * 0.030f, 0)).Paint(Hue.Gold));
        }
        return staff;
    }

    private static Solid Tome(Paint accent)
    {
        var tome = new Solid().Add(Form.Box(0.020f, 0.150f, 0.020f, 0.006f).Paint(Hue.Gold));
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            tome.Add(Form.Box(0.112f, 0.160f, 0.014f, 0.005f).Turn(0, side * 18, 0).Move(side * 0.058f, 0, -0.012f).Paint(accent));
            tome.Add(Form.Box(0.098f, 0.140f, 0.016f, 0.006f).Turn(0, side * 18, 0).Move(side * 0.054f, 0, -0.026f).Paint(Hue.Cream));
        }
        return tome.Move(0, 0.030f, 0.030f);
    }

    private static Solid Shield(Paint accent)
    {
        Vector2[] outline = [new(0, -0.200f), new(0.085f, -0.120f), new(0.130f, -0.010f), new(0.135f, 0.115f), new(0.070f, 0.135f), new(0, 0.150f),
            new(-0.070f, 0.135f), new(-0.135f, 0.115f), new(-0.130f, -0.010f), new(-0.085f, -0.120f)];
        Vector2[] inner = [.. outline.Select(p => p * 0.82f)];
        Vector2[] cross = [new(0, -0.120f), new(0.018f, -0.020f), new(0.078f, 0.020f), new(0.018f, 0.040f), new(0, 0.100f), new(-0.018f, 0.040f),
            new(-0.078f, 0.020f), new(-0.018f, -0.020f)];
        return new Solid()
            .Add(Form.Slab(Vector2.Zero, 0.044f, 0.030f, outline).Paint(Hue.Steel))
            .Add(Form.Slab(Vector2.Zero, 0.060f, 0.030f, inner).Move(0, 0, 0.002f).Paint(accent))
            .Add(Form.Slab(Vector2.Zero, 0.052f, 0.036f, cross).Move(0, 0, 0.014f).Paint(Hue.Gold))
            .Move(0, 0, 0.060f);
    }

    private static Solid Harp(Paint accent)
    {
        var harp = new Solid();
        Vector3[] frame = [new(0, -0.06f, 0), new(0, -0.02f, 0.11f), new(0, 0.12f, 0.17f), new(0, 0.25f, 0.11f), new(0, 0.22f, 0.03f),
            new(0, 0.27f, -0.05f), new(0, 0.10f, -0.03f), new(0, -0.06f, 0)];
        var cuts = new Cut[22];
        for (int i = 0; i < cuts.Length; i++)
            cuts[i] = new Cut(Curve.Along(frame, i / 21f), 0.017f, 0.015f);
        harp.Add(Form.Loft(6, Vector3.UnitX, cuts).Paint(Hue.Gold));
        for (int i = 0; i < 4; i++)
        {
            harp.Add(Form.Tower(3, Cut.At(-0.02f + i * 0.015f, 0.003f, 0.003f, 0.03f + i * 0.032f),
                Cut.At(0.22f, 0.003f, 0.003f, 0.03f + i * 0.028f)).Paint(Hue.Cream).Outline(0.3f));
        }
        return harp.Add(Form.Ball(0.026f, 4, 7).Move(0, 0.265f, -0.05f).Paint(accent));
    }

    /// <summary>A double-edged blade with a ridge and a bright edge.</summary>
    private static Solid Blade(float from, float length, float width, float belly)
    {
        float tip = from + length;
        Solid blade = Form.Slab(new Vector2(0, from + length * 0.5f), width * 0.62f, 0.004f,
            new(-belly, from), new(belly, from), new(width, tip - width * 2.6f), new(width * 0.78f, tip - width * 1.3f), new(0, tip),
                new(-width * 0.78f, tip - width * 1.3f), new(-width, tip - width * 2.6f));
        return Edgewise(blade).Paint(Hue.Steel).Smooth(20);
    }

    /// <summary>Turns a flat form so that its right side becomes the cutting edge.</summary>
    private static Solid Edgewise(Solid slab) => slab.Turn(0, -90, 0);

    private static Solid Shaft(float from, float to, float radius, Paint paint) => Form.Tower(5,
        Cut.At(from, radius * 0.8f, radius * 0.8f), Cut.At(from + 0.01f, radius, radius), Cut.At(to - 0.01f, radius, radius),
            Cut.At(to, radius * 0.8f, radius * 0.8f)).Paint(paint);

    /// <summary>A strip of cloth below the head of a lance.</summary>
    private static Solid Streamer(float y, Paint accent) => Form.Slab(new Vector2(-0.07f, -0.03f), 0.012f, 0.006f,
        new(0, 0), new(-0.07f, 0.004f), new(-0.165f, -0.020f), new(-0.12f, -0.045f), new(-0.150f, -0.085f), new(-0.06f, -0.062f), new(0, -0.06f))
            .Turn(0, -90, 0).Move(0, y, 0).Paint(accent);
}
