using System.Runtime.CompilerServices;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.Rig;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>Everything that can be chosen about a person's looks.</summary>
/// <param name="Model">The number under which the game finds the model.</param>
/// <param name="File">The source file in which the person is described. It is filled in by itself.</param>
public sealed record Look(string Name, int Model, [CallerFilePath] string File = "")
{
    public Build Build { get; init; } = Build.Female;

    /// <summary>1 is a grown-up; children have larger heads for their size.</summary>
    public float Height { get; init; } = 1;

    public FaceKind Face { get; init; }

    /// <summary>Null for none.</summary>
    public HairStyle? Hair { get; init; }

    public Color HairColor { get; init; } = HairHue.Brown;

    public Color Skin { get; init; } = SkinHue.All[0];

    public Color Eyes { get; init; } = EyeHue.Blue;

    /// <summary>Its colour is that of the glass bead at the throat: 1 Light, 2 Darkness, 3 Earth, 4 Water, 5 Fire, 6 Wind.</summary>
    public int Element { get; init; }

    /// <summary>The quality of the weapons, from 1 to 5.</summary>
    public int Rank { get; init; } = 1;

    /// <summary>Ribbons in the hair, and the trim of weapons.</summary>
    public Color Accent { get; init; } = Hue.Crimson;

    /// <summary>Puts on the clothes, one piece over the other.</summary>
    public required Action<Tailor> Wears { get; init; }

    public Weapon Right { get; init; }

    public Weapon Left { get; init; }

    public Bearing Bearing { get; init; }

    /// <summary>What carries the person; riders sit on it in the game and in their portrait.</summary>
    public Mount? Mount { get; init; }

    public Figure Make()
    {
        Body body = new(Build);
        Tailor tailor = new(body, Skin);
        Wears(tailor);
        if (Element > 0)
            tailor.Bead(new Paint(Palette.OfElement(Element), Gloss: 1, Glow: 0.7f));
        Smith smith = new(Rank, Accent);
        Solid hair = Hair is { } style ? tailor.Press(HairStyles.Make(style, HairColor, Accent)) : new Solid();
        return new Figure(body.Anatomy.Sized(Height, MathF.Pow(Height, -0.4f)),
            new FigurePart(Figure.Body, new Solid().Add(body.Neck(Skin)).Add(tailor.Finish())),
            new FigurePart(Figure.Head, Skull.Make(Skin)),
            new FigurePart(Figure.Hair, hair),
            new FigurePart(Figure.WeaponR, smith.Held(Right, body.Anatomy, Bone.GripR)),
            new FigurePart(Figure.WeaponL, smith.Held(Left, body.Anatomy, Bone.GripL)))
        {
            Eyes = Eyes, Face = Face,
        };
    }
}
