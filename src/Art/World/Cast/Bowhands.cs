using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>A hood or a cap, a quiver, and feathers or slates on the shoulders.</summary>
internal static class Bowhands
{
    public static readonly Look[] All =
    [
        new("Shingle", 2016)
        {
            Height = 0.98f, Skin = SkinHue.All[0], Face = FaceKind.Merry, Eyes = EyeHue.Green, Element = 6, Rank = 3,
            Hair = HairStyle.Pixie, HairColor = HairHue.Auburn, Accent = Hue.Azure, Bearing = Bearing.Bow, Right = Weapon.Arrow,
            Left = Weapon.Bow,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream, loose: 0.010f).Trousers(Hue.Slate).Boots(Hue.Leather, Hue.DarkLeather, 1.1f)
                .Gloves(Hue.Leather, Hue.DarkLeather, 1.3f)
                .Layer(Slate, 0.430f, 0.604f, 0.012f).Skirt(Slate, Hue.Azure, 0.285f, 0.048f, folds: 5).Belt(Hue.DarkLeather, Hue.Gold)
                .HoodDown(Slate, Hue.Azure).Slates(Color.Hex("6C7C9C")).Quiver(Hue.Leather, Hue.Azure),
        },
        new("Almost", 2017)
        {
            Build = Build.Slight, Height = 1.15f, Skin = SkinHue.All[1], Face = FaceKind.Sleepy, Eyes = EyeHue.Red, Element = 2, Rank = 4,
            Hair = HairStyle.Swept, HairColor = HairHue.Night, Accent = Hue.Violet, Bearing = Bearing.Bow, Right = Weapon.Arrow,
            Left = Weapon.TallBow,
            Wears = t => t.LongEars(0.29f, 14).Shirt(Marsh, Marsh, loose: 0.008f).Trousers(Hue.Night)
                .Boots(Hue.DarkLeather, Hue.Night, 1.05f).Gloves(Hue.DarkLeather, Hue.Night, 1.3f)
                .Layer(Marsh, 0.430f, 0.606f, 0.014f).Coat(Marsh, Hue.Gold, 0.120f, 0.046f).Belt(Hue.DarkLeather, Hue.Gold)
                .Collar(Marsh.Darker(0.25f), 0.050f, 0.095f).Arrowheads().Feathers(Hue.Night, Hue.Violet)
                .Quiver(Hue.DarkLeather, Hue.Violet),
        },
        new("Yew", 2018)
        {
            Build = Build.Male, Height = 1.06f, Skin = SkinHue.All[2], Face = FaceKind.Elder, Eyes = EyeHue.Green, Element = 3, Rank = 5,
            Hair = HairStyle.Long, HairColor = HairHue.Silver, Accent = Hue.Moss, Bearing = Bearing.Bow, Right = Weapon.Arrow,
            Left = Weapon.LeafBow,
            Wears = t => t.Beard(HairHue.Silver, 0.20f).Moustache(HairHue.Silver, 0.060f).Shirt(Bark, Bark, loose: 0.010f)
                .Trousers(Hue.DarkLeather).Boots(Hue.DarkLeather, Hue.Gold, 1.1f).Gloves(Hue.Leather, Hue.Gold, 1.3f)
                .Layer(Bark, 0.430f, 0.606f, 0.013f).Coat(Bark, Hue.Gold, 0.120f, 0.048f).Belt(Hue.Moss.Darker(0.3f), Hue.Gold)
                .Shoulders(Hue.Moss, Hue.Moss.Lighter(0.25f)).Cape(Hue.Moss, Hue.Gold, 0.260f).Sprigs().Quiver(Hue.DarkLeather, Hue.Cream),
        },
        new("Haskit", 2019)
        {
            Build = Build.Slight, Height = 0.84f, Skin = SkinHue.All[2], Face = FaceKind.Girl, Eyes = EyeHue.Amber, Element = 5, Rank = 2,
            Hair = HairStyle.Spiky, HairColor = HairHue.Auburn, Accent = Hue.Crimson, Bearing = Bearing.Bow, Right = Weapon.Arrow,
            Left = Weapon.Bow,
            Wears = t => t.ButtonHorns(HornHue.Bone).Shirt(Soot, Soot, 1.2f, 0.010f).BareArms(t.Skin).Trousers(Hue.Slate)
                .Boots(Hue.DarkLeather, Hue.Leather, 1.3f).Gloves(Hue.DarkLeather, Hue.Leather)
                .Layer(Soot, 0.430f, 0.600f, 0.012f).Skirt(Soot, Hue.Crimson, 0.280f, 0.050f, folds: 5).Belt(Hue.Leather, Hue.DarkSteel)
                .Scarf(Hue.Crimson.Darker(0.15f)).Patches(Hue.Night, Hue.Leather).Quiver(Hue.DarkLeather, Hue.Crimson).Smoke(),
        },
    ];

    private static Color Slate => Color.Hex("7F93B4");

    private static Color Marsh => Color.Hex("476B4F");

    private static Color Bark => Color.Hex("7E5A43");

    private static Color Soot => Color.Hex("77708A");
}
