using System.Numerics;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Studio;

/// <summary>A being in a fixed posture for its picture, with the mount that carries it.</summary>
public sealed class Statue
{
    private readonly Figure figure;
    private readonly List<Solid> solids = [];
    private readonly Matrix4x4[] joints;

    public Statue(Figure figure, Pose pose)
    {
        this.figure = figure;
        joints = new Matrix4x4[figure.Anatomy.Skeleton.Count];
        figure.Anatomy.Skeleton.Solve(pose, joints);
        foreach (FigurePart part in figure.Parts)
            solids.Add(Refined.Make(Posed(part.Solid)));
    }

    public Figure Figure => figure;

    public IReadOnlyList<Solid> Solids => solids;

    public Vector3 this[Bone bone] => joints[(int)bone].Translation;

    /// <summary>Puts the being onto another one's saddle.</summary>
    public Statue On(Statue mount)
    {
        Vector3 up = mount[Bone.Saddle] - this[Bone.Hips];
        foreach (Solid solid in solids)
            solid.Move(up);
        for (int i = 0; i < joints.Length; i++)
            joints[i].Translation += up;
        solids.AddRange(mount.solids);
        return this;
    }

    /// <summary>The surface of a part in the being's posture.</summary>
    private Solid Posed(Solid solid)
    {
        Skeleton skeleton = figure.Anatomy.Skeleton;
        Matrix4x4[] places = [.. joints.Select((joint, i) => skeleton[i].FromSurface * joint)];
        return solid.Copy().Smooth().Edit((ref MeshVertex v) =>
        {
            Matrix4x4 place = Matrix4x4.Lerp(places[v.Skin.X], places[v.Skin.Y], v.Skin.Z / 255f);
            v.Position = Vector3.Transform(v.Position, place);
            v.Normal = Vector3.Normalize(Vector3.TransformNormal(v.Normal, place));
            v.Hull = Vector3.TransformNormal(v.Hull, place);
        });
    }
}
