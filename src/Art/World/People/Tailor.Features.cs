using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>What grows on a head besides hair, and what is worn on a nose.</summary>
public sealed partial class Tailor
{
    /// <summary>The long, reed-shaped ears of Fenfolk.</summary>
    /// <param name="droop">Degrees; floppy ears hang down.</param>
    public Tailor LongEars(float length = 0.27f, float droop = 8)
    {
        Solid ear = Form.Slab(new Vector2(length * 0.4f, 0), 0.034f, 0.008f,
            new(0, -0.026f), new(length * 0.35f, -0.042f), new(length * 0.75f, -0.026f), new(length, 0.008f),
            new(length * 0.70f, 0.026f), new(length * 0.30f, 0.036f), new(0, 0.026f))
                .PaintFaces(p => p.X > length * 0.72f ? skin.Darker(0.12f) : skin);
        return Pair(ear.Turn(0, 28, -droop).Move(Skull.At(84, -8, -0.04f)).Tie(Bone.Head));
    }

    /// <summary>Ears for people without hair; elsewhere hair covers them.</summary>
    public Tailor Ears() => Pair(Form.Ball(0.020f, 0.042f, 0.030f, 5, 8).Turn(0, 24, -8).Move(Skull.At(88, -12, 0.05f))
        .Paint(skin.Darker(0.05f)).Tie(Bone.Head));

    public Tailor ButtonHorns(Paint paint) =>
        Pair(Form.Tower(7, Cut.At(-0.02f, 0.034f, 0.034f), Cut.At(0.03f, 0.028f, 0.028f), Cut.At(0.075f, 0.012f, 0.012f),
            Cut.At(0.088f, 0, 0))
            .Turn(0, 0, -24).Move(Skull.At(32, 54, 0.14f)).Paint(paint).Tie(Bone.Head));

    public Tailor UprightHorns(Paint paint) =>
        Pair(Curved(0.040f, Skull.At(40, 50, 0.06f), Skull.At(44, 52, 0.38f), Skull.At(36, 62, 0.74f)).Paint(Banded(paint)).Tie(Bone.Head));

    /// <summary>Horns that lie back over the head.</summary>
    public Tailor SweptHorns(Paint paint) =>
        Pair(Curved(0.044f, Skull.At(40, 50, 0.06f), Skull.At(62, 58, 0.38f), Skull.At(108, 54, 0.58f), Skull.At(132, 48, 0.92f))
            .Paint(Banded(paint)).Tie(Bone.Head));

    /// <summary>Thick horns that curl around the ears.</summary>
    public Tailor RamHorns(Paint paint) => Pair(RamHorn(1).Paint(Banded(paint)).Tie(Bone.Head));

    /// <summary>One curled horn, and what is left of the other. They stand out, or a mane would hide them.</summary>
    public Tailor BrokenHorns(Paint paint) => Add(RamHorn(1).Move(0.075f, 0.06f, 0.05f).Paint(Banded(paint)).Tie(Bone.Head))
        .Add(RamHorn(0.34f).Move(0.075f, 0.06f, 0.05f).Mirror().Paint(Banded(paint)).Tie(Bone.Head));

    /// <param name="part">How much of the horn is there.</param>
    private static Solid RamHorn(float part)
    {
        const int Steps = 13;
        int count = (int)(Steps * part) + 1;
        Cut[] cuts = new Cut[count];
        for (int i = 0; i < count; i++)
        {
            float t = (float)i / Steps, angle = Angles.Radians(62 - 360 * t), radius = 0.115f - 0.040f * t;
            Vector3 place = new(0.222f + 0.070f * t, 0.925f + radius * MathF.Sin(angle), -0.010f - radius * MathF.Cos(angle));
            float thick = Curve.Mix(0.052f, 0.012f, t);
            cuts[i] = new Cut(place, thick, thick);
        }
        return Form.Loft(7, Vector3.UnitX, cuts);
    }

    private static Solid Curved(float thick, params Vector3[] path)
    {
        const int Steps = 6;
        Cut[] cuts = new Cut[Steps + 1];
        for (int i = 0; i <= Steps; i++)
        {
            float t = (float)i / Steps, radius = thick * (1 - 0.9f * t * t);
            cuts[i] = new Cut(Curve.Along(path, t), i == Steps ? 0 : radius, i == Steps ? 0 : radius);
        }
        return Form.Loft(7, Vector3.UnitZ, cuts).Smooth(Form.RoundCrease);
    }

    /// <summary>Rings as on horns.</summary>
    private static Func<Vector3, Paint> Banded(Paint paint) => p => paint.Darker(0.16f * (1 + MathF.Sin((p.Y + p.Z) * 150)));

    /// <summary>Two tips from under the nose.</summary>
    /// <param name="droop">How far they hang; below 0 they point up.</param>
    public Tailor Moustache(Color color, float droop = 0.03f, float length = 0.095f)
    {
        Vector3 root = new(0.004f, 0.752f, 0.196f), tip = new(length, 0.748f - droop, 0.176f - length * 0.22f);
        Solid half = new Hair(color).Lock(0.028f, 0.020f, Bone.Head, root, Vector3.Lerp(root, tip, 0.5f) + new Vector3(0, 0.008f, 0.012f),
            tip).Finish();
        return Pair(half);
    }

    /// <summary>Locks from the cheeks and the chin; the mouth stays free.</summary>
    /// <param name="length">How far the middle hangs below the chin.</param>
    public Tailor Beard(Color color, float length = 0.06f)
    {
        Hair beard = new(color);
        ReadOnlySpan<(float Around, float Up)> cheeks = [(78, -12), (60, -30), (40, -42)];
        foreach ((float around, float up) in cheeks)
        {
            float drop = length * (1 - around / 90);
            Vector3 low = Skull.At(around * 0.86f, -62, 0.08f) - new Vector3(0, drop, -0.01f);
            beard.Locks(0.044f, 0.026f, Bone.Head, Skull.At(around, up, 0.02f), Skull.At(around * 0.94f, Curve.Mix(up, -62, 0.5f), 0.09f),
                low);
        }
        beard.Locks(0.046f, 0.034f, Bone.Head, Skull.At(20, -42, 0.02f), Skull.At(14, -56, 0.13f),
            new Vector3(0.024f, 0.668f - length, 0.112f + length * 0.1f));
        beard.Lock(0.046f, 0.036f, Bone.Head, new(0, 0.706f, 0.176f), new(0, 0.676f, 0.168f),
            new(0, 0.650f - length, 0.120f + length * 0.1f));
        return Add(beard.Finish());
    }

    /// <summary>Glasses before both eyes.</summary>
    public Tailor Spectacles(Paint frame, bool square)
    {
        const float EyeX = 0.088f, EyeY = 0.829f, High = 0.062f, Wide = 0.056f, Thick = 0.007f;
        Solid half = new();
        int corners = square ? 4 : 12;
        Cut[] rim = new Cut[corners + 1];
        for (int i = 0; i <= corners; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * (i + (square ? 0.5f : 0)) / corners);
            float grow = square ? 1.35f : 1;
            rim[i] = new Cut(new Vector3(EyeX + sin * Wide * grow, EyeY + cos * High * grow,
                0.212f - 0.16f * (sin * Wide * grow + EyeX - 0.05f)), Thick, Thick);
        }
        half.Add(Form.Tube(4, Vector3.UnitZ, rim))
            .Add(Form.Loft(4, Vector3.UnitZ, Cut.Round(0, EyeY + 0.01f, 0.214f, Thick),
                Cut.Round(EyeX - Wide, EyeY + 0.01f, 0.216f, Thick)))
            .Add(Form.Loft(4, Vector3.UnitY, Cut.Round(EyeX + Wide, EyeY + 0.01f, 0.190f, Thick),
                Cut.Round(0.214f, EyeY + 0.02f, 0.05f, Thick)));
        // What glows has no shadow. That of the thin frame would look like scratches on the cheeks.
        return Pair(half.Paint(frame with { Glow = 0.04f }).Outline(0.5f).Tie(Bone.Head));
    }
}
