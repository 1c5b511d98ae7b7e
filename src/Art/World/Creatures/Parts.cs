using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Creatures;

/// <summary>Parts that several creatures share.</summary>
internal static class Parts
{
    public static readonly Paint Brass = new(Color.Hex("E9AE4A"), Gloss: 0.9f);

    public static readonly Paint Warm = new(Color.Hex("FFB545"), Glow: 1);

    /// <summary>A pointed tuft of hair, grass or leaves.</summary>
    public static Solid Tuft(Vector3 root, Vector3 tip, float width)
    {
        Vector3 side = Vector3.Cross(Vector3.UnitY, tip - root);
        return Form.Loft(6, side.LengthSquared() > 1e-5f ? side : Vector3.UnitX, new Cut(root, width * 0.6f, width * 0.5f),
            new Cut(Vector3.Lerp(root, tip, 0.4f), width, width * 0.6f), new Cut(tip, 0, 0));
    }

    /// <summary>A right leg with a paw or hoof.</summary>
    /// <param name="upper">The first of its three joints.</param>
    public static Solid Leg(Anatomy bones, Bone upper, float thick, float thin, Paint coat, Paint sock, Paint? hoof = null)
    {
        Bone lower = upper + 1, end = upper + 2;
        Vector3 top = bones[upper], knee = bones[lower], paw = bones[end];
        return new Solid()
            .Add(Form.Limb(7, new Cut(top, thick, thick * 1.1f), new Cut(Vector3.Lerp(top, knee, 0.6f), thick * 0.8f, thick * 0.85f),
                new Cut(knee, thin * 1.1f, thin * 1.1f), new Cut(paw, thin, thin))
                .PaintFaces(p => p.Y < Curve.Mix(paw.Y, knee.Y, 0.45f) ? sock : coat))
            .Add(Form.Ball(thin * 1.25f, paw.Y * 0.72f, thin * 1.5f, 5, 8).Move(paw with { Y = paw.Y * 0.68f, Z = paw.Z + thin * 0.4f })
                .Paint(hoof ?? sock.Darker(0.3f)))
            .Tie(Ties.Along(bones, 0.03f, upper, lower, end));
    }

    /// <summary>A round tube along a path.</summary>
    public static Solid Pipe(int sides, int steps, Func<float, float> radius, params Vector3[] path)
    {
        Cut[] cuts = new Cut[steps + 1];
        for (int i = 0; i <= steps; i++)
        {
            float t = (float)i / steps;
            cuts[i] = new Cut(Curve.Along(path, t), radius(t), radius(t));
        }
        Vector3 along = Vector3.Abs(Vector3.Normalize(path[^1] - path[0]));
        return Form.Loft(sides, along.X > 0.8f ? Vector3.UnitZ : Vector3.UnitX, cuts).Smooth(Form.RoundCrease);
    }

    /// <summary>A lantern without its legs: brass, lit glass, and two shy eyes before the flame.</summary>
    public static Solid Lantern(Paint metal, Color light, float size)
    {
        Solid lantern = new Solid()
            .Add(Form.Tower(8, Cut.At(0, 0.06f, 0.06f), Cut.At(0.03f, 0.125f, 0.125f), Cut.At(0.06f, 0.115f, 0.115f)).Paint(metal))
            .Add(Form.Tower(8, Cut.At(0.055f, 0.098f, 0.098f), Cut.At(0.15f, 0.122f, 0.122f), Cut.At(0.26f, 0.112f, 0.112f))
                .Paint(p => new Paint(light.Lighter(0.55f - 1.2f * MathF.Abs(p.Y - 0.13f)), Glow: 0.9f)).Outline(0.6f))
            .Add(Form.Tower(8, Cut.At(0.25f, 0.10f, 0.10f), Cut.At(0.262f, 0.150f, 0.150f), Cut.At(0.335f, 0.080f, 0.080f),
                Cut.At(0.36f, 0.036f, 0.036f), Cut.At(0.385f, 0.040f, 0.040f), Cut.At(0.40f, 0, 0)).Paint(metal));
        for (int i = 0; i < 4; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.PI * (0.25f + 0.5f * i));
            lantern.Add(Form.Loft(4, Vector3.UnitX, Cut.Round(sin * 0.110f, 0.05f, cos * 0.110f, 0.009f),
                Cut.Round(sin * 0.134f, 0.15f, cos * 0.134f, 0.009f), Cut.Round(sin * 0.122f, 0.26f, cos * 0.122f, 0.009f)).Paint(metal));
        }
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            lantern.Add(Form.Ball(0.020f, 0.032f, 0.010f, 5, 8).Turn(0, side * 18, 0).Move(side * 0.040f, 0.165f, 0.117f).Paint(Hue.Ink)
                .Outline(0));
            lantern.Add(Form.Ball(0.007f, 0.009f, 0.005f, 4, 6).Move(side * 0.040f + 0.007f, 0.178f, 0.127f)
                .Paint(new Paint(Hue.Cream, Glow: 1)).Outline(0));
        }
        return lantern.Scale(size);
    }

    /// <summary>Three thin legs with ball feet, for the tripod's joints.</summary>
    public static Solid ThreeLegs(Anatomy bones, Paint metal, float thin, float reach)
    {
        Solid legs = new();
        ReadOnlySpan<(Bone Bone, float Around)> all = [(Bone.ThighR, 52), (Bone.ThighL, -52), (Bone.Tail, 180)];
        foreach ((Bone bone, float around) in all)
        {
            (float sin, float cos) = MathF.SinCos(Angles.Radians(around));
            Vector3 top = bones[bone], foot = new(sin * reach, thin * 1.6f, cos * reach), knee = Vector3.Lerp(top, foot, 0.45f)
                + new Vector3(sin, 0.6f, cos) * (reach * 0.18f);
            legs.Add(new Solid()
                .Add(Form.Limb(6, new Cut(top, thin, thin), new Cut(knee, thin, thin), new Cut(foot, thin * 0.9f, thin * 0.9f))
                    .Paint(metal))
                .Add(Form.Ball(thin * 1.9f, thin * 1.5f, thin * 1.9f, 5, 7).Move(foot).Paint(metal.Darker(0.15f)))
                .Add(Form.Ball(thin * 1.5f, 5, 7).Move(knee).Paint(metal)).Tie(bone));
        }
        return legs;
    }

    /// <summary>A wheel on the right side, its axle along x.</summary>
    public static Solid Wheel(float radius, float thick, Paint rim, Paint spokes)
    {
        const int Sides = 14;
        Cut[] ring = new Cut[Sides + 1];
        for (int i = 0; i <= Sides; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / Sides);
            ring[i] = new Cut(new Vector3(0, cos, sin) * (radius - thick / 2), thick * 0.8f, thick / 2);
        }
        Solid wheel = new Solid().Add(Form.Tube(5, Vector3.UnitX, ring).Paint(rim))
            .Add(Form.Tower(8, Cut.At(-thick, thick, thick), Cut.At(thick, thick, thick)).Turn(0, 0, 90).Paint(rim.Darker(0.2f)));
        for (int i = 0; i < 4; i++)
            wheel.Add(Form.Box(thick * 0.6f, radius * 1.9f, thick * 0.7f, thick * 0.1f).Turn(45 * i, 0, 0).Paint(spokes));
        return wheel;
    }

    /// <summary>Moves every point a little, always in the same way: for clay, stone and hedges.</summary>
    public static Solid Rough(this Solid solid, float amount, int seed) =>
        solid.Bend(p => p + new Vector3(Chance(p.X, p.Y, seed), Chance(p.Y, p.Z, seed), Chance(p.Z, p.X, seed)) * amount);

    private static float Chance(float a, float b, int seed) => Noise.Chance((int)(a * 99), (int)(b * 99), seed) - 0.5f;
}
