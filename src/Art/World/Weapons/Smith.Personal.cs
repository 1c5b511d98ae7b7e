using System.Numerics;
using Vellmarch.Art.World.People;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Weapons;

/// <summary>Weapons that belong to one person each.</summary>
public sealed partial class Smith
{
    private static readonly Paint Iron = new(Color.Hex("696C88"), Gloss: 0.6f);

    private Solid Personal(Weapon weapon) => weapon switch
    {
        Weapon.Rapier => Sword(0.52f, 0.017f).Add(Rim(0.036f, 0.006f).Turn(90, 0, 0).Move(0, 0.035f, 0).Paint(Trim)),
        Weapon.Shears => Shears(),
        Weapon.Anvils => Wraps().Add(Form.Box(0.14f, 0.060f, 0.115f, 0.014f).Move(0, 0.045f, 0).Paint(Iron))
            .Add(Form.Box(0.17f, 0.032f, 0.13f, 0.010f).Move(0, 0.082f, 0).Paint(Iron.Lighter(0.2f)))
            .Add(Ball(0.016f, 0, 0.045f, 0.062f, Jewel)),
        Weapon.OvenGloves => Mitten(),
        Weapon.RangingPole => Banded(-0.50f, 0.86f, 9, 0.017f).Add(Blade(0.85f, 0.13f, 0.030f, 0.024f)),
        Weapon.Halberd => Spear()
            .Add(Edgewise(Form.Slab(new Vector2(0.07f, 0.42f), 0.036f, 0.006f, new(0.01f, 0.36f), new(0.12f, 0.31f), new(0.155f, 0.42f),
                new(0.12f, 0.52f), new(0.01f, 0.47f))).Paint(Metal))
            .Add(Edgewise(Form.Slab(new Vector2(-0.04f, 0.42f), 0.026f, 0.006f, new(-0.01f, 0.39f), new(-0.01f, 0.45f), new(-0.11f, 0.41f)))
                .Paint(Metal)),
        Weapon.GateShield => GateShield(),
        Weapon.ReedSpear => Reed(),
        Weapon.Lance => Lance(),
        Weapon.PostSabre => Scimitar().Add(Rim(0.045f, 0.007f).Turn(0, 90, 0).Scale(1, 1.2f, 0.7f).Move(0, -0.005f, 0.030f).Paint(Trim)),
        Weapon.Pennant => Spear()
            .Add(Edgewise(Form.Slab(new Vector2(-0.10f, 0.38f), 0.012f, 0.006f, new(0, 0.46f), new(-0.26f, 0.40f), new(0, 0.30f)))
                .Paint(accent)),
        Weapon.Bottles => new Solid().Add(Flask(accent, 1.05f).Move(0, -0.03f, 0)),
        Weapon.OilCan => OilCan(),
        Weapon.Fan => Fan(),
        Weapon.KeyDagger => Key(1),
        Weapon.UnlitLamp => Tailor.Lantern(1.2f, glow: 0).Move(0, -0.03f, 0),
        Weapon.Taper => Tailor.Lantern(1.5f).Move(0, -0.03f, 0),
        Weapon.Claw => Claw(),
        Weapon.LampPole => Rod(-0.42f, 0.50f, 0.014f, Hue.Wood)
            .Add(Form.Tower(7, Cut.At(0.48f, 0.016f, 0.016f), Cut.At(0.51f, 0.034f, 0.034f), Cut.At(0.54f, 0.026f, 0.026f)).Paint(Hue.Gold))
            .Add(Form.Loft(5, Vector3.UnitX, Cut.Round(0, 0.44f, 0, 0.010f), Cut.Round(0, 0.47f, 0.055f, 0.010f),
                Cut.Round(0, 0.52f, 0.050f, 0.008f)).Paint(Hue.Gold)).Add(Flame(1.5f).Move(0, 0.53f, 0)),
        Weapon.FireBasket => FireBasket(),
        Weapon.Candles => CandleStaff(),
        Weapon.Spoon => Rod(-0.36f, 0.40f, 0.015f, Hue.Wood).Add(Form.Ball(0.062f, 0.082f, 0.030f, 6, 10).Move(0, 0.47f, 0)
            .Paint(Hue.Wood.Lighter(0.15f))).Add(Form.Ball(0.044f, 0.060f, 0.016f, 5, 9).Move(0, 0.475f, 0.020f)
                .Paint(Hue.Wood.Darker(0.25f)).Outline(0)),
        Weapon.Ladle => Rod(-0.14f, 0.28f, 0.010f, Metal).Add(Form.Ball(0.052f, 0.036f, 0.052f, 6, 10).Move(0, 0.30f, 0.045f).Paint(Metal)),
        Weapon.Umbrella => Umbrella(),
        Weapon.Crook => Rod(-0.42f, 0.36f, 0.015f, Hue.Wood)
            .Add(Bent(0.015f, new(0, 0.34f, 0), new(0, 0.46f, 0.01f), new(0, 0.52f, 0.075f), new(0, 0.46f, 0.130f), new(0, 0.39f, 0.115f))
                .Paint(Hue.Wood)).Add(Tailor.Bell(0.9f).Move(0, 0.38f, 0.115f)),
        Weapon.Accordion => Accordion(),
        Weapon.HarpStaff => Rod(-0.42f, 0.10f, 0.015f, Hue.Wood).Add(Harp().Move(0, 0.16f, -0.04f)),
        Weapon.TinWhistle => Rod(-0.08f, 0.20f, 0.013f, Metal).Add(Form.Box(0.020f, 0.050f, 0.026f, 0.005f).Move(0, -0.075f, 0)
            .Paint(accent)).Add(Ball(0.005f, 0, 0.05f, 0.012f, Hue.Slate)).Add(Ball(0.005f, 0, 0.09f, 0.012f, Hue.Slate)),
        Weapon.Peel => Rod(-0.30f, 0.42f, 0.018f, Hue.Wood)
            .Add(Form.Slab(new Vector2(0, 0.54f), 0.040f, 0.026f, new(-0.035f, 0.40f), new(0.035f, 0.40f), new(0.115f, 0.47f),
                new(0.125f, 0.62f), new(0.07f, 0.70f), new(-0.07f, 0.70f), new(-0.125f, 0.62f), new(-0.115f, 0.47f)).Paint(Iron)),
        Weapon.IronPin => Pin(),
        Weapon.Mace => Rod(-0.14f, 0.30f, 0.017f, Shaft).Add(Rod(-0.06f, 0.06f, 0.021f, Grip))
            .Add(Form.Ball(0.075f, 6, 8).Move(0, 0.34f, 0).Paint(Iron)).Add(Spikes(0.34f)),
        Weapon.PotStand => Rod(-0.40f, 0.44f, 0.015f, Hue.Wood).Add(Trivet()),
        Weapon.LeafStick => Rod(-0.40f, 0.40f, 0.014f, Hue.Wood).Add(Leaves()),
        Weapon.MeasuringPole => Banded(-0.36f, 0.52f, 7, 0.015f).Add(Blade(0.52f, 0.15f, 0.034f, 0.028f)),
        Weapon.LevelBow => Crossbow()
            .Add(Form.Loft(6, Vector3.UnitZ, Cut.Round(-0.05f, 0.20f, -0.060f, 0.012f), Cut.Round(0.05f, 0.20f, -0.060f, 0.012f))
                .Paint(new Paint(Color.Hex("B7E36A"), Gloss: 1, Glow: 0.3f))),
        Weapon.Drum => Drum(),
        Weapon.TallBow => Bow(1.42f, Color.Hex("A9A55C")),
        Weapon.LeafBow => Bow(1.32f).Add(Leaves().Scale(0.9f)).Add(Leaves().Scale(0.9f).Turn(180, 0, 0)),
        Weapon.Boulder => Form.Ball(0.105f, 6, 9)
            .Bend(p => p * (0.88f + 0.24f * Noise.Chance((int)(p.X * 60), (int)(p.Y * 60 + p.Z * 40), 4)))
            .PaintFaces(p => p.Y > 0.055f ? Hue.Moss.Lighter(0.15f) : Color.Hex("BDB3BF")).Smooth(24).Move(0, 0.02f, 0.05f),
        Weapon.Oar => Rod(-0.42f, 0.46f, 0.016f, Hue.Wood)
            .Add(Form.Slab(new Vector2(0, 0.56f), 0.030f, 0.014f, new(-0.030f, 0.42f), new(0.030f, 0.42f), new(0.058f, 0.52f),
                new(0.058f, 0.72f), new(-0.058f, 0.72f), new(-0.058f, 0.52f)).PaintFaces(p => p.Y > 0.64f ? Hue.Azure : Hue.Wood)),
        Weapon.CrossedSticks => Rod(-0.20f, 0.42f, 0.020f, Hue.Wood).Add(Rod(-0.13f, 0.13f, 0.016f, Hue.DarkLeather).Turn(90, 0, 0)
            .Move(0, 0.07f, 0))
            .Add(Ball(0.030f, 0, 0.07f, 0, Color.Hex("E3C994"))),
        _ => new Solid(),
    };

    private static Solid Bent(float radius, params Vector3[] path)
    {
        Cut[] cuts = new Cut[10];
        for (int i = 0; i < cuts.Length; i++)
            cuts[i] = new Cut(Curve.Along(path, i / 9f), radius, radius);
        return Form.Loft(6, Vector3.UnitX, cuts);
    }

    /// <summary>A pole in red and white.</summary>
    private static Solid Banded(float from, float to, int bands, float radius)
    {
        Solid pole = new();
        for (int i = 0; i < bands; i++)
            pole.Add(Form.Tower(6, Cut.At(Curve.Mix(from, to, (float)i / bands), radius, radius),
                Cut.At(Curve.Mix(from, to, (i + 1f) / bands), radius, radius)).Paint(i % 2 == 0 ? Hue.Crimson : Hue.Cream));
        return pole;
    }

    /// <summary>Hedge shears, opened and taken by both handles.</summary>
    private Solid Shears()
    {
        Solid shears = new();
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            Solid half = new Solid().Add(Blade(0.10f, 0.40f, 0.034f, 0.030f))
                .Add(Bent(0.015f, new(0, 0.10f, 0), new(0, 0.02f, -side * 0.02f), new(0, -0.10f, -side * 0.02f)).Paint(Hue.Wood));
            shears.Add(half.Turn(side * 9, 0, 0));
        }
        return shears.Add(Ball(0.024f, 0, 0.11f, 0, Hue.DarkSteel));
    }

    private Solid Mitten() => new Solid()
        .Add(Form.Ball(0.062f, 0.072f, 0.058f, 6, 9).Move(0, 0.012f, 0).Paint(accent).Smooth(Form.RoundCrease))
        .Add(Form.Ball(0.026f, 0.038f, 0.026f, 5, 7).Turn(0, 0, 40).Move(-0.052f, 0.016f, 0.020f).Paint(accent))
        .Add(Form.Ring(10, Cut.At(-0.066f, 0.048f, 0.046f), Cut.At(-0.054f, 0.064f, 0.060f), Cut.At(-0.030f, 0.062f, 0.058f),
            Cut.At(-0.020f, 0.05f, 0.05f)).Paint(Hue.Cream))
        .Add(Star(0.030f, 0.056f).Move(0, 0.012f, 0).Paint(Hue.Cream).Outline(0));

    private Solid GateShield()
    {
        Solid shield = new Solid()
            .Add(Form.Slab(new Vector2(0, -0.02f), 0.050f, 0.034f, new(-0.135f, -0.21f), new(0.135f, -0.21f), new(0.135f, 0.10f),
                new(0.095f, 0.185f), new(0, 0.225f), new(-0.095f, 0.185f), new(-0.135f, 0.10f)).Paint(Color.Hex("A9A3B5")));
        for (int i = -1; i <= 1; i++)
            shield.Add(Form.Box(0.022f, 0.30f, 0.02f, 0.006f).Move(i * 0.058f, -0.04f, 0.026f).Paint(Iron));
        foreach (float y in (ReadOnlySpan<float>)[0.05f, -0.09f])
            shield.Add(Form.Box(0.20f, 0.022f, 0.02f, 0.006f).Move(0, y, 0.028f).Paint(Iron));
        return shield.Add(Ball(0.026f, 0, 0.155f, 0.026f, Hue.Gold)).Move(0, 0, 0.055f);
    }

    /// <summary>A spear cut from a reed, a little bent.</summary>
    private Solid Reed()
    {
        Paint reed = Color.Hex("C4B865");
        Solid spear = new Solid().Add(Bent(0.014f, new(0, -0.36f, 0.02f), new(0, 0, -0.004f), new(0, 0.30f, 0.012f), new(0, 0.52f, 0.045f))
            .Paint(reed));
        foreach (float y in (ReadOnlySpan<float>)[-0.20f, 0.12f, 0.34f])
            spear.Add(Form.Tower(6, Cut.At(y, 0.015f, 0.015f), Cut.At(y + 0.008f, 0.020f, 0.020f), Cut.At(y + 0.016f, 0.015f, 0.015f))
                .Move(0, 0, y > 0.3f ? 0.018f : 0).Paint(reed.Darker(0.3f)));
        return spear.Add(Form.Tower(4, Cut.At(0.50f, 0.022f, 0.022f, 0.045f), Cut.At(0.66f, 0, 0, 0.065f)).Paint(Color.Hex("EFE3C2")));
    }

    /// <summary>For riders: thick behind the hand, thin where it arrives.</summary>
    private Solid Lance() => new Solid()
        .Add(Form.Tower(8, Cut.At(-0.20f, 0.020f, 0.020f), Cut.At(-0.06f, 0.016f, 0.016f), Cut.At(0.06f, 0.016f, 0.016f),
            Cut.At(0.10f, 0.064f, 0.064f), Cut.At(0.13f, 0.050f, 0.050f), Cut.At(0.86f, 0.010f, 0.010f))
            .PaintFaces(p => p.Y < 0.08f ? Hue.DarkLeather : p.Y < 0.13f ? Trim : (int)(p.Y * 9) % 2 == 0 ? accent : Hue.Cream))
        .Add(Form.Tower(5, Cut.At(0.84f, 0.016f, 0.016f), Cut.At(0.94f, 0, 0)).Paint(Metal));

    private Solid OilCan() => new Solid()
        .Add(Form.Tower(9, Cut.At(-0.10f, 0.058f, 0.058f), Cut.At(-0.085f, 0.066f, 0.066f), Cut.At(-0.01f, 0.062f, 0.062f),
            Cut.At(0.045f, 0.020f, 0.020f), Cut.At(0.06f, 0.014f, 0.014f)).Paint(new Paint(Color.Hex("D07A45"), Gloss: 0.8f)))
        .Add(Bent(0.009f, new(0, 0.02f, 0.030f), new(0, 0.07f, 0.09f), new(0, 0.14f, 0.15f)).Paint(Hue.Gold))
        .Add(Bent(0.008f, new(0, 0.03f, -0.03f), new(0, 0.06f, -0.085f), new(0, -0.05f, -0.070f)).Paint(Hue.DarkLeather));

    /// <summary>A fan with light tips.</summary>
    private Solid Fan()
    {
        Solid fan = new();
        for (int i = 0; i < 7; i++)
        {
            Solid leaf = Form.Slab(new Vector2(0, 0.15f), 0.010f, 0.004f, new(-0.008f, 0.02f), new(0.008f, 0.02f), new(0.034f, 0.22f),
                new(0, 0.24f), new(-0.034f, 0.22f)).Paint(p => p.Y > 0.17f ? accent.Lighter(0.4f) : accent);
            fan.Add(Edgewise(leaf).Turn((i - 3) * 17, 0, 0));
        }
        return fan.Add(Ball(0.016f, 0, 0.01f, 0, Hue.Gold));
    }

    /// <summary>A key, long and thin or very large.</summary>
    public static Solid Key(float size) => new Solid()
        .Add(Rod(-0.02f, 0.27f, 0.013f, Hue.Gold)).Add(Rim(0.042f, 0.012f).Turn(0, 90, 0).Move(0, -0.062f, 0).Paint(Hue.Gold))
        .Add(Form.Box(0.018f, 0.026f, 0.060f, 0.005f).Move(0, 0.245f, 0.034f).Paint(Hue.Gold))
        .Add(Form.Box(0.018f, 0.020f, 0.042f, 0.005f).Move(0, 0.205f, 0.026f).Paint(Hue.Gold)).Scale(size);

    private Solid Claw()
    {
        Solid claw = new Solid().Add(Form.Ball(0.052f, 0.052f, 0.050f, 6, 8).Paint(Hue.Slate).Smooth(Form.RoundCrease));
        for (int i = -1; i <= 1; i++)
            claw.Add(Form.Loft(5, Vector3.UnitX, Cut.Round(i * 0.028f, 0.030f, 0.020f, 0.010f),
                Cut.Round(i * 0.032f, 0.085f, 0.030f, 0.009f), Cut.Round(i * 0.034f, 0.135f, 0.010f, 0)).Paint(Metal));
        return claw;
    }

    private Solid FireBasket()
    {
        Solid basket = Rod(-0.42f, 0.40f, 0.016f, Hue.DarkLeather).Add(Rim(0.070f, 0.010f).Turn(90, 0, 0).Move(0, 0.53f, 0).Paint(Iron))
            .Add(Rim(0.050f, 0.010f).Turn(90, 0, 0).Move(0, 0.44f, 0).Paint(Iron));
        for (int i = 0; i < 6; i++)
            basket.Add(Bent(0.008f, new(0, 0.39f, 0.01f), new(0, 0.44f, 0.052f), new(0, 0.56f, 0.074f)).Turn(0, i * 60, 0).Paint(Iron));
        return basket.Add(Flame(2.1f).Move(0, 0.44f, 0)).Add(Flame(1.4f).Turn(0, 0, 18).Move(0.02f, 0.46f, 0));
    }

    /// <summary>Nine candles, and the wax of many more.</summary>
    private static Solid CandleStaff()
    {
        Solid staff = Rod(-0.40f, 0.40f, 0.015f, Hue.DarkLeather)
            .Add(Form.Tower(9, Cut.At(0.38f, 0.03f, 0.03f), Cut.At(0.40f, 0.105f, 0.105f), Cut.At(0.42f, 0.100f, 0.100f))
                .Paint(Hue.DarkLeather.Lighter(0.15f)));
        for (int i = 0; i < 9; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 8);
            float away = i == 8 ? 0 : 0.076f, high = i == 8 ? 0.12f : 0.045f + 0.03f * (i % 3);
            staff.Add(Form.Tower(6, Cut.At(0.41f, 0.016f, 0.016f), Cut.At(0.42f + high, 0.013f, 0.013f)).Move(sin * away, 0, cos * away)
                .Paint(Hue.Cream)).Add(Flame(0.42f).Move(sin * away, 0.42f + high, cos * away));
        }
        foreach ((float y, float x) in (ReadOnlySpan<(float, float)>)[(0.34f, 0.07f), (0.30f, -0.05f), (0.36f, 0.02f)])
            staff.Add(Form.Tower(5, Cut.At(y, 0, 0), Cut.At(y + 0.02f, 0.009f, 0.009f), Cut.At(0.40f, 0.007f, 0.007f)).Move(x, 0, 0.07f)
                .Paint(Hue.Cream));
        return staff;
    }

    private static Solid Umbrella() => Rod(-0.40f, 0.50f, 0.012f, Hue.DarkLeather)
        .Add(Form.Tower(8, Cut.At(-0.02f, 0.018f, 0.018f), Cut.At(0.06f, 0.052f, 0.052f), Cut.At(0.30f, 0.034f, 0.034f),
            Cut.At(0.46f, 0.012f, 0.012f))
            .Bend(p => p * new Vector3(1 + 0.18f * MathF.Sin(MathF.Atan2(p.X, p.Z) * 4), 1,
                1 + 0.18f * MathF.Sin(MathF.Atan2(p.X, p.Z) * 4)))
            .Paint(Hue.Night.Lighter(0.08f)))
        .Add(Form.Tower(8, Cut.At(0.14f, 0.054f, 0.054f), Cut.At(0.165f, 0.054f, 0.054f)).Paint(Hue.Cream))
        .Add(Bent(0.013f, new(0, -0.38f, 0), new(0, -0.45f, 0.02f), new(0, -0.44f, 0.07f), new(0, -0.40f, 0.08f)).Paint(Hue.Wood));

    /// <summary>An accordion, half open.</summary>
    private Solid Accordion()
    {
        Solid accordion = new();
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            accordion.Add(Form.Box(0.055f, 0.22f, 0.12f, 0.014f).Turn(0, 0, side * 14).Move(side * 0.115f, -side * 0, 0).Paint(accent));
            accordion.Add(Form.Box(0.060f, 0.18f, 0.020f, 0.006f).Turn(0, 0, side * 14).Move(side * 0.118f, 0, 0.062f).Paint(Hue.Gold));
        }
        for (int i = -3; i <= 3; i++)
            accordion.Add(Form.Box(0.020f, i % 2 == 0 ? 0.20f : 0.17f, i % 2 == 0 ? 0.11f : 0.085f, 0.006f).Turn(0, 0, i * 4)
                .Move(i * 0.026f, 0.012f * (1 - MathF.Abs(i) / 3f), 0).Paint(i % 2 == 0 ? Hue.Cream : Hue.Crimson));
        return accordion.Move(-0.10f, 0.05f, 0.06f);
    }

    /// <summary>An iron pin of the Office, carried like a staff.</summary>
    private static Solid Pin() => new Solid()
        .Add(Form.Tower(4, Cut.At(-0.52f, 0, 0), Cut.At(-0.40f, 0.028f, 0.028f), Cut.At(0.50f, 0.036f, 0.036f)).Turn(0, 45, 0).Paint(Iron))
        .Add(Form.Box(0.13f, 0.07f, 0.13f, 0.008f).Move(0, 0.53f, 0).Paint(Iron.Lighter(0.15f)))
        .Add(Form.Box(0.060f, 0.05f, 0.060f, 0.004f).Move(0, 0.30f, 0).Paint(Hue.Cream))
        .Add(Form.Box(0.061f, 0.05f, 0.061f, 0.004f).Move(0, 0.25f, 0).Paint(Hue.Night));

    private static Solid Spikes(float at)
    {
        Solid spikes = new();
        for (int i = 0; i < 8; i++)
            spikes.Add(Form.Tower(4, Cut.At(0, 0.016f, 0.016f), Cut.At(0.045f, 0, 0)).Turn(90, 0, 0).Move(0, 0, 0.068f)
                .Turn(i % 2 * 50 - 25, i * 45, 0).Move(0, at, 0).Paint(Hue.Steel));
        return spikes;
    }

    /// <summary>Three iron legs under a ring, for pots and for points.</summary>
    private static Solid Trivet()
    {
        Solid stand = new Solid().Add(Rim(0.058f, 0.012f).Turn(90, 0, 0).Move(0, 0.50f, 0).Paint(Iron));
        for (int i = 0; i < 3; i++)
            stand.Add(Bent(0.012f, new(0, 0.42f, 0), new(0, 0.47f, 0.05f), new(0, 0.52f, 0.060f), new(0, 0.63f, 0.024f)).Turn(0, i * 120, 0)
                .Paint(Iron));
        return stand;
    }

    private static Solid Leaves()
    {
        Solid leaves = new();
        for (int i = 0; i < 7; i++)
            leaves.Add(Form.Slab(new Vector2(0, 0.04f), 0.014f, 0.004f, new(0, 0), new(0.024f, 0.03f), new(0, 0.095f), new(-0.024f, 0.03f))
                .Turn(48, i * 137, 0).Move(0, 0.24f + i * 0.028f, 0).Paint(i % 2 == 0 ? Hue.Moss : Hue.Moss.Lighter(0.25f)));
        return leaves;
    }

    private Solid Drum()
    {
        Solid drum = new Solid()
            .Add(Form.Loft(14, Vector3.UnitX, new Cut(new(0, 0, -0.11f), 0.20f, 0.20f), new Cut(new(0, 0, 0), 0.215f, 0.215f),
                new Cut(new(0, 0, 0.11f), 0.20f, 0.20f)).Paint(accent))
            .Add(Form.Loft(14, Vector3.UnitX, new Cut(new(0, 0, 0.10f), 0.19f, 0.19f), new Cut(new(0, 0, 0.118f), 0.185f, 0.185f))
                .Paint(Hue.Cream)).Add(Rim(0.20f, 0.014f).Move(0, 0, 0.10f).Paint(Hue.Wood))
            .Add(Rim(0.20f, 0.014f).Move(0, 0, -0.10f).Paint(Hue.Wood));
        return drum.Move(-0.08f, 0.02f, 0.14f);
    }
}
