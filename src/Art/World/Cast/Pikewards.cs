using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

internal static class Pikewards
{
    public static readonly Look[] All =
    [
        new("Pell", 2008)
        {
            Woman = true, Height = 1.02f, Skin = SkinHue.All[2], Eyes = EyeHue.Brown,
            Hair = HairStyle.Topknot, HairColor = HairHue.Auburn,
            Outfit = Outfit.Lance, Cloth = Hue.Teal, Accent = Hue.Cream, Bearing = Bearing.Pole, Right = Weapon.Lance, Left = Weapon.None,
        },
        new("Furlong", 2009)
        {
            Woman = false, Height = 1.35f, Skin = SkinHue.All[0], Eyes = EyeHue.Blue,
            Hair = HairStyle.Ponytail, HairColor = HairHue.Blond,
            Outfit = Outfit.Lance, Cloth = Hue.Crimson, Accent = Hue.Cream, Bearing = Bearing.Pole, Right = Weapon.Lance, Left = Weapon.None,
        },
        new("Lintel", 2010)
        {
            Woman = true, Height = 1.10f, Skin = SkinHue.All[1], Eyes = EyeHue.Green,
            Hair = HairStyle.Braid, HairColor = HairHue.Silver,
            Outfit = Outfit.Guardian, Cloth = Hue.Slate, Accent = Hue.Moss, Bearing = Bearing.Rider, Right = Weapon.Lance, Left = Weapon.Shield,
        },
        new("Careful", 2011)
        {
            Woman = false, Height = 0.96f, Skin = SkinHue.All[1], Eyes = EyeHue.Amber,
            Hair = HairStyle.Spiky, HairColor = HairHue.Green,
            Outfit = Outfit.Archer, Cloth = Hue.Moss, Accent = Hue.Amber, Bearing = Bearing.Pole, Right = Weapon.Lance, Left = Weapon.None,
        },
    ];
}
