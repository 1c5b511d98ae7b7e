using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

internal static class Wayblades
{
    public static readonly Look[] All =
    [
        new("Latch", 2000)
        {
            Woman = false, Height = 1.00f, Skin = SkinHue.All[1], Eyes = EyeHue.Green,
            Hair = HairStyle.Tousled, HairColor = HairHue.Brown,
            Outfit = Outfit.Sword, Cloth = Hue.Teal, Accent = Hue.Amber, Bearing = Bearing.Sword, Right = Weapon.Sword, Left = Weapon.None,
        },
        new("Umbrit", 2001)
        {
            Woman = true, Height = 1.08f, Skin = SkinHue.All[2], Eyes = EyeHue.Amber,
            Hair = HairStyle.Braid, HairColor = HairHue.Night,
            Outfit = Outfit.Champion, Cloth = Hue.Moss, Accent = Hue.Gold.Color, Bearing = Bearing.Sword, Right = Weapon.Sword, Left = Weapon.None,
        },
        new("Vernier", 2002)
        {
            Woman = true, Height = 1.04f, Skin = SkinHue.All[0], Eyes = EyeHue.Blue,
            Hair = HairStyle.Bob, HairColor = HairHue.Silver,
            Outfit = Outfit.Sword, Cloth = Hue.Navy, Accent = Hue.Cream, Bearing = Bearing.Sword, Right = Weapon.Sword, Left = Weapon.None,
        },
        new("Stook", 2003)
        {
            Woman = true, Height = 0.84f, Skin = SkinHue.All[1], Eyes = EyeHue.Brown,
            Hair = HairStyle.TwinTails, HairColor = HairHue.Orange,
            Outfit = Outfit.Archer, Cloth = Hue.Moss, Accent = Hue.Amber, Bearing = Bearing.GreatSword, Right = Weapon.GreatSword, Left = Weapon.None,
        },
    ];
}
