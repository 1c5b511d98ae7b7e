using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>
/// Hair is a cap over the skull with thick pointed locks on it. Few big locks read better from afar than many
/// thin ones, and their tips make the silhouette.
/// </summary>
public sealed class Hair(Color colour)
{
    private const byte Silk = 255;

    /// <summary>Locks are round on top and sharp at their sides.</summary>
    private const float Softness = 78;

    private readonly Solid solid = new();

    public Solid Finish() => solid.Edit((ref MeshVertex v) => v.Finish = v.Finish with { Z = Silk });

    /// <summary>The part that lies close to the head, down to a hairline given in degrees for each direction.</summary>
    public Hair Cap(float lift, float front = 42, float side = 2, float back = -38)
    {
        solid.Add(Skull.Shell(lift, front, side, back).Paint(Shade).Tie(Bone.Head));
        return this;
    }

    /// <summary>A pointed lock along a path; it is widest a third of the way down.</summary>
    /// <param name="joint">What the loose end swings with.</param>
    public Hair Lock(float width, float thickness, Bone joint, params ReadOnlySpan<Vector3> path)
    {
        const int Steps = 5;
        Cut[] cuts = new Cut[Steps + 1];
        for (int i = 0; i <= Steps; i++)
        {
            float t = (float)i / Steps;
            float wide = t < 0.35f ? Curve.Mix(0.6f, 1, Curve.Smooth(t / 0.35f)) : 1 - MathF.Pow((t - 0.35f) / 0.65f, 1.9f);
            cuts[i] = new Cut(Curve.Along(path, t), wide * width, wide * thickness);
        }
        Vector3 middle = cuts[Steps / 2].Middle;
        Vector3 along = Vector3.Normalize(cuts[^1].Middle - cuts[0].Middle);
        Vector3 outward = middle - Skull.Middle with { Y = MathF.Min(middle.Y, Skull.Middle.Y) };
        Vector3 root = cuts[0].Middle;
        float length = Vector3.Distance(root, cuts[^1].Middle);
        solid.Add(Form.Loft(6, Vector3.Cross(outward, along), cuts).Paint(Shade)
            .Tie(p => Ties.Between(Bone.Head, joint, Curve.Between(0.15f, 0.75f, Vector3.Distance(p, root) / length))).Smooth(Softness));
        return this;
    }

    /// <summary>A stiff cone that stands off the head.</summary>
    public Hair Spike(float width, Vector3 root, Vector3 bend, Vector3 tip)
    {
        const int Steps = 4;
        Vector3[] path = [root, bend, tip];
        Cut[] cuts = new Cut[Steps + 1];
        for (int i = 0; i <= Steps; i++)
        {
            float t = (float)i / Steps, radius = width * (1 - MathF.Pow(t, 1.5f));
            cuts[i] = new Cut(Curve.Along(path, t), radius, radius * 0.8f);
        }
        Vector3 side = Vector3.Cross(Vector3.UnitY, tip - root);
        solid.Add(Form.Loft(7, side, cuts).Paint(Shade).Tie(Bone.Head));
        return this;
    }

    /// <summary>A lock that ends as if cut along a ruler.</summary>
    public Hair Block(float width, params ReadOnlySpan<Vector3> path)
    {
        const int Steps = 4;
        Cut[] cuts = new Cut[Steps + 1];
        for (int i = 0; i <= Steps; i++)
            cuts[i] = new Cut(Curve.Along(path, (float)i / Steps), width * (i == 0 ? 0.7f : 1), 0.028f);
        Vector3 along = Vector3.Normalize(cuts[^1].Middle - cuts[0].Middle), outward = cuts[Steps / 2].Middle - Skull.Middle;
        solid.Add(Form.Loft(4, Vector3.Cross(outward, along), cuts).Paint(Shade).Tie(Bone.Head));
        return this;
    }

    /// <summary>A round bun or curl.</summary>
    public Hair Knot(Vector3 middle, float radius, Bone joint = Bone.Head)
    {
        solid.Add(Form.Ball(radius, 5, 7).Move(middle).Paint(Shade).Tie(joint).Smooth(Softness));
        return this;
    }

    /// <summary>One turn of a braid.</summary>
    public Hair Strand(Vector3 middle, float size, float lean, Bone joint = Bone.Chest)
    {
        solid.Add(Form.Ball(size, size * 0.62f, size * 0.85f, 4, 6).Turn(0, 0, lean).Move(middle).Paint(Shade).Tie(joint).Smooth(Softness));
        return this;
    }

    /// <summary>A ribbon or band around hair, in another colour.</summary>
    public Hair Band(Vector3 middle, Vector3 along, float radius, Paint paint, Bone joint = Bone.Head)
    {
        along = Vector3.Normalize(along) * 0.014f;
        Vector3 side = Vector3.Cross(along, MathF.Abs(along.Y) > 0.01f ? Vector3.UnitZ : Vector3.UnitY);
        solid.Add(Form.Loft(8, side, new Cut(middle - along, radius * 0.9f, radius * 0.9f), new Cut(middle, radius, radius),
            new Cut(middle + along, radius * 0.9f, radius * 0.9f))
            .Paint(paint).Tie(joint));
        return this;
    }

    /// <summary>A lock and its mirror image.</summary>
    public Hair Locks(float width, float thickness, Bone joint, params ReadOnlySpan<Vector3> path)
    {
        Vector3[] mirrored = new Vector3[path.Length];
        for (int i = 0; i < path.Length; i++)
            mirrored[i] = path[i] with { X = -path[i].X };
        return Lock(width, thickness, joint, path).Lock(width, thickness, Bones.Mirror(joint), mirrored);
    }

    /// <summary>Darker in the depth near the head, lighter at the tips.</summary>
    private Paint Shade(Vector3 point)
    {
        Vector3 away = (point - Skull.Middle) / Skull.Radii;
        float depth = Curve.Between(1.18f, 1.02f, away.Length());
        return colour.Darker(depth * 0.35f).Lighter(Curve.Between(0.4f, -1.4f, away.Y) * 0.12f);
    }
}
