using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>Goggles, long gloves, too many pockets, and something that smokes.</summary>
internal static class Tinkers
{
    public static readonly Look[] All =
    [
        new("Caliper", 2020)
        {
            Build = Build.Slight, Height = 0.96f, Skin = SkinHue.All[0], Face = FaceKind.Boy, Eyes = EyeHue.Blue, Element = 2, Rank = 3,
            Hair = HairStyle.Tousled, HairColor = HairHue.Night, Accent = Hue.Amber, Bearing = Bearing.Throw, Right = Weapon.Sling,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream).Trousers(Hue.Slate).Boots(Hue.DarkLeather, Hue.Leather, 1.15f)
                .Gloves(Hue.Leather, Hue.Amber, 1.05f)
                .Layer(Hue.Navy, 0.430f, 0.604f, 0.014f).Coat(Hue.Navy, Hue.Cream, 0.185f, 0.045f).Collar(Hue.Cream, 0.030f, 0.045f)
                .Bandolier(Hue.Leather).Belt(Hue.Leather, Hue.Gold).Pouch(Hue.Leather, 40).Pouch(Hue.DarkLeather, -50)
                .Goggles(Hue.DarkLeather, Hue.Azure).ThirdArm(),
        },
        new("Ohgood", 2021)
        {
            Build = Build.Soft, Height = 0.98f, Skin = SkinHue.All[0], Face = FaceKind.Merry, Eyes = EyeHue.Amber, Element = 1, Rank = 4,
            Hair = HairStyle.Curls, HairColor = HairHue.Pink, Accent = Hue.Violet, Bearing = Bearing.Throw, Right = Weapon.Bottles,
            Wears = t => t.LongEars(0.25f, 20).Shirt(Hue.Cream, Hue.Cream, loose: 0.018f).Gloves(Hue.Violet, Hue.Gold, 1.1f)
                .Trousers(Hue.Violet.Darker(0.3f)).Boots(Hue.DarkLeather, Hue.Leather, 1.2f)
                .Layer(Hue.Cream, 0.430f, 0.604f, 0.014f).Skirt(Hue.Cream, Hue.Violet, 0.200f, 0.060f, folds: 6)
                .Patches(Hue.Rose, Hue.Azure, Hue.Amber, Hue.Moss, Hue.Violet, Hue.Crimson, Hue.Teal).Belt(Hue.DarkLeather, Hue.Gold)
                .Bottle(Hue.Rose, 26).Bottle(Hue.Azure, 58).Bottle(Hue.Amber, -32).Bottle(Hue.Moss.Lighter(0.2f), -66)
                .Bottle(Hue.Violet, 96).Goggles(Hue.Leather, Hue.Rose).Rainbow(),
        },
        new("Gnomon", 2022)
        {
            Build = Build.Slight, Height = 1.04f, Skin = SkinHue.All[1], Face = FaceKind.Stern, Eyes = EyeHue.Brown, Element = 5, Rank = 5,
            Hair = HairStyle.Combed, HairColor = HairHue.Silver, Accent = Hue.Crimson, Bearing = Bearing.Crossbow, Right = Weapon.Crossbow,
            Wears = t => t.Moustache(HairHue.Silver, -0.055f, 0.105f).Shirt(Wine, Wine, loose: 0.006f).Trousers(Hue.Night)
                .Boots(Hue.DarkLeather, Hue.Gold, 1.15f).Gloves(Hue.DarkLeather, Hue.Gold, 1.1f)
                .Layer(Wine, 0.430f, 0.606f, 0.014f).Coat(Wine, Hue.Gold, 0.130f, 0.044f).Buttons(Copper, 5, 0.440f, 0.580f, 0.016f, 0.030f)
                .Buttons(Copper, 5, 0.440f, 0.580f, 0.016f, -0.030f).Belt(Hue.DarkLeather, Hue.Gold).Collar(Hue.Cream, 0.020f, 0.050f)
                .Goggles(Hue.DarkLeather, Hue.Amber).OnBack(Tailor.Clockwork(), 0.09f, 0.085f),
        },
        new("Spill", 2023)
        {
            Height = 0.76f, Skin = SkinHue.All[0], Face = FaceKind.Girl, Eyes = EyeHue.Blue, Element = 4, Rank = 2,
            Hair = HairStyle.TwoPlaits, HairColor = HairHue.Auburn, Accent = Hue.Teal, Bearing = Bearing.Throw, Right = Weapon.OilCan,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream).Trousers(Hue.Wood).Boots(Hue.DarkLeather, Hue.Leather, 1.35f).BareHands(t.Skin)
                .LampCoat(0.155f, 0.034f).Belt(Hue.DarkLeather, Hue.Gold).Pouch(Hue.Leather, 60).Goggles(Hue.DarkLeather, Hue.Teal),
        },
    ];

    private static Color Wine => Color.Hex("97323F");

    private static Paint Copper => new(Color.Hex("D5804E"), Gloss: 0.9f);
}
