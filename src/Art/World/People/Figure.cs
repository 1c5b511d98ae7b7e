using System.Numerics;
using Vellmarch.Art.World.Faces;
using Vellmarch.Craft.Rig;
using Vellmarch.Craft.Shapes;
using Vellmarch.Engine.World;
using Skeleton = Vellmarch.Craft.Rig.Skeleton;
using Pose = Vellmarch.Craft.Rig.Pose;
using Joint = Vellmarch.Craft.Rig.Joint;

namespace Vellmarch.Art.World.People;

/// <summary>A finished being as plain data: its surface, its joints, and which face it wears.</summary>
public sealed record Figure(Solid Solid, Skeleton Skeleton)
{
    public Rgb Eyes { get; init; } = Palette.Eyes[0];

    public FaceKind Face { get; init; }

    /// <summary>The same being turned to a statue in one pose, smoothed for close views.</summary>
    public Figure Frozen(Pose pose)
    {
        var places = new Matrix4x4[Joints.Count];
        pose.Solve(Skeleton, Matrix4x4.Identity, places);
        for (int i = 0; i < places.Length; i++)
        {
            places[i] = Matrix4x4.CreateTranslation(-Skeleton[(Joint)i]) * places[i];
        }
        Solid statue = Solid.Copy().Edit((ref MeshVertex v) =>
        {
            Matrix4x4 place = Matrix4x4.Lerp(places[v.Skin.X], places[v.Skin.Y], v.Skin.Z / 255f);
            v.Position = Vector3.Transform(v.Position, place);
            v.Normal = Vector3.TransformNormal(v.Normal, place);
            v.Hull = Vector3.TransformNormal(v.Hull, place);
            v.Skin = Ties.On(Joint.Root);
        });
        return this with { Solid = Refined.Make(statue), Skeleton = new Skeleton() };
    }
}
