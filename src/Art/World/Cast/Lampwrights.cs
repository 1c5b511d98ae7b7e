using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

internal static class Lampwrights
{
    public static readonly Look[] All =
    [
        new("Wick", 2032)
        {
            Woman = false, Height = 0.86f, Skin = SkinHue.All[0], Eyes = EyeHue.Blue,
            Hair = HairStyle.Tousled, HairColor = HairHue.Orange,
            Outfit = Outfit.Mage, Cloth = Hue.Teal, Accent = Hue.Amber, Bearing = Bearing.Staff, Right = Weapon.Staff, Left = Weapon.None,
        },
        new("Saxifrage", 2033)
        {
            Woman = false, Height = 1.25f, Skin = SkinHue.All[1], Eyes = EyeHue.Green,
            Hair = HairStyle.Swept, HairColor = HairHue.Silver,
            Outfit = Outfit.Guardian, Cloth = Hue.Slate, Accent = Hue.Moss, Bearing = Bearing.Bare, Right = Weapon.None, Left = Weapon.None,
        },
        new("Cresset", 2034)
        {
            Woman = true, Height = 1.12f, Skin = SkinHue.All[2], Eyes = EyeHue.Blue,
            Hair = HairStyle.Long, HairColor = HairHue.Silver,
            Outfit = Outfit.Scholar, Cloth = Hue.Teal, Accent = Hue.Gold.Color, Bearing = Bearing.Staff, Right = Weapon.Staff, Left = Weapon.None,
        },
        new("Marl", 2035)
        {
            Woman = false, Height = 1.00f, Skin = SkinHue.All[3], Eyes = EyeHue.Brown,
            Hair = HairStyle.Bob, HairColor = HairHue.Brown,
            Outfit = Outfit.Mage, Cloth = Hue.Night, Accent = Hue.Cream, Bearing = Bearing.Staff, Right = Weapon.Staff, Left = Weapon.None,
        },
    ];
}
