using Vellmarch.Engine.World;

namespace Vellmarch.Client.Battle.Field;

/// <summary>How far ahead of their place units reach with hands, jaws and weapons.</summary>
internal static class Reach
{
    private static readonly string[] Grips = ["GripR", "GripL"];

    /// <param name="mark">The event of the clip at which the reach counts.</param>
    public static float Of(SceneObject body, Clip clip, string mark)
    {
        if (body.Get<Rig>() is not { Skeleton: { } skeleton } rig)
            return 0;
        Pose pose = new(skeleton.Count);
        clip.Apply(clip.TimeOf(mark), clip.JointsOn(skeleton), pose);
        Matrix4x4[] joints = new Matrix4x4[skeleton.Count];
        skeleton.Solve(pose, joints);
        float reach = joints.Max(static joint => joint.Translation.Z);
        foreach (string name in Grips)
        {
            if (skeleton.Find(name) is >= 0 and var grip && rig.Anchor(name) is { } hand && hand.Get<WeaponSlot>() is { } slot)
                reach = Math.Max(reach, FarthestOf(slot, hand, skeleton[grip].FromSurface, joints[grip]));
        }
        return reach;
    }

    private static float FarthestOf(WeaponSlot slot, SceneObject hand, Matrix4x4 fromSurface, Matrix4x4 grip)
    {
        // The weapon of the model is a part of its surface; others hang on the hand.
        IEnumerable<(ModelRenderer Part, Matrix4x4 Place)> parts = hand.GetAllBelow<ModelRenderer>()
            .Select(part => (part, Matrix4x4.Invert(hand.World, out Matrix4x4 back) ? part.Object.World * back * grip : grip));
        if (slot.defWeapon is { Enabled: true } own)
            parts = parts.Append((own, fromSurface * grip));
        return parts.SelectMany(static part => part.Part.Surfaces.SelectMany(static surface => surface.Mesh.Vertices)
            .Select(vertex => Vector3.Transform(vertex.Position, part.Place).Z)).Append(0).Max();
    }
}
