using System.Numerics;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine.World;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Studio;

/// <summary>Beings that hold still for their picture.</summary>
internal static class Statue
{
    /// <summary>The surface of a part of a being in a posture.</summary>
    public static Solid Of(FigurePart part, Anatomy anatomy, Pose pose)
    {
        Skeleton skeleton = anatomy.Skeleton;
        Matrix4x4[] places = new Matrix4x4[skeleton.Count];
        skeleton.Solve(pose, places);
        for (int i = 0; i < places.Length; i++)
            places[i] = skeleton[i].FromSurface * places[i];
        return part.Solid.Copy().Smooth().Edit((ref MeshVertex v) =>
        {
            Matrix4x4 place = Matrix4x4.Lerp(places[v.Skin.X], places[v.Skin.Y], v.Skin.Z / 255f);
            v.Position = Vector3.Transform(v.Position, place);
            v.Normal = Vector3.Normalize(Vector3.TransformNormal(v.Normal, place));
            v.Hull = Vector3.TransformNormal(v.Hull, place);
        });
    }
}
