using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

internal static class Scrappers
{
    public static readonly Look[] All =
    [
        new("Durrit", 2004)
        {
            Woman = false, Height = 1.20f, Skin = SkinHue.All[3], Eyes = EyeHue.Brown,
            Hair = HairStyle.Spiky, HairColor = HairHue.Brown,
            Outfit = Outfit.Berserker, Cloth = Hue.Slate, Accent = Hue.Leather, Bearing = Bearing.Bare, Right = Weapon.None, Left = Weapon.None,
        },
        new("Mostly", 2005)
        {
            Woman = false, Height = 1.10f, Skin = SkinHue.All[1], Eyes = EyeHue.Violet,
            Hair = HairStyle.Curls, HairColor = HairHue.Green,
            Outfit = Outfit.Scholar, Cloth = Hue.Rose, Accent = Hue.Cream, Bearing = Bearing.Bare, Right = Weapon.None, Left = Weapon.None,
        },
        new("Hestek", 2006)
        {
            Woman = true, Height = 1.15f, Skin = SkinHue.All[3], Eyes = EyeHue.Red,
            Hair = HairStyle.Long, HairColor = HairHue.Night,
            Outfit = Outfit.Berserker, Cloth = Hue.Night, Accent = Hue.Crimson, Bearing = Bearing.Bare, Right = Weapon.None, Left = Weapon.None,
        },
        new("Brace", 2007)
        {
            Woman = false, Height = 0.92f, Skin = SkinHue.All[1], Eyes = EyeHue.Green,
            Hair = null, HairColor = HairHue.Auburn,
            Outfit = Outfit.Berserker, Cloth = Hue.Crimson, Accent = Hue.Cream, Bearing = Bearing.Bare, Right = Weapon.None, Left = Weapon.None,
        },
    ];
}
