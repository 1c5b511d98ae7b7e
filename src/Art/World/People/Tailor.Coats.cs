using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>Coats, and what is sewn on them.</summary>
public sealed partial class Tailor
{
    private static readonly Paint Brass = new(Color.Hex("E9AE4A"), Gloss: 0.9f);

    /// <summary>The coat of the lamp companies: teal, brass buttons, patched elbows and the badge.</summary>
    /// <param name="loose">How much too large it is.</param>
    public Tailor LampCoat(float hem = 0.20f, float loose = 0.010f) => LampCoat(Hue.Teal, Brass, hem, loose);

    public Tailor LampCoat(Paint cloth, Paint trim, float hem, float loose)
    {
        Sleeve(cloth, 1.92f, 0.009f, loose).Pair(body.Arm(Hue.Cream, 1.78f, 1.96f, 0.014f + loose));
        Pair(body.Arm(Hue.Wood, 0.86f, 1.14f, 0.011f + loose * 0.5f));
        return Layer(cloth, 0.430f, 0.606f, 0.014f + loose * 0.4f).Coat(cloth, trim, hem, 0.045f + loose)
            .Collar(cloth.Darker(0.2f), 0.025f, 0.040f)
            .Buttons(Brass, 3, 0.450f, 0.560f, 0.016f + loose * 0.4f).LampBadge(0.016f + loose * 0.4f);
    }

    /// <summary>The white coat of the Plumb Office, with lines drawn along a ruler.</summary>
    public Tailor OfficeCoat(float hem = 0.16f, float flare = 0.040f)
    {
        Paint cloth = Hue.Cream.Lighter(0.3f), line = Hue.Night;
        Sleeve(cloth, 1.92f, 0.010f, 0.006f).Pair(body.Arm(line, 1.22f, 1.28f, 0.018f));
        return Layer(cloth, 0.430f, 0.606f, 0.014f).Layer(line, 0.488f, 0.500f, 0.022f).Layer(line, 0.548f, 0.560f, 0.022f)
            .Coat(cloth, line, hem, flare);
    }

    /// <summary>A row of buttons down the front.</summary>
    public Tailor Buttons(Paint paint, int count, float low, float high, float off = 0.014f, float aside = 0)
    {
        for (int i = 0; i < count; i++)
        {
            float y = count == 1 ? low : Curve.Mix(low, high, i / (count - 1f));
            clothes.Add(Form.Ball(0.011f, 4, 6).Move(aside, y, Ahead(y, off, aside)).Paint(paint).Outline(0.5f).Tie(body.TrunkSkin));
        }
        return this;
    }

    /// <summary>A little brass lamp, worn over the heart.</summary>
    private Tailor LampBadge(float off)
    {
        float z = Ahead(0.555f, off, -0.045f);
        return Add(new Solid().Add(Form.Box(0.030f, 0.034f, 0.012f, 0.005f).Paint(Brass))
            .Add(Form.Ball(0.010f, 4, 6).Move(0, -0.002f, 0.006f).Paint(Hue.Flame))
            .Move(-0.045f, 0.555f, z).Outline(0.5f).Tie(Bone.Chest));
    }

    /// <summary>A bead of lit glass in the colour of an element, at the throat.</summary>
    public Tailor Bead(Paint paint) => Add(Form.Ball(0.020f, 5, 7).Move(0, 0.606f, Ahead(0.600f, 0.030f, 0)).Paint(paint).Outline(0.7f)
        .Tie(Bone.Chest));

    /// <summary>Patches of other cloth, scattered over the front and the skirts.</summary>
    public Tailor Patches(params ReadOnlySpan<Color> colors)
    {
        for (int i = 0; i < colors.Length; i++)
        {
            float y = 0.20f + 0.36f * Noise.Chance(i, 91), aside = 0.07f * (i % 2 == 0 ? 1 : -1) * (0.6f + 0.5f * Noise.Chance(i, 92));
            float off = y > 0.42f ? 0.016f : 0.030f + 0.05f * (0.42f - y);
            clothes.Add(Form.Box(0.046f, 0.042f, 0.010f, 0.004f).Turn(0, aside * 500, 18 * (Noise.Chance(i, 93) - 0.5f))
                .Move(aside, y, Ahead(MathF.Max(y, 0.36f), off, aside)).Paint(colors[i])
                .Outline(0.3f).Tie(y > 0.42f ? body.TrunkSkin : SkirtSkin(0.1f)));
        }
        return this;
    }

    /// <summary>A waistcoat: open at the throat, buttoned below.</summary>
    public Tailor Waistcoat(Paint paint, Paint buttons)
    {
        Layer(paint, 0.405f, 0.575f, 0.013f);
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            clothes.Add(Form.Loft(4, Vector3.UnitX, new Cut(new(side * 0.052f, 0.612f, 0.030f), 0.026f, 0.010f),
                new Cut(new(side * 0.048f, 0.590f, Ahead(0.590f, 0.006f, 0.048f)), 0.026f, 0.010f),
                new Cut(new(side * 0.022f, 0.545f, Ahead(0.545f, 0.010f, 0.022f)), 0.014f, 0.008f)).Paint(paint.Darker(0.12f))
                .Tie(Bone.Chest));
        }
        return Buttons(buttons, 3, 0.430f, 0.525f, 0.014f);
    }

    /// <summary>Two straps over the shoulders.</summary>
    public Tailor Braces(Paint paint)
    {
        Vector3[] path = [new(0.042f, 0.420f, Ahead(0.420f, 0.012f, 0.042f)), new(0.046f, 0.520f, Ahead(0.520f, 0.012f, 0.046f)),
            new(0.058f, 0.608f, 0.032f),
            new(0.060f, 0.622f, -0.006f), new(0.052f, 0.590f, -0.070f), new(0.030f, 0.500f, -0.084f), new(0.020f, 0.420f, -0.072f)];
        Cut[] cuts = new Cut[10];
        for (int i = 0; i < cuts.Length; i++)
            cuts[i] = new Cut(Curve.Along(path, i / 9f), 0.014f, 0.006f);
        return Pair(Form.Loft(4, Vector3.UnitX, cuts).Paint(paint).Tie(body.TrunkSkin));
    }

    /// <summary>A bib and a long panel, tied at the back.</summary>
    public Tailor BibApron(Paint paint, Paint trim, float hem = 0.17f)
    {
        clothes.Add(Form.Sheet(4, 4, 0.012f, (u, v) =>
        {
            float x = (0.5f - u) * 0.13f, y = Curve.Mix(0.585f, 0.425f, v);
            return new Vector3(x, y, Ahead(y, 0.020f, x));
        }).Paint(paint).Tie(body.TrunkSkin));
        return Apron(paint, trim, hem, 0.17f);
    }

    /// <summary>Bands of another colour around coat and sleeves, as on a measuring pole.</summary>
    public Tailor Stripes(Paint paint)
    {
        foreach (float y in (ReadOnlySpan<float>)[0.455f, 0.535f])
            Layer(paint, y, y + 0.036f, 0.026f);
        foreach (float at in (ReadOnlySpan<float>)[0.35f, 0.95f, 1.55f])
            Pair(body.Arm(paint, at, at + 0.28f, 0.014f, 0.004f));
        return this;
    }

    /// <summary>A long coat in bands of two colours.</summary>
    public Tailor BandedCoat(Paint paint, Paint band, float hem, float flare) => Coat(p => (int)((p.Y - hem) * 18) % 2 == 0 ? band : paint,
        hem, flare);

    /// <summary>A scarf whose ends tell where the wind comes from.</summary>
    /// <param name="length">How far the ends reach down.</param>
    public Tailor LongScarf(Paint paint, float length = 0.42f)
    {
        clothes.Add(Form.Ring(10, Cut.At(0.590f, 0.060f, 0.056f), Cut.At(0.602f, 0.092f, 0.084f), Cut.At(0.632f, 0.098f, 0.090f),
            Cut.At(0.658f, 0.074f, 0.070f), Cut.At(0.662f, 0.04f, 0.04f)).Paint(paint).Tie(Bone.Chest));
        foreach (int end in (ReadOnlySpan<int>)[0, 1])
        {
            // Both ends fly to the being's left, one behind the other.
            float reach = length * (1 - 0.25f * end), drop = 0.10f * end;
            Vector3 tip = new(-0.10f - reach * 0.72f, 0.600f - reach * 0.55f - drop, -0.190f + 0.05f * end);
            clothes.Add(Form.Loft(6, Vector3.UnitY, new Cut(new(-0.010f, 0.632f, -0.080f), 0.024f, 0.011f),
                new Cut(new(-0.080f, 0.622f - drop * 0.3f, -0.150f), 0.036f, 0.011f),
                new Cut(new(-0.06f - reach * 0.34f, 0.612f - reach * 0.16f - drop * 0.7f, -0.185f), 0.042f, 0.010f),
                new Cut(tip + new Vector3(0.05f, 0.045f, 0), 0.046f, 0.009f), new Cut(tip, 0.044f, 0.008f))
                .PaintFaces(p => p.X < tip.X + 0.045f ? paint.Darker(0.3f) : paint.Darker(0.08f))
                .Tie(Ties.Along(body.Anatomy, 0.06f, Bone.Chest, Bone.Cape, Bone.CapeEnd)));
        }
        return this;
    }

    /// <summary>A wrap around the shoulders that ends in a point in front.</summary>
    public Tailor Shoulders(Paint paint, Paint trim)
    {
        float wide = body.Build.Shoulders;
        clothes.Add(Form.Ring(12, Cut.At(0.628f, 0.050f, 0.048f), Cut.At(0.618f, wide * 0.72f, 0.066f),
            Cut.At(0.585f, wide + 0.045f, 0.094f), Cut.At(0.545f, wide + 0.058f, 0.104f), Cut.At(0.556f, wide, 0.09f))
            .Bend(p => p.Y < 0.56f ? p with { Y = p.Y - 0.045f * Curve.Between(0.03f, 0.09f, p.Z) } : p)
            .PaintFaces(p => p.Y < 0.556f ? trim : paint)
            .Tie(p => Ties.Between(Bone.Chest, p.X > 0 ? Bone.UpperArmR : Bone.UpperArmL,
                0.4f * Curve.Between(0.08f, 0.16f, MathF.Abs(p.X)))));
        return this;
    }

    /// <summary>How far out the front of the trunk lies at a height, towards its sides less.</summary>
    private float Ahead(float y, float off, float aside)
    {
        Cut girth = body.Girth(y, off);
        float across = Math.Clamp(aside / girth.Wide, -0.95f, 0.95f);
        return girth.Middle.Z + girth.Deep * MathF.Sqrt(1 - across * across);
    }
}
