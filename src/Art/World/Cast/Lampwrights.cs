using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>A robe with a brass hem, a singed fringe, and a live flame on a pole.</summary>
internal static class Lampwrights
{
    public static readonly Look[] All =
    [
        new("Wick", 2032)
        {
            Build = Build.Slight, Height = 0.86f, Skin = SkinHue.All[0], Face = FaceKind.Boy, Eyes = EyeHue.Blue, Element = 5, Rank = 3,
            Hair = HairStyle.Fluffy, HairColor = HairHue.Orange, Accent = Hue.Amber, Bearing = Bearing.Staff, Right = Weapon.LampPole,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream).Trousers(Hue.Slate).Boots(Hue.DarkLeather, Hue.Leather, 1.4f)
                .LampCoat(0.115f, 0.030f).Gloves(Hue.Amber, Hue.Amber.Darker(0.2f), 1.6f).Belt(Hue.DarkLeather, Hue.Gold).Scarf(Hue.Amber),
        },
        new("Saxifrage", 2033)
        {
            Build = Build.Stone, Height = 1.25f, Skin = PaleStone, Face = FaceKind.Lady, Eyes = EyeHue.Green, Element = 3, Rank = 4,
            Accent = Hue.Moss, Bearing = Bearing.Tome, Left = Weapon.Boulder,
            Wears = t => t.StoneBody(PaleStone, Hue.Moss.Lighter(0.2f)).LinenSash(Hue.Cream).FlowerCrown(Color.Hex("FFFDF2"), Hue.Moss, 3),
        },
        new("Cresset", 2034)
        {
            Build = Build.Strong, Height = 1.12f, Skin = SkinHue.All[2], Face = FaceKind.Elder, Eyes = EyeHue.Blue, Element = 6, Rank = 5,
            Hair = HairStyle.Windblown, HairColor = Color.Hex("EEF0F8"), Accent = Hue.Gold.Color, Bearing = Bearing.Staff,
            Right = Weapon.FireBasket,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream).Trousers(Hue.Slate).Boots(Hue.DarkLeather, Hue.Gold, 1.05f).LampCoat(0.085f, 0.014f)
                .BareHands(Hue.DarkLeather).Belt(Hue.DarkLeather, Hue.Gold)
                .Pauldrons(Hue.Gold, Hue.Teal, 1.0f).WindCape(Hue.Teal.Darker(0.2f), Hue.Gold),
        },
        new("Marl", 2035)
        {
            Build = Build.Male, Skin = SkinHue.All[3], Face = FaceKind.Sleepy, Eyes = EyeHue.Brown, Element = 2, Rank = 2,
            Hair = HairStyle.Mop, HairColor = HairHue.Brown, Accent = Hue.Cream, Bearing = Bearing.Staff, Right = Weapon.Candles,
            Wears = t => t.Shirt(Dark, Dark, loose: 0.030f).Boots(Hue.DarkLeather, Hue.DarkLeather, 1.5f).BareHands(t.Skin)
                .Skirt(Dark, Hue.Gold, 0.090f, 0.080f, folds: 6, foldDepth: 0.07f).Layer(Dark, 0.430f, 0.604f, 0.014f)
                .Belt(Hue.Leather, Hue.Gold).Beads(Color.Hex("C07A50")).Collar(Dark.Lighter(0.12f), 0.020f, 0.040f).WaxDrips(),
        },
    ];

    private static Color PaleStone => Color.Hex("DCD5DA");

    private static Color Dark => Color.Hex("4C4164");
}
