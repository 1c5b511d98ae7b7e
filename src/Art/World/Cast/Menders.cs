using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>Cream and one colour, an apron, and a tool from the kitchen.</summary>
internal static class Menders
{
    public static readonly Look[] All =
    [
        new("Napkin", 2036)
        {
            Build = Build.Round, Height = 1.14f, Skin = SkinHue.All[1], Face = FaceKind.Man, Eyes = EyeHue.Brown, Element = 4, Rank = 3,
            Hair = HairStyle.Parted, HairColor = Color.Hex("DDB777"), Accent = Hue.Azure, Bearing = Bearing.Staff, Right = Weapon.Spoon,
            Wears = t => t.Shirt(Hue.Azure, Hue.Azure, 1.1f, 0.012f).BareArms(t.Skin).BareHands(t.Skin).Trousers(Hue.Slate)
                .Boots(Hue.DarkLeather, Hue.Leather, 1.5f)
                .Layer(Hue.Azure, 0.420f, 0.604f, 0.010f).Skirt(Hue.Azure, Hue.Cream, 0.270f, 0.045f, folds: 5)
                .BibApron(Hue.Cream, Hue.Azure.Lighter(0.4f), 0.150f).Belt(Hue.Cream.Darker(0.1f), Hue.Gold).BigNapkin(Color.Hex("FFFBF0"))
                .Pouch(Hue.Cream, 62, 1.2f),
        },
        new("Notyet", 2037)
        {
            Build = Build.Slight, Height = 1.02f, Skin = SkinHue.All[0], Face = FaceKind.Lady, Eyes = EyeHue.Violet, Element = 2, Rank = 4,
            Hair = HairStyle.LowBun, HairColor = Color.Hex("8FA394"), Accent = Hue.Cream, Bearing = Bearing.Staff, Right = Weapon.Umbrella,
            Wears = t => t.LongEars(0.24f, 48).HeronHat().Shirt(Black, Black, loose: 0.004f).Trousers(Black)
                .Boots(Hue.Moss.Darker(0.45f), Hue.Moss.Darker(0.2f), 0.95f).Gloves(Hue.Cream, Hue.Cream, 1.6f)
                .Layer(Black, 0.430f, 0.606f, 0.013f).Coat(Black, Hue.Cream, 0.130f, 0.040f).BibApron(Hue.Cream, Hue.Crimson, 0.210f)
                .Belt(Hue.Leather, Hue.Gold).Collar(Hue.Cream, 0.014f, 0.050f).ShoulderBag(Hue.DarkLeather, 1.2f),
        },
        new("Posset", 2038)
        {
            Build = Build.Soft, Height = 0.74f, Skin = SkinHue.All[1], Face = FaceKind.Elder, Eyes = EyeHue.Brown, Element = 5, Rank = 5,
            Hair = HairStyle.HighBun, HairColor = Color.Hex("F2F0F4"), Accent = Hue.Crimson, Bearing = Bearing.Staff, Right = Weapon.Ladle,
            Wears = t => t.Needles().Spectacles(Hue.Gold, square: false).Shirt(Hue.Crimson, Hue.Crimson, loose: 0.020f).BareHands(t.Skin)
                .Boots(Hue.Amber, Hue.Crimson, 1.7f).Skirt(Hue.Crimson.Darker(0.15f), Hue.Gold, 0.085f, 0.085f, folds: 7, foldDepth: 0.07f)
                .Layer(Hue.Cream, 0.430f, 0.560f, 0.014f).Apron(Hue.Cream, Hue.Amber, 0.110f, 0.150f).Belt(Hue.Amber, Hue.Gold)
                .Shoulders(Hue.Amber, Hue.Crimson).Shoulders(Hue.Crimson, Hue.Amber).Cauldron(),
        },
        new("Tuppit", 2039)
        {
            Build = Build.Slight, Height = 0.74f, Skin = SkinHue.All[2], Face = FaceKind.Boy, Eyes = EyeHue.Brown, Element = 1, Rank = 2,
            Hair = HairStyle.Curls, HairColor = Color.Hex("F6EFE2"), Accent = Hue.Moss, Bearing = Bearing.Staff, Right = Weapon.Crook,
            Wears = t => t.ButtonHorns(HornHue.Bone).Shirt(Hue.Moss, Hue.Moss, loose: 0.012f).BareHands(t.Skin).Trousers(Hue.Wood)
                .Boots(Hue.DarkLeather, Hue.Cream, 1.3f)
                .Layer(Hue.Cream, 0.420f, 0.600f, 0.020f).Skirt(Hue.Moss, Hue.Cream, 0.265f, 0.050f, folds: 5).Fur(Color.Hex("E9DFCB"))
                .Belt(Hue.Leather, Hue.Gold).Pendant(Tailor.Bell(1.3f)).GoatInBag(),
        },
    ];

    private static Color Black => Color.Hex("453D57");
}
