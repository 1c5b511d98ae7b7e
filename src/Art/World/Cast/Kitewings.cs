using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

internal static class Kitewings
{
    public static readonly Look[] All =
    [
        new("Tether", 2024)
        {
            Woman = false, Height = 1.04f, Skin = SkinHue.All[0], Eyes = EyeHue.Blue,
            Hair = HairStyle.Tousled, HairColor = HairHue.Silver,
            Outfit = Outfit.Flier, Cloth = Hue.Cream, Accent = Hue.Crimson, Bearing = Bearing.Pole, Right = Weapon.Lance, Left = Weapon.None,
        },
        new("Okket", 2025)
        {
            Woman = true, Height = 0.98f, Skin = SkinHue.All[3], Eyes = EyeHue.Green,
            Hair = HairStyle.TwinTails, HairColor = HairHue.Orange,
            Outfit = Outfit.Rider, Cloth = Hue.Leather, Accent = Hue.Amber, Bearing = Bearing.Pole, Right = Weapon.Lance, Left = Weapon.None,
        },
        new("Perhaps", 2026)
        {
            Woman = true, Height = 1.04f, Skin = SkinHue.All[0], Eyes = EyeHue.Violet,
            Hair = HairStyle.Long, HairColor = HairHue.Blue,
            Outfit = Outfit.Dancer, Cloth = Hue.Azure, Accent = Hue.Slate, Bearing = Bearing.Bare, Right = Weapon.None, Left = Weapon.None,
        },
        new("Bunting", 2027)
        {
            Woman = true, Height = 0.88f, Skin = SkinHue.All[1], Eyes = EyeHue.Green,
            Hair = HairStyle.Ponytail, HairColor = HairHue.Pink,
            Outfit = Outfit.Flier, Cloth = Hue.Rose, Accent = Hue.Amber, Bearing = Bearing.Pole, Right = Weapon.Lance, Left = Weapon.None,
        },
    ];
}
