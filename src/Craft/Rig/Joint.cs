namespace Vellmarch.Craft.Rig;

/// <summary>
/// The joints of every being. People use them by name; an animal's front legs are its "arms", and a slime
/// only uses the spine. So every model fits every clip, and only the places of the joints differ.
/// "R" is the being's own right side, which is +x when it looks along +z.
/// </summary>
public enum Joint : byte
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

public static class Joints
{
    public const int Count = (int)Joint.Saddle + 1;

    private static readonly Joint[] ParentOf = BuildParents();

    public static Joint Parent(Joint joint) => ParentOf[(int)joint];

    /// <summary>The same joint on the other side of the body.</summary>
    public static Joint Mirror(Joint joint) => joint switch
    {
        >= Joint.UpperArmR and <= Joint.GripR => joint + 4,
        >= Joint.UpperArmL and <= Joint.GripL => joint - 4,
        >= Joint.ThighR and <= Joint.FootR => joint + 3,
        >= Joint.ThighL and <= Joint.FootL => joint - 3,
        Joint.HairR => Joint.HairL,
        Joint.HairL => Joint.HairR,
        Joint.WingR or Joint.WingTipR => joint + 2,
        Joint.WingL or Joint.WingTipL => joint - 2,
        _ => joint,
    };

    private static Joint[] BuildParents()
    {
        var parents = new Joint[Count];
        Chain(Joint.Root, Joint.Hips, Joint.Spine, Joint.Chest, Joint.Neck, Joint.Head, Joint.Jaw);
        Chain(Joint.Chest, Joint.UpperArmR, Joint.ForearmR, Joint.HandR, Joint.GripR);
        Chain(Joint.Chest, Joint.UpperArmL, Joint.ForearmL, Joint.HandL, Joint.GripL);
        Chain(Joint.Hips, Joint.ThighR, Joint.ShinR, Joint.FootR);
        Chain(Joint.Hips, Joint.ThighL, Joint.ShinL, Joint.FootL);
        Chain(Joint.Chest, Joint.Back);
        Chain(Joint.Chest, Joint.Cape, Joint.CapeEnd);
        Chain(Joint.Head, Joint.HairR);
        Chain(Joint.Head, Joint.HairL);
        Chain(Joint.Head, Joint.HairBack);
        Chain(Joint.Chest, Joint.WingR, Joint.WingTipR);
        Chain(Joint.Chest, Joint.WingL, Joint.WingTipL);
        Chain(Joint.Hips, Joint.Tail, Joint.TailEnd);
        Chain(Joint.Spine, Joint.Saddle);
        return parents;

        void Chain(Joint parent, params ReadOnlySpan<Joint> children)
        {
            foreach (Joint child in children)
            {
                parents[(int)child] = parent;
                parent = child;
            }
        }
    }
}
