using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>A coat sewn with bells or notes, and an instrument that is carried like a weapon.</summary>
internal static class Roadsingers
{
    public static readonly Look[] All =
    [
        new("Bellows", 2040)
        {
            Build = Build.Round, Height = 1.14f, Skin = SkinHue.All[3], Face = FaceKind.Merry, Eyes = EyeHue.Brown, Element = 2, Rank = 3,
            HairColor = HairHue.Night, Accent = Hue.Violet, Bearing = Bearing.Harp, Left = Weapon.Accordion,
            Wears = t => t.Ears().Beard(HairHue.Night, 0.075f).Moustache(HairHue.Night, 0.020f, 0.110f).Shirt(Plum, Plum, loose: 0.010f)
                .BareHands(t.Skin).Trousers(Hue.Night).Boots(Hue.DarkLeather, Hue.Gold, 1.2f)
                .Layer(Hue.Cream, 0.430f, 0.600f, 0.008f).Layer(Plum, 0.430f, 0.606f, 0.014f).Coat(Plum, Hue.Gold, 0.165f, 0.050f)
                .HemBells(0.172f, 0.165f).Belt(Hue.DarkLeather, Hue.Gold).Collar(Hue.Gold, 0.030f, 0.040f)
                .Buttons(Hue.Gold, 4, 0.450f, 0.570f, 0.016f),
        },
        new("Stonecrop", 2041)
        {
            Build = Build.Stone, Height = 1.25f, Skin = WetStone, Face = FaceKind.Sleepy, Eyes = Color.Hex("6FC7E8"), Element = 4, Rank = 4,
            Accent = Hue.Amber, Bearing = Bearing.Bare,
            Wears = t => t.StoneBody(WetStone, Color.Hex("B9A53C")).FlowerCrown(Hue.Amber, Color.Hex("8F9A3E"), 7)
                .ShoulderFlowers(Hue.Amber, Color.Hex("8F9A3E")).ChestDrum(),
        },
        new("Refrain", 2042)
        {
            Height = 1.04f, Skin = SkinHue.All[1], Face = FaceKind.Lady, Eyes = EyeHue.Green, Element = 6, Rank = 5,
            Hair = HairStyle.Long, HairColor = Color.Hex("B9D6C4"), Accent = Hue.Azure, Bearing = Bearing.Staff, Right = Weapon.HarpStaff,
            Wears = t => t.Shirt(Sky, Sky, loose: 0.012f).Sleeves(Sky.Lighter(0.35f)).BareHands(t.Skin).Boots(Hue.Navy, Hue.Gold, 1.5f)
                .Skirt(Sky, Hue.Gold, 0.085f, 0.080f, folds: 7, foldDepth: 0.08f).Layer(Hue.Gold, 0.452f, 0.474f, 0.016f)
                .Belt(Hue.Gold, Hue.Azure).Notes(Hue.Navy).Cape(Hue.Navy, Hue.Gold, 0.130f).Collar(Hue.Gold, 0.020f, 0.030f)
                .Circlet(Hue.Gold, Hue.Azure).Ribbons(Hue.Gold, Hue.Azure.Lighter(0.3f)),
        },
        new("Whistle", 2043)
        {
            Height = 0.82f, Skin = SkinHue.All[0], Face = FaceKind.Girl, Eyes = EyeHue.Brown, Element = 1, Rank = 2,
            Hair = HairStyle.TwoPlaits, HairColor = HairHue.Blond, Accent = Hue.Navy, Bearing = Bearing.Harp, Left = Weapon.TinWhistle,
            Wears = t => t.Shirt(Yellow, Yellow, loose: 0.020f).BareHands(t.Skin).Trousers(Hue.Navy).Boots(Hue.Navy, Hue.Cream, 1.15f)
                .Layer(Yellow, 0.430f, 0.604f, 0.016f).Skirt(Yellow, Hue.Gold, 0.205f, 0.070f, folds: 4)
                .Buttons(Hue.Navy, 3, 0.460f, 0.560f, 0.018f).HoodDown(Yellow, Yellow.Darker(0.25f)).SouWester(Yellow).Birds(),
        },
    ];

    private static Color Plum => Color.Hex("7B4A93");

    private static Color WetStone => Color.Hex("6F7390");

    private static Color Sky => Color.Hex("86BDE8");

    private static Color Yellow => Color.Hex("F7C844");
}
