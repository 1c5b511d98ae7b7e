using Vellmarch.Art.World.Faces;
using Vellmarch.Art.World.Motion;
using Vellmarch.Craft.Rig;
using Vellmarch.Craft.Shapes;

namespace Vellmarch.Art.World.People;

/// <summary>Everything that can be chosen about a person's looks.</summary>
public sealed record Look
{
    public bool Woman { get; init; } = true;

    public Outfit Outfit { get; init; }

    public HairStyle Hair { get; init; }

    public Rgb HairColor { get; init; } = Palette.Hairs[0];

    public Rgb Skin { get; init; } = Palette.Skins[0];

    public Rgb Eyes { get; init; } = Palette.Eyes[0];

    /// <summary>The main colour of the clothes.</summary>
    public Rgb Cloth { get; init; } = Palette.Azure;

    /// <summary>A smaller second colour: scarfs, feathers, jewels, the grip of the weapon.</summary>
    public Rgb Accent { get; init; } = Palette.Crimson;

    public Weapon Right { get; init; }

    public Weapon Left { get; init; }

    public Bearing Bearing { get; init; }

    public Figure Make()
    {
        var body = new Body(Woman ? Build.Female : Build.Male);
        Solid solid = new Solid()
            .Add(Skull.Make(Skin))
            .Add(body.Neck(Skin))
            .Add(Tailor.Press(Outfit, HairStyles.Make(Hair, HairColor, Accent)))
            .Add(new Tailor(body).Dress(Outfit, Cloth, Accent, Skin).Finish())
            .Add(Armory.Held(Right, Accent, body.Skeleton, Joint.GripR))
            .Add(Armory.Held(Left, Left == Weapon.Shield ? Cloth : Accent, body.Skeleton, Joint.GripL));
        return new Figure(solid, body.Skeleton) { Eyes = Eyes, Face = Woman ? FaceKind.Woman : FaceKind.Man };
    }
}
