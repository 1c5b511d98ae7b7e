using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>A coat to the knees, one steel shoulder, and a scarf in the wind.</summary>
internal static class Wayblades
{
    public static readonly Look[] All =
    [
        new("Latch", 2000)
        {
            Build = Build.Male, Skin = SkinHue.All[1], Face = FaceKind.Man, Eyes = EyeHue.Green, Element = 1, Rank = 3,
            Hair = HairStyle.Tousled, HairColor = HairHue.Brown, Accent = Hue.Amber, Bearing = Bearing.Sword, Right = Weapon.Sword,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream, loose: 0.010f).Trousers(Hue.Slate).Boots(Hue.Leather, Hue.Wood, 1.15f)
                .Gloves(Hue.Leather, Hue.DarkLeather)
                .Waistcoat(Hue.Teal, Hue.Gold).Coat(Hue.Teal, Hue.Gold, 0.215f, 0.040f).Belt(Hue.DarkLeather, Hue.Gold)
                .Pauldrons(Hue.Steel, Hue.Gold, 1.05f, both: false).LongScarf(Hue.Amber, 0.44f).AtBelt(74, Tailor.Latch()),
        },
        new("Umbrit", 2001)
        {
            Height = 1.08f, Skin = SkinHue.All[2], Face = FaceKind.Keen, Eyes = EyeHue.Amber, Element = 6, Rank = 4,
            Hair = HairStyle.Plait, HairColor = HairHue.Night, Accent = Hue.Gold.Color, Bearing = Bearing.Sword, Right = Weapon.Rapier,
            Wears = t => t.SweptHorns(HornHue.Dark).Shirt(Hue.Moss, Hue.Moss, loose: 0.004f).Trousers(Hue.Night)
                .Boots(Hue.DarkLeather, Hue.Gold, 1.05f).Gloves(Hue.Cream, Hue.Cream, 1.2f)
                .Layer(Hue.Moss, 0.435f, 0.606f, 0.014f).Coat(Hue.Moss, Hue.Gold, 0.185f, 0.040f)
                .Buttons(Hue.Gold, 6, 0.440f, 0.585f, 0.016f, 0.028f).Buttons(Hue.Gold, 6, 0.440f, 0.585f, 0.016f, -0.028f)
                .Belt(Hue.DarkLeather, Hue.Gold).Pauldrons(Hue.DarkSteel, Hue.Gold, 1.10f, both: false).Collar(Hue.Cream, 0.012f, 0.045f)
                .LongScarf(Hue.Cream, 0.30f),
        },
        new("Vernier", 2002)
        {
            Height = 1.04f, Skin = SkinHue.All[0], Face = FaceKind.Lady, Eyes = EyeHue.Blue, Element = 4, Rank = 5,
            Hair = HairStyle.Bob, HairColor = HairHue.Silver, Accent = Hue.Azure, Bearing = Bearing.Sword, Right = Weapon.Rapier,
            Wears = t => t.Shirt(Hue.Navy, Hue.Navy, loose: 0.006f).Trousers(Hue.Cream).Boots(Hue.Navy.Darker(0.3f), Hue.Gold, 1.02f)
                .Gloves(Hue.Cream, Hue.Gold, 1.35f)
                .Layer(Hue.Navy, 0.435f, 0.606f, 0.014f).Coat(Hue.Navy, Hue.Gold, 0.170f, 0.044f)
                .Buttons(Hue.Gold, 4, 0.445f, 0.565f, 0.016f).Belt(Hue.Cream, Hue.Gold)
                .Collar(Hue.Cream.Lighter(0.4f), 0.030f, 0.050f).Pauldrons(Hue.Steel, Hue.Gold, 1.30f, both: false)
                .LongScarf(Hue.Azure, 0.40f).Spectacles(Hue.Gold, square: true),
        },
        new("Stook", 2003)
        {
            Height = 0.84f, Skin = SkinHue.All[1], Face = FaceKind.Merry, Eyes = EyeHue.Brown, Element = 3, Rank = 2,
            Hair = HairStyle.Bunches, HairColor = HairHue.Orange, Accent = Hue.Amber, Bearing = Bearing.GreatSword, Right = Weapon.Shears,
            Wears = t => t.Shirt(Hue.Moss, t.Skin, 2).BareArms(t.Skin).BareHands(t.Skin).Trousers(Hue.Wood, 1.2f, 0.010f)
                .Boots(Hue.DarkLeather, Hue.Leather, 1.4f)
                .Layer(Hue.Moss, 0.435f, 0.600f, 0.012f).Skirt(Hue.Moss, Hue.Amber, 0.265f, 0.050f, folds: 5)
                .Belt(Hue.Amber.Darker(0.2f), Hue.Wood)
                .Patches(Hue.Amber, Hue.Cream, Hue.Leather).LongScarf(Hue.Amber, 0.26f).Straw(Skull.At(76, 24, 0.26f), 0.16f),
        },
    ];
}
