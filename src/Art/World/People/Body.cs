using System.Numerics;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>The plain body: what clothes are put over, in the colours of skin or of tight cloth.</summary>
public sealed class Body(Build build)
{
    public Build Build => build;

    public Anatomy Anatomy { get; } = build.MakeAnatomy();

    public Func<Vector3, Bytes4> TrunkSkin => Ties.Along(Anatomy, 0.03f, Bone.Hips, Bone.Spine, Bone.Chest);

    public Solid Trunk(Paint paint) => Form.Ring(9, Profile).Paint(paint).Tie(TrunkSkin);

    private Cut[] Profile =>
    [
        Cut.At(0.300f, 0.030f, 0.030f),
        Cut.At(0.322f, build.Hips * 0.86f, 0.066f),
        Cut.At(0.368f, build.Hips, 0.076f),
        Cut.At(0.440f, build.Waist, 0.060f),
        Cut.At(0.505f, build.Chest, 0.070f, 0.004f),
        Cut.At(0.560f, build.Chest * 1.04f, 0.068f),
        Cut.At(0.610f, build.Chest * 0.72f, 0.050f),
        Cut.At(0.634f, 0.036f, 0.036f),
    ];

    /// <summary>The trunk's cross-cut at any height, grown by a distance: the measure for clothes.</summary>
    public Cut Girth(float y, float off)
    {
        Cut[] profile = Profile;
        int next = 1;
        while (next < profile.Length - 1 && profile[next].Middle.Y < y)
            next++;
        Cut low = profile[next - 1], high = profile[next];
        float t = Math.Clamp((y - low.Middle.Y) / (high.Middle.Y - low.Middle.Y), 0, 1);
        return Cut.At(y, Curve.Mix(low.Wide, high.Wide, t) + off, Curve.Mix(low.Deep, high.Deep, t) + off,
            Curve.Mix(low.Middle.Z, high.Middle.Z, t));
    }

    public Solid Neck(Paint paint) => Form.Ring(7, Cut.At(0.600f, 0.038f, 0.036f), Cut.At(0.690f, 0.034f, 0.034f))
        .Paint(paint).Tie(Bone.Neck);

    /// <summary>A right arm or sleeve that reaches from one part of the arm to another (0 shoulder, 1 elbow, 2 wrist).</summary>
    /// <param name="loose">How far it stands off the arm at its end.</param>
    public Solid Arm(Paint paint, float from = 0, float to = 2, float off = 0, float loose = 0) =>
        Limb(from, to, at => Curve.Mix(0.038f, 0.029f, at / 2), ArmPoint, off, loose).Paint(paint).Tie(ArmSkin);

    public Func<Vector3, Bytes4> ArmSkin => Ties.Along(Anatomy, 0.03f, Bone.Chest, Bone.UpperArmR, Bone.ForearmR, Bone.HandR);

    public Vector3 ArmPoint(float at) => at < 1
        ? Vector3.Lerp(Anatomy[Bone.UpperArmR], Anatomy[Bone.ForearmR], at)
        : Vector3.Lerp(Anatomy[Bone.ForearmR], Anatomy[Bone.HandR], at - 1);

    /// <summary>A right hand, closed around whatever it holds.</summary>
    public Solid Hand(Paint paint)
    {
        Vector3 grip = Anatomy[Bone.GripR];
        Solid palm = Form.Ball(0.040f, 0.044f, 0.040f, 4, 7).Turn(0, 0, 40).Move(grip).Paint(paint);
        Solid thumb = Form.Ball(0.016f, 0.026f, 0.018f, 3, 5).Turn(50, 0, 0).Move(grip + new Vector3(-0.022f, 0.010f, 0.034f)).Paint(paint);
        return new Solid().Add(palm.Smooth(Form.RoundCrease)).Add(thumb.Smooth(Form.RoundCrease)).Tie(Bone.HandR);
    }

    /// <summary>A right leg from one part to another (0 hip, 1 knee, 2 ankle).</summary>
    public Solid Leg(Paint paint, float from = 0, float to = 2, float off = 0, float loose = 0) =>
        Limb(from, to, at => Curve.Mix(0.056f, 0.034f, Curve.Smooth(at / 2)), LegPoint, off, loose).Paint(paint).Tie(LegSkin);

    public Func<Vector3, Bytes4> LegSkin => Ties.Along(Anatomy, 0.03f, Bone.Hips, Bone.ThighR, Bone.ShinR, Bone.FootR);

    public Vector3 LegPoint(float at) => at < 1
        ? Vector3.Lerp(Anatomy[Bone.ThighR], Anatomy[Bone.ShinR], at)
        : Vector3.Lerp(Anatomy[Bone.ShinR], Anatomy[Bone.FootR], at - 1);

    private Solid Limb(float from, float to, Func<float, float> thickness, Func<float, Vector3> place, float off, float loose)
    {
        Cut[] cuts = new Cut[2 + (int)((to - from) * 1.9f)];
        for (int i = 0; i < cuts.Length; i++)
        {
            float t = i / (cuts.Length - 1f), at = Curve.Mix(from, to, t);
            float radius = thickness(at) * build.Limbs + off + loose * t * t;
            cuts[i] = new Cut(place(at), radius, radius);
        }
        return Form.Limb(6, cuts);
    }

    /// <summary>A right shoe: big and round, so that little people stand firmly.</summary>
    public Solid Foot(Paint paint)
    {
        Vector3 ankle = Anatomy[Bone.FootR];
        return Form.Loft(7, Vector3.UnitX,
            new Cut(ankle + new Vector3(0, -0.030f, -0.044f), 0, 0),
            new Cut(ankle + new Vector3(0, -0.030f, -0.036f), 0.030f, 0.030f),
            new Cut(ankle + new Vector3(0, -0.026f, -0.008f), 0.043f, 0.042f),
            new Cut(ankle + new Vector3(0.002f, -0.032f, 0.036f), 0.047f, 0.036f),
            new Cut(ankle + new Vector3(0.003f, -0.038f, 0.072f), 0.042f, 0.030f),
            new Cut(ankle + new Vector3(0.003f, -0.044f, 0.094f), 0.024f, 0.018f),
            new Cut(ankle + new Vector3(0.003f, -0.046f, 0.100f), 0, 0))
            .Bend(p => p with { Y = MathF.Max(p.Y, 0) })
            .Paint(paint).Tie(Bone.FootR).Smooth(Form.RoundCrease);
    }
}
