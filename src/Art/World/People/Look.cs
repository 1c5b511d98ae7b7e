using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.Rig;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>Everything that can be chosen about a person's looks.</summary>
/// <param name="Model">The number under which the game finds the model.</param>
public sealed record Look(string Name, int Model)
{
    public bool Woman { get; init; } = true;

    /// <summary>1 is a grown-up; children have larger heads for their size.</summary>
    public float Height { get; init; } = 1;

    public Outfit Outfit { get; init; }

    /// <summary>Null for none.</summary>
    public HairStyle? Hair { get; init; }

    public Color HairColor { get; init; } = HairHue.Brown;

    public Color Skin { get; init; } = SkinHue.All[0];

    public Color Eyes { get; init; } = EyeHue.Blue;

    /// <summary>The main colour of the clothes.</summary>
    public Color Cloth { get; init; } = Hue.Azure;

    /// <summary>A smaller second colour: scarfs, feathers, jewels, the grip of the weapon.</summary>
    public Color Accent { get; init; } = Hue.Crimson;

    public Weapon Right { get; init; }

    public Weapon Left { get; init; }

    public Bearing Bearing { get; init; }

    public Figure Make()
    {
        Body body = new(Woman ? Build.Female : Build.Male);
        Solid clothes = new Tailor(body).Dress(Outfit, Cloth, Accent, Skin).Finish();
        Solid hair = Hair is { } style ? Tailor.Press(Outfit, HairStyles.Make(style, HairColor, Accent)) : new Solid();
        return new Figure(body.Anatomy.Sized(Height, MathF.Pow(Height, -0.4f)),
            new FigurePart(Figure.Body, body.Neck(Skin).Add(clothes)),
            new FigurePart(Figure.Head, Skull.Make(Skin)),
            new FigurePart(Figure.Hair, hair),
            new FigurePart(Figure.WeaponR, Armory.Held(Right, Accent, body.Anatomy, Bone.GripR)),
            new FigurePart(Figure.WeaponL, Armory.Held(Left, Left == Weapon.Shield ? Cloth : Accent, body.Anatomy, Bone.GripL)))
        {
            Eyes = Eyes, Face = Woman ? FaceKind.Woman : FaceKind.Man,
        };
    }
}
