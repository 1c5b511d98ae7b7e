using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>What is carried on the back or over a shoulder.</summary>
public sealed partial class Tailor
{
    /// <summary>Something on the back; it was made around the origin and looks ahead.</summary>
    public Tailor OnBack(Solid thing, float up = 0, float away = 0.02f) =>
        Add(thing.Move(body.Anatomy[Bone.Back] + new Vector3(0, up, -away)).Tie(Bone.Back));

    /// <summary>A small barrel.</summary>
    public static Solid Barrel()
    {
        Solid barrel = new Solid()
            .Add(Form.Loft(9, Vector3.UnitX, new Cut(new(0, 0, -0.13f), 0.075f, 0.075f), new Cut(new(0, 0, -0.05f), 0.094f, 0.094f),
                new Cut(new(0, 0, 0.05f), 0.094f, 0.094f),
                new Cut(new(0, 0, 0.13f), 0.075f, 0.075f)).Paint(Hue.Wood));
        foreach (float z in (ReadOnlySpan<float>)[-0.085f, 0.085f])
            barrel.Add(Form.Loft(9, Vector3.UnitX, new Cut(new(0, 0, z - 0.012f), 0.092f, 0.092f),
                new Cut(new(0, 0, z + 0.012f), 0.092f, 0.092f)).Paint(Hue.DarkSteel));
        return barrel.Add(Form.Ball(0.016f, 4, 6).Move(0, 0.092f, 0).Paint(Hue.DarkLeather));
    }

    /// <summary>An archway of stone with a small lit lamp under it.</summary>
    public static Solid Archway()
    {
        Paint stone = Color.Hex("C4BCCB");
        Solid arch = new();
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            for (int i = 0; i < 3; i++)
                arch.Add(Form.Box(0.072f, 0.082f, 0.072f, 0.010f).Move(side * 0.135f, -0.06f + i * 0.084f, 0)
                    .Paint(i % 2 == 0 ? stone : stone.Darker(0.12f)));
        }
        for (int i = 0; i < 5; i++)
            arch.Add(Form.Box(0.070f, 0.080f, 0.076f, 0.010f).Move(0.135f, 0, 0).Turn(0, 0, 22 + i * 34).Move(0, 0.155f, 0)
                .Paint(i == 2 ? Brass : i % 2 == 0 ? stone : stone.Darker(0.12f)));
        return arch.Add(Lantern(0.9f).Move(0, 0.155f, 0));
    }

    /// <summary>A lantern that hangs by its ring.</summary>
    public static Solid Lantern(float size = 1, float glow = 1) => new Solid()
        .Add(Form.Tower(6, Cut.At(-0.12f, 0.022f, 0.022f), Cut.At(-0.108f, 0.034f, 0.034f), Cut.At(-0.098f, 0.030f, 0.030f)).Paint(Brass))
        .Add(Form.Tower(6, Cut.At(-0.10f, 0.026f, 0.026f), Cut.At(-0.045f, 0.030f, 0.030f))
            .Paint(new Paint(Color.Hex("FFE09A").Mix(Hue.Slate, 1 - glow), Glow: glow)).Outline(0))
        .Add(Form.Tower(6, Cut.At(-0.048f, 0.028f, 0.028f), Cut.At(-0.042f, 0.040f, 0.040f), Cut.At(-0.018f, 0.012f, 0.012f),
            Cut.At(0, 0.008f, 0.008f), Cut.At(0.006f, 0, 0)).Paint(Brass))
        .Scale(size);

    /// <summary>A folding kite of cloth and cane with a painted sun, and its two struts.</summary>
    public Tailor KiteWings(Paint cloth, Paint edge, Func<Vector3, Paint>? pattern = null)
    {
        Vector3 root = body.Anatomy[Bone.WingR];
        Solid sail = Form.Slab(new Vector2(0.20f, 0.02f), 0.016f, 0.008f, new(0, -0.10f), new(0.16f, -0.17f), new(0.36f, -0.10f),
            new(0.50f, 0.06f), new(0.34f, 0.17f), new(0.12f, 0.16f), new(0, 0.10f));
        Solid wing = new Solid().Add(sail.PaintFaces(p => pattern?.Invoke(p) ?? (p.X > 0.33f ? edge : cloth)));
        foreach (Vector2 end in (ReadOnlySpan<Vector2>)[new(0.50f, 0.06f), new(0.35f, -0.10f), new(0.33f, 0.17f)])
            wing.Add(Form.Loft(5, Vector3.UnitZ, Cut.Round(0, 0, 0.012f, 0.011f), Cut.Round(end.X, end.Y, 0.010f, 0.007f)).Paint(Hue.Wood));
        return Pair(wing.Turn(0, 10, 6).Move(root + new Vector3(0, 0.02f, -0.02f))
            .Tie(p => Ties.Between(Bone.WingR, Bone.WingTipR, Curve.Between(root.X + 0.14f, root.X + 0.30f, p.X))));
    }

    /// <summary>Straps that hold wings.</summary>
    public Tailor Harness(Paint paint) => Braces(paint).Layer(paint, 0.470f, 0.492f, 0.016f).Buttons(Brass, 1, 0.481f, 0.481f, 0.018f);

    /// <summary>A bag that hangs across the body.</summary>
    public Tailor ShoulderBag(Paint paint, float size = 1)
    {
        clothes.Add(Form.Loft(4, Vector3.UnitX, Cut.Round(-0.070f, 0.612f, 0.030f, 0.010f),
            Cut.Round(-0.02f, 0.540f, Ahead(0.54f, 0.016f, 0.02f), 0.010f), Cut.Round(0.060f, 0.450f, Ahead(0.45f, 0.016f, 0.06f) - 0.01f,
                0.010f), Cut.Round(0.105f, 0.390f, 0.010f, 0.010f))
            .Paint(paint.Darker(0.2f)).Outline(0.5f).Tie(body.TrunkSkin));
        return Add(new Solid().Add(Form.Box(0.050f * size, 0.095f * size, 0.120f * size, 0.012f).Paint(paint))
            .Add(Form.Box(0.056f * size, 0.050f * size, 0.126f * size, 0.012f).Move(0, 0.026f * size, 0).Paint(paint.Darker(0.18f)))
            .Add(Form.Ball(0.011f, 4, 6).Move(0.029f * size, 0.002f, 0).Paint(Brass)).Move(0.132f, 0.360f, -0.005f).Tie(Bone.Hips));
    }

    /// <summary>Something that lies on the left shoulder.</summary>
    public Tailor OnShoulder(Solid thing) =>
        Add(thing.Turn(0, 14, 0).Move(body.Anatomy[Bone.UpperArmL] + new Vector3(-0.075f, 0.125f, -0.030f)).Tie(Bone.Chest));

    /// <summary>Reeds sewn to a short cape.</summary>
    public Tailor ReedCape(Color color)
    {
        const int Reeds = 15;
        float wide = body.Build.Shoulders;
        for (int i = 0; i < Reeds; i++)
        {
            (float sin, float cos) = MathF.SinCos(Angles.Radians(52 + 256f * i / (Reeds - 1)));
            Vector3 root = new(sin * wide * 0.55f, 0.622f, cos * 0.050f), knee = new(sin * (wide + 0.045f), 0.565f, cos * 0.105f),
                tip = new(sin * (wide + 0.075f), 0.39f + i % 3 * 0.022f, cos * 0.150f);
            Color tone = color.Darker(0.22f * (i % 2)).Lighter(0.12f * (i % 3));
            clothes.Add(Form.Loft(4, Vector3.Cross(Vector3.UnitY, knee - root), new Cut(root, 0.022f, 0.010f),
                new Cut(knee, 0.030f, 0.011f), new Cut(tip, 0.008f, 0.006f)).Paint(tone)
                .Tie(Ties.Along(body.Anatomy, 0.07f, Bone.Chest, Bone.Cape)));
        }
        return this;
    }
}
