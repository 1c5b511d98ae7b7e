using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

internal static class Stonebacks
{
    public static readonly Look[] All =
    [
        new("Oldmoss", 2044)
        {
            Woman = false, Height = 1.25f, Skin = SkinHue.All[1], Eyes = EyeHue.Green,
            Hair = HairStyle.Swept, HairColor = HairHue.Silver,
            Outfit = Outfit.Guardian, Cloth = Hue.Slate, Accent = Hue.Moss, Bearing = Bearing.Bare, Right = Weapon.None, Left = Weapon.None,
        },
        new("Brannit", 2045)
        {
            Woman = false, Height = 0.96f, Skin = SkinHue.All[3], Eyes = EyeHue.Amber,
            Hair = null, HairColor = HairHue.Night,
            Outfit = Outfit.Guardian, Cloth = Hue.DarkSteel.Color, Accent = Hue.Amber, Bearing = Bearing.Axe, Right = Weapon.Axe, Left = Weapon.None,
        },
        new("Quoin", 2046)
        {
            Woman = true, Height = 1.16f, Skin = SkinHue.All[0], Eyes = EyeHue.Blue,
            Hair = HairStyle.Bob, HairColor = HairHue.Night,
            Outfit = Outfit.Champion, Cloth = Hue.Cream, Accent = Hue.DarkSteel.Color, Bearing = Bearing.GreatSword, Right = Weapon.GreatSword, Left = Weapon.None,
        },
        new("Buckle", 2047)
        {
            Woman = false, Height = 0.84f, Skin = SkinHue.All[1], Eyes = EyeHue.Blue,
            Hair = HairStyle.Tousled, HairColor = HairHue.Brown,
            Outfit = Outfit.Guardian, Cloth = Hue.Slate, Accent = Hue.Leather, Bearing = Bearing.Axe, Right = Weapon.Axe, Left = Weapon.None,
        },
    ];
}
