using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

internal static class Tinkers
{
    public static readonly Look[] All =
    [
        new("Caliper", 2020)
        {
            Woman = false, Height = 0.96f, Skin = SkinHue.All[0], Eyes = EyeHue.Blue,
            Hair = HairStyle.Tousled, HairColor = HairHue.Night,
            Outfit = Outfit.Gunner, Cloth = Hue.Navy, Accent = Hue.Amber, Bearing = Bearing.Crossbow, Right = Weapon.Crossbow, Left = Weapon.None,
        },
        new("Ohgood", 2021)
        {
            Woman = true, Height = 0.98f, Skin = SkinHue.All[0], Eyes = EyeHue.Amber,
            Hair = HairStyle.Curls, HairColor = HairHue.Pink,
            Outfit = Outfit.Gunner, Cloth = Hue.Cream, Accent = Hue.Violet, Bearing = Bearing.Bare, Right = Weapon.None, Left = Weapon.None,
        },
        new("Gnomon", 2022)
        {
            Woman = false, Height = 1.04f, Skin = SkinHue.All[1], Eyes = EyeHue.Brown,
            Hair = HairStyle.Swept, HairColor = HairHue.Silver,
            Outfit = Outfit.Gunner, Cloth = Hue.Crimson, Accent = Hue.Gold.Color, Bearing = Bearing.Crossbow, Right = Weapon.Crossbow, Left = Weapon.None,
        },
        new("Spill", 2023)
        {
            Woman = true, Height = 0.76f, Skin = SkinHue.All[0], Eyes = EyeHue.Blue,
            Hair = HairStyle.Braid, HairColor = HairHue.Auburn,
            Outfit = Outfit.Gunner, Cloth = Hue.Teal, Accent = Hue.Cream, Bearing = Bearing.Bare, Right = Weapon.None, Left = Weapon.None,
        },
    ];
}
