using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

internal static class Menders
{
    public static readonly Look[] All =
    [
        new("Napkin", 2036)
        {
            Woman = false, Height = 1.14f, Skin = SkinHue.All[1], Eyes = EyeHue.Brown,
            Hair = HairStyle.Swept, HairColor = HairHue.Blond,
            Outfit = Outfit.Healer, Cloth = Hue.Azure, Accent = Hue.Cream, Bearing = Bearing.Staff, Right = Weapon.Staff, Left = Weapon.None,
        },
        new("Notyet", 2037)
        {
            Woman = true, Height = 1.02f, Skin = SkinHue.All[0], Eyes = EyeHue.Violet,
            Hair = HairStyle.Buns, HairColor = HairHue.Green,
            Outfit = Outfit.Scholar, Cloth = Hue.Night, Accent = Hue.Cream, Bearing = Bearing.Staff, Right = Weapon.Staff, Left = Weapon.None,
        },
        new("Posset", 2038)
        {
            Woman = true, Height = 0.74f, Skin = SkinHue.All[1], Eyes = EyeHue.Brown,
            Hair = HairStyle.Buns, HairColor = HairHue.Silver,
            Outfit = Outfit.Healer, Cloth = Hue.Crimson, Accent = Hue.Amber, Bearing = Bearing.Staff, Right = Weapon.Staff, Left = Weapon.None,
        },
        new("Tuppit", 2039)
        {
            Woman = false, Height = 0.74f, Skin = SkinHue.All[2], Eyes = EyeHue.Brown,
            Hair = HairStyle.Curls, HairColor = HairHue.Silver,
            Outfit = Outfit.Healer, Cloth = Hue.Cream, Accent = Hue.Moss, Bearing = Bearing.Staff, Right = Weapon.Staff, Left = Weapon.None,
        },
    ];
}
