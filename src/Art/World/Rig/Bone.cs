namespace Vellmarch.Art.World.Rig;

/// <summary>
/// The joints of every being, by the names under which the game finds them. People use them as they are called; an animal's
/// front legs are its "arms", and a slime only uses the spine. So every model fits every clip, and only the places of the
/// joints differ. "R" is the being's own right side, which is +x when it looks along +z.
/// </summary>
public enum Bone : byte
{
    Root,
    Hips, Spine, Chest, Neck, Head, Jaw,
    UpperArmR, ForearmR, HandR, GripR,
    UpperArmL, ForearmL, HandL, GripL,
    ThighR, ShinR, FootR,
    ThighL, ShinL, FootL,
    Back,
    Cape, CapeEnd,
    HairR, HairL, HairBack,
    WingR, WingTipR, WingL, WingTipL,
    Tail, TailEnd,
    Saddle,
}

public static class Bones
{
    public const int Count = (int)Bone.Saddle + 1;

    private static readonly Bone[] ParentOf = BuildParents();

    public static Bone Parent(Bone bone) => ParentOf[(int)bone];

    /// <summary>The matching joint on the other side of the body.</summary>
    public static Bone Mirror(Bone bone) => bone switch
    {
        >= Bone.UpperArmR and <= Bone.GripR => bone + 4,
        >= Bone.UpperArmL and <= Bone.GripL => bone - 4,
        >= Bone.ThighR and <= Bone.FootR => bone + 3,
        >= Bone.ThighL and <= Bone.FootL => bone - 3,
        Bone.HairR => Bone.HairL,
        Bone.HairL => Bone.HairR,
        Bone.WingR or Bone.WingTipR => bone + 2,
        Bone.WingL or Bone.WingTipL => bone - 2,
        _ => bone,
    };

    private static Bone[] BuildParents()
    {
        Bone[] parents = new Bone[Count];
        Chain(Bone.Root, Bone.Hips, Bone.Spine, Bone.Chest, Bone.Neck, Bone.Head, Bone.Jaw);
        Chain(Bone.Chest, Bone.UpperArmR, Bone.ForearmR, Bone.HandR, Bone.GripR);
        Chain(Bone.Chest, Bone.UpperArmL, Bone.ForearmL, Bone.HandL, Bone.GripL);
        Chain(Bone.Hips, Bone.ThighR, Bone.ShinR, Bone.FootR);
        Chain(Bone.Hips, Bone.ThighL, Bone.ShinL, Bone.FootL);
        Chain(Bone.Chest, Bone.Back);
        Chain(Bone.Chest, Bone.Cape, Bone.CapeEnd);
        Chain(Bone.Head, Bone.HairR);
        Chain(Bone.Head, Bone.HairL);
        Chain(Bone.Head, Bone.HairBack);
        Chain(Bone.Chest, Bone.WingR, Bone.WingTipR);
        Chain(Bone.Chest, Bone.WingL, Bone.WingTipL);
        Chain(Bone.Hips, Bone.Tail, Bone.TailEnd);
        Chain(Bone.Spine, Bone.Saddle);
        return parents;

        void Chain(Bone parent, params ReadOnlySpan<Bone> children)
        {
            foreach (Bone child in children)
            {
                parents[(int)child] = parent;
                parent = child;
            }
        }
    }
}
