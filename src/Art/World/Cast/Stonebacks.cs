using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>As wide as tall: armour, living stone, or an oven.</summary>
internal static class Stonebacks
{
    public static readonly Look[] All =
    [
        new("Oldmoss", 2044)
        {
            Build = Build.Stone, Height = 1.25f, Skin = Masonry, Face = FaceKind.Elder, Eyes = EyeHue.Amber, Element = 3, Rank = 3,
            Accent = Hue.Moss, Bearing = Bearing.Bare,
            Wears = t => t.StoneBody(Masonry, Hue.Moss.Lighter(0.15f), hewn: true).Bridge(Masonry)
                .OldHat(Hue.Leather, fits: false).SignpostPin(),
        },
        new("Brannit", 2045)
        {
            Build = Build.Wide, Height = 0.96f, Skin = SkinHue.All[3], Face = FaceKind.Merry, Eyes = EyeHue.Amber, Element = 5, Rank = 4,
            HairColor = HairHue.Night, Accent = Hue.Amber, Bearing = Bearing.GreatSword, Right = Weapon.Peel,
            Wears = t => t.Ears().ButtonHorns(HornHue.Bone).Beard(HairHue.Night, 0.030f).Moustache(HairHue.Night, 0.020f)
                .Shirt(Hue.Cream, Hue.Cream, 1.0f).BareArms(t.Skin).Gloves(Hue.Crimson, Hue.Cream, 1.5f).Trousers(Hue.Slate, loose: 0.010f)
                .Boots(Hue.DarkLeather, Hue.Leather, 1.3f).Oven(),
        },
        new("Quoin", 2046)
        {
            Build = Build.Strong, Height = 1.16f, Skin = SkinHue.All[0], Face = FaceKind.Stern, Eyes = EyeHue.Blue, Element = 1, Rank = 5,
            Hair = HairStyle.Square, HairColor = HairHue.Night, Accent = Hue.Gold.Color, Bearing = Bearing.Pole, Right = Weapon.IronPin,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream).Trousers(Hue.Night).Boots(Hue.Night, Hue.Gold, 1.05f).OfficeCoat(0.085f, 0.055f)
                .Gloves(Hue.Night, Hue.Gold).SquareShoulders(Color.Hex("FBF6EA"), Hue.Night).Belt(Hue.Night, Hue.Gold).IronCollar()
                .Streak(Hue.Cream),
        },
        new("Buckle", 2047)
        {
            Build = Build.Wide, Height = 0.84f, Skin = SkinHue.All[1], Face = FaceKind.Boy, Eyes = EyeHue.Blue, Element = 2, Rank = 2,
            Hair = HairStyle.Tuft, HairColor = HairHue.Brown, Accent = Hue.Leather, Bearing = Bearing.Axe, Right = Weapon.Mace,
            Wears = t => t.Shirt(Hue.DarkSteel, Hue.DarkSteel).Trousers(Hue.DarkSteel).Boots(Rust, Hue.DarkSteel, 1.3f)
                .Gloves(Hue.DarkSteel, Rust, 1.3f).BarrelArmour(Hue.DarkSteel, Rust).BucketHelm(Hue.DarkSteel, Rust),
        },
    ];

    private static Color Masonry => Color.Hex("ABA5AE");

    private static Paint Rust => new(Color.Hex("A8694C"), Gloss: 0.5f);
}
