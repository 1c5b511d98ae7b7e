using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

internal static class Mileriders
{
    public static readonly Look[] All =
    [
        new("Satchel", 2012)
        {
            Woman = true, Height = 0.92f, Skin = SkinHue.All[0], Eyes = EyeHue.Blue,
            Hair = HairStyle.Pixie, HairColor = HairHue.Blond,
            Outfit = Outfit.Rider, Cloth = Hue.Amber, Accent = Hue.Leather, Bearing = Bearing.Rider, Right = Weapon.Sword, Left = Weapon.None,
        },
        new("Tamrek", 2013)
        {
            Woman = false, Height = 0.95f, Skin = SkinHue.All[3], Eyes = EyeHue.Amber,
            Hair = HairStyle.Topknot, HairColor = HairHue.Auburn,
            Outfit = Outfit.Berserker, Cloth = Hue.Leather, Accent = Hue.Crimson, Bearing = Bearing.Rider, Right = Weapon.Axe, Left = Weapon.None,
        },
        new("Ell", 2014)
        {
            Woman = true, Height = 0.80f, Skin = SkinHue.All[0], Eyes = EyeHue.Violet,
            Hair = HairStyle.Swept, HairColor = HairHue.Blond,
            Outfit = Outfit.Rider, Cloth = Hue.Cream, Accent = Hue.Navy, Bearing = Bearing.Rider, Right = Weapon.Lance, Left = Weapon.Shield,
        },
        new("Sundry", 2015)
        {
            Woman = false, Height = 0.94f, Skin = SkinHue.All[2], Eyes = EyeHue.Green,
            Hair = HairStyle.Curls, HairColor = HairHue.Brown,
            Outfit = Outfit.Archer, Cloth = Hue.Moss, Accent = Hue.Amber, Bearing = Bearing.Rider, Right = Weapon.Axe, Left = Weapon.None,
        },
    ];
}
