using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>What hangs from belts and hands, and what one person alone has.</summary>
public sealed partial class Tailor
{
    /// <summary>A pouch at the belt.</summary>
    /// <param name="around">Degrees: 0 is the front, 90 the right side.</param>
    public Tailor Pouch(Paint paint, float around, float size = 1) => AtBelt(around, new Solid()
        .Add(Form.Ball(0.034f * size, 0.036f * size, 0.022f * size, 5, 8).Move(0, -0.018f * size, 0).Paint(paint))
        .Add(Form.Box(0.062f * size, 0.022f * size, 0.034f * size, 0.006f).Move(0, 0.008f * size, 0.002f).Paint(paint.Darker(0.25f))));

    /// <summary>A stoppered bottle at the belt.</summary>
    public Tailor Bottle(Color color, float around) => AtBelt(around, new Solid()
        .Add(Form.Tower(7, Cut.At(-0.075f, 0.020f, 0.020f), Cut.At(-0.068f, 0.026f, 0.026f), Cut.At(-0.026f, 0.026f, 0.026f),
            Cut.At(-0.012f, 0.011f, 0.011f), Cut.At(0.006f, 0.011f, 0.011f))
            .Paint(new Paint(color, Gloss: 1, Glow: 0.35f)))
        .Add(Form.Tower(5, Cut.At(0.002f, 0.013f, 0.013f), Cut.At(0.016f, 0.011f, 0.011f)).Paint(Hue.Wood)));

    /// <summary>Something that hangs at the belt; its front looks outward.</summary>
    public Tailor AtBelt(float around, Solid thing)
    {
        Cut girth = body.Girth(0.42f, 0.030f);
        (float sin, float cos) = MathF.SinCos(Angles.Radians(around));
        return Add(thing.Turn(0, around, 0).Move(sin * girth.Wide, 0.418f, cos * girth.Deep + girth.Middle.Z).Outline(0.7f).Tie(Bone.Hips));
    }

    /// <summary>Something on a string round the neck.</summary>
    public Tailor Pendant(Solid thing)
    {
        float z = Ahead(0.530f, 0.024f, 0);
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
            clothes.Add(Form.Loft(4, Vector3.UnitX, Cut.Round(side * 0.050f, 0.622f, 0.020f, 0.005f),
                Cut.Round(side * 0.030f, 0.580f, Ahead(0.580f, 0.014f, 0.03f), 0.005f), Cut.Round(0, 0.545f, z, 0.005f))
                .Paint(Hue.DarkLeather).Outline(0.3f).Tie(Bone.Chest));
        return Add(thing.Move(0, 0.530f, z).Outline(0.7f).Tie(Bone.Chest));
    }

    /// <summary>A door latch, as a charm.</summary>
    public static Solid Latch() => new Solid()
        .Add(Form.Box(0.040f, 0.066f, 0.014f, 0.005f).Move(0, -0.030f, 0).Paint(Hue.DarkSteel))
        .Add(Form.Box(0.074f, 0.016f, 0.018f, 0.005f).Turn(0, 0, -14).Move(0.010f, -0.024f, 0.012f).Paint(Brass))
        .Add(Form.Ball(0.012f, 4, 6).Move(0.042f, -0.034f, 0.018f).Paint(Brass));

    public static Solid Doorknob() => new Solid().Add(Form.Ball(0.026f, 0.026f, 0.020f, 5, 8).Paint(Brass))
        .Add(Form.Ball(0.014f, 4, 6).Move(0, 0, -0.014f).Paint(Hue.DarkSteel));

    public static Solid Bell(float size = 1) => new Solid()
        .Add(Form.Tower(8, Cut.At(-0.036f * size, 0.026f * size, 0.026f * size), Cut.At(-0.026f * size, 0.020f * size, 0.020f * size),
            Cut.At(0, 0.012f * size, 0.012f * size), Cut.At(0.006f * size, 0, 0)).Paint(Brass))
        .Add(Form.Ball(0.007f * size, 3, 5).Move(0, -0.040f * size, 0).Paint(Hue.DarkSteel));

    /// <summary>Bells all along a hem.</summary>
    public Tailor HemBells(float hem, float reach)
    {
        const int Count = 9;
        for (int i = 0; i < Count; i++)
        {
            (float sin, float cos) = MathF.SinCos(Angles.Radians(32 + 296f * i / (Count - 1)));
            clothes.Add(Bell(0.9f).Move(sin * reach, hem, cos * reach).Outline(0.6f).Tie(SkirtSkin(hem)));
        }
        return this;
    }

    /// <summary>Something that swings below the right hand, whatever weapon it holds.</summary>
    /// <param name="along">Where on the weapon it hangs, from the grip towards its tip.</param>
    public Tailor OnWeapon(float along, Solid thing) => Add(thing.Turn(90, 0, 0).Move(body.Anatomy[Bone.GripR] + new Vector3(0, 0, along))
        .Tie(Bone.GripR));

    /// <summary>A kettle, as a charm.</summary>
    public static Solid Kettle()
    {
        Paint copper = new(Color.Hex("C9744A"), Gloss: 0.9f);
        return new Solid()
            .Add(Form.Tower(9, Cut.At(-0.16f, 0.046f, 0.046f), Cut.At(-0.145f, 0.062f, 0.062f), Cut.At(-0.095f, 0.058f, 0.058f),
                Cut.At(-0.070f, 0.030f, 0.030f), Cut.At(-0.056f, 0.012f, 0.012f)).Paint(copper))
            .Add(Form.Ball(0.012f, 4, 6).Move(0, -0.050f, 0).Paint(Hue.DarkLeather))
            .Add(Form.Loft(6, Vector3.UnitX, Cut.Round(0, -0.130f, 0.050f, 0.016f), Cut.Round(0, -0.100f, 0.090f, 0.011f),
                Cut.Round(0, -0.080f, 0.100f, 0.008f)).Paint(copper))
            .Add(Form.Loft(5, Vector3.UnitX, Cut.Round(0, -0.09f, -0.055f, 0.006f), Cut.Round(0, -0.02f, -0.035f, 0.006f),
                Cut.Round(0, 0, 0, 0.006f), Cut.Round(0, -0.02f, 0.035f, 0.006f), Cut.Round(0, -0.09f, 0.055f, 0.006f))
                .Paint(Hue.DarkSteel))
            .Move(0, 0, 0.045f);
    }

    /// <summary>A sticking plaster.</summary>
    public Tailor Plaster(Vector3 place, float turn, Bone bone) => Add(new Solid()
        .Add(Form.Box(0.052f, 0.018f, 0.008f, 0.004f).Paint(Color.Hex("F6D9B4")))
        .Add(Form.Box(0.018f, 0.017f, 0.010f, 0.003f).Paint(Hue.Cream)).Outline(0.4f).Turn(0, 0, turn).Move(place).Tie(bone));

    /// <summary>Straws that stick out of hair.</summary>
    public Tailor Straw(Vector3 root, float reach)
    {
        Paint straw = Color.Hex("F0D072");
        for (int i = 0; i < 6; i++)
        {
            Vector3 way = Vector3.Transform(new Vector3(0, reach, 0), Angles.FromDegrees(i * 60, 0, 30 + 24 * Noise.Chance(i, 5)));
            way.X = MathF.Abs(way.X) + reach * 0.3f;
            clothes.AddPair(Form.Loft(4, Vector3.UnitZ, new Cut(root, 0.010f, 0.006f), new Cut(root + way, 0.004f, 0.003f)).Paint(straw)
                .Outline(0.4f).Tie(Bone.HairR));
        }
        return this;
    }

    /// <summary>A cloud that follows a person.</summary>
    public Tailor Cloud(Vector3 place, float size, Func<Vector3, Paint> paint, Bone bone)
    {
        Solid cloud = new();
        foreach ((float x, float y, float z, float radius) in (ReadOnlySpan<(float, float, float, float)>)
            [(0, 0, 0, 0.075f), (0.075f, -0.012f, 0.01f, 0.055f), (-0.075f, -0.010f, 0, 0.058f), (0.035f, 0.035f, -0.01f, 0.050f),
                (-0.035f, 0.030f, 0.015f, 0.048f), (0.125f, -0.022f, 0, 0.034f), (-0.125f, -0.020f, 0.005f, 0.036f)])
        {
            cloud.Add(Form.Ball(radius, 6, 9).Move(x, y, z).Smooth(Form.RoundCrease));
        }
        return Add(cloud.Scale(size).Paint(paint).Move(place).Tie(bone));
    }

    /// <summary>A quill behind each ear.</summary>
    public Tailor Quills(Paint feather, Paint tip) => Pair(Feather(0.24f, feather).PaintFaces(p => p.Y > 0.17f ? tip : feather)
        .Turn(-64, 0, 0).Turn(0, 0, -8).Move(Skull.At(82, 14, 0.20f)).Tie(Bone.Head));

    /// <summary>A wide cloth round the waist whose end hangs down at the left.</summary>
    public Tailor Sash(Paint paint) =>
        Add(Form.Loft(5, Vector3.UnitZ, new Cut(new(-0.095f, 0.420f, 0.040f), 0.040f, 0.012f),
            new Cut(new(-0.128f, 0.340f, 0.052f), 0.046f, 0.010f), new Cut(new(-0.150f, 0.225f, 0.056f), 0.052f, 0.009f))
            .PaintFaces(p => p.Y < 0.265f ? Hue.Gold : paint).Tie(SkirtSkin(0.2f)));
}
